/*
 * Counts the memory allocations of look-ups that the game repeats during kills, stat updates and
 * dungeon runs, and expects none. EXPECT_NO_ALLOCATION makes each call twice and measures the
 * second, so lists built on first use are not counted. The results are thrown away: only the cost
 * is checked here, and a look-up that finds nothing passes too. IsCounted shows that the counter
 * works at all.
 */
#include "Allocations.h"
#include "GameTest.h"
#include "core/rewards/Rewards.h"
#include "core/rules/ArenaRules.h"
#include "core/rules/PlayRules.h"
#include "tables/Localized.h"
#include "tables/collection/CardTables.h"
#include "tables/collection/CostumeTables.h"
#include "tables/collection/EssenceTables.h"
#include "tables/collection/PetTables.h"
#include "tables/collection/SummonTables.h"
#include "tables/guide/GuideTables.h"
#include "tables/hero/AwakeningTables.h"
#include "tables/hero/EquipmentTables.h"
#include "tables/hero/GrowthTables.h"
#include "tables/hero/SkillTables.h"
#include "tables/live/EventTables.h"
#include "tables/live/PassTables.h"
#include "tables/live/QuestTables.h"
#include "tables/live/ShopTables.h"
#include "tables/live/VipTables.h"
#include "tables/modes/DungeonTables.h"
#include "tables/modes/StageTables.h"
#include "tables/modes/TranscendTables.h"

namespace game {
namespace {

using namespace KxSpecData;
using LookUpCost = GameTest;

// The first call may build a list that lasts until a table changes.
#define EXPECT_NO_ALLOCATION(call) \
    (void)(call);                  \
    EXPECT_EQ(AllocationsOf([&] { (void)(call); }), 0U) << #call

// If the counter stayed at 0, the tests below would pass without proving anything. This call
// builds a new string, so it must be counted.
TEST_F(LookUpCost, IsCounted) {
    EXPECT_GT(AllocationsOf([] { GetWingEssenceNameToString("a long name"); }), 0U);
}

TEST_F(LookUpCost, NothingIsAllocatedForAKill) {
    // Read ahead of the checks, so that its own cost stays out of them. The last stage is used for
    // the rows that depend on a stage.
    const int last = StageCount();
    EXPECT_NO_ALLOCATION(GetOptionValue("hero_item_drop_per"));
    EXPECT_NO_ALLOCATION(GetStage(last));
    EXPECT_NO_ALLOCATION(GetStageMonster(last)->GetExp());
    EXPECT_NO_ALLOCATION(GetRandomDropItem(last)->GetCnt());
    EXPECT_NO_ALLOCATION(Utils::ReplaceRewardData("gold", 20));
    EXPECT_NO_ALLOCATION(Utils::GetItemDropPer());
    EXPECT_NO_ALLOCATION(GetVipBuffValue(eVipBuffType::add_gold_per));
    EXPECT_NO_ALLOCATION(GetHeroLevel(2));
    EXPECT_NO_ALLOCATION(GetQuestsCondi(static_cast<int>(eQuestCondiType::MonsterKill)));
    EXPECT_NO_ALLOCATION(GetMission(1));
    EXPECT_NO_ALLOCATION(GetEventData());
    // The measured refresh follows straight after another one, so it shows the cost when there is
    // normally nothing to change.
    EXPECT_NO_ALLOCATION(RefreshHotTimeEvent());
    EXPECT_NO_ALLOCATION(GetSpeech(eSpeechType::boss_win, 0));
}

TEST_F(LookUpCost, NothingIsAllocatedForStatsAndButtons) {
    EXPECT_NO_ALLOCATION(GetLocalized("dungeon_clear_reward"));
    // An unknown key comes back as its own text. This one is longer than the buffer that common
    // libraries keep inside a std::string, so copying it on the way in or out would allocate and
    // fail the check. Shorten it and such a copy could go unnoticed.
    EXPECT_NO_ALLOCATION(GetLocalized("a key that has no text at all"));
    EXPECT_NO_ALLOCATION(Utils::IsContentLock(eButtonUnlockType::btn_pvp));
    EXPECT_NO_ALLOCATION(GetTraining(1)->GetPrice(10));
    EXPECT_NO_ALLOCATION(GetSkill(5)->GetSkillDamage(3));
    EXPECT_NO_ALLOCATION(GetSkillLevelUp("SSS", 2));
    EXPECT_NO_ALLOCATION(GetEquipments("a", 2));
    EXPECT_NO_ALLOCATION(GetEquipmentUniqueOption(26));
    EXPECT_NO_ALLOCATION(GetEquipmentLevelUpNeedCnt(1, 5, "ss"));
    EXPECT_NO_ALLOCATION(GetCard(1, 2));
    EXPECT_NO_ALLOCATION(GetCardUpgradeNeedMat(2));
    EXPECT_NO_ALLOCATION(GetAltar("dagger_altar", 3));
    EXPECT_NO_ALLOCATION(GetCostumeLevelInfo(1, 3));
    // The name is long for the same reason: a temporary std::string made for the comparison would
    // show up in the count.
    EXPECT_NO_ALLOCATION(GetWingEssenceDiceOption("S", "a stat with a long name"));
    EXPECT_NO_ALLOCATION(GetPetLevel(3, eGrade::a));
    EXPECT_NO_ALLOCATION(GetSummonPercent(1, eSummonType::equipment));
    EXPECT_NO_ALLOCATION(GetShop("pack_training_discount_per"));
    EXPECT_NO_ALLOCATION(GetPassList(ePassType::stage));
}

TEST_F(LookUpCost, NothingIsAllocatedForDungeonsAndArenas) {
    // Built outside the measured calls, so making the number costs nothing there. 10 to the power
    // of 30 does not fit into 64 bits, so the look-up is measured with a score beyond the built-in
    // integers.
    const BigInt score = BigInt::PowerOfTen(30);
    EXPECT_NO_ALLOCATION(GetDungeonRewardData(eStageType::DungeonCrystal, score));
    EXPECT_NO_ALLOCATION(GetDungeonTranscendRewardData(eStageType::DungeonTranscend, 500));
    EXPECT_NO_ALLOCATION(IsTranscendDungeonBanSkill(3));
    EXPECT_NO_ALLOCATION(Utils::GetPVPTier(1000));
    EXPECT_NO_ALLOCATION(Utils::GetNeedTierScore(ePvpPetTier::gold3));
    EXPECT_NO_ALLOCATION(Utils::GetPvpLevelPoint(3));
}

}  // namespace
}  // namespace game
