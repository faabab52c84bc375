#include "game/dev/Days.h"

#include <filesystem>
#include <regex>

#include "core/Constants.h"
#include "core/clock/KxTimer.h"
#include "core/rules/PlayRules.h"
#include "core/text/SaveText.h"
#include "engine/base/Files.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/data/Json.h"
#include "engine/dev/Commands.h"
#include "engine/device/Folders.h"
#include "engine/object/Scene.h"
#include "engine/storage/Preferences.h"
#include "engine/time/Clock.h"
#include "game/GameState.h"
#include "game/dev/Shortcuts.h"
#include "game/dev/StandIn.h"
#include "game/stage/StageGauge.h"
#include "playerdata/PlayerRecords.h"
#include "playerdata/Resets.h"
#include "playerdata/shop/LimitPackages.h"
#include "playerdata/store/Loading.h"
#include "tables/guide/ContentsUnlockTable.h"

namespace game {
namespace {

using namespace std::chrono_literals;

constexpr char EmptyScene[] = "Empty";
constexpr char FirstDayKey[] = "FIRST_DAY";

// He was kept in an evening, which becomes yesterday's. Whole days leave each reset at its hour.
std::string WithDatesUntilToday(const std::string& text) {
    static const std::regex keptOn(R"re("_offlineTime":"([0-9-]{10}))re");
    static const std::regex date(R"re(\d{4}-\d\d-\d\d(?="| \d\d:\d\d:\d\d"))re");
    std::smatch found;
    const auto kept = std::regex_search(text, found, keptOn) ? ParseDateTime(found[1].str(), false)
                                                             : std::nullopt;
    if (!kept) return text;
    const double days = (DateOf(KxTimer::GetTime()) - DateOf(*kept)) / 24.0h - 1;
    std::string moved;
    auto rest = text.cbegin();
    for (std::sregex_iterator one(text.begin(), text.end(), date), end; one != end; ++one) {
        const auto old = ParseDateTime(one->str(), false);
        moved.append(rest, (*one)[0].first);
        moved += old ? ToDayText(AddDays(*old, days)) : one->str();
        rest = (*one)[0].second;
    }
    return moved.append(rest, text.cend());
}

std::string FileOf(int day, const std::string& folder) {
    return Format("{0}/day{1}.jsonl", folder, day);
}

// It has three lines: the save, the guild record and the arena record.
std::string ReadPlayerOfDay(int day) {
    std::string text = ReadFile(FileOf(day, Folders::Assets() + "/players")).value_or("");
    if (std::ranges::count(text, '\n') < 3)
        throw DataError("there is no player of day " + ToText(day));
    return text;
}

std::unique_ptr<PlayerRecords> ToRecords(const std::string& text) {
    const std::vector<std::string_view> lines = Split(text, '\n');
    auto records = std::make_unique<PlayerRecords>();
    records->Save = DecodeSave(Utils::CompressString(lines[0]));
    records->Guild = FromJson<GuildUserData>(lines[1]);
    records->Arena = FromJson<PvpUserDatas>(lines[2]);
    records->CountryCode = KxUserData::Mine().CountryCode();
    return records;
}

// Day 1 is the day on which this device first loaded such a player.
void MoveClockToDay(int day) {
    const DateTime now = KxTimer::GetTime();
    const DateTime first = ParseDateTime(Preferences::GetText(FirstDayKey)).value_or(DateOf(now));
    Preferences::SetText(FirstDayKey, ToText(first));
    const TimeSpan ahead = AddDays(first, day - 1) - DateOf(now);
    if (ahead.count() > 0) Clock::Skip(static_cast<double>(ahead.count()));
}

void MarkGreetingsAsSeen() {
    Shortcuts::SkipTutorials();
    KxUserData::CheckLimitPackage(Utils::PRODUCT_TYPE_LIMIT_STAGE);
    KxUserData::CheckLimitPackage(Utils::PRODUCT_TYPE_LIMIT_MISSION);
    for (ProductUserData& offer : KxUserData::GetProgressLimitPackageList()) offer.isShow = 1;
    for (ProductUserData& offer : KxUserData::Mine().Data()._showVipPack) offer.isShow = 1;
    if (!Utils::IsContentLock(eButtonUnlockType::content_day_pack)) {
        KxUserData::SetKeyValue("day_pack_1_state", 1);
    }
    KxUserData::RefreshAttendanceCheck();
    for (AttendanceCheckUserData& calendar : KxUserData::GetAttendanceCheckList()) {
        calendar._recivedDay = calendar._day;
    }
}

// It was played at another service.
void ForgetArenaWeek(PvpUserDatas& arena) {
    arena._pvp._pvpResultList.clear();
    arena._pvp._myPVPScore = 0;
    arena._pvp._lastRewardTier = {};
    arena._pvpPet._pvpResultList.clear();
    arena._pvpPet._score = 0;
    arena._pvpPet._lastRewardTier = {};
}

// As after a night, but without the reward for the time away.
void WakeUpOnDay(int day) {
    ProfileUserData& profile = KxUserData::Mine().Profile();
    profile._offlineTime.clear();
    KxUserData::Mine().Data()._offline = {};
    profile._dailyCount = day - 1;  // today is counted next
    KxUserData::DayPass();
    StageGauge::SetAutoBoss(false);  // or he would leave for the next fight by himself
}

void AdoptPlayerOfDay(const std::string& text, int day) {
    MoveClockToDay(day);
    std::unique_ptr<PlayerRecords> records = ToRecords(WithDatesUntilToday(text));
    ForgetArenaWeek(*records->Arena);
    KxUserData::LogOut();
    KxUserData::Adopt(std::move(records), false);
    WakeUpOnDay(day);
    MarkGreetingsAsSeen();
}

// The villagers follow what the service has of him when they are first needed.
Routine Upload() {
    const Pending<bool> isStored;
    KxUserData::SaveAllServerData([isStored](bool isSuccess) { isStored.Deliver(isSuccess); });
    co_await isStored;
}

Routine LoadPlayerOfDay(Commands::Words words) {
    co_await Days::Load(Truncate<int>(Commands::ToNumber(words[0])));
}

const bool hasEmptyScene = (Scene::Define(EmptyScene, [] {}), true);
const bool hasDay =
    Commands::Add("day N", "loads a player of that age: 1, 7, 30, 120 or 365", &LoadPlayerOfDay);

}  // namespace

Event<int>& Days::CallAdopted() {
    static Event<int> event;
    return event;
}

void Days::Adopt(int day) {
    AdoptPlayerOfDay(ReadPlayerOfDay(day), day);
    CallAdopted()(day);
}

void Days::Keep(int day, const std::string& folder) {
    const UserDataEntity& mine = KxUserData::Mine();
    const std::string text =
        ToJson(mine.Data()) + '\n' + ToJson(mine.Guild()) + '\n' + ToJson(mine.Arena()) + '\n';
    std::filesystem::create_directories(folder);
    WriteFile(FileOf(day, folder), text);
}

// Screens and actors hold records until their scene is gone.
Routine Days::Load(int day) {
    if (!KxUserData::IsLoaded() || !gameState.HasDriver) co_await StandIn::EnterGame();
    const std::string player = ReadPlayerOfDay(day);
    Scene::Load(EmptyScene);
    while (Scene::Name() != EmptyScene) co_await NextFrame();
    AdoptPlayerOfDay(player, day);
    co_await Upload();
    CallAdopted()(day);
    Scene::Load("Game");
    co_await Shortcuts::ReachFight();
    KxUserData::SaveAllServerData();
}

}  // namespace game
