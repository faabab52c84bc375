#include "engine/figure/Playback.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "engine/draw/Model.h"
#include "engine/figure/States.h"

namespace engine {

static constexpr float SecondsWithoutClip = 0.5F;
static constexpr float MostLoopsAtOnce = 1000;

// "hit" means every mark of that name, "hit 2" only that with this number.
static bool Means(std::string_view wanted, const Clip::Mark& mark) {
    const std::size_t blank = wanted.find(' ');
    if (wanted.substr(0, blank) != mark.Name) return false;
    if (blank == std::string_view::npos) return true;
    int value = 0;
    std::from_chars(wanted.data() + blank + 1, wanted.data() + wanted.size(), value);
    return value == mark.Value;
}

// Behind the events of the same time.
static void Insert(std::vector<Playback::Due>& events, Playback::Due due) {
    events.insert(std::ranges::upper_bound(events, due.Time, {}, &Playback::Due::Time), due);
}

float Playback::LengthOf(const State* state, const Clip* clip) {
    if (state && state->Seconds > 0) return state->Seconds;
    return clip ? clip->Seconds : state ? SecondsWithoutClip : 0;
}

void Playback::Begin(const State* state, const Clip* clip) {
    Clear();
    _state = state;
    _isRunning = true;
    Switch(clip);
}

void Playback::Switch(const Clip* clip) {
    if (!_state && !clip) return;
    _clip = clip;
    _length = LengthOf(_state, clip);
    _loops = clip && clip->Loops;
    if (_state) _loops = _state->Loops.value_or(_loops && _state->Next.empty());
    _events.clear();
    if (clip) AddMarks();
    if (_state) AddTimedCues();
    Seek(_time);
}

void Playback::AddMarks() {
    const float span = std::min(_clip->Seconds, _length);
    for (const Clip::Mark& mark : _clip->Marks) {
        const float time = std::clamp(mark.Time, 0.0F, 1.0F) * span;
        const std::size_t before = _events.size();
        for (std::size_t i = 0; _state && i < _state->Cues.size(); ++i) {
            const State::Cue& cue = _state->Cues[i];
            if (!Means(cue.Mark, mark)) continue;
            Insert(_events, {time, cue.Event, cue.Value.value_or(mark.Value)});
        }
        if (_events.size() == before) Insert(_events, {time, mark.Name, mark.Value});
    }
}

void Playback::AddTimedCues() {
    for (const State::Cue& cue : _state->Cues) {
        const auto isRaised = [&](const Due& due) {
            return due.Event == cue.Event && due.Value == cue.Value.value_or(due.Value);
        };
        if (!cue.At || (!cue.Mark.empty() && std::ranges::any_of(_events, isRaised))) continue;
        Insert(_events,
               {std::clamp(*cue.At, 0.0F, 1.0F) * _length, cue.Event, cue.Value.value_or(0)});
    }
}

void Playback::Stop() {
    _isRunning = false;
    ++_serial;
}

void Playback::Clear() {
    Stop();
    _state = nullptr;
    _clip = nullptr;
    _time = 0;
}

// The events of the very beginning are still to come there.
void Playback::Seek(float seconds) {
    if (!HasState()) return;
    _time =
        _loops ? std::fmod(std::max(seconds, 0.0F), _length) : std::clamp(seconds, 0.0F, _length);
    _next =
        _time == 0 ? 0 : std::ranges::upper_bound(_events, _time, {}, &Due::Time) - _events.begin();
}

const Playback::Due* Playback::Advance(float& seconds) {
    seconds = std::min(seconds, MostLoopsAtOnce * _length);
    while (_isRunning) {
        const bool isEventNext = _next < _events.size();
        const float stop = isEventNext ? _events[_next].Time : _length;
        if (_time + seconds < stop) {
            _time += seconds;
            break;
        }
        seconds = std::max(0.0F, seconds - (stop - _time));
        _time = stop;
        if (isEventNext) return &_events[_next++];
        if (_loops) {
            Seek(0);
        } else {
            _isRunning = false;
        }
    }
    return nullptr;
}

std::string_view Playback::Name() const { return _state ? _state->Name : ClipName(); }

std::string_view Playback::SpeedName() const { return _state ? _state->Speed : std::string_view(); }

std::string_view Playback::NextName() const { return _state ? _state->Next : std::string_view(); }

std::string_view Playback::ClipName() const {
    return _state ? _state->Clip : _clip ? _clip->Name : std::string_view();
}

std::string_view Playback::RestName() const {
    return _state && RestTime() > 0 ? _state->Rest : std::string_view();
}

float Playback::RestTime() const { return _clip ? _time - _clip->Seconds : 0; }

float Playback::ShareOf(const Clip& clip) const {
    const float share = _time / std::min(clip.Seconds, _length);
    return clip.Loops && share > 1 ? share - std::floor(share) : std::min(share, 1.0F);
}

}  // namespace engine
