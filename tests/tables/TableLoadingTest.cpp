#include "tables/loading/TableLoading.h"

#include "GameTest.h"
#include "TempFolder.h"
#include "backend/Backend.h"
#include "backend/BackendFaults.h"
#include "core/text/SaveText.h"
#include "engine/base/Files.h"
#include "engine/base/Text.h"
#include "engine/data/Csv.h"
#include "engine/device/Folders.h"
#include "engine/storage/Preferences.h"
#include "shell/Alerts.h"
#include "tables/Localized.h"
#include "tables/OptionSpecData.h"
#include "tables/hero/GrowthTables.h"
#include "tables/loading/Charts.h"

namespace game {
namespace {

// A service with two charts, and a device that has never seen them.
class TableLoadingTest : public GameTest {
protected:
    TableLoadingTest() {
        Folder.Write("texts/a.csv", "key,kr,jp,tw,en\nsun,S,S,S,S\n");
        Publish("10");
        Backend::Close();
        Backend::OpenInMemory(Folder.Path);
        Await(Backend::Initialize());
        TableBase::ClearAll();
        KxSpecData::_isInit = false;
        shellState.ShowRetryOrQuitPopup.Add(nullptr, [this](auto retry) { Retry = retry; });
    }

    void Publish(const std::string& needExp) {
        Folder.Write("tables/HeroLevel.csv",
                     "rNo,level,need_exp,reward_gem\n1,1,5,0\n2,2," + needExp + ",0\n");
    }
    static double NeedExp() {
        const HeroLevelSpecData* row = KxSpecData::GetHeroLevel(2);
        return row ? row->need_exp : -1;
    }
    static std::string CacheKey() {
        const auto cards = ChooseCharts(Await(Backend::GetChartList()).Body["rows"], "");
        return std::ranges::find(cards, "HeroLevel", &ChartCard::chartName)->Key();
    }

    // Both answer how many requests were sent.
    static int Finish(Routine routine) {
        const int before = BackendFaults::RequestCount();
        const int id = Routines::Start(std::move(routine));
        Run(2);
        EXPECT_FALSE(Routines::IsRunning(id));
        return BackendFaults::RequestCount() - before;
    }
    static int StartGame() {
        TableBase::ClearAll();
        return Finish(KxSpecData::LoadTables());
    }

