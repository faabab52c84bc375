#pragma once

#include <functional>

#include "shell/Screen.h"

namespace game {

// One card of Find the Pairs. It shows what it is told: the record is ahead of the animations.
class EventFindingSamePictureBlock : public Component {
public:
    DESCRIBE(EventFindingSamePictureBlock);

    static constexpr double TurnSeconds = 0.7;

    enum class eLook { Back, Hint, Open, Found };

    void Show(eLook look, int picture);  // at once, and ends all animations
    void Turn(eLook look, int picture);
    void Deal(double delay);
    void PlayAnswerAnim();
    void ShakeHead();
    void ClearAnim(double delay);

    std::function<void()> OnTap;

private:
    FIELD(Ref<GameObject>, _goBody);
    FIELD(Ref<GameObject>, _goFront);
    FIELD(Ref<Image>, _imgCard);
    FIELD(Ref<GameObject>, _goFound);
    FIELD(Ref<GameObject>, _goFxHint);
    FIELD(Ref<GameObject>, _goFxSelect);

    HANDLER(OnclickSelf) { OnTap(); }
    void Dress(eLook look, int picture);
    Tween& Animate();
};

}  // namespace game
