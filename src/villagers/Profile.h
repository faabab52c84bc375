#pragma once

#include <array>
#include <vector>

#include "core/enums/GearEnums.h"
#include "villagers/Model.h"

namespace game::villagers {

// How villagers appear to others, beside one model.
class Profiles {
public:
    Profiles(const Call& call, const Model& model);

    int Level(const Villager& villager) const;
    eWeaponType Weapon(const Villager& villager) const;
    int Costume(const Villager& villager, eWeaponType weapon) const;
    int Wing(const Villager& villager) const;
    int Title(const Villager& villager) const;
    std::string LastSeen(const Villager& villager) const;     // in the server's zone
    JsonValue PublicColumns(const Villager& villager) const;  // of the table "UserData"

private:
    Moment _now;
    int _modelLevel;
    int _lowestLevel;
    int _highestLevel;
    std::array<std::vector<int>, 2> _costumes;  // by weapon
    std::vector<int> _wings;
    std::vector<int> _titles;
};

}  // namespace game::villagers
