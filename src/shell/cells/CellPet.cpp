/*
 * Builds the sorted lists of the player's own pets and draws a pet in its cell. An item carries a
 * pet and, if given, the arena record whose chosen deck decides the equipped and leader marks.
 * Init for an owned pet first draws the bare table row through ShowLook, which resets the cell,
 * and then adds level, copies and marks. Arena cells stop before the red dots.
 */
#include "shell/cells/CellPet.h"

#include "core/looks/KxRes.h"
#include "engine/base/Text.h"
#include "playerdata/KxUserData.h"
#include "playerdata/UserDataEntity.h"
#include "playerdata/arena/PvpUserDatas.h"
#include "playerdata/pets/PetUserData.h"
#include "shell/widgets/UIRedDot.h"
#include "tables/collection/PetTables.h"

namespace game {

COMPONENT(CellPet);

static const PvpPetPresetData& ChosenDeckOf(const PvpUserDatas& arena) {
    return arena._pvpPet._presetData.at(arena._pvpPet._curPresetIdx);
}

bool CellPetData::IsEquiped() const {
    // Pet must not be null here, with or without an arena record.
    return Arena ? ChosenDeckOf(*Arena).IsEquipedPet(Pet->_petId) : Pet->IsEquiped();
}

bool CellPetData::IsLeader() const {
    return Arena && ChosenDeckOf(*Arena)._leaderId == Pet->_petId;
}

// `arena` goes into the items and decides their marks, while `sortedBy` only decides which pets
// count as equipped for the order. The two differ when a list shows arena marks but puts the
// preset's pets first.
static std::vector<CellPetData> OwnedPets(std::optional<eElemental> element,
                                          const PvpUserDatas* arena, const PvpUserDatas* sortedBy) {
    using Key = std::tuple<bool, int, int>;
    // The pointers lead into the player's inventory, so the finished items are valid only as long
    // as those pets stay where they are.
    std::vector<std::pair<Key, const PetInfo*>> owned;
    for (const PetInfo& pet : KxUserData::Mine().Pets()._inventory) {
        const PetSpecData* row = pet.GetSpecData();
        if (!pet._isHave || !row || (element && row->elemental != element)) continue;
        const bool isEquiped = CellPetData{&pet, sortedBy}.IsEquiped();
        // Keys sort upwards, so the flag and the grade are turned round. An equipped pet of grade
        // 2 and id 7 has (false, -2, 7) and comes before an unequipped one of grade 5 and id 3
        // with (true, -5, 3).
        owned.emplace_back(Key{!isEquiped, -static_cast<int>(row->grade), pet._petId}, &pet);
    }
    std::ranges::stable_sort(owned, {}, [](const auto& it) { return it.first; });
    std::vector<CellPetData> items;
    for (const auto& [key, pet] : owned) items.push_back({pet, arena});
    return items;
}

std::vector<CellPetData> PetScroll::Owned(const PvpUserDatas* arena) {
    return OwnedPets({}, arena, nullptr);
}

std::vector<CellPetData> PetScroll::Owned(eElemental element, const PvpUserDatas* arena) {
    return OwnedPets(element, arena, arena);
}

ItemLook CellPet::LookOf(const PetSpecData& row) {
    return {.Icon = KxRes::GetPortrait(row.pet_key),
            .Grade = std::string(ToName(row.grade)),
            .Stars = row.star,
            .Corner = KxRes::GetElementalSprite(row.elemental)};
}

ItemLook CellPet::LookOfRandom(std::string_view grade) {
    return {.Icon = KxRes::GetEtcSprite(eItemType::pet_char),
            .Grade = std::string(grade),
            .IsRandom = true};
}

void CellPet::Init(const PetInfo* pet, const PvpUserDatas* arena) {
    const PetSpecData* row = pet ? pet->GetSpecData() : nullptr;
    // Only the tile is hidden here, not the cell's own object; ShowLook turns both on again.
    if (!row) {
        _petUserInfo = nullptr;
        return _tile->GetGameObject().SetActive(false);
    }
    // This must come first: it clears _petUserInfo, the leader mark and the dot paths, and would
    // wipe out what is set below.
    Init(*row);
    _petUserInfo = pet;
    const PetSpecData* next = pet->GetNextSpecData();
    const CellPetData data{pet, arena};
    _tile->SetLevel("Lv." + ToText(pet->_level));
    // A pet with no next row has nothing to collect for, which is passed on as a need of 0.
    _tile->SetCopies(pet->_count, next ? next->need_upgrade_count : 0);
    _tile->SetEquipped(data.IsEquiped());
    _goLeader->SetActive(data.IsLeader());
    if (arena) return;  // nothing is merged there, and the pet may be somebody else's
    if (_rd) _rd->SetPath(PetUserData::NewNotiPath(pet->_petId));
    if (_rdLevelUp) _rdLevelUp->SetPath(PetUserData::MergeNotiPath(pet->_petId));
}

void CellPet::Init(const PetSpecData& row) { ShowLook(LookOf(row)); }

// The bar of copies takes the corner of the element, so element and stars have places of their own.
void CellPet::ShowLook(ItemLook look) {
    _petUserInfo = nullptr;
    // Stars and element are taken out of the look before the tile sees it, so the tile does not
    // draw them a second time.
    const int stars = std::exchange(look.Stars, 0);
    const std::string element = std::exchange(look.Corner, "");
    _tile->Show(look);
    for (int i = 0; i < std::ssize(_imgStars); ++i) {
        _imgStars[i]->Sprite = KxRes::GetStarIcon(false);
        _imgStars[i]->GetGameObject().SetActive(i < stars);
    }
    if (_imgElement) {
        _imgElement->Sprite = element;
        _imgElement->GetGameObject().SetActive(!element.empty());
    }
    _goLeader->SetActive(false);
    // An arena pet sets no paths of its own, so without this a reused cell would keep those of the
    // pet it showed before.
    if (_rd) _rd->SetPath("");
    if (_rdLevelUp) _rdLevelUp->SetPath("");
    _tile->GetGameObject().SetActive(true);
    GetGameObject().SetActive(true);
}

}  // namespace game
