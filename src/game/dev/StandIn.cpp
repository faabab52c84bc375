#include "game/dev/StandIn.h"

#include "engine/base/Errors.h"
#include "engine/dev/Commands.h"
#include "engine/object/Scene.h"
#include "engine/time/Time.h"
#include "engine/ui/input/Reach.h"
#include "engine/ui/widgets/InputField.h"
#include "game/GameState.h"

namespace game {

namespace {

constexpr double SecondsBetweenActs = 0.5;
constexpr double MostSecondsToEnter = 60;

bool Tap(std::string_view name) {
    GameObject* widget = Reach::Find(name);
    return widget && Reach::Tap(*widget);
}

bool SignUp() {
    if (const GameObject* field = Reach::Find("inputName")) {
        field->GetComponent<InputField>()->Value = "Sleepyhead";
        return Tap("btnName");
    }
    return Tap("btnGuestYes") || Tap("btnGuest") || Tap("btnStart");
}

Routine Start(Commands::Words) { co_await StandIn::EnterGame(); }

Routine PlayFor(Commands::Words words) {
    co_await StandIn::EnterGame();
    co_await StandIn::Play(Commands::ToSeconds(words[0]));
}

const bool areKnown = Commands::Add("start", "signs in and enters the field", &Start) &&
                      Commands::Add("play TIME", "lets the stand-in play", &PlayFor);

}  // namespace

Routine StandIn::Play(double seconds) {
    for (const double end = Time::RealNow() + seconds; Time::RealNow() < end;) {
        co_await RealSeconds(SecondsBetweenActs);
        if (Scene::Name() != "Game") SignUp();
    }
}

Routine StandIn::EnterGame() {
    const double end = Time::RealNow() + MostSecondsToEnter;
    while (!gameState.IsOfflineInit) {
        if (Time::RealNow() > end)
            throw DataError("the game did not get beyond the scene " + Scene::Name());
        co_await RealSeconds(SecondsBetweenActs);
        if (Scene::Name() != "Game") SignUp();
    }
}

}  // namespace game
