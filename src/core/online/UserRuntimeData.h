#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "Prelude.h"
#include "core/online/BaseServerData.h"

namespace game {

// What anybody may know of another player.
struct OtherUserServerData : BaseServerData {
    std::string _nickName;
    std::string _inDate;
    int _heroLv = 0;
    std::string _offlineTime;
    int _equipCostumeId = 0;  // his profile icon
    int _titleRno = 0;

    std::string LevelToString() const;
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
    struct Known {
        std::optional<OtherUserServerData> Data;
        std::vector<Answer> Waiting;
    };

    Routine Read(std::string nickname, std::string inDate);

    std::map<std::string, Known> _userDataDic;  // by in-date, since a nickname can change hands
};

}  // namespace game
