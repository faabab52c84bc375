/*
 * Plays the game in place of a person: it gets past the title, then goes through the list of
 * errands and rests each one after its run. Play and Visit both lean on RunNextErrand, which takes
 * the first errand that is rested and worthwhile and hands it to Run. Around each errand the
 * screen is read for faulty texts, and afterwards the hero's stats are checked for stale sources.
 * What goes wrong in an errand is reported rather than thrown on, so one failure does not end the
 * play.
 */
#include "game/dev/StandIn.h"

#include "battle/KxEntity.h"
#include "battle/hero/HeroEntity.h"
#include "engine/dev/Script.h"
#include "engine/object/Scene.h"
#include "engine/time/Time.h"
#include "engine/ui/input/Reach.h"
#include "engine/ui/tools/ShownFaults.h"
#include "engine/ui/widgets/InputField.h"
#include "game/GameState.h"

namespace game {

namespace {

constexpr double SecondsBetweenGlances = 2;
constexpr double SecondsBetweenTitleTaps = 0.5;
constexpr double MostSecondsToEnter = 60;
constexpr double MostSecondsOfErrands = 3600;  // in a visit, or in one of them

bool TapOnTitle(std::string_view name) {
    GameObject* widget = Reach::Find(name);
    return widget && Reach::Tap(*widget);
}

// An account that he has left keeps its name, so he may have to try others.
bool SignUpOnTitle(int& namesTried) {
    if (const GameObject* field = Reach::Find("inputName")) {
        field->GetComponent<InputField>()->Value =
            namesTried == 0 ? "Sleepyhead" : Format("Sleepyhead{0}", namesTried);
        ++namesTried;
        return TapOnTitle("btnName");
    }
    // The chain stops at the first tap that succeeds, so a call makes one tap at most. Retrying
    // and closing the exit popup come before the buttons that move the sign-in forward.
    return TapOnTitle("btnRetry") || TapOnTitle("hide:@_goExitPopup") ||
           TapOnTitle("btnGuestYes") || TapOnTitle("btnGuest") || TapOnTitle("btnStart");
}

// An errand without a condition counts as due, and one without a screen needs nothing unlocked.
bool IsWorthIt(const Errand& errand) {
    return (!errand.IsDue || errand.IsDue()) &&
           (errand.Screen == ePopup::None || Finger::CanGo(errand.Screen));
}

Routine StartOnTitle(Commands::Words) { return StandIn::EnterGame(); }

void PlayFor(const Commands::Words& words) { StandIn().Play(Commands::ToSeconds(words[0])); }

void RunErrand(const Commands::Words& words) {
    const auto errand = std::ranges::find(Errands::All(), words[0], &Errand::Name);
    if (errand == Errands::All().end()) throw DataError("no errand is called " + words[0]);
    // Comes before the question whether the errand is worth it, since that needs a game that has
    // been entered.
    StandIn::ReturnToField();
    if (!IsWorthIt(*errand)) throw DataError(words[0] + " is not due, or its screen is locked");
    StandIn().Run(*errand);
}

const bool areStandInCommandsKnown =
    Commands::Add("start", "signs in and enters the field", &StartOnTitle) &&
    Commands::Add("play TIME", "lets the stand-in play", &Script::Command<&PlayFor>) &&
    Commands::Add("errand NAME", "lets him run one errand", &Script::Command<&RunErrand>);

}  // namespace

Routine StandIn::EnterGame() {
    const double end = Time::RealNow() + MostSecondsToEnter;
    int namesTried = 0;
    while (!gameState.IsOfflineInit) {
        if (Time::RealNow() > end)
            throw DataError("the game did not get beyond the scene " + Scene::Name());
        // The pause comes before the look at the scene, so the taps stay half a second apart and
        // the page can answer each one. After 60 seconds the loop gives up with the scene's name.
        co_await RealSeconds(SecondsBetweenTitleTaps);
        if (Scene::Name() != "Game") SignUpOnTitle(namesTried);
    }
}

void StandIn::ReturnToField() {
    if (!gameState.HasDriver) Script::Await(EnterGame());
    Finger::BackToField();
}

void StandIn::CompareStats() {
    HeroEntity* hero = KxEntity::GetHeroEntity();
    if (!hero) return;
    for (const std::string& fault : hero->_heroStats.FindStale())
        ReportError("a source of stats was left behind: " + fault);
}

void StandIn::Play(double seconds) {
    Script::Await(EnterGame());
    for (const double end = Time::RealNow() + seconds; Time::RealNow() < end;) {
        // The time is only looked at between errands, so one begun shortly before the end is still
        // finished.
        if (!RunNextErrand()) Finger::Wait(SecondsBetweenGlances);
    }
}

void StandIn::Visit(double seconds) {
    Script::Await(EnterGame());
    // Forgets all rests, so a visit starts with every errand open again.
    _restsUntil.clear();
    const double end = Time::RealNow() + MostSecondsOfErrands;
    // Ends when nothing is left to do. The time limit is needed because an errand with a short
    // rest can come due again while others run.
    while (Time::RealNow() < end && RunNextErrand()) {
    }
    CallErrandsDone();
    Play(seconds);
}

bool StandIn::RunNextErrand() {
    // Has to come before the return to the field, which leaves the popup and its texts behind.
    if (Finger::TopPopup() != ePopup::None) ReadScreen();
    ReturnToField();
    for (const Errand& errand : Errands::All()) {
        // An errand that has not run yet gets 0 from the map and so is rested. The search starts
        // at the front each time, which gives earlier errands precedence.
        if (Time::RealNow() < _restsUntil[errand.Name] || !IsWorthIt(errand)) continue;
        Run(errand);
        return true;
    }
    return false;
}

void StandIn::Note(std::string errand) {
    // Called while _doing still holds the old errand, so a listener can finish its account of that
    // one.
    CallDoingChanges();
    _doing = std::move(errand);
}

void StandIn::Run(const Errand& errand) {
    const double start = Time::RealNow();
    Note(errand.Name);
    // Clears the note however Run is left, after a failure as well.
    const Token isOver([] { Note(""); });
    try {
        const Token limit = Script::Limit(MostSecondsOfErrands);
        if (errand.Screen == ePopup::None || Finger::Go(errand.Screen)) {
            ReadScreen();
            if (errand.Do) errand.Do();
            ReadScreen();
            ReturnToField();
            // Reached only when the screen opened and the errand ran through, so failed ones add
            // no time.
            SecondsOfErrands[errand.Name] += Time::RealNow() - start;
        }
    } catch (const std::exception& error) {
        ReportError("the errand " + errand.Name + " failed: " + error.what());
    }
    // Outside the try, because a failed errand can leave a popup open. After a success the field
    // is already there.
    ReturnToField();
    CompareStats();
    // At least 2 seconds even for a Rest of 0. Otherwise an errand near the front that stays due,
    // or fails each time, would be picked again at once and keep the later ones from their turn.
    _restsUntil[errand.Name] = Time::RealNow() + std::max(errand.Rest, SecondsBetweenGlances);
}

void StandIn::ReadScreen() {
    for (const std::string& fault : ShownFaults::InWords()) {
        if (_badTexts.insert(fault).second) ReportError(fault);
    }
}

}  // namespace game
