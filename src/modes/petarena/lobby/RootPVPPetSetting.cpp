/*
 * Runs the deck page, where the player compares his team with an opponent's, changes it and starts
 * a match. Open() searches for an opponent and keeps the lists hidden until one is found;
 * Refresh() then draws both decks, the costs and the pet list from PvpPet's TargetData and the
 * player's own arena data. Changes of preset and ticket events come back to Refresh(). MayEnter()
 * guards the way into the match, and Enter() hands over to PvpPet.
 */
#include "backend/Backend.h"
#include "core/clock/GameDay.h"
#include "engine/text/Markup.h"
#include "modes/arenas/ArenaParts.h"
#include "modes/entry/EnterButton.h"
#include "modes/petarena/PvpPet.h"
#include "modes/petarena/lobby/PetArenaPages.h"
#include "playerdata/arena/PvpUserDatas.h"
#include "shell/cells/CellPet.h"
#include "shell/widgets/TooltipPanel.h"

namespace game {

COMPONENT(RootPVPPetSetting);
COMPONENT(PetDeckPages);

// This is a reference into the player's own data, so a write through it changes the preset itself.
PvpPetPresetData& MyDeck() { return KxUserData::Mine().Arena()._pvpPet.GetPresetData(); }

// An owner with the deck that he has chosen.
class PvpPetDeckInfo : public Component {
public:
    DESCRIBE(PvpPetDeckInfo);

