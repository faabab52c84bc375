/*
 * Holds the rows of the table "Option" and answers lookups of one setting by its key, of a
 * numbered family or of the whole table. The table is declared with two checks and a step that
 * copies ranking ids from `desc2` into the shared `RANK_KEY`. Lookups by key go through one index
 * over the key column. A single list of needed rows serves the check, the copying and the test for
 * completeness alike.
 */
#include "tables/OptionSpecData.h"

#include "core/Constants.h"
#include "engine/base/Errors.h"
#include "engine/base/Text.h"
#include "engine/data/Table.h"
#include "tables/UniqueRows.h"

namespace game {

namespace {

using Options = std::vector<OptionSpecData>;

constexpr const char* Groups[] = {"KR", "CN", "JP", "US", "SA", "RU"};

// A row that the game cannot do without, and the ranking whose id it holds, if any.
struct NeededOption {
    std::string Key;
    std::string Ranking;
};

// Built on first use: four prefixes for each of six groups give 24 ranking rows, then come the
// five warm-up rows. `TakeRankingIds` relies on the rankings standing first.
const std::vector<NeededOption>& NeededOptions() {
    static const std::vector<NeededOption> all = [] {
        const NeededOption rankings[] = {{"KEY_RANK_PVP_", "RANK_PVP_"},
                                         {"RANK_GUILD_DUNGEON_", "RANK_GUILD_DUNGEON_"},
                                         {"KEY_RANK_PVP_PET_", "RANK_PVP_PET_"},
                                         {"KEY_RANK_TRANS_", "KEY_RANK_TRANS_"}};
        std::vector<NeededOption> options;
        for (const NeededOption& prefix : rankings) {
            for (const char* group : Groups) {
                options.push_back({prefix.Key + group, prefix.Ranking + group});
            }
        }
        for (int n = 1; n <= KxSpecData::WarmingUpCount; ++n) {
            options.push_back({std::string(KxSpecData::WarmingUpPrefix) + ToText(n), ""});
        }
        return options;
    }();
    return all;
}

void DemandUniqueKeys(Options& rows) {
    RequireUnique(rows, &OptionSpecData::data_type, "data_type");
}

void DemandNeededOptions(const Options& rows) {
    for (const NeededOption& needed : NeededOptions()) {
        if (std::ranges::find(rows, needed.Key, &OptionSpecData::data_type) == rows.end()) {
            throw DataError("the row '" + needed.Key + "' is missing");
        }
    }
}

// Declared ahead because the table takes its address, while its body needs `keys`, which is made
// from the table.
void TakeRankingIds();

const Table<OptionSpecData> table("Option", &DemandUniqueKeys, &TakeRankingIds,
                                  &DemandNeededOptions);
const RowsBy keys(table, &OptionSpecData::data_type);

// The ranking of the crystal dungeon needs a row only where the service has another id for it.
void TakeCrystalRankingIds() {
    // Each group is copied into a std::string, so that + can join it to the literals.
    for (const std::string group : Groups) {
        const OptionSpecData* option = keys.First("KEY_RANK_CRYSTAL_" + group);
        // Without a row, the id for KR becomes "rank-crystal-kr".
        Utils::Shared().RANK_KEY["RANK_" + group] =
            option ? option->desc2 : "rank-crystal-" + ToLower(group);
    }
}

void TakeRankingIds() {
    TakeCrystalRankingIds();
    for (const NeededOption& needed : NeededOptions()) {
        const OptionSpecData* option = keys.First(needed.Key);
        // Only warm-up rows have an empty ranking and they come last, so the first of them ends
        // the loop.
        if (!option || needed.Ranking.empty()) return;
        Utils::Shared().RANK_KEY[needed.Ranking] = option->desc2;
    }
}

}  // namespace

const OptionSpecData* KxSpecData::GetOption(std::string_view key) { return keys.First(key); }

double KxSpecData::GetOptionValue(std::string_view key, double absent) {
    const OptionSpecData* option = GetOption(key);
    return option ? option->value_0 : absent;
}

int KxSpecData::GetOptionInt(std::string_view key, int absent) {
    return Truncate<int>(GetOptionValue(key, absent));
}

const std::vector<OptionSpecData>& KxSpecData::GetOptions() { return table.All(); }

RowList<OptionSpecData> KxSpecData::GetOptionFamily(std::string_view prefix, int first) {
    RowList<OptionSpecData> family;
    // With the rows 1, 2 and 4 the family is 1 and 2, since the lookup of 3 gives null and ends
    // the loop.
    for (int n = first; const auto* option = GetOption(std::string(prefix) + ToText(n)); ++n) {
        family.push_back(option);
    }
    return family;
}

bool KxSpecData::AreOptionsComplete() {
    const auto isThere = [](const NeededOption& needed) { return GetOption(needed.Key); };
    return table.IsWhole() && std::ranges::all_of(NeededOptions(), isThere);
}

}  // namespace game
