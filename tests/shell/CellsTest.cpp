/*
 * Fills reward, skill and equipment cells through Init and reads back the texts and images that a
 * player would see. Several tests give one cell new content or redraw it, so they also catch
 * anything left over from what it showed before.
 */
#include "GameTest.h"
#include "core/looks/KxRes.h"
#include "core/rewards/Rewards.h"
#include "playerdata/growth/EquipmentUserData.h"
#include "playerdata/growth/SkillUserData.h"
#include "shell/cells/CellEquipment.h"
#include "shell/cells/CellReward.h"
#include "shell/cells/CellSkill.h"
#include "shell/cells/RewardLook.h"
#include "tables/hero/EquipmentTables.h"
#include "tables/hero/SkillTables.h"

namespace game {
namespace {

using CellsTest = GameTest;

// If the kind yields no reward, value() throws and the test stops here instead of going on with an
// empty one.
RewardData Reward(std::string_view kind, double count) {
    return Utils::ReplaceRewardData(kind, count).value();
}

TEST_F(CellsTest, CountsReadAsTheirKindAsks) {
    // Gold is shortened with a letter for the thousands, so 123456 becomes 123.46A, while gems
    // keep all digits. A negative count loses the x, and no gold or a single buff shows no count.
    const std::tuple<const char*, double, const char*> cases[] = {
        {"gold", 123456, "x123.46A"}, {"gem", 123456, "x123,456"},
        {"gem", -50, "-50"},          {"gold", 0, ""},
        {"add_exp_buff", 1, ""},      {"infinity_pvp_item", 1, ""}};
    auto& cell = Instantiate<CellReward>();
    for (const auto& [kind, count, shown] : cases) {
        cell.Init(Reward(kind, count));
        EXPECT_EQ(*Find<Text>(cell, "_txtCnt", 1).Value, shown) << kind;
    }
    // In a cell 92 wide the decimals are cut off, not rounded. 123.5e81 is 123.5 times the 27th
    // power of 1000; with A for the first power and Z for the 26th, the 27th is AA.
    cell.GetGameObject().GetComponent<Rect>()->W = 92;
    cell.Init(Reward("gold", 123.5e81));
    EXPECT_EQ(*Find<Text>(cell, "_txtCnt", 1).Value, "x123AA");
}

TEST_F(CellsTest, ARandomPetKeepsItsGradeThroughEveryRedraw) {
    RewardData pet;
    pet._eItemType = eItemType::pet_char;
    pet._subText = "ss";
    pet._isRandom = 1;
    auto& cell = Instantiate<CellReward>();
    cell.Init(pet);
    // The second drawing has to work out the grade from the same reward again, so Init must not
    // use up the sub text.
    cell.Refresh();
    EXPECT_EQ(*Find<Text>(cell, "_txtGrade").Value, "SS");
    EXPECT_EQ(*Find<Text>(cell, "_txtSub").Value, "");

    // A sub text that names no grade stays a caption.
    pet._subText = "xyz";
    EXPECT_EQ(RewardLook::Of(pet).Item.Grade, "");
    EXPECT_EQ(RewardLook::Of(pet).Caption, "xyz");
}

TEST_F(CellsTest, BetterFindsStayCoveredLongerAndANewRewardEndsTheReveal) {
    auto& cell = Instantiate<CellReward>();
    const Image& cover = Find<Image>(cell, "_imgBlind");
    cell.ShowFx("b", eReveal::Slow, false);
    EXPECT_FALSE(cover.IsActiveAndEnabled());

    cell.ShowFx("ss", eReveal::Slow, false);
    // The cover is still opaque after 1.6 seconds and clear after 2.2, so the whole fade lies
    // between.
    Run(1.6);
    EXPECT_EQ(cover.Tint->A, 1);
    Run(0.6);
    EXPECT_EQ(cover.Tint->A, 0);

    // With true even a low grade is covered, which gives Init a running reveal to end.
    cell.ShowFx("b", eReveal::Slow, true);
    EXPECT_TRUE(cover.IsActiveAndEnabled());
    cell.Init(Reward("gem", 1));
    EXPECT_FALSE(cover.IsActiveAndEnabled());
}

TEST_F(CellsTest, ARunningCountIsTheNewOneAtOnce) {
    auto& cell = Instantiate<CellRewardNew>();
    cell.Init(Reward("gem", 100));
    cell.ChangeCount(0, true);
    Run(0.5);
    // The data holds the target at once and only the text counts down: halfway from 100 to 0 it
    // reads x50.
    EXPECT_EQ(cell.GetRewardData()._cnt, 0);
    EXPECT_EQ(*Find<Text>(cell, "_txtCnt", 1).Value, "x50");
    Run(0.5);
    EXPECT_EQ(*Find<Text>(cell, "_txtCnt", 1).Value, "x0");
}

TEST_F(CellsTest, ASkillCellFollowsTheCopies) {
    auto& cell = Instantiate<CellSkill>();
    cell.Init(KxSpecData::GetSkill(1));
    EXPECT_EQ(*Find<Text>(cell, "_txtCnt").Value, "0/1");

    KxUserData::AddSkill(1, 1);
    cell.RefreshUI();
    EXPECT_EQ(*Find<Text>(cell, "_txtLevel").Value, "Lv.1");
}

TEST_F(CellsTest, RandomEquipmentGivesNothingAway) {
    auto& cell = Instantiate<CellEquipment>();
    cell.Init(KxSpecData::GetEquipment(1));
    EXPECT_EQ(*Find<Text>(cell, "_txtLevel").Value, "Lv.1");
    // As a random find the same row must show neither its level nor its own icon.
    cell.Init(KxSpecData::GetEquipment(1), true);
    EXPECT_EQ(*Find<Text>(cell, "_txtLevel").Value, "");
    EXPECT_EQ(*Find<Image>(cell, "_imgIcon").Sprite, KxRes::GetUnknownEqSprite());
}

TEST_F(CellsTest, NoKnownEquipmentLooksRandom) {
    for (const EquipmentSpecData& row : KxSpecData::GetEquipments())
        EXPECT_NE(CellEquipment::LookOf(row, false).Icon, KxRes::GetUnknownEqSprite()) << row.rNo;
}

}  // namespace
}  // namespace game
