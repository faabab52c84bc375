#pragma once

#include <string>

#include "villagers/Model.h"

namespace game::villagers {

// A villager's save and arena record, in the form of their columns.
struct Variation {
    std::string SaveText;
    std::string ArenaJson;
};

Variation Vary(const Call& call, const Model& model, const Villager& villager);

}  // namespace game::villagers
