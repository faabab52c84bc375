/*
 * Hosts the dice that roll a card's options, shows the odds behind them and leads on to
 * transcending. Init makes one dice source for the card and shares it with the panel, which then
 * shows and rolls through it. Hiding the popup drops that source and, if it has rolled, announces
 * the change and saves to the server.
 */
#include <limits>

#include "collection/cards/CardPopup.h"
#include "collection/transcend/TranscendActions.h"
#include "core/looks/GradeText.h"
#include "growth/dice/DicePanel.h"
#include "growth/dice/PopupDicePer.h"
#include "shell/cells/CellCard.h"
#include "shell/widgets/UIRedDot.h"

namespace game {

// Weights and ranges are filled in the same pass, so a position means the same grade in both
// lists. They start at c, which is also the first grade that OfWeights is told.
static void OpenOdds() {
    using enum eGrade;
    constexpr int HighestLevel = std::numeric_limits<int>::max();  // of whichever grade
    std::vector<double> weights;
    std::vector<StatText> ranges;
    for (const eGrade grade : {c, b, a, s, ss}) {
        weights.push_back(KxSpecData::GetCardUpgradeInfo(grade).Weight);
        // The costume factor is included, so a 5% option at a factor of 1.2 is listed as 6%.
        const auto percent = [=](int level) {
            return Utils::GetNumberByKMBT(KxSpecData::GetCardUpgradeStatPer(grade, level) *
                                          GetCardOptionFactor());
        };
        ranges.push_back({Utils::GetColoredGrade(ToName(grade)),
                          Format("+{0}%", ToRangeText(percent(1), percent(HighestLevel)))});
    }
    KxUi::Open<PopupDicePer>(GradeOdds::OfWeights(c, weights), std::move(ranges));
}

// The options of a card, and the way to transcending it.
class PopupCardTranscendUpgrade : public CardPopup {
public:
    DESCRIBE(PopupCardTranscendUpgrade, CardPopup);

    // The card may have been transcended in the popup opened from here, so its rank, button and
    // lines are read again.
    void AgainEnable(ePopup) override { RefreshUI(); }

    // It may be hidden in the middle of a hold.
    void OnHidden() override {
        // The source is dropped even when nothing was rolled, and a second call finds none and
        // returns. The local pointer keeps the dice alive for the check below.
        const std::shared_ptr<CardDice> dice = std::exchange(_source, nullptr);
        if (!dice || !dice->HasRolled()) return;
        TellOfCardChange();
        KxUserData::SaveServerData();
    }

private:
    FIELD(Ref<CellCard>, _cellCard);
    FIELD(Ref<Text>, _txtName);
    FIELD(Ref<Text>, _txtRank);
    FIELD(Ref<GameObject>, _goTranscend);
    FIELD(Ref<UIRedDot>, _rdTranscend);
    FIELD(Ref<UIRedDot>, _rdReroll);
    FIELD(Ref<DicePanel>, _dice);

    void Init() override {
        _source = std::make_shared<CardDice>(*_card);
        _dice->Show(_source);
        _rdTranscend->SetPath(UpgradeDotOf(*_card) + "/btn_transcend");
        _rdReroll->SetPath(UpgradeDotOf(*_card) + "/btn_reroll");
        RefreshUI();
    }

    void RefreshUI() {
        // There is no source before Init or after OnHidden.
        if (!_source) return;
        _cellCard->Init(_card);
        _txtName->Value = CellCard::NameOf(RowOf(*_card));
        _txtRank->Value = ToLocalizedStringFormat("card_transcend_rank", _card->_transcendStar);
        _goTranscend->SetActive(_card->_star > 0 && !TranscendCard(*_card).IsAtTop());
        _dice->Refresh();
    }

    // The reroll dot is lit by open lines that are still blank, so it has to be worked out again
    // when lines change.
    HANDLER(OnLinesChanged) { KxNoti::Check(eNoti::CheckCardTranscend); }
    HANDLER(OnRolled) { TellOfCardChange(); }
    HANDLER(OnclickDicePer) { OpenOdds(); }
    HANDLER(OnClickTranscend) { CardPopup::Open(ePopup::PopupCardTranscend, *_card); }

    std::shared_ptr<CardDice> _source;
};
COMPONENT(PopupCardTranscendUpgrade);

}  // namespace game
