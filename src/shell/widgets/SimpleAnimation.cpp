/*
 * Plays a list of pictures one after another on real time, in a routine that the subclasses serve
 * by drawing single frames. Play stops the run before it, so there is one at a time.
 */
#include "shell/widgets/SimpleAnimation.h"

#include "engine/draw/Atlas.h"
#include "engine/draw/Picture.h"

namespace game {

COMPONENT(SimpleAnimation);
COMPONENT(SimpleUIAnimation);

void FramePlayer::Play(std::optional<float> factor) {
    Stop();
    _run = StartRoutine(Run(factor));
}

void FramePlayer::Stop() { StopRoutine(std::exchange(_run, 0)); }

FramePlayer& FramePlayer::OnComplete(std::function<void()> action) {
    _onComplete = std::move(action);
    return *this;
}

void FramePlayer::OnEnable() {
    if (_isPlayEnable) Play();
}

void FramePlayer::OnDisable() {
    // A listener counts for one showing: disabling drops it uncalled.
    _onComplete = nullptr;
    Stop();
}

Routine FramePlayer::Run(std::optional<float> factor) {
    const float frameSeconds = _animDelay;
    // The pause lengthens the first frame of every round but the first. With delays of 0.1 and 1
    // it stands 0.1 seconds, then 1.1. An empty list ends at once, without completion.
    for (float pause = 0; !_sprites.empty(); pause = _cycleDelay) {
        for (std::size_t frame = 0; frame < _sprites.size(); ++frame) {
            ShowFrame(_sprites[frame], factor);
            const float seconds = frameSeconds + (frame == 0 ? pause : 0);
            co_await RealSeconds(seconds);
        }
        if (_animType != eAnimType::One) continue;
        // The action is taken out before it is called, so it can set a new one.
        if (_onComplete) std::exchange(_onComplete, nullptr)();
        if (_isAutoDisable) GetGameObject().SetActive(false);
        co_return;
    }
}

void SimpleAnimation::ShowFrame(const std::string& picture, std::optional<float>) {
    _imgComponent->Image = picture;
}

void SimpleUIAnimation::ShowFrame(const std::string& picture, std::optional<float> factor) {
    _imgComponent->Sprite = picture;
    const Picture* shown = factor ? Atlas::FindPicture(picture) : nullptr;
    if (!shown) return;
    Rect& box = *Ref(_imgComponent->GetGameObject().GetComponent<Rect>());
    // A picture of 200 by 100 with factor 0.5 gives a box of 100 by 50.
    box.W = shown->Area.Width() * *factor;
    box.H = shown->Area.Height() * *factor;
}

}  // namespace game
