/*
 * Switches notifications on or off by registering or removing the device's token at the service,
 * and records the choice in the save once the service agrees. The routine belongs to the session,
 * so a logout ends it.
 */
#include "playerdata/store/PushSetting.h"

#include "backend/Backend.h"
#include "playerdata/UserData.h"
#include "playerdata/store/StoreSession.h"
#include "services/Push.h"
#include "shell/CvsLoading.h"

namespace game::KxUserData {

static Routine ChangePush(bool isOn, std::function<void()> onDone) {
    Token block = CvsLoading::Block("SetPush");
    BackendReply reply;
    if (isOn) {
        if (!Push::Get().HasPermission()) Push::Get().RequestPermission();
        const std::optional<std::string> token = co_await Push::Get().GetDeviceToken();
        // Without a token the setting stays as it was, so a player who has never chosen is asked
        // for again by the next `PushSetting`.
        if (!token) co_return;
        reply = co_await Backend::PutDeviceToken(*token);
    } else {
        reply = co_await Backend::DeleteDeviceToken();
    }
    block.Release();
    if (!reply.IsSuccess()) co_return;
    Mine().Data()._isPush = isOn ? ePush::On : ePush::Off;
    SaveData();
    if (onDone) onDone();
}

bool IsPush() { return Mine().Data()._isPush == ePush::On; }

void SetPush(bool isOn, std::function<void()> onDone) {
    Session().Start(ChangePush(isOn, std::move(onDone)));
}

void PushSetting() {
    if (Mine().Data()._isPush == ePush::NeverSet) SetPush(true);
}

}  // namespace game::KxUserData
