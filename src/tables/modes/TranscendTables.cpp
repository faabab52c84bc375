/*
 * Answers what the transcend dungeon asks of its tables: the skills banned this week, the
 * augmentations on offer and the lasting buffs. Two tables hold the rows, and the indexes built on
 * them find a row by week, number, level or requirement. Draw waves, debuffs and buff lines come
 * from the option lists instead.
 */
#include "tables/modes/TranscendTables.h"

#include "core/clock/KxTimer.h"
#include "engine/data/Table.h"
#include "playerdata/KxUserData.h"
#include "tables/UniqueRows.h"

namespace game {

using Augmentation = TranscendenceDungeonAugmentationSpecData;

// `lock_skill_ids` is no column of its own, so it is filled here from the five that are; without
// this step every week would ban nothing.
static void PrepareWeeks(std::vector<TranscendenceSpecData>& rows) {
    for (TranscendenceSpecData& row : rows) {
        row.lock_skill_ids = {row.lock_skill_id1, row.lock_skill_id2, row.lock_skill_id3,
                              row.lock_skill_id4, row.lock_skill_id5};
    }
    RequireUnique(rows, &TranscendenceSpecData::week, "week");
}

static const Table<TranscendenceSpecData> bans("TranscendenceDungeon", &PrepareWeeks);
static const RowsBy weeks(bans, &TranscendenceSpecData::week);

static const Table<Augmentation> augmentations("TranscendenceDungeonAugmentation");
static const RowsBy augmentationIds(augmentations, &Augmentation::rNo);
static const RowsBy drawLevels(augmentations, &Augmentation::level);
// Keyed by the row that is upgraded, so it leads upwards: if row 12 has requirement_rNo 11,
// looking up 11 gives row 12.
static const RowsBy upgrades(augmentations, &Augmentation::requirement_rNo);

std::span<const int> KxSpecData::GetTranscendDungeonBanSkillIds() {
    const TranscendenceSpecData* week = weeks.First(KxTimer::GetNowWeekNumber());
    return week ? week->lock_skill_ids : std::span<const int>();
}

bool KxSpecData::IsTranscendDungeonBanSkill(int skillId) {
    // Zero marks both an empty column and no skill, so without the first test an empty slot would
    // count as banned in a week with fewer than five bans.
    return skillId > 0 && std::ranges::count(GetTranscendDungeonBanSkillIds(), skillId) > 0;
}

bool KxSpecData::HoldsTranscendDungeonBanSkill(const std::vector<int>& slots) {
    return std::ranges::any_of(slots, &IsTranscendDungeonBanSkill);
}

const std::vector<Augmentation>& KxSpecData::GetAugmentations() { return augmentations.All(); }

const Augmentation* KxSpecData::GetAugmentation(int rNo) { return augmentationIds.First(rNo); }

std::vector<int> KxSpecData::GetAugmentationRnos(int level) {
    std::vector<int> ids;
    for (const Augmentation* row : drawLevels.All(level)) {
        if (row->is_show == 1) ids.push_back(row->rNo);
    }
    return ids;
}

int KxSpecData::GetAugmentationNextLevelRno(int rNo) {
    const Augmentation* upgrade = upgrades.First(rNo);
    return upgrade ? upgrade->rNo : 0;
}

bool KxSpecData::IsTranscendDungeonAugmentationDrawWave(int wave) {
    return std::ranges::count(GetOptionLists()._transcendDungeonAugmentationDrawWaveList, wave) > 0;
}

const std::vector<TranscendDungeonDebuff>& KxSpecData::GetTranscendDungeonDebuffList() {
    return GetOptionLists()._transcendDungeonDebuffList;
}

static std::span<const TranscendDungeonBuff> BuffLine(int line) {
    const auto& lines = KxSpecData::GetOptionLists()._transcendDungeonBuffDic;
    if (line < 0 || line >= std::ssize(lines)) return {};
    return lines[line];
}

int KxSpecData::GetBuffMaxLevel(int line) {
    // Levels start at 0, so a line of 11 entries ends at level 10. The cast comes before the
    // subtraction because an unsigned size of 0 would wrap; an empty or unknown line gives 0.
    return std::max(static_cast<int>(BuffLine(line).size()) - 1, 0);
}

TranscendDungeonBuff KxSpecData::GetBuffInfo(int line, int level) {
    const std::span<const TranscendDungeonBuff> levels = BuffLine(line);
    if (level < 0 || level >= std::ssize(levels)) return {};
    // A copy, so that the bonus doesn't pile up in the shared option list. Only Value0 is raised:
    // an option value of 20 multiplies it by 1.2.
    TranscendDungeonBuff buff = levels[level];
    if (KxUserData::Mine().IsBuyTranscendDungeonPackage()) {
        buff.Value0 *= 1 + GetOptionValue("pack_transcend_dungeon_package_reward_2") * 0.01;
    }
    return buff;
}

}  // namespace game
