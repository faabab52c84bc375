// How the stand-in sends his pets on adventures.

#include "game/dev/Errands.h"
#include "pets/adventure/AdventureActions.h"
#include "pets/adventure/CellPetAdventure.h"
#include "pets/adventure/RootPetAdventureSetting.h"
#include "pets/common/PetActions.h"
#include "playerdata/ProfileUserData.h"

namespace game {

namespace {

using namespace std::chrono_literals;

// It is open, and its party is at home with room for a pet who is free.
bool CanGrowParty(const PetAdventureSpecData& row) {
    const AdventurePetData party = PartyOf(row);
    return row.unlock_stage <= KxUserData::GetBestStage() && party._endDateTime.empty() &&
           party.GetPetCount() < std::ssize(party._petIds) && HasFreePetFor(row);
}

bool WaitsForHim(const PetAdventureSpecData& row) {
    const AdventurePetData party = PartyOf(row);
    return party.IsReceiveAdventureReward() || party.CanStartAdventure() || CanGrowParty(row);
}

// The ticket that saves most and wastes nothing, else his smallest, or `none`.
eItemType TicketFor(AdventurePetData& party) {
    using enum eItemType;
    eItemType smallest = none;
    for (const eItemType ticket : {boost_ticket_3, boost_ticket_2, boost_ticket_1}) {
        const BoostAdventure boost(party, ticket);
        if (!boost.IsAllowed()) continue;
        if (!boost.Overshoots()) return ticket;
        smallest = ticket;
    }
    return smallest;
}

// The advert stands above the tickets.
int RowOf(eItemType ticket) {
    return 1 + static_cast<int>(ticket) - static_cast<int>(eItemType::boost_ticket_1);
}

double MinutesOfTickets() {
    using enum eItemType;
    double minutes = 0;
    for (const eItemType ticket : {boost_ticket_1, boost_ticket_2, boost_ticket_3})
        minutes += Wallet::Count(ticket) * KxSpecData::GetBoostTicketInfo(ticket).Minutes;
    return minutes;
}

// The hardest adventure that his tickets can end at once. False if there is none.
bool BringHomeWithTickets(eElemental element) {
    const auto& rows = KxSpecData::GetPetAdventures(element);
    const auto row = std::find_if(rows.rbegin(), rows.rend(), [](const auto* one) {
        const AdventurePetData party = PartyOf(*one);
        return party.IsAdventuring() && party.GetRemainTime() / 1.0min < MinutesOfTickets();
    });
    if (row == rows.rend()) return false;
    AdventurePetData& party = MakePartyOf(**row);
    const auto* cell =
        Finger::Find<CellPetAdventure>([&](CellPetAdventure& one) { return one.Row() == *row; });
    Finger::Tap({cell, "btnBoost"});
    while (Finger::TopPopup() == ePopup::PopupUseBoostTicket) {
        const eItemType ticket = TicketFor(party);
        const auto* offer = Finger::Find<ListCell<BoostAdventure>>(
            [=](auto& one) { return one.Index() == RowOf(ticket); });
        if (ticket == eItemType::none || !Finger::TryTap({offer, "btnUse"})) break;
        Finger::TryTap("_txtYes");
    }
    return party.IsReceiveAdventureReward();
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

// Tickets help those whose treats are the scarcest, so their page comes last.
void SendPetsOnAdventures() {
    constexpr int MostTrips = 3;  // with tickets, in a visit
    using enum eElemental;
    std::array<std::pair<eElemental, const char*>, 3> pages{
        {{fire, "tabFire"}, {grass, "tabGrass"}, {water, "tabWater"}}};
    std::ranges::stable_sort(pages, std::greater(),
                             [](const auto& page) { return Wallet::Count(TreatOf(page.first)); });
    Finger::Tap("tabAdventure");
    for (const auto& [element, tab] : pages) SendPetsOf(element, tab);
    for (int trip = 0; trip < MostTrips && BringHomeWithTickets(pages.back().first); ++trip) {
        Finger::Tap("btnAll");  // takes what they have brought
        Finger::Tap("btnAll");  // and off they go again
    }
}

const bool hasAdventureErrand = Errands::Add(
    {.Name = "pet-adventures",
     .Screen = ePopup::PopupPet,
     .IsDue = [] { return std::ranges::any_of(KxSpecData::GetPetAdventureAll(), &WaitsForHim); },
     .Do = &SendPetsOnAdventures});

}  // namespace
}  // namespace game
