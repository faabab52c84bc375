/*
 * Shows a card beside a copy that is one step further, with the chance of getting there, and runs
 * the attempt. Init fills the popup from the card's current state and runs again after each paid
 * attempt, so preview, stats and price follow the outcome. When no step is left, it shows an alert
 * and closes the popup instead. Attempts only set a flag; the save to the server waits until the
 * popup is hidden.
 */
#include "collection/cards/CardPopup.h"
#include "collection/transcend/TranscendActions.h"
#include "shell/cells/CellCard.h"
#include "shell/widgets/UIRedDot.h"

namespace game {

class PopupCardTranscend : public CardPopup {
public:
    DESCRIBE(PopupCardTranscend, CardPopup);

    void OnHidden() override {
        // The exchange clears the flag, so hiding again without a new attempt saves nothing.
        if (std::exchange(_isSaveServer, false)) KxUserData::SaveServerData();
    }

private:
    FIELD(Ref<CellCard>, _curCellCard);
    FIELD(Ref<CellCard>, _nextCellCard);
    FIELD(Ref<ItemList>, _cellCardBasicStat);
    FIELD(Ref<StatLine>, _slots);
    FIELD(Ref<Text>, _txtSuccessProb);
    FIELD(Ref<PriceButton>, _btnTranscend);
    FIELD(Ref<UIRedDot>, _rdTranscend);

    void Init() override {
        const TranscendCard attempt(*_card);
        if (attempt.IsAtTop()) {
            KxUi::ShowAlert(ToLocalizedString("card_transcend_end"));
            return ClosePopup();
        }
        _preview = *_card;
        // The step is applied to the copy only; the player's card stays as it is.
        _preview.Transcend();
        _curCellCard->Init(_card);
        _nextCellCard->Init(&_preview);
        _cellCardBasicStat->Show(StatLines());
        _slots->Show({ToLocalizedString("card_option_slots"), ToText(_card->GetCanUpgradeLength(0)),
                      ToText(_card->GetCanUpgradeLength(1))});
        _txtSuccessProb->Value = attempt.ChanceText("card_transcend_prob");
        _btnTranscend->Show(attempt);
        _rdTranscend->SetPath(UpgradeDotOf(*_card) + "/btn_transcend");
    }

    // The bonus counts for every stat. A line also says from which star on it can have an option.
    std::vector<StatText> StatLines() const {
        const CardTranscendInfo info = _card->GetTranscendInfo();
        const auto percent = [](double value) { return Utils::GetNumberByKMBT(value) + "%"; };
        std::vector<StatText> lines;
        for (int line = 0; line < CardUserData::LineCount; ++line) {
            // Only the name is used here, so the value passed is a plain 0.
            std::string name = StatText::Of(_card->GetStatType(line), 0).Name;
            if (const auto [need, isLocked] = _card->GetTranscendLockInfo(line); isLocked) {
                name += Format("\n<size=18><color=grey>{0}",
                               ToLocalizedStringFormat("card_transcend_desc", need));
            }
            lines.push_back({name, percent(info.StatPer), percent(info.NextStatPer)});
        }
        return lines;
    }

    HANDLER(OnClickTranscend) {
        TranscendCard attempt(*_card);
        // False means that nothing was paid. A failed attempt still returns true, because the
        // price is gone and has to be saved.
        if (!KxUi::TryChance(attempt)) return;
        _isSaveServer = true;
        GameObject* card = &_curCellCard->GetGameObject();
        // The sound is left empty because TryChance has already played the one for success.
        if (attempt.HasSucceeded())
            Celebrate({.Sparks = card, .Flash = card, .Pop = card, .Sound = ""});
        Init();
    }

    // A member and not a local of Init, because _nextCellCard is given its address.
    CardUserData _preview;
    bool _isSaveServer = false;
};
COMPONENT(PopupCardTranscend);

}  // namespace game
