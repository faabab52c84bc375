/*
 * Picks random items from the summon tables. Draw chooses a grade by the weights of the level, for
 * equipment also a star by weight, and then one of the matching items. CanDraw goes through the
 * same tables with the same helpers and must have returned true first, because Draw indexes and
 * unwraps without checks. Nothing is stored here between calls.
 */
#include "collection/summon/Summon.h"
#include "core/rewards/Rewards.h"
#include "engine/base/Random.h"
#include "tables/OptionSpecData.h"
#include "tables/collection/CardTables.h"
#include "tables/collection/PetTables.h"
#include "tables/collection/SummonTables.h"
#include "tables/hero/EquipmentTables.h"
#include "tables/hero/SkillTables.h"

namespace game::SummonDraws {

namespace {

// The member pointer says which column is the id, so tables with differently named ids can share
// this.
template <class Row>
std::vector<int> IdsOf(const RowList<Row>& rows, int Row::*id) {
    std::vector<int> ids;
    for (const Row* row : rows) ids.push_back(row->*id);
    return ids;
}

// At the altar the "grade" names a material, whose kind serves as its id.
std::vector<int> Candidates(eSummonType type, const std::string& grade, int star) {
    // The star matters for equipment alone. An unknown grade gives an empty list, which CanDraw
    // takes as a gap in the tables if the row has weight.
    switch (type) {
        case eSummonType::equipment:
            return IdsOf(KxSpecData::GetEquipments(grade, star), &EquipmentSpecData::rNo);
        case eSummonType::skill:
            return IdsOf(KxSpecData::GetSkills(grade), &SkillSpecData::rNo);
        case eSummonType::card:
            return IdsOf(KxSpecData::GetCards(grade), &CardSpecData::rNo);
        case eSummonType::pet_char:
            if (const std::optional<int> known = NamesOf<eGrade>().Find(grade)) {
                return IdsOf(KxSpecData::GetPets(eGrade{*known}), &PetSpecData::pet_id);
            }
            break;
        case eSummonType::altar:
            if (const auto kind = NamesOf<eItemType>().Find(grade, false)) return {*kind};
    }
    return {};
}

// The altar passes over rows that name no material.
int WeightOf(eSummonType type, const SummonPercentSpecData& row) {
    const bool isVoid = type == eSummonType::altar && Candidates(type, row.grade, 1).empty();
    // A negative percent counts as 0, so the row is never drawn.
    return isVoid ? 0 : std::max(row.percent, 0);
}

}  // namespace

std::array<int, Stars> StarWeights() {
    std::array<int, Stars> weights{};
    for (int star = 1; star <= Stars; ++star) {
        // Star 1 is stored at index 0, and negative options count as 0.
        weights[star - 1] =
            std::max(KxSpecData::GetOptionInt(Format("summon_equipment_star_0{0}_prob", star)), 0);
    }
    return weights;
}

bool CanDraw(eSummonType type, int level) {
    std::array<int, Stars> stars{};
    if (type == eSummonType::equipment) stars = StarWeights();
    // Kinds without stars are checked for star 1 alone, the value that Draw passes for them.
    if (stars == std::array<int, Stars>{}) stars[0] = 1;
    bool hasWeight = false;
    for (const SummonPercentSpecData* row : KxSpecData::GetSummonPercent(level, type)) {
        if (WeightOf(type, *row) == 0) continue;
        hasWeight = true;
        for (int star = 1; star <= Stars; ++star) {
            // Only combinations that can come up need an item: with star weights 70, 30, 0, 0,
            // each weighted grade needs equipment of stars 1 and 2, but not of 3 or 4.
            if (stars[star - 1] > 0 && Candidates(type, row->grade, star).empty()) return false;
        }
    }
    // False for a level without rows or with no weight in them.
    return hasWeight;
}

RewardData Draw(eSummonType type, int level) {
    const RowList<SummonPercentSpecData>& rows = KxSpecData::GetSummonPercent(level, type);
    std::vector<int> weights;
    // Rows that cannot be drawn stay in the list with weight 0, so that the index drawn below
    // still fits rows.
    for (const SummonPercentSpecData* row : rows) weights.push_back(WeightOf(type, *row));
    const std::string& grade = rows[Utils::GetRandomIdx(weights)]->grade;
    // The drawn index starts at 0, the stars at 1.
    const int star = type == eSummonType::equipment ? 1 + Utils::GetRandomIdx(StarWeights()) : 1;
    const std::vector<int> ids = Candidates(type, grade, star);
    return ItemOf(type, ids[Random::Range(0, static_cast<int>(ids.size()))]).value();
}

// A card's record is left out, since asking for one makes it.
std::optional<RewardData> ItemOf(eSummonType type, int id) {
    RewardData item;
    item._id = id;
    item._cnt = 1;
    bool exists = true;
    switch (type) {
        case eSummonType::equipment:
            item._eItemType = eItemType::equipment;
            // Stores the row and tests it for null in one step.
            exists = (item._eqSpecData = KxSpecData::GetEquipment(id));
            break;
        case eSummonType::skill:
            item._eItemType = eItemType::skill;
            exists = (item._skillSpecData = KxSpecData::GetSkill(id));
            break;
        case eSummonType::card:
            item._eItemType = eItemType::card;
            exists = KxSpecData::GetCard(id);
            break;
        case eSummonType::pet_char:
            item._eItemType = eItemType::pet_char;
            item._itemType = Utils::GetPetCharItemTypeToString(id);
            exists = KxSpecData::GetPet(id);
            break;
        case eSummonType::altar:
            // Turns the id from Candidates back into the material's kind; no table is asked, so it
            // counts as existing.
            item._eItemType = eItemType{id};
            item._itemType = ToName(item._eItemType);
    }
    // Unknown ids give no item, which is how FirstItems notices a bad entry in its list.
    return exists ? std::optional(item) : std::nullopt;
}

}  // namespace game::SummonDraws
