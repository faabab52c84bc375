// When the villagers' guilds are made and played on, and when villagers turn to the player.

#include <algorithm>

#include "backend/service/PlayedAccounts.h"
#include "villagers/Village.h"
#include "villagers/guilds/Company.h"
#include "villagers/guilds/Founding.h"
#include "villagers/guilds/Growth.h"
#include "villagers/guilds/Newcomers.h"

namespace game::villagers {
namespace {

// Times are stored as milliseconds since the epoch; both directions must keep to that unit.
std::int64_t ToNumber(Moment moment) { return moment.time_since_epoch().count(); }
Moment FromNumber(const JsonValue& number) {
    return Moment(std::chrono::milliseconds(number.ToWhole()));
}

// Polls come every second, so they read one row until something falls due.
void Attend(Call& call) {
    const JsonValue row =
        call.Db.First("SELECT * FROM villagerGuests WHERE player = ?", {call.Player});
    // The usual way out: nothing is due yet, and the one row read above was enough.
    if (!row.IsNull() && call.Now < FromNumber(row["nextAt"])) return;

    Guest guest{row["guild"].ToText(), row["newest"].ToText(), row["level"].ToWhole(),
                FromNumber(row["metAt"])};
    Moment next = AnswerApplicants(call);
    // Read after the applicants were answered, because the player may be one of them and have got
    // his seat just now.
    const service::Seat seat = service::SeatOf(call, call.Player);
    if (seat.Guild.empty()) {
        // Whoever is in no guild is forgotten as a guest, so a later guild meets him as new.
        guest = {};
    } else {
        const JsonValue guild =
            call.Db.First("SELECT country FROM guilds WHERE inDate = ?", {seat.Guild});
        if (!MakeGuilds(call, guild["country"].ToText())) {
            // Without a known group there are no guilds to play, and the country is looked at
            // again in an hour.
            next = call.Now + std::chrono::hours(1);
        } else {
            next = std::min(next, LetNewcomersIn(call, seat.Guild));
            // Newcomers may have applied just now, so the applications are gone through a second
            // time. Company comes last, when the members are settled.
            next = std::min(next, AnswerApplicants(call));
            next = std::min(next, KeepCompany(call, seat, guest));
        }
    }
    // Written even for a player without a guild, so that his polls also end at the first check
    // until the next moment.
    call.Db.Run("REPLACE INTO villagerGuests VALUES (?, ?, ?, ?, ?, ?)",
                {call.Player, guest.Guild, guest.Newest, guest.Level, ToNumber(guest.MetAt),
                 ToNumber(next)});
}

// What players do may concern villagers, who look at it before the next request.
void AttendAgain(Call& call) {
    Attend(call);
    // Applies to the rows of all players, not just the one who asks. It must follow Attend, which
    // would otherwise write its own moment over the 0.
    call.Db.Run("UPDATE villagerGuests SET nextAt = 0");
}

void PrepareJoining(Call& call) {
    const std::string guild = call.Args.Text("guild");
    // A guild without villagers has nothing to play and nobody who could have talked.
    if (VillagersIn(call, guild).empty()) return;
    PlayGuilds(call, {guild}, call.Now);
    TalkBefore(call, guild);
}

void PlayAskedGuild(Call& call) {
    Attend(call);
    if (HasVillage(call)) PlayGuilds(call, {call.Args.Name("guild")}, call.Now);
}

// Takes what follows the last dash: "rank-guild-kr" gives "kr". Without a dash, rfind gives npos,
// which wraps to 0 with the + 1, and the whole id is the answer.
std::string GroupOf(const std::string& id) { return id.substr(id.rfind('-') + 1); }

void PlayRankedGuilds(Call& call) {
    Attend(call);
    // The answer is not needed: with an unknown group, guilds that are already there are still
    // played.
    MakeGuilds(call, GroupOf(call.Args.Name("ranking")));
    std::vector<std::string> guilds;
    // Every guild with a row is brought up to the same moment, so that the ranking compares like
    // with like.
    const JsonValue rows = call.Db.All("SELECT guild FROM villagerGuilds");
    for (const JsonValue& row : rows.Elements()) guilds.push_back(row["guild"].ToText());
    PlayGuilds(call, guilds, call.Now);
}

void OfferGuilds(Call& call) {
    if (call.Args.Whole("kind", 0, 1) == 0) return;
    const std::string list = call.Args.Name("table");
    // The guilds must exist before their masters can be entered in the list.
    MakeGuilds(call, GroupOf(list));
    EnterPicks(call, list);
}

void MakeNamedGuild(Call& call) {
    // A search names no group, so the country comes from the player's own row.
    const JsonValue body = service::RequestAs(call, call.Player, call.Now, "rows.mine",
                                              JsonValue::Object({{"table", "UserData"}}));
    MakeGuilds(call, body["rows"][std::size_t{0}]["CountryCode"].ToText());
}

// These requests just read, so the early way out in Attend is enough for them.
const service::CatchUp beforeGuildNews({"guild.own", "guild.goods", "guild.applicants", "chat.join",
                                        "chat.listen", "realtime.listen"},
                                       &Attend);
const service::CatchUp beforeGuildActs({"guild.found", "guild.apply", "guild.approve",
                                        "guild.reject", "guild.expel", "guild.promote",
                                        "guild.demote", "guild.handOver", "guild.setOpen",
                                        "guild.leave", "guild.give", "guild.modify", "chat.send"},
                                       &AttendAgain);
// The same request also stands in the list above; here the guild being asked for is prepared,
// there the player's own affairs.
const service::CatchUp beforeJoining({"guild.apply"}, &PrepareJoining);
const service::CatchUp beforeGuild({"guild.one", "guild.members"}, &PlayAskedGuild);
const service::CatchUp beforeGuildRanking({"guild.ranking", "guild.ownRank"}, &PlayRankedGuilds);
const service::CatchUp beforePicks({"picks.draw"}, &OfferGuilds);
const service::CatchUp beforeSearch({"guild.find"}, &MakeNamedGuild);

void LookAgain(Call& call) {
    // Meetings dated in the future move back to now, and everyone is looked at again at the next
    // request.
    call.Db.Run("UPDATE villagerGuests SET metAt = min(metAt, ?), nextAt = 0",
                {ToNumber(call.Now)});
}

// Attend fills the six columns by position, so their order must match its REPLACE.
const service::Topic guestsTopic(R"(
    CREATE TABLE IF NOT EXISTS villagerGuests (
        player TEXT PRIMARY KEY REFERENCES accounts ON DELETE CASCADE,
        guild TEXT NOT NULL,
        newest TEXT NOT NULL,
        level INTEGER NOT NULL,
        metAt INTEGER NOT NULL,
        nextAt INTEGER NOT NULL))",
                                 {}, &LookAgain);

}  // namespace
}  // namespace game::villagers
