#pragma once

#include "shell/Screen.h"

namespace game {

// `pet-elements`: how many pets of each element an owner's deck holds.
class PvpPetSynergySlot : public Component {
public:
    DESCRIBE(PvpPetSynergySlot);

    void Setting(const UserDataEntity& owner);

private:
    FIELD(std::vector<Ref<Text>>, _txtCounts);  // fire, water, grass
};

// `pet-items`: the items that an owner has switched on.
class PvpPetItemGroup : public Component {
public:
    DESCRIBE(PvpPetItemGroup);

    void Init(const UserDataEntity& owner);

private:
    FIELD(std::vector<Ref<GameObject>>, _items);
    FIELD(Ref<GameObject>, _goNoEquiped);
};

std::string TitleOf(const UserDataEntity& owner);

}  // namespace game
