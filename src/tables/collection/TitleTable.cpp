/*
 * Turns title rows into display texts and answers questions about them for our own player. A row
 * supplies the condition and the effect, while the player's data supplies progress and ownership,
 * and costumes and hero stats raise the effect shown. The progress text, the rate and the test for
 * obtaining a title share one clamped progress value, so they work from the same count.
 */
#include "tables/collection/TitleTable.h"

#include "core/rules/ArenaRules.h"
#include "core/text/Extensions.h"
#include "core/text/Names.h"
#include "core/text/NumberText.h"
#include "engine/data/Table.h"
#include "playerdata/KxUserData.h"
#include "playerdata/collection/CostumeBonus.h"
#include "playerdata/progress/TitleUserData.h"
#include "stats/HeroView.h"
#include "stats/Stat.h"
#include "tables/OptionSpecData.h"
#include "tables/hero/AwakeningTables.h"

namespace game {

static const Table<TitleSpecData> table("Title");
static const RowsBy ids(table, &TitleSpecData::rNo);

std::string TitleSpecData::GetOptionToString() const {
    if (stat_type.empty()) return ToLocalizedString("no_effect");
    // The two percentages are added before they are applied: 10 from costumes and 5 from the stats
    // turn a value of 200 into 230, not 231.
    const double bonus = CostumeBonus(KxUserData::Mine(), eCostumeBonus::Titles) +
                         HeroView::GetStats().add_title_have_effect_per;
    return Stat::GetStatName(stat_type, stat_value * (1 + bonus / 100));
}

// "A" or, for the third grade beyond SSS, "SSS +3".
static std::string GradeText(const AwakeningSpecData& step) {
    std::string text = ToUpper(step.awakening_grade);
    if (const std::size_t mark = text.find('_'); mark != std::string::npos)
        text.replace(mark, 1, " +");
    return text;
}

// Damage is counted in numbers that nobody can read without a unit.
static std::string CountText(double count) {
    constexpr double Readable = 1e9;
    return count < Readable ? FormatNumber(count, "N0") : Utils::GetNumberByKMBT(count);
}

// Some conditions count in ranks that have names.
static std::string NeededText(eTitleCondiType condition, double count) {
    // The table keeps ranks in the same floating-point column as large counts, so the rank is cut
    // to a whole number before it selects a name.
    const int rank = Truncate<int>(count);
    switch (condition) {
        case eTitleCondiType::PVPTier_Pet:
            return Utils::GetPvpPetTierName(static_cast<ePvpPetTier>(rank));
        case eTitleCondiType::PVPTier:
            return Utils::GetPVPTierName(static_cast<eTier>(rank));
        case eTitleCondiType::AwakeningCrystalCount:
            // A rank without an awakening row falls through and is shown as a plain number.
            if (const auto* step = KxSpecData::GetAwakening(rank)) return GradeText(*step);
            [[fallthrough]];
        default:
            return CountText(count);
    }
}

// Only few screens show the number of a stage, so its name stands beside it.
static std::string StageNameOf(const TitleSpecData& title) {
    return title.title_condition_type == eTitleCondiType::MaxStageNum
               ? Utils::GetStageName(Truncate<int>(title.title_condition_cnt))
               : "";
}

std::string TitleSpecData::GetConditionToString() const {
    return ToLocalizedStringFormat(ToName(title_condition_type),
                                   NeededText(title_condition_type, title_condition_cnt),
                                   StageNameOf(*this));
}

// From 0 to the needed count.
static double Progress(const TitleSpecData& title) {
    const double value = KxUserData::GetTitleProgressData(title.title_condition_type)._value;
    // The upper limit is applied first and the lower one last, so the result is never negative,
    // even if the needed count is.
    return std::max(std::min(value, title.title_condition_cnt), 0.0);
}

std::string TitleSpecData::GetConditionValueToString() const {
    // Fractions are cut off, not rounded, so 2.9 of 3 reads "2/3" and does not look finished
    // early.
    return Format("{0}/{1}", CountText(std::trunc(Progress(*this))),
                  CountText(title_condition_cnt));
}

std::string TitleSpecData::GetHaveUserRateToString() const {
    const auto players = static_cast<float>(KxSpecData::GetOptionValue("total_user_count"));
    // With no known total the share is 0, which avoids a division by zero. Otherwise 50 owners
    // among 2000 players give 2.5 percent.
    const float share = players > 0 ? static_cast<float>(have_user_cnt) / players * 100 : 0;
    return ToLocalizedStringFormat("have_user_count", RoundEven(share, 4));
}

float TitleSpecData::GetConditionValueToRate() const {
    return title_condition_cnt > 0 ? static_cast<float>(Progress(*this) / title_condition_cnt) : 0;
}

// Not by the rate: as a float it is 1 a little before a large count is reached.
bool TitleSpecData::IsObtainable() const {
    // Without the first test a needed count of 0 would pass at once, since a progress of 0 already
    // equals it.
    return title_condition_cnt > 0 && Progress(*this) >= title_condition_cnt;
}

bool TitleSpecData::IsHaveTitle() const { return KxUserData::HaveTitle(rNo); }

bool TitleSpecData::IsEquiped() const { return KxUserData::IsEquipTitle(rNo); }

const TitleSpecData* KxSpecData::GetTitle(int rNo) { return ids.First(rNo); }

const std::vector<TitleSpecData>& KxSpecData::GetTitleAll() { return table.All(); }

}  // namespace game
