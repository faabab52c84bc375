/*
 * Flies arrows and chain shots from a paused hero, whose own attacks would otherwise add to Hits,
 * and checks where they end, whom they hit and whether their copies lie idle in the pool again.
 * Shoot hands back the live arrow, so a test sets its fields before the first Run.
 */
#include "battle/projectiles/Arrow.h"

#include "battle/HeroTest.h"
#include "battle/projectiles/ChainShot.h"
#include "core/pools/KxPool.h"

namespace game {
namespace {

class ArrowTest : public HeroTest {
protected:
    ArrowTest() { Hero->SetPause(true); }

    HitInfo Hit() {
        return Hero->GetHitInfo(HitInfo::BowAttackIdx, eWeaponType::bow, eAttackType::NormalAttack);
    }
    Arrow& Shoot(Vector2 direction, float speed = 20, const char* name = "Arrow") {
        return *Utils::CreateArrow(name, direction, Hero, Hit(), Hero->GetAttackPos(), speed);
    }
    static bool AreAllBack(const char* name) {
        // Equal counts mean that no copy is still in flight. The pool must exist, as the pointer
        // is not checked.
        const PooledObject& copies = *KxObjectPool::instance->GetPoolItem(name);
        return copies.IdleCount() == copies.CreatedCount();
    }
};

TEST_F(ArrowTest, WallsEndBounceStopOrLetPass) {
    Wall({3, 0}, 1, 8);
    Wall({-3, 0}, 1, 8);
    Arrow &plain = Shoot({1, 0}), &bouncing = Shoot({1, 0}), &stuck = Shoot({1, 0});
    Arrow &spear = Shoot({1, 0}), &allowed = Shoot({1, 0});
    bouncing._maxBounceHitCnt = 2;
    stuck._maxBounceHitCnt = Arrow::StopsAtWalls;
    spear._isSpear = true;
    allowed._wallHitMaxDuration = 2;

    // Five units of flight: the wall's face at x = 2.5 has ended the plain arrow and turned the
    // bouncing one back.
    Run(0.25);
    EXPECT_FALSE(plain.IsActiveAndEnabled());
    EXPECT_TRUE(bouncing.IsActiveAndEnabled());
    // 15 units by now. The faces stand 5 apart, so a bouncing arrow meets them after 2.5, 7.5 and
    // 12.5.
    Run(0.5);
    EXPECT_FALSE(bouncing.IsActiveAndEnabled());
    EXPECT_NEAR(stuck.GetPosition().X, 2.2, 0.3);
    EXPECT_GT(spear.GetPosition().X, 10);
    EXPECT_GT(allowed.GetPosition().X, 10);
}

TEST_F(ArrowTest, ItLeavesFarFromItsOwnerAndWithTheMode) {
    Arrow& fast = Shoot({}, 1000);
    // 12 steps of 0.02 s fit in, and a step that would be 20 units long is cut to one.
    Run(0.25);
    EXPECT_NEAR(fast.GetPosition().X, -12, 1) << "to the left, and at most one unit a step";
    Run(1);
    EXPECT_TRUE(AreAllBack("Arrow"));

    Shoot({1, 0});
    KxEventHandler::CallStageChange(eStageType::Stage);
    EXPECT_TRUE(AreAllBack("Arrow"));
}

TEST_F(ArrowTest, AHomingArrowFindsAnotherTarget) {
    Entity& first = Dummy({0, 20});
    Entity& second = Dummy({20, 0});
    Arrow& arrow = Shoot({1, 0});
    const HitInfo hit = Hit();
    arrow.ShotHoming(Hero, hit, &first, 40, 600);
    // It dies before the arrow has moved, so a hit on the second needs a new search.
    first.ForceDeath();
    Run(5);
    ASSERT_FALSE(Hits.empty());
    EXPECT_EQ(Hits[0]._target.Get(), &second);
}

TEST_F(ArrowTest, LightningStrikesUpToItsLimitAndGoesBackToItsPool) {
    Entity& first = Dummy({4, 0});
    // With four in line it is the limit, not a lack of targets, that ends the chain at three.
    for (const float x : {6, 8, 10}) Dummy({x, 0});
    for (const std::size_t limit : {1, 3}) {
        Hits.clear();
        ChainShot::CreateChainShot(first.GetCenterPos(), Hero, &first, Hit(), {},
                                   static_cast<int>(limit));
        Run(1);
        EXPECT_EQ(Hits.size(), limit);
        EXPECT_TRUE(AreAllBack("ChainShot"));
    }
}

TEST_F(ArrowTest, TheMainChainArrowForksToAtMostTenOthers) {
    Dummy({4, 0});
    for (int i = 0; i < 12; ++i) Dummy({7, -1.5F + 0.25F * static_cast<float>(i)});
    static_cast<ChainArrow&>(Shoot({1, 0}, 25, "ChainArrow"))._isMainArrow = true;
    Run(0.5);
    // The main arrow and its ten forks, out of twelve to choose from.
    EXPECT_EQ(KxObjectPool::instance->GetPoolItem("ChainArrow")->CreatedCount(), 11);
    EXPECT_GE(std::ranges::count(Hits, "thunderHit", &HitInfo::_hitSound), 30);
}

}  // namespace
}  // namespace game
