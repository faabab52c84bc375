/*
 * Lets the player put a skill into a slot of his choice. `Init` must run first, as it stores the
 * skill that a tap on a slot then equips.
 */
#include "growth/skills/PopupSkillEquip.h"

#include "engine/base/Text.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Widgets.h"
#include "engine/ui/layout/Canvas.h"
#include "growth/skills/SkillActions.h"
#include "growth/skills/SkillSlot.h"
#include "shell/cells/CellSkill.h"
#include "tables/hero/SkillTables.h"

namespace game {

COMPONENT(PopupSkillEquip);

void PopupSkillEquip::Init(const SkillSpecData& skill) {
    _specSkill = &skill;
    _curCell->Init(&skill);
    _txtTitle->Key = "skill_name_" + ToText(skill.rNo);
    ShowSkillSlots(_slotCells, skill.weapon_type, false);
}

void PopupSkillEquip::OnClickSlot(int slotIdx) {
    // Slots count from 0 here and from 1 in `EquipSkill`. If the action fails, the popup stays
    // open for another choice.
    if (!_specSkill || !IsActive() || !EquipSkill(*_specSkill, slotIdx + 1).Run()) return;
    Sound::Play("eq");
    ClosePopup();
}

}  // namespace game
