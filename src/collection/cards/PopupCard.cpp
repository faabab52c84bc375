/*
 * Runs the album page: the card list, the worn cards with their synergies, the presets and the
 * rank for collecting. RefreshUI rebuilds the page from the player's data and is called on
 * opening, when a popup above closes, after a preset change and on the refresh event. Choose is
 * the one place that switches between the deck and the panel of a single card, and it keeps list,
 * deck and panel in step. Actions such as MergeAllCards do the real changes; the handlers only
 * start them and show what came of it.
 */
#include "collection/cards/CardActions.h"
#include "collection/cards/CardInfo.h"
#include "collection/cards/CardSlots.h"
#include "collection/synergies/CardSynergyInfo.h"
#include "collection/transcend/TranscendActions.h"
#include "core/rules/PlayRules.h"
#include "playerdata/growth/EquipmentUserData.h"
#include "playerdata/progress/TitleUserData.h"
#include "shell/cells/CellCard.h"
#include "shell/kinds/CelebrateItem.h"
#include "stats/HeroView.h"
#include "tables/collection/TitleTable.h"

namespace game {

// The rank that the number of cards gives, and what it adds to every synergy.
class CardMasterUI : public Component {
public:
    DESCRIBE(CardMasterUI);

    void RefreshUI() {
        const int exp = KxUserData::Mine().Card().GetTotalMasterExp();
        const MasterInfo info = KxSpecData::GetCardMasterInfo(KxUserData::Mine().Data());
        // Measures what the bonus does to a synergy of strength 1: a result of 1.25 is shown as
        // 25.
        const auto percent = [](double bonus) {
            return Utils::GetNumberByKMBT((RaiseSynergy(1, bonus, HeroView::GetStats()) - 1) * 100);
        };
        // A next value of 0 marks the last step, and the text then leaves out what would come
        // next.
        const std::string bonus =
            Format(info.NextValue == 0 ? "+{0}%" : "+{0}% {1} +{2}%", percent(info.Value),
                   ToLocalizedString("card_master_next_desc"), percent(info.NextValue));
        _txtTitle->Value = ToLocalizedStringFormat("card_master_title", info.Step);
        _txtDesc->Value = ToLocalizedStringFormat("card_master_desc", bonus);
        // There is no threshold to divide by at the last step, so the gauge is simply shown full.
        if (info.NextThreshold == 0) return _sldGauge->ShowShare(1, ToLocalizedString("max"));
        _sldGauge->Show(exp, info.NextThreshold);
    }

private:
    FIELD(Ref<Text>, _txtTitle);
    FIELD(Ref<Text>, _txtDesc);
    FIELD(Ref<ProgressBar>, _sldGauge);
};
COMPONENT(CardMasterUI);

// The album. Above the list stand the worn cards with their synergies, or else the chosen card.
class PopupCard : public Popup {
public:
    DESCRIBE(PopupCard, Popup);

    void OnEnablePopup() override {
        Popup::OnEnablePopup();
        KxUserData::CardListSorting();
        // Clears the choice of the last visit first, so that the refresh has no old card to draw.
        Choose(nullptr);
        RefreshUI();
        _list->ScrollTo(0);
    }

    // A card that has just been put into a slot is shown there.
    void AgainEnable(ePopup closedAbove) override {
        // Comes before the celebration, so that the slot already shows its new card.
        RefreshUI();
        // After other popups the chosen card stays in view.
        if (closedAbove != ePopup::PopupCardEquip || !_cardInfo->Card()) return;
        const int slot = KxUserData::GetEquipCardIdx(*_cardInfo->Card());
        // The popup was closed without a slot being picked.
        if (slot < 0) return;
        Choose(nullptr);
        _slots->CelebrateSlot(slot);
    }

    void CelebrateCard(CardUserData& card) { CelebrateItem(*_list, _list->IndexOf(&card)); }

    void OnHidden() override {
        Choose(nullptr);
        // The marks of new cards last until the page is left, except for a card that Choose has
        // cleared on its own.
        KxNoti::ClearAll("tab_card/cell_new");
        KxNoti::Check(eNoti::CheckCardTranscend);
    }

private:
    FIELD(Ref<GameObject>, _goDeck);
    FIELD(Ref<CardSlots>, _slots);
    FIELD(Ref<ItemList>, _equipSynergyCells);
    FIELD(Ref<GameObject>, _goNoSynergy);
    FIELD(Ref<CardSynergyInfo>, _cardSynergyInfo);
    FIELD(Ref<PresetStrip>, _tabs);
    FIELD(Ref<CardMasterUI>, _cardMasterUI);
    FIELD(Ref<CardInfo>, _cardInfo);
    FIELD(Ref<ItemList>, _list);
    FIELD(Ref<Button>, _btnAllMerge);
    FIELD(Ref<Button>, _btnAllRelease);
    FIELD(Ref<GameObject>, _goHaveCardUpgradeMatPanel);

