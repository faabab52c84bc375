// What the stand-in does for his pets.

#include "core/rules/PlayRules.h"
#include "game/dev/Errands.h"
#include "growth/dice/DiceFinger.h"
#include "pets/common/PetActions.h"
#include "pets/common/PetPage.h"
#include "pets/details/PetDice.h"
#include "shell/cells/CellPet.h"
#include "tables/guide/ContentsUnlockTable.h"

namespace game {

namespace {

struct PetSwap {
    const PetInfo* Pet = nullptr;
    int Slot = 0;
};

int StrengthOfPet(int petId) {
    const PetSpecData* row = KxSpecData::GetPet(petId);
    return row ? static_cast<int>(row->grade) : -1;
}

// The best pet at home for the weakest open slot, if it is of a higher grade.
std::optional<PetSwap> FindPetSwap() {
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
        swap = {best->Pet, slot};
    }
    return swap;
}

// Of those who walk with him, the one on the lowest level whom he can feed. Treats that none of
// them likes go to the best pet at home.
const PetInfo* FindHungryPet() {
    const PetInfo* hungry = nullptr;
    for (const int petId : MyPets().GetPetEquipData()._petIds) {
        PetInfo* pet = MyPets().GetPet(petId);
        if (pet && LevelUpPet(*pet).IsAllowed() && (!hungry || pet->_level < hungry->_level))
            hungry = pet;
    }
    if (hungry) return hungry;
    const std::vector<CellPetData> owned = PetScroll::Owned();
    const auto atHome = std::ranges::find_if(owned, [](const CellPetData& one) {
        return !one.IsEquiped() && LevelUpPet(*MyPets().GetPet(one.Pet->_petId)).IsAllowed();
    });
    return atHome == owned.end() ? nullptr : atHome->Pet;
}

PetInfo* FindPetToRollFor() {
    for (const int petId : MyPets().GetPetEquipData()._petIds) {
        PetInfo* pet = MyPets().GetPet(petId);
        if (pet && DiceFinger::WantsToRoll(PetDice(*pet))) return pet;
    }
    return nullptr;
}

void OpenPetInfo(const PetInfo& pet) {
    Finger::Tap(Finger::Find<CellPet>([&](CellPet& cell) { return cell.Pet() == &pet; }));
}

void CareForPets() {
    constexpr int MostTurns = 6;
    Finger::Tap("tabPets");
    Finger::TryTap("_btnMergeAll");
    for (int turn = 0; turn < MostTurns; ++turn) {
        const std::optional<PetSwap> swap = FindPetSwap();
        if (!swap) break;
        OpenPetInfo(*swap->Pet);
        Finger::Tap("btnEquip");
        Finger::Tap("slot" + ToText(swap->Slot + 1));
    }
    for (int turn = 0; turn < MostTurns; ++turn) {
        const PetInfo* pet = FindHungryPet();
        if (!pet) break;
        OpenPetInfo(*pet);
        Finger::Tap("btnLevelUp");
        Finger::Hold("btnFeed", 3);
        if (!pet->IsMaxLevel()) Finger::Back();
        Finger::Back();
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
        DiceFinger::Roll(PetDice(*pet));
        Finger::Back();
        Finger::Back();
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
