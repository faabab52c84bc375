/*
 * Checks the rules of equipment, altars and skills directly on the player's records, without
 * opening a screen. A test puts copies, levels and goods into KxUserData and the Wallet, runs rule
 * objects such as MergeAllEquipment, and then reads the records, the wallet or the notification
 * dots. Run reports whether the action took place, and Refusal names the text that explains why it
 * cannot. Many expected numbers are computed from the spec tables, so they follow a change of the
 * balance.
 */
#include <set>

#include "GameTest.h"
#include "core/Constants.h"
#include "growth/altar/AltarRules.h"
#include "growth/equipment/EquipmentInfo.h"
#include "growth/equipment/EquipmentMerges.h"
#include "growth/equipment/sss/SssActions.h"
#include "growth/skills/SkillActions.h"
#include "growth/skills/SkillMerge.h"
#include "playerdata/growth/AltarOfDeityUserData.h"
#include "playerdata/growth/SkillUserData.h"
#include "tables/hero/SkillTables.h"

namespace game {
namespace {

class EquipmentRulesTest : public GameTest {
protected:
    using enum eItemType;

    static const EquipmentSpecData& Piece(int id) { return *KxSpecData::GetEquipment(id); }
    static EquipmentUserData& Record(int id) { return RecordOf(Piece(id)); }
    // The first copy of a piece becomes the piece itself and is not counted in _cnt, so one more
    // is added while the piece is not owned. Own(1, 4) adds 5 copies for a player without piece 1
    // and 4 for one who has it.
    static void Own(int id, int spare) {
        KxUserData::AddEquipment(id, spare + !IsOwned(Piece(id)));
    }
    static void Give(eItemType kind, double count) { Wallet::Receive(kind, count); }
    static int AbilityOf(int skillId) { return KxSpecData::GetEnhanceSkill(skillId)->ability_type; }
};

TEST_F(EquipmentRulesTest, MergeAllClimbsWithNewCopiesAndLeavesTheTopOfSsAlone) {
    const int need = Piece(1).need_upgrade_count;
    // With a need of 5, say, 26 spare copies make 5 of piece 2 and leave 1 over. Piece 2 is owned
    // already, so all 5 are spare and make one piece 3. The bow's 25 also make 5, but one of them
    // becomes piece 38 itself, and the 4 left are too few to climb on.
    Own(1, need * need + 1);
    Own(2, 0);
    Own(37, need * need);  // the first copy of the next bow is no spare one
    Own(24, 50);
    Own(25, 50);
    MergeAllEquipment merge;
    ASSERT_TRUE(merge.Run());
    EXPECT_EQ(merge.Highest, (std::vector{RewardOf(Piece(3), 1), RewardOf(Piece(38), need)}));
    EXPECT_EQ((std::array{Record(1)._cnt, Record(2)._cnt, Record(3)._level, Record(38)._cnt}),
              (std::array{1, 0, 1, need - 1}));
    EXPECT_EQ(Record(24)._cnt + Record(25)._cnt, 100);
    EXPECT_EQ(merge.Refusal(), "popupequip_desc3");
}

TEST_F(EquipmentRulesTest, AutoEquipGoesByTheStatAndNewDotsOnlyMarkLaterPieces) {
    Own(1, 0);
    Own(2, 0);
    WearEquipment(Piece(2)).Run();
    // Only its level makes piece 1 the better one, so a choice by id would keep piece 2.
    Record(1)._level = Piece(1).max_level;
    ASSERT_TRUE(WearBestEquipment().Run());
    EXPECT_TRUE(IsWorn(Piece(1)));
    EXPECT_FALSE(WearBestEquipment().IsAllowed());
    EXPECT_FALSE(KxNoti::IsShow("tab_equip/subtab_dagger/cell_new2"));

    Own(5, 0);
    WearEquipment(Piece(5)).Run();
    // Pieces 24 and 25 are expected to stay dark although their ids are above that of the worn
    // piece 5, so a higher id alone does not light a dot.
    for (const auto& [id, isLit] : {std::pair{4, false}, {6, true}, {24, false}, {25, false}}) {
        Own(id, 0);
        EXPECT_EQ(KxNoti::IsShow("tab_equip/subtab_dagger/cell_new" + ToText(id)), isLit) << id;
    }
}

TEST_F(EquipmentRulesTest, ACapHoldsUntilABreakthroughAndAFailureOnlyCostsItsStones) {
    // The row for level 4 needs 3 stars and does not apply to piece 1, so its caps are 3 and then
    // 6. With a success_prob of 0 the last row can never succeed.
    LoadTable<EquipmentOverLevelSpecData>("EquipmentOverLevel",
                                          {{"rNo", "grade", "equip_current_level", "need_star",
                                            "need_overlevel_stone_count", "success_prob"},
                                           {"1", "d", "3", "1", "5", "100"},
                                           {"2", "d", "4", "3", "5", "100"},
                                           {"3", "d", "6", "1", "7", "0"}});
    Own(1, 0);
    Give(eqStone, 1e6);
    Give(eqOverStone, 13);
    const auto climb = [] {
        while (LevelUpEquipment(Piece(1)).Run()) continue;
        return EquipmentLevelText(Piece(1));
    };
    EXPECT_EQ(climb(), "Lv.3/3");
    EXPECT_TRUE(OverLevelEquipment(Piece(1)).Run());
    // Refused without taking stones, since the cap is 6 by now and the level still 3.
    EXPECT_FALSE(OverLevelEquipment(Piece(1)).Run());
    EXPECT_EQ(climb(), "Lv.6/6");
    // Run also answers true for an attempt that was paid for and failed. The stones go 13 - 5 - 7
    // = 1, too few for another try at 7.
    EXPECT_TRUE(OverLevelEquipment(Piece(1)).Run());
    EXPECT_EQ(climb(), "Lv.6/6");
    EXPECT_EQ(Wallet::Count(eqOverStone), 1);
    EXPECT_EQ(OverLevelEquipment(Piece(1)).Refusal(), "eqOver_need");
}

TEST_F(EquipmentRulesTest, TheTopOfSsGivesWhatIsMissingAndThenWhatCanStillGrow) {
    Own(24, 1000);
    EXPECT_EQ(MergeSssEquipment(Piece(24)).Refusal(), "EquipSSSMerge_desc1");
    Give(eqMatSSS_1, 1e4);
    const auto mergeOften = [](int times) {
        std::set<int> ids;
        for (MergeSssEquipment merge(Piece(24)); times-- > 0 && merge.Run();)
            ids.insert(merge.Result->rNo);
        return ids;
    };
    // Three merges must give three different pieces, so a missing one comes before any repeat.
    EXPECT_EQ(mergeOften(3), (std::set{25, 29, 33}));
    // Owning 28 takes 25 out of the draw, as its chain can grow no further. Once 32 and 36 are
    // owned too, no chain can grow and all three results come again. Forty merges make it unlikely
    // that a possible result is missed by chance.
    Own(28, 0);
    EXPECT_EQ(mergeOften(40), (std::set{29, 33}));
    Own(32, 0);
    Own(36, 0);
    EXPECT_EQ(mergeOften(40), (std::set{25, 29, 33}));
}

TEST_F(EquipmentRulesTest, AStarTakesLevelCapSlotsAndThePowerAttackOfEveryPreset) {
    Own(25, 2 * Piece(25).need_upgrade_count);
    Give(eqMatSSS_1, 1000);
    Give(gem, 1e6);
    while (UnlockEnhanceSkill(Piece(25)).Run()) continue;
    const std::vector<int> skills = Record(25)._enhanceSkills;
    ASSERT_EQ(std::set(skills.begin(), skills.end()).size(), 6U);
    // Six skills for five payments: one is there from the start.
    EXPECT_EQ(Wallet::Count(gem), 1e6 - 5 * UnlockEnhanceSkill(Piece(25)).Prices()[0].Amount);
    Record(25)._level = 70;
    Record(25)._overLevelUp = 100;
    for (int preset = 0; preset < Utils::PRESET_CNT; ++preset) {
        // Each preset gets a skill of its own, which requires PRESET_CNT to be at most the 6
        // asserted above. The piece is worn in presets 0, 3 and so on, while id 0 leaves the slot
        // of the others empty.
        Record(25).GetEquipEnhancePreset(preset)._enhanceSkillId = skills[preset];
        KxUserData::SetEquipmentUserData(eEquipmentType::dagger, preset % 3 == 0 ? 25 : 0, preset);
    }

    ASSERT_TRUE(MergeSssEquipment(Piece(25)).Run());
    // Piece 25 gives its star once, and the next one is merged from 26. Together they use up the
    // spare copies of 25.
    EXPECT_FALSE(MergeSssEquipment(Piece(25)).Run());
    ASSERT_TRUE(MergeSssEquipment(Piece(26)).Run());
    EXPECT_EQ(EquipmentLevelText(Piece(27)), "Lv.70/100");
    EXPECT_EQ(Record(25)._cnt, 0);
    EXPECT_EQ(GetShownEquipment(eEquipmentType::dagger).at(24), &Piece(27));
    for (int preset = 0; preset < Utils::PRESET_CNT; ++preset) {
        // The abilities are compared because the skill ids may differ from star to star.
        EXPECT_EQ(AbilityOf(Record(27).GetEquipEnhancePreset(preset)._enhanceSkillId),
                  AbilityOf(skills[preset]));
        EXPECT_EQ(KxUserData::Mine().GetEquippedID(eEquipmentType::dagger, preset),
                  preset % 3 == 0 ? 27 : 0);
    }
}

TEST_F(EquipmentRulesTest, DisassemblyIsBoundByCopiesAndFeeAndKeepsThePieceItself) {
    const Price fee = DisassembleEquipment(Piece(60), true, 1).Prices()[1];
    Own(60, 3);
    // Gems for two and a half fees pay for two times, while the three spare copies are the bound
    // when tickets are used.
    Give(gem, 2.5 * fee.Amount);
    Give(equipment_disassemble_ticket, 100);
    EXPECT_EQ(DisassembleEquipment::MostTimes(Piece(60), true), 2);
    EXPECT_EQ(DisassembleEquipment::MostTimes(Piece(60), false), 3);
    EXPECT_FALSE(DisassembleEquipment(Piece(60), false, 4).Run());
    EXPECT_TRUE(DisassembleEquipment(Piece(60), false, 3).Run());
    EXPECT_EQ(Wallet::Count(eqMatSSS_2), DisassembleEquipment(Piece(60), false, 3).Yield().Amount);
    EXPECT_EQ(Wallet::Count(gem), 2.5 * fee.Amount);
    EXPECT_TRUE(IsOwned(Piece(60)));
}

TEST_F(EquipmentRulesTest, AnAltarAsksAtEachPressAndItsDotFollowsTheMaterials) {
    const auto& levels = KxSpecData::GetAltarList("dagger_altar");
    const AltarOfDeitySpecData& last = *levels.back();
    ASSERT_NE(last.need_equipment_rno_01, 0);
    KxUserData::AltarLevelUp("dagger_altar", last.level - 1);
    // Built before the materials are there and kept to the end, so it has to judge the player's
    // goods anew at each call.
    LevelUpAltar raise("dagger_altar");
    Give(last.need_item_type_01, last.need_item_amount_01);
    Own(last.need_equipment_rno_01, last.need_equipment_amount_01 - 1);
    EXPECT_FALSE(raise.Run());
    EXPECT_FALSE(KxNoti::IsShow("tab_equip/altar_btn"));

    KxUserData::AddEquipment(last.need_equipment_rno_01, 1);
    EXPECT_TRUE(KxNoti::IsShow("tab_equip/altar_btn"));
    EXPECT_TRUE(raise.Run());
    // Neither count can be negative, so a sum of 0 means that both are used up.
    EXPECT_EQ(Wallet::Count(last.need_item_type_01) + Record(last.need_equipment_rno_01)._cnt, 0);
    EXPECT_FALSE(KxNoti::IsShow("tab_equip/altar_btn"));
    EXPECT_EQ(raise.Refusal(), "altar_max_level_desc");
}

TEST_F(EquipmentRulesTest, AnSssSkillTakesSpareCopiesOfSkillsAtLevelFifty) {
    const SkillSpecData& row = *KxSpecData::GetSkill(37);
    Give(sss_skill_merge_mat, 2 * row.need_item_cnt);
    for (const Price& price : MergeSkill(row, 2).Prices()) {
        if (price.Kind != skill) continue;
        // One copy more than the price, because the first becomes the skill itself and cannot be
        // spent.
        KxUserData::AddSkill(price.Id, 1 + static_cast<int>(price.Amount));
        KxUserData::Mine().GetSkill(price.Id)._level = 50;
    }
    int& level = KxUserData::Mine().GetSkill(row.need_skill_rno[0])._level;
    level = 49;
    EXPECT_FALSE(MergeSkill(row, 1).Run());
    level = 50;
    // The level was written straight into the record, so the dot is brought up to date by hand.
    KxNoti::Check(eNoti::ChecksssSkillMergeNoti);
    EXPECT_TRUE(KxNoti::IsShow("tab_skill/subtab_dagger/cell_merge37"));
    EXPECT_FALSE(MergeSkill(row, 3).Run());
    EXPECT_TRUE(MergeSkill(row, 2).Run());
    // Of the two merged copies the first becomes the skill itself, which leaves one to count.
    EXPECT_EQ(Wallet::Count(skill, 37), 1);
    for (const Price& price : MergeSkill(row, 1).Prices())
        EXPECT_EQ(Wallet::Count(price.Kind, price.Id), 0);
    EXPECT_EQ(level, 50);
    EXPECT_FALSE(KxNoti::IsShow("tab_skill/subtab_dagger/cell_merge37"));
}

TEST_F(EquipmentRulesTest, TheForecastOfAVoucherIsWhatLevellingThenGives) {
    const SkillSpecData& row = *KxSpecData::GetSkill(1);
    for (const int copies : {1, 2, 30, 1'000'000}) {
        // Must come before AddSkill, or the copies would be counted twice. The rounds build on
        // each other: the first forecast starts from a skill not owned yet, the later ones from
        // the level and copies the round before has left.
        const SkillForecast forecast = ForeseeSkillLevels(row, copies);
        KxUserData::AddSkill(1, copies);
        while (LevelUpSkill(row).Run()) continue;
        EXPECT_EQ(forecast.Level, GetSkillLevel(row)) << copies;
        EXPECT_EQ(forecast.CopiesLeft, Wallet::Count(skill, 1)) << copies;
    }
}

}  // namespace
}  // namespace game
