#pragma once

#include <string_view>
#include <vector>

namespace engine {

struct Clip;
struct Model;
struct State;

// How far a state has come, and which of its events are still to be raised.
class Playback {
public:
    struct Due {
        float Time;
        std::string_view Event;
        int Value;
    };

    // Either may be null, but not both.
    void Begin(const State* state, const Clip* clip);
    void Switch(const Clip* clip);  // goes on with that of another model
    void Stop();
    void Clear();
    void Seek(float seconds);

    // Uses up the seconds as far as the next event and answers it; null when they are used up or
    // the state has ended.
    const Due* Advance(float& seconds);

    bool HasState() const { return _state || _clip; }
    bool IsRunning() const { return _isRunning; }
    int Serial() const { return _serial; }  // changes when it is begun, stopped or cleared
    float Time() const { return _time; }
    std::string_view Name() const;
    std::string_view SpeedName() const;
    std::string_view NextName() const;

    // What is to be shown: a clip of this name, at a share of its length.
    std::string_view ClipName() const;
    float ShareOf(const Clip& clip) const;
    // What is to be shown in its place once it is over, and for how long that has been; else "".
    std::string_view RestName() const;
    float RestTime() const;

    static float LengthOf(const State* state, const Clip* clip);

private:
    void AddMarks();
    void AddTimedCues();

    const State* _state = nullptr;
    const Clip* _clip = nullptr;
    std::vector<Due> _events;  // by time
    std::size_t _next = 0;
    float _time = 0;
    float _length = 0;
    int _serial = 0;
    bool _loops = false;
    bool _isRunning = false;
};

}  // namespace engine
