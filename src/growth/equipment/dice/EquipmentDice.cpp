/*
 * Rolls random bonus options onto the lines of one piece of equipment. Roll goes through the
 * unlocked lines, asks Candidates what each may become, draws one by weight and writes it into the
 * player's record, from which Lines builds the display. For automatic rolling, OptionsToWishFor
 * lists what can be asked for and IsWished compares a rolled line with Wishes. A notification rule
 * at the end marks worn pieces that still have a blank line.
 */
#include "growth/equipment/dice/EquipmentDice.h"

#include "engine/base/Random.h"
#include "growth/equipment/EquipmentRules.h"
#include "shell/Screen.h"

namespace game {

// A unit of 0 counts as 1, which keeps StepOf from dividing by zero.
static float UnitOf(const DiceOptionSpecData& option) {
    return option.stat_unit != 0 ? option.stat_unit : 1;
}

// Rounds to the nearest step, since float division can land just below a whole number. With a
// least value of 2 and a unit of 0.5, a value of 3.5 is step 3. Values below the least one give
// step 0.
static int StepOf(const DiceOptionSpecData& option, float value) {
    return std::max(0,
                    static_cast<int>(std::nearbyint((value - option.stat_min) / UnitOf(option))));
}

int TopStepOf(const DiceOptionSpecData& option) { return StepOf(option, option.stat_max); }

// The cap matters when the range is no whole number of units. With least 2, unit 3 and most 10,
// the top step is 8 / 3 rounded to 3, and 2 + 9 = 11 is cut to 10.
float ValueAtStep(const DiceOptionSpecData& option, int step) {
    return std::min(option.stat_min + UnitOf(option) * static_cast<float>(step), option.stat_max);
}

static const DiceOptionSpecData& DrawByWeight(const RowList<DiceOptionSpecData>& options) {
    float total = 0;
    for (const DiceOptionSpecData* option : options) total += option->prob;
    const float drawn = Random::Range(0.0F, total);
    float sum = 0;
    for (const DiceOptionSpecData* option : options) {
        if ((sum += option->prob) >= drawn) return *option;
    }
    return *options.front();
}

// Null for a blank line, so callers have to test the result.
static const DiceOptionSpecData* OptionOf(const DiceStatsUserData& line) {
    return line._id != 0 ? KxSpecData::GetDiceOption(line._id) : nullptr;
}

EquipmentDice::EquipmentDice(const EquipmentSpecData& row)
    : DiceSource({eGrade::a, eGrade::s, eGrade::ss}, 2, "DICE_STOP_GRADE"), _row(row) {}

// Takes the first row of each grade as its weight, which holds only while the rows of a grade
// share one prob. A missing grade gives 0 rather than being skipped, because the odds popup counts
// the places from C upwards.
std::vector<double> EquipmentDice::GradeWeights() const {
    std::vector<double> weights;
    for (const std::string_view grade : {"c", "b", "a", "s", "ss"}) {
        const auto* first = FirstRow(KxSpecData::GetDiceOptions(_row.dice_option_id),
                                     [&](auto& it) { return it.grade == grade; });
        weights.push_back(first ? first->prob : 0);
    }
    return weights;
}

EquipmentUserData& EquipmentDice::Item() const {
    return KxUserData::Mine().Equipments().GetEquipmentUserData(_row.rNo);
}

EquipmentUserData::DiceSet& EquipmentDice::Set() {
    EquipmentUserData::DiceSet& set = Item().GetDiceStat();
    if (set.empty()) set.resize(_row.dice_slot_count);
    return set;
}

std::vector<DiceLine> EquipmentDice::Lines() const {
    const EquipmentUserData::DiceSet& set = Item().GetDiceStat();
    // Lines that were never made are shown as blank ones without writing to the record; Set makes
    // them at the first change.
    std::vector<DiceLine> lines(set.empty() ? _row.dice_slot_count : set.size(),
                                {ToLocalizedString("empty_dice_stats")});
    for (std::size_t i = 0; i < set.size(); ++i) {
        if (const DiceOptionSpecData* option = OptionOf(set[i])) {
            const StatText stat = StatText::Of(option->stat, set[i]._value);
            lines[i] = {DiceStatName(option->stat, stat.Name), stat.Value, option->grade};
        }
        // Comes after the assignment above, which replaces the whole line and would wipe the lock.
        lines[i].IsLocked = set[i]._isLock == 1;
    }
    return lines;
}

std::vector<Price> EquipmentDice::Prices(int locks) const {
    // The number of locked lines is part of the key: two locks look up need_dice_count_lock_02.
    // Without such an option the price list is empty.
    const OptionSpecData* cost = KxSpecData::GetOption("need_dice_count_lock_0" + ToText(locks));
    if (!cost) return {};
    return {{eItemType::dice, cost->value_0}};
}

// The price in the button says why.
std::string_view EquipmentDice::LackKey() const { return PlayerAction::Silent; }

std::string_view EquipmentDice::Obstacle() const {
    return Item()._level == 0 || Candidates().empty() ? PlayerAction::Silent : "";
}

// A line always changes its stat, and no two share one.
RowList<DiceOptionSpecData> EquipmentDice::Candidates() const {
    const EquipmentUserData::DiceSet& set = Item().GetDiceStat();
    RowList<DiceOptionSpecData> options = KxSpecData::GetDiceOptions(_row.dice_option_id);
    // Compares with all lines, locked ones and the one about to be rolled included. Options
    // without a positive weight go too, so an empty result means that nothing can be drawn.
    std::erase_if(options, [&](const DiceOptionSpecData* option) {
        return option->prob <= 0 || std::ranges::any_of(set, [&](const DiceStatsUserData& line) {
                   return line._id == option->rNo || line._stat == option->stat;
               });
    });
    return options;
}

std::vector<int> EquipmentDice::Roll() {
    std::vector<int> fresh;
    EquipmentUserData::DiceSet& set = Set();
    for (int i = 0; i < std::ssize(set); ++i) {
        const RowList<DiceOptionSpecData> options = Candidates();
        // A line that is locked or has nothing to draw keeps its content and is left out of the
        // returned indexes.
        if (set[i]._isLock == 1 || options.empty()) continue;
        const DiceOptionSpecData& option = DrawByWeight(options);
        set[i]._id = option.rNo;
        set[i]._stat = option.stat;
        // The steps run from 0 to the top one, so a top step of 3 has four possible values.
        set[i]._value = ValueAtStep(option, Random::Range(0, TopStepOf(option) + 1));
        fresh.push_back(i);
    }
    KxNoti::Check(eNoti::EquipDiceNoti);
    return fresh;
}

RowList<DiceOptionSpecData> EquipmentDice::OptionsToWishFor() const {
    const EquipmentUserData::DiceSet& set = Item().GetDiceStat();
    RowList<DiceOptionSpecData> options = KxSpecData::GetDiceOptions(_row.dice_option_id);
    // Only the stop grade itself is listed, not better ones. A stat on a locked line is dropped
    // because Candidates would never let another line roll it.
    std::erase_if(options, [&](const DiceOptionSpecData* option) {
        return option->grade != ToName(StopGrade()) ||
               std::ranges::any_of(set, [&](const DiceStatsUserData& line) {
                   return line._isLock == 1 && line._stat == option->stat;
               });
    });
    return options;
}

// A better grade is measured against its own least value.
bool EquipmentDice::IsWished(int line) const {
    const DiceStatsUserData& rolled = Item().GetDiceStat().at(line);
    const DiceOptionSpecData* option = OptionOf(rolled);
    const auto wish = Wishes.find(rolled._stat);
    // The first two tests guard the last one, which reads through both the option and the wish. A
    // wish for step 3 accepts a stop-grade line from step 3 up, and a better grade from step 3 of
    // its own scale.
    return option && wish != Wishes.end() && StopsAt(line) &&
           StepOf(*option, rolled._value) >= wish->second;
}

static bool HasBlankLine(const EquipmentSpecData& row) {
    const auto& set = KxUserData::Mine().GetEquipmentUserData(row.rNo)->GetDiceStat();
    // Lines that were never made count as blank, but a piece without slots never does.
    return row.dice_slot_count != 0 &&
           (set.empty() || std::ranges::count(set, 0, &DiceStatsUserData::_id) > 0);
}

// Only what is worn has them.
static void CheckDiceDots(int) {
    for (const eEquipmentType type : EquipmentTypes) {
        const std::string path = Format("tab_equip/subtab_{0}/cell_dice", ToName(type));
        // The dot's path ends in the id of the worn piece, so the whole path is cleared first;
        // otherwise the dot of a piece since taken off would stay.
        KxNoti::ClearAll(path);
        const int worn = KxUserData::Mine().GetEquippedID(type);
        const EquipmentSpecData* row = KxSpecData::GetEquipment(worn);
        if (row && HasBlankLine(*row)) KxNoti::SetNoti(path + ToText(worn));
    }
}

static const bool hasEquipDiceRule = KxNoti::AddRule(eNoti::EquipDiceNoti, &CheckDiceDots);

}  // namespace game
