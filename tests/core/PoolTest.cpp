/*
 * Checks the pools that lend out copies of templates, and the effects built on them. PopFromPool
 * hands out an inactive copy and PushToPool takes it back; CreateFx pops a copy, places it and may
 * show it, and PushObject returns it after a delay. The copies are reused, so the tests look for
 * what must not carry over from one use to the next: timers, place, size and parent. The number of
 * copies made is what the cap is held against.
 */
#include "EngineTest.h"
#include "core/pools/KxPool.h"
#include "core/pools/PushObject.h"
#include "core/scene/Effects.h"

namespace game {

class PoolTest : public EngineTest {
protected:
    PoolTest() {
        // The attributes set up the cases: TestSpark has no cap, as maxCount is 0, and returns
        // after 5 seconds. TestBolt does not return by itself and has a poolCount above its
        // maxCount. TestSlime belongs to another pool.
        Templates::Load("pools.ui", R"(
object #TestSpark Pooled PushObject _destroyDelay=5 maxCount=0
object #TestBolt Pooled PushObject _isNotAutoPush poolCount=3 maxCount=2
object #TestSlime Pooled pool=monsters
)");
        GameObject::Create("Objects").AddComponent<KxObjectPool>();
    }

    static GameObject* Pop(std::string_view name, GameObject* parent = nullptr) {
        return KxObjectPool::instance->PopFromPool(name, parent);
    }
    static bool Push(std::string_view name, GameObject* item) {
        return KxObjectPool::instance->PushToPool(name, *item);
    }
};

TEST_F(PoolTest, TheCopyThatHasWaitedLongestComesFirstAndOnlyOnce) {
    GameObject& field = GameObject::Create("Field");
    std::vector<GameObject*> sparks;
    for (int i = 0; i < 5; ++i) sparks.push_back(Pop("TestSpark", &field));
    EXPECT_FALSE(sparks[0]->IsActiveSelf());
    EXPECT_EQ(sparks[0]->Parent(), &field);

    // The second push of 3 reports success but changes nothing, since a copy that waits twice
    // would be lent to two users. The pops below give 3, 1, 4, and after them a copy that is not
    // among the five.
    for (const int i : {3, 1, 3, 4}) EXPECT_TRUE(Push("TestSpark", sparks[i]));
    EXPECT_EQ(field.Children().size(), 2U);
    for (const int i : {3, 1, 4}) EXPECT_EQ(Pop("TestSpark"), sparks[i]);
    EXPECT_EQ(std::ranges::count(sparks, Pop("TestSpark")), 0);
}

TEST_F(PoolTest, TheCapCountsEveryCopyThatWasEverMade) {
    // Three copies come out although maxCount is 2, because poolCount is 3; the cap stops the
    // fourth.
    GameObject* bolts[] = {Pop("TestBolt"), Pop("TestBolt"), Pop("TestBolt")};
    ASSERT_NE(bolts[2], nullptr);
    EXPECT_EQ(Pop("TestBolt"), nullptr);

    Push("TestBolt", bolts[0]);
    Push("TestBolt", bolts[1]);
    // A copy destroyed while it waits keeps its turn and its share of the cap: the next pop gives
    // nothing, the one after it gives bolts[1], and no replacement is made.
    bolts[0]->Destroy();
    EXPECT_EQ(Pop("TestBolt"), nullptr);
    EXPECT_EQ(Pop("TestBolt"), bolts[1]);
    EXPECT_EQ(Pop("TestBolt"), nullptr);
}

TEST_F(PoolTest, EachPoolKnowsOnlyItsOwnTemplates) {
    GameObject::Create("Monsters").AddComponent<KxMonsterPool>();
    GameObject* slime = KxMonsterPool::instance->PopFromPool("TestSlime");
    slime->SetActive(true);
    // The wrong pool refuses the copy and leaves it untouched, so it is still active and with its
    // user.
    EXPECT_FALSE(Push("TestSlime", slime));
    EXPECT_TRUE(slime->IsActive());
    EXPECT_EQ(Pop("TestSlime"), nullptr);
    EXPECT_EQ(Pop("TestSlime"), nullptr);
    // All these refusals together report one error, and the exchange empties the list as it is
    // counted.
    EXPECT_EQ(std::exchange(Errors, {}).size(), 1U);
}

TEST_F(PoolTest, CopiesAreSavedFromAParentThatIsAboutToGo) {
    GameObject& map = GameObject::Create("Map");
    GameObject* bolt = Pop("TestBolt", &map);
    // This copy hangs below the first one, so the return has to reach nested copies too. It must
    // also come before Destroy, which takes the children along. As the cap allows no replacements,
    // three successful pops show that no copy was lost.
    Pop("TestBolt", bolt);
    Pooled::ReturnAllBelow(map);
    map.Destroy();
    Run();
    for (int i = 0; i < 3; ++i) EXPECT_NE(Pop("TestBolt"), nullptr);
}

TEST_F(PoolTest, AnEffectReturnsAfterTheDelayOfItsLatestShowing) {
    GameObject* spark = Utils::CreateFx("TestSpark", nullptr, true);
    // This timer would fire at 4.5 seconds and the first delay would end at 5. The push at 4 must
    // cancel both, so that at 6 the second showing is still active and the log is empty.
    Tween::After(4.5, spark, [this] { Log.push_back("timer of the first life"); });
    Run(4);
    Push("TestSpark", spark);
    ASSERT_EQ(Utils::CreateFx("TestSpark", nullptr, true), spark);
    Run(2);
    EXPECT_TRUE(spark->IsActive());
    EXPECT_EQ(TakeLog(), Lines());

    // The new delay counts from this call, and the effect goes in the very frame that completes
    // the second.
    spark->GetComponent<PushObject>()->SetDestroyDelay(1);
    Run(1 - Frame);
    EXPECT_TRUE(spark->IsActive());
    Run();
    EXPECT_FALSE(spark->IsActive());
}

TEST_F(PoolTest, AnEffectThatDoesNotReturnByItselfWaitsToBeTold) {
    GameObject* bolt = Utils::CreateFx("TestBolt", nullptr, true);
    // Setting a delay does not override _isNotAutoPush; it takes PushObj to send the copy back.
    bolt->GetComponent<PushObject>()->SetDestroyDelay(1);
    Run(2);
    EXPECT_TRUE(bolt->IsActive());
    bolt->GetComponent<PushObject>()->PushObj();
    EXPECT_FALSE(bolt->IsActive());
}

TEST_F(PoolTest, EffectsForgetThePlaceAndSizeOfTheirLastUse) {
    GameObject& hero = GameObject::Create("Hero");
    hero.Position = Vector3{1, 2, 0};
    GameObject* spark = Utils::CreateFx("TestSpark", &hero, Vector3{5, 5, 0});
    // The given place is in world coordinates, not relative to the hero.
    EXPECT_EQ(spark->WorldPosition(), (Vector3{5, 5, 0}));
    spark->Scale = Vector3{3, 3, 3};
    Push("TestSpark", spark);

    ASSERT_EQ(Utils::CreateFx("TestSpark", &hero, false), spark);
    EXPECT_FALSE(spark->IsActive());
    EXPECT_EQ(spark->WorldPosition(), hero.WorldPosition());
    EXPECT_EQ(*spark->Scale, (Vector3{1, 1, 1}));

    // With its pool inactive no effect can be made, so callers of CreateFx must expect nullptr.
    KxObjectPool::instance->GetGameObject().SetActive(false);
    EXPECT_EQ(Utils::CreateFx("TestSpark", &hero, true), nullptr);
}

}  // namespace game
