/*
 * Shows a skill by joining its table row with the player's record of it. Init stores the row and
 * calls RefreshUI, which sets the dots and the look and, unless the skill is random, level, copies
 * and marks. RefreshEquip comes last and can be called alone when only the equipped skills have
 * changed. Two static helpers tell which skills rest and word the line about it.
 */
#include "shell/cells/CellSkill.h"

#include "core/looks/KxRes.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "playerdata/KxUserData.h"
#include "playerdata/UserDataEntity.h"
#include "playerdata/growth/SkillUserData.h"
#include "shell/widgets/UIRedDot.h"
#include "skills/SkillData.h"
#include "stats/HeroView.h"
#include "stats/Stat.h"
#include "tables/hero/SkillTables.h"
#include "tables/modes/TranscendTables.h"

namespace game {

COMPONENT(CellSkill);

namespace {

struct SkillCopies {
    int Level = 0;
    int Count = 0;
    int Need = 1;  // 0 on the last level
};

SkillCopies CopiesOf(const SkillSpecData& row) {
    const SkillUserData* owned = KxUserData::Mine().Skills()._list.Find(row.rNo);
    // A record at level 0 counts as not owned, and the defaults then give 0 copies of 1 needed.
    if (!owned || owned->_level == 0) return {};
    const SkillLevelUpSpecData* step = KxSpecData::GetSkillLevelUp(row.grade, owned->_level);
    // No further step in the table means the skill can rise no more, which is told by a need of 0.
    return {owned->_level, owned->_cnt, step ? step->need_count : 0};
}

}  // namespace

ItemLook CellSkill::LookOf(const SkillSpecData& row, bool isRandom) {
    // A random skill has the picture of skill 1, whatever its row, but keeps the row's grade.
    return {.Icon = KxRes::GetSkillSprite(isRandom ? 1 : row.rNo),
            .Grade = row.grade,
            .IsRandom = isRandom};
}

bool CellSkill::IsResting(const SkillSpecData& row) {
    return IsShowTranscendDungeonBanSkill && KxSpecData::IsTranscendDungeonBanSkill(row.rNo);
}

void CellSkill::TellOfResting(engine::Text& line) {
    // The equipped skills choose the wording: if one of them is banned the line is the entry
    // error, else the general note on resting skills.
    const bool isBarred = KxSpecData::HoldsTranscendDungeonBanSkill(KxUserData::GetEquipSkills());
    line.Key = isBarred ? "popup_transcend_dungeon_enter_error" : "transcend_resting_skills";
    line.Tint = HexToColor(isBarred ? "#FFD85A" : "#C9CDF2");
}

void CellSkill::Init(const SkillSpecData* row, bool isRandom) {
    _skillSpecData = row;
    _isRandom = isRandom;
    // Without a row only the tile is hidden, and the cell's own object keeps its state.
    _tile->GetGameObject().SetActive(row != nullptr);
    if (!row) return;
    RefreshUI();
    GetGameObject().SetActive(true);
}

void CellSkill::RefreshUI() {
    if (!_skillSpecData) return;
    const SkillSpecData& row = *_skillSpecData;
    static constexpr std::string_view DotNames[] = {"new", "level_up", "dice", "merge"};
    const auto pathOf = [&](std::string_view name) {
        return Format("tab_skill/subtab_{0}/cell_{1}{2}", row.weapon_type, name, row.rNo);
    };
    const auto [level, count, need] = CopiesOf(row);
    // Dots get their names by position, so their order in the layout matters: two dots become
    // "new" and "level_up". The smaller size ends the loop, so spare dots get no path. For skill
    // 12 the second path ends in "cell_level_up12".
    for (std::size_t i = 0; i < std::min(_redDots.size(), std::size(DotNames)); ++i) {
        _redDots[i]->SetPath(pathOf(DotNames[i]));
    }

    _tile->Show(LookOf(row, _isRandom));
    // A random skill stops at its look, so nothing the player has of the real one is shown.
    if (_isRandom) return;
    const int bonus = level > 0 ? BonusLevelsOf(row, HeroView::GetStats()) : 0;
    if (level > 0) {
        _tile->SetLevel(
            Format(bonus != 0 ? "Lv.{0}<size=18><color=yellow>(+{1})" : "Lv.{0}", level, bonus));
    }
    _tile->SetCopies(count, need);
    _tile->SetOwned(level > 0);
    _tile->SetResting(IsResting(row));
    RefreshEquip();
}

void CellSkill::RefreshEquip() {
    if (!_skillSpecData) return;
    // Only the slots of the skill's own weapon type are searched, so a skill is marked even if
    // that weapon is not the one in use.
    const std::vector<int>& slots = KxUserData::Mine().GetEquipSkills(_skillSpecData->weapon_type);
    _tile->SetEquipped(std::ranges::count(slots, _skillSpecData->rNo) > 0);
}

}  // namespace game
