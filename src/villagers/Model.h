#pragma once

#include <memory>
#include <string>

#include "villagers/Villager.h"

namespace game {
struct PvpUserDatas;
struct UserData;
}  // namespace game

namespace game::villagers {

// What the asking player had uploaded at the day's first need. Villagers are variations of it, so
// they follow every pace and wait while he is away.
struct Model {
    static Model Today(Call& call);

    // A copy to change; a new player's where nothing readable was uploaded.
    std::unique_ptr<UserData> Save() const;
    std::unique_ptr<PvpUserDatas> Arena() const;

    std::string Stamp;  // differs for each copy
    std::string SaveText;
    std::string ArenaJson;
    int Level = 1;
    int BestStage = 1;
};

}  // namespace game::villagers
