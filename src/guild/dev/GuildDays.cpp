// The players of the command `day N` who had a guild are in another since an earlier week: in an
// open one of the villagers, or in their own.

#include "backend/Guilds.h"
#include "engine/base/Text.h"
#include "game/dev/Days.h"
#include "guild/client/GuildInfo.h"
#include "guild/client/MyGuild.h"
#include "guild/client/RandomDataController.h"
#include "playerdata/GuildUserData.h"

namespace game {
namespace {

constexpr int ExperienceADay = 150;

Routine JoinOpenGuild() {
    const BackendReply picks = co_await RandomDataController::AskForPicks();
    for (const JsonValue& row : picks.Body["rows"].Elements()) {
        const std::string inDate = row["guildInDate"].ToText();
        const BackendReply reply = co_await Backend::GetGuild(inDate);
        const std::optional<GuildInfo> guild = GuildInfo::Read(reply.Body["guild"]);
        if (!guild || !guild->_immediateRegistration || guild->IsFull()) continue;
        const BackendReply joined = co_await Backend::ApplyToGuild(inDate);
        if (joined.IsSuccess()) co_return;
    }
}

Routine FoundOwnGuild(int day) {
    const std::string name = "Nappers" + ToText(day), gift = "of day " + ToText(day);
    const JsonValue parameters = JsonValue::Object();
    co_await Backend::FoundGuild(name, parameters, KxUserData::Mine().CountryCode());
    co_await Backend::GiveGuildGoods(gift, 0, day * ExperienceADay);
    const JsonValue level = JsonValue::Object({{"level", 99}});  // as far as that goes
    co_await Backend::ModifyGuild(level);
}

Routine Settle(int day, [[maybe_unused]] Token hold) {
    BackendReply own = co_await Backend::GetMyGuild();
    if (!own.IsSuccess()) {
        co_await JoinOpenGuild();
        own = co_await Backend::GetMyGuild();
    }
    if (!own.IsSuccess()) {
        co_await FoundOwnGuild(day);
        own = co_await Backend::GetMyGuild();
    }
    KxUserData::Mine().Guild()._guildIndate = own.Body["guild"]["inDate"].ToText();
}

// Until the service has named it, the guild has a name of ours: so the runes count from the start.
void BeInGuild(int day) {
    GuildUserData& record = KxUserData::Mine().Guild();
    const bool hadGuild = record.NamesGuild();
    record._guildIndate.clear();
    record._guildJoinWeekNum = 0;
    record._dungeonEvenData = record._dungeonOddData = {};
    record._gifts.clear();
    record._founding = {};
    if (!Backend::IsSignedIn() || !hadGuild) return;
    record._guildIndate = "a guild of day " + ToText(day);
    Routines::Start(Settle(day, MyGuild::HoldInit()));
}

const bool areDaysInGuilds = (Days::CallAdopted().Add(nullptr, &BeInGuild), true);

}  // namespace
}  // namespace game
