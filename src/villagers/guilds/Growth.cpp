/*
 * Plays the villagers' visits to a guild from the moment it was last played up to a given one, and
 * turns them into gifts dated at those visits. PlayGuild splits the span at the borders of weeks:
 * the first and last week go visit by visit through Play, whole weeks between them as one sum
 * through Skip. Both read the stored goods first, gather what is due in the members, and end in
 * HandOver, which sends the gifts and raises the guild. The moment reached is stored last, so that
 * the next play goes on from there.
 */
#include "villagers/guilds/Growth.h"

#include <algorithm>

#include "backend/service/PlayedAccounts.h"
#include "backend/service/Rankings.h"
#include "backend/service/guilds/Goods.h"
#include "backend/service/guilds/Levels.h"
#include "villagers/Village.h"
#include "villagers/guilds/GuildRules.h"
#include "villagers/guilds/Talk.h"

namespace game::villagers {
namespace {

using service::StartOf;
using service::WeekOf;

// The guild dungeon closes on Sunday at 04:00.
constexpr std::chrono::hours DungeonClosedFor{25};

// The stars of both weeks come from the stored goods, and those of this week grow while visits are
// played. What is still to be given goes back to zero in HandOver.
struct Member {
    Villager Who;
    std::int64_t StarsLastWeek = 0;
    std::int64_t StarsThisWeek = 0;
    // Still to be given.
    std::int64_t Experience = 0;
    std::int64_t Stars = 0;
    // Kept apart because visits after the dungeon has closed bring experience but no stars, so the
    // last star may be older than the last visit.
    Moment LastVisit{}, LastStar{};
};

// Made for one call of PlayGuild. It holds references to the rules and the guild's id, which must
// outlive it.
class GuildAtPlay {
public:
    GuildAtPlay(Call& call, const GuildRules& rules, const std::string& guild,
                const std::vector<Villager>& villagers)
        : _call(call), _rules(rules), _guild(guild) {
        for (const Villager& villager : villagers) _members.push_back({villager});
        const JsonValue row =
            call.Db.First("SELECT level, country FROM guilds WHERE inDate = ?", {guild});
        _level = row["level"].ToWhole();
        std::string group = row["country"].ToText();
        for (char& letter : group) letter = static_cast<char>(std::tolower(letter));
        // For a country in no known group the ranking stays empty, and stars are given without
        // one.
        if (std::ranges::count(service::CountryGroups, group) > 0) _ranking = "rank-guild-" + group;
    }

    // Both within one week.
    void Play(Moment from, Moment to) {
        ReadGoods(WeekOf(from));
        struct Visit {
            Moment At;
            Member* By;
        };
        std::vector<Visit> visits;
        for (Member& member : _members) {
            // The pointers lead into _members, which must not grow or be reordered while visits
            // are played.
            for (const Moment at : member.Who.Visits(from, to)) visits.push_back({at, &member});
        }
        // Visits of different members must run in order of time, since each adds experience and
        // may raise the level that the next one is paid by. Equal times keep the order of the
        // villagers.
        std::ranges::stable_sort(visits, {}, &Visit::At);
        for (const Visit& visit : visits) Come(*visit.By, visit.At);
        HandOver();
    }

    // Whole weeks, as one sum for each member.
    void Skip(Moment from, Moment to) {
        ReadGoods(WeekOf(from));
        const std::int64_t weeks = WeekOf(to) - WeekOf(from);
        const std::int64_t checkIn = _rules.LevelData(_level).CheckIn;
        std::int64_t guildStars = 0;
        // Summed over the whole guild before the members are paid, because the bonus in Reward
        // depends on the guild's stars.
        for (const Member& member : _members) guildStars += _rules.StarsOf(member.Who);
        for (Member& member : _members) {
            const std::vector<Moment> visits = member.Who.Visits(from, to);
            if (visits.empty()) continue;
            // 14 visits in two weeks, with 100 for a check-in and a weekly reward of 3000, make 14
            // * 100 + 2 * 3000 = 7400. The level is the stored one for the whole span; rises
            // follow in HandOver.
            member.Experience =
                std::ssize(visits) * checkIn +
                weeks * _rules.Reward(_rules.StarsOf(member.Who), guildStars, _level);
            member.LastVisit = visits.back();
            _experience += member.Experience;
        }
        HandOver();
    }

private:
    void ReadGoods(std::int64_t week) {
        // Starts from nothing for each part of the span, since the part before has already stored
        // its gifts.
        _experience = _stars = _starsLastWeek = 0;
        for (Member& member : _members) member.StarsLastWeek = member.StarsThisWeek = 0;
        const JsonValue rows = _call.Db.All(
            "SELECT kind, week, giver, amount FROM guildGoods WHERE guild = ?", {_guild});
        for (const JsonValue& row : rows.Elements()) {
            const std::int64_t amount = row["amount"].ToWhole();
            if (row["kind"].ToWhole() == service::ExperienceGoods) {
                // Experience counts from all weeks, because the level depends on the total since
                // founding. Stars matter for two weeks only.
                _experience += amount;
                continue;
            }
            const bool isThisWeek = row["week"].ToWhole() == week;
            const bool isLastWeek = row["week"].ToWhole() == week - 1;
            if (isThisWeek) _stars += amount;
            if (isLastWeek) _starsLastWeek += amount;
            const auto giver =
                std::ranges::find(_members, row["giver"].ToText(),
                                  [](const Member& member) { return member.Who.Account; });
            // Gifts of members who are not villagers count for the guild but belong to no one
            // here.
            if (giver == _members.end()) continue;
            // Set, not added: this relies on one row of stars for a giver and week.
            if (isThisWeek) giver->StarsThisWeek = amount;
            if (isLastWeek) giver->StarsLastWeek = amount;
        }
    }

