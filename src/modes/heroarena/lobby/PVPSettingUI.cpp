/*
 * Runs the page on which the player picks preset, weapon, items and skills before a hero match.
 * Open() fills the lists and Refresh() redraws what a choice can change; the handlers write to the
 * player's data first and then call Refresh(), so the screen follows the data. Refresh() does
 * nothing while the page is hidden, which is why ShowPage() comes before it. Entry passes
 * MayEnter() and is then handed to PvpHero, with the loading block held until the answer comes.
 */
#include "core/clock/GameDay.h"
#include "core/rules/PlayRules.h"
#include "growth/presets/CellPreset.h"
#include "modes/arenas/ArenaParts.h"
#include "modes/entry/EnterButton.h"
#include "modes/heroarena/PvpHero.h"
#include "modes/heroarena/lobby/HeroArenaPages.h"
#include "playerdata/KeyValueUserData.h"
#include "playerdata/arena/PvpUserDatas.h"
#include "services/Analytics.h"
#include "shell/hud/BottomButtons.h"
#include "shell/hud/CvsInGame.h"
#include "shop/pages/PopupShop.h"

namespace game {

COMPONENT(PVPSettingUI);

void PVPSettingUI::OnCreate() {
    _enter->MayEnter = [this] { return MayEnter(); };
    // Ticket changes can arrive while the page is closed; the IsShown() test in Refresh() ignores
    // them.
    KxEventHandler::CallDungeonTicketRefresh.Add(this, &PVPSettingUI::Refresh);
}

void PVPSettingUI::Open() {
    ShowPage();
    _cellPresets->Show(CellPreset::OpenPresets());
    _cellPVPItems->Show(ArenaItem::AllOf(eStageType::Pvp));
    _checkAutoChallengePVP->SetCheckBox(PvpHero::Get()._autoChallengeNextPVP);
    Refresh();
    Utils::WarnOfEmptyPreset(KxUserData::Mine().GetPVPPresetIdx());
}

void PVPSettingUI::Refresh() {
    if (!IsShown()) return;
    const UserDataEntity& mine = KxUserData::Mine();
    const int preset = mine.GetPVPPresetIdx();
    const eWeaponType weapon = mine.GetPvpWeaponType();
    // The list holds preset numbers, so the current one is turned into its position before it is
    // selected.
    _cellPresets->Select(_cellPresets->IndexOf(preset));
    _checkDagger->SetCheckBox(weapon == eWeaponType::dagger);
    _checkBow->SetCheckBox(weapon == eWeaponType::bow);
    _hero->ShowInArena(mine);
    _cellPVPSkillEquips->Show(ArenaSkill::Slots());

    _goBotPanel->SetActive(!mine.IsPVPItemInfinity());
    ShowArenaCosts(PvpHero::Rules(), *_txtGem, *_txtPVPTicket);
}

void PVPSettingUI::OnClickPreset(int index) {
    const int preset = _cellPresets->Items<int>().at(index);
    // Tapping the current preset neither saves nor repeats the warning about an empty one.
    if (preset == KxUserData::Mine().GetPVPPresetIdx()) return;
    KxUserData::SetPVPPresetIdx(preset);
    Refresh();
    Utils::WarnOfEmptyPreset(preset);
}

void PVPSettingUI::OnClickWeaponDagger() { ChooseWeapon(eWeaponType::dagger); }
void PVPSettingUI::OnClickWeaponBow() { ChooseWeapon(eWeaponType::bow); }

void PVPSettingUI::ChooseWeapon(eWeaponType weapon) {
    KxUserData::Mine().SetPvpWeaponType(weapon);
    Refresh();
}

void PVPSettingUI::OnClickSkill(int slot) {
    // An open slot leads to the skill page whichever slot it is; the slot number is used for the
    // lock alone.
    if (!_cellPVPSkillEquips->Items<ArenaSkill>().at(slot).IsLocked) return OnClickChangePVPSkill();
    KxUi::ShowAlert(ToLocalizedString("pvp_lock_slot_touch"));
}

void PVPSettingUI::OnClickChangePVPSkill() { _skillSettingUI->Open(); }
void PVPSettingUI::OnCheckAuto(bool isOn) { PvpHero::Get()._autoChallengeNextPVP = isOn; }

void PVPSettingUI::OnClickGoShop() {
    // Tested before anything closes, so a refusal leaves the player on this page.
    if (!RequireStageMode()) return;
    OnclickClose();
    GetGameObject().GetComponentInParent<Popup>()->ClosePopup();
    BottomButtons::ins->OpenPopup(ePopup::PopupShop);
    // The postfix increment stores the new count but yields the old one: starting from 0, the
    // first click is logged as 0 and the second as 1.
    const int clicks = KxUserData::GetKeyValue("pvp_pack_shop_click_count", 0).valueInt++;
    Analytics::Get().LogEvent("onClick_pvp_pack_shop", "_", ToText(clicks));
    if (PopupShop* shop = KxUi::GetOpenPopup<PopupShop>())
        shop->PackageScroll("pack_infinity_pvp_item");
}

bool PVPSettingUI::MayEnter() {
    if (Utils::CanEnterPVPBattle()) return true;
    KxUi::ShowAlert(ToLocalizedString("can_not_enter_pvp_battle"));
    OnclickClose();
    return false;
}

// Asked again, since an advert may have come in between.
void PVPSettingUI::OnClickEnterPVP() {
    if (!MayEnter()) return;
    // The callback outlives this method, so it shares ownership of the token. The token is
    // released on success and on failure alike; the popups close on success alone, so after a
    // failure the player can try again.
    const auto block = std::make_shared<Token>(CvsLoading::Block("PvpSettingUI_PvpEnter"));
    PvpHero::Get().OnClickEnterPVP([block](bool isIn) {
        block->Release();
        if (isIn) KxUi::AllClosePopup();
    });
}

}  // namespace game
