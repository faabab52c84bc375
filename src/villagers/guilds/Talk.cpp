/*
 * Villagers' chat lines are sent from here as "chat.send" requests in a villager's name. Say takes
 * its cues in order of time, picks a line of the occasion from the texts chart and sends it with
 * the asking player's nickname as value. The table villagerLines keeps, for a listener and an
 * occasion, how many lines were said and the day of the last one. The order of the lines is not
 * stored but drawn again from the listener's seed, so the count alone tells which comes next.
 */
#include "villagers/guilds/Talk.h"

#include <algorithm>
#include <optional>

#include "backend/service/PlayedAccounts.h"
#include "backend/service/guilds/Chat.h"
#include "villagers/Chart.h"
#include "villagers/Village.h"

namespace game::villagers {

static void Send(Call& call, const std::string& villager, Moment at, const std::string& guild,
                 std::string_view text, const std::string& key, const std::string& value) {
    service::RequestAs(
        call, villager, at, "chat.send",
        JsonValue::Object({{"channel", guild},
                           {"text", std::string(text)},
                           {"phrase", JsonValue::Object({{"key", key}, {"value", value}})}}));
}

void AnnounceAs(Call& call, const std::string& villager, Moment at, const std::string& guild,
                const char* textKey, const std::string& value) {
    Send(call, villager, at, guild, service::RefreshTags, textKey, value);
}

static std::vector<std::string> LinesFor(Call& call, const Chart& texts, const Occasion& occasion,
                                         const std::string& listener) {
    // The closing underscore keeps "morning" from also taking the lines of an occasion such as
    // "mornings".
    const std::string prefix = std::string("villager_chat_") + occasion.Name + "_";
    std::vector<std::string> lines;
    for (const Chart::Row& row : texts.Rows()) {
        const std::string& key = texts.Text(row, "key");
        if (key.starts_with(prefix)) lines.push_back(key);
    }
    Shuffle(lines, VillageChances(call, eChance::Lines, SeedOf(listener)));
    return lines;
}

void Say(Call& call, const std::string& guild, std::vector<Cue> cues) {
    // Count and day have to grow with time, or a later cue would shut out an earlier one. Cues of
    // the same moment keep the caller's order.
    std::ranges::stable_sort(cues, {}, &Cue::At);
    std::optional<Chart> texts;
    for (const Cue& cue : cues) {
        const std::string& listener = cue.For.IsPersonal ? call.Player : guild;
        const JsonValue row =
            call.Db.First("SELECT said, day FROM villagerLines WHERE listener = ? AND occasion = ?",
                          {listener, cue.For.Name});
        const std::int64_t said = row["said"].ToWhole(), day = DayOf(cue.At);
        // A stored day of 20 lets day 21 through, but neither 20 nor 19.
        if (cue.For.IsDaily && row["day"].ToWhole() >= day) continue;
        // The chart is fetched for the first cue that is really said, and serves the later ones
        // too.
        if (!texts) texts.emplace(call, "texts/villager_guilds");
        const std::vector<std::string> lines = LinesFor(call, *texts, cue.For, listener);
        const JsonValue player =
            call.Db.First("SELECT nickname FROM accounts WHERE inDate = ?", {call.Player});
        // With 3 lines and 4 said so far, 4 % 3 takes the line at index 1: the second round
        // repeats the order of the first.
        Send(call, cue.Speaker, cue.At, guild, "", lines.at(said % lines.size()),
             player["nickname"].ToText());
        call.Db.Run("REPLACE INTO villagerLines VALUES (?, ?, ?, ?)",
                    {listener, cue.For.Name, said + 1, day});
    }
}

// The counts stay, so daily occasions are free again while their lines go on where they were.
static void ForgetDays(Call& call) { call.Db.Run("UPDATE villagerLines SET day = 0"); }

static const service::Topic talkTopic(R"(
    CREATE TABLE IF NOT EXISTS villagerLines (
        listener TEXT NOT NULL,
        occasion TEXT NOT NULL,
        said INTEGER NOT NULL,
        day INTEGER NOT NULL,
        PRIMARY KEY (listener, occasion)))",
                                      {}, &ForgetDays);

}  // namespace game::villagers