    void Come(Member& member, Moment at) {
        const std::int64_t week = WeekOf(at);
        // Looks from the start of the week and not of the span, so that a week played in several
        // pieces has one first visit. Visits must leave out its end for this, or the visit would
        // find itself.
        const bool isFirst = member.Who.Visits(StartOf(week), at).empty();
        // Taken before this visit's own experience is added.
        const std::int64_t level = LevelNow();
        std::int64_t experience = _rules.LevelData(level).CheckIn;
        // The dungeon's reward for last week is paid once, at the first visit of the new week.
        if (isFirst) experience += _rules.Reward(member.StarsLastWeek, _starsLastWeek, level);
        member.Experience += experience;
        _experience += experience;
        member.LastVisit = at;
        // The visit still brought experience, but in the last 25 hours of the week no stars can be
        // won.
        if (at >= StartOf(week + 1) - DungeonClosedFor) return;

        const std::int64_t inReach = _rules.StarsOf(member.Who);
        // The first visit wins half of what is in reach, rounded up, and a later one the rest:
        // with 7 in reach that is 4, then 3, then 0. The lower bound of 0 covers a villager who
        // already has more stars than are now in reach.
        const std::int64_t won = std::max<std::int64_t>(
            (isFirst ? (inReach + 1) / 2 : inReach) - member.StarsThisWeek, 0);
        if (won == 0) return;
        member.StarsThisWeek += won;
        member.Stars += won;
        member.LastStar = at;
        _stars += won;
    }

    // Follows the experience at once and so may be ahead of _level until RaiseGuild has run.
    std::int64_t LevelNow() const { return service::LevelCoveredBy(_call.Setup, _experience); }

    void Give(const Member& member, Moment at, int kind, std::int64_t amount) {
        if (amount == 0) return;
        // He comes once a day.
        const std::string gift =
            std::to_string(DayOf(at)) + (kind == service::StarGoods ? "*" : "");
        // Both kinds may fall on the same day; the star at the end keeps their gift names apart,
        // as in "700" and "700*".
        service::RequestAs(
            _call, member.Who.Account, at, "guild.give",
            JsonValue::Object({{"gift", gift},
                               {"kind", kind},
                               {"amount", amount},
                               {"ranking", kind == service::StarGoods ? _ranking : ""}}));
    }

    void HandOver() {
        const Member* last = nullptr;
        bool areStarsNew = false;
        for (Member& member : _members) {
            // Stands for not having come, as visits leave experience behind.
            if (member.Experience == 0) continue;
            Give(member, member.LastVisit, service::ExperienceGoods, member.Experience);
            Give(member, member.LastStar, service::StarGoods, member.Stars);
            service::MarkVisit(_call, member.Who.Account, member.LastVisit);
            areStarsNew |= member.Stars > 0;
            // Otherwise the next part of the span would give the same again.
            member.Experience = member.Stars = 0;
            // The latest visitor speaks for the guild in RaiseGuild, so the change carries the
            // date of the last visit.
            if (!last || last->LastVisit < member.LastVisit) last = &member;
        }
        if (last) RaiseGuild(*last, areStarsNew);
    }

