/*
 * Turns the backend's member rows into a list ordered by position and login, in which a member can
 * be found by his account.
 */
#include "guild/client/GuildMembers.h"

#include <algorithm>

#include "Prelude.h"
#include "playerdata/common/Search.h"

namespace game {

std::optional<GuildMembers> GuildMembers::Read(const JsonValue& rows) {
    if (rows.IsNull()) return std::nullopt;
    GuildMembers members;
    for (const JsonValue& row : rows.Elements()) {
        // A position name that is not known counts as a plain member.
        const auto position = NamesOf<GuildPosition>().Find(row["position"].ToText());
        members._memberList.push_back(
            {row["nickname"].ToText(), row["gamerInDate"].ToText(),
             static_cast<GuildPosition>(position.value_or(static_cast<int>(GuildPosition::member))),
             row["lastLogin"].ToText(), static_cast<int>(row["totalGoods1Amount"].ToWhole()),
             static_cast<int>(row["totalGoods2Amount"].ToWhole())});
    }
    // Relies on higher positions having greater enum values. Logins compare as text, so
    // "2027-01-05" comes before "2027-01-04"; full ties keep the order of the rows.
    std::ranges::stable_sort(members._memberList, [](const MemberInfo& a, const MemberInfo& b) {
        return a._position != b._position ? a._position > b._position : a._lastLogin > b._lastLogin;
    });
    return members;
}

const GuildMembers::MemberInfo* GuildMembers::Find(const std::string& playerInDate) const {
    return FindBy(_memberList, &MemberInfo::_gamerIndate, playerInDate);
}

}  // namespace game
