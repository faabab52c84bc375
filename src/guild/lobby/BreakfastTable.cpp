/*
 * Seats guild members at a table, each in the costume he wears. BreakfastTable orders the members
 * and gives each seat one of them or none; the seat then finds out the costume, from local data
 * for the player himself and by a request for others. Show may be called again at any refresh, and
 * a seat that keeps its guest stays visible meanwhile.
 */
#include "guild/lobby/BreakfastTable.h"

#include "backend/Backend.h"
#include "engine/base/Random.h"
#include "guild/client/KxBackendChat.h"
#include "playerdata/ProfileUserData.h"
#include "tables/collection/CostumeTables.h"

namespace game {

COMPONENT(GuildSeat);
COMPONENT(BreakfastTable);

static bool IsAtTable(const std::string& nickname) {
    // Without a chat nobody counts as online.
    return KxBackendChat::ins && KxBackendChat::ins->IsInUser(nickname);
}

void GuildSeat::Show(const GuildMembers::MemberInfo* member) {
    if (!member) {
        _inDate.clear();
        _user.Forget();
        return GetGameObject().SetActive(false);
    }
    // The exchange stores the new guest and returns the former one, so isNew is true only when the
    // seat changes hands.
    const bool isNew = std::exchange(_inDate, member->_gamerIndate) != member->_gamerIndate;
    _nickname = member->_nickname;
    if (member->_gamerIndate == Backend::UserInDate()) {
        _user.Forget();
        return Wear(KxUserData::GetProfileIcon());
    }
    if (isNew) GetGameObject().SetActive(false);  // until it is known what he wears
    // A user who cannot be read is dressed in costume 0.
    _user.Ask(_nickname, _inDate,
              [this](const OtherUserServerData* user) { Wear(user ? user->_equipCostumeId : 0); });
}

void GuildSeat::Wear(int profileIcon) {
    const CostumeSpecData* costume = KxSpecData::GetCostume(profileIcon);
    const auto look = KxRes::GetUICostumeData(costume ? costume->costume_id : 0);
    if (look) _figure->ModelName = look->Figure;
    // A figure already on show only changes its model; its animation is not moved to another
    // point.
    if (GetGameObject().IsActiveSelf()) return;
    GetGameObject().SetActive(true);
    _figure->Seek(Random::Looks().Range(0.0F, 1.5F));  // so that they do not blink as one
}

void BreakfastTable::Show(const GuildMembers& members) {
    std::vector<const GuildMembers::MemberInfo*> guests;
    for (const auto& member : members._memberList) guests.push_back(&member);
    const auto rank = [](const auto* member) {
        return member->_gamerIndate == Backend::UserInDate() ? 0
               : IsAtTable(member->_nickname)                ? 1
                                                             : 2;
    };
    // The sort is stable, so within a rank the members keep the order of _memberList: ranks 2, 1,
    // 0, 1 become 0, 1, 1, 2.
    std::ranges::stable_sort(guests, {}, rank);
    _goCompany->SetActive(guests.size() == 1);
    // Seats are filled from the last one backwards. With five seats and two guests, the first
    // guest takes seat 4, the second seat 3, and seats 0 to 2 are emptied. Guests beyond the
    // number of seats are left out.
    for (std::size_t i = 0; i < _seats.size(); ++i)
        _seats[_seats.size() - 1 - i]->Show(i < guests.size() ? guests[i] : nullptr);
}

}  // namespace game
