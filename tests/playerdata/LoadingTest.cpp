#include "core/enums/GearEnums.h"
#include "core/enums/StageType.h"
#include "engine/device/Application.h"
#include "engine/storage/StorageNotices.h"
#include "engine/time/Clock.h"
#include "playerdata/StoreTest.h"
#include "playerdata/store/LocalCopies.h"
#include "shell/CvsLoading.h"

namespace game {
namespace {

using namespace KxUserData;
using LoadingTest = StoreTest;

constexpr char Earlier[] = "2027-01-03 10:00:00", Later[] = "2027-01-03 10:00:01";

TEST_F(LoadingTest, ANewPlayerGetsRowsOneDaggerAndTheTicketsOfOpenModes) {
    for (const char* table :
         {Cloud::SaveTable, Cloud::PublicTable, Cloud::ArenaTable, Cloud::AnalysisTable}) {
        EXPECT_FALSE(Row(table).IsNull()) << table;
    }
    EXPECT_TRUE(IsNewUser());
    EXPECT_EQ(Mine().GetEquippedID(eEquipmentType::dagger), 1);
    EXPECT_EQ(GetTicketCnt(eStageType::Pvp), 5);
    EXPECT_EQ(GetTicketCnt(eStageType::DungeonSkill), 2);
    EXPECT_EQ(GetTicketCnt(eStageType::PvpPet), TicketsNotGranted);

    AddTicketCnt(eStageType::Pvp, -5);
    SaveData();
    Run();
    ASSERT_TRUE(Reload());
    EXPECT_TRUE(IsNewUser());
    EXPECT_EQ(Mine().GetEquipmentUserData(1)->_cnt, 0);
    EXPECT_EQ(GetTicketCnt(eStageType::Pvp), 0);

    Mine().Profile()._level = 999;
    ApplyFirstOpenContentsSetting();
    EXPECT_GT(GetTicketCnt(eStageType::PvpPet), 0);
    EXPECT_GT(GetTicketCnt(eStageType::DungeonTranscend), 0);
}

TEST_F(LoadingTest, OfTwoDevicesTheLaterWinsAndTheOtherIsKept) {
    const struct {
        const char *Here, *There;
        bool WinsHere;
    } meetings[] = {{Later, Earlier, true},
                    {Earlier, Later, false},
                    {Later, Later, false},
                    {"no time", Earlier, false},
                    {Earlier, "", true}};
    int gold = 0;
    for (const auto& meeting : meetings) {
        const int here = ++gold, there = ++gold;
        Preferences::SetText(SaveKey(), SaveText(here, meeting.Here));
        SetColumn(Cloud::SaveTable, Cloud::SaveColumn, SaveText(there, meeting.There));
        ASSERT_TRUE(Reload());
        EXPECT_FALSE(IsNewUser());
        EXPECT_EQ(GetGold(), meeting.WinsHere ? here : there);
        EXPECT_EQ(GoldIn(LocalCopies::KeptAside(SaveKey()).at(0)), meeting.WinsHere ? there : here);
    }
}

TEST_F(LoadingTest, WhatFollowsAnUploadInTheSameSecondIsNotLost) {
    SetNow("2027-01-04 09:30:00");
    SaveServerData();
    Run(0.25);
    AddGold(7);
    AddPVPScore(3);
    SaveData();
    Run();
    ASSERT_TRUE(Reload());
    EXPECT_EQ(GetGold(), 7);
    EXPECT_EQ(GetPVPScore(), 3);
    EXPECT_EQ(LocalCopies::KeptAside(SaveKey()), Lines());
}

TEST_F(LoadingTest, ADamagedCopyIsKeptAndTheOtherIsUsed) {
    const std::string cut = SaveText(1, Later).substr(0, 40),
                      noJson = Utils::CompressString("{\"_");
    Preferences::SetText(SaveKey(), cut);
    SetColumn(Cloud::SaveTable, Cloud::SaveColumn, SaveText(2, Earlier));
    ASSERT_TRUE(Reload());
    EXPECT_EQ(GetGold(), 2);
    EXPECT_EQ(std::exchange(Application::Notices, {}), Lines{StorageNotices::Restored});

    Preferences::SetText(SaveKey(), SaveText(3));
    SetColumn(Cloud::SaveTable, Cloud::SaveColumn, noJson);
    ASSERT_TRUE(Reload());
    EXPECT_EQ(GetGold(), 3);
    EXPECT_FALSE(IsNewUser());
    EXPECT_EQ(Application::Notices, Lines{StorageNotices::Restored});
    EXPECT_EQ(LocalCopies::KeptAside(SaveKey()), (Lines{noJson, cut}));
}

TEST_F(LoadingTest, WithoutAnyReadableCopyTheGameStopsAndWritesNothing) {
    SetColumn(Cloud::SaveTable, Cloud::SaveColumn, "damaged");
    EXPECT_FALSE(Reload());
    EXPECT_TRUE(CvsLoading::IsForceError());
    SaveAllServerData();
    SaveAtOnce();
    Run(1);
    EXPECT_EQ(Row(Cloud::SaveTable)[Cloud::SaveColumn].ToText(), "damaged");
    EXPECT_FALSE(Preferences::Has(SaveKey()));
}

TEST_F(LoadingTest, ACorrectionWinsUntilAnUploadHasClearedIt) {
    Preferences::SetText(SaveKey(), SaveText(1, Later));
    for (const char* typo : {"too short", "long enough, but no save"}) {
        SetColumn(Cloud::SaveTable, Cloud::SaveCorrection, typo);
        ASSERT_TRUE(Reload());
        EXPECT_EQ(GetGold(), 1);
        EXPECT_FALSE(IsChangeUserData());
    }

    SetColumn(Cloud::SaveTable, Cloud::SaveCorrection, SaveText(2));
    SetColumn(Cloud::PublicTable, Cloud::CountryCorrection, "JP");
    SetColumn(Cloud::PublicTable, Cloud::GuildCorrection,
              Utils::CompressString(R"({"_guildRunePiece":4})"));
    ASSERT_TRUE(Reload());
    EXPECT_EQ(GetGold(), 2);
    EXPECT_EQ(Mine().CountryCode(), "JP");
    EXPECT_EQ(GetGuildRunePieceCnt(), 4);
    Run(1);

    BackendFaults::Fail(1, eFailure::Client);
    SaveAllServerData();
    Run(1);
    SaveAllServerData();
    Run(1);
    EXPECT_FALSE(IsChangeUserData());
    EXPECT_EQ(Row(Cloud::SaveTable)[Cloud::SaveCorrection].ToText(), "");
    EXPECT_EQ(Row(Cloud::PublicTable)[Cloud::GuildCorrection].ToText(), "");
    EXPECT_EQ(Row(Cloud::PublicTable)[Cloud::CountryColumn].ToText(), "JP");

    SetColumn(Cloud::ArenaTable, Cloud::ArenaCorrection, R"({"_pvpExchangeCurrency":9})");
    ASSERT_TRUE(Reload());
    Run(1);
    EXPECT_EQ(GetPVPExchangeCurrencyCnt(), 9);
    EXPECT_EQ(Row(Cloud::ArenaTable)[Cloud::ArenaCorrection].ToText(), "");
}

TEST_F(LoadingTest, AnOldSaveMovesToTheNewPlaces) {
    SetColumn(Cloud::PublicTable, Cloud::SaveColumn,
              Utils::CompressString(
                  R"({"_currency":{"_gold":8,"_ticketPVP":3},"_pvp":{"_myPVPScore":70}})"));
    SetColumn(Cloud::ArenaTable, Cloud::ArenaColumn, "{damaged");
    ASSERT_TRUE(Reload());
    Run(1);
    EXPECT_EQ(UploadedGold(), 8);
    EXPECT_EQ(Row(Cloud::PublicTable)[Cloud::SaveColumn].ToText(), "");
    EXPECT_EQ(GetPVPScore(), 70);
    EXPECT_EQ(GetTicketCnt(eStageType::Pvp), 3);
    EXPECT_EQ(Mine().Data()._pvp._myPVPScore, 0);
}

TEST_F(LoadingTest, EachFailedReadOrInsertLeadsToTheIntroAndTheNextTryWorks) {
    constexpr int ReadsAndInserts = 8;
    for (int request = 1; request <= ReadsAndInserts; ++request) {
        const std::string id = "newcomer" + std::to_string(request);
        Await(Backend::SignUp(id, "a password"));
        Await(Backend::SignIn(id, "a password", "test"));
        BackendFaults::Fail(request, eFailure::Client);
        EXPECT_FALSE(Reload()) << request;
        EXPECT_FALSE(IsLoaded());
        EXPECT_EQ(Scene::Name(), "Intro");
        EXPECT_TRUE(Reload()) << request;
    }
}

TEST_F(LoadingTest, ANewGuestTakesASaveOnlyWhenItsAccountIsGone) {
    const auto loadNewGuest = [](const char* id) {
        LogOut();
        Clock::Skip(60);
        Await(Backend::SignUp(id, id));
        return Reload();
    };
    AddGold(77);
    AddGuildExchangeCurrencyCnt(5);
    SaveAtOnce();
    const std::string oldKey = SaveKey();
    ASSERT_TRUE(loadNewGuest("second"));
    EXPECT_EQ(GetGold(), 0);

    Backend::OpenInMemory();
    ASSERT_TRUE(loadNewGuest("third"));
    EXPECT_EQ(GetGold(), 77);
    EXPECT_EQ(GetGuildExchangeCurrencyCnt(), 5);
    EXPECT_EQ(UploadedGold(), 77);
    EXPECT_FALSE(Preferences::Has(oldKey));
    EXPECT_EQ(std::exchange(Application::Notices, {}), Lines{StorageNotices::Restored});
}

TEST_F(LoadingTest, ASaveFromTheFarFutureDoesNotWaitForIt) {
    Mine().Profile()._offlineTime = "2099-01-01 08:00:00";
    Mine().Data()._lastBackendResetDate = "2099-01-01 06:00:00";
    Mine().Data()._vipGemEndTime = "2027-06-01 00:00:00";
    CloudWriter::Write(CloudWriter::AllRows);
    Run(0.5);
    ASSERT_TRUE(Reload());
    EXPECT_EQ(Mine().Data()._lastBackendResetDate, "2027-01-04 06:00:00");
    EXPECT_EQ(Mine().Data()._vipGemEndTime, "2027-06-01 00:00:00");

    AddGold(9);
    SaveAtOnce();
    ASSERT_TRUE(Reload());
    EXPECT_EQ(GetGold(), 9);
}

}  // namespace
}  // namespace game
