/*
 * Plays a pet's animation states and leads from one to the next. ChangeState finds a state by name
 * and Play restarts its clock, which OnUpdate moves on. After BeginDelay, Advance makes the
 * callbacks that are due, places the clip and, when the passes and EndDelay are over, enters
 * NextState. SetAnimData must come first, as ChangeState does nothing without data.
 */
#include "battle/pets/PetAnimator.h"

#include <cmath>

#include "engine/figure/Figure.h"
#include "engine/time/Time.h"

namespace game {

COMPONENT(PetAnimator);

constexpr float SlowestSpeed = 0.01F;
constexpr double DisplayFrame = 1.0 / 60;

void PetAnimator::SetAnimData(const PetAnimData& data) {
    _myData = &data;
    _state = nullptr;
    _character->ModelName = data.Model;
    // The clip does not run by itself, since Advance sets its position with Seek.
    _character->Speed = 0;
    ChangeState("idle");
}

void PetAnimator::ChangeState(std::string_view state, float speedFactor, int callbackTimingIdx,
                              Function<void()> callback) {
    if (!_myData) return;
    const auto& states = _myData->_petAnimData;
    // The search runs from the end, so the last of several states with the same name wins. An
    // unknown name leaves the present state playing.
    const auto found = std::ranges::find(states.rbegin(), states.rend(), state,
                                         &PetAnimData::PetAnimationData::State);
    if (found == states.rend()) return;
    _state = &*found;
    _speedFactor = std::max(speedFactor, SlowestSpeed);
    _callbackTimingIdx = callbackTimingIdx;
    _callbackTiming = std::move(callback);
    Play();
}

void PetAnimator::Play() {
    if (!_state || !GetGameObject().IsActive()) return;
    ++_playing;
    _time = 0;
    _calledPasses = 0;
    _character->Play(_state->Clip);
    _clipSeconds = _character->LengthOf(_state->Clip);
}

void PetAnimator::OnUpdate() {
    if (!_state) return;
    _time += Time::Delta() * _speedFactor;
    if (_time >= _state->BeginDelay) Advance();
}

void PetAnimator::Advance() {
    const auto& state = *_state;
    const double time = _time - state.BeginDelay;
    const double frame = state.AnimDelay > 0 ? state.AnimDelay : DisplayFrame;
    const double pass = std::max(state.Frames, 1) * frame;
    const bool isEndless = state.LoopCount < 0;

    const bool calls =
        _callbackTiming && _callbackTimingIdx >= 0 && _callbackTimingIdx < state.Frames;
    const int playing = _playing;
    // One call per pass, and a long frame catches up on those it missed. With 4 frames of 0.1 and
    // index 2 the calls are due at 0.2, 0.6 and 1.0, so a jump from 0.1 to 0.7 makes two.
    while (calls && (isEndless || _calledPasses < state.LoopCount) &&
           time >= _calledPasses * pass + _callbackTimingIdx * frame) {
        ++_calledPasses;
        // A copy, since it may begin another state.
        Function<void()>{_callbackTiming}();
        // The callback has started a state, so the timings computed above no longer apply.
        if (_playing != playing) return;
    }

    const double sinceEnd = isEndless ? -1 : time - state.LoopCount * pass;
    // At 0.5 with passes of 0.4 the share is 0.25. After the last pass the clip holds its end, or
    // its start if LoopCount is 0.
    const double share = sinceEnd < 0 ? std::fmod(time, pass) / pass : state.LoopCount > 0;
    _character->Seek(static_cast<float>(share) * _clipSeconds);
    if (sinceEnd >= state.EndDelay && !_isIgnoreNextState) ChangeState(state.NextState);
}

}  // namespace game
