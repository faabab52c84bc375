#pragma once

#include "EngineTest.h"
#include "core/Constants.h"
#include "tables/Localized.h"
#include "tables/OptionSpecData.h"

namespace game {

// Begins with empty tables, in English.
class TablesTest : public EngineTest {
protected:
    TablesTest() {
        Utils::Shared() = {};
        KxSpecData::SetLanguage(eLanguage::en);
    }
    ~TablesTest() override { KxSpecData::SetLanguage(eLanguage::en); }

    // Each line is a key, up to four values and a text. The rows without which no list is made of
    // the options are added, but for the one called `without`.
    static void LoadOptions(std::vector<Lines> lines, const std::string& without = "") {
        for (const std::string ranking :
             {"KEY_RANK_PVP_", "RANK_GUILD_DUNGEON_", "KEY_RANK_PVP_PET_", "KEY_RANK_TRANS_"}) {
            for (const char* group : {"KR", "CN", "JP", "US", "SA", "RU"}) {
                lines.push_back({ranking + group, "", "", "", "", "id of " + ranking + group});
            }
        }
        for (int n = 1; n <= KxSpecData::WarmingUpCount; ++n) {
            const std::string key = std::string(KxSpecData::WarmingUpPrefix) + std::to_string(n);
            const auto isIt = [&](const Lines& line) { return line[0] == key; };
            if (std::ranges::none_of(lines, isIt)) lines.push_back({key});
        }
        std::erase_if(lines, [&](const Lines& line) { return line[0] == without; });
        lines.insert(lines.begin(),
                     {"data_type", "value_0", "value_1", "value_2", "value_3", "desc2"});
        for (Lines& line : lines) line.resize(lines[0].size());
        LoadTable<OptionSpecData>("Option", lines);
    }

    // Each line is a key and its English text.
    static void LoadTexts(std::vector<Lines> lines) {
        lines.insert(lines.begin(), {"key", "en"});
        LoadTable<LocalizedSpecData>("Localized", lines);
    }

    // The number of a row that a look-up has found, or 0.
    template <class Row>
    static int NumberOf(const Row* row) {
        return row ? row->rNo : 0;
    }
    template <class Row>
    static std::vector<int> NumbersOf(const RowList<Row>& rows) {
        std::vector<int> numbers;
        for (const Row* row : rows) numbers.push_back(row->rNo);
        return numbers;
    }
};

}  // namespace game
