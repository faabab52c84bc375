#pragma once

#include <functional>

#include "shell/Screen.h"

namespace game {

// One square of the large board. It shows what it is told: the record is ahead of the animations.
class EventMatchWordBlock : public Component {
public:
    DESCRIBE(EventMatchWordBlock);

    static constexpr double FallSeconds = 0.6;  // until the stamp lands, or is gone
    static constexpr double RiseSeconds = 1.4;

    enum class eChoice { None, Open, Barred, Chosen };  // its part in the move that is being made

    // At once, and ends all animations.
    void Show(bool isStamped, bool isAnswer, bool isHidden, eChoice choice);
    void PlayPickStampAnim();
    void PlayRemoveStampAnim(double seconds);
    void ShowFxLighting(double delay);

    std::function<void()> OnTap;

private:
    FIELD(Ref<GameObject>, _goBody);
    FIELD(Ref<Image>, _imgStamp);
    FIELD(Ref<GameObject>, _goAnswerHint);
    FIELD(Ref<GameObject>, _goCheck);
    FIELD(Ref<GameObject>, _goFxLighting);
    FIELD(Ref<Group>, _shade);

    HANDLER(OnClickSelf) { OnTap(); }
    Tween& Animate();
};

}  // namespace game
