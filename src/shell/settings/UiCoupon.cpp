/*
 * Trades a typed code for rewards. UiCoupon starts the routine UseCoupon, which asks the backend,
 * reads the items out of the reply and checks that there is room for them. Nothing is granted
 * before TakeMail has succeeded, and the rewards are shown only when the server save calls back.
 * Each refusal on the way shows an alert and leaves the panel open for another try.
 */
#include "backend/Backend.h"
#include "core/rewards/Grants.h"
#include "core/rewards/Rewards.h"
#include "core/text/Extensions.h"
#include "engine/base/Errors.h"
#include "engine/ui/widgets/InputField.h"
#include "playerdata/KxUserData.h"
#include "playerdata/daily/PostData.h"
#include "playerdata/shop/Orders.h"
#include "shell/Alerts.h"
#include "shell/CvsLoading.h"
#include "shell/UIPopupChild.h"

namespace game {

namespace {

constexpr double RewardSeconds = 6;

// The coupon is spent by now, so an item that cannot be read must not cost the others.
std::vector<RewardData> ReadRewards(const JsonValue& items) {
    std::vector<RewardData> rewards;
    for (const JsonValue& entry : items.Elements()) {
        const JsonValue& item = entry["item"];
        // The count is read from text. If it is no number, the entry is reported and skipped, just
        // like one whose type is not known.
        const std::optional<double> count = ParseDouble(entry["itemCount"].ToText());
        const std::optional<RewardData> reward =
            count ? Utils::ReplaceRewardData(item["itemType"].ToText(), *count,
                                             item["itemType2"].ToText())
                  : std::nullopt;
        if (reward) {
            rewards.push_back(Utils::RandomRewardDataConvert(*reward));
        } else {
            ReportError("a coupon holds an item that cannot be read: " + entry.ToJson());
        }
    }
    return rewards;
}

Routine UseCoupon(std::string code, Ref<GameObject> panel) {
    const Token block = CvsLoading::Block("UseCouponTest");
    const BackendReply reply = co_await Backend::UseCoupon(code);
    std::vector<RewardData> rewards = ReadRewards(reply.Body["itemObject"]);
    // Until it is taken, the code can be used again.
    if (!KxUserData::HasRoomForEssences(rewards)) {
        KxUi::ShowAlert(ToLocalizedString("essence_max_inven_desc"));
        co_return;
    }
    // The order matters: with no readable item the test ends before TakeMail, so nothing is taken.
    if (rewards.empty() || !KxUserData::TakeMail(reply.Body["inDate"].ToText())) {
        const bool isOffline = reply.Failure == eFailure::Client;
        KxUi::ShowAlert(ToLocalizedString(isOffline ? "network_error_desc1" : "coupon_desc_1"));
        co_return;
    }
    // Grant returns the list that is shown later, so it replaces the one that was read.
    rewards = Grant(rewards, "coupon");
    KxUserData::SaveAtOnce();
    // The routine ends before the callback runs, so the callback holds its own copies of the block
    // and the rewards, and a Ref to a panel that may be gone.
    KxUserData::SaveServerData([block, rewards, panel] {
        KxUi::ShowRewards(rewards, RewardSeconds);
        if (panel) panel->SetActive(false);
    });
}

}  // namespace

class UiCoupon : public UIPopupChild {
public:
    DESCRIBE(UiCoupon, UIPopupChild);

    void OnEnableParentPopup() override {
        _input->Value = "";
        _input->Focus();
    }

private:
    FIELD(Ref<InputField>, _input);

    HANDLER(OnClickUse) {
        _input->Blur();
        // A tap while CvsLoading is active does nothing, which keeps a second request from
        // starting behind the first.
        if (CvsLoading::IsActive() || _input->Value->empty()) return;
        Routines::Start(UseCoupon(_input->Value, &GetGameObject()));
    }
};

COMPONENT(UiCoupon);

}  // namespace game
