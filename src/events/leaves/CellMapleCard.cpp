/*
 * Draws one leaf of the board and plays its motions. Show takes the state from the board, and
 * SetOpen turns it into what is visible: the back, the reward or the clock. The motions share one
 * tween id and one object, _tsRoot, so Rest can end whichever is running and put the leaf
 * straight. OpenCard, Rattle and FallIn do not call Rest themselves and count on a leaf that is
 * already still.
 */
#include "events/leaves/CellMapleCard.h"

#include <cmath>
#include <numbers>

#include "core/rewards/Rewards.h"
#include "shell/cells/RewardLook.h"

namespace game {

COMPONENT(CellMapleCard);

void CellMapleCard::Show(const LeafBoard& board, int place) {
    Rest();
    _isClock = board.CardAt(place) == LeafBoard::Clock;
    // Goes through leaf-1 to leaf-3 along a row, with the row number added to shift the pattern.
    // It depends on the place alone, so a leaf keeps its look when it is drawn again.
    _imgBack->Sprite = Format("boards/leaf-{0}", (place + place / LeafBoard::Columns) % 3 + 1);
    const EventDrawSpecData* row = board.RowOf(board.CardAt(place));
    if (const auto reward =
            row ? Utils::ReplaceRewardData(row->reward_type, row->reward_count) : std::nullopt) {
        _imgIcon->Sprite = RewardLook::Of(*reward).Item.Icon;
        _txtCnt->Value = RewardLook::CountOf(*reward);
    }
    SetOpen(board.IsOpen(place));
}

void CellMapleCard::ShowShakeTween(bool isOn) {
    // Comes before the test, so that a call with false ends a running shake.
    Rest();
    if (!isOn || _isOpen) return;
    // Starting at -3 lets every round run from -3 to 3 and back, so the loop, 0.26 seconds long,
    // joins without a jump.
    _tsRoot->Rotation = -3;
    Animate()
        .Turn(*_tsRoot, 3, 0.13, eEase::Linear)
        .Turn(*_tsRoot, -3, 0.13, eEase::Linear)
        .Loop(-1);
}

// The leaf lifts off the lawn as it turns.
void CellMapleCard::OpenCard() {
    const auto pose = [this](double width) {
        const auto lift = static_cast<float>(1 - width);
        // At width 0.5 the leaf is 1.09 high and raised by 8; at width 1 it is back at rest.
        _tsRoot->Scale = {static_cast<float>(width), 1 + 0.18F * lift, 1};
        _tsRoot->Position = {0, 16 * lift, 0};
    };
    Animate()
        .Animate(1, 0, FoldSeconds, pose, eEase::Linear)
        .Call([this] {
            // The sides are swapped at width 0, when the leaf is edge-on and the change cannot be
            // seen.
            SetOpen(true);
            if (_isClock) return _ani->Play("ring");
            Celebrate({.Sparks = &GetGameObject(), .Sound = "coin"});
        })
        .Animate(0, 1, UnfoldSeconds, pose, eEase::Linear);
}

void CellMapleCard::Rattle(double seconds) {
    const auto pose = [this](double share) {
        // Zero at both ends and 1 in the middle, so the leaf grows to 1.3 and returns to its size.
        // The faster sine below swings it about eight times, within the same limits.
        const auto swell = static_cast<float>(std::sin(share * std::numbers::pi));
        _tsRoot->Scale = {1 + 0.3F * swell, 1 + 0.3F * swell, 1};
        _tsRoot->Rotation = 10 * swell * static_cast<float>(std::sin(share * 50));
    };
    Animate().Animate(0, 1, seconds, pose, eEase::Linear);
}

void CellMapleCard::FallIn(double delay) {
    // Posed before the wait, so the leaf is invisible until its turn comes.
    _tsRoot->Scale = {0, 0, 1};
    _tsRoot->Position = {0, 56, 0};
    _tsRoot->Rotation = 40;
    Animate()
        .Wait(delay)
        .To(_tsRoot, &Transform::Scale, {1, 1, 1}, 0.3, eEase::OutBack)
        .Join()
        .MoveY(*_tsRoot, 0, 0.3)
        .Join()
        .Turn(*_tsRoot, 0, 0.3);
}

void CellMapleCard::Rest() {
    // First the tween, then the pose; a live tween would overwrite the values set below.
    Tween::Kill(Motion, this);
    _tsRoot->Position = {0, 0, 0};
    _tsRoot->Scale = {1, 1, 1};
    _tsRoot->Rotation = 0;
}

void CellMapleCard::SetOpen(bool isOpen) {
    _isOpen = isOpen;
    _imgBack->GetGameObject().SetActive(!isOpen);
    _goReward->SetActive(isOpen && !_isClock);
    _goBoom->SetActive(isOpen && _isClock);
}

}  // namespace game
