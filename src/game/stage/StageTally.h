#pragma once

#include <functional>
#include <map>
#include <string>

namespace game {

// What the monsters of the stage have given since the scene began, or since the player reset it.
struct StageTally {
    std::map<std::string, double, std::less<>> _rewardsDic{};  // by item type
    int _monsterKillCnt = 0;
    int _stageRewardStartTime = 0;  // seconds of game time
};

}  // namespace game
