// What gives plain lines of stats: dice, essences, sets and titles.

#include <map>
#include <set>

#include "core/KxEventHandler.h"
#include "game/dev/worth/Purchase.h"
#include "playerdata/KxUserData.h"
#include "playerdata/collection/CollectionUserData.h"
#include "playerdata/growth/EquipmentUserData.h"
#include "playerdata/growth/WingUserData.h"
#include "playerdata/pets/PetUserData.h"
#include "playerdata/progress/TitleUserData.h"
#include "tables/collection/CollectionTables.h"
#include "tables/collection/EssenceTables.h"
#include "tables/collection/PetTables.h"
#include "tables/collection/TitleTable.h"
#include "tables/hero/EquipmentTables.h"

namespace game {
namespace {

// The best that the dice of a group can roll.
void AddDice(std::vector<Purchase>& lines, const std::string& name, int group) {
    // Options of one stat are folded into one line with the highest maximum: maxima of 5 and 8
    // leave a line of 8. An entry starts at 0, and a group without options adds nothing.
    std::map<std::string, double> best;
    for (const DiceOptionSpecData* option : KxSpecData::GetDiceOptions(group))
        best[option->stat] = std::max<double>(best[option->stat], option->stat_max);
    for (const auto& [stat, value] : best)
        lines.push_back(Purchases::StatLine(name + "/" + stat, stat, value));
}

std::vector<Purchase> ListGearDice() {
    std::vector<Purchase> lines;
    for (const eEquipmentType type : Purchases::AllOf<eEquipmentType>()) {
        // Slots that are empty and items without dice slots give no lines. The slot's name goes in
        // front of each stat, so two worn items that share a dice group still get separate names.
        const int id = KxUserData::Mine().GetEquippedID(type);
        const EquipmentSpecData* row = id ? KxSpecData::GetEquipment(id) : nullptr;
        if (row && row->dice_slot_count > 0)
            AddDice(lines, std::string(ToName(type)), row->dice_option_id);
    }
    return lines;
}

std::vector<Purchase> ListPetDice() {
    std::vector<Purchase> lines;
    // Pets can share a dice group, and its lines would then come twice. With groups 3, 3 and 5,
    // only the first and the third pet add lines, each group under the grade of the pet that
    // brought it.
    std::set<int> groups;
    for (const int id : KxUserData::Mine().Pets().GetPetEquipData()._petIds) {
        const PetSpecData* row = id ? KxSpecData::GetPet(id) : nullptr;
        if (row && groups.insert(row->dice_option_id).second)
            AddDice(lines, std::string(ToName(row->grade)), row->dice_option_id);
    }
    return lines;
}

std::vector<Purchase> ListPetTeams() {
    std::vector<Purchase> teams;
    for (const eElemental element : Purchases::AllOf<eElemental>()) {
        // The element's present grade picks the rows, so teams of other grades are not listed.
        const PetSynergyData worn = KxUserData::Mine().Pets().GetSynergyData(element);
        for (const PetSynergySpecData* row : KxSpecData::GetPetSynergy(element, worn.Grade)) {
            if (row->synergy_type != ePetSynergy::stat) continue;
            teams.push_back(
                Purchases::StatLine(std::string(ToName(element)) + "/" + ToText(row->need_cnt),
                                    row->synergy_sub_type, row->synergy_value1));
            // One pet of the element is enough to put its lines on sale, whatever number the row
            // needs. That number only goes into the name.
            teams.back().IsOnSale = worn.Count > 0;
        }
    }
    return teams;
}

// Of the grades that he has set into his wings.
std::vector<Purchase> ListEssences() {
    // Keyed by name, so an essence set into several wings is listed once. The first value entered
    // under a name stays, and the list comes out in the order of the names.
    std::map<std::string, Purchase> lines;
    const auto add = [&](const std::string& name, const std::string& stat, double value) {
        lines.try_emplace(name + "/" + stat, Purchases::StatLine(name + "/" + stat, stat, value));
    };
    for (const WingUserData& wing : KxUserData::Mine().Wing()._wingList) {
        for (const EssenceUserData& essence : wing._essenceList) {
            const WingEssenceSpecData* row = essence.GetWingEssenceSpecData();
            if (!row) continue;
            // An essence gives its basic stat and then the last step of each dice option. Steps
            // count from 0, so an option with 5 steps is asked for step 4.
            add(row->essence_type, row->basic_option_type, row->basic_option_value);
            for (const WingEssenceDiceOptionSpecData* option :
                 KxSpecData::GetWingEssenceDiceOptions(row->grade, row->dice_option_id, 0))
                add(row->essence_type, option->stat, option->GetValue(option->unit_step - 1));
        }
    }
    std::vector<Purchase> all;
    // The lines are moved out, which leaves the map with emptied values that are not read again.
    for (auto& [name, line] : lines) all.push_back(std::move(line));
    return all;
}

std::vector<Purchase> ListCollections() {
    std::vector<Purchase> sets;
    for (const CollectionSpecData* set : KxSpecData::GetCollection("all")) {
        const auto& steps = KxSpecData::GetCollectionStats(set->rNo);
        const int level = KxUserData::GetCollectionLevel(set->rNo);
        // Has to come before the index below, since the size minus 1 would wrap round to a huge
        // number for an empty list.
        if (steps.empty()) continue;
        // The level doubles as the index of the next step. With 5 steps, level 2 takes steps[2],
        // the third one, and level 5 is held at steps[4], the last.
        const CollectionStatsSpecData& next =
            *steps[std::min<std::size_t>(level, steps.size() - 1)];
        sets.push_back(Purchases::StatLine(set->collection_type + "/" + ToText(set->rNo),
                                           next.stat_type, next.stat_value));
        sets.back().Level = level;
        // A set that is not yet begun or already complete is listed but not on sale. With 5 steps,
        // only levels 1 to 4 are.
        sets.back().IsOnSale = level > 0 && level < std::ssize(steps);
    }
    return sets;
}

std::vector<Purchase> ListTitles() {
    std::vector<Purchase> titles;
    for (const TitleSpecData& row : KxSpecData::GetTitleAll()) {
        // Titles without a stat have nothing to measure.
        if (row.stat_type.empty()) continue;
        titles.push_back(Purchases::StatLine(row.title_key, row.stat_type, row.stat_value));
        // For a title the level only tells whether he has it.
        titles.back().Level = row.IsHaveTitle();
        titles.back().IsOnSale = row.IsObtainable();
    }
    return titles;
}

// Only the addresses of the functions are passed on here, so what he wears is read when a list is
// asked for.
const bool areLinesSold =
    Purchases::Add("gear-dice", &ListGearDice) && Purchases::Add("pet-dice", &ListPetDice) &&
    Purchases::Add("pet-team", &ListPetTeams) && Purchases::Add("essence", &ListEssences) &&
    Purchases::Add("collection", &ListCollections) && Purchases::Add("title", &ListTitles);

}  // namespace
}  // namespace game
