/*
 * Draws one card and moves it, without knowing the rules of the game. Dress switches the parts
 * that belong to a look, and the animations pose _goBody alone, so a look and a motion can change
 * independently. The motions share one tween id, by which Show ends them and puts the body back to
 * rest before it dresses the card.
 */
#include "events/pairs/PairsCard.h"

#include <cmath>
#include <numbers>

namespace game {

COMPONENT(EventFindingSamePictureBlock);

// Pets that differ in shape and in colour, so that a glance is enough to remember them.
constexpr std::string_view PetResources[] = {"fox",      "frog", "bee",    "bat",
                                             "mushroom", "crab", "turtle", "uparupa"};
constexpr TweenId CardMotion = "PairsCard";

// Rises from 0 to 1 at a share of 0.5 and is back at 0 at 1. Larger arguments swing on below zero:
// 1.5 gives -1.
static float HalfWave(double share) {
    return static_cast<float>(std::sin(share * std::numbers::pi));
}

Tween& EventFindingSamePictureBlock::Animate() {
    return Tween::Start(this).Id(CardMotion).RealTime();
}

void EventFindingSamePictureBlock::Dress(eLook look, int picture) {
    const bool isUp = look == eLook::Open || look == eLook::Found;
    GetGameObject().GetComponent<Button>()->Interactable = !isUp;
    _goFront->SetActive(isUp);
    _goFound->SetActive(look == eLook::Found);
    _goFxHint->SetActive(look == eLook::Hint);
    _goFxSelect->SetActive(look == eLook::Open);
    // Pictures count from 1, so 3 is the bee. Any number outside the list, such as the 0 given
    // when a card turns back, leaves the old portrait in place.
    if (picture >= 1 && picture <= std::ssize(PetResources))
        _imgCard->Sprite = KxRes::GetPortrait(PetResources[picture - 1]);
}

void EventFindingSamePictureBlock::Show(eLook look, int picture) {
    Tween::Kill(CardMotion, this);
    _goBody->Position = {0, 0, 0};
    _goBody->Scale = {1, 1, 1};
    _goBody->Rotation = 0;
    Dress(look, picture);
}

// The card lifts off the table as it turns.
void EventFindingSamePictureBlock::Turn(eLook look, int picture) {
    const auto pose = [this](double share) {
        const float lift = HalfWave(share);
        // The width follows a cosine: full at 0, nothing at 0.5 and full again at 1. The card is
        // thus edge-on when Dress changes its face between the two halves, and the swap is not
        // seen.
        _goBody->Scale = {std::abs(HalfWave(share + 0.5)) * (1 + 0.2F * lift), 1 + 0.14F * lift, 1};
        _goBody->Position = {0, 14 * lift, 0};
        _goBody->Rotation = 5 * lift;
    };
    Animate()
        .Animate(0, 0.5, TurnSeconds / 2, pose, eEase::Linear)
        .Call([this, look, picture] {
            Dress(look, picture);
            Sound::Play("eqOver1");
        })
        .Animate(0.5, 1, TurnSeconds / 2, pose, eEase::OutQuad);
}

void EventFindingSamePictureBlock::Deal(double delay) {
    // The card is shrunk before the wait, so it stays out of sight until its turn comes.
    _goBody->Scale = {0, 0, 1};
    _goBody->Rotation = -30;
    Animate()
        .Wait(delay)
        .To(_goBody, &Transform::Scale, {1, 1, 1}, 0.25, eEase::OutBack)
        .Join()
        .Turn(*_goBody, 0, 0.25);
}

// Three hops of joy, each lower than the last.
void EventFindingSamePictureBlock::PlayAnswerAnim() {
    const auto hop = [this](double share) {
        // The middles of the hops lie at shares 1/6, 1/2 and 5/6, which gives heights of 30, 18
        // and 6. The sign is dropped for the height but kept for the tilt, so the card leans to
        // the other side at each hop.
        const float swing = HalfWave(share * 3) * static_cast<float>(1 - share);
        _goBody->Position = {0, 36 * std::abs(swing), 0};
        _goBody->Rotation = 10 * swing;
    };
    Animate().Animate(0, 1, 1.4, hop, eEase::Linear);
    Celebrate({.Sparks = &GetGameObject(), .Sound = ""});
}

void EventFindingSamePictureBlock::ShakeHead() {
    const auto shake = [this](double share) {
        // Four swings to alternating sides, about 7, -5, 3 and -1 at their middles, end upright
        // without a reset.
        _goBody->Rotation = 8 * HalfWave(share * 4) * static_cast<float>(1 - share);
    };
    Animate().Animate(0, 1, 0.5, shake, eEase::Linear);
}

void EventFindingSamePictureBlock::ClearAnim(double delay) {
    const auto swell = [this](double share) {
        const float size = 1 + 0.2F * HalfWave(share);
        _goBody->Scale = {size, size, 1};
    };
    Animate()
        .Wait(delay)
        .Call([this] { Celebrate({.Sparks = &GetGameObject(), .Sound = ""}); })
        .Animate(0, 1, 0.4, swell, eEase::Linear);
}

}  // namespace game
