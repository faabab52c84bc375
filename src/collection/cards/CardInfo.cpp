/*
 * Fills the panel of the chosen card and answers its buttons. Init stores the card and hands over
 * to RefreshUI, which reads everything anew from the card, its table row and the hero's stats, so
 * a change to any of them shows only after another refresh. The buttons that open a popup pass the
 * same card on through CardPopup::Open. Refusals are told here as alerts, while the looks of the
 * buttons are set beforehand from the same actions.
 */
#include "collection/cards/CardInfo.h"

#include "collection/cards/CardPopup.h"
#include "collection/cards/CardSlots.h"
#include "collection/synergies/CardSynergyInfo.h"
#include "collection/synergies/ChangeSynergy.h"
#include "collection/transcend/TranscendActions.h"
#include "playerdata/collection/CostumeBonus.h"
#include "shell/cells/CellCard.h"
#include "shell/widgets/UIRedDot.h"
#include "stats/HeroView.h"
#include "stats/Stat.h"

namespace game {

COMPONENT(CardInfo);

namespace {

struct CardStat {
    StatText Line;
    std::string Breakdown{};
};

class CellCardStat : public ListCell<CardStat> {
public:
    DESCRIBE(CellCardStat);

    void Show(const CardStat& stat) override {
        _txtName->Value = stat.Line.Name;
        _txtValue->Value = stat.Line.Value;
        _txtBreakdown->Value = stat.Breakdown;
        // Cells may be reused for another stat, so the line is switched both on and off.
        _txtBreakdown->GetGameObject().SetActive(!stat.Breakdown.empty());
    }

private:
    FIELD(Ref<Text>, _txtName);
    FIELD(Ref<Text>, _txtValue);
    FIELD(Ref<Text>, _txtBreakdown);
};
COMPONENT(CellCardStat);

}  // namespace

void CardInfo::Init(CardUserData* card) {
    _card = card;
    GetGameObject().SetActive(card != nullptr);
    RefreshUI();
    if (card) Celebrate({.Pop = &_cellCard->GetGameObject(), .Sound = ""});
}

void CardInfo::RefreshUI() {
    // PopupCard refreshes this panel even while no card is chosen.
    if (!_card) return;
    _cellCard->Init(_card);
    _cellSynergys->Show(_card->_synergy);
    ShowStats();
    ShowLeaderStat();
    ShowButtons();
}

void CardInfo::ShowStats() {
    // Percents become factors: a StatPer of 50 gives 1.5.
    const double transcended = 1 + _card->GetTranscendInfo().StatPer / 100;
    const double equipped = HeroView::GetStats().add_card_equip_effect_per;
    std::vector<CardStat> stats;
    for (int line = 0; const auto& [key, base] : RowOf(*_card).GetStatLines()) {
        // The counter moves on before a zero base is skipped, so that each option stays with its
        // own stat line.
        const double option = _card->GetTranscendUpgradeStatPer(line++);
        if (base == 0) continue;
        // A base of 100 with a factor of 1.5, an option of 20 and an option factor of 1 gives 180.
        // If worn cards add 10 percent, the line shows 198, and the breakdown starts from the 180.
        const double value = transcended * base * (1 + GetCardOptionFactor() * option / 100);
        stats.push_back({StatText::Of(key, RoundEven(value * (1 + equipped / 100), 1))});
        if (equipped <= 0) continue;
        stats.back().Breakdown =
            Utils::GetAddPerEffectValueToString(value, equipped, true).Breakdown;
    }
    _stats->Show(std::move(stats));
}

void CardInfo::ShowLeaderStat() {
    constexpr Color Resting{0.66F, 0.68F, 0.82F, 1};
    const CardSpecData& row = RowOf(*_card);
    const bool hasStat = row.leader_value != 0;
    // A loose card, whose index is below 0, and one in slots 0 to 2 do not lead, even if they have
    // a leader stat.
    const bool leads = hasStat && KxUserData::GetEquipCardIdx(*_card) >= FirstLeaderSlot;
    ShowLeaderIcon(*_imgLeaderIcon, leads);
    _txtLeaderStatTitle->Key = hasStat && !leads ? "card_leader_stats_2" : "card_leader_stats";
    _txtLeaderStatTitle->Tint = leads ? KxRes::GetGradeColor(eGrade::s) : Resting;
    _txtLeaderStat->Tint = leads ? White : Resting;

    const double bonus = CostumeBonus(KxUserData::Mine(), eCostumeBonus::CardLeaders,
                                      HeroView::GetStats().add_card_main_effect_per);
    const Utils::EffectText text =
        Utils::GetAddPerEffectValueToString(row.leader_value, bonus, leads);
    _txtLeaderStat->Value = !hasStat ? ToLocalizedString("empty")
                                     : Stat::GetStatName(row.leader_stat, text.Total, false) +
                                           (bonus > 0 ? text.Breakdown : "");
}

void CardInfo::ShowButtons() {
    const bool isWorn = KxUserData::IsEquipCard(_card->_id);
    _imgEquip->Skin = isWorn ? "slot" : "button-green";
    _txtEqBtn->Key = isWorn ? "un_equip" : "equip";
    _equipGuide->SetPath(isWorn ? "" : "btn_card_equip");
    // Either way of paying is enough, and slot 0 stands for all slots.
    _btnSynergy->LooksEnabled = ChangeSynergy(*_card, 0, eSynergyPay::Copies).IsAllowed() ||
                                ChangeSynergy(*_card, 0, eSynergyPay::Voucher).IsAllowed();
    _btnMerge->LooksEnabled = MergeCard(*_card).IsAllowed();
    _goTranscendUpgrade->SetActive(_card->_star > 0 && _card->IsHave());
    _rdMerge->SetPath("tab_card/cell_level_up" + ToText(_card->_id));
    _rdTranscendUpgrade->SetPath(UpgradeDotOf(*_card));
}

void CardInfo::OnClickEquip() {
    // Taking off needs no choice of slot and happens at once; putting on goes through the popup
    // that asks for one.
    if (KxUserData::IsEquipCard(_card->_id)) return UnEquipCard(*_card);
    CardPopup::Open(ePopup::PopupCardEquip, *_card);
}

void CardInfo::OnClickSynergyChange() {
    if (RowOf(*_card).synergy_slot_cnt == 0 || _card->_synergy.empty())
        return KxUi::ShowAlert(ToLocalizedString("card_synergy_no_slot"));
    CardPopup::Open(ePopup::PopupCardSynergyChange, *_card);
}

void CardInfo::OnClickMerge() {
    const MergeCard merge(*_card);
    // Only an obstacle keeps the popup shut. The look of the button asks IsAllowed instead, so the
    // two need not agree.
    if (!merge.Obstacle().empty()) return KxUi::ShowAlert(merge.RefusalText());
    CardPopup::Open(ePopup::PopupCardMerge, *_card);
}

void CardInfo::OnClickTranscendUpgrade() {
    CardPopup::Open(ePopup::PopupCardTranscendUpgrade, *_card);
}

// The index comes from the cells that RefreshUI filled from the same list; at() throws if it is
// out of range.
void CardInfo::OnClickSynergyCell(int index) { _cardSynergyInfo->Init(_card->_synergy.at(index)); }

}  // namespace game
