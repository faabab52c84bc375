/*
 * Follows essences from creation to removal: drawing their lines, filling the inventory, setting
 * them into wings, sharing records after a load and sorting the list. The fixture loads small
 * tables and gives the player wings 1 and 2. The tests then address essences by record number,
 * which counts up from 0 in order of creation. Wing and inventory have to agree about a record, so
 * several tests change one side and read the other.
 */
#include "FeatureTest.h"
#include "tables/collection/EssenceTables.h"
#include "tables/live/ShopTables.h"

namespace game {
namespace {

using namespace KxUserData;

class EssenceRecordTest : public FeatureTest {
protected:
    EssenceRecordTest() {
        LoadTable<WingEssenceSpecData>("WingEssence",
                                       {{"rNo", "group_item_type", "essence_id", "grade",
                                         "sub_option_slot_count", "dice_option_id"},
                                        {"1", "essence", "1", "A", "1", "1"},
                                        {"2", "essence", "2", "S", "5", "1"},
                                        {"3", "essence", "9", "odd", "1", "1"},
                                        {"4", "essence", "20", "SS", "1", "1"}});
        // A show_line of 3 holds luck back for the third line. Without it the second draw could
        // pick luck before speed, and the expected order would be left to chance.
        LoadTable<WingEssenceDiceOptionSpecData>(
            "WingEssenceDiceOption",
            {{"rNo", "dice_option_id", "grade", "show_line", "stat", "unit_step"},
             {"1", "1", "A", "0", "hp", "3"},
             {"2", "1", "S", "0", "hp", "3"},
             {"3", "1", "S", "0", "speed", "3"},
             {"4", "1", "S", "3", "luck", "3"}});
        LoadTable<WingEssenceLevelSpecData>("WingEssenceLevel",
                                            {{"rNo", "group_item_type", "grade", "level"},
                                             {"1", "essence", "A", "1"},
                                             {"2", "essence", "S", "2"},
                                             {"3", "essence", "odd", "3"}});
        AddWing(1);
        AddWing(2);
    }

    static Ints SetInto(int wingId) {
        Ints rNos;
        for (const EssenceUserData& essence : GetWing(wingId)._essenceList)
            rNos.push_back(essence._rNo);
        return rNos;
    }

    static void Create(const Ints& essenceIds) {
        for (int id : essenceIds) CreateEssence(id);
    }
};

TEST_F(EssenceRecordTest, LinesNeverRepeatAStatAndEndWhenNoneIsLeft) {
    // Grade A has one slot and offers hp alone. The upgrade to S allows five, but hp is taken,
    // speed fills the second line and luck the third, so the list stops at three.
    EssenceUserData& essence = *CreateEssence(eItemType::essence, "A");
    UpgradeEssenceUserData(essence);
    UpgradeEssenceUserData(essence);  // there is no third grade
    EXPECT_EQ(essence._essenceId, 2);
    Lines stats;
    for (const auto& line : essence._optionList) stats.push_back(line._statName);
    EXPECT_EQ(stats, (Lines{"hp", "speed", "luck"}));
    EXPECT_EQ(CreateEssence(eItemType::light_essence, "A"), nullptr);
    EXPECT_EQ(CreateEssence(20), nullptr);  // its grade has no levels
}

TEST_F(EssenceRecordTest, AFullInventoryRefusesEssencesAndProductsThatHoldThem) {
    LoadTable<ShopSpecData>("Shop", {{"rNo", "product_key", "reward_type_01", "reward_count_01"},
                                     {"1", "gems", "gem", "5"},
                                     {"2", "essences", "essence_random_a", "1"}});
    // Records 0 to 799 fill the inventory.
    Create(Ints(800, 1));
    EXPECT_EQ(CreateEssence(1), nullptr);
    EXPECT_TRUE(CanBuyWingEssence("gems"));
    EXPECT_FALSE(CanBuyWingEssence("essences"));
    EXPECT_EQ(Alerts, (Lines{"essence_max_inven_desc", "wing_essence_purchase_fail_by_inventory"}));

    // One free place is enough, yet the new record gets number 800 and not the freed 799.
    RemoveEssence(*GetInvenEssence(799));
    EXPECT_EQ(CreateEssence(1)->_rNo, 800);
}

TEST_F(EssenceRecordTest, AnEssenceSitsInOneSlotOfOneWing) {
    Create({1, 1, 1});
    EXPECT_TRUE(EquipEssence(1, 0));
    EXPECT_TRUE(EquipEssence(1, 1));
    EXPECT_FALSE(EquipEssence(1, 2));
    EXPECT_FALSE(EquipEssence(3, 2));  // not owned
    // The third argument names slot 1, where record 0 sits. Record 2 drives it out, and the wing
    // id of record 0 falls back to 0.
    EXPECT_TRUE(EquipEssence(1, 2, 1));
    EXPECT_EQ(GetInvenEssence(0)->_equipWingId, 0);
    // Wing 2 takes record 1 away from wing 1, which keeps record 2.
    EXPECT_TRUE(EquipEssence(2, 1));
    EXPECT_EQ(SetInto(1), Ints{2});
    EXPECT_EQ(SetInto(2), Ints{1});

    RemoveEssence(*GetInvenEssence(2));
    // The same record is listed twice, and the removal has to cope with the repeat.
    RemoveEssenceList({GetInvenEssence(1), GetInvenEssence(1)});
    EXPECT_EQ(SetInto(1), Ints());
    EXPECT_EQ(SetInto(2), Ints());
}

TEST_F(EssenceRecordTest, AfterLoadingWingAndInventoryShareTheRecord) {
    Create({1});
    EquipEssence(1, 0);
    const auto wings = Reloaded(Data()._wing);
    // Init ties the loaded wings to the player's inventory, so the level written through a wing is
    // read back from the inventory's side.
    wings->Init(Mine());
    wings->FindEssence(0)->_essenceLv = 7;
    EXPECT_EQ(wings->GetWingUserData(1).GetTotalEssenceLevel(), 7);
}

TEST_F(EssenceRecordTest, TheInventoryIsSortedByUseThenByWorth) {
    // Expected order: 6 in wing 1, 5 in wing 2, 4 locked, 3 of grade S, 2 at level 5, 1 plain, 7
    // not appraised, and 0 last because its grade "odd" ranks below the others.
    Create({9, 1, 1, 2, 1, 1, 1, 1});
    for (int rNo : {0, 1, 2, 3, 4, 5, 6}) GetInvenEssence(rNo)->_isAppraise = 1;
    GetInvenEssence(2)->_essenceLv = 5;
    GetInvenEssence(4)->_isLock = 1;
    EquipEssence(2, 5);
    EquipEssence(1, 6);
    SortWingEssence();
    Ints order;
    for (const EssenceUserData* essence : GetInvenEssenceList(true)) order.push_back(essence->_rNo);
    EXPECT_EQ(order, (Ints{6, 5, 4, 3, 2, 1, 7, 0}));
    EXPECT_EQ(GetInvenEssenceList(false).size(), 4u);
}

}  // namespace
}  // namespace game
