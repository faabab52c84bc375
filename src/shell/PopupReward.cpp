#include "shell/PopupReward.h"

#include "engine/sound/Sound.h"
#include "engine/ui/Widgets.h"
#include "engine/ui/layout/Canvas.h"

namespace game {

static constexpr TweenId AutoClose = "PopupReward_AutoClose";

void PopupReward::Init(const std::vector<RewardData>& rewards, double autoCloseSeconds,
                       const std::string& titleKey) {
    if (rewards.empty()) return ClosePopup();
    _txtTitle->Key = titleKey.empty() ? "reward" : titleKey;
    Sound::Play(titleKey == "dungeon_clear_reward" ? "dungeon_clear" : "levelUp");
    Tween::Kill(AutoClose, this);
    if (autoCloseSeconds != 0) {
        Tween::After(autoCloseSeconds, this, [this] { ClosePopup(); }).Id(AutoClose).RealTime();
    }
    GetGameObject().SetSiblingIndex(-1);
}

void PopupReward::OnDisablePopup() {
    Popup::OnDisablePopup();
    Tween::Kill(AutoClose, this);
}

COMPONENT(PopupReward);

}  // namespace game
