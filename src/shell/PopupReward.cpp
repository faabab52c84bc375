#include "shell/PopupReward.h"

#include "engine/sound/Sound.h"
#include "engine/ui/Widgets.h"
#include "engine/ui/layout/Canvas.h"
#include "engine/ui/layout/Flow.h"
#include "shell/cells/CellReward.h"

namespace game {

static constexpr TweenId AutoClose = "PopupReward_AutoClose";
static constexpr TweenId PopIn = "PopIn";

void PopupReward::Init(const std::vector<RewardData>& rewards, double autoCloseSeconds,
                       const std::string& titleKey) {
    if (rewards.empty()) return ClosePopup();
    _txtTitle->Key = titleKey.empty() ? "reward" : titleKey;
    Sound::Play(titleKey == "dungeon_clear_reward" ? "dungeon_clear" : "levelUp");
    ShowCells(rewards);
    Tween::Kill(AutoClose, this);
    if (autoCloseSeconds != 0) {
        Tween::After(autoCloseSeconds, this, [this] { ClosePopup(); }).Id(AutoClose).RealTime();
    }
    GetGameObject().SetSiblingIndex(-1);
}

// The more there are, the smaller they get. The layout does not know of scale, so they may pop in.
void PopupReward::ShowCells(const std::vector<RewardData>& rewards) {
    const int count = static_cast<int>(rewards.size());
    const bool isFew = count <= 8;
    const float size = isFew ? 136 : count <= 30 ? 92 : 64;
    _rtLayoutRoot->Columns = std::min(count, isFew ? 4 : count <= 30 ? 6 : 8);
    while (_cellList.size() < rewards.size()) {
        _cellList.emplace_back(&Instantiate<CellReward>(&_rtLayoutRoot->GetGameObject()));
    }
    Tween::Kill(PopIn, this);
    for (int index = 0; const Ref<CellReward>& cell : _cellList) {
        GameObject& object = cell->GetGameObject();
        object.SetActive(index < count);
        if (index >= count) continue;
        Rect& box = *object.GetComponent<Rect>();
        box.W = size;
        box.H = size;
        RewardData reward = rewards[index];
        reward._isRandom = 0;  // the choice was made when it was granted
        cell->Init(reward);
        object.Scale = Vector3{0, 0, 1};
        Tween::Start(this)
            .Id(PopIn)
            .RealTime()
            .Wait(0.12 + 0.3 * index++ / std::max(count, 5))
            .To(&object, &Transform::Scale, {1, 1, 1}, 0.18, eEase::OutBack);
    }
}

void PopupReward::OnDisablePopup() {
    Popup::OnDisablePopup();
    Tween::Kill(AutoClose, this);
}

COMPONENT(PopupReward);

}  // namespace game
