/*
 * Carries out what a player can do with pet adventures: sending parties off, collecting their
 * rewards and shortening the wait. Each action first names an obstacle, where an empty text means
 * that it may go ahead, and then changes the player's record. The end time kept as text in a party
 * is the shared state: starting sets it, boosting moves it forward and collecting clears it. Every
 * change finishes by checking the notification dots and refreshing the adventure screens.
 */
#include "pets/adventure/AdventureActions.h"

#include "core/online/GameLogs.h"
#include "engine/base/Numbers.h"
#include "pets/common/PetPage.h"
#include "playerdata/CurrencyUserData.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/progress/TitleUserData.h"
#include "tables/collection/TitleTable.h"

namespace game {

AdventurePetData PartyOf(const PetAdventureSpecData& row) {
    if (const auto* party = MyPets().FindPetAdventureData(row.elemental, row.difficulty))
        return *party;
    AdventurePetData nobody;
    nobody._elemental = row.elemental;
    nobody._difficulty = row.difficulty;
    return nobody;
}

AdventurePetData& MakePartyOf(const PetAdventureSpecData& row) {
    return MyPets().GetPetAdventureData(row.elemental, row.difficulty);
}

// The pointers lead into the player's record and must not be kept beyond a change of that list.
// Parties whose table row is gone are left out.
Parties PartiesOf(eElemental element) {
    Parties parties;
    for (AdventurePetData& party : MyPets()._adventurePetData) {
        if (party._elemental == element && party.GetSpecData()) parties.push_back(&party);
    }
    return parties;
}

std::string AdventureNotiPath(const PetAdventureSpecData& row) {
    return Format("btn_pet/tab_adventure/{0}/{1}", ToName(row.elemental), row.difficulty);
}

// Lights the dot of each unlocked adventure that is not under way, so a free party and one waiting
// with rewards both call for attention.
static void CheckPetAdventureNoti(int /*subject*/) {
    for (const PetAdventureSpecData& row : KxSpecData::GetPetAdventureAll()) {
        if (row.unlock_stage > KxUserData::GetBestStage()) continue;
        KxNoti::Set(AdventureNotiPath(row), !PartyOf(row).IsAdventuring());
    }
}

static const bool hasAdventureRule =
    KxNoti::AddRule(eNoti::CheckPetAdventureNoti, &CheckPetAdventureNoti);

static void TellOfAdventures() {
    KxNoti::Check(eNoti::CheckPetAdventureNoti);
    KxEventHandler::CallRefreshPetAdventureUI();
}

std::string_view StartAdventures::Obstacle() const {
    // One ready party is enough, so Do() has to test each again. An empty list counts as nothing
    // to start.
    return std::ranges::any_of(_parties, &AdventurePetData::CanStartAdventure) ? "" : _nothingKey;
}

void StartAdventures::Do() {
    for (AdventurePetData* party : _parties) {
        const PetAdventureSpecData* row = party->GetSpecData();
        if (!row || !party->CanStartAdventure()) continue;
        party->_endDateTime = party->GetEndAdventureDateTimeToString();
        Utils::BackendLog_PetAdventureBegin(*row);
    }
    TellOfAdventures();
}

std::string_view ReceiveAdventureRewards::Obstacle() const {
    const bool isAnyBack =
        std::ranges::any_of(_parties, &AdventurePetData::IsReceiveAdventureReward);
    return isAnyBack ? "" : "no_available_adventure_reward_toast";
}

// Any element other than fire and water is counted as grass.
static eTitleCondiType TitleOfAdventures(eElemental element) {
    using enum eTitleCondiType;
    if (element == eElemental::fire) return PetAdventureComplete_Fire;
    return element == eElemental::water ? PetAdventureComplete_Water : PetAdventureComplete_Grass;
}

void ReceiveAdventureRewards::Do() {
    for (AdventurePetData* party : _parties) {
        const PetAdventureSpecData* row = party->GetSpecData();
        if (!row || !party->IsReceiveAdventureReward()) continue;
        // Without an end time the party is no longer out, which frees it for another start.
        party->_endDateTime.clear();
        Give(party->GetAdventureResultRewards());
        TitleUserData::AddValueProgress(TitleOfAdventures(row->elemental), 1);
        Utils::BackendLog_PetAdventureEnd(*row);
    }
    TellOfAdventures();
}

BoostAdventure::BoostAdventure(const AdventurePetData& party, eItemType ticket)
    : _element(party._elemental), _difficulty(party._difficulty), _ticket(ticket) {}

// Looked up by its keys on every call instead of holding a reference.
AdventurePetData& BoostAdventure::Party() const {
    return MyPets().GetPetAdventureData(_element, _difficulty);
}

// Fractions are cut off, so 30.9 becomes 30. A missing option gives 0, which Obstacle() turns
// away.
int BoostAdventure::Minutes() const {
    if (!IsAds()) return KxSpecData::GetBoostTicketInfo(_ticket).Minutes;
    const OptionSpecData* adverts = KxSpecData::GetOption("pet_adventure_ads_info");
    return adverts ? Truncate<int>(adverts->value_1) : 0;
}

// True when part of the boost would be wasted: 60 minutes with 45 left, but not with exactly 60
// left.
bool BoostAdventure::Overshoots() const {
    return std::chrono::minutes(Minutes()) > Party().GetRemainTime();
}

std::string_view BoostAdventure::Obstacle() const {
    // Covers a party that came home in the meantime, and a boost that would do nothing.
    if (!Party().IsAdventuring() || Minutes() <= 0) return Silent;
    return IsAds() && KxUserData::GetPetAdventureRemainAdsCount() <= 0 ? "no_ads" : "";
}

std::vector<Price> BoostAdventure::Prices() const {
    return IsAds() ? std::vector<Price>() : std::vector<Price>{{_ticket, 1}};
}

void BoostAdventure::Do() {
    // Adverts have no price, so their remaining count is taken down here; a ticket is charged
    // through Prices().
    if (IsAds()) --KxUserData::Mine().Currency()._petAdventureBoostAdsRemainCnt;
    std::string& end = Party()._endDateTime;
    // An end at 12:00 with 60 minutes off becomes 11:00. It may land in the past, which leaves no
    // time to wait.
    end = ToDateString(ToDateTime(end) - std::chrono::minutes(Minutes()));
    TellOfAdventures();
}

}  // namespace game
