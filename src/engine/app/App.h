#pragma once

#include <span>
#include <string>

#include "engine/app/Options.h"
#include "engine/data/JsonValue.h"

namespace engine {

// What the running program asks of the game.
class Game {
public:
    virtual std::string Title() const = 0;
    // The player's folder, the preferences and the templates are there. Asks for the first scene.
    virtual void Start(const Options& options) = 0;
    virtual void Stop() = 0;  // after the last scene is gone

    // The `Script` that the options ask for: states of screens, days, or a stand-in who plays until
    // the application quits. To the report of the last the game adds how it went.
    virtual void Work(const Options& options) = 0;
    virtual void Report(JsonValue& report) = 0;

protected:
    ~Game() = default;
};

// The whole program, from its command line to its exit code.
int RunApp(std::span<const char* const> words, Game& game);

}  // namespace engine
