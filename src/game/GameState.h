#pragma once

#include "Prelude.h"

namespace game {

enum class eSpeechType : int;
enum class eStageType : int;
enum class eTutorialCondition : int;

// What the other subsystems know of the game's driver, `KxGame`, and ask of it. They work without
// one, too: in the title scene and in tests.
struct GameState {
    bool HasDriver = false;
    eStageType StageType{};
    bool IsAllEntityStop = false;
    bool IsOfflineInit = false;  // the reward for the time away was looked after

    // The driver follows these.
    Event<eSpeechType, int> ShowSpeech;  // with its condition, or -1
    Event<eTutorialCondition, int> TutorialCheck;
    Event<> OfflineRewardCheck;
    Event<double> OfflineRewardInPost;  // hours
    Event<bool> RefreshNoti;
};

inline GameState gameState;

}  // namespace game
