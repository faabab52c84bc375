/*
 * Checks the records of what makes a hero stronger: equipment, skills, masteries and training.
 * Each fixture loads the rows it needs, and the tests then add copies, points or levels and
 * compare the record with sums worked out by hand. Two rules recur: the first copy of an item or
 * skill becomes the thing itself and later ones are counted as spares, and looking something up
 * does not make it owned. Several tests read a save in an older layout and expect its contents to
 * turn up in the present one.
 */
#include "FeatureTest.h"
#include "playerdata/Wallet.h"
#include "playerdata/growth/EquipMaterials.h"
#include "tables/collection/TitleTable.h"
#include "tables/guide/ContentsUnlockTable.h"
#include "tables/hero/AwakeningTables.h"
#include "tables/hero/EquipmentTables.h"
#include "tables/hero/GrowthTables.h"
#include "tables/hero/SkillTables.h"

namespace game {
namespace {

using namespace KxUserData;

class EquipmentRecordTest : public FeatureTest {
protected:
    EquipmentRecordTest() {
        LoadTable<EquipmentSpecData>(
            "Equipment", {{"rNo", "equipment_type", "grade", "star", "enhanced_attack_group_id"},
                          {"1", "dagger", "d", "1", "1"},
                          {"2", "dagger", "d", "2", "9"},
                          {"3", "ring", "sss", "1", "0"},
                          {"4", "ring", "sss", "2", "0"}});
        LoadTable<EnhanceSkillSpecData>("EnhanceSkill",
                                        {{"rNo", "group_id"}, {"1", "1"}, {"2", "1"}, {"3", "1"}});
        // The record starts anew once its tables are loaded.
        Data()._equipments = {};
    }

