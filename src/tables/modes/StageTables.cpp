/*
 * Answers what a stage holds: its rewards, its monsters and its drops. Stages and monsters are
 * found by their position in the table, drops by the stage id in their rows. Monster rows that
 * lack hp get it from the row before, in a copy that is kept until its sources change. For a
 * random drop, the rows of the stage are joined with those of hot time events, weighted with the
 * hero's bonuses, and one of them is drawn.
 */
#include "tables/modes/StageTables.h"

#include <cstdint>
#include <list>
#include <utility>

#include "engine/base/Numbers.h"
#include "engine/data/Table.h"
#include "playerdata/ProfileUserData.h"
#include "stats/HeroView.h"
#include "stats/Stat.h"
#include "tables/OptionSpecData.h"
#include "tables/RewardColumns.h"
#include "tables/live/EventTables.h"
#include "tables/live/VipTables.h"

namespace game {

static const Table<StageSpecData> stages("Stage");
static const RowsBy difficulties(stages, &StageSpecData::difficulty);

static const Table<StageMonsterSpecData> monsters("StageMonster");

static const Table<StageDropSpecData> drops("StageItemDrop");
static const RowsBy stageDrops(drops, &StageDropSpecData::stage_id);

constexpr std::string_view Gold = "gold";

template <class Row>
static const Row* RowOfStage(const std::vector<Row>& rows, int stage) {
    // Must come before the clamp, whose upper bound of 0 would lie below the lower one.
    if (rows.empty()) return nullptr;
    // Resolved before the clamp, which would otherwise treat the marker as a stage number. Numbers
    // out of range give the nearest row: of 300 rows, stage 0 gives the first and stage 500 the
    // last.
    if (stage == KxSpecData::CurrentStage) stage = KxUserData::GetStage();
    return &rows[std::clamp(stage, 1, static_cast<int>(rows.size())) - 1];
}

// Stages

std::vector<RewardData> StageSpecData::GetRewards() const {
    return MakeRewards({{boss_reward_type_01, boss_reward_count_01},
                        {boss_reward_type_02, boss_reward_count_02},
                        {boss_reward_type_03, boss_reward_count_03},
                        {boss_reward_type_04, boss_reward_count_04}});
}

int KxSpecData::StageCount() { return stages.Count(); }

static std::vector<StageGroup> GroupStages() {
    std::vector<StageGroup> groups;
    for (const StageSpecData& stage : stages.All()) {
        const RowList<StageSpecData>& group = difficulties.All(stage.difficulty);
        // A group is added when the loop meets its first row, so each difficulty comes once, in
        // the order in which the table first names it.
        if (NthRow(group, 1) == &stage) groups.push_back({stage.difficulty, group});
    }
    return groups;
}

const std::vector<StageGroup>& KxSpecData::GetStageDic() {
    static const Derived groups(&GroupStages);
    return *groups;
}

const StageSpecData* KxSpecData::GetStage(int stage) { return RowOfStage(stages.All(), stage); }

std::vector<RewardData> KxSpecData::GetBossRewards() {
    const StageSpecData* stage = GetStage();
    return stage ? stage->GetRewards() : std::vector<RewardData>();
}

// Monsters

// In percent of the row above: every hundredth row and every twentieth take a larger step. Without
// the option hp stays level.
static BigInt GetBalancePer(const OptionSpecData* balance, std::size_t position) {
    if (!balance) return 100;
    // Multiples of 100 are also multiples of 20, so they are tested first. The position counts
    // from 0, which makes the 21st row the first to take the step of value_1. A factor of 1.05
    // becomes 105 percent.
    const double factor = position % 100 == 0  ? balance->value_2
                          : position % 20 == 0 ? balance->value_1
                                               : balance->value_0;
    return BigInt::FromDouble(factor * 100);
}

// Takes the rows by value, so the table keeps its own as they were read.
static std::vector<StageMonsterSpecData> FillHp(std::vector<StageMonsterSpecData> rows,
                                                const OptionSpecData* balance) {
    for (const auto hp :
         {&StageMonsterSpecData::monster_hp, &StageMonsterSpecData::boss_monster_hp}) {
        for (std::size_t i = 0; i < rows.size(); ++i) {
            // An hp that the table gives is kept and becomes the base for the rows after it. Rows
            // must be filled in rising order, as each one needs the finished hp of the row before.
            if (rows[i].*hp > 0) continue;
            // Multiplied before it is divided, since whole numbers would lose too much the other
            // way: 50 at 105 percent is 5250 / 100 = 52, but 50 / 100 is already 0. A first row
            // without hp gets 0, and so do the rows after it until one brings its own.
            rows[i].*hp = i == 0 ? BigInt() : rows[i - 1].*hp * GetBalancePer(balance, i) / 100;
        }
    }
    return rows;
}

// The rows are many and their numbers long, so they are filled anew only when they or the option
// have changed, not after the load of any table. Like all rows, the earlier ones stay valid.
static const std::vector<StageMonsterSpecData>* FindFilledMonsters() {
    const auto lacksHp = [](const StageMonsterSpecData& row) {
        return row.monster_hp <= 0 || row.boss_monster_hp <= 0;
    };
    if (std::ranges::none_of(monsters.All(), lacksHp)) return &monsters.All();

    // A list, because adding to it does not move the earlier vectors, whose rows callers may still
    // point to.
    static std::list<std::vector<StageMonsterSpecData>> filled;
    static std::pair<int, const OptionSpecData*> filledFrom;
    // The option is compared by its address. As earlier rows stay valid, a newly loaded one lies
    // elsewhere and counts as a change.
    const std::pair source(monsters.Version(), KxSpecData::GetOption("stage_monster_balance"));
    if (filled.empty() || source != filledFrom)
        filled.push_back(FillHp(monsters.All(), source.second));
    filledFrom = source;
    return &filled.back();
}

double StageMonsterSpecData::GetExp() const {
    return exp * (KxSpecData::GetVipBonus(eVipBuffType::add_exp_per) * 0.01 + 1);
}

const StageMonsterSpecData* KxSpecData::GetStageMonster(int stage) {
    static const Derived filled(&FindFilledMonsters);
    // The first star gives the pointer that FindFilledMonsters returned, the second the rows
    // behind it.
    return RowOfStage(**filled, stage);
}

// Drops

double StageDropSpecData::GetCnt(double addGoldPer) const {
    if (drop_item_type != Gold) return drop_item_count;
    // The percentages are added up before they are applied: 50, 30 and 20 make about 2 times the
    // count, not 1.5 * 1.3 * 1.2 = 2.34 times.
    const double percent = HeroView::GetStats().gold_drop_per + addGoldPer +
                           KxSpecData::GetVipBonus(eVipBuffType::add_gold_per);
    constexpr double OnePercent = 0.01F;  // the economy is tuned with this slightly smaller one
    return (percent * OnePercent + 1) * drop_item_count;
}

std::optional<RewardData> Utils::ReplaceRewardData(const StageDropSpecData& drop) {
    return ReplaceRewardData(drop.drop_item_type, drop.GetCnt());
}

const RowList<StageDropSpecData>& KxSpecData::GetStageDropItemList(int stage) {
    return stageDrops.All(stage);
}

static bool IsOfKind(const StageDropSpecData& drop, std::string_view word) {
    return drop.drop_item_type.find(word) != std::string::npos;
}

int KxSpecData::GetFirstStageWithEssences() {
    // The first in table order, which is the lowest stage only if the rows are sorted. Without
    // such a drop the answer is 0.
    for (const StageDropSpecData& drop : drops.All()) {
        if (IsOfKind(drop, "essence")) return drop.stage_id;
    }
    return 0;
}

// Overwrites the entries in place, so that a list which is used again allocates nothing.
static void ListCandidates(std::vector<StageDropSpecData>& candidates, int stage) {
    const RowList<StageDropSpecData>& own = stageDrops.All(stage);
    const RowList<EventSpecData>& hotTimes = KxSpecData::GetHotTimeEvents();
    candidates.resize(own.size() + hotTimes.size());
    auto next = candidates.begin();
    for (const StageDropSpecData* row : own) *next++ = *row;
    for (const EventSpecData* hotTime : hotTimes) {
        next->stage_id = stage;
        // Events have no drop columns of their own: resource2 serves as the item, need_cnt as the
        // count and need_cnt_up as the weight.
        next->drop_item_type = hotTime->resource2;
        next->drop_item_count = hotTime->need_cnt;
        next->drop_item_prob = hotTime->need_cnt_up;
        ++next;
    }
}

static int GetWeightBonus(const StageDropSpecData& drop) {
    const Stat& hero = HeroView::GetStats();
    const double percent = IsOfKind(drop, "essence")    ? hero.essence_drop_per
                           : IsOfKind(drop, "eqMatSSS") ? hero.eq_mat_sss_drop_per
                                                        : 0;
    // The bonus is a share of the drop's own weight, cut to a whole number: 50 percent of 200
    // gives 100, and 5 percent of 30 gives 1.
    return Truncate<int>(percent * drop.drop_item_prob * 0.01);
}

void KxSpecData::GetRandomDropItemData(std::vector<StageDropSpecData>& dropList,
                                       std::vector<int>& weights, int stage) {
    ListCandidates(dropList, stage == CurrentStage ? KxUserData::GetStage() : stage);
    weights.resize(dropList.size());
    // Points into the weights, which is sound because they got their full size above and do not
    // grow in the loop.
    int* goldWeight = nullptr;
    std::int64_t bonusTotal = 0;
    for (std::size_t i = 0; i < dropList.size(); ++i) {
        const std::int64_t bonus = GetWeightBonus(dropList[i]);
        weights[i] = Saturate<int>(dropList[i].drop_item_prob + bonus);
        bonusTotal += bonus;
        if (dropList[i].drop_item_type == Gold) goldWeight = &weights[i];
    }
    // Gold pays for the bonuses, so that the total weight stays the same. With gold at 800 and an
    // essence at 200 plus 100, the weights become 700 and 300. This waits for the end of the loop,
    // as later entries add to the total. If the bonuses exceed the gold, it stops at 0 and the
    // total grows.
    if (goldWeight) *goldWeight = std::max(Saturate<int>(*goldWeight - bonusTotal), 0);
}

const StageDropSpecData* KxSpecData::GetRandomDropItem(int stage) {
    // Kept between calls to save allocations. The row that is returned lies in here, so the next
    // call overwrites it, and a caller that needs it longer must copy it.
    static std::vector<StageDropSpecData> candidates;
    static std::vector<int> weights;
    GetRandomDropItemData(candidates, weights, stage);
    return candidates.empty() ? nullptr : &candidates[Utils::GetRandomIdx(weights)];
}

}  // namespace game