    TempFolder Folder;
    std::function<void()> Retry;
};

TEST(ChartsTest, TheChartOfOurVersionWinsOverTheFirstGeneralOne) {
    JsonValue rows = JsonValue::List();
    for (const auto& [name, fileId] : {std::pair("1.2.0_Stage", "7"),
                                       {"0_Stage", "5"},
                                       {"0_Skill", "3"},
                                       {"0_Skill", "4"},
                                       {"2.0.0_Quest", "8"},
                                       {"0_Pet", ""},
                                       {"0", "1"},
                                       {"0_Vip", "1"},
                                       {"1.2.0_Vip", "2"}}) {
        rows.Add(JsonValue::Object({{"chartName", name}, {"selectedChartFileId", fileId}}));
    }
    using Cards = std::vector<ChartCard>;
    EXPECT_EQ(ChooseCharts(rows, "1.2.0"), (Cards{{"Stage", 7}, {"Skill", 3}, {"Vip", 2}}));
    EXPECT_EQ(ChooseCharts(rows, "1.3.0"), (Cards{{"Stage", 5}, {"Skill", 3}, {"Vip", 1}}));
}

TEST_F(TableLoadingTest, EachChartIsDownloadedOnce) {
    const auto note = [this](const TableProgress& progress) {
        Log.push_back(ToText(progress.Fraction()) + " " + progress.SubText());
        EXPECT_FALSE(KxSpecData::IsInit());
    };
    EXPECT_EQ(Finish(KxSpecData::LoadTables(note)), 3);
    EXPECT_EQ(TakeLog(), Lines({"0 ", "0 ", "0.5 HeroLevel...", "1 Localized..."}));
    EXPECT_TRUE(KxSpecData::IsInit());

    EXPECT_EQ(StartGame(), 1);
    EXPECT_EQ(NeedExp(), 10);

    Publish("20");
    KxSpecData::PreloadLocalized();
    EXPECT_EQ(Finish(KxSpecData::LoadTables()), 2) << "back on the title screen";
    EXPECT_EQ(NeedExp(), 20);
    EXPECT_EQ(KxSpecData::GetLocalized("sun"), "S");
}

TEST_F(TableLoadingTest, ADamagedCacheIsFetchedAgain) {
    StartGame();
    for (const std::string& damaged : {std::string("rubbish"), Utils::CompressString("[{}]")}) {
        Preferences::SetText(CacheKey(), damaged);
        EXPECT_EQ(StartGame(), 2);
        EXPECT_EQ(NeedExp(), 10);
    }
    EXPECT_EQ(StartGame(), 1);
}

TEST_F(TableLoadingTest, ADamagedChartIsNotCachedAndTheLastGoodOneServes) {
    StartGame();
    Publish("ten");
    StartGame();
    EXPECT_EQ(std::exchange(Errors, {}),
              Lines({"table HeroLevel, row 2, column need_exp cannot be 'ten'"}));
    EXPECT_EQ(NeedExp(), 10);
    EXPECT_FALSE(Preferences::Has(CacheKey()));
}

TEST_F(TableLoadingTest, ThePlayerMayRepeatWhatHasFailed) {
    BackendFaults::Fail(1, eFailure::Client);  // the list
    BackendFaults::Fail(3, eFailure::Server);  // the first chart
    Routines::Start(KxSpecData::LoadTables());
    for (int failure = 0; failure < 2; ++failure) {
        Run(2);
        EXPECT_FALSE(KxSpecData::IsInit());
        ASSERT_TRUE(Retry);
        std::exchange(Retry, {})();
    }
    const int before = BackendFaults::RequestCount();
    Run(2);
    EXPECT_EQ(BackendFaults::RequestCount() - before, 1);
    EXPECT_TRUE(KxSpecData::IsInit());
    EXPECT_EQ(NeedExp(), 10);
}

TEST_F(TableLoadingTest, SeedsFillTheCacheOnce) {
    Folder.Write("seeds/0_Quest_41.txt", "seed");
    Folder.Write("seeds/stray.txt", "");
    LoadLocalSpec(Folder / "seeds");
    EXPECT_EQ(Preferences::GetText("Quest41"), "seed");
    Preferences::Delete("Quest41");
    LoadLocalSpec(Folder / "seeds");
    EXPECT_FALSE(Preferences::Has("Quest41"));
}

TEST_F(TableLoadingTest, ALiveReloadFollowsTheServiceButNotIntoAFault) {
    StartGame();
    const auto reload = [&](const std::string& needExp) {
        Publish(needExp);
        return Finish(KxSpecData::ReloadTable("HeroLevel"));
    };
    EXPECT_EQ(reload("20"), 2);
    EXPECT_EQ(NeedExp(), 20);
    EXPECT_FALSE(Preferences::Has(CacheKey()));
    EXPECT_EQ(reload("20"), 1);

    reload("thirty");
    EXPECT_EQ(std::exchange(Errors, {}).size(), 1u);
    EXPECT_EQ(NeedExp(), 20);

    for (const int earlier : {10, 20}) {
        reload(ToText(earlier));
        EXPECT_EQ(NeedExp(), earlier);
    }
}

TEST_F(TableLoadingTest, OptionsWithoutANeededRowAreRefusedByName) {
    const std::string options = ReadFile(Folders::Assets() + "/tables/Option.csv").value();
    Folder.Write("tables/Option.csv", options);
    StartGame();
    Folder.Write("tables/Option.csv", ReplaceAll(options, "KEY_RANK_TRANS_RU", "typo"));
    Finish(KxSpecData::ReloadTable("Option"));
    EXPECT_EQ(std::exchange(Errors, {}),
              Lines({"table Option, the row 'KEY_RANK_TRANS_RU' is missing"}));
    EXPECT_TRUE(KxSpecData::AreOptionsComplete());
}

}  // namespace
}  // namespace game
