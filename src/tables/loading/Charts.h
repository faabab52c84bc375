#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine {
class JsonValue;
}

namespace game {

// One table to load: a chart is a table as the service keeps it.
struct ChartCard {
    std::string chartName;  // of the table
    int selectedChartFileId = 0;

    std::string Key() const;  // in the device's cache: "Option2231"
    bool operator==(const ChartCard&) const = default;
};

// One card a table from the service's list. A chart is called "0_Stage" if it serves every version
// of the app and "1.04_Stage" if it serves one; the second kind wins.
std::vector<ChartCard> ChooseCharts(const engine::JsonValue& rows, std::string_view appVersion);

// Seed files, "0_Quest_41", are entries of the cache that ship with the app. Each version of the
// app copies them once.
void LoadLocalSpec(const std::string& seedFolder);

}  // namespace game
