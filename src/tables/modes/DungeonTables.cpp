/*
 * Picks the levels of the dungeon modes and works out what they grant. The levels are rows of one
 * table, indexed by mode, and are found by difficulty, by score or by kills that are used up wave
 * by wave. A level turns its reward columns into entries and adds the costume bonuses of the
 * player. The guild functions build on this: they sum the rewards over levels and read the star
 * bonus from steps in the option lists.
 */
#include "tables/modes/DungeonTables.h"

#include <optional>
#include <utility>

#include "core/text/NumberText.h"
#include "engine/base/Text.h"
#include "engine/data/Table.h"
#include "playerdata/KxUserData.h"
#include "playerdata/collection/CostumeBonus.h"
#include "playerdata/modes/DungeonUserData.h"
#include "tables/RewardColumns.h"
#include "tables/modes/StageTables.h"

namespace game {

using Level = DungeonRewardSpecData;

static void LinkLevels(std::vector<Level>& rows) {
    std::map<eStageType, const Level*> highest;
    // The map holds the latest row of each mode and starts out null, so the first row of a mode
    // has nothing below it. For rows A1, B1, A2 of modes A and B, A2 is linked to A1 and B1 to
    // null. The links are addresses within this vector, so the rows must not be moved to other
    // places afterwards.
    for (Level& row : rows) row._beforeSpecData = std::exchange(highest[row.dungeon_type], &row);
}

static const Table<Level> levels("DungeonReward", &LinkLevels);
static const RowsBy modes(levels, &Level::dungeon_type);

// In percentage points that are added to the chance, not a factor. Two pairs of mode and item have
// such a bonus; for the rest it is 0.
static double GetChanceBonus(eStageType stageType, std::string_view itemType) {
    if (stageType == eStageType::DungeonEq && itemType == "eqMatSSS_random") {
        return CostumeBonus(KxUserData::Mine(), eCostumeBonus::SunMaterialChance);
    }
    const bool isVoucher = stageType == eStageType::DungeonCard && itemType == "cardVoucherSSS";
    return isVoucher ? CostumeBonus(KxUserData::Mine(), eCostumeBonus::CardVoucherChance) : 0;
}

static void AddChanceReward(std::vector<RewardData>& rewards, RewardColumns item, double percent,
                            double bonus) {
    // A slot without a chance or a count is unused. This comes before the bonus is looked at, so a
    // costume cannot raise a chance of 0.
    if (percent == 0 || item.Count == 0) return;
    std::optional<RewardData> reward = Utils::ReplaceRewardData(item.Type, item.Count);
    if (!reward) return;
    if (bonus == 0) {
        reward->_dungeonRewardRandPer = percent;
        reward->_subText = Format("{0}%", percent);
    } else {
        const Utils::EffectText text = Utils::GetAddPlusEffectValueToString(percent, bonus, true);
        // A chance of 30 with a bonus of 5 becomes 35, while 95 with a bonus of 10 stops at 100.
        reward->_dungeonRewardRandPer = std::min(100.0, bonus + percent);
        reward->_subText = text.Total + "%" + text.Breakdown;
    }
    rewards.push_back(std::move(*reward));
}

std::vector<RewardData> Level::GetRewardDatas(eStageType stageType) const {
    std::vector<RewardData> rewards = MakeRewards({{reward_type_01, reward_count_01},
                                                   {reward_type_02, reward_count_02},
                                                   {reward_type_03, reward_count_03},
                                                   {reward_type_04, reward_count_04}});
    // This has to come before the rolled rewards are appended: without fixed rewards, the front
    // would then be a rolled one.
    if (stageType == eStageType::DungeonSkill && !rewards.empty() &&
        Utils::ReplaceItemType(reward_type_01) == eItemType::sss_skill_merge_mat) {
        rewards.front()._cnt *=
            CostumeFactor(KxUserData::Mine(), eCostumeBonus::SkillMergeStoneFactor);
    }
    AddChanceReward(rewards, {rand_type, rand_count}, rand_per,
                    GetChanceBonus(stageType, rand_type));
    // The second slot gets no costume bonus, whatever its item is.
    AddChanceReward(rewards, {rand_type2, rand_count2}, rand_per2, 0);
    return rewards;
}

const RowList<Level>& KxSpecData::GetDungeonRewardList(eStageType stageType) {
    return modes.All(stageType);
}

int KxSpecData::GetDungeonMaxLevel(eStageType stageType) {
    return static_cast<int>(modes.All(stageType).size());
}

const Level* KxSpecData::GetDungeonRewardDataByDifficulty(eStageType stageType, int difficulty) {
    return FirstRow(modes.All(stageType),
                    [&](const Level& row) { return row.difficulty == difficulty; });
}

// The row that follows so many, or the last.
static const Level* LevelAfter(const RowList<Level>& rows, std::size_t passed) {
    // The count of passed rows is also the index of the next one. Of 5 rows, 2 passed give the
    // third, and 5 passed give the last. The check for no rows comes first, since size() - 1 would
    // wrap around.
    return rows.empty() ? nullptr : rows[std::min(passed, rows.size() - 1)];
}

const Level* KxSpecData::GetDungeonRewardData(eStageType stageType, const BigInt& dungeonValue) {
    const RowList<Level>& rows = modes.All(stageType);
    // A score of 0 gives the first row even if that row needs 0. With needs of 0, 100 and 200, a
    // score of 0 gives the first row, but 100 has passed two rows and gives the third. The search
    // runs down from the top and relies on needs that rise within a mode.
    std::size_t passed = dungeonValue == 0 ? 0 : rows.size();
    while (passed > 0 && rows[passed - 1]->need_power > dungeonValue) --passed;
    return LevelAfter(rows, passed);
}

const Level* KxSpecData::GetDungeonTranscendRewardData(eStageType stageType,
                                                       const BigInt& killCnt) {
    const RowList<Level>& rows = modes.All(stageType);
    std::size_t begun = 0;
    // A wave counts once a kill falls into it. With waves of 10, 20 kills leave 10 and then 0, so
    // two are begun and the third row is the answer; 21 kills begin the third and give the fourth.
    for (BigInt left = killCnt; left > 0 && begun < rows.size(); ++begun)
        left -= rows[begun]->need_power;
    return LevelAfter(rows, begun);
}

std::vector<RewardData> KxSpecData::GetDungeonRewardDatas(eStageType stageType) {
    const Level* level = GetDungeonRewardData(
        stageType, KxUserData::GetDungeonRecordData(stageType).GetRecordValue1());
    return level ? level->GetRewardDatas(stageType) : std::vector<RewardData>();
}

const StageMonsterSpecData* KxSpecData::GetGuildDungeonStageMonster(eStageType stageType,
                                                                    int difficulty) {
    const Level* level = GetDungeonRewardDataByDifficulty(stageType, difficulty);
    return level ? GetStageMonster(level->balance_stage_id) : nullptr;
}

std::vector<RewardData> KxSpecData::GetGuildDungeonSumRewardDatas(int difficulty,
                                                                  eStageType guildDungeonType) {
    std::vector<RewardData> sums;
    for (const Level* level : modes.All(guildDungeonType)) {
        // Skips rather than stops, so the rows need not be sorted by difficulty.
        if (level->difficulty > difficulty) continue;
        for (RewardData& reward : level->GetRewardDatas(guildDungeonType)) {
            const auto sum = std::ranges::find(sums, reward._itemType, &RewardData::_itemType);
            if (sum == sums.end()) {
                sums.push_back(std::move(reward));
            } else {
                // The entry from the first level with this item stays as it is, apart from its
                // count.
                sum->_cnt += reward._cnt;
            }
        }
    }
    return sums;
}

const std::vector<GuildDungeonStarBonusInfo>& KxSpecData::GetGuildDungeonStarBonusPerList() {
    return GetOptionLists()._guildStarBonusList;
}

static GuildDungeonStarBonusInfo StarBonusOf(int starCount) {
    GuildDungeonStarBonusInfo reached;
    for (const GuildDungeonStarBonusInfo& step : KxSpecData::GetGuildDungeonStarBonusPerList()) {
        // The steps must be sorted by their star count, since the search stops at the first that
        // is out of reach. With steps at 10 and 20, 15 stars give the step at 10.
        if (step._needStarCount > starCount) break;
        reached = step;
    }
    return reached;
}

double KxSpecData::GetGuildDungeonStarBonusRewardPer(int starCount) {
    return StarBonusOf(starCount)._addRewardPer;
}

double KxSpecData::GetGuildDungeonStarBonusWeakDamageMul(int starCount) {
    return StarBonusOf(starCount)._addWeakDamageMul;
}

double KxSpecData::GetGuildDungeonStarBonusAtkDownMul(int starCount) {
    return StarBonusOf(starCount)._addBossAtkDownMul;
}

}  // namespace game
