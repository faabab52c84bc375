/*
 * Draws and animates one square of the board. `Show` sets the resting look at once, and the
 * animations play on from what it left, so the colour of a falling stamp was chosen by the last
 * `Show`. The motions start in `Animate` under one id, which is how `Show` can end them.
 */
#include "events/stamps/StampCell.h"

namespace game {

COMPONENT(EventMatchWordBlock);

constexpr TweenId SquareMotion = "StampSquare";
constexpr float BarredAlpha = 0.35F;

Tween& EventMatchWordBlock::Animate() { return Tween::Start(this).Id(SquareMotion).RealTime(); }

void EventMatchWordBlock::Show(bool isStamped, bool isAnswer, bool isHidden, eChoice choice) {
    // Ended first, or a running motion would go on changing the scale and could switch the stamp
    // back on.
    Tween::Kill(SquareMotion, this);
    _goBody->Scale = {1, 1, 1};
    _imgStamp->GetGameObject().SetActive(isStamped);
    _imgStamp->Sprite = isAnswer ? "boards/sky-stamp-red" : "boards/sky-stamp-gray";
    _goAnswerHint->SetActive(isAnswer && !isHidden);
    GetGameObject().GetComponent<Button>()->Interactable = choice == eChoice::Open;
    _goCheck->SetActive(choice == eChoice::Chosen);
    _goFxLighting->SetActive(choice == eChoice::Open);
    _shade->Alpha = choice == eChoice::Barred ? BarredAlpha : 1;
    if (choice != eChoice::Open) return;
    // One round takes 1.5 s, and it repeats until the next `Show`.
    Animate()
        .To(_goBody, &Transform::Scale, {1.1F, 1.1F, 1}, 0.5)
        .To(_goBody, &Transform::Scale, {1, 1, 1}, 0.8)
        .Wait(0.2)
        .Loop(-1);
}

// The stamp appears, squashed, after `FallSeconds`, when the stamper of the page lands.
void EventMatchWordBlock::PlayPickStampAnim() {
    Animate()
        .Wait(FallSeconds)
        .Call([this] {
            _imgStamp->GetGameObject().SetActive(true);
            _goBody->Scale = {1.2F, 0.75F, 1};
            Celebrate({.Sparks = &GetGameObject(), .Sound = "eqOver1"});
        })
        .To(_goBody, &Transform::Scale, {1, 1, 1}, 0.5, eEase::OutBack);
}

void EventMatchWordBlock::PlayRemoveStampAnim(double seconds) {
    // The stamp goes while the square has no width, halfway through: after 0.25 s of 0.5.
    Animate()
        .To(_goBody, &Transform::Scale, {0, 1, 1}, seconds / 2, eEase::Linear)
        .Call([this] { _imgStamp->GetGameObject().SetActive(false); })
        .To(_goBody, &Transform::Scale, {1, 1, 1}, seconds / 2, eEase::OutQuad);
}

void EventMatchWordBlock::ShowFxLighting(double delay) {
    Animate()
        .Wait(delay)
        .Call([this] {
            _goFxLighting->SetActive(true);
            if (_imgStamp->GetGameObject().IsActiveSelf())
                Celebrate({.Sparks = &GetGameObject(), .Sound = ""});
        })
        .To(_goBody, &Transform::Scale, {1.2F, 1.2F, 1}, 0.15, eEase::OutQuad)
        .To(_goBody, &Transform::Scale, {1, 1, 1}, 0.25)
        .Call([this] { _goFxLighting->SetActive(false); });
}

}  // namespace game
