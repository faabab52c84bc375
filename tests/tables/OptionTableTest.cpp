/*
 * Tests the option table, the lists derived from it and the localized texts. Options are read
 * first by exact key, then the ranking ids are collected, and only after that are families of
 * numbered keys turned into lists. A load that fails on the way therefore leaves single options
 * readable but no lists. Localized texts lie over a built-in set, follow the language in use and
 * treat repeated keys differently from options.
 */
#include "core/rewards/RewardData.h"
#include "engine/device/Device.h"
#include "engine/storage/Preferences.h"
#include "engine/ui/Translation.h"
#include "tables/OptionLists.h"
#include "tables/TablesTest.h"

namespace game {
namespace {

using namespace KxSpecData;
using OptionTableTest = TablesTest;

TEST_F(OptionTableTest, KeysAreExactAndRankingIdsAreShared) {
    EXPECT_EQ(GetOptionInt("backend_log", 5), 5);
    LoadOptions({{"backend_log", "1.9"}});
    // Reading as an integer cuts the fraction, so 1.9 gives 1. The 5 is used only while the key is
    // missing.
    EXPECT_EQ(GetOptionInt("backend_log", 5), 1);
    EXPECT_EQ(GetOption("Backend_Log"), nullptr);
    const auto& ids = Utils::Shared().RANK_KEY;
    // LoadOptions adds the ranking rows by itself, which is why 30 ids appear although the test
    // names none.
    EXPECT_EQ(ids.size(), 30u);
    EXPECT_EQ(ids.at("RANK_PVP_PET_JP"), "id of KEY_RANK_PVP_PET_JP");
    EXPECT_EQ(ids.at("KEY_RANK_TRANS_RU"), "id of KEY_RANK_TRANS_RU");
}

TEST_F(OptionTableTest, FamiliesEndAtTheirFirstGap) {
    // Star key 3 is missing, so key 4 is not read. Grade sss_2 is missing too, which hides sss_3.
    std::vector<Lines> options = {{"guild_dungeon_star_multiply_1", "30.9", "2"},
                                  {"guild_dungeon_star_multiply_2", "10", "1"},
                                  {"guild_dungeon_star_multiply_4", "50"},
                                  {"special_event_warming_up_5", "-1"},
                                  {"card_transcend_info_0", "1.5", "2.7", "90"},
                                  {"card_transcend_info_1"},
                                  {"transcendence_dungeon_buff_3_0", "1", "2", "", "", "hp"},
                                  {"transcendence_dungeon_augmentation_draw_wave1", "4"},
                                  {"day_pack2_d1_rewards_1", "100", "", "", "", "gem"}};
    for (const std::string n : {"1", "2", "3", "4", "5"})
        options.push_back({"boost_ticket_" + n, n});
    for (const std::string grade : {"d", "c", "b", "a", "s", "ss", "sss", "sss_1", "sss_3"}) {
        options.push_back({"pet_adventure_time_down_per_" + grade});
    }
    LoadOptions(options);

    const OptionLists& lists = GetOptionLists();
    // The steps are sorted by the stars they need, so the 10 of key 2 comes first and the 30.9 of
    // key 1 follows, cut to 30.
    ASSERT_EQ(lists._guildStarBonusList.size(), 2u);
    EXPECT_EQ(lists._guildStarBonusList[1]._needStarCount, 30);
    // This family is found at number 5 with nothing below it, so it does not have to begin at 1.
    EXPECT_EQ(lists._specialEventWarmingUpInfoList.at(0)->data_type, "special_event_warming_up_5");
    ASSERT_EQ(lists._cardTranscendInfoList.size(), 2u);
    EXPECT_EQ(lists._cardTranscendInfoList[0].NeedMat, 2);
    EXPECT_EQ(lists._transcendDungeonBuffDic[3].at(0).Stat, "hp");
    EXPECT_EQ(lists._transcendDungeonAugmentationDrawWaveList, std::vector({4}));
    // Five rows are given, but the list holds three tickets.
    ASSERT_EQ(lists._boostTicketInfoList.size(), 3u);
    EXPECT_EQ(lists._boostTicketInfoList[2].Type, eItemType::boost_ticket_3);
    // The six grades from d to ss are followed directly by sss_1. The plain sss row is not used.
    ASSERT_EQ(lists._petAdventureTimeDownBonusList.size(), 7u);
    EXPECT_EQ(lists._petAdventureTimeDownBonusList[6].Grade, eGrade::sss_1);
    EXPECT_EQ(GetD2Rewards("day_pack2_d1_rewards").at(0)._eItemType, eItemType::gem);
    EXPECT_TRUE(GetD2Rewards("day_pack1_d1_rewards").empty());
}

TEST_F(OptionTableTest, WithoutARankingRowNoListIsMade) {
    // The second argument names the ranking row to leave out. The option itself can still be read,
    // but the lists are never built.
    LoadOptions({{"card_master_1", "5"}}, "KEY_RANK_TRANS_RU");
    EXPECT_EQ(Utils::Shared().RANK_KEY.size(), 29u);  // with the six for crystals
    EXPECT_NE(GetOption("card_master_1"), nullptr);
    EXPECT_TRUE(GetOptionLists()._cardMasterInfoList.empty());
}

// Reading stops at the repeated key: the first value stays, boss_time after it is not read, and no
// lists are made.
TEST_F(OptionTableTest, ARepeatedKeyHidesTheRowsAfterIt) {
    EXPECT_THROW(LoadOptions({{"card_master_1", "5"}, {"card_master_1", "6"}, {"boss_time", "30"}}),
                 DataError);
    EXPECT_EQ(GetOptionValue("card_master_1"), 5);
    EXPECT_EQ(GetOption("boss_time"), nullptr);
    EXPECT_TRUE(GetOptionLists()._cardMasterInfoList.empty());
}

TEST_F(OptionTableTest, AMasterStandsOnTheLastStepReached) {
    const std::vector<MasterStep> steps = {{10, 1.05}, {30, 1.1}, {60, 1.2}};
    // The four values are the steps reached, the bonus now, the next bonus and the count it needs.
    // At 5 no step is reached, so the next is 1.05 at 10. A count equal to a need has reached it,
    // as 30 shows, and after the last step the next values are 0.
    EXPECT_EQ(MasterInfo::Of(steps, 5), (MasterInfo{0, 0, 1.05, 10}));
    EXPECT_EQ(MasterInfo::Of(steps, 30), (MasterInfo{2, 1.1, 1.2, 60}));
    EXPECT_EQ(MasterInfo::Of(steps, 100), (MasterInfo{3, 1.2, 0, 0}));
    // The steps are not sorted first. With 20, the last step whose need is met is the second, so
    // the result is 2 although the 50 before it was not reached.
    EXPECT_EQ(MasterInfo::Of({{50, 1}, {10, 2}}, 20), (MasterInfo{2, 2, 0, 0}));
    EXPECT_EQ(MasterInfo::Of({}, 20), MasterInfo());
}

using LocalizedTest = TablesTest;

TEST_F(LocalizedTest, TheTableLiesOverTheStartTexts) {
    EXPECT_EQ(GetLocalized("confirm"), "Confirm");
    LoadTexts(
        {{"confirm", "Fine"}, {"twice", "first"}, {"twice", "second"}, {"blank", ""}, {"", "x"}});
    EXPECT_EQ(GetLocalized("confirm"), "Fine");
    EXPECT_EQ(GetLocalized("touch_start"), "Touch to start");
    // Unlike an option, a text key may repeat, and the last row wins.
    EXPECT_EQ(GetLocalized("twice"), "second");
    EXPECT_EQ(GetLocalized("blank"), "");
    EXPECT_EQ(GetLocalized(""), "");
    EXPECT_EQ(GetLocalized("unknown"), "unknown");
    EXPECT_EQ(Translation::Of("twice"), "second");
    // The raw string holds a backslash and an n, as a table would. Loading turns the pair into a
    // real line break.
    LoadTexts({{"lines", R"(one\ntwo)"}});
    EXPECT_EQ(GetLocalized("lines"), "one\ntwo");
}

// A new table is laid over the texts already there, so keys it lacks keep theirs. PreloadLocalized
// starts again from the built-in texts and drops them.
TEST_F(LocalizedTest, ADroppedKeyKeepsItsTextUntilTheTitleScreen) {
    LoadTexts({{"kept", "old"}, {"dropped", "still here"}});
    LoadTexts({{"kept", "new"}});
    EXPECT_EQ(GetLocalized("kept"), "new");
    EXPECT_EQ(GetLocalized("dropped"), "still here");
    PreloadLocalized();
    EXPECT_FALSE(HasLocalized("dropped"));
}

TEST_F(LocalizedTest, OnlyTheColumnInUseIsNeeded) {
    const std::string english = R"([{"key":{"S":"confirm"},"en":{"S":"Fine"}}])";
    SetLanguage(eLanguage::kr);
    // The rows have no Korean column, so the load fails and the built-in Korean text remains. The
    // same data loads once English is in use.
    EXPECT_THROW(TableBase::Load("Localized", english), DataError);
    EXPECT_EQ(GetLocalized("confirm"), "확인");
    SetLanguage(eLanguage::en);
    TableBase::Load("Localized", english);
    EXPECT_EQ(GetLocalized("confirm"), "Fine");
}

TEST_F(LocalizedTest, TheLanguageFollowsTheDeviceUntilThePlayerChooses) {
    const eSystemLanguage system = Device::SystemLanguage();
    // Without a choice, PreloadLocalized takes the language from the device. Simplified Chinese
    // maps to tw, and Russian, which has no mapping of its own here, falls back to English.
    SetLanguage(std::nullopt);
    for (const auto& [device, language] : {std::pair(eSystemLanguage::Korean, eLanguage::kr),
                                           {eSystemLanguage::ChineseSimplified, eLanguage::tw},
                                           {eSystemLanguage::Japanese, eLanguage::jp},
                                           {eSystemLanguage::Russian, eLanguage::en}}) {
        Device::SetSystemLanguage(device);
        PreloadLocalized();
        EXPECT_EQ(GetLanguage(), language);
    }
    LoadTable<LocalizedSpecData>("Localized", {{"key", "jp", "en"}, {"sun", "太陽", "Sun"}});
    TextsChanged().Add(&GameObject::Create("label"),
                       [&] { Log.emplace_back(GetLocalized("sun")); });
    // Listeners are told after the switch, so the label already reads the Japanese column. The
    // choice then outlasts a preload, although the device is still set to Russian.
    ChooseLanguage(eLanguage::jp);
    EXPECT_EQ(TakeLog(), Lines({"太陽"}));
    PreloadLocalized();
    EXPECT_EQ(GetLanguage(), eLanguage::jp);

    // The saved choice and the device language outlive this test, so both are put back for those
    // that follow.
    Preferences::DeleteAll();
    Device::SetSystemLanguage(system);
}

}  // namespace
}  // namespace game
