/*
 * Checks what the player sees against where things really are: the camera, the numbers of damage,
 * crowds, aimed effects and drops. The recurring rule is that a shown place may differ from the
 * body's place, while hits, distances and chances go by the body. The fixture turns drawing on and
 * adds a camera with a Follower, which the tests reach through Camera::ins and Follower::Instance.
 * Most checks let the scene run for a set time and then compare places.
 */
#include "MonsterTest.h"
#include "battle/view/Aimed.h"
#include "battle/view/DamageText.h"
#include "battle/view/DropItem.h"
#include "battle/view/Follower.h"
#include "core/rewards/RewardData.h"
#include "core/scene/Effects.h"
#include "engine/device/Application.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "engine/text/WorldText.h"

namespace game {
namespace {

class BattleViewTest : public MonsterTest {
protected:
    BattleViewTest() {
        // The switch is static and outlives the fixture, so the destructor has to set it back for
        // the tests that come after.
        Application::IsHeadless = false;
        GameObject& camera = GameObject::Create("Camera");
        camera.AddComponent<Camera>();
        camera.AddComponent<Follower>();
    }
    ~BattleViewTest() override { Application::IsHeadless = true; }

    static Vector3 CameraPlace() { return Camera::ins->GetGameObject().Position; }

    static WorldText& Show(std::string_view text, const HitInfo& hit, int direction) {
        // The number itself stands at the origin, while the movement is read from its text child,
        // which is what the caller gets.
        DamageText* number = DamageText::CreateDamageText(text, hit, 35, direction);
        number->SetPosition({});
        return *number->GetGameObject().GetComponentInChildren<WorldText>();
    }
};

TEST_F(BattleViewTest, TheCameraSettlesOnTheHeroAndLeansALittleTowardsMonsters) {
    Hero->SetPosition({2, 1, 0});
    Run(5);
    EXPECT_LT(Distance(CameraPlace(), {2, 1, 0}), 0.001);
    Spawn("EnemyDewSlime", {12, 1}).SetSleep(true);
    Run(8);
    // The monster is 10 units to the right and the camera goes 2.6 of them, from 2 to 4.6. The
    // height stays at 1, as both stand on it.
    EXPECT_LT(Distance(CameraPlace(), {4.6F, 1, 0}), 0.01);
}

TEST_F(BattleViewTest, TheCameraGetsItsSizeBackAfterZoomsThatOverlap) {
    // Each zoom begins before the last has given the size back. A zoom that took the size it found
    // for the usual one would leave the camera wrong for good.
    for (const double wait : {0.5, 1.375, 0.5}) {
        Follower::Instance->ShowBossCamFx({4, 0, 0}, 1);
        Run(wait);
    }
    EXPECT_EQ(*Camera::ins->Size, 9.5F);
    EXPECT_EQ(CameraPlace().X, 4);
    Run(5);
    EXPECT_EQ(*Camera::ins->Size, Camera::UsualSize);
    EXPECT_NEAR(CameraPlace().X, 0, 0.01);
}

TEST_F(BattleViewTest, EachKindOfNumberGoesItsWayAndReturns) {
    struct Case {
        std::string Text;
        Color Tint;
        bool HasAttacker;
        double Seconds;
        Vector3 End;
        float Tolerance;
    };
    // The way depends on text, colour and attacker together: a "Miss" without an attacker moves
    // like a plain number. The tolerance of 0.71 for red lets the end lie up to 0.5 off on both
    // axes at once.
    for (const Case& kind : {Case{"12", White, true, 1.5, {-1, 0, 0}, 0.01F},
                             Case{"Miss", White, true, 2, {-2.5F, -2, 0}, 0.01F},
                             Case{"Miss", White, false, 1.5, {-1, 0, 0}, 0.01F},
                             Case{"12", Red, true, 0.625, {0, -0.3F, 0}, 0.71F}}) {
        HitInfo hit;
        hit._damageFontColor = kind.Tint;
        if (kind.HasAttacker) hit._entity = Hero.Get();
        const WorldText& text = Show(kind.Text, hit, -1);
        EXPECT_EQ(*text.Alpha, 1);
        // Still shown one frame before its time and gone with the next, which pins the duration to
        // the frame.
        Run(kind.Seconds - Frame);
        EXPECT_EQ(CountShown("DamageText"), 1);
        Run();
        EXPECT_EQ(CountShown("DamageText"), 0);
        // The text can still be read here because a returned copy is switched off, not destroyed,
        // and keeps its last place.
        EXPECT_LT(Distance(text.GetGameObject().WorldPosition(), kind.End), kind.Tolerance);
    }
}

TEST_F(BattleViewTest, NumbersOfTheSameMomentStandAboveEachOther) {
    HitInfo ordinary, critical;
    critical._isDamageTextBgShow = true;
    const WorldText& first = Show("1", ordinary, 0);
    const WorldText& second = Show("2", critical, 0);
    // No frame has passed between the two, so they would cover each other if the second were not
    // raised.
    EXPECT_GT(second.GetGameObject().WorldPosition().Y,
              first.GetGameObject().WorldPosition().Y + 0.5);
    EXPECT_EQ(*first.Size, 35);
    EXPECT_EQ(*second.Size, 40);

    Show("3", {}, 0);
    EXPECT_TRUE(first.IsActiveAndEnabled());
    // The fourth number takes away the first, and the critical one stays although it is older than
    // the third. This happens within the call, as no frame runs in between.
    Show("4", {}, 0);
    EXPECT_FALSE(first.IsActiveAndEnabled());
    EXPECT_TRUE(second.IsActiveAndEnabled());
}

TEST_F(BattleViewTest, NumbersStayClearOfTheButtonsAtTheSides) {
    constexpr float Buttons = 80;
    const float side = Screen::Units().X / 2;
    DamageText* number = DamageText::CreateDamageText("123.45A", HitInfo(), 35, 1);
    // Placed on the very edge and sent further right, the number has to be pushed back in.
    number->SetPosition(Camera::ins->ToWorld({side, 0}));
    Run(0.5);
    auto& text = *number->GetGameObject().GetComponentInChildren<WorldText>();
    const float x = Camera::ins->ToCanvas(text.GetGameObject().WorldPosition()).X;
    // The place is that of the text's middle, so half its width is added to get the right edge.
    EXPECT_LT(x + text.Measure().X / 2, side - Buttons);
}

TEST_F(BattleViewTest, ACrowdIsDrawnApartWhileItsBodiesStay) {
    Templates::Load("Crowd.ui", "object #Crowd Crowd");
    Templates::Create("Crowd");
    Enemy& near = Spawn("EnemyDewSlime", {1.4F, 0});
    Enemy& far = Spawn("EnemyDewSlime", {2.8F, 0});
    // Asleep they do not walk, so a change of the shown gap can come from the drawing alone.
    near.SetSleep(true);
    far.SetSleep(true);
    Run(10);
    // The bodies are 1.4 apart and are drawn more than 1.9 apart. The exact comparisons below show
    // that the bodies did not move at all.
    EXPECT_GT(Distance(near.GetShownPosition(), far.GetShownPosition()), 1.9);
    EXPECT_EQ(near.GetPosition().X, 1.4F);
    EXPECT_EQ(far.GetCenterPos().X, 2.8F);

    const Vector3 settled = far.GetShownPosition();
    Run();
    // Once settled they must rest; two shifts that kept correcting each other would tremble here.
    EXPECT_LT(Distance(far.GetShownPosition(), settled), 0.005);
    // A new life starts without the shift of the last, else a reused monster would appear beside
    // its body.
    far.Init();
    EXPECT_EQ(far.GetShownShift(), Vector3());
}

TEST_F(BattleViewTest, AnAimedEffectIsDrawnAtTheFigureAndHitsAtTheBody) {
    Enemy& target = Spawn("EnemyDewSlime", {4, 0});
    target.SetSleep(true);
    // Moves the figure away from the body by hand, so that the two places can be told apart.
    target.GetStance()->Position = Vector3{1, 2, 0};
    const Vector3 figure = target.GetCenterPos() + target.GetShownShift();

    GameObject& ring = *Utils::CreateFx("FX_ArrowSkill2", nullptr, target.GetCenterPos());
    Aimed::At(&ring, target);
    EXPECT_EQ(ring.WorldPosition(), target.GetCenterPos());
    EXPECT_LT(Distance(Aimed::ShownPlace(ring), figure), 0.001);
    Run(2.3);
    // The shift does not last: after 2.3 s the ring is drawn where it really is.
    EXPECT_LT(Distance(Aimed::ShownPlace(ring), ring.WorldPosition()), 0.001);

    GameObject& shot = GameObject::Create("Shot");
    shot.Position = Hero->GetCenterPos();
    // A shot has two ends to satisfy: drawn at the hero's centre when it starts and at the
    // target's figure when it arrives. Its real place is set by hand here, in between one frame
    // runs.
    Aimed::Flying(&shot, *Hero, target);
    EXPECT_LT(Distance(Aimed::ShownPlace(shot), Hero->GetCenterPos()), 0.001);
    shot.Position = target.GetCenterPos();
    Run();
    EXPECT_LT(Distance(Aimed::ShownPlace(shot), figure), 0.001);
}

TEST_F(BattleViewTest, FriendsAreDrawnApartTooAndALastingAreaDrawsThemIn) {
    Templates::Load("Friends.ui",
                    "object #Crowd Crowd\n"
                    "actor #Friend model=EnemyDewSlime Entity _unitType=Npc\n"
                    "object #Area CrowdArea _radius=2 at=8,0.8");
    Templates::Create("Crowd");
    Entity* friends[2];
    for (Entity*& one : friends) {
        one = Templates::Create("Friend").GetComponent<Entity>();
        // Without colliders both bodies can share one point, so the whole gap is made by the
        // drawing.
        one->GetCircleColl()->SetEnabled(false);
        one->SetPosition({8, 0, 0});
    }
    const auto gap = [&] {
        return Distance(friends[0]->GetShownPosition(), friends[1]->GetShownPosition());
    };
    Run(2);
    const float free = gap();
    EXPECT_GT(free, 1.5);
    Templates::Create("Area");
    Run(0.5);
    // The area pulls the figures together to less than 70 percent of the gap they had without it.
    EXPECT_LT(gap(), free * 0.7);
}

TEST_F(BattleViewTest, WhomABlowReachesIsDrawnOnTheSideToWhichItGoes) {
    Templates::Load("Blow.ui",
                    "object #Crowd Crowd\n"
                    "object #Blow CrowdArea _radius=3 _ahead=1.5 turn=90 at=0,0.8");
    Templates::Create("Crowd");
    Enemy& struck = Spawn("EnemyDewSlime", {0.4F, 0});
    Enemy& other = Spawn("EnemyDewSlime", {2, 0});
    struck.GetCircleColl()->SetEnabled(false);  // he stands upon it
    for (Enemy* enemy : {&struck, &other}) enemy->SetSleep(true);
    Run(1);
    EXPECT_GT(struck.GetShownPosition().X, 0);
    Templates::Create("Blow");  // to the left
    Run(0.05);
    EXPECT_LT(struck.GetShownPosition().X, -0.5);
    EXPECT_GT(other.GetShownPosition().X, 1);
    EXPECT_EQ(struck.GetPosition().X, 0.4F);
}

TEST_F(BattleViewTest, DropsEndAtTheHeroAndNothingThatIsOnlySeenChangesTheGame) {
    // Whatever is only seen must not draw from the game's chances, or showing it would change
    // every later roll. The state is compared after a drop, a number and a shake.
    const std::uint64_t chances = Random::State();
    RewardData gold;
    gold._eItemType = eItemType::gold;
    DropItem::Show(gold, {5, 0, 0});
    HitInfo hit;
    hit._damageFontColor = Red;
    Show("1", hit, 0);
    Follower::Instance->PlayShake(0.2F, 0.3F);
    Run(0.5);
    const auto drops = Scene::Root().GetComponentsInChildren<DropItem>();
    // Copies that are switched off may be in the list too, so the first active one is taken. The
    // drop must still be on its way after 0.5 s, as the result is used unchecked.
    const DropItem* drop = *std::ranges::find_if(drops, &Component::IsActiveAndEnabled);
    // He moves while the drop is in flight; it has to end at -3, where he is now, and not where he
    // was.
    Hero->SetPosition({-3, 0, 0});
    Run(1.5);
    EXPECT_EQ(CountShown("DropItem"), 0);
    EXPECT_NEAR(drop->GetGameObject().WorldPosition().X, -3, 0.01);
    EXPECT_EQ(Random::State(), chances);
}

TEST_F(BattleViewTest, ACrystalLandsNearWhereItWasKnockedOutAndWaits) {
    GameObject& crystal = *Utils::CreateFx("DropCrystal", nullptr, Vector3{20, 10, 0});
    Run(3);
    // It is thrown a little way at first, so only a range around the start can be expected.
    EXPECT_NE(crystal.WorldPosition(), (Vector3{20, 10, 0}));
    EXPECT_NEAR(crystal.WorldPosition().X, 20, 5);
    EXPECT_NEAR(crystal.WorldPosition().Y, 10, 3);
    EXPECT_TRUE(crystal.IsActive());
    crystal.GetComponent<DropCrystal>()->RemoveObj();
    EXPECT_FALSE(crystal.IsActive());
}

}  // namespace
}  // namespace game
