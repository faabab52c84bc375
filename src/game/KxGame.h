#pragma once

#include <functional>
#include <vector>

#include "Prelude.h"
#include "core/enums/StageType.h"
#include "engine/object/Manager.h"
#include "game/GameState.h"
#include "game/TimedOffers.h"
#include "game/stage/StageTally.h"

namespace engine {
class Fade;
}

namespace game {

class Map;
class Transitioner;
class UISpeech;

// The driver of the scene "Game": starts it, runs its timers and switches between the battle modes.
// Whatever must also work without a driver reads `gameState` and raises its events.
class KxGame : public Manager<KxGame> {
public:
    DESCRIBE(KxGame);

    Ref<Map> _curMap;
    StageTally _stageRewards;
    TimedOffers _offers;
    bool _autoChallengerNextLevel = false;  // a won dungeon goes on to its next level
    bool _isStageSkip = false;              // the stage that is starting goes straight to its boss

    // While a switch is under way, `Stage` and `StageBoss` are dropped and other modes wait.
    void SetStageType(eStageType type);
    void ReturnToStage();  // waits, too
    eStageType GetStageType() const { return gameState.StageType; }
    bool IsLoadingStage() const { return _isLoadingStage; }
    bool IsStarted() const { return _isStarted; }  // the start-up has run to its end

    // For `Stage` the map of the player's region. Null for a mode that has none.
    Map* GetMap(eStageType type);
    static void HeroReset();
    static void StageLevelUp();
    void ResetStageRewards() { _stageRewards = {}; }

    // Freezes the actors and the countdowns of the runs.
    static void SetEntityAllStop(bool isStop) { gameState.IsAllEntityStop = isStop; }
    static bool IsEntityAllStop() { return gameState.IsAllEntityStop; }

    // The speed that the player has chosen. To pause the game, hold a token of `Time::Pause`.
    static float GetTimeScale();
    static void SetGameSpeed();  // toggles it, unless the game is paused

    void ShowSpeech(eSpeechType type, int condition = -1);
    void NeedHit();  // the hero has missed: he says so, now and then
    void TutorialCheck(eTutorialCondition condition, int value);

    // Runs all rules of the red dots; those that ask the server only without `notProtocol`.
    void RefreshNoti(bool notProtocol);

private:
    FIELD(Ref<Transitioner>, _goOpening);
    FIELD(std::vector<TemplateName>, _transitioner);
    FIELD(Ref<Fade>, _sprFade);

    // Start and timers.
    void OnPublished() override;
    void OnStart() override;
    void OnDestroy() override;
    void FollowEvents();
    Routine IsInitializeCheck();
    void FinishStart();
    Routine Repeat(Wait interval, std::function<void()> work, bool waitsFirst = false);
    void StartTimers();
    void UpdateOneSecRealTime();

    // Switching modes.
    Routine WaitStage(eStageType type);
    void StartStage(eStageType type);
    void StartBossInPlace();
    void FadeToMode(eStageType type);
    void SwapMap(eStageType type);
    void OpenWithHero(eStageType type);
    void StartMode(eStageType type);
    void ShowTransitioner();
    void ClearMaps();

    Ref<UISpeech> _uiSpeech;
    std::vector<Ref<Map>> _mapList;
    int _needHitSec = 0;
    bool _firstStart = false;
    bool _isLoadingStage = false;
    bool _isStarted = false;
};

}  // namespace game
