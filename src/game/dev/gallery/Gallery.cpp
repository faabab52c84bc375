#include "game/dev/gallery/Gallery.h"

#include <cstdio>
#include <filesystem>

#include "engine/data/JsonValue.h"
#include "engine/device/Application.h"
#include "game/dev/gallery/Inspection.h"

namespace game {

static const bool isSlowestMeasured = Showcase::Measure("slowest_state_ms", "Popup,Root");

void Gallery::Run(const Options& options) {
    Application::IsHeadless = false;  // what only shows something must not rest
    if (!options.Gallery.empty()) std::filesystem::create_directories(options.Gallery);
    const std::vector<Showcase::State> states = Showcase::Select(options.Only);

    Inspection inspection;
    if (options.Share == 0) inspection.FindUnshownPopups(states, options.Only);
    if (states.empty()) inspection.Faults.push_back("no state begins with " + options.Only);
    int count = 0;
    for (std::size_t i = options.Share; i < states.size(); i += options.Shares, ++count) {
        const Showcase::State& state = states[i];
        if (i > 0 && state.Name == states[i - 1].Name) {
            inspection.Faults.push_back("two states are called " + state.Name);
        }
        if (options.Inspect) inspection.Inspect(state);
        if (options.Gallery.empty()) continue;
        inspection.Photograph(state,
                              options.Gallery + "/" + ReplaceAll(state.Name, "/", "-") + ".png");
    }

    for (const std::string& fault : inspection.Faults) std::puts(fault.c_str());
    const int faults = static_cast<int>(inspection.Faults.size());
    const JsonValue sum = JsonValue::Object({{"states", count},
                                             {"popups", static_cast<int>(inspection.Popups.size())},
                                             {"faults", faults}});
    std::puts(sum.ToJson().c_str());
    if (faults > 0) ReportError("the screens have faults");
}

}  // namespace game
