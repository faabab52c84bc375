#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "Prelude.h"
#include "core/online/MyGuildData.h"
#include "core/online/ServerCopy.h"
#include "engine/base/Token.h"
#include "guild/client/GuildGifts.h"
#include "guild/client/GuildInfo.h"
#include "guild/client/GuildMembers.h"

namespace game {

// Our own player's guild, kept as the service last told it.
//
// A screen draws from `Info`, `Goods` and `Members`, which cost nothing, and again at each
// `KxEventHandler::CallGuildUIRefresh`. All three are fresh then, so it loads nothing itself. The
// event comes once a frame at most. The pointers last until the next one.
class MyGuild : public MyGuildData, public Object {
public:
    MyGuild();
    static MyGuild& Get();  // in place of the player without a guild

    // Null without a guild. Goods and members are null also before they are read.
    const GuildInfo* Info() const { return _info.Get() && *_info.Get() ? &**_info.Get() : nullptr; }
    const GuildGoodsData* Goods() const { return Info() ? _goods.Get() : nullptr; }
    const GuildMembers* Members() const;

    // The first load of the game scene, which waits while somebody holds a token.
    void Init(std::function<void()> onDone = {});
    [[nodiscard]] static Token HoldInit();
    static bool IsInitHeld();

    // Reads what is not fresh, or everything, and then raises the event. `onDone` runs once, on
    // every path. While `PopupGuild` is closed nothing is read; its next opening then does it.
    // Without a connection the player is asked whether to try again: so block no input meanwhile.
    void RefreshMyGuildUI(bool isForce, std::function<void()> onDone = {});
    // The seat may have changed since it was read.
    bool IsRefreshDue() const { return _isForceRefresh; }

    // Each is answered once, with null without a guild or when it cannot be read.
    void LoadGuildInfo(bool isForce, std::function<void(const GuildInfo*)> callback);
    void GetGoodsData(bool isForce, std::function<void(const GuildGoodsData*)> callback) override;
    void GetMyGuildMemberInfo(bool isForce, std::function<void(const GuildMembers*)> callback);

    // Takes over what the service has just accepted from us.
    void Change(const std::function<void(GuildInfo&)>& edit);
    void Redraw();  // raises the event at the end of this frame

    // `onResult` hears whether the service has counted it. What it has not answered is sent again
    // later, so nobody may give that anew.
    void LoadGoodsContribute(std::string_view rankingId, eGuildGoods goods, int amount,
                             std::function<void(bool)> onResult) override;
    void Give(GuildGiftData gift, GuildGifts::OnResult onResult);
    void SendWaitingGifts(std::function<void()> onDone) { _gifts.SendWaiting(std::move(onDone)); }
    // Raises the guild as far as its experience goes. Whoever gave some does this.
    void LoadLevelUp();
    void ModifyGuildStar(int total) override;
    void JoinChat() override;
    void LeaveChat() override;

    void OnReceivedGuildApplicant() override;
    void OnApprovedGuildJoin() override;
    void OnRejectedGuildJoin() override;

private:
    using Answers = std::vector<std::function<void()>>;

    Backend::Request AskForInfo();
    static Routine AskUntilKnown(Backend::Request answer);
    Routine Refresh();
    void TryAgainLater();
    void FollowInRecord();
    void SettleFounding();
    static void WriteLevel(int level);
    Routine RaiseRedraw();
    void Follow();  // lets the rest of the game know

    ServerCopy<std::optional<GuildInfo>> _info;  // none: known to be in no guild
    ServerCopy<GuildGoodsData> _goods;
    std::string _followed;  // the in-date of the guild that the goods belong to
    GuildGifts _gifts;
    Answers _waiting;  // for the next refresh
    bool _isRefreshing = false;
    bool _isRedrawDue = false;
    bool _isForceRefresh = false;  // one was asked for while the popup was closed
    bool _isFirstLoad = true;
};

}  // namespace game
