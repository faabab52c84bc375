#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>

#include <filesystem>

#include "TempFolder.h"
#include "core/rewards/Rewards.h"
#include "engine/device/Application.h"
#include "engine/storage/StorageFaults.h"
#include "playerdata/AddItem.h"
#include "playerdata/StoreTest.h"
#include "shell/CvsLoading.h"

namespace game {
namespace {

using namespace KxUserData;

// A minute of claims on real files, spoiled at one place after the other. A claim sets a mark and
// pays into both records, so any mixture of old and new shows.
class BusyMinuteTest : public GameTest {
protected:
    static constexpr int Claims = 12;
    static constexpr double SecondsOfAClaim = 5;

    BusyMinuteTest() {
        Scene::Define("Intro", [] {});
        SetOptions({{"backend_log", 1}});
        gameState.IsOfflineInit = true;
    }

    static void Stop() {
        StorageFaults::Clear();
        Scene::Reset();
        LogOut();
        CvsLoading::Reset();
        Backend::Close();
        Preferences::Close();
    }

    static void Open(const std::string& folder) {
        Stop();
        Preferences::Open(folder);
        Backend::Open(folder);
    }

    static bool Start(const std::string& folder, const char* time) {
        Open(folder);
        SetNow(time);
        Await(Backend::Initialize());
        return Await(Backend::SignInWithToken()).IsSuccess() && Await(InitData());
    }

    static bool StartToPlay(const std::string& folder) {
        return Start(folder, "2027-01-04 10:00:00");
    }

    static void Play() {
        for (int claim = 1; claim <= Claims; ++claim) {
            SetKeyValue("claimed", claim);
            AddItem(*Utils::ReplaceRewardData("gem", 10));
            AddItem(*Utils::ReplaceRewardData("pvp_exchange", 1));
            SaveData();
            if (claim % 6 == 1) SaveServerData();
            if (claim % 6 == 3) SavePvpData();
            if (claim % 6 == 5) SaveAllServerData();
            Run(SecondsOfAClaim);
        }
        Application::CallQuit();
    }

    // The claims that the next start finds, each paid exactly once.
    static int ClaimsFound(const std::string& folder) {
        EXPECT_TRUE(Start(folder, "2027-01-04 11:00:00"));
        const int claims = GetKeyValue("claimed").valueInt;
        EXPECT_EQ(GetGem(), 10 * claims);
        EXPECT_EQ(GetPVPExchangeCurrencyCnt(), claims);
        EXPECT_EQ(Mine().GetEquipmentUserData(1)->_level, 1);
        EXPECT_EQ(Mine().GetEquipmentUserData(1)->_cnt, 0);
        Stop();
        return claims;
    }

    // A folder in which a player has signed up, and nothing more.
    std::unique_ptr<TempFolder> NewDevice() {
        if (!_first) {
            _first = std::make_unique<TempFolder>();
            Open(_first->Path);
            EXPECT_TRUE(SignInAndLoad());
            Stop();
        }
        auto device = std::make_unique<TempFolder>();
        std::filesystem::copy(_first->Path, device->Path, std::filesystem::copy_options::recursive);
        return device;
    }

    // The exit code of another process that plays until that storage operation.
    static int PlayUntilPowerCut(const std::string& folder, int operation) {
        const std::string thisTest = testing::UnitTest::GetInstance()->current_test_info()->name();
        Lines words{"tests", "--gtest_filter=BusyMinuteTest." + thisTest};
        Lines variables{"PLAY_IN=" + folder, "END_AT=" + std::to_string(operation)};
        char* arguments[] = {words[0].data(), words[1].data(), nullptr};
        char* environment[] = {variables[0].data(), variables[1].data(), nullptr};
        posix_spawn_file_actions_t silence;
        posix_spawn_file_actions_init(&silence);
        posix_spawn_file_actions_addopen(&silence, STDOUT_FILENO, "/dev/null", O_WRONLY, 0);
        pid_t child = 0;
        int status = -1;
        if (posix_spawn(&child, "/proc/self/exe", &silence, nullptr, arguments, environment) == 0) {
            waitpid(child, &status, 0);
        }
        posix_spawn_file_actions_destroy(&silence);
        return WIFEXITED(status) ? WEXITSTATUS(status) : -1;
    }

private:
    std::unique_ptr<TempFolder> _first;
};

TEST_F(BusyMinuteTest, NothingIsLostWhicheverRequestFails) {
    const std::function<void(int)> faults[] = {
        [](int request) { BackendFaults::Fail(request, eFailure::Client); },
        [](int request) { BackendFaults::Fail(request, eFailure::Server); },
        &BackendFaults::LoseAnswer};
    for (const auto& spoil : faults) {
        for (int request = 1, requests = 1; request <= requests; ++request) {
            SCOPED_TRACE(request);
            const auto device = NewDevice();
            ASSERT_TRUE(StartToPlay(device->Path));
            const int before = BackendFaults::RequestCount();
            spoil(request);
            Play();
            requests = std::max(requests, BackendFaults::RequestCount() - before);
            EXPECT_EQ(ClaimsFound(device->Path), Claims);
        }
    }
}

TEST_F(BusyMinuteTest, NothingIsLostWhicheverStorageOperationFails) {
    int operation = 0;
    for (bool wasReached = true; wasReached;) {
        SCOPED_TRACE(++operation);
        const auto device = NewDevice();
        ASSERT_TRUE(StartToPlay(device->Path));
        StorageFaults::Fail(operation);
        Play();
        wasReached = !StorageFaults::IsSet();
        EXPECT_EQ(ClaimsFound(device->Path), Claims);
    }
    EXPECT_GT(operation, Claims);
}

TEST_F(BusyMinuteTest, WhereverTheProcessEndsTheNextStartFindsAWholeRecord) {
    if (const char* folder = std::getenv("PLAY_IN")) {  // this is the process that ends
        ASSERT_TRUE(StartToPlay(folder));
        StorageFaults::EndProcess(std::atoi(std::getenv("END_AT")));
        Play();
        return Stop();
    }
    int found = 0;
    for (int operation = 1, exitCode = StorageFaults::ExitCode; exitCode != 0; ++operation) {
        SCOPED_TRACE(operation);
        const auto device = NewDevice();
        exitCode = PlayUntilPowerCut(device->Path, operation);
        ASSERT_TRUE(exitCode == 0 || exitCode == StorageFaults::ExitCode) << exitCode;
        const int claims = ClaimsFound(device->Path);
        EXPECT_TRUE(claims == found || claims == found + 1) << found << " then " << claims;
        found = claims;
    }
    EXPECT_EQ(found, Claims);
}

}  // namespace
}  // namespace game
