#pragma once

#include "game/runs/TimedRun.h"
#include "shell/ePopup.h"

namespace game {

// The way from the end of a match, in either arena, to the next match or back to the lobby.
class ArenaGauge : public TimedRun {
public:
    DESCRIBE(ArenaGauge, TimedRun);

protected:
    using Step = std::function<void()>;

    // `open` settles the match and opens the popup, which runs the step when it closes. Whatever
    // goes wrong in it, the player gets out.
    void ShowResult(ePopup popup, const std::function<void(Step)>& open);

    virtual bool WantsNextMatch() const { return false; }
    virtual void EnterNextMatch(std::function<void(bool)> onResult) { onResult(false); }
    virtual void OpenLobby() {}

private:
    void OnHeroDeath() final {}
    Routine GoOn();

    bool _isGoingOn = false;
};

}  // namespace game
