#pragma once

#include <set>
#include <string>
#include <vector>

#include "game/dev/Showcase.h"
#include "game/dev/gallery/Pile.h"
#include "game/dev/gallery/Sight.h"

namespace game {

// Opens states of screens and gathers what is wrong with them. Its methods are scripts.
class Inspection {
public:
    // In the present language and shape, into a picture.
    void Photograph(const Showcase::State& state, const std::string& file);
    // In all languages and three shapes. Then it taps each button, and looks whether that has shown
    // something, on top of all else; and lets come what may come unasked.
    void Inspect(const Showcase::State& state);
    // The popups that have a template but none of these states.
    void FindUnshownPopups(const std::vector<Showcase::State>& states, const std::string& prefixes);

    // "STATE [language, shape or tap] WIDGET: problem". What several states share is told once.
    std::vector<std::string> Faults;
    std::set<std::string> Popups;  // that were shown

private:
    // A button by the names above it, and its number among those that have the same.
    using Address = std::pair<std::string, int>;

    void Watch(const std::function<void()>& script);
    void Fail(const std::string& problem);
    std::vector<Address> Open(double secondsBefore = 0);  // answers its buttons
    void Look();
    void LookInAllShapes();
    void TapEach(const std::vector<Address>& buttons);
    void Tap(engine::GameObject& button);
    bool ShowsAnswer(engine::GameObject& button);  // to a tap
    void SeeWhatMoves();
    void LetUnaskedCome();
    void LookAtNew(const Pile& before);

    Showcase::State _state;
    std::string _doing;
    std::set<std::string> _told;
    Sight::Places _moving;  // also when nobody taps
};

}  // namespace game
