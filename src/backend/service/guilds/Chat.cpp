// The chat of each guild. Its channel has the guild's in-date as its name.

#include "backend/service/guilds/Chat.h"

#include <limits>
#include <optional>

#include "backend/GuildLimits.h"
#include "backend/service/Rankings.h"
#include "backend/service/Texts.h"
#include "backend/service/guilds/Members.h"
#include "engine/base/DateTime.h"
#include "engine/base/Text.h"

namespace game::service {

using namespace std::chrono_literals;

// A text that begins with this tag goes to SendSystemLine and needs a permit. RefreshTags begins
// with it too.
static constexpr std::string_view SystemTag = "<system>";
static constexpr std::int64_t MostIndex = std::numeric_limits<std::int64_t>::max();
static constexpr int MostBanSeconds = std::numeric_limits<int>::max();

static constexpr auto PermitLasts = 5min;
static constexpr auto LeaverWaits = 15s;  // for the line about the leaving

// The phrase, if any, is worded behind the text.
static std::int64_t Append(Call& call, const std::string& guild, const std::string& sender,
                           std::string_view text, const Phrase& phrase = {}) {
    // The id is asked back because the phrase's value is stored under it and a permit remembers it
    // as its line. A plain line has an empty textKey, which LinesOf takes as nothing to word.
    const JsonValue line = call.Db.First(
        "INSERT INTO chatLines (guild, sender, text, textKey) VALUES (?, ?, ?, ?) RETURNING id",
        {guild, sender, text, phrase.Key});
    // Without a row in chatValues, LinesOf words the phrase with the sender's nickname.
    if (!phrase.Value.empty()) {
        call.Db.Run("INSERT INTO chatValues VALUES (?, ?)", {line["id"].ToWhole(), phrase.Value});
    }
    call.Db.Run(
        "DELETE FROM chatLines WHERE id IN "
        "(SELECT id FROM chatLines WHERE guild = ? ORDER BY id DESC LIMIT -1 OFFSET ?)",
        {guild, GuildLimits::ChatHistory});
    return line["id"].ToWhole();
}

void Announce(Call& call, const std::string& guild, std::string_view textKey,
              const std::string& player) {
    // The phrase has no value of its own, so the nickname of the player, who is stored as the
    // sender, takes its place when the line is read. No permit is needed on this way.
    Append(call, guild, player, RefreshTags, {std::string(textKey), ""});
}

void AllowSystemLine(Call& call, const std::string& guild, const std::string& leaver) {
    call.Db.Run("DELETE FROM chatPermits WHERE givenAt < ?", {ToInDate(call.Now - PermitLasts)});
    // The ids are shared by the lines of all guilds, so the highest one will do as the border. If
    // the newest line anywhere is 40 and this guild's is 37, 40 is stored, and whatever the guild
    // says next has a higher id. An empty leaver becomes NULL because the column refers to
    // accounts.
    call.Db.Run(
        "INSERT INTO chatPermits (guild, doer, leaver, givenAt, lastLineBefore) "
        "VALUES (?, ?, nullif(?, ''), ?, (SELECT ifnull(max(id), 0) FROM chatLines))",
        {guild, call.Player, leaver, ToInDate(call.Now)});
    // Presence is kept by player and not by guild. A row left behind would show the leaver as
    // present in the next guild they join.
    call.Db.Run("DELETE FROM chatPresence WHERE player = ?", {leaver});
}

// Those behind `after` up to `last`, and the line `also`.
static JsonValue LinesOf(Call& call, const std::string& guild, std::int64_t after,
                         std::int64_t last = MostIndex, std::int64_t also = 0) {
    const JsonValue rows = call.Db.All(
        "SELECT id, ifnull(nickname, '?') AS sender, text, textKey, value FROM chatLines "
        "JOIN accounts ON inDate = sender LEFT JOIN chatValues ON line = id "
        "WHERE guild = ? AND id > ? AND (id <= ? OR id = ?) ORDER BY id",
        {guild, after, last, also});
    // Built at the first line that has a key, so a chat of plain lines does without it.
    std::optional<Phrases> phrases;
    JsonValue lines = JsonValue::List();
    for (const JsonValue& row : rows.Elements()) {
        std::string text = row["text"].ToText();
        if (const std::string key = row["textKey"].ToText(); !key.empty()) {
            if (!phrases) phrases.emplace(call);
            const JsonValue& value = row[row["value"].IsNull() ? "sender" : "value"];
            text += phrases->Word({key, value.ToText()}, call.Args.Name("language"));
        }
        // The index is the line's id, the same number that Listen compares with "after".
        lines.Add(JsonValue::Object(
            {{"index", row["id"]}, {"sender", row["sender"]}, {"kind", 1}, {"text", text}}));
    }
    return lines;
}

// It writes only now and then, so that listening is reading as a rule.
static void StayPresent(Call& call) {
    const JsonValue own =
        call.Db.First("SELECT until FROM chatPresence WHERE player = ?", {call.Player});
    // Half of five minutes is two here, since whole minutes are divided. A row written at 12:00
    // lasts until 12:05 and is written again from 12:03 on. Until then a changed avatar does not
    // show. The in-dates are compared as text.
    if (own["until"].ToText() > ToInDate(call.Now + PresenceLasts / 2)) return;
    call.Db.Run("REPLACE INTO chatPresence VALUES (?, ?, ?)",
                {call.Player, call.Args.Text("avatar"), ToInDate(call.Now + PresenceLasts)});
}

static JsonValue ChannelOf(Call& call, const std::string& guild, std::int64_t after) {
    // Comes before the query, so that the asking player is among the players of the answer.
    StayPresent(call);
    // Rows that have run out stay in the table and are only filtered here. The join with
    // guildMembers leaves out whoever is present but sits in another guild.
    const JsonValue players = call.Db.All(
        "SELECT ifnull(nickname, '') AS name, avatar FROM chatPresence "
        "JOIN guildMembers USING (player) JOIN accounts AS a ON a.inDate = player "
        "WHERE guild = ? AND until > ?",
        {guild, ToInDate(call.Now)});
    return JsonValue::Object(
        {{"channel", guild}, {"players", players}, {"lines", LinesOf(call, guild, after)}});
}

static JsonValue Connect(Call&) { return {}; }

static JsonValue Join(Call& call) { return ChannelOf(call, OwnGuild(call, ePosition::Member), 0); }

static JsonValue Leave(Call& call) {
    // Only the presence ends. The seat in the guild stays, and a later chat.listen writes the
    // presence anew.
    call.Db.Run("DELETE FROM chatPresence WHERE player = ?", {call.Player});
    return {};
}

// Whoever is no member gets what was said while they were, the line about it, and "isOut".
static JsonValue Listen(Call& call) {
    const std::string guild = call.Args.Name("channel");
    const std::int64_t after = call.Args.Whole("after", 0, MostIndex);
    if (SeatOf(call, call.Player).Guild == guild) return ChannelOf(call, guild, after);
    // Whoever left the same guild more than once is judged by the latest leaving.
    const JsonValue permit = call.Db.First(
        "SELECT givenAt, lastLineBefore, line FROM chatPermits WHERE guild = ? AND leaver = ? "
        "ORDER BY id DESC",
        {guild, call.Player});
    // The doer sends the line about the leaving in a call of its own, so "isOut" is held back for
    // a while. With a permit of 12:00:00 and no line yet, a call at 12:00:10 answers false and one
    // at 12:00:15 true.
    const bool isLineToCome =
        permit["line"].IsNull() && permit["givenAt"].ToText() > ToInDate(call.Now - LeaverWaits);
    return JsonValue::Object(
        {{"lines", LinesOf(call, guild, after, permit["lastLineBefore"].ToWhole(),
                           permit["line"].ToWhole())},
         {"isOut", !isLineToCome}});
}

static void CheckMaySpeak(Call& call) {
    // The LEFT JOIN keeps the row of a player who has no ban.
    const JsonValue speaker = call.Db.First(
        "SELECT nickname, until FROM accounts LEFT JOIN chatBans ON player = inDate "
        "WHERE inDate = ?",
        {call.Player});
    // The game shows a line without a sender as one of the service.
    if (speaker["nickname"].IsNull()) throw Forbidden("the player has no nickname");
    // Ban stores the bare count of a Moment and it is read as milliseconds here, so the unit must
    // stay the same in both places.
    const Moment until(std::chrono::milliseconds(speaker["until"].ToWhole()));
    if (until <= call.Now) return;
    // Rounded up, so that a ban with 200 ms left reports 1 second and not 0.
    const auto left = std::chrono::ceil<std::chrono::seconds>(until - call.Now);
    throw Refusal{403, "ChatBan", std::to_string(left.count())};
}

static void SendSystemLine(Call& call, const std::string& guild, std::string_view text,
                           const Phrase& phrase) {
    // A permit serves one line of the player who did the action, within PermitLasts. Of several
    // open ones the newest is taken.
    const JsonValue permit = call.Db.First(
        "SELECT id FROM chatPermits WHERE guild = ? AND doer = ? AND line IS NULL "
        "AND givenAt >= ? ORDER BY id DESC",
        {guild, call.Player, ToInDate(call.Now - PermitLasts)});
    if (permit.IsNull()) throw Forbidden("no action allows a system line");
    // The 32 characters of RefreshTags do not count against the length of a line. The check stands
    // before the update, so a refused text does not use up the permit.
    CheckPlayerText(text, GuildLimits::ChatLine + static_cast<int>(RefreshTags.size()), "text");
    // Setting the line closes the permit for further use and tells Listen which later line the
    // leaver may still read.
    call.Db.Run("UPDATE chatPermits SET line = ? WHERE id = ?",
                {Append(call, guild, call.Player, text, phrase), permit["id"].ToWhole()});
}

// Shortens the caller's view only if the opening matches and a '>' follows; otherwise the text
// stays as it was.
static bool DropTag(std::string_view& text, std::string_view opening) {
    const std::size_t end = text.find('>');
    if (!text.starts_with(opening) || end == std::string_view::npos) return false;
    text.remove_prefix(end + 1);
    return true;
}

// What the line claims about its sender and time gives way to the truth.
static void SendUserLine(Call& call, const std::string& guild, std::string_view text,
                         const Phrase& phrase) {
    if (OwnGuild(call, ePosition::Member) != guild) throw Forbidden("it is another guild's chat");
    // "<indate=1><write_date=2>hello" becomes "hello". The second tag is looked for only behind
    // the first, the order in which lines are stored.
    if (DropTag(text, "<indate=")) DropTag(text, "<write_date=");
    // Checked after the tags are gone, since a text of tags alone is empty too. A phrase may stand
    // without text.
    if (text.empty() && phrase.Key.empty()) throw BadArgument("text");
    // Neither the tags dropped above nor those added below count against the limit.
    CheckPlayerText(text, GuildLimits::ChatLine, "text");
    const engine::DateTime time = std::chrono::floor<std::chrono::seconds>(call.Now + ServerZone);
    Append(
        call, guild, call.Player,
        "<indate=" + call.Player + "><write_date=" + engine::ToText(time) + ">" + std::string(text),
        phrase);
}

static JsonValue Send(Call& call) {
    const std::string guild = call.Args.Name("channel");
    const std::string text = call.Args.Text("text", MostTextBytes);
    if (engine::Contains(text, "\n")) throw BadArgument("text");
    // Stands before the choice between the two kinds of line, so a ban holds for system lines as
    // well.
    CheckMaySpeak(call);
    const JsonValue& phrase = call.Args.Object("phrase", 2);
    (text.starts_with(SystemTag) ? SendSystemLine : SendUserLine)(
        call, guild, text, phrase.IsNull() ? Phrase() : Phrases(call).Read(phrase));
    return {};
}

static JsonValue Ban(Call& call) {
    // With 0 seconds the ban ends at this very moment, which CheckMaySpeak lets pass, so 0 lifts a
    // ban. The most is about 68 years.
    const Moment until =
        call.Now + std::chrono::seconds(call.Args.Whole("seconds", 0, MostBanSeconds));
    // Selecting from accounts makes an unknown owner change no row, which is then reported as not
    // found. An earlier ban is replaced even if it was longer.
    if (call.Db.Run("REPLACE INTO chatBans SELECT inDate, ? FROM accounts WHERE inDate = ?",
                    {until.time_since_epoch().count(), call.Args.Name("owner")}) == 0) {
        throw NotFound("account");
    }
    return {};
}

// Whoever still listens gets their row back through StayPresent.
static void PutRight(Call& call) { call.Db.Run("DELETE FROM chatPresence"); }

// AUTOINCREMENT keeps the id of a deleted line from being given again, which the readers' "after"
// and lastLineBefore rely on. The line of a permit refers to no table, so the permit stays used
// when its line is trimmed from the history.
static const Topic topic(R"(
    CREATE TABLE IF NOT EXISTS chatLines (
        id INTEGER PRIMARY KEY AUTOINCREMENT,
        guild TEXT NOT NULL REFERENCES guilds ON DELETE CASCADE,
        sender TEXT NOT NULL REFERENCES accounts ON DELETE CASCADE,
        text TEXT NOT NULL,
        textKey TEXT NOT NULL);
    CREATE INDEX IF NOT EXISTS linesOfGuild ON chatLines (guild, id);
    CREATE TABLE IF NOT EXISTS chatValues (
        line INTEGER PRIMARY KEY REFERENCES chatLines ON DELETE CASCADE,
        value TEXT NOT NULL);
    CREATE TABLE IF NOT EXISTS chatPermits (
        id INTEGER PRIMARY KEY,
        guild TEXT NOT NULL REFERENCES guilds ON DELETE CASCADE,
        doer TEXT NOT NULL REFERENCES accounts ON DELETE CASCADE,
        leaver TEXT REFERENCES accounts ON DELETE SET NULL,
        givenAt TEXT NOT NULL,
        lastLineBefore INTEGER NOT NULL,
        line INTEGER);
    CREATE TABLE IF NOT EXISTS chatPresence (
        player TEXT PRIMARY KEY REFERENCES accounts ON DELETE CASCADE,
        avatar TEXT NOT NULL,
        until TEXT NOT NULL);
    CREATE TABLE IF NOT EXISTS chatBans (
        player TEXT PRIMARY KEY REFERENCES accounts ON DELETE CASCADE,
        until INTEGER NOT NULL))",
                         {{"chat.connect", eAccess::Player, &Connect},
                          {"chat.join", eAccess::Player, &Join},
                          {"chat.leave", eAccess::Player, &Leave},
                          {"chat.listen", eAccess::Player, &Listen},
                          {"chat.send", eAccess::Player, &Send},
                          {"chat.ban", eAccess::Operator, &Ban}},
                         &PutRight);

}  // namespace game::service
