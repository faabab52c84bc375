/*
 * Shows what a summon can give at a chosen level, and the gift for reaching that level.
 * ShowSummonOdds opens the popup, Init prepares the level stepper, and ShowLevel fills the list
 * and the gift from the tables. ShowLevel is also a handler, so a change of level goes through the
 * same code as the first display.
 */
#include "collection/summon/CellSummon.h"
#include "core/looks/GradeText.h"
#include "game/dev/Showcase.h"
#include "tables/collection/SummonTables.h"

namespace game {

// One line of the list. Percent is already a share of the whole from 0 to 100, not the raw weight
// of the table.
struct SummonOdds {
    std::string Grade;
    float Percent = 0;
};

class CellSummonPer : public ListCell<SummonOdds> {
public:
    DESCRIBE(CellSummonPer);

    void Show(const SummonOdds& odds) override {
        constexpr Color Never{0.5F, 0.5F, 0.5F, 1};
        Utils::ReplaceGradeText(*_txtGrade, odds.Grade);
        _imgCapsule->Sprite = "props/capsule-" + ToLower(odds.Grade);
        // The gauge takes a fraction, so 12.5 percent becomes 0.125.
        _gauge->Value = odds.Percent / 100;
        // Exactly 0 is shown as a grey dash; a tiny chance still gets its number.
        _txtPer->Value =
            odds.Percent == 0 ? "-" : Utils::GetThousandCommaText(odds.Percent, 3) + "%";
        _txtPer->Tint = odds.Percent == 0 ? Never : White;
    }

private:
    FIELD(Ref<Image>, _imgCapsule);
    FIELD(Ref<Text>, _txtGrade);
    FIELD(Ref<Gauge>, _gauge);
    FIELD(Ref<Text>, _txtPer);
};

COMPONENT(CellSummonPer);

// The odds and the gift of each summon level.
class PopupSummonPer : public Popup {
public:
    DESCRIBE(PopupSummonPer, Popup);

    void Init(eSummonType type, int level) {
        // Has to be set before ShowLevel, which looks up its rows by this kind.
        _summonType = type;
        _level->Wording = [](int shown) {
            return Format("{0} {1}", ToLocalizedString("summon_per_desc2"), shown);
        };
        _level->SetRange(1, KxSpecData::GetSummonMaxLevel(type));
        _level->SetValue(level);
        _goStar->SetActive(type == eSummonType::equipment);
        const auto stars = SummonDraws::StarWeights();
        // The layout has to supply a text for each of the SummonDraws::Stars weights, star 1
        // first.
        for (std::size_t i = 0; i < stars.size(); ++i)
            _txtStar[i]->Value = Format("{0}%", stars[i]);
        // Reads the level back from the stepper, so the rows agree with the number it holds.
        ShowLevel(_level->Value());
    }

private:
    FIELD(Ref<Stepper>, _level);
    FIELD(Ref<ItemList>, _cells);
    FIELD(Ref<GameObject>, _goStar);
    FIELD(std::vector<Ref<Text>>, _txtStar);
    FIELD(Ref<CellReward>, _cellReward);
    FIELD(Ref<GameObject>, _goNotReward);

    HANDLER(ShowLevel, int level) {
        const RowList<SummonPercentSpecData>& rows =
            KxSpecData::GetSummonPercent(level, _summonType);
        // The weights of a level need not add up to 100. Weights of 1, 1 and 2 are shown as 25, 25
        // and 50 percent, and a sum of 0 gives 0 for each row instead of a division by zero.
        float sum = 0;
        for (const SummonPercentSpecData* row : rows) sum += static_cast<float>(row->percent);
        std::vector<SummonOdds> odds;
        for (const SummonPercentSpecData* row : rows) {
            odds.push_back(
                {row->grade, sum > 0 ? static_cast<float>(row->percent) / sum * 100 : 0});
        }
        _cells->Show(std::move(odds));

        const SummonRewardSpecData* row = KxSpecData::GetSummonReward(level, _summonType);
        // A missing row and a row whose bonus is "none" both end as no reward: the cell gets an
        // empty RewardData and the "no reward" object is shown.
        const std::optional<RewardData> reward = row ? SummonLevelReward::Of(*row) : std::nullopt;
        _cellReward->Init(reward.value_or(RewardData()));
        _goNotReward->SetActive(!reward);
    }

    eSummonType _summonType = eSummonType::equipment;
};

COMPONENT(PopupSummonPer);

void KxUi::ShowSummonOdds(eSummonType type, int level) { Open<PopupSummonPer>(type, level); }

static const bool areOddsShown =
    Showcase::Add("PopupSummonPer/equipment",
                  [] { KxUi::ShowSummonOdds(eSummonType::equipment, 1); }) &&
    Showcase::Add("PopupSummonPer/pets", [] { KxUi::ShowSummonOdds(eSummonType::pet_char, 20); });

}  // namespace game
