#include "game/dev/Days.h"

#include "core/Constants.h"
#include "core/clock/KxTimer.h"
#include "core/rules/PlayRules.h"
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
#include "playerdata/PlayerRecords.h"
#include "playerdata/Resets.h"
#include "playerdata/shop/LimitPackages.h"
#include "playerdata/store/Loading.h"
#include "tables/guide/ContentsUnlockTable.h"

namespace game {
namespace {

constexpr char EmptyScene[] = "Empty";
constexpr char FirstDayKey[] = "FIRST_DAY";

// A file has three lines: the save, the guild record and the arena record.
std::unique_ptr<PlayerRecords> ReadPlayerOfDay(int day) {
    const std::string text =
        ReadFile(Format("{0}/players/day{1}.jsonl", Folders::Assets(), day)).value_or("");
    const std::vector<std::string_view> lines = Split(text, '\n');
    if (lines.size() < 3) throw DataError("there is no player of day " + ToText(day));
    auto records = std::make_unique<PlayerRecords>();
    records->Save = FromJson<UserData>(lines[0]);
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
    if (!Utils::IsContentLock(eButtonUnlockType::content_day_pack)) {
        KxUserData::SetKeyValue("day_pack_1_state", 1);
    }
    KxUserData::RefreshAttendanceCheck();
    for (AttendanceCheckUserData& calendar : KxUserData::GetAttendanceCheckList()) {
        calendar._recivedDay = calendar._day;
    }
}

void AdoptPlayerOfDay(std::unique_ptr<PlayerRecords> records, int day) {
    MoveClockToDay(day);
    KxUserData::LogOut();
    KxUserData::Adopt(std::move(records), false);
    KxUserData::Mine().Dungeon().GetDungeonResetTime(true);
    MarkGreetingsAsSeen();
    Days::CallAdopted()(day);
}

Routine LoadPlayerOfDay(Commands::Words words) {
    co_await Days::Load(Truncate<int>(Commands::ToNumber(words[0])));
}

[[maybe_unused]] const bool hasEmptyScene = (Scene::Define(EmptyScene, [] {}), true);
[[maybe_unused]] const bool hasDay =
    Commands::Add("day N", "loads a player of that age: 1, 7, 30, 120 or 365", &LoadPlayerOfDay);

}  // namespace

Event<int>& Days::CallAdopted() {
    static Event<int> event;
    return event;
}

void Days::Adopt(int day) { AdoptPlayerOfDay(ReadPlayerOfDay(day), day); }

// Screens and actors hold records until their scene is gone.
Routine Days::Load(int day) {
    if (!KxUserData::IsLoaded() || !gameState.HasDriver) co_await StandIn::EnterGame();
    std::unique_ptr<PlayerRecords> records = ReadPlayerOfDay(day);
    Scene::Load(EmptyScene);
    while (Scene::Name() != EmptyScene) co_await NextFrame();
    AdoptPlayerOfDay(std::move(records), day);
    Scene::Load("Game");
    co_await Shortcuts::ReachFight();
    KxUserData::SaveAllServerData();
}

}  // namespace game
