#include "game/dev/Showcase.h"
#include "growth/skills/PopupSkillEquip.h"
#include "shell/KxUi.h"
#include "tables/hero/SkillTables.h"

namespace game {

static void ShowSlotChoice() {
    KxUi::OpenPopup<PopupSkillEquip>(ePopup::PopupSkillEquip)->Init(*KxSpecData::GetSkill(1));
}

static const bool areSkillsShown = Showcase::Add("PopupSkill/new") &&
                                   Showcase::Add("PopupSkill/day30", {.Day = 30}) &&
                                   Showcase::Add("PopupSkill/day365", {.Day = 365}) &&
                                   Showcase::Add("PopupSkillEquip", {.Day = 30}, &ShowSlotChoice);

}  // namespace game