    void RefreshDeck(const UserDataEntity& owner, int level, const std::string& nickname) {
        PvpPetPresetData& deck = owner.Arena()._pvpPet.GetPresetData();
        // A leader who is no longer in the deck is cleared in the preset itself, not in a copy.
        // MayEnter() later reads the 0 as "no leader" and refuses.
        if (!deck.IsEquipedPet(deck._leaderId)) deck._leaderId = 0;
        const auto team = deck.GetPetUserData(owner.Pets());
        for (std::size_t slot = 0; slot < team.size(); ++slot) {
            // There must be a cell for each slot, as at() throws when the team is longer than
            // _cellPets.
            _cellPets.at(slot)->Init(team[slot], &owner.Arena());
        }
        _txtTitle->Value = TitleOf(owner);
        _txtNickname->Value =
            ToLocalizedStringFormat("level_desc", level) + " " + EscapeTags(nickname);
        _petSynergy->Setting(owner);
        _petItemGroup->Init(owner);
    }

private:
    FIELD(Ref<Text>, _txtTitle);
    FIELD(Ref<Text>, _txtNickname);
    FIELD(Ref<PvpPetSynergySlot>, _petSynergy);
    FIELD(Ref<PvpPetItemGroup>, _petItemGroup);
    FIELD(std::vector<Ref<CellPet>>, _cellPets);
};
COMPONENT(PvpPetDeckInfo);

void RootPVPPetSetting::OnCreate() {
    _enter->MayEnter = [this] { return MayEnter(); };
    KxEventHandler::CallDungeonTicketRefresh.Add(this, &RootPVPPetSetting::Refresh);
}

void RootPVPPetSetting::Open() {
    _hideList->SetActive(false);
    ShowPage();
    const Token block = CvsLoading::Block("PvpSettingUI_FindTarget");
    // The answer may come after the page has been closed or destroyed, hence the Ref and the
    // IsShown() test. The callback holds a copy of the block token, so the block outlasts this
    // function.
    PvpPet::Get().FindPvpTargets([page = Ref(this), block](bool isFound) {
        if (!page || !page->IsShown()) return;
        if (!isFound) return page->OnclickClose();
        page->_hideList->SetActive(true);
        page->_tab->OnClickCell(0);
        page->Refresh();
    });
}

void RootPVPPetSetting::Refresh() {
    // Ticket events can call this before an opponent has been found. The hidden list marks that
    // state, and leaving here keeps UserData below from being read too early.
    if (!_hideList->IsActive()) return;
    const PvpTargetData& target = PvpPet::Get().TargetData;
    const UserDataEntity& mine = KxUserData::Mine();
    _other->RefreshDeck(*target.UserData, target.RankData.heroLv, target.RankData.nickname);
    _mine->RefreshDeck(mine, mine.GetHeroLevel(), Backend::Nickname());
    _presetButtons->Show(mine.Arena()._pvpPet._curPresetIdx);

    _goRootGem->SetActive(!mine.IsPvpPetItemInfinity());
    ShowArenaCosts(PvpPet::Rules(), *_txtGem, *_txtPVPTicket);
    RefreshScrollView();
}

void RootPVPPetSetting::RefreshScrollView() {
    constexpr eElemental Tabs[] = {eElemental::fire, eElemental::grass, eElemental::water};
    // A negative selection, meaning no tab yet, falls back to the first element, fire.
    _petScroll->Show(
        PetScroll::Owned(Tabs[std::max(_tab->Selected(), 0)], &KxUserData::Mine().Arena()));
    _petScroll->Select(ItemList::None);
}

void RootPVPPetSetting::OnclickTab(int) {
    RefreshScrollView();
    _petScroll->ScrollTo(0);
}

void RootPVPPetSetting::OnClickPreset(int index) {
    // The exchange stores the new index and returns the old one. Going from preset 1 to 2 redraws;
    // pressing 2 again does not.
    if (std::exchange(KxUserData::Mine().Arena()._pvpPet._curPresetIdx, index) != index) Refresh();
}

void RootPVPPetSetting::OnClickCellPet(int index) {
    _rootInfo->Init(_petScroll->Items<CellPetData>().at(index).Pet);
}

void RootPVPPetSetting::OnClickDeckPet(int slot) {
    _rootInfo->Init(MyPets().FindPet(MyDeck()._petIds.at(slot)));
}

void RootPVPPetSetting::OnClickElements() {
    constexpr int WeaknessItem = 4;
    const double bonus = KxSpecData::GetOptionValue("pvp_pet_weak_target_add_per");
    const double item = KxUserData::Mine().GetPvpPetItemValue(WeaknessItem);
    const auto raised = Utils::GetAddMulEffectValueToThousandCommaString(bonus, item, true);
    // Without the item the tooltip shows the bare bonus; with it, the raised total followed by its
    // breakdown.
    KxUi::ShowTooltip(*_tab->GetGameObject().GetComponent<Rect>(), 560, "pvp_pet_elements",
                      "popup_pvp_pet_elemental_tooltip_desc", "",
                      item == 0 ? Format("{0}", bonus) : raised.Total + raised.Breakdown);
}

// The checks stop at the first reason and show only that one. Only a closed arena also closes the
// page; after the other refusals the player can put things right here.
bool RootPVPPetSetting::MayEnter() {
    const auto refuse = [](const char* key) {
        KxUi::ShowAlert(ToLocalizedString(key));
        return false;
    };
    if (!Utils::CanEnterPVPBattle()) {
        OnclickClose();
        return refuse("can_not_enter_pvp_battle");
    }
    // One ticket of either kind is enough, so both counts must be used up for a refusal.
    if (KxUserData::GetTicketCnt(eStageType::PvpPet) <= 0 &&
        KxUserData::GetAdsTicketCnt(eStageType::PvpPet) <= 0)
        return refuse("popup_pvp_pet_lack_pvp_pet_ticket");
    if (MyDeck().CheckEquipedPetCount() == 0) return refuse("popup_pvp_pet_enter_no_pet");
    if (MyDeck()._leaderId == 0) return refuse("popup_pvp_pet_enter_no_leader");
    if (Wallet::Count(eItemType::gem) < PvpPet::Rules().GetUseTotalGem())
        return refuse("need_currency_desc");
    return true;
}

// Asked again, since an advert may have come in between.
void RootPVPPetSetting::OnClickEnterPvpPet() {
    if (!MayEnter()) return;
    const Arena arena = PvpPet::Rules();
    bool hasItem = false;
    // Items count from 1, so the loop includes ItemCount(). Having none switched on brings a
    // notice but does not stop the entry.
    for (int item = 1; item <= arena.ItemCount(); ++item) hasItem |= arena.IsItemOn(item);
    if (!hasItem) KxUi::ShowAlert(ToLocalizedString("pvp_pet_no_item_toast_message"));
    StartRoutine(Enter());
}

Routine RootPVPPetSetting::Enter() {
    const Token block = CvsLoading::Block("PvpSettingUI_PvpEnter");
    co_await RealSeconds(1);
    // The callback keeps its own copy of the token, since this routine ends before the answer
    // comes. If entry fails, the popups stay open.
    PvpPet::Get().StartPvp([block](bool isIn) {
        if (isIn) KxUi::AllClosePopup();
    });
}

}  // namespace game
