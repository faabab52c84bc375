/*
 * Starts a game at a mission that asks for a skill or a change of weapon, follows the guiding hand
 * to the right buttons and checks that the player's data and the first skill slot agree
 * afterwards. StartAtMission comes first in each test, because it prepares the account before the
 * game starts from it.
 */
#include "core/enums/GearEnums.h"
#include "core/rewards/Rewards.h"
#include "engine/ui/Widgets.h"
#include "engine/ui/input/Reach.h"
#include "game/PlayTest.h"
#include "playerdata/AddItem.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/growth/SkillUserData.h"
#include "playerdata/progress/HeroProgress.h"
#include "playerdata/progress/MissionUserData.h"
#include "shell/guide/GuidHands.h"
#include "shell/guide/UIMission.h"
#include "shell/hud/ButtonSkill.h"
#include "tables/guide/GuideTables.h"

namespace game {
namespace {

// The buttons of the main screen with a real hero behind them.
class HudPlayTest : public PlayTest {
protected:
    static void StartAtMission(eMissionCondition condition) {
        // The reference changes the player's own level, so the loop moves him to the next mission
        // with this condition. The table must hold one at or after his current level.
        int& level = KxUserData::GetMission()._missionLv;
        while (KxSpecData::GetMission(level)->condition_id != condition) ++level;
        KxUserData::AddHeroLevel(4);
        for (const char* item : {"skill_1_select", "equipment_37_select"}) {
            KxUserData::AddItem(*Utils::ReplaceRewardData(item, 1));
        }
        // The skill is set for the dagger alone, which leaves the slot empty for another weapon.
        KxUserData::SetEquipSkills("dagger", 1, 1);
        StartGame();
    }

    static bool FollowHandUntil(const std::function<bool()>& isDone) {
        return RunUntil(
            [&] {
                // The hand is tapped again on every check, so it can lead through several buttons
                // in turn, up to the limit of 14.
                if (GameObject* target = GuidHands::Target()) Reach::Tap(*target);
                return isDone();
            },
            14);
    }

    static Image& InFirstSlot(std::string_view name) {
        return Find<Image>(Find<ButtonSkill>(Hud(), "btnSkill1"), name);
    }
};

TEST_F(HudPlayTest, ASkillCountsOnceAndItsSlotCoolsDown) {
    StartAtMission(eMissionCondition::skill_use);
    const Image& shade = InFirstSlot("_imgCoolTime");
    // The slot has to be ready first, or a cool-down already running could pass for the one that
    // the tap causes.
    ASSERT_TRUE(RunUntil([&] { return shade.Amount == 0.F; }));
    Tap("btnMission");
    ASSERT_TRUE(FollowHandUntil([&] { return shade.Amount > 0.5F; }));
    EXPECT_EQ(KxUserData::GetMissionCnt(eMissionCondition::skill_use, 0), 1);
}

TEST_F(HudPlayTest, TheSlotsFollowASwapOfWeapons) {
    StartAtMission(eMissionCondition::swap_cnt);
    EXPECT_TRUE(InFirstSlot("_imgSkillIcon").GetGameObject().IsActive());
    ASSERT_TRUE(FollowHandUntil([] { return UIMission::ins->IsComplete(); }));
    // The bow has no skill in this slot, so the icon must go along with the dagger.
    EXPECT_EQ(KxUserData::Mine().GetWeaponType(), eWeaponType::bow);
    EXPECT_FALSE(InFirstSlot("_imgSkillIcon").GetGameObject().IsActive());
}

}  // namespace
}  // namespace game
