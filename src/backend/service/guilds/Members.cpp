// Who sits in which guild, and all the ways in, up, down and out.

#include "backend/service/guilds/Members.h"

#include "backend/service/Realtime.h"
#include "backend/service/guilds/Chat.h"
#include "backend/service/guilds/Levels.h"

namespace game::service {

using enum ePosition;

static constexpr int MostApplicants = 100;
static constexpr int MostApplicationsOfOnePlayer = 20;

Seat SeatOf(Call& call, const std::string& player) {
    const JsonValue row =
        call.Db.First("SELECT guild, position FROM guildMembers WHERE player = ?", {player});
    return {row["guild"].ToText(), static_cast<ePosition>(row["position"].ToWhole())};
}

std::string OwnGuild(Call& call, ePosition atLeast) {
    const Seat seat = SeatOf(call, call.Player);
    if (seat.Position < atLeast) throw Forbidden("the player's position does not allow it");
    return seat.Guild;
}

static bool DropApplication(Call& call, const std::string& guild, const std::string& player) {
    return call.Db.Run("DELETE FROM guildApplications WHERE guild = ? AND player = ?",
                       {guild, player}) > 0;
}

// Applications to other guilds stay, so that their masters' pages do not shift.
void AddMember(Call& call, const std::string& guild, const std::string& player,
               ePosition position) {
    DropApplication(call, guild, player);
    call.Db.Run("INSERT INTO guildMembers VALUES (?, ?, ?, ?)",
                {player, guild, static_cast<int>(position), call.NewInDate()});
}

static void SetPosition(Call& call, const std::string& player, ePosition position) {
    call.Db.Run("UPDATE guildMembers SET position = ? WHERE player = ?",
                {static_cast<int>(position), player});
}

static void RemoveMember(Call& call, const std::string& player) {
    call.Db.Run("DELETE FROM guildMembers WHERE player = ?", {player});
}

// Of the others the highest, and of those the longest-serving; "" for a player who is alone.
static std::string NextInLine(Call& call, const std::string& guild) {
    const JsonValue next = call.Db.First(
        "SELECT player FROM guildMembers WHERE guild = ? AND player != ? "
        "ORDER BY position DESC, inDate LIMIT 1",
        {guild, call.Player});
    return next["player"].ToText();
}

static void EndGuild(Call& call, const std::string& guild) {
    call.Db.Run("DELETE FROM guilds WHERE inDate = ?", {guild});
}

void VacateSeat(Call& call) {
    const Seat seat = SeatOf(call, call.Player);
    if (seat.Position != Master) return;
    const std::string heir = NextInLine(call, seat.Guild);
    if (heir.empty()) return EndGuild(call, seat.Guild);
    SetPosition(call, heir, Master);
    Announce(call, seat.Guild, "message_guild_change_guild_master", heir);
}

static Refusal Full() { return {429, "Full", "the guild is full"}; }

static void CheckFreeSeat(Call& call, const std::string& guild) {
    const JsonValue row = call.Db.First(
        "SELECT level, (SELECT count(*) FROM guildMembers WHERE guild = ?1) AS members "
        "FROM guilds WHERE inDate = ?1",
        {guild});
    if (row["members"].ToWhole() >= SeatsAt(call.Setup, row["level"].ToWhole())) throw Full();
}

static void AddApplication(Call& call, const std::string& guild) {
    const JsonValue waiting = call.Db.First(
        "SELECT count(*) AS count, sum(player = ?) AS own FROM guildApplications WHERE guild = ?",
        {call.Player, guild});
    if (waiting["own"].ToWhole() > 0) throw Taken("the application");
    if (waiting["count"].ToWhole() >= MostApplicants) throw Full();
    call.Db.Run("INSERT INTO guildApplications (guild, player, askedAt) VALUES (?, ?, ?)",
                {guild, call.Player, ToInDate(call.Now)});
    call.Db.Run(
        "DELETE FROM guildApplications WHERE id IN "
        "(SELECT id FROM guildApplications WHERE player = ? ORDER BY id DESC LIMIT -1 OFFSET ?)",
        {call.Player, MostApplicationsOfOnePlayer});
    const JsonValue leaders =
        call.Db.All("SELECT player FROM guildMembers WHERE guild = ? AND position >= ?",
                    {guild, static_cast<int>(ViceMaster)});
    for (const JsonValue& leader : leaders.Elements())
        TellPlayer(call, leader["player"].ToText(), "applicant");
}

static JsonValue Apply(Call& call) {
    if (SeatOf(call, call.Player).Position != Stranger) throw NotNow("the player is in a guild");
    const std::string guild = call.Args.Text("guild");
    const JsonValue row = call.Db.First("SELECT isOpen FROM guilds WHERE inDate = ?", {guild});
    // Not 400 or 404, which the game takes for an application that was sent.
    if (row.IsNull()) throw Refusal{410, "Gone", "no such guild"};
    CheckFreeSeat(call, guild);
    if (row["isOpen"].ToWhole() == 0) {
        AddApplication(call, guild);
    } else {
        AddMember(call, guild, call.Player, Member);
        Announce(call, guild, "message_guild_join", call.Player);
    }
    return {};
}

static JsonValue ListApplicants(Call& call) {
    const std::string guild = OwnGuild(call, ViceMaster);
    return WithRows(
        call.Db.All("SELECT ifnull(nickname, '') AS nickname, inDate FROM guildApplications "
                    "JOIN accounts ON inDate = player WHERE guild = ? ORDER BY id LIMIT ? OFFSET ?",
                    {guild, call.Args.Whole("limit", 1, MostApplicants),
                     call.Args.Whole("offset", 0, MostApplicants)}));
}

static JsonValue Approve(Call& call) {
    const std::string guild = OwnGuild(call, ViceMaster), player = call.Args.Name("player");
    if (!DropApplication(call, guild, player)) throw NotFound("applicant");
    if (SeatOf(call, player).Position != Stranger) throw NotNow("the player is in another guild");
    CheckFreeSeat(call, guild);
    AddMember(call, guild, player, Member);
    TellPlayer(call, player, "approved");
    AllowSystemLine(call, guild);
    return {};
}

static JsonValue Reject(Call& call) {
    const std::string guild = OwnGuild(call, ViceMaster), player = call.Args.Name("player");
    if (!DropApplication(call, guild, player)) throw NotFound("applicant");
    if (SeatOf(call, player).Position == Stranger) TellPlayer(call, player, "rejected");
    return {};
}

// The member whom a request names: one of the asker's guild, and below the asker.
struct Subordinate {
    std::string Guild;
    std::string Player;
    ePosition Position;
};

static Subordinate FindSubordinate(Call& call, ePosition askerAtLeast) {
    const std::string guild = OwnGuild(call, askerAtLeast), player = call.Args.Name("player");
    const Seat seat = SeatOf(call, player);
    if (seat.Guild != guild) throw NotFound("member");
    if (seat.Position >= SeatOf(call, call.Player).Position)
        throw Forbidden("the member is not below the player");
    return {guild, player, seat.Position};
}

static JsonValue Expel(Call& call) {
    const Subordinate member = FindSubordinate(call, ViceMaster);
    RemoveMember(call, member.Player);
    AllowSystemLine(call, member.Guild, member.Player);
    return {};
}

static JsonValue Move(Call& call, ePosition to) {
    const Subordinate member = FindSubordinate(call, Master);
    if (member.Position == to) throw NotNow("the member has that position");
    SetPosition(call, member.Player, to);
    if (to == Master) SetPosition(call, call.Player, Member);
    AllowSystemLine(call, member.Guild);
    return {};
}

static JsonValue Promote(Call& call) { return Move(call, ViceMaster); }
static JsonValue Demote(Call& call) { return Move(call, Member); }
static JsonValue HandOver(Call& call) { return Move(call, Master); }

static JsonValue Leave(Call& call) {
    const std::string guild = OwnGuild(call, Member);
    if (SeatOf(call, call.Player).Position == Master) {
        if (!NextInLine(call, guild).empty()) throw NotNow("a master leaves as the last");
        EndGuild(call, guild);
    } else {
        RemoveMember(call, call.Player);
        AllowSystemLine(call, guild, call.Player);
    }
    return {};
}

static void PutRight(Call& call) {
    call.Db.Run("UPDATE guildMembers SET inDate = min(inDate, ?)", {ToInDate(call.Now)});
    call.Db.Run("UPDATE guildApplications SET askedAt = min(askedAt, ?)", {ToInDate(call.Now)});
}

static const Topic topic(R"(
    CREATE TABLE IF NOT EXISTS guildMembers (
        player TEXT PRIMARY KEY REFERENCES accounts ON DELETE CASCADE,
        guild TEXT NOT NULL REFERENCES guilds ON DELETE CASCADE,
        position INTEGER NOT NULL,
        inDate TEXT NOT NULL);
    CREATE INDEX IF NOT EXISTS membersOfGuild ON guildMembers (guild);
    CREATE TABLE IF NOT EXISTS guildApplications (
        id INTEGER PRIMARY KEY,
        guild TEXT NOT NULL REFERENCES guilds ON DELETE CASCADE,
        player TEXT NOT NULL REFERENCES accounts ON DELETE CASCADE,
        askedAt TEXT NOT NULL,
        UNIQUE (guild, player)))",
                         {{"guild.apply", eAccess::Player, &Apply},
                          {"guild.applicants", eAccess::Player, &ListApplicants},
                          {"guild.approve", eAccess::Player, &Approve},
                          {"guild.reject", eAccess::Player, &Reject},
                          {"guild.expel", eAccess::Player, &Expel},
                          {"guild.promote", eAccess::Player, &Promote},
                          {"guild.demote", eAccess::Player, &Demote},
                          {"guild.handOver", eAccess::Player, &HandOver},
                          {"guild.leave", eAccess::Player, &Leave}},
                         &PutRight);

}  // namespace game::service
