/*
 * Fills one square of an event board from its table row and moves its cover. Init sets what the
 * square shows and keeps the reward type, from which Explain later builds the keys of the tooltip.
 * The resting cover and the frames of Lift both go through PoseFront, so the two cannot drift
 * apart.
 */
#include "events/games/CellEventGame.h"

#include "engine/ui/Translation.h"
#include "shell/cells/RewardLook.h"
#include "shell/widgets/TooltipPanel.h"
#include "tables/live/EventTables.h"

namespace game {

COMPONENT(CellEventGame);

void CellEventGame::Init(const EventDrawSpecData& row, bool isWon) {
    // A Lift still running from an earlier use would go on posing the cover after the reset below.
    Tween::Kill("", this);
    _rewardType = row.reward_type;
    if (Button* button = GetGameObject().GetComponent<Button>()) {
        // The same key that Explain tests, so a square without a title text does not react to
        // taps.
        button->Interactable = Translation::Has(_rewardType + "_tooltip_title");
    }
    const bool isStart = _rewardType == "start", isMove = _rewardType == "move";
    if (_goRewarded) _goRewarded->SetActive(isWon);
    PoseFront(0);
    _front->GetGameObject().SetActive(!isWon);
    _goReward->SetActive(!isStart && !isMove);
    if (isStart) {
        _imgBG->Sprite = "props/tile-start";
        _txtMoveCnt->Value = ToLocalizedString("event_board_start");
    } else if (isMove) {
        const int steps = Truncate<int>(row.reward_count);
        // The sign picks picture and text, and the number is shown without it: 3 gives the forward
        // tile with 3, -2 the back tile with 2. Zero counts as back.
        _imgBG->Sprite = steps > 0 ? "props/tile-forward" : "props/tile-back";
        _txtMoveCnt->Value = ToLocalizedStringFormat(
            steps > 0 ? "forward_board_desc" : "back_board_desc", std::abs(steps));
    } else if (const auto reward = Utils::ReplaceRewardData(_rewardType, row.reward_count)) {
        _imgIcon->Sprite = RewardLook::Of(*reward).Item.Icon;
        _txtCnt->Value = RewardLook::CountOf(*reward);
    }
}

// To the upper left, where it passes over the squares that are drawn before it.
void CellEventGame::PoseFront(float share) {
    GameObject& front = _front->GetGameObject();
    // Halfway, at 0.5, the cover stands at (-25, 60), is turned by 12 and still has an alpha of
    // 0.75: it fades mostly near the end.
    front.Position = {-50 * share, 120 * share, 0};
    front.Rotation = 24 * share;
    _front->Alpha = 1 - share * share;
}

void CellEventGame::Lift(double seconds) {
    if (_goRewarded) _goRewarded->SetActive(true);
    // Squaring makes the cover start slowly: at half the time the share is 0.25. The tween itself
    // is linear, so this is the whole easing.
    const auto pose = [this](double share) { PoseFront(static_cast<float>(share * share)); };
    Tween::Start(this).RealTime().Animate(0, 1, seconds, pose, eEase::Linear);
}

void CellEventGame::Explain() {
    constexpr float TooltipWidth = 350;
    if (!Translation::Has(_rewardType + "_tooltip_title")) return;
    KxUi::ShowTooltip(*GetGameObject().GetComponent<Rect>(), TooltipWidth,
                      _rewardType + "_tooltip_title", _rewardType + "_tooltip_desc");
}

}  // namespace game
