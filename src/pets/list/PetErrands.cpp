// What the stand-in does for his pets.

#include "core/rules/PlayRules.h"
#include "game/dev/Errands.h"
#include "game/dev/StrikingPower.h"
#include "growth/dice/DiceFinger.h"
#include "pets/common/PetActions.h"
#include "pets/common/PetPage.h"
#include "pets/details/PetDice.h"
#include "shell/cells/CellPet.h"
#include "tables/guide/ContentsUnlockTable.h"

namespace game {

namespace {

struct PetSwap {
    PetInfo* Pet = nullptr;
    int Slot = 0;
};

int StrengthOfPet(int petId) {
    const PetSpecData* row = KxSpecData::GetPet(petId);
    return row ? static_cast<int>(row->grade) : -1;
}

// The best pet at home and the weakest open slot, if it is of a higher grade.
std::optional<PetSwap> FindPromisingPet() {
    const std::vector<CellPetData> owned = PetScroll::Owned();
    const auto best = std::ranges::find_if_not(owned, &CellPetData::IsEquiped);
    if (best == owned.end()) return {};
    const PetSlots& slots = MyPets().GetPetEquipData()._petIds;
    std::optional<PetSwap> swap;
    int weakest = StrengthOfPet(best->Pet->_petId);
    for (int slot = 0; slot < std::ssize(slots); ++slot) {
        const eButtonUnlockType lock{static_cast<int>(eButtonUnlockType::pet_slot_1) + slot};
        if (Utils::IsContentLock(lock) || StrengthOfPet(slots[slot]) >= weakest) continue;
        weakest = StrengthOfPet(slots[slot]);
        swap = {MyPets().GetPet(best->Pet->_petId), slot};
    }
    return swap;
}

// What they add to the hero's blows.
double WorthOfOptions(const PetInfo* pet) {
    double worth = 0;
    for (int line = 0; pet && line < std::ssize(pet->GetDiceStats()); ++line) {
        const auto [stat, value] = pet->GetDiceStatValue(line);
        if (!Contains(stat, "hp")) worth += value;
    }
    return worth;
}

// It is raised at home until it gives the hero as much as the other.
std::optional<PetSwap> FindPetSwap() {
    const std::optional<PetSwap> swap = FindPromisingPet();
    if (!swap) return {};
    const PetInfo* worn = MyPets().GetPet(MyPets().GetPetEquipData()._petIds[swap->Slot]);
    return WorthOfOptions(swap->Pet) >= WorthOfOptions(worn) ? swap : std::nullopt;
}

// Those who walk with him, but the promising one in place of the one that it will relieve.
std::vector<PetInfo*> GetPetsToRaise() {
    const std::optional<PetSwap> swap = FindPromisingPet();
    const PetSlots& slots = MyPets().GetPetEquipData()._petIds;
    std::vector<PetInfo*> pets;
    for (int slot = 0; slot < std::ssize(slots); ++slot)
        pets.push_back(swap && swap->Slot == slot ? swap->Pet : MyPets().GetPet(slots[slot]));
    std::erase(pets, nullptr);
    return pets;
}

// The one on the lowest level whom he can feed. Treats that none of them likes go to the best pet
// at home.
const PetInfo* FindHungryPet() {
    std::vector<PetInfo*> hungry = GetPetsToRaise();
    std::erase_if(hungry, [](PetInfo* pet) { return !LevelUpPet(*pet).IsAllowed(); });
    if (!hungry.empty()) return std::ranges::min(hungry, {}, &PetInfo::_level);
    const std::vector<CellPetData> owned = PetScroll::Owned();
    const auto atHome = std::ranges::find_if(owned, [](const CellPetData& one) {
        return !one.IsEquiped() && LevelUpPet(*MyPets().GetPet(one.Pet->_petId)).IsAllowed();
    });
    return atHome == owned.end() ? nullptr : atHome->Pet;
}

PetInfo* FindPetToRollFor() {
    const std::vector<PetInfo*> pets = GetPetsToRaise();
    const auto found = std::ranges::find_if(
        pets, [](PetInfo* pet) { return DiceFinger::WantsToRoll(PetDice(*pet)); });
    return found == pets.end() ? nullptr : *found;
}

void OpenPetInfo(const PetInfo& pet) {
    Finger::Tap(Finger::Find<CellPet>([&](CellPet& cell) { return cell.Pet() == &pet; }));
}

void PutIntoSlot(const PetInfo& pet, int slot) {
    OpenPetInfo(pet);
    Finger::Tap("btnEquip");
    Finger::Tap("slot" + ToText(slot + 1));
}

// Pets of one kind strengthen each other, and he may lose more by that than the new one brings.
bool TryOn(const PetSwap& swap) {
    const PetInfo* worn = MyPets().GetPet(MyPets().GetPetEquipData()._petIds[swap.Slot]);
    const double power = GetStrikingPower();
    PutIntoSlot(*swap.Pet, swap.Slot);
    const bool isBetter = !worn || GetStrikingPower() >= power;
    if (!isBetter) PutIntoSlot(*worn, swap.Slot);
    return isBetter;
}

void CareForPets() {
    constexpr int MostTurns = 6;
    Finger::Tap("tabPets");
    Finger::TryTap("_btnMergeAll");
    for (int turn = 0; turn < MostTurns; ++turn) {
        const std::optional<PetSwap> swap = FindPetSwap();
        if (!swap || !TryOn(*swap)) break;
    }
    for (int turn = 0; turn < MostTurns; ++turn) {
        const PetInfo* pet = FindHungryPet();
        if (!pet) break;
        OpenPetInfo(*pet);
        Finger::Tap("btnLevelUp");
        Finger::Hold("btnFeed", 3);
        if (!pet->IsMaxLevel()) Finger::Tap("OnclickClose");
        Finger::Tap("OnclickClose");
    }
}

void RollForPets() {
    constexpr int MostPets = 3;
    Finger::Tap("tabPets");
    for (int turn = 0; turn < MostPets; ++turn) {
        PetInfo* pet = FindPetToRollFor();
        if (!pet) return;
        OpenPetInfo(*pet);
        Finger::Tap("btnDice");
        DiceFinger::Roll(PetDice(*pet), Holds(MyPets().GetPetEquipData()._petIds, pet->_petId));
        Finger::Tap("OnclickClose");
        Finger::Tap("OnclickClose");
    }
}

const bool hasPetErrands =
    Errands::Add(
        {.Name = "pets",
         .Kind = eErrand::Spend,
         .Screen = ePopup::PopupPet,
         .IsDue = [] { return MergeAllPets().IsAllowed() || FindPetSwap() || FindHungryPet(); },
         .Do = &CareForPets}) &&
    Errands::Add({.Name = "pet-dice",
                  .Kind = eErrand::Spend,
                  .Screen = ePopup::PopupPet,
                  .Rest = 3600,
                  .IsDue = [] { return FindPetToRollFor() != nullptr; },
                  .Do = &RollForPets});

}  // namespace
}  // namespace game
