/*
 * Draws one adventure with its party, rewards and clock, turns clicks into player actions, and
 * lists on a second page what each pet brings. Show stores the table row and redraws everything;
 * later the refresh event repeats the full redraw, while the one-second event redraws just the
 * clock and what hangs on it. Each redraw asks PartyOf for the party again, so no party state is
 * kept in the cell. Handlers that change a party take it from MakePartyOf.
 */
#include "pets/adventure/CellPetAdventure.h"

#include "core/looks/GradeText.h"
#include "core/text/Names.h"
#include "engine/base/Numbers.h"
#include "pets/adventure/AdventureActions.h"
#include "pets/adventure/PopupUseBoostTicket.h"
#include "pets/adventure/RootPetAdventureSetting.h"
#include "pets/list/PopupPet.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/collection/CostumeBonus.h"
#include "shell/cells/CellPet.h"
#include "shell/widgets/UIRedDot.h"

namespace game {

COMPONENT(CellPetAdventure);

// One pet of the page below. Show uses the pet's table row unchecked, so the list may hold only
// pets that have one; PetAdventureStatInfo::RefreshUI sees to that.
class CellAdventureEffect : public ListCell<const PetInfo*> {
public:
    DESCRIBE(CellAdventureEffect);

    void Show(const PetInfo* const& pet) override {
        _cellPet->Init(pet);
        _txtName->Value = pet->GetSpecData()->GetName();
        _txtEffect->Value = pet->GetSpecData()->adventureStat.ToString();
    }

private:
    FIELD(Ref<CellPet>, _cellPet);
    FIELD(Ref<Text>, _txtName);
    FIELD(Ref<Text>, _txtEffect);
};
COMPONENT(CellAdventureEffect);

// What each pet of a party brings to its adventure.
class PetAdventureStatInfo : public PetPage {
public:
    DESCRIBE(PetAdventureStatInfo, PetPage);

