#pragma once

#include <functional>

#include "GameTest.h"
#include "engine/base/Token.h"
#include "game/KxGame.h"
#include "game/dev/Finger.h"

namespace game {

class Entity;

// The real scene "Game" with a new player who is signed in. Nobody taps, and Nodkin keeps quiet.
class PlayTest : public GameTest {
protected:
    PlayTest();

    // Runs until the hero has made his entrance on the stage. Change the player or the options
    // before it. A second call starts the scene anew with the same record.
    static void StartGame();

    // False when the condition has not held within the seconds.
    static bool RunUntil(const std::function<bool()>& isDone, double mostSeconds = 60);
    static void AwaitMode(eStageType type);  // until it runs and the field moves

    static Entity& Hero();
    static GameObject& Hud();

    // As by a blow of the hero, with all that follows from it.
    static void Kill(Entity& actor);
    static void KillMonsters(int count);  // waits for them, if it must

    // As a finger would, on a widget that is in reach now and has this name, as for `tap`. No frame
    // follows. `Finger` has the verbs that wait and find their own way.
    static void Tap(std::string_view name);
    static void Hold(std::string_view name, double seconds);

    // Ends the game as a phone may, without another save, and starts it from what was saved.
    static void Restart(double secondsAway = 0);
    static void EndGame();

private:
    Token _scriptFrames;
};

}  // namespace game
