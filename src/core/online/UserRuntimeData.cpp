/*
 * Reads the public data of other players and keeps one ServerCopy for each in-date, so that
 * repeated questions share a request or a still fresh answer. The cache sits on a game object and
 * is made anew once that is gone.
 */
#include "core/online/UserRuntimeData.h"

#include "backend/Backend.h"
#include "core/text/Extensions.h"
#include "engine/base/Text.h"

namespace game {

COMPONENT(UserRuntimeData);

static std::optional<OtherUserServerData> ReadPublicRow(const BackendReply& reply) {
    const JsonValue& row = reply.Body["rows"][std::size_t{0}];
    // A row that lacks one of these counts as unreadable, and the asker gets null; a missing title
    // merely becomes 0.
    for (const char* column : {"heroLv", "offlineTime", "equipCostumeId"}) {
        if (row[column].ToText().empty()) return std::nullopt;
    }
    const auto whole = [&](const char* column) {
        return ParseInt(row[column].ToText()).value_or(0);
    };
    OtherUserServerData user;
    user._heroLv = whole("heroLv");
    user._offlineTime = row["offlineTime"].ToText();
    user._equipCostumeId = whole("equipCostumeId");
    user._titleRno = whole("TitleRno");
    return user;
}

void UserRuntimeData::GetOtherUserData(const std::string& nickname, const std::string& inDate,
                                       Answer answer) {
    if (inDate.empty()) return answer(nullptr);
    static Ref<UserRuntimeData> cache;
    if (!cache) cache = &GameObject::Create("OtherUsers").GetOrAddComponent<UserRuntimeData>();
    const auto ask = [inDate] { return Backend::GetRowsOf("UserData", inDate); };
    auto& user = cache->_userDataDic.try_emplace(inDate, ask, &ReadPublicRow).first->second;
    user.Load(false, [&user, nickname, inDate, answer](const OtherUserServerData* data) {
        // ReadPublicRow fills neither the name nor the in-date. `data` points into the same copy,
        // so the answer sees both.
        if (data) {
            user.Get()->_nickName = nickname;
            user.Get()->_inDate = inDate;
        }
        answer(data);
    });
}

}  // namespace game
