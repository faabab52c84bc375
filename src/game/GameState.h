#pragma once

#include "Prelude.h"
#include "engine/base/BigInt.h"

namespace game {

enum class eSpeechType : int;
enum class eStageType : int;
enum class eTutorialCondition : int;

// The augmentations that were chosen in this run of the transcend dungeon, in their order.
struct TranscendDungeonAugmentationData {
    std::vector<int> _augmentationIds;
};

// What the other subsystems know of the game's driver, `KxGame`, and ask of it. They work without
// one, too: in the title scene and in tests.
struct GameState {
    bool HasDriver = false;
    eStageType StageType{};
    std::vector<eStageType> ComingModes;  // asked for while another one still loads
    bool IsAllEntityStop = false;
    bool IsOfflineInit = false;  // the reward for the time away was looked after

    // The damage that the sides of the hero arena have taken: team `Pvp1`, and the other one.
    BigInt PvpDmg1;
    BigInt PvpDmg2;
    TranscendDungeonAugmentationData _transcendDungeonAugmentation;

    // What a mode forbids is forbidden from the moment it is asked for.
    bool IsOnOrComes(eStageType mode) const {
        return StageType == mode || std::ranges::count(ComingModes, mode) > 0;
    }

    std::function<Vector3()> GetHeroPos;  // where the hero starts on the open map

    // The driver follows these.
    Event<eSpeechType, int> ShowSpeech;  // with its condition, or -1
    Event<eTutorialCondition, int> TutorialCheck;
    Event<> OfflineRewardCheck;
    Event<double> OfflineRewardInPost;  // hours
    Event<bool> RefreshNoti;
    Event<int, BigInt> AddDamageData;  // the index of a hit of our side, and its damage
    Event<> NeedHit;                   // many hits miss
};

inline GameState gameState;

}  // namespace game
