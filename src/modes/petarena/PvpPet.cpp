/*
 * Finds, repairs, stores and enters against the opponent of a pet match. FindPvpTargets first
 * tries the opponent kept in the preferences and otherwise asks the arena rules for one; both ways
 * end in ConvertData, which turns the texts into user data with a deck that can fight. StartPvp
 * removes the stored copy once the entry is paid, while the one in memory stays for the match. The
 * file also registers the ticket notice and builds a sparring partner from the player's own save.
 */
#include "modes/petarena/PvpPet.h"

#include <set>

#include "core/Constants.h"
#include "core/clock/GameDay.h"
#include "core/clock/KxTimer.h"
#include "core/rules/PlayRules.h"
#include "core/text/SaveText.h"
#include "engine/base/Random.h"
#include "engine/data/Json.h"
#include "engine/storage/Preferences.h"
#include "game/KxGame.h"
#include "playerdata/PlayerRecords.h"
#include "shell/Screen.h"
#include "tables/collection/PetTables.h"
#include "tables/guide/ContentsUnlockTable.h"

namespace game {

RECORD(RankItemData);

namespace {

// The account's key is part of the name, so accounts on the same device do not read each other's
// opponent.
std::string CacheKey(const char* part) {
    return Utils::Shared().PVP_USER_DATA_IN_DATE + "_pvp_pet_target_" + part;
}

// Leaves in his deck only what he owns, and each kind once.
void WeedDeck(PvpPetPresetData& deck, const PetUserData& pets) {
    std::set<std::string> kinds;
    // The leader is looked up before his id is cleared, and he is put back only if his own pet
    // stays in the deck.
    const PetInfo* leader = pets.FindPet(deck._leaderId);
    deck._leaderId = 0;
    for (int& petId : deck._petIds) {
        const PetInfo* pet = pets.FindPet(petId);
        // The order of the checks matters: a pet that is not owned must not reach the insert, or
        // it would use up its kind and push out an owned pet of that kind in a later slot.
        const bool stays = pet && pet->_isHave && kinds.insert(pet->GetSpecData()->pet_key).second;
        petId = stays ? pet->_petId : 0;
        if (stays && pet == leader) deck._leaderId = petId;
    }
}

// With up to six of his kinds. Who has no pet gets the lowest form of each.
void FillDeck(PvpPetPresetData& deck, PetUserData& pets) {
    std::set<std::string> kinds;
    if (std::ranges::none_of(pets._inventory, &PetInfo::_isHave)) {
        for (const PetSpecData& row : KxSpecData::GetPets()) {
            // Only the first row of each pet_key is added, so the order of the table decides which
            // form he gets.
            if (kinds.insert(row.pet_key).second) pets.AddPet(row.pet_id, 1);
        }
    }
    kinds.clear();
    std::vector<int> ids;
    for (const PetInfo& pet : pets._inventory) {
        const PetSpecData* row = pet.GetSpecData();
        if (row && pet._isHave && kinds.insert(row->pet_key).second) ids.push_back(pet._petId);
    }
    // Each drawn id leaves the list, so no pet comes twice. With only four kinds, the loop stops
    // after four slots and the rest keep what they had; both callers come here only with an empty
    // deck.
    for (int& petId : deck._petIds) {
        if (ids.empty()) break;
        const auto drawn = ids.begin() + Random::Range(0, static_cast<int>(ids.size()));
        petId = *drawn;
        ids.erase(drawn);
    }
    deck._leaderId = deck._petIds[0];
}

void CheckPetTickets(int) {
    // While the arena is still locked the notice is left as it is, neither set nor cleared.
    if (Utils::IsContentLock(eButtonUnlockType::btn_pvp_pet_enter)) return;
    KxNoti::Set("btn_pvp/pvp_pet_btn_enter/enter",
                KxUserData::GetTicketCnt(eStageType::PvpPet) != 0 ||
                    KxUserData::GetAdsTicketCnt(eStageType::PvpPet) != 0);
}

const bool hasPetTicketRule = KxNoti::AddRule(eNoti::CheckPvpPetTicket, &CheckPetTickets,
                                              {.Currencies = {eItemType::ticket_pvp_pet}});

}  // namespace

// The opponent is built and repaired in a local pointer and moved into UserData only at the end,
// so a failure leaves the former one in place.
bool PvpTargetData::ConvertData(const std::string& saveText, const std::string& arenaJson) {
    std::unique_ptr<UserDataEntity> opponent = UserDataEntity::OfOpponent(saveText, arenaJson);
    if (!opponent) return false;
    PvpPetPresetData& deck = opponent->Arena()._pvpPet.GetPresetData();
    WeedDeck(deck, opponent->Pets());
    if (deck.CheckEquipedPetCount() == 0) FillDeck(deck, opponent->Pets());
    UserData = std::move(opponent);
    return true;
}

bool PvpTargetData::Load() {
    const std::string saveText = Preferences::GetText(CacheKey("user_data"));
    if (saveText.empty()) return false;
    std::unique_ptr<RankItemData> row;
    // A rank record that cannot be parsed leaves row null, and the check below then drops the
    // whole stored opponent.
    try {
        row = FromJson<RankItemData>(Preferences::GetText(CacheKey("rank_data")));
    } catch (const DataError&) {
        // He is searched anew.
    }
    const DateTime foundAt = ToDateTime(Preferences::GetText(CacheKey("last_date")));
    if (!row || foundAt >= Utils::GetNext5HourWeek() ||
        !ConvertData(saveText, Preferences::GetText(CacheKey("pvp_data")))) {
        Clear();
        return false;
    }
    // RankData changes only after ConvertData has succeeded, so it always belongs to the same
    // opponent as UserData.
    RankData = *row;
    return true;
}

// He is stored as repaired, so that he comes back with the same team.
bool PvpTargetData::Set(const ArenaOpponent& opponent) {
    if (!ConvertData(opponent.SaveText, opponent.ArenaJson)) return false;
    RankData = opponent.Row;
    Preferences::SetText(CacheKey("last_date"), ToDateString(KxTimer::GetTime()));
    Preferences::SetText(CacheKey("user_data"), ToJson(UserData->Data()), &Utils::CompressString);
    Preferences::SetText(CacheKey("pvp_data"), ToJson(UserData->Arena()));
    Preferences::SetText(CacheKey("rank_data"), ToJson(RankData));
    return true;
}

void PvpTargetData::Clear() {
    for (const char* part : {"last_date", "user_data", "pvp_data", "rank_data"}) {
        Preferences::SetText(CacheKey(part), "");
    }
}

PvpPet& PvpPet::Get() { return KxGame::ins->GetGameObject().GetOrAddComponent<PvpPet>(); }

void PvpPet::FindPvpTargets(std::function<void(bool)> onResult) {
    if (Rules().RankingId() && TargetData.Load()) return onResult(true);
    Rules().FindOpponent(*this, [this, onResult](const ArenaOpponent* opponent) {
        const bool isReady = opponent && TargetData.Set(*opponent);
        // The alert is only for an opponent who came but could not be read; when none came,
        // nothing is shown from here.
        if (opponent && !isReady) KxUi::ShowAlert(ToLocalizedString("pvp_find_not_opponent"));
        onResult(isReady);
    });
}

void PvpPet::StartPvp(std::function<void(bool)> onResult) {
    const auto onPaid = [this] {
        PvpTargetData::Clear();
        // The tier is noted at entry, so that it can be compared after the match has changed it.
        MyBeforeTier = Rules().MyTier();
    };
    Rules().Enter(TargetData.RankData.nickname, onPaid, std::move(onResult));
}

ArenaOpponent MakeSparringPartner() {
    UserDataEntity& mine = KxUserData::Mine();
    PvpPetPresetData& deck = mine.Arena()._pvpPet.GetPresetData();
    if (deck.CheckEquipedPetCount() == 0) FillDeck(deck, mine.Pets());

    // The deck is not empty here, so the highest id is that of a real pet and not the 0 of a free
    // slot.
    const PetInfo& model = *mine.Pets().FindPet(*std::ranges::max_element(deck._petIds));
    std::list<PetInfo> pets;
    for (const PetSpecData* row : KxSpecData::GetPets(model.GetSpecData()->grade)) {
        // Each pet of the model's grade is a copy of the model under another id, so the partner's
        // pets match it in all else.
        pets.push_back(model);
        pets.back()._petId = row->pet_id;
    }
    // His save is ours with other pets, which take the place of ours while it is written.
    mine.Pets()._inventory.swap(pets);
    const std::string save = ToJson(mine.Data());
    mine.Pets()._inventory.swap(pets);
    // The arena data is a fresh one without our deck; ConvertData draws a team when it finds no
    // pet equipped.
    ArenaOpponent partner{{}, Utils::CompressString(save), ToJson(PvpUserDatas())};
    partner.Row.nickname = "SunnyJam";
    partner.Row.heroLv = mine.GetHeroLevel();
    return partner;
}

}  // namespace game
