#pragma once

#include <functional>

#include "Prelude.h"
#include "core/enums/StageType.h"

namespace game {

class Entity;

// Runs one battle mode: shows its part of the main screen and decides on win, failure and exit.
// The canvas lets each of them hear every change of mode and every death of the hero, also while
// it is hidden.
class ModeGauge : public Component {
public:
    DESCRIBE(ModeGauge);

    FIELD(eStageType, _stageType) = eStageType::None;

    virtual void StartStage();
    virtual void CallBackHeroDeath(Entity*) {}
    virtual void CallBackStageChange(eStageType) {}

    // Back to the stage: at once when forced, otherwise at the second call within two seconds.
    virtual void ExitStage(bool isForce);
    virtual void SetCgActive(bool isActive, double delay);
    virtual void SetActive(bool isActive);

protected:
    virtual void CallBackButtonExit() {}  // the player has confirmed that he leaves
    virtual void Win();
    virtual void Fail();

    bool IsShown() const { return GetGameObject().IsActiveSelf() && !_isLeaving; }

    bool _waitExit = false;
    bool _isLeaving = false;  // it is still seen, on its way out

private:
    HANDLER(OnClickExit) { ExitStage(false); }

    void ActAfterRun(std::function<void()> action);
};

// Which dungeon the hero's lines mean, from 1; 0 for a mode without such lines.
int DungeonOfSpeech(eStageType type);

}  // namespace game
