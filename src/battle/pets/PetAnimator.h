#pragma once

#include <string_view>

#include "Prelude.h"
#include "tables/collection/PetAnimData.h"

namespace engine {
class Figure;
}

namespace game {

// Plays the states of a pet on a figure, on the field or on a screen. The clip follows the frames
// of the state, and raises nothing by itself.
class PetAnimator : public Component {
public:
    DESCRIBE(PetAnimator);

    void SetAnimData(const PetAnimData& data);  // and stands idle; the data must outlive it
    const PetAnimData* GetAnimData() const { return _myData; }

    // From its beginning. The callback comes in each pass, as the frame of that index begins. A
    // state that the pet does not have changes nothing.
    void ChangeState(std::string_view state, float speedFactor = 1, int callbackTimingIdx = -1,
                     Function<void()> callback = {});
    std::string_view GetState() const { return _state ? _state->State : ""; }

private:
    void OnEnable() override { Play(); }
    void OnUpdate() override;
    void Play();
    void Advance();

    FIELD(Ref<Figure>, _character);
    FIELD(bool, _isIgnoreNextState) = false;

    const PetAnimData* _myData = nullptr;
    const PetAnimData::PetAnimationData* _state = nullptr;
    Function<void()> _callbackTiming;
    int _callbackTimingIdx = -1;
    float _speedFactor = 1;
    float _clipSeconds = 0;
    double _time = 0;       // in the state, at speed 1
    int _calledPasses = 0;  // in which the callback has come
    int _playing = 0;       // counts the beginnings
};

}  // namespace game
