/*
 * Puts the game's global state at a fixed beginning for a test and clears it afterwards. The
 * constructor first forgets what may be left from before, then sets the clock, opens the service
 * in memory, loads the tables and adopts a new player. The helpers change one part of that state
 * at a time: the clock, the account, the player's record or the options. Alerts gathers what the
 * game shows, and WasTold reads and empties it.
 */
#include "GameTest.h"

#include "backend/Backend.h"
#include "core/Constants.h"
#include "core/KxEventHandler.h"
#include "core/clock/KxTimer.h"
#include "core/text/Extensions.h"
#include "engine/base/Background.h"
#include "engine/base/Text.h"
#include "engine/data/Json.h"
#include "engine/device/Application.h"
#include "engine/device/Device.h"
#include "engine/device/Folders.h"
#include "engine/storage/Preferences.h"
#include "engine/storage/StorageFaults.h"
#include "engine/time/Clock.h"
#include "game/GameState.h"
#include "playerdata/PlayerRecords.h"
#include "playerdata/common/Search.h"
#include "playerdata/store/Loading.h"
#include "services/Service.h"
#include "shell/Alerts.h"
#include "shell/CvsLoading.h"
#include "shell/KxNoti.h"
#include "tables/Localized.h"
#include "tables/OptionSpecData.h"
#include "tables/loading/ShippedTables.h"

namespace game {

// Runs before and after a test, so it must cope both with a game that was never started and with
// one in full use.
static void ForgetGame() {
    Scene::Reset();
    StorageFaults::Clear();
    Backend::Close();
    Preferences::Close();
    // Finish goes before DeliverResults, so that results of work still under way are delivered
    // here and not in the next test.
    Background::Finish();
    Background::DeliverResults();
    KxTimer::Reset();
    KxUserData::LogOut();
    KxEventHandler::ClearEvent();
    CvsLoading::Reset();
    Application::Reset();
    ResetServices();
    Device::SetNetworkReachable(true);
    Utils::Shared() = {};
    gameState = {};
    shellState = {};
}

static void LoadTemplatesOnce() {
    // The flag lives as long as the process: exchange answers false once and true from then on.
    // ForgetGame leaves the templates alone, so later tests share them.
    static bool areLoaded = false;
    if (!std::exchange(areLoaded, true)) Templates::LoadFolder(Folders::Assets() + "/templates");
}

GameTest::GameTest() {
    LoadTemplatesOnce();
    ForgetGame();
    SetNow("2027-01-04 09:00:00");
    Backend::OpenInMemory();
    KxSpecData::LoadShippedTables();
    KxSpecData::SetLanguage(eLanguage::en);
    Utils::Shared().USER_DATA_IN_DATE = "save";
    Utils::Shared().PVP_USER_DATA_IN_DATE = "arena";
    gameState.HasDriver = true;
    KxNoti::FollowWallet(&_dots);
    // The handler refers to this fixture. ForgetGame in the destructor replaces shellState, and
    // the handler with it, while Alerts still exists.
    shellState.ShowAlert.Add(nullptr,
                             [this](const std::string& text, double) { Alerts.push_back(text); });
    KxUserData::Adopt(std::make_unique<PlayerRecords>(), true);
    // EngineTest has set the same seed, but the steps above may have drawn numbers since.
    Random::SetSeed(1);
}

GameTest::~GameTest() { ForgetGame(); }

bool GameTest::WasTold(std::string_view key) {
    // Takes all alerts away, also those with other texts, so asking for a second key right after
    // the first answers false.
    return std::ranges::count(std::exchange(Alerts, {}), ToLocalizedString(key)) > 0;
}

void GameTest::SetNow(std::string_view time) {
    constexpr std::chrono::hours ServerZone{9};
    const DateTime now = ParseDateTime(time).value();
    // The given time is that of the server, nine hours ahead of the engine's clock: 09:00 sets
    // Clock to 00:00 and KxTimer to 09:00.
    Clock::FollowFrames(now - ServerZone);
    KxTimer::SetTime(now);
}

bool GameTest::SignInAndLoad(const std::string& id) {
    const std::string password = "password of " + id;
    KxUserData::LogOut();
    Await(Backend::Initialize());
    // Signing in is tried first, so a second call with the same id in one test comes back to the
    // same account.
    if (!Await(Backend::SignIn(id, password, "test")).IsSuccess()) {
        Await(Backend::SignUp(id, password));
        Await(Backend::SignIn(id, password, "test"));
    }
    return Await(KxUserData::InitData());
}

void GameTest::LoadPlayer(std::string_view json) {
    auto records = std::make_unique<PlayerRecords>();
    records->Save = FromJson<UserData>(json);
    KxUserData::LogOut();
    KxUserData::Adopt(std::move(records), false);
}

void GameTest::SetOptions(const std::vector<Option>& options) {
    // LoadTable replaces the whole table, so the present rows are copied, changed and written back
    // together.
    std::vector<OptionSpecData> rows = KxSpecData::GetOptions();
    for (const Option& option : options) {
        OptionSpecData& row = FindOrAdd(rows, &OptionSpecData::data_type, option.Key);
        row.value_0 = option.Value;
        // An option without a text empties desc2 of its row, while value_1 to value_3 keep what
        // they had.
        row.desc2 = option.Text;
    }
    std::vector<Lines> lines{
        {"rNo", "data_type", "value_0", "value_1", "value_2", "value_3", "desc2"}};
    for (const OptionSpecData& row : rows) {
        // The line of column names is already counted, so the first row gets number 1.
        lines.push_back({ToText(lines.size()), row.data_type, ToText(row.value_0),
                         ToText(row.value_1), ToText(row.value_2), ToText(row.value_3), row.desc2});
    }
    LoadTable<OptionSpecData>("Option", lines);
}

}  // namespace game
