/*
 * Brings villagers into guilds from both sides. LetNewcomersIn goes through the drawn times since
 * the guild was last played, and has a free villager apply at each while there is room.
 * AnswerApplicants lets masters who are villagers approve or reject whoever has waited long
 * enough. Both answer the next moment at which they have something to do, or Never, and the caller
 * is expected to look again then. Villagers who were turned away are kept in a table and leave
 * that guild alone for a week.
 */
#include "villagers/guilds/Newcomers.h"

#include <algorithm>

#include "backend/service/PlayedAccounts.h"
#include "backend/service/Rankings.h"
#include "backend/service/guilds/Levels.h"
#include "backend/service/guilds/Members.h"
#include "villagers/Profile.h"
#include "villagers/Village.h"
#include "villagers/guilds/Growth.h"
#include "villagers/guilds/Talk.h"

namespace game::villagers {
namespace {

using namespace std::chrono_literals;

constexpr int ApprovalFrom = 21, ApprovalTo = 60;  // seconds
constexpr int NewcomersADay = 4;
// Concerns guilds that are not open: no further villager asks while five are waiting for an
// answer.
constexpr int MostWaiting = 5;
constexpr std::chrono::days StaysAway{7};
// Eight days of four newcomers make up to 32 tries, so older days need not be gone through after a
// long absence.
constexpr std::chrono::days EnoughForAllSeats{8};

struct GuildRow {
    std::string InDate;
    Moment FoundedAt;
    bool IsOfVillagers;
    bool IsOpen;
    std::int64_t FreeSeats;   // for villagers, who leave the last one of their own guilds to others
    std::int64_t LeastLevel;  // of the hero, for whoever wants to come in
};

// A snapshot that is out of date as soon as someone joins, so callers read it anew after a change.
// In the villagers' own guilds one seat is taken off: 30 seats with 29 members leave 0 free.
GuildRow ReadGuild(Call& call, const std::string& guild) {
    const JsonValue row = call.Db.First(
        "SELECT name, isOpen, level, parameters, (SELECT count(*) FROM guildMembers WHERE guild = "
        "?1) AS members FROM guilds WHERE inDate = ?1",
        {guild});
    const bool isOfVillagers = row["name"].ToText().ends_with(service::PlayedMark);
    const JsonValue parameters = JsonValue::Parse(row["parameters"].ToText());
    // The id is the founding date. One that lies in the future is replaced by the epoch, which
    // makes the guild an old one that the waiting time after founding no longer holds back.
    const Moment foundedAt = ToMoment(guild);
    return {guild,
            foundedAt > call.Now ? Moment() : foundedAt,  // the date was wrong then
            isOfVillagers,
            row["isOpen"].ToWhole() != 0,
            service::SeatsAt(call.Setup, row["level"].ToWhole()) - row["members"].ToWhole() -
                isOfVillagers,
            parameters["join_condition_level"].ToWhole()};
}

// Of the day's chances, from 06:00 to midnight. A new guild gets company at once.
std::vector<Moment> ComingTimes(Call& call, const GuildRow& guild, Moment from, Moment to) {
    std::vector<Moment> times;
    if (!guild.IsOfVillagers) {
        Generator chances = VillageChances(call, eChance::Newcomers);
        // Three times within the first ten minutes: after 20 to 55 seconds, 3 to 5 minutes, and 7
        // to almost 10 minutes.
        for (const auto& [first, last] :
             {std::pair(20, 55), std::pair(180, 300), std::pair(420, 590)})
            times.push_back(guild.FoundedAt + std::chrono::seconds(chances.Range(first, last)));
    }
    for (std::int64_t day = DayOf(from); day <= DayOf(to); ++day) {
        // Chances belong to the day, so its times come out the same however often they are asked
        // for. All four are drawn even if some are dropped later.
        Generator chances = VillageChances(call, eChance::Newcomers, day);
        for (int i = 0; i < NewcomersADay; ++i) {
            // Days begin at 05:00, so 60 minutes mean 06:00 and 19 * 60 mean midnight.
            const Moment time = service::StartOf(0) + std::chrono::days(day) +
                                std::chrono::minutes(chances.Range(60, 19 * 60));
            if (time > guild.FoundedAt + 10min) times.push_back(time);
        }
    }
    // The start is left out because a time that was dealt with becomes the start of the next span,
    // and would otherwise bring a second villager.
    std::erase_if(times, [&](Moment time) { return time <= from || time > to; });
    std::ranges::sort(times);
    return times;
}

// One of those who sit nowhere, have not asked yet, and were not sent away lately; "" if the guild
// wants none of them.
std::string PickFreeVillager(Call& call, const GuildRow& guild, Moment at) {
    std::vector<Villager> free = ReadVillagers(
        call,
        call.Db.All(
            "SELECT * FROM villagers WHERE owner NOT IN (SELECT player FROM guildMembers) "
            "AND owner NOT IN (SELECT player FROM guildApplications WHERE guild = ?1) "
            "AND owner NOT IN (SELECT villager FROM villagerRefusals WHERE guild = ?1 AND at > ?2) "
            "ORDER BY number",
            {guild.InDate,
             static_cast<std::int64_t>((at - StaysAway).time_since_epoch().count())}));
    // The profiles are built only where a guild asks for a level.
    if (guild.LeastLevel > 0) {
        const Profiles profiles(call, Model::Today(call));
        std::erase_if(free, [&](const Villager& villager) {
            return profiles.Level(villager) < guild.LeastLevel;
        });
    }
    // Must come before the draw, which needs at least one to choose from.
    if (free.empty()) return "";
    // Bound to the moment, so the same time and the same free villagers give the same choice.
    Generator chances = VillageChances(call, eChance::Newcomers, at.time_since_epoch().count());
    return free[chances.Range(0, static_cast<int>(free.size()))].Account;
}

// Applications of players do not count towards MostWaiting.
int WaitingVillagers(Call& call, const std::string& guild) {
    return static_cast<int>(
        call.Db
            .First("SELECT count(*) AS count FROM guildApplications JOIN villagers "
                   "ON owner = player WHERE guild = ?",
                   {guild})["count"]
            .ToWhole());
}

void Come(Call& call, const std::string& guild, Moment at) {
    const std::string villager = PickFreeVillager(call, ReadGuild(call, guild), at);
    if (villager.empty()) return;
    service::RequestAs(call, villager, at, "guild.apply", JsonValue::Object({{"guild", guild}}));
}

// Whoever is rejected or expelled remembers it, if the request is carried out.
void RememberRefusal(Call& call) {
    // The guild is that of the player who refuses, since the request names just the one refused.
    const std::string guild = service::SeatOf(call, call.Player).Guild;
    if (guild.empty()) return;
    // Selecting from villagers writes nothing when a player is refused. A second refusal replaces
    // the first and starts the week anew.
    call.Db.Run("REPLACE INTO villagerRefusals SELECT owner, ?, ? FROM villagers WHERE owner = ?",
                {guild, static_cast<std::int64_t>(call.Now.time_since_epoch().count()),
                 call.Args.Name("player")});
}

const service::CatchUp beforeRefusals({"guild.reject", "guild.expel"}, &RememberRefusal);

void ForgetRefusals(Call& call) { call.Db.Run("DELETE FROM villagerRefusals"); }

const service::Topic newcomersTopic(R"(
    CREATE TABLE IF NOT EXISTS villagerRefusals (
        villager TEXT NOT NULL REFERENCES villagers ON DELETE CASCADE,
        guild TEXT NOT NULL REFERENCES guilds ON DELETE CASCADE,
        at INTEGER NOT NULL,
        PRIMARY KEY (villager, guild)))",
                                    {}, &ForgetRefusals);

}  // namespace