    void RefreshUI(const PetAdventureSpecData& row) {
        std::vector<const PetInfo*> pets;
        const PetSlots slots = PartyOf(row)._petIds;
        for (const int petId : slots) {
            const PetInfo* pet = MyPets().FindPet(petId);
            // Slots without a pet are skipped, so the list can be shorter than the party. The
            // second test protects the cells, which read the table row at once.
            if (pet && pet->GetSpecData()) pets.push_back(pet);
        }
        const double saved = CostumeBonus(KxUserData::Mine(), eCostumeBonus::AdventureTime);
        _txtTitle->Value = ToLocalizedString(row.name_key);
        _effects->Show(std::move(pets));
        _txtCostume->GetGameObject().SetActive(saved > 0);
        _txtCostume->Value = ToLocalizedString("pet_adventure_info_desc1") +
                             ToLocalizedStringFormat("new_special_stat_type_1018", saved);
        // The page is filled before it appears, so whoever listens to Shown finds the new content.
        ShowPage();
    }

private:
    FIELD(Ref<ItemList>, _effects);
    FIELD(Ref<Text>, _txtCostume);
};
COMPONENT(PetAdventureStatInfo);

// An event can come before Show has set a row, which is why RefreshUI and UpdateTime return on a
// null `_specData`.
void CellPetAdventure::OnEnable() {
    KxEventHandler::CallRefreshPetAdventureUI.Add(this, &CellPetAdventure::RefreshUI,
                                                  eSpan::Enabled);
    KxEventHandler::CallOneSecend.Add(this, &CellPetAdventure::UpdateTime, eSpan::Enabled);
}

void CellPetAdventure::Show(const PetAdventureSpecData* const& row) {
    _specData = row;
    // A cell may be given another row. Without this reset the reward cells would get a new count
    // but keep the reward set up for the last row.
    _isInitReward = false;
    for (const Ref<UIRedDot>& dot : _redDot) dot->SetPath(AdventureNotiPath(*row));
    RefreshUI();
}

void CellPetAdventure::RefreshUI() {
    if (!_specData) return;
    const PetAdventureSpecData& row = *_specData;
    const AdventurePetData party = PartyOf(row);
    _imgPicture->Sprite = Format("errands/{0}_{1}", ToName(row.elemental), row.difficulty);
    _txtTitle->Value = ToLocalizedString(row.name_key);
    _txtNeedPetGrade->Value = ToLocalizedStringFormat(
        "adventure_need_pet_grade", Utils::GetColoredGrade(ToName(row.need_pet_grade)));
    const float saved = party.GetAdventureSynergyValue();
    // The synergy is a saving, so its sign is turned for the text: 10 is shown as -10. Zero has a
    // text of its own.
    _txtSynergyBonus->Value =
        saved > 0 ? "<color=green>" + ToLocalizedStringFormat("pet_adventure_grade_bonus", -saved)
                  : ToLocalizedString("pet_adventure_grade_no_bonus");
    // Reaching the stage is enough: with an unlock stage of 50, a best stage of 49 is locked and
    // 50 is open.
    _goStageLock->SetActive(KxUserData::GetBestStage() < row.unlock_stage);
    _txtStageLock->Value =
        ToLocalizedStringFormat("stage_lock", Utils::GetStageName(row.unlock_stage));
    // The index of a cell is the slot in the party, so the layout may have no more cells than
    // there are slots. Init also receives the null of a slot without a pet.
    for (std::size_t i = 0; i < _pets.size(); ++i)
        _pets[i]->Init(MyPets().FindPet(party._petIds.at(i)));
    // While an end time stands the party cannot be opened for changes.
    _btnParty->Interactable = !IsHeader && party._endDateTime.empty();
    ShowRewards(party.GetSureRewards());
    UpdateTime();
}

// Walks the cells and not the rewards: with three cells and two rewards the third is hidden and
// skipped before `rewards[2]` would be read. Rewards beyond the last cell are not shown.
void CellPetAdventure::ShowRewards(const std::vector<RewardData>& rewards) {
    for (std::size_t i = 0; i < _cellRewards.size(); ++i) {
        _cellRewards[i]->GetGameObject().SetActive(i < rewards.size());
        if (i >= rewards.size()) continue;
        if (_isInitReward) {
            _cellRewards[i]->ChangeCount(Truncate<int>(rewards[i]._cnt), true);
        } else {
            _cellRewards[i]->Init(rewards[i]);
        }
    }
    _isInitReward = true;
}

void CellPetAdventure::UpdateTime() {
    if (!_specData) return;
    const AdventurePetData party = PartyOf(*_specData);
    const bool isAway = party.IsAdventuring(), isBack = party.IsReceiveAdventureReward();
    const TimeSpan left = party.GetRemainTime();
    _txtRemainTime->Value =
        isBack ? ToLocalizedString("btn_end_adventure") : Utils::ReplaceTimeLocalizedType2(left);
    _imgRow->Skin = isBack ? "row-ready" : "row";
    _goProgress->GetGameObject().SetActive(isAway);
    // The longest of the three keeps the divisor above zero and the gauge from falling below 0.
    // With 15 of 60 minutes left it stands at 0.75; with 70 left of 60 the whole becomes 70 and
    // the gauge 0.
    const TimeSpan whole = std::max({party.GetDuration(), left, TimeSpan(1)});
    _goProgress->Value = 1 - static_cast<float>(left.count()) / static_cast<float>(whole.count());
    // Start shows when the party is neither away nor back, the ticket button while it is away, and
    // the reward button once it is back. A header shows none of them.
    _goStartAdventureBtn->SetActive(!IsHeader && !isAway && !isBack);
    _goSaveTimeBtn->SetActive(!IsHeader && isAway);
    _goRewardReceive->SetActive(!IsHeader && isBack);
}

// The page gets the row and not the party, which its Init fetches for itself.
void CellPetAdventure::OnclickSelectPet() {
    PopupPet::PageOf<RootPetAdventureSetting>(*this).Init(*_specData);
}

void CellPetAdventure::OnclickInfo() {
    if (PartyOf(*_specData).GetPetCount() == 0)
        return KxUi::ShowAlert(ToLocalizedString("pet_adventure_no_equip_pet"));
    PopupPet::PageOf<PetAdventureStatInfo>(*this).RefreshUI(*_specData);
}

// The same action as the button for all adventures uses, here with a list of one party.
void CellPetAdventure::OnclickRewardReceive() {
    constexpr double Seconds = 4;
    KxUi::Try(ReceiveAdventureRewards({&MakePartyOf(*_specData)}), Seconds);
}

// The popup keeps the address of the party while it is open, so it needs the lasting one and not a
// local copy as in UpdateTime.
void CellPetAdventure::OnclickBoostTime() {
    KxUi::Open<PopupUseBoostTicket>(MakePartyOf(*_specData));
}

void CellPetAdventure::OnclickLock() {
    KxUi::ShowAlert(
        ToLocalizedStringFormat("alert_stage_lock", Utils::GetStageName(_specData->unlock_stage)));
}

}  // namespace game
