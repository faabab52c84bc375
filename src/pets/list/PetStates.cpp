/*
 * Registers named states of the pet popup with the Showcase, each with a name, optional settings
 * such as the day, and a function that brings the screen there. PetTaps builds such a function
 * from an optional preparation and the names of the widgets to tap. The preparations write
 * straight into the record that MyPets answers, so they run before the popup opens and reads it.
 * The chain at the end registers the states and closes with a measurement over two of them.
 */
#include "core/clock/KxTimer.h"
#include "engine/app/Build.h"
#include "game/dev/Showcase.h"
#include "pets/adventure/AdventureActions.h"
#include "pets/adventure/RootPetAdventureSetting.h"
#include "pets/common/PetPage.h"

namespace game {

// Opens the screen, and taps these one after the other.
static std::function<void()> PetTaps(std::vector<std::string> names, void (*prepare)() = nullptr) {
    // Captures by value: the names and the pointer must outlive this call, as the taps run later.
    return [=] {
        if (prepare) prepare();
        Showcase::Ready();
        Showcase::Open(ePopup::PopupPet);
        for (const std::string& name : names) Finger::Tap(name);
        Finger::Wait(2);  // the news of his power passes
    };
}

static void GiveFirstPets() {
    // Starts from an empty record, so the five pets below are the whole collection, and two of
    // them are equipped.
    MyPets() = {};
    for (const int petId : {101, 402, 1301, 1403, 1501}) MyPets().AddPet(petId, 5);
    MyPets().EquipPetData(402, 0);
    MyPets().EquipPetData(101, 1);
}

static void GiveBestPets() {
    // Counts up with the list, so the six pets fill the slots 0 to 5 in the order of their ids.
    int slot = 0;
    for (const int petId : {307, 107, 2007, 1407, 1507, 507}) {
        MyPets().AddPet(petId, 9999);
        MyPets().GetPet(petId)->_level = 598;
        MyPets().EquipPetData(MyPets().GetPet(petId)->_petId, slot++);
    }
    MyPets().MergeAll();
    for (const char* kind : {"dice", "pet_levelup_mat_fire"}) Showcase::Give(kind, 99'999'999);
}

// Of the first three adventures of fire one is back, one on its way and one ready.
static void SendPetsAway() {
    MyPets()._adventurePetData.clear();
    // Counts down, so the hardest adventure picks its pets first, and a pet that already has a
    // party is passed over for the easier ones.
    for (int difficulty = 3; difficulty >= 1; --difficulty) {
        const PetAdventureSpecData& row =
            *KxSpecData::GetPetAdventure(eElemental::fire, difficulty);
        AdventurePetData& party = MakePartyOf(row);
        for (const PetInfo* pet : CandidatesFor(row)) {
            if (!MyPets().GetAdventurePetData(pet->_petId)) party.EquipPet(pet->_petId);
        }
        // Difficulty 2 ends one hour from now and difficulty 1 ends at once, as it adds 0 hours.
        // Difficulty 3 is given no end here.
        if (difficulty < 3)
            party._endDateTime =
                ToDateString(KxTimer::GetTime() + std::chrono::hours(difficulty - 1));
    }
    Showcase::Give("boost_ticket_1", 12);
}

static void FillFirstParty() {
    MyPets()._adventurePetData.clear();
    const PetAdventureSpecData& row = *KxSpecData::GetPetAdventure(eElemental::fire, 1);
    for (const PetInfo* pet : CandidatesFor(row)) MakePartyOf(row).EquipPet(pet->_petId);
}

static void ShowFullParty() {
    // The last pair of brackets runs the taps right away, so the search for the button comes after
    // the party page was asked for.
    PetTaps({"tabAdventure", "party"}, &FillFirstParty)();
    Finger::Tap(Finger::Search([](GameObject& widget) { return widget.Name == "btnJoin"; }));
}

// Runs while static variables are initialised. The chain stops at its first false, so outside
// developer builds nothing is registered, and a state that failed to register would keep out those
// after it.
static const bool arePetsShown =
    Build::IsDeveloper && Showcase::Add("PopupPet/new") &&
    Showcase::Add("PopupPet/first", {.Day = 7}, PetTaps({}, &GiveFirstPets)) &&
    Showcase::Add("PopupPet/day30", {.Day = 30}) &&
    Showcase::Add("PopupPet/best", {.Day = 365}, PetTaps({}, &GiveBestPets)) &&
    Showcase::Add("PopupPet/info", {.Day = 30}, PetTaps({"place1"})) &&
    Showcase::Add("PopupPet/info-best", {.Day = 365},
                  PetTaps({"place1", "btnDice", "btnRoll", "OnclickClose"}, &GiveBestPets)) &&
    Showcase::Add("PopupPet/equip", {.Day = 7}, PetTaps({"place1", "btnUnequip", "btnEquip"})) &&
    Showcase::Add(
        "PopupPet/level", {.Day = 365},
        PetTaps({"place1", "btnDice", "btnRoll", "OnclickClose", "btnLevelUp"}, &GiveBestPets)) &&
    Showcase::Add("PopupPet/dice", {.Day = 365},
                  PetTaps({"place1", "btnDice", "btnRoll", "btnLock"}, &GiveBestPets)) &&
    Showcase::Add("PopupPet/odds", {.Day = 30}, PetTaps({"place1", "btnDice", "btnOdds"})) &&
    Showcase::Add("PopupPet/synergy", {.Day = 120}, PetTaps({"synergyFire"})) &&
    Showcase::Add("PopupPet/adventure-new", PetTaps({"tabAdventure"})) &&
    Showcase::Add("PopupPet/adventure", {.Day = 120}, PetTaps({"tabAdventure"}, &SendPetsAway)) &&
    Showcase::Add("PopupPet/adventure-effects", {.Day = 120},
                  PetTaps({"tabAdventure", "btnInfo"}, &SendPetsAway)) &&
    Showcase::Add("PopupPet/party", {.Day = 120},
                  PetTaps({"tabAdventure", "btnStart"}, &SendPetsAway)) &&
    Showcase::Add("PopupPet/party-nobody", PetTaps({"tabAdventure", "party"})) &&
    Showcase::Add("PopupPet/party-full", {.Day = 120}, &ShowFullParty) &&
    Showcase::Add("PopupUseBoostTicket", {.Day = 120},
                  PetTaps({"tabAdventure", "btnBoost"}, &SendPetsAway)) &&
    Showcase::Measure("pets_open_ms", "PopupPet/best,PopupPet/adventure");

}  // namespace game
