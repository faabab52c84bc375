#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "Prelude.h"
#include "playerdata/GuildUserData.h"

namespace game {

enum class eGift {
    Counted,
    Refused,
    Waiting  // no answer came; it is sent again until one does
};

// Sends what our player gives to the guild, one after the other. A gift is in the record before it
// leaves, and stays until the service has answered: so it counts once, whatever is lost on the way.
class GuildGifts : public Object {
public:
    using OnResult = std::function<void(eGift, int statusCode)>;

    // One with the id of an earlier gift counts only if that one did not.
    void Give(GuildGiftData gift, OnResult onResult);
    // `onDone` runs when all were answered, or one was not.
    void SendWaiting(std::function<void()> onDone = {});

    static bool IsStarWaiting();  // one of this week

private:
    Routine SendAll();
    void Finish(const GuildGiftData& gift, eGift result, int statusCode = 0);

    std::map<std::string, OnResult> _asked;  // by the gift's id
    std::vector<std::function<void()>> _onDone;
    bool _isSending = false;
};

}  // namespace game