    // Gives a record for an item the player does not own, too. The reference stays good while
    // further records are added, as the first test relies on.
    static EquipmentUserData& Item(int id) { return Data()._equipments.GetEquipmentUserData(id); }
};

TEST_F(EquipmentRecordTest, TheFirstCopyIsTheItemAndOnlyOwnedItemsAreSaved) {
    const EquipmentUserData& seen = Item(2);
    Item(3);
    // Of three copies one becomes the item at level 1 and two are spares. One more makes 3, and
    // taking 2 leaves 1.
    AddEquipment(2, 3);
    AddEquipment(2, 1);
    AddEquipment(2, -2);
    EXPECT_EQ((Ints{seen._level, seen._cnt}), (Ints{1, 1}));
    // Item 3 was looked up but not owned, so the save holds item 2 alone. The title value is 2
    // because that item has two stars.
    EXPECT_EQ(Reloaded(Data()._equipments)->_list.size(), 1u);
    EXPECT_EQ(GetTitleProgressData(eTitleCondiType::HaveEquipmentStar_D)._value, 2);

    // An id without a row adds no record and reports one error, which the exchange takes out of
    // Errors while counting it.
    AddEquipment(99, 1);
    EXPECT_EQ(GetEquipmentUserDatas().size(), 1u);
    EXPECT_EQ(std::exchange(Errors, {}).size(), 1u);
}

TEST_F(EquipmentRecordTest, OneRollServesAllPresetsThatHaveNoEnhanceSkill) {
    // Preset 3 has a skill before the item is owned, so the roll made with the first copy must
    // leave it alone and fill the other four.
    Item(1).GetEquipEnhancePreset(3)._enhanceSkillId = 77;
    AddEquipment(1, 1);
    ASSERT_EQ(Item(1)._enhanceSkills.size(), 1u);
    for (int preset = 0; preset < 5; ++preset) {
        EXPECT_EQ(Item(1).GetEquipEnhancePreset(preset)._enhanceSkillId,
                  preset == 3 ? 77 : Item(1)._enhanceSkills[0]);
    }
    AddEquipment(2, 1);  // its group is empty
    EXPECT_EQ(Item(2).GetEnhanceSkillSpecData(), nullptr);
}

TEST_F(EquipmentRecordTest, NewPresetsStartFromTheOldSaveAndThenFromTheLastOneSeen) {
    const auto old = FromJson<EquipmentUserDatas>(R"({"_eqDaggerId":1,"_eqRingId":3})");
    // The old save has no presets, only single fields. Preset 4 is made from those when first
    // asked for.
    EXPECT_EQ(old->GetEquipPresetData(4)._eqRingId, 3);
    // Preset 2 does not exist yet and is copied from preset 0, the last one seen: dagger 2 from
    // the change, ring 3 from the old save.
    old->GetEquipPresetData(0)._eqDaggerId = 2;
    EXPECT_EQ(old->GetEquipPresetData(2).GetEquipIdList(), (std::array{2, 0, 3, 0}));
}

TEST_F(EquipmentRecordTest, AnAltarNeedsTheItemItselfCopiesOfItsFirstStarAndMaterials) {
    AltarOfDeitySpecData next;
    next.need_equipment_rno_01 = 4;
    next.need_equipment_amount_01 = 2;
    next.need_item_type_01 = next.need_item_type_02 = next.need_item_type_03 = eItemType::eqStone;
    next.need_item_type_04 = eItemType::eqMatSSS_4;
    next.need_item_amount_04 = 5;
    // Item 3 is now owned with two spares, which covers the amount of 2, but item 4 itself is
    // still missing.
    AddEquipment(3, 3);
    AddEquipMaterialSSS(4, 5);
    EXPECT_FALSE(CanAltarLevelUp(next));
    // Item 4 has no spares of its own. The two needed are counted on item 3, the same ring with
    // one star.
    AddEquipment(4, 1);
    EXPECT_TRUE(CanAltarLevelUp(next));
    AddEquipMaterialSSS(4, -1);
    EXPECT_FALSE(CanAltarLevelUp(next));
    // An unknown item fails even when no copies are asked for.
    EXPECT_FALSE(CheckEquipmentSSS(99, 0));

    AltarOfDeitySpecData plain;  // leaves all other columns empty
    // The same material counts in the first column as it did in the fourth, and a row that names
    // no equipment asks for none.
    plain.need_item_type_01 = eItemType::eqMatSSS_4;
    plain.need_item_amount_01 = 4;
    EXPECT_TRUE(CanAltarLevelUp(plain));
}

class SkillRecordTest : public FeatureTest {
protected:
    SkillRecordTest() {
        LoadTable<SkillSpecData>(
            "Skill", {{"rNo", "weapon_type", "grade", "need_skill_rno1", "need_skill_cnt1",
                       "need_item_type", "need_item_cnt"},
                      {"1", "bow", "ss", "0", "0", "none", "0"},
                      {"2", "bow", "sss", "1", "2", "sss_skill_merge_mat", "10"}});
        LoadOptions({{"skill_start_level_grade_sss", "10"}});
        Data()._skills = {};
    }
};

TEST_F(SkillRecordTest, TheFirstCopyStartsAtTheLevelOfItsGrade) {
    // Grade ss starts at level 1, and two of the three copies are left as spares. Skill 2 is sss
    // and starts at 10, as the option says.
    AddSkill(1, 3);
    AddSkill(2, 1);
    EXPECT_EQ((Ints{Mine().GetSkill(1)._level, Mine().GetSkill(1)._cnt}), (Ints{1, 2}));
    EXPECT_EQ(Data()._skills.GetSSSTotalLevel(), 10);
}

TEST_F(SkillRecordTest, SkillsTakeAFreeSlotOrMoveToTheOneNamed) {
    LoadTable<ContentsUnlockSpecData>("ContentsUnlock",
                                      {{"rNo", "button", "unlock_codition", "unlock_codition_cnt"},
                                       {"1", "slot_skill_3", "hero_level", "9"},
                                       {"2", "slot_skill_4", "hero_level", "9"},
                                       {"3", "slot_skill_1", "hero_level", "1"},
                                       {"4", "slot_skill_2", "hero_level", "1"}});
    // -1 asks for a free slot that is unlocked. At hero level 1 those are slots 1 and 2, so a
    // third skill is refused.
    EXPECT_TRUE(SetEquipSkills("bow", -1, 7));
    EXPECT_TRUE(SetEquipSkills("bow", -1, 8));
    EXPECT_FALSE(SetEquipSkills("bow", -1, 9));
    EXPECT_FALSE(SetEquipSkills("spoon", 1, 9));
    // A slot given by number is taken although its unlock row asks for hero level 9. Skill 7
    // leaves slot 1 empty behind it.
    EXPECT_TRUE(SetEquipSkills("bow", 4, 7));
    EXPECT_EQ(GetEquipSkills(eSkillType::bow), (Ints{0, 8, 0, 7}));
    EXPECT_EQ(GetEquipSkills(1), Ints());
}

TEST_F(SkillRecordTest, AMergeNeedsLevelsCopiesAndMaterial) {
    const SkillSpecData& goal = *KxSpecData::GetSkill(2);
    // Eight copies leave 7 spares. Two merges use 4 of them and 20 of the 25 material, but a third
    // would need 30.
    AddSkill(1, 8);
    Wallet::Receive(eItemType::sss_skill_merge_mat, 25);
    Mine().GetSkill(1)._level = 49;
    EXPECT_FALSE(CansssSkillMerge(goal, 1));
    Mine().GetSkill(1)._level = 50;
    EXPECT_TRUE(CansssSkillMerge(goal, 2));
    EXPECT_FALSE(CansssSkillMerge(goal, 3));
    Wallet::Receive(eItemType::sss_skill_merge_mat, 100);
    // Material for 12 merges is there, but 7 spares at 2 each allow 3.
    EXPECT_EQ(GetsssSkillMaxMergeCount(goal), 3);
    // Skill 1 needs neither copies nor material, and that must give 0 rather than a division by
    // zero.
    EXPECT_EQ(GetsssSkillMaxMergeCount(*KxSpecData::GetSkill(1)), 0);
}

TEST_F(SkillRecordTest, AnOldSaveWithARepeatedSkillKeepsItsSlotsAndRunes) {
    // The first entry of skill 1 carries the rune and the second does not, so the repeat must not
    // replace it. The single saved slot list is filled up to three.
    const auto old = FromJson<SkillUserDatas>(R"({"_curSlotId":1,"_equip2":[{"_slot":[5]}],"_list":[
        {"_skillId":1,"_skillRuneIdx":2,"_skillRune3":[{"_runeId":4}]},{"_skillId":1}]})");
    EXPECT_EQ(old->GetSkillEquipLists(0).at(0)._slot, Ints{5});
    EXPECT_EQ(old->GetSkillEquipLists(0).size(), 3u);
    EXPECT_NE(old->GetSkill(1).GetSkillRuneUserData(4), nullptr);
}