    void RaiseGuild(const Member& by, bool areStarsNew) {
        JsonValue changes = JsonValue::Object();
        const bool isHigher = LevelNow() > _level;
        // Sets the member along with the request, so that later parts do not announce the same
        // level again.
        if (isHigher) changes.Set("level", _level = LevelNow());
        // The guild's whole sum for that week, with the stars of players, and not just what was
        // added now.
        if (areStarsNew) changes.Set(service::StarTotalKey(WeekOf(by.LastVisit)), _stars);
        if (changes.Size() == 0) return;
        service::RequestAs(_call, by.Who.Account, by.LastVisit, "guild.modify",
                           JsonValue::Object({{"parameters", changes}}));
        // Several levels gained at once make one message with the highest: from 3 to 5 it says 5.
        if (isHigher) {
            AnnounceAs(_call, by.Who.Account, by.LastVisit, _guild, "message_guild_level_up",
                       std::to_string(_level));
        }
    }

    Call& _call;
    const GuildRules& _rules;
    const std::string& _guild;
    std::vector<Member> _members;
    std::string _ranking;
    // The level as stored with the guild, which LevelNow is compared against.
    std::int64_t _level;
    std::int64_t _experience = 0;
    std::int64_t _stars = 0;
    std::int64_t _starsLastWeek = 0;
};

void PlayGuild(Call& call, std::optional<GuildRules>& rules, const std::string& guild, Moment to) {
    const Moment from = PlayedUntil(call, guild);
    const std::vector<Villager> villagers = VillagersIn(call, guild);
    const auto hasCome = [&](const Villager& one) { return !one.Visits(from, to).empty(); };
    // The stored moment stays where it was, so the same span is looked at again next time,
    // together with what follows.
    if (std::ranges::none_of(villagers, hasCome)) return;

    // Built for the first guild that had a visit and shared by the rest, since it reads several
    // charts.
    if (!rules) rules.emplace(call);
    GuildAtPlay play(call, *rules, guild, villagers);
    const std::int64_t first = WeekOf(from), last = WeekOf(to);
    // From the middle of week 10 to the middle of week 13, this plays the rest of 10, skips 11 and
    // 12, and plays 13 up to the end. Within a single week just the last call runs, beginning at
    // from.
    if (first < last) play.Play(from, StartOf(first + 1));
    if (first + 1 < last) play.Skip(StartOf(first + 1), StartOf(last));
    play.Play(std::max(from, StartOf(last)), to);
    BeginPlaying(call, guild, to);
}

}  // namespace

std::vector<Villager> VillagersIn(Call& call, const std::string& guild) {
    return ReadVillagers(call, call.Db.All("SELECT villagers.* FROM villagers JOIN guildMembers "
                                           "ON player = owner WHERE guild = ? ORDER BY number",
                                           {guild}));
}

void BeginPlaying(Call& call, const std::string& guild, Moment from) {
    // One row for a guild, replaced whatever it held, so the moment can also be set back. It
    // counts milliseconds, as PlayedUntil reads it.
    call.Db.Run("REPLACE INTO villagerGuilds VALUES (?, ?)",
                {guild, static_cast<std::int64_t>(from.time_since_epoch().count())});
}

Moment PlayedUntil(Call& call, const std::string& guild) {
    const JsonValue row =
        call.Db.First("SELECT until FROM villagerGuilds WHERE guild = ?", {guild});
    // A guild's id is its founding date in text form, so it can stand in for a missing row.
    return row.IsNull() ? ToMoment(guild)
                        : Moment(std::chrono::milliseconds(row["until"].ToWhole()));
}

void PlayGuilds(Call& call, const std::vector<std::string>& guilds, Moment to) {
    std::optional<GuildRules> rules;
    for (const std::string& guild : guilds) PlayGuild(call, rules, guild, to);
}

// Also the guilds that were founded under the wrong date.
static void PutRight(Call& call) {
    const auto now = static_cast<std::int64_t>(call.Now.time_since_epoch().count());
    // A moment in the future would keep the guild still until the clock caught up with it.
    call.Db.Run("UPDATE villagerGuilds SET until = min(until, ?)", {now});
    call.Db.Run(
        "INSERT OR IGNORE INTO villagerGuilds SELECT inDate, ? FROM guilds WHERE inDate > ?",
        {now, service::ToInDate(call.Now)});
}

static const service::Topic growthTopic(R"(
    CREATE TABLE IF NOT EXISTS villagerGuilds (
        guild TEXT PRIMARY KEY REFERENCES guilds ON DELETE CASCADE,
        until INTEGER NOT NULL))",
                                        {}, &PutRight);

}  // namespace game::villagers
