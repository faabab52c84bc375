/*
 * Fills the small marks that describe an owner's team: element counts, switched-on items and his
 * title. Each call reads the owner afresh and keeps nothing of him.
 */
#include "modes/petarena/TeamMarks.h"

#include "core/enums/StageType.h"
#include "core/text/Names.h"
#include "game/GameState.h"
#include "playerdata/arena/PvpUserDatas.h"
#include "playerdata/progress/TitleUserData.h"

namespace game {

COMPONENT(PvpPetSynergySlot);
COMPONENT(PvpPetItemGroup);

void PvpPetSynergySlot::Setting(const UserDataEntity& owner) {
    const auto [fire, water, grass] =
        owner.Arena()._pvpPet.GetPresetData().GetSynergyCount(owner.Pets());
    auto text = _txtCounts.begin();
    for (const int count : {fire, grass, water}) (*text++)->Value = ToText(count);
}

void PvpPetItemGroup::Init(const UserDataEntity& owner) {
    bool isAnyOn = false;
    int item = 0;
    for (const Ref<GameObject>& icon : _items) {
        // Items are numbered from 1, so the first icon asks for item 1.
        icon->SetActive(owner.IsOnPvpPetItem(++item));
        isAnyOn |= icon->IsActiveSelf();
    }
    // The note for no items is left out during a pet match itself.
    _goNoEquiped->SetActive(!isAnyOn && gameState.StageType != eStageType::PvpPet);
}

std::string TitleOf(const UserDataEntity& owner) {
    return Utils::GetTitleName(owner.Title()._equipTitleRno, true, false);
}

}  // namespace game
