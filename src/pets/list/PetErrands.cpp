// What the stand-in does for his pets.

#include "core/rules/PlayRules.h"
#include "game/dev/Errands.h"
#include "pets/adventure/AdventureActions.h"
#include "pets/adventure/CellPetAdventure.h"
#include "pets/adventure/RootPetAdventureSetting.h"
#include "pets/common/PetActions.h"
#include "playerdata/ProfileUserData.h"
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

// Of those who walk with him, the one on the lowest level whom he can feed.
PetInfo* FindHungryPet() {
    PetInfo* hungry = nullptr;
    for (const int petId : MyPets().GetPetEquipData()._petIds) {
        PetInfo* pet = MyPets().GetPet(petId);
        if (pet && LevelUpPet(*pet).IsAllowed() && (!hungry || pet->_level < hungry->_level))
            hungry = pet;
    }
    return hungry;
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

// It is open, and its party is at home with room for a pet who is free.
bool CanGrowParty(const PetAdventureSpecData& row) {
    const AdventurePetData party = PartyOf(row);
    if (row.unlock_stage > KxUserData::GetBestStage() || !party._endDateTime.empty() ||
        party.GetPetCount() == std::ssize(party._petIds))
        return false;
    return std::ranges::any_of(CandidatesFor(row), [](const PetInfo* pet) {
        return !MyPets().GetAdventurePetData(pet->_petId);
    });
}

bool WaitsForHim(const PetAdventureSpecData& row) {
    const AdventurePetData party = PartyOf(row);
    return party.IsReceiveAdventureReward() || party.CanStartAdventure() || CanGrowParty(row);
}

// The hardest adventure chooses first. Each visit adds a few, so that all get somebody.
void SendPetsOf(eElemental element, const char* tab) {
    constexpr int NewMembers = 2;
    Finger::Tap(tab);
    if (MyPets().CanReciveAdventureRewards(element)) Finger::Tap("btnAll");
    const auto& rows = KxSpecData::GetPetAdventures(element);
    for (auto row = rows.rbegin(); row != rows.rend(); ++row) {
        if (!CanGrowParty(**row)) continue;
        Finger::Tap({Finger::Find<CellPetAdventure>(
                         [&](CellPetAdventure& cell) { return cell.Row() == *row; }),
                     "party"});
        Finger::TapAll("btnJoin", std::min(NewMembers, 6 - PartyOf(**row).GetPetCount()));
        Finger::Tap("btnSetOff");
    }
    if (MyPets().CanStartAdventure(element)) Finger::Tap("btnAll");
}

void SendPetsOnAdventures() {
    Finger::Tap("tabAdventure");
    SendPetsOf(eElemental::fire, "tabFire");
    SendPetsOf(eElemental::grass, "tabGrass");
    SendPetsOf(eElemental::water, "tabWater");
}

const bool hasPetErrands =
    Errands::Add(
        {.Name = "pets",
         .Kind = eErrand::Spend,
         .Screen = ePopup::PopupPet,
         .IsDue = [] { return MergeAllPets().IsAllowed() || FindPetSwap() || FindHungryPet(); },
         .Do = &CareForPets}) &&
    Errands::Add(
        {.Name = "pet-adventures",
         .Screen = ePopup::PopupPet,
         .IsDue =
             [] { return std::ranges::any_of(KxSpecData::GetPetAdventureAll(), &WaitsForHim); },
         .Do = &SendPetsOnAdventures});

}  // namespace
}  // namespace game
