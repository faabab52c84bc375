#include "core/online/UserRuntimeData.h"

#include "backend/Backend.h"
#include "core/text/Extensions.h"
#include "engine/base/Text.h"

namespace game {

COMPONENT(UserRuntimeData);

std::string OtherUserServerData::LevelToString() const {
    return ToLocalizedStringFormat("level_desc", _heroLv);
}

void UserRuntimeData::GetOtherUserData(const std::string& nickname, const std::string& inDate,
                                       Answer answer) {
    if (inDate.empty()) return answer(nullptr);
    static Ref<UserRuntimeData> cache;
    if (!cache) cache = &GameObject::Create("OtherUsers").GetOrAddComponent<UserRuntimeData>();
    Known& known = cache->_userDataDic[inDate];
    if (known.Data && !known.Data->IsRefresh()) {
        known.Data->_nickName = nickname;
        return answer(&*known.Data);
    }
    known.Waiting.push_back(std::move(answer));
    if (known.Waiting.size() == 1) cache->StartRoutine(cache->Read(nickname, inDate));
}

static std::optional<OtherUserServerData> ReadPublicRow(const JsonValue& row) {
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

Routine UserRuntimeData::Read(std::string nickname, std::string inDate) {
    const BackendReply reply = co_await Backend::GetRowsOf("UserData", inDate);
    std::optional<OtherUserServerData> user = ReadPublicRow(reply.Body["rows"][std::size_t{0}]);
    if (user) {
        user->_nickName = nickname;
        user->_inDate = inDate;
    }
    const Known asked = std::exchange(_userDataDic[inDate], Known{user, {}});
    for (const Answer& answer : asked.Waiting) answer(user ? &*user : nullptr);
}

}  // namespace game