    void OnCreate() override {
        KxEventHandler::CallPopupCardRefresh.Add(this, [this] {
            // A hidden page can skip the event, since OnEnablePopup refreshes it anyway.
            if (IsActive()) RefreshUI();
        });
    }

    void RefreshUI() {
        _list->Show(GetAlbum());
        _slots->Refresh();
        const std::vector<SynergySet> sets = GetWornSynergies();
        _equipSynergyCells->Show(sets);
        _goNoSynergy->SetActive(sets.empty());
        _tabs->Show(KxUserData::Mine().GetPresetIdx(), &Utils::IsEmptyPreset);
        _cardMasterUI->RefreshUI();
        _cardInfo->RefreshUI();

        const bool knowsSss =
            KxUserData::GetTitleProgressData(eTitleCondiType::HaveCardCount_SSS)._value > 0;
        // The material panel also appears for a player who holds material but has no sss card yet,
        // unlike the release button below.
        _goHaveCardUpgradeMatPanel->SetActive(knowsSss || KxUserData::GetCardUpgradeMat() > 0);
        _btnAllMerge->LooksEnabled = MergeAllCards().IsAllowed();
        _btnAllRelease->GetGameObject().SetActive(knowsSss);
        _btnAllRelease->LooksEnabled = ReleaseCards().IsAllowed();
        // Has to follow the filling of the list, because it walks over the cells.
        PointAtLooseCard();
    }

    void PointAtLooseCard() {
        bool isFirst = true;
        for (const CellCard* cell : _list->Cells<CellCard>()) {
            // The exchange runs only for a loose card, so isFirst falls at the first of them. Of
            // two worn and two loose cards the third cell alone gets the path; the others are
            // cleared, as they may still have one from before.
            const bool isNext =
                !KxUserData::IsEquipCard(cell->Card()->_id) && std::exchange(isFirst, false);
            cell->GetGameObject().GetComponent<GuidContent>()->SetPath(isNext ? "cell_card" : "");
        }
    }

    void Choose(CardUserData* card) {
        if (card) KxNoti::ClearNoti("tab_card/cell_new" + ToText(card->_id));
        _list->Select(_list->IndexOf(card));
        _goDeck->SetActive(!card);
        _cardInfo->Init(card);
    }

    HANDLER(OnClickCell, int index) {
        CardUserData* card = _list->Items<CardUserData*>().at(index);
        // A second tap on the chosen card brings the deck back.
        Choose(card == _cardInfo->Card() ? nullptr : card);
    }

    HANDLER(OnClickDeck) { Choose(nullptr); }

    HANDLER(OnClickSlot, int slot) {
        CardUserData* card = KxUserData::Mine().GetEquipCards().at(slot);
        // A card without a table row counts as none, just as CardSlots draws it.
        if (card && card->GetCardSpecData()) return Choose(card);
        KxUi::ShowAlert(ToLocalizedString("card_slot_empty_desc"));
    }

    HANDLER(OnClickSynergyCell, int index) {
        const SynergySet& set = _equipSynergyCells->Items<SynergySet>().at(index);
        _cardSynergyInfo->Init(set._synergyType, set._cnt);
    }

    HANDLER(OnClickPreset, int index) {
        if (Utils::TryChangePreset(index)) RefreshUI();
    }

    HANDLER(OnClickAllMerge) {
        // Kept in a variable because its results are read after it has run.
        MergeAllCards merge;
        if (!KxUi::Try(merge)) return;
        Celebrate({.Sparks = &_btnAllMerge->GetGameObject(), .Sound = "merge"});
        KxUi::ShowRewards(merge.Results(), KxUi::RewardSeconds, "all_merge");
    }

    HANDLER(OnClickAllRelease) { KxUi::OpenPopup(ePopup::PopupCardTranscendDisassemble); }
};
COMPONENT(PopupCard);

void CelebrateInAlbum(CardUserData& card) {
    // With no album open there is nothing to celebrate on.
    if (auto* album = KxUi::GetOpenPopup<PopupCard>()) album->CelebrateCard(card);
}

}  // namespace game
