/*
 * Dresses the hero in two independent parts: the costume, picked by weapon and preset, and the
 * wings, a figure of their own picked by id. If SwapSeconds is 0, ShowPreset takes the weapon from
 * the player's data; otherwise a timer started in OnEnable flips it and redraws the costume alone.
 */
#include "growth/wings/WingedHero.h"

#include "engine/figure/Figure.h"
#include "shell/Screen.h"

namespace game {

COMPONENT(WingedHero);

void WingedHero::ShowPreset(int presetIdx) {
    _presetIdx = presetIdx;
    if (SwapSeconds == 0) _weapon = KxUserData::Mine().GetWeaponType();
    ShowCostume();
    Wear(KxUserData::Mine().GetWingEquipId(presetIdx));
}

void WingedHero::ShowInArena(const UserDataEntity& owner) {
    const int preset = owner.GetPVPPresetIdx();
    Show("costume_" + ToText(owner.GetEquipCostumeId(owner.GetPvpWeaponType(), preset)));
    Wear(owner.GetWingEquipId(preset));
}

void WingedHero::Wear(int wingId) {
    // At 0 the former model name stays, which doesn't matter as the figure is hidden.
    if (wingId != 0) _wings->ModelName = "wing_" + ToText(wingId);
    _wings->GetGameObject().SetActive(wingId != 0);
}

void WingedHero::ShowCostume() {
    Show("costume_" + ToText(KxUserData::Mine().GetEquipCostumeId(_weapon, _presetIdx)));
}

// The timer belongs to the wings, since a cheer ends those of the stand.
void WingedHero::OnEnable() {
    if (SwapSeconds == 0) return;
    _weapon = eWeaponType::dagger;
    Tween::Every(SwapSeconds, &*_wings, [this] {
        _weapon = _weapon == eWeaponType::dagger ? eWeaponType::bow : eWeaponType::dagger;
        ShowCostume();
    }).RealTime();
}

void WingedHero::OnDisable() {
    // Has to name the same object that the timer was started on.
    if (_wings) Tween::Kill("", _wings.Get());
}

}  // namespace game
