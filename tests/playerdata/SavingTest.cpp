#include "core/PlayerAction.h"
#include "core/text/Extensions.h"
#include "engine/device/Application.h"
#include "engine/time/Time.h"
#include "playerdata/StoreTest.h"
#include "playerdata/store/AutoSave.h"
#include "playerdata/store/PushSetting.h"
#include "shell/Alerts.h"
#include "shell/CvsLoading.h"

namespace game {
namespace {

using namespace KxUserData;
using SavingTest = StoreTest;

TEST_F(SavingTest, ASaveTakesTheWholeFrameAndOutlastsAPause) {
    SaveData();
    AddGold(1);
    Run();
    EXPECT_EQ(LocalGold(), 1);

    Token pause = Time::Pause();
    AddGold(1);
    SaveData();
    Run(1);
    EXPECT_EQ(LocalGold(), 1);
    pause.Release();
    Run();
    EXPECT_EQ(LocalGold(), 2);

    pause = Time::Pause();
    AddGold(1);
    Application::CallPause(true);
    EXPECT_EQ(LocalGold(), 3);
}

TEST_F(SavingTest, DelayedUploadsBecomeOneAndGiveWayToOneThatRuns) {
    const int before = BackendFaults::RequestCount();
    for (const std::string& name : Lines{"a", "b", "c"}) {
        SaveServerData([this, name] { Log.push_back(name); }, 5);
        Run(1);
    }
    Run(3.5);
    EXPECT_EQ(BackendFaults::RequestCount(), before);
    Run(1.5);
    EXPECT_EQ(BackendFaults::RequestCount(), before + 1);
    EXPECT_EQ(TakeLog(), Lines{"c"});

    BackendFaults::Delay(1, 3);
    SaveServerData([this] { Log.push_back("slow"); });
    SaveServerData([this] { Log.push_back("dropped"); }, 1);
    Run(6);
    EXPECT_EQ(TakeLog(), Lines{"slow"});
}

TEST_F(SavingTest, AnActionIsKeptOnTheDeviceAtOnceAndUploadedAsItAsks) {
    struct Earning : PlayerAction {
        eSave Where = eSave::Local;
        void Do() override { AddGold(1); }
        eSave Saving() const override { return Where; }
    } earning;
    const std::tuple<eSave, bool, bool> cases[] = {{eSave::Upload, true, true},
                                                   {eSave::Local, false, false},
                                                   {eSave::UploadSoon, false, true},
                                                   {eSave::UploadAll, true, true}};
    for (const auto& [where, isUpAtOnce, isUpLater] : cases) {
        SCOPED_TRACE(static_cast<int>(where));
        earning.Where = where;
        ASSERT_TRUE(earning.Run());
        Run();
        EXPECT_EQ(LocalGold(), GetGold());
        Run(2);
        EXPECT_EQ(UploadedGold() == GetGold(), isUpAtOnce);
        Run(5);
        EXPECT_EQ(UploadedGold() == GetGold(), isUpLater);
    }
}

TEST_F(SavingTest, ALostConnectionEndsTheGameOnlyWhenSomebodyWaits) {
    BackendFaults::Fail(1, eFailure::Client);
    SaveServerData();
    Run(5);
    EXPECT_EQ(Alerts, Lines{ToLocalizedString("network_error_desc1")});
    EXPECT_NE(Scene::Name(), "Intro");

    BackendFaults::Fail(1, eFailure::Client);
    SaveServerData([block = CvsLoading::Block("EXIT")] { FAIL(); });
    Run(1);
    EXPECT_FALSE(CvsLoading::IsActive());
    AddGold(5);
    Run(3);
    EXPECT_EQ(Scene::Name(), "Intro");
    ASSERT_TRUE(Await(InitData()));
    EXPECT_EQ(GetGold(), 5);
}

TEST_F(SavingTest, TheTimerUploadsAllRowsAndSlowsDownWhileSavingPower) {
    SetOptions({{"auto_save_delay", 10}, {"AnalysisData_save_delay", 600}});
    for (const int level : {3, 1, 0}) Mine().Costume()._costumeList.Get(10 + level)._level = level;
    AddGold(1);
    shellState.IsSafeMode = true;
    StartAutoSave();
    Run(9);
    EXPECT_EQ(UploadedGold(), -1);
    EXPECT_TRUE(Row(Cloud::AnalysisTable)["cosLv"].ToText().ends_with("_3_1_0"));
    EXPECT_FALSE(Row(Cloud::AnalysisTable).Has("crystalRecord"));
    Run(2);
    EXPECT_EQ(UploadedGold(), 1);
    EXPECT_EQ(Row(Cloud::PublicTable)["heroLv"].ToWhole(), 1);
    AddGold(1);
    Run(25);
    EXPECT_EQ(UploadedGold(), 1);
    Run(5);
    EXPECT_EQ(UploadedGold(), 2);
    StopAutoSave();
    AddGold(1);
    Run(40);
    EXPECT_EQ(UploadedGold(), 2);
}

TEST_F(SavingTest, SigningOutDropsTheLocalCopiesOnlyAfterTheUpload) {
    AddGold(4);
    BackendFaults::Fail(1, eFailure::Client);
    SignOut();
    Run(5);
    EXPECT_EQ(Scene::Name(), "Intro");
    EXPECT_FALSE(Time::IsPaused() || CvsLoading::IsActive());
    EXPECT_TRUE(Backend::IsSignedIn());
    EXPECT_EQ(LocalGold(), 4);

    ASSERT_TRUE(Reload());
    SignOut();
    Run(1);
    EXPECT_FALSE(Time::IsPaused() || CvsLoading::IsActive());
    EXPECT_FALSE(Backend::IsSignedIn() || IsLoaded() || Preferences::Has(SaveKey()));
    ASSERT_TRUE(SignInAndLoad());
    EXPECT_EQ(GetGold(), 4);
}

TEST_F(SavingTest, NothingOfOnePlayerReachesTheNext) {
    AddGold(4);
    SaveServerData([] { FAIL(); }, 2);
    SaveServerData([] { FAIL(); });
    ASSERT_TRUE(SignInAndLoad("another"));
    Run(5);
    EXPECT_EQ(GetGold(), 0);
    EXPECT_EQ(UploadedGold(), -1);
}

TEST_F(SavingTest, PushChangesOnlyWhenTheServiceAgrees) {
    PushSetting();
    Run(1);
    EXPECT_TRUE(IsPush());
    BackendFaults::Fail(1, eFailure::Client);
    SetPush(false, [] { FAIL(); });
    Run(1);
    EXPECT_TRUE(IsPush());
    EXPECT_FALSE(CvsLoading::IsActive());
    SetPush(false);
    Run(1);
    PushSetting();
    Run(1);
    EXPECT_FALSE(IsPush());
}

TEST_F(SavingTest, AMailIsPaidOnceWhereverTheGameEnds) {
    const auto claim = [] {
        const JsonValue mails = Await(Backend::ReceiveAllMails(Backend::eMailKind::Operator)).Body;
        for (const JsonValue& inDate : mails["inDates"].Elements()) {
            if (!TakeMail(inDate.ToText())) continue;
            AddGold(5);
            AddGuildRunePieceCnt(5);
        }
        return mails["inDates"].Size();
    };
    Await(Operator::SendMail("Gift", "", {{"gold", 5, ""}, {"guild_buff_rune_piece", 5, ""}}));
    claim();
    ASSERT_TRUE(Reload());  // before any save

    claim();
    BackendFaults::Fail(1, eFailure::Server);
    SaveAllServerData([this](bool isStored) { Log.push_back(isStored ? "stored" : "failed"); });
    Run(1);
    EXPECT_EQ(Log, Lines{"failed"});
    ASSERT_TRUE(Reload());
    EXPECT_EQ(claim(), 1u);

    SaveServerData();
    Run(1);
    EXPECT_EQ(claim(), 0u) << "any upload tells the service";
    EXPECT_EQ(GetGold(), 5);
    EXPECT_EQ(GetGuildRunePieceCnt(), 5);
}

TEST_F(SavingTest, AChangedGuildRecordTakesTheSaveAlong) {
    AddGold(7);
    SaveGuildUserData();
    Run(0.5);
    EXPECT_EQ(UploadedGold(), -1);
    AddGuildExchangeCurrencyCnt(5);
    SaveGuildUserData();
    Run(0.5);
    EXPECT_EQ(UploadedGold(), GetGold());
}

}  // namespace
}  // namespace game
