// Weekly rankings, each for every country group. An id reads "rank-pvp-kr".

#include "backend/service/Rankings.h"

#include <algorithm>
#include <cmath>

#include "backend/service/Charts.h"
#include "backend/service/Mail.h"
#include "backend/service/Rows.h"

namespace game::service {
namespace {

using namespace std::chrono;

// Holds the scores of the running week, shows them as standings and turns finished weeks into
// reward mails. Push stores a score under a ranking and a week number; GetMine and GetBest read
// that week through Standings and format it with Show. No timer closes a week: its scores stay
// until PayFinishedRankings is called, which pays them by the same Standings order and then
// deletes them. Week numbers come from WeekOf and StartOf, so pushing, showing and paying agree on
// where a week ends.
constexpr char ScoreTable[] = "AnalysisData";
constexpr int MostListed = 100;
// Counted on each side, so an answer holds up to 51 rows.
constexpr int MostNeighbours = 25;

struct RankingKind {
    const char* Name;
    const char* Mode;  // as the game calls what is ranked
    const char* Column;
    const char* ExtraColumn;
    const char* ExtraNameOption;  // names the extra column once more, as the game looks for it
    minutes ClosedFor;            // before the week ends
};

// The names become part of the ids stored with scores. PayFinishedRankings looks each stored id up
// again and throws if it is gone, so a kind can leave this table only when its rounds are paid.
// The same goes for a country group.
constexpr RankingKind Kinds[] = {
    {"crystal", "DungeonCrystal", "crystalRecord", "payCnt", nullptr, 60min},
    {"pvp", "Pvp", "pvpPoint", "heroLv", "pvpExtraName", 65min},
    {"pvp-pet", "PvpPet", "pvpPetPoint", "heroLv", "pvpExtraName", 65min},
    {"trans", "DungeonTranscend", "transcendenceScore", "transcendenceLevel", nullptr, 65min}};

struct RewardBand {
    int StartRank;
    int EndRank;
    int Gems;
};

// The options "rank_reward_pvp_0" and so on. A band that ends at 0 is for taking part.
std::vector<RewardBand> BandsOf(const Call& call, const RankingKind& kind) {
    std::vector<RewardBand> bands;
    for (const JsonValue& row :
         OptionFamily(call.Setup, std::string("rank_reward_") + kind.Name + "_")) {
        const auto number = [&](const char* column) {
            return static_cast<int>(row[column].ToWhole());
        };
        bands.push_back({number("value_0"), number("value_1"), number("value_2")});
    }
    return bands;
}

struct Ranking {
    std::string Id;
    // Points into Kinds, which lives as long as the program. A copied Ranking therefore stays
    // valid, and Push can compare kinds by address.
    const RankingKind* Kind;
};

std::vector<Ranking> AllRankings() {
    std::vector<Ranking> all;
    for (const RankingKind& kind : Kinds) {
        for (const char* group : CountryGroups) {
            all.push_back({std::string("rank-") + kind.Name + "-" + group, &kind});
        }
    }
    return all;
}

Ranking FindRanking(const std::string& id) {
    const std::vector<Ranking> all = AllRankings();
    const auto found = std::ranges::find(all, id, &Ranking::Id);
    if (found == all.end()) throw BadArgument("ranking");
    return *found;
}

// 5 January 1970 was a Monday. 05:00 in a zone nine hours ahead is 20:00 UTC on the Sunday before,
// where week 0 begins.
constexpr Moment FirstWeek = sys_days(1970y / January / 5) + 5h - ServerZone;

JsonValue RewardOf(const RewardBand& band) {
    JsonValue item =
        JsonValue::Object({{"item_type1", "gem"}, {"item_count1", std::to_string(band.Gems)}});
    // Each item has four slots, of which the gems fill the first; the others are present but
    // blank.
    for (const std::string slot : {"2", "3", "4"}) {
        item.Set("item_type" + slot, "");
        item.Set("item_count" + slot, "");
    }
    return item;
}

// Best first; of equal scores the one that was reached first.
JsonValue Standings(Call& call, const std::string& ranking, std::int64_t week) {
    // The owner as last key makes the order complete, so the ranks shown and the ranks paid cannot
    // differ between two equal entries.
    return call.Db.All(
        "SELECT owner, nickname, scoreText, extra FROM scores JOIN accounts ON inDate = owner "
        "WHERE ranking = ? AND week = ? ORDER BY score DESC, reachedAt, owner",
        {ranking, week});
}

JsonValue Show(Call& call, const Ranking& ranking, const JsonValue& standings, std::size_t first,
               std::size_t end) {
    const RankingKind& kind = *ranking.Kind;
    const std::string extraName =
        kind.ExtraNameOption ? OptionText(call.Setup, kind.ExtraNameOption) : "";
    JsonValue rows = JsonValue::List();
    // Rows run from first up to, but not including, end, cut at the last entry. The index counts
    // from 0 and the rank from 1, and equal scores still get different ranks.
    for (std::size_t i = first; i < std::min(end, standings.Size()); ++i) {
        const JsonValue& entry = standings[i];
        JsonValue row = JsonValue::Object({{"gamerInDate", entry["owner"]},
                                           {"nickname", entry["nickname"].ToText()},
                                           {"score", entry["scoreText"]},
                                           {"index", std::to_string(i)},
                                           {"rank", std::to_string(i + 1)},
                                           {kind.ExtraColumn, entry["extra"]}});
        if (!extraName.empty()) row.Set(extraName, entry["extra"]);
        rows.Add(std::move(row));
    }
    JsonValue body = WithRows(std::move(rows));
    // Counts the whole ranking, not the rows of this answer.
    body.Set("totalCount", static_cast<std::int64_t>(standings.Size()));
    return body;
}

JsonValue Push(Call& call) {
    const Ranking ranking = FindRanking(call.Args.Name("ranking"));
    const RankingKind& kind = *ranking.Kind;
    if (call.Args.Name("table") != ScoreTable) throw BadArgument("table");
    const JsonValue& score = call.Args.Object("columns", MostColumns)[kind.Column];
    // A zero passes only when its text is exactly "0"; another value that reads as 0 is refused.
    // NaN differs from 0 and gets through here, so the finite check below has to stop it, along
    // with infinity.
    const bool isNumber = score.ToDouble() != 0 || score.ToText() == "0";
    if (!isNumber || !std::isfinite(score.ToDouble())) throw BadArgument(kind.Column);
    const std::int64_t week = WeekOf(call.Now);
    // A kind with 65 minutes closes on Monday at 03:55 of the server's zone, for a week that ends
    // at 05:00. The check stands before UpdateOwnRow, so a late push does not touch the player's
    // row.
    if (call.Now >= StartOf(week + 1) - kind.ClosedFor)
        throw NotNow("the ranking is being settled");

    const JsonValue columns = UpdateOwnRow(call, call.Args);
    // Passing through a whole number keeps the text in line with the "int" that List announces for
    // this column.
    const std::string extra = std::to_string(columns[kind.ExtraColumn].ToWhole());
    // A player stands in one group of a kind. One whose country was corrected moves.
    for (const Ranking& other : AllRankings()) {
        if (other.Kind != &kind || other.Id == ranking.Id) continue;
        call.Db.Run("DELETE FROM scores WHERE ranking = ? AND week = ? AND owner = ?",
                    {other.Id, week, call.Player});
    }
    // The newest score replaces the old one even if it is lower. SQLite evaluates the right-hand
    // sides with the old row, so the iif compares old with new: 500 pushed at 10:00 and again at
    // 12:00 keeps 10:00, while 510 at 12:00 takes 12:00.
    call.Db.Run(
        "INSERT INTO scores VALUES (?, ?, ?, ?, ?, ?, ?) ON CONFLICT DO UPDATE SET "
        "reachedAt = iif(score = excluded.score, reachedAt, excluded.reachedAt), "
        "score = excluded.score, scoreText = excluded.scoreText, extra = excluded.extra",
        {ranking.Id, week, call.Player, score.ToDouble(), score.ToText(), extra,
         ToInDate(call.Now)});
    return {};
}

JsonValue GetMine(Call& call) {
    const Ranking ranking = FindRanking(call.Args.Name("ranking"));
    const std::size_t around = call.Args.Whole("neighbours", 0, MostNeighbours);
    const JsonValue standings = Standings(call, ranking.Id, WeekOf(call.Now));
    // Whoever has no score stands behind the last.
    std::size_t place = 0;
    while (place < standings.Size() && standings[place]["owner"].ToText() != call.Player) ++place;
    // A player without a score can still see the end of the ranking by asking for neighbours; with
    // none there is nothing to show.
    if (place == standings.Size() && around == 0) throw NotFound("rank");
    // The min keeps the unsigned subtraction from going below zero: place 3 with 5 neighbours
    // starts at 0. In a ranking of 10, a player without a score has place 10, and 2 neighbours
    // give places 8 and 9.
    return Show(call, ranking, standings, place - std::min(place, around), place + around + 1);
}

JsonValue GetBest(Call& call) {
    const Ranking ranking = FindRanking(call.Args.Name("ranking"));
    return Show(call, ranking, Standings(call, ranking.Id, WeekOf(call.Now)), 0,
                call.Args.Whole("limit", 1, MostListed));
}

JsonValue List(Call& call) {
    const std::int64_t week = WeekOf(call.Now);
    JsonValue rows = JsonValue::List();
    for (const auto& [id, kind] : AllRankings()) {
        rows.Add(JsonValue::Object(
            {{"uuid", id},
             {"rankType", "user"},
             {"date", "week"},
             {"order", "desc"},
             {"isReset", "true"},
             {"title", id},
             {"table", ScoreTable},
             {"column", kind->Column},
             {"rankStartDateAndTime", ToInDate(StartOf(week))},
             {"rankEndDateAndTime", ToInDate(StartOf(week + 1) - kind->ClosedFor)},
             {"extraDataColumn", kind->ExtraColumn},
             {"extraDataType", "int"}}));
    }
    return WithRows(std::move(rows));
}

JsonValue ListRewards(Call& call) {
    const Ranking ranking = FindRanking(call.Args.Name("ranking"));
    JsonValue rows = JsonValue::List();
    for (const RewardBand& band : BandsOf(call, *ranking.Kind)) {
        // Uses RewardOf like the payment does, so the announced items match those in the mails.
        rows.Add(JsonValue::Object({{"startRank", band.StartRank},
                                    {"endRank", band.EndRank},
                                    {"rewardItemCount", 1},
                                    {"rewardChartName", ranking.Id},
                                    {"rewardItems", RewardOf(band)}}));
    }
    return WithRows(std::move(rows));
}

// The score as a number serves the sorting, while scoreText gives back the value as it was pushed.
const Topic topic(R"(
    CREATE TABLE IF NOT EXISTS scores (
        ranking TEXT NOT NULL,
        week INTEGER NOT NULL,
        owner TEXT NOT NULL REFERENCES accounts ON DELETE CASCADE,
        score REAL NOT NULL,
        scoreText TEXT NOT NULL,
        extra TEXT NOT NULL,
        reachedAt TEXT NOT NULL,
        PRIMARY KEY (ranking, week, owner)))",
                  {{"rankings.push", eAccess::Player, &Push},
                   {"rankings.mine", eAccess::Player, &GetMine},
                   {"rankings.best", eAccess::Player, &GetBest},
                   {"rankings.list", eAccess::Player, &List},
                   {"rankings.rewards", eAccess::Player, &ListRewards}});

}  // namespace