Moment AnswerApplicants(Call& call) {
    // Covers every guild whose master is a villager, not just the asking player's, in the order of
    // the applications.
    const JsonValue applicants = call.Db.All(
        "SELECT a.guild, a.player, nickname, askedAt, m.player AS master "
        "FROM guildApplications AS a JOIN guildMembers AS m ON m.guild = a.guild AND position = ? "
        "JOIN villagers ON owner = m.player JOIN accounts ON accounts.inDate = a.player "
        "ORDER BY a.id",
        {static_cast<int>(service::ePosition::Master)});
    Moment next = Never;
    for (const JsonValue& row : applicants.Elements()) {
        const std::string guild = row["guild"].ToText(), player = row["player"].ToText();
        const std::string master = row["master"].ToText();
        const Moment askedAt = ToMoment(row["askedAt"].ToText());
        // Drawn from the time of asking, so the answer falls due at the same moment at each look.
        Generator chances =
            VillageChances(call, eChance::Approval, askedAt.time_since_epoch().count());
        const Moment due =
            askedAt + std::chrono::seconds(chances.Range(ApprovalFrom, ApprovalTo + 1));
        // Not yet ripe; the earliest of these moments tells the caller when to come back.
        if (due > call.Now) {
            next = std::min(next, due);
            continue;
        }
        // Whoever was let in elsewhere must ask anew when he is free again.
        if (!service::SeatOf(call, player).Guild.empty()) {
            // Dated when the answer was due, not when it was looked at, so a long absence does not
            // show.
            service::RequestAs(call, master, due, "guild.reject",
                               JsonValue::Object({{"player", player}}));
            continue;
        }
        // Read inside the loop because an approval before this one may have taken a seat.
        const GuildRow seats = ReadGuild(call, guild);
        // The seat held back in a villagers' guild goes to a player: with FreeSeats at 0 he still
        // gets in, and a villager does not.
        const bool isLastSeatOpen = seats.IsOfVillagers && !service::IsPlayedAccount(call, player);
        // The application stays as it is and is looked at again in a later call.
        if (seats.FreeSeats + isLastSeatOpen < 1) continue;
        service::RequestAs(call, master, due, "guild.approve",
                           JsonValue::Object({{"player", player}}));
        AnnounceAs(call, master, due, guild, "message_guild_join", row["nickname"].ToText());
    }
    return next;
}

Moment LetNewcomersIn(Call& call, const std::string& guild) {
    const Moment from = std::max(PlayedUntil(call, guild), call.Now - EnoughForAllSeats);
    // Asked again before each newcomer, since the one before may have filled the last place.
    const auto hasRoom = [&] {
        const GuildRow row = ReadGuild(call, guild);
        return row.FreeSeats > 0 && (row.IsOpen || WaitingVillagers(call, guild) < MostWaiting);
    };
    Moment next = Never;
    if (hasRoom()) {
        const GuildRow row = ReadGuild(call, guild);
        // Looks a day ahead to find the next time as well; the times are sorted, so the first one
        // after now is the answer.
        for (const Moment time : ComingTimes(call, row, from, call.Now + std::chrono::days(1))) {
            if (time > call.Now) {
                next = time;
                break;
            }
            // The guild is played up to this time before the newcomer asks, so that his earlier
            // visits elsewhere do not count for it.
            PlayGuilds(call, {guild}, time);
            if (hasRoom()) Come(call, guild, time);
            // Needed even after PlayGuilds, which leaves the moment alone when nobody visited.
            // Without it the next call would go through the same time again.
            BeginPlaying(call, guild, time);
        }
    }
    // Plays the rest up to now, also for a guild that has no room.
    PlayGuilds(call, {guild}, call.Now);
    return next;
}

}  // namespace game::villagers
