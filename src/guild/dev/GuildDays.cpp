// The players of the command `day N` who know runes are in a guild, as they must be.

#include "backend/Guilds.h"
#include "engine/base/Text.h"
#include "game/dev/Days.h"
#include "guild/client/MyGuild.h"
#include "guild/client/RandomDataController.h"
#include "playerdata/GuildUserData.h"

namespace game {
namespace {

constexpr int ExperienceADay = 150;

Routine JoinSomeGuild(int day) {
    BackendReply own = co_await Backend::GetMyGuild();
    if (!own.IsSuccess()) {
        const Pending<std::string> open;
        RandomDataController::GetRandomGuildInfoServerData([open](const auto& guilds) {
            const auto free = std::ranges::find_if(guilds, [](const GuildInfo& guild) {
                return guild._immediateRegistration && !guild.IsFull();
            });
            open.Deliver(free == guilds.end() ? "" : free->_inDate);
        });
        const std::string guild = co_await open;
        if (!guild.empty()) co_await Backend::ApplyToGuild(guild);
        own = co_await Backend::GetMyGuild();
    }
    if (!own.IsSuccess()) {
        const std::string name = "Nappers" + ToText(day);
        const JsonValue parameters = JsonValue::Object();
        co_await Backend::FoundGuild(name, parameters, KxUserData::Mine().CountryCode());
        const std::string gift = "of day " + ToText(day);
        co_await Backend::GiveGuildGoods(gift, 0, day * ExperienceADay);
        own = co_await Backend::GetMyGuild();
    }
    GuildUserData& record = KxUserData::Mine().Guild();
    record._guildIndate = own.Body["guild"]["inDate"].ToText();
    record._guildJoinWeekNum = 0;
    MyGuild::Get().Init();
}

[[maybe_unused]] const bool areDaysInGuilds =
    (Days::CallAdopted().Add(nullptr,
                             [](int day) {
                                 if (Backend::IsSignedIn() &&
                                     KxUserData::Mine().Guild().GetTotalRuneLevel() > 0)
                                     Routines::Start(JoinSomeGuild(day));
                             }),
     true);

}  // namespace
}  // namespace game
