#pragma once

#include "core/enums/GearEnums.h"
#include "playerdata/common/PresetList.h"
#include "shell/frames/Frames.h"

namespace game {

class UserDataEntity;

// `winged-hero size=`: our hero on a rug, in the costume and the wings of a preset.
class WingedHero : public Stand {
public:
    DESCRIBE(WingedHero, Stand);

    void ShowPreset(int presetIdx = ActivePreset);
    void ShowInArena(const UserDataEntity& owner);  // anybody's hero, as he enters it
    void Wear(int wingId);                          // in place of the preset's; 0 is none

private:
    FIELD(Ref<Figure>, _wings);
    // With it he changes between dagger and bow; without it he holds what he holds in the fight.
    FIELD(float, SwapSeconds) = 0;

    void OnEnable() override;
    void OnDisable() override;
    void ShowCostume();

    int _presetIdx = ActivePreset;
    eWeaponType _weapon = eWeaponType::dagger;
};

}  // namespace game
