// The villagers in the rankings. Each ranking is played on when somebody reads it, and to the end
// of its week before that is paid.

#include <algorithm>
#include <cmath>
#include <functional>

#include "backend/service/PlayedAccounts.h"
#include "backend/service/Rankings.h"
#include "core/online/Rankings.h"
#include "engine/base/BigInt.h"
#include "playerdata/PlayerRecords.h"
#include "villagers/Chart.h"
#include "villagers/Profile.h"
#include "villagers/Village.h"

namespace game::villagers {
namespace {

using service::StartOf;
using service::WeekOf;

constexpr int KillsAWave = 10, MostKills = 1200;
constexpr double StagesAKill = 1.5;
constexpr int CrystalPercent = 85;  // of the model's best run

// The part of one week that is still to be played in one ranking.
struct Stretch {
    std::string Ranking;
    Moment WeekStart, From, To;
    int BestStage;  // the highest that a model had in this week, so that no score falls
    std::vector<Villager> Players;
};

void PushScore(Call& call, const Stretch& stretch, const Villager& villager, Moment at,
               const JsonValue& columns) {
    service::RequestAs(call, villager.Account, at, "rankings.push",
                       JsonValue::Object({{"ranking", stretch.Ranking},
                                          {"table", "AnalysisData"},
                                          {"inDate", villager.ScoreRow},
                                          {"columns", columns}}));
}

// Whoever plays has a row from the week's first moment, so that every search finds somebody.
void PlayArena(Call& call, const Stretch& stretch, eChance arena, const std::string& optionPrefix,
               const char* column) {
    const Chart options(call, "tables/Option");
    const int entry = options.WholeOf("data_type", optionPrefix + "default_score_point", "value_0");
    const int win = options.WholeOf("data_type", optionPrefix + "win_score_point", "value_0");
    const Profiles profiles(call, Model::Today(call));
    for (const Villager& villager : stretch.Players) {
        if (villager.MatchesADay == 0) continue;
        int score = 0;
        Moment reached = stretch.WeekStart;
        for (const Moment visit : villager.Visits(stretch.WeekStart, stretch.To)) {
            score += villager.MatchesADay * entry + villager.WinsOn(arena, DayOf(visit)) * win;
            reached = visit;
        }
        if (reached < stretch.From) continue;
        PushScore(call, stretch, villager, reached,
                  JsonValue::Object({{column, score}, {"heroLv", profiles.Level(villager)}}));
    }
}

void PlayHeroArena(Call& call, const Stretch& stretch) {
    PlayArena(call, stretch, eChance::HeroMatches, "pvp_", "pvpPoint");
}

void PlayPetArena(Call& call, const Stretch& stretch) {
    PlayArena(call, stretch, eChance::PetMatches, "pvp_pet_", "pvpPetPoint");
}

// A best run is reached at the first visit; later ones only equal it.
void PushBestRuns(Call& call, const Stretch& stretch,
                  const std::function<JsonValue(const Villager&)>& columnsOf) {
    for (const Villager& villager : stretch.Players) {
        const std::vector<Moment> visits = villager.Visits(stretch.From, stretch.To);
        if (!visits.empty())
            PushScore(call, stretch, villager, visits.front(), columnsOf(villager));
    }
}

// Late in the year a run deals several times the boss's hp, and the player needs rivals all the
// same.
engine::BigInt CrystalDamage(Call& call, int bestStage) {
    const Chart monsters(call, "tables/StageMonster");
    const int stage = std::clamp(bestStage, 1, static_cast<int>(monsters.Rows().size()));
    const engine::BigInt bossHp =
        engine::BigInt::FromText(monsters.Text(monsters.Rows()[stage - 1], "boss_monster_hp"))
            .value_or(0);
    const std::unique_ptr<UserData> model = Model::Today(call).Save();
    const DungeonRecordData* record = model->_dungeon._recordDatas._list.Find("DungeonCrystal");
    if (!record) return bossHp;
    const engine::BigInt best = engine::BigInt::FromText(record->_recordValueStr).value_or(0);
    return std::max(bossHp, best * CrystalPercent / 100);
}

void PlayCrystal(Call& call, const Stretch& stretch) {
    const engine::BigInt usual = CrystalDamage(call, stretch.BestStage);
    PushBestRuns(call, stretch, [&](const Villager& villager) {
        constexpr int Million = 1'000'000;
        const engine::BigInt damage =
            usual * static_cast<int>(villager.Strength * Million) / Million;
        return JsonValue::Object({{"crystalRecord", Utils::ToShortDouble(damage)}, {"payCnt", 0}});
    });
}

void PlayTranscend(Call& call, const Stretch& stretch) {
    PushBestRuns(call, stretch, [&](const Villager& villager) {
        const double reach = stretch.BestStage * (0.6 + 0.4 * villager.Strength) / StagesAKill;
        const int kills = static_cast<int>(std::clamp<double>(reach, 0, MostKills));
        const int wave = std::min(kills, MostKills - 1) / KillsAWave + 1;
        return JsonValue::Object({{"transcendenceScore", kills}, {"transcendenceLevel", wave}});
    });
}

struct Contest {
    std::string_view Name;  // a ranking's id without its group
    void (*Play)(Call& call, const Stretch& stretch);
};

constexpr Contest Contests[] = {{"rank-pvp", &PlayHeroArena},
                                {"rank-pvp-pet", &PlayPetArena},
                                {"rank-crystal", &PlayCrystal},
                                {"rank-trans", &PlayTranscend}};

// An account stands in one group only, so the villagers move with a player whose group changes.
void PlayRanking(Call& call, const std::string& ranking, std::int64_t week, Moment to) {
    const std::string name = ranking.substr(0, ranking.rfind('-'));
    const Contest* contest = std::ranges::find(Contests, name, &Contest::Name);
    if (contest == std::end(Contests)) return;
    const JsonValue played = call.Db.First(
        "SELECT until, bestStage FROM villagerRankings WHERE contest = ? AND ranking = ? AND week "
        "= ?",
        {name, ranking, week});
    const Moment from = played.IsNull()
                            ? StartOf(week)
                            : Moment(std::chrono::milliseconds(played["until"].ToWhole()));
    std::vector<Villager> players = AllVillagers(call);
    const auto hasCome = [&](const Villager& one) { return !one.Visits(from, to).empty(); };
    if (!played.IsNull() && std::ranges::none_of(players, hasCome)) return;

    const int bestStage =
        std::max(Model::Today(call).BestStage, static_cast<int>(played["bestStage"].ToWhole()));
    contest->Play(call, {ranking, StartOf(week), from, to, bestStage, std::move(players)});
    call.Db.Run(
        "REPLACE INTO villagerRankings VALUES (?, ?, ?, ?, ?)",
        {name, ranking, week, static_cast<std::int64_t>(to.time_since_epoch().count()), bestStage});
}

// Only where a person has something to win: a year away costs no more than a week.
void SettleWeeks(Call& call) {
    const JsonValue rounds = call.Db.All(
        "SELECT DISTINCT week, ranking FROM scores JOIN accounts ON inDate = owner "
        "WHERE week < ? AND score > 0 AND kind != ? ORDER BY week, ranking",
        {WeekOf(call.Now), service::PlayedAccountKind});
    for (const JsonValue& round : rounds.Elements()) {
        const std::int64_t week = round["week"].ToWhole();
        PlayRanking(call, round["ranking"].ToText(), week, StartOf(week + 1));
    }
    service::PayFinishedRankings(call);
}

void PlayAskedRanking(Call& call) {
    SettleWeeks(call);
    PlayRanking(call, call.Args.Name("ranking"), WeekOf(call.Now), call.Now);
}

const service::CatchUp beforeRankings({"rankings.mine", "rankings.best"}, &PlayAskedRanking);
const service::CatchUp beforeMail({"mail.list", "mail.receive", "mail.receiveAll"}, &SettleWeeks);

const service::Topic scoresTopic(R"(
    CREATE TABLE IF NOT EXISTS villagerRankings (
        contest TEXT PRIMARY KEY,
        ranking TEXT NOT NULL,
        week INTEGER NOT NULL,
        until INTEGER NOT NULL,
        bestStage INTEGER NOT NULL))",
                                 {});

}  // namespace
}  // namespace game::villagers
