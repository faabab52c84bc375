#pragma once

#include <functional>
#include <map>
#include <string>

#include "Prelude.h"
#include "core/online/ServerCopy.h"

namespace game {

// What anybody may know of another player.
struct OtherUserServerData {
    std::string _nickName;
    std::string _inDate;
    int _heroLv = 0;
    std::string _offlineTime;
    int _equipCostumeId = 0;  // his profile icon
    int _titleRno = 0;
};

// The other players whom a screen has shown, kept until the scene ends.
class UserRuntimeData : public Component {
public:
    DESCRIBE(UserRuntimeData);

    using Answer = std::function<void(const OtherUserServerData*)>;

    // Answers once: at once from the cache, and with null when he cannot be read. All who ask for
    // him meanwhile share one request. The asker may be gone by then, so he captures a `Ref`.
    static void GetOtherUserData(const std::string& nickname, const std::string& inDate,
                                 Answer answer);

private:
    // By in-date, since a nickname can change hands.
    std::map<std::string, ServerCopy<OtherUserServerData>> _userDataDic;
};

}  // namespace game