class MasteryRecordTest : public FeatureTest {
protected:
    MasteryRecordTest() {
        LoadTable<MasterySpecData>("HeroMastery", {{"rNo", "mastery_type", "need_point"},
                                                   {"1", "attack", "3"},
                                                   {"2", "attack", "1"},
                                                   {"3", "skill", "2"}});
    }

    // Refers to the player's own record, so assigning to it replaces what the global functions
    // see.
    MasteryUserDatas& Mastery = Data()._mastery;
};

TEST_F(MasteryRecordTest, PointsAreEarnedForAllPresetsAndSpentAndRefundedInOne) {
    Mastery.GetMasteryPresetData(1);
    AddMasteryPoint(10);
    // The second argument is the price in points. The current preset spends 3 + 3 + 1 + 2 = 9 of
    // 10, while presets 1 and 2 keep their 10.
    AddMastery(1, 3);
    EXPECT_EQ(AddMastery(1, 3), 2);
    AddMastery(2, 1);
    AddMastery(3, 2);
    EXPECT_EQ((Ints{GetMasteryPoint(), Mastery.GetMasteryPoint(1), Mastery.GetMasteryPoint(2)}),
              (Ints{1, 10, 10}));

    const MasteryUserData& shown = Mine().GetMastery(1);
    // The attack category gives back 2 x 3 + 1 = 7 points for 3 levels, which makes 8 with the one
    // left over. The reference taken before stays valid and reads level 0.
    const MasteryRefund refund = ClearMasteryCategory(eMasteryType::attack);
    EXPECT_EQ((Ints{refund.Points, refund.Levels, GetMasteryPoint(), shown._level}),
              (Ints{7, 3, 8, 0}));
    EXPECT_EQ(ToJson(GetMasterys()), R"([{"_id":3,"_level":1}])");
}

TEST_F(MasteryRecordTest, AnOldTreeBecomesTheFirstPresetAndLosesNoPointsEarnedMeanwhile) {
    // The old tree holds 5 free points and spent 2 x 1 + 3 x 2 = 8. An untouched preset therefore
    // gets 13 and the new one, 14 in all, while the first keeps its levels and has 5 + 1 = 6.
    Mastery = *FromJson<MasteryUserDatas>(
        R"({"_point":5,"_list":[{"_id":2,"_level":2},{"_id":3,"_level":3}]})");
    AddMasteryPoint(1);
    EXPECT_EQ(Mastery.GetMasteryPoint(1), 14);
    EXPECT_EQ(GetMasteryPoint(), 6);
    EXPECT_EQ(Mine().GetMastery(3)._level, 3);
    EXPECT_TRUE(Mastery._list.empty());
}

using TrainingRecordTest = FeatureTest;

TEST_F(TrainingRecordTest, OnlyWhatWasTrainedIsSaved) {
    // Reading training 1 must not leave an entry for it in the save.
    EXPECT_EQ(GetTrainingLevel(1), 0);
    AddTrainingLevel(2, 1);
    AddTrainingLevel(2, 4);
    EXPECT_EQ(ToJson(Data()._training), R"({"_list":[{"_rNo":2,"_level":5}]})");
}

}  // namespace
}  // namespace game
