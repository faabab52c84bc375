#include "growth/essences/EssenceStats.h"

#include "core/looks/GradeText.h"
#include "stats/HeroView.h"
#include "tables/collection/WingTables.h"

namespace game {

namespace {

std::string PercentText(double value) { return Utils::GetNumberByKMBT(value) + "%"; }

// The first later grade of the essence that has so many lines, or null.
const WingEssenceSpecData* GradeThatOpens(const WingEssenceSpecData& row, int line) {
    const WingEssenceSpecData* later = KxSpecData::GetEssence(row.essence_id + 1);
    if (!later || later->essence_type != row.essence_type) return nullptr;
    return later->sub_option_slot_count >= line ? later : GradeThatOpens(*later, line);
}

// What a line of so many steps can come to.
std::string RangeText(const WingEssenceDiceOptionSpecData& option, int steps) {
    return ToRangeText(Utils::GetNumberByKMBT(option.stat_min),
                       PercentText(option.GetValue(steps - 1)));
}

}  // namespace

std::vector<CellStatKeyValueData> GetEssenceLines(const EssenceUserData& essence, bool showsRange) {
    constexpr int MostLines = 6;
    const WingEssenceSpecData* row = essence.GetWingEssenceSpecData();
    if (!row) return {};
    std::vector<CellStatKeyValueData> lines;
    for (const EssenceDiceOptionUserData& option : essence._optionList) {
        CellStatKeyValueData line{.Key = option._statName,
                                  .Value = PercentText(option.GetStatValue(row->grade)),
                                  .ChangeIdx = option._optionChanged};
        if (const auto* range = showsRange ? option.GetDiceOptionSpecData(row->grade) : nullptr) {
            line.Range = Format("({0})", RangeText(*range, range->unit_step));
        }
        lines.push_back(std::move(line));
    }
    for (int line = static_cast<int>(lines.size()) + 1; line <= MostLines; ++line) {
        const WingEssenceSpecData* later = GradeThatOpens(*row, line);
        if (!later) break;
        lines.push_back({.NeedGrade = "+ " + Utils::GetColoredGrade(later->grade) +
                                      ToLocalizedString("wing_grade_open")});
    }
    return lines;
}

// A drawn line is valued by the first row of its grade and stat, which may be of another pool.
CellStatKeyValueData GetCandidateLine(const WingEssenceDiceOptionSpecData& option) {
    const auto& valued = *KxSpecData::GetWingEssenceDiceOption(option.grade, option.stat);
    return {.Key = option.stat, .Value = RangeText(valued, option.unit_step)};
}

std::string GetBasicOptionText(const WingEssenceSpecData& row) {
    constexpr int EssenceOptionType = 49;
    const WingLevelSpecData* wing = HeroView::GetWingLevelSpecData(EssenceOptionType);
    std::string value =
        Format("<color=green>{0}</color>", Utils::GetNumberByKMBT(row.basic_option_value));
    if (!wing || wing->value1 <= 0) return ToLocalizedStringFormat(row.basic_option_type, value);
    const Utils::EffectText text =
        Utils::GetAddMulEffectValueToString(row.basic_option_value, wing->value1 * 0.01F, true);
    return ToLocalizedStringFormat(row.basic_option_type, text.Total) + text.Breakdown;
}

class CellStatKeyValue : public ListCell<CellStatKeyValueData> {
public:
    DESCRIBE(CellStatKeyValue);

    void Show(const CellStatKeyValueData& line) override {
        constexpr Color FirstChange{0.5F, 0.82F, 1, 1};
        constexpr Color SecondChange{1, 0.6F, 0.85F, 1};
        _txtKey->Value = line.Key.empty() ? "<color=grey>" + line.NeedGrade
                                          : ToLocalizedString("name_" + line.Key);
        _txtValue->Value = line.Value;
        _txtRange->Value = line.Range;
        _txtRange->GetGameObject().SetActive(!line.Range.empty());
        _imgChange->GetGameObject().SetActive(line.ChangeIdx != 0);
        _imgChange->Tint = line.ChangeIdx == 1 ? FirstChange : SecondChange;
        if (Button* choice = GetGameObject().GetComponent<Button>())
            choice->Interactable = !line.Key.empty();
    }

    void SetSelected(bool isSelected) override {
        if (_goSelect) _goSelect->SetActive(isSelected);
    }

private:
    FIELD(Ref<Text>, _txtKey);
    FIELD(Ref<Text>, _txtValue);
    FIELD(Ref<Text>, _txtRange);
    FIELD(Ref<Image>, _imgChange);
    FIELD(Ref<GameObject>, _goSelect, eRule::Optional);
};
COMPONENT(CellStatKeyValue);

COMPONENT(UIEssenceStats);

void UIEssenceStats::Init(const EssenceUserData* essence) {
    const WingEssenceSpecData* row = essence ? essence->GetWingEssenceSpecData() : nullptr;
    _txtName->Value = row ? Utils::GetColoredGrade(row->grade) + " " +
                                KxSpecData::GetWingEssenceNameToString(row->essence_type)
                          : "";
    _txtBasic->Value = row ? GetBasicOptionText(*row) : "";
    _myStats->Show(row && essence->_isAppraise != 0 ? GetEssenceLines(*essence, ShowsRange)
                                                    : std::vector<CellStatKeyValueData>());
}

}  // namespace game
