#pragma once

#include <algorithm>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace game {

// What the monsters of the stage have given since the scene began, or since the player reset it.
struct StageTally {
    std::vector<std::pair<std::string, double>> _rewardsDic{};  // by item type, as they first came
    int _monsterKillCnt = 0;
    int _stageRewardStartTime = 0;  // seconds of game time

    double& Of(std::string_view kind) {
        const auto found = std::ranges::find(
            _rewardsDic, kind, [](auto& entry) -> auto& { return entry.first; });
        return found != _rewardsDic.end() ? found->second
                                          : _rewardsDic.emplace_back(kind, 0).second;
    }
};

}  // namespace game
