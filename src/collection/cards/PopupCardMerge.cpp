/*
 * Lets the player choose how many merges to do and shows what they take and give. Init sets up
 * both cells and the range of the stepper, and RefreshUI follows the stepper's value. After a
 * merge the popup starts over with the copies left, but closes if the card has gained a star.
 */
#include "collection/cards/CardPopup.h"
#include "shell/cells/CellCard.h"

namespace game {

class PopupCardMerge : public CardPopup {
public:
    DESCRIBE(PopupCardMerge, CardPopup);

private:
    FIELD(Ref<CellCard>, _curCell);
    FIELD(Ref<CellCard>, _nextCell);
    FIELD(Ref<Text>, _txtCurCnt);
    FIELD(Ref<Text>, _txtNextCnt);
    FIELD(Ref<ProgressBar>, _copies);
    FIELD(Ref<Text>, _txtDesc);
    FIELD(Ref<Stepper>, _count);
    FIELD(Ref<Button>, _btnMerge);

    void Init() override {
        const MergeCard merge(*_card);
        const int most = merge.MostTimes();
        // A copy gets the extra star, so that the preview leaves the player's card alone.
        _starred = *_card;
        ++_starred._star;
        _curCell->Init(_card);
        _nextCell->Init(merge.GainsStar() ? &_starred
                                          : &KxUserData::GetCard(RowOf(*_card).rNo + 1));
        _copies->Show(_card->_cnt, merge.Copies());
        _txtDesc->Key = merge.GainsStar() ? "card_merge_star_desc" : "card_merge_desc";
        _count->GetGameObject().SetActive(!merge.GainsStar());
        // With nothing to merge the range is 0 to 0, with seven merges 1 to 7.
        _count->SetRange(std::min(most, 1), most);
        _count->SetValue(most);
        RefreshUI();
    }

    HANDLER(RefreshUI) {
        const MergeCard merge(*_card, _count->Value());
        // At 5 copies a merge and a count of 3 this reads -15, and the next card +3.
        _txtCurCnt->Value = Format("-{0}", merge.Copies());
        _txtNextCnt->Value = merge.GainsStar() ? "" : Format("+{0}", _count->Value());
        _btnMerge->LooksEnabled = merge.IsAllowed();
    }

    HANDLER(OnClickMerge) {
        MergeCard merge(*_card, _count->Value());
        if (!KxUi::Try(merge)) return;
        Sound::Play("merge");
        if (merge.GainsStar()) {
            // Closed first, as the celebration takes place in the album below.
            ClosePopup();
            return CelebrateInAlbum(*_card);
        }
        Init();
        GameObject* result = &_nextCell->GetGameObject();
        Celebrate({.Sparks = result, .Flash = result, .Pop = result, .Sound = ""});
    }

    // A member and not a local of Init, because the cell is handed its address.
    CardUserData _starred;  // the card with one more star
};
COMPONENT(PopupCardMerge);

}  // namespace game
