/*
 * Fills a preset cell with its number, counted from 1, and its hero, and lists the presets open to
 * the player.
 */
#include "growth/presets/CellPreset.h"

#include "core/rules/PlayRules.h"
#include "shell/Screen.h"
#include "tables/guide/ContentsUnlockTable.h"

namespace game {

COMPONENT(CellPreset);

std::vector<int> CellPreset::OpenPresets() {
    std::vector<int> presets{0, 1, 2};
    if (!Utils::IsContentLock(eButtonUnlockType::preset_slot_4)) presets.push_back(3);
    // Asked apart from the slot before it, so the list may be 0, 1, 2, 4, where position and
    // preset differ.
    if (!Utils::IsContentLock(eButtonUnlockType::preset_slot_5)) presets.push_back(4);
    return presets;
}

void CellPreset::Init(int presetIdx) {
    _txtNum->Value = ToText(presetIdx + 1);
    _hero->ShowPreset(presetIdx);
}

}  // namespace game
