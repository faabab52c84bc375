// The pages on which the player changes his deck and his items.

#include "modes/arenas/ArenaParts.h"
#include "modes/petarena/PvpPet.h"
#include "modes/petarena/lobby/PetArenaPages.h"
#include "pets/common/PetTexts.h"
#include "playerdata/arena/PvpUserDatas.h"
#include "playerdata/collection/CostumeBonus.h"
#include "playerdata/shop/Deliveries.h"
#include "shell/cells/CellPet.h"
#include "shop/pages/CellPackage.h"
#include "shop/store/BuyButton.h"
#include "tables/live/ShopTables.h"

namespace game {

COMPONENT(RootPvpPetEquip);
COMPONENT(RootPvpPetInfo);
COMPONENT(RootPvpPetItemSetting);

// Hands over the pet and the slots of the current deck; the choice made there comes back through
// Place.
void RootPvpPetEquip::Init(int petId) { Ask(petId, MyDeck()._petIds); }

// A pet whose kind conflicts with the deck for this slot is refused with an alert. False means
// that the deck has not taken the pet.
bool RootPvpPetEquip::Place(int petId, int slot) {
    if (!MyDeck().IsSameKeyPet(petId, slot)) return MyDeck().EquipPet(petId, slot);
    KxUi::ShowAlert(ToLocalizedString("popup_pvp_pet_same_pet_key_equip"));
    return false;
}

static std::string ArenaAttackText(const PetInfo& pet) {
    // Without a costume bonus the plain attack text is enough; otherwise the raised total is
    // followed by its breakdown.
    const double bonus = CostumeBonus(KxUserData::Mine(), eCostumeBonus::PetAttack);
    if (bonus <= 0) return PetTexts::GetAtkToString(pet);
    const auto raised = Utils::GetAddPerEffectValueToString(pet.GetAtk().ToDouble(), bonus, true);
    return raised.Total + raised.Breakdown;
}

static std::string ArenaSkillText(const PetInfo& pet, bool isLeader) {
    const UserDataEntity& mine = KxUserData::Mine();
    const double bonus = PetInfo::GetSkillBonus(isLeader, mine);
    // Without a bonus the description gets 100 and a false flag instead of the 0, so the two
    // arguments have to change together.
    return PetTexts::GetSkillDesc(pet, &mine, bonus > 0 ? bonus : 100, bonus > 0);
}

// A pet that is null, not owned or without a table row leaves the page as it was. RefreshUI relies
// on this, as it dereferences the pet and its row unchecked. Only the pointer is kept, so the pet
// must outlive its use here.
void RootPvpPetInfo::Init(const PetInfo* pet) {
    if (!pet || !pet->_isHave || !pet->GetSpecData()) return;
    _petUserData = pet;
    ShowPage();
    _pet->Show(pet->GetSpecData()->pet_key);
    RefreshUI();
}

// Reads the deck anew each time, so the handlers that change it need only call this afterwards to
// bring texts and buttons up to date.
void RootPvpPetInfo::RefreshUI() {
    const PetInfo& pet = *_petUserData;
    const PetSpecData& row = *pet.GetSpecData();
    const bool isInDeck = MyDeck().IsEquipedPet(pet._petId);
    const bool isLeader = MyDeck()._leaderId == pet._petId;
    _txtTitle->Value = row.GetName();
    _cellPet->Init(&pet, &KxUserData::Mine().Arena());
    _imgElemental->Sprite = KxRes::GetElementalSprite(row.elemental);
    _txtElemental->Value = ToLocalizedString(ToName(row.elemental));
    _values->Show(std::vector<StatText>{
        {ToLocalizedString("name_attack_damage"), ArenaAttackText(pet)},
        {ToLocalizedString("name_hp"), PetTexts::GetMaxHpToString(pet)},
        {ToLocalizedString("name_attack_speed"), PetTexts::GetAtkSpeedToString(pet)},
        {ToLocalizedString("pvp_pet_need_mp"),
         PetTexts::GetNeedMpToString(pet, &KxUserData::Mine())}});
    _txtNormalAtkTarget->Value = PetTexts::GetAtkTargetToString(pet);
    const float reach = pet.GetAttackDistance();
    // A reach of 1 or less is worded as melee; 3.5, for example, is given as a range.
    _txtNormalAtkRange->Value = reach <= 1
                                    ? ToLocalizedString("pvp_pet_normal_atk_melee")
                                    : ToLocalizedStringFormat("pvp_pet_normal_atk_range_m", reach);
    _txtBattleSkillName->Value = PetTexts::GetSkillName(pet);
    _txtBattleSkillDesc->Value = ArenaSkillText(pet, isLeader);
    // Outside the deck only the equip button shows. A member shows unequip, and also the leader
    // button unless he leads already; that is what keeps OnclickLeader, which checks nothing
    // itself, to pets in the deck.
    _goEquipButton->SetActive(!isInDeck);
    _goUnequipButton->SetActive(isInDeck);
    _btnAppointLeader->SetActive(isInDeck && !isLeader);
}

void RootPvpPetInfo::OnclickLeader() {
    MyDeck()._leaderId = _petUserData->_petId;
    RefreshUI();
    _pet->Cheer();
    Celebrate({.Pop = &_cellPet->GetGameObject(), .Sound = "eq"});
}

void RootPvpPetInfo::OnclickUnEquip() {
    MyDeck().UnEquipPet(_petUserData->_petId);
    RefreshUI();
}

// Equipping needs a slot, so the pet's id goes to the slot page and this page closes; the deck
// itself changes only in Place.
void RootPvpPetInfo::OnclickEquip() {
    _rootEquip->Init(_petUserData->_petId);
    OnclickClose();
}

// Runs whenever the page is enabled and after each change of an item, so the gem total follows the
// switches. The gem part is hidden once the player has the item pack.
void RootPvpPetItemSetting::RefreshUI() {
    const Arena arena = PvpPet::Rules();
    const ShopSpecData* pack = KxSpecData::GetShop("pack_infinity_pvp_pet_item");
    const bool hasPack = arena.HasItemPack();
    _cells->Show(ArenaItem::AllOf(arena.Mode()));
    _txtDesc->Value = ToLocalizedString(hasPack ? "popup_pvp_pet_item_using"
                                                : "pvp_pet_item_setting_popup_desc3");
    _txtTotalUseGem->Value = Utils::GetThousandCommaText(arena.GetUseTotalGem());
    _gemRoot->SetActive(!hasPack);
    _productRoot->SetActive(pack && KxUserData::IsForSale(*pack));
    // The shop row may be missing, and an owned pack needs no offer, so the picture and buy button
    // are filled only past this point.
    if (!pack || hasPack) return;
    _imgProduct->Sprite = CellPackage::PictureOf(*pack);
    Purchase::Offer offer = Purchase::Offer::OfPackage(*pack);
    offer.LogTag = "limit_package";
    offer.Seconds = 6;
    _buy->Show(std::move(offer));
}

// The page redraws itself first and then reports the change to whoever listens.
void RootPvpPetItemSetting::OnItemsChanged() {
    RefreshUI();
    TellOfChange();
}

}  // namespace game
