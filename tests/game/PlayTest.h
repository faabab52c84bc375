#pragma once

#include <functional>

#include "GameTest.h"
#include "game/KxGame.h"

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

    // Clicks the button of this name, or that calls this handler, which must be shown.
    static void Tap(std::string_view name);
};

}  // namespace game