// Rounds down, so the very moment of StartOf(n) already belongs to week n.
std::int64_t WeekOf(Moment moment) { return floor<weeks>(moment - FirstWeek).count(); }
Moment StartOf(std::int64_t week) { return FirstWeek + weeks(week); }

void PayFinishedRankings(Call& call) {
    // Takes in each week before the running one, so rounds are paid even if nobody asked for
    // several weeks.
    const JsonValue finished = call.Db.All(
        "SELECT DISTINCT week, ranking FROM scores WHERE week < ? ORDER BY week, ranking",
        {WeekOf(call.Now)});
    for (const JsonValue& round : finished.Elements()) {
        const Ranking ranking = FindRanking(round["ranking"].ToText());
        const std::int64_t week = round["week"].ToWhole();
        const JsonValue standings = Standings(call, ranking.Id, week);
        const std::vector<RewardBand> bands = BandsOf(call, *ranking.Kind);
        // Relies on a place past the end reading as 0, which ends the loop. As the best come
        // first, the first score that is not above 0 ends it too, so such a score earns nothing,
        // not even for taking part.
        for (int rank = 1; standings[rank - 1]["scoreText"].ToDouble() > 0; ++rank) {
            // Picks the first band that reaches the rank and ignores StartRank, so bands must come
            // with rising ends and the one ending at 0 last. With ends 1, 3 and 0, rank 1 gets the
            // first band, ranks 2 and 3 the second, rank 4 and below the third.
            const auto band = std::ranges::find_if(bands, [&](const RewardBand& one) {
                return one.EndRank == 0 || rank <= one.EndRank;
            });
            // A rank beyond the last band means that those after it have none either.
            if (band == bands.end()) break;
            JsonValue item = RewardOf(*band);
            item.Set("desc", "#" + std::to_string(rank));
            item.Set("mode", ranking.Kind->Mode);
            SendRankingMail(call, standings[rank - 1]["owner"].ToText(), item);
        }
        // Deleting the round is what keeps the next call from paying it again, so it must follow
        // the mails.
        call.Db.Run("DELETE FROM scores WHERE ranking = ? AND week = ?", {ranking.Id, week});
    }
}

}  // namespace game::service
