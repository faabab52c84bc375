#include "Prelude.h"
#include "engine/ui/widgets/Gradient.h"

namespace game {

// Lets the colours of a gradient wander to and fro.
class UIGradientTween : public Component {
public:
    DESCRIBE(UIGradientTween);

private:
    FIELD(Ref<Gradient>, _uiGradient);

    void OnCreate() override {
        Tween::Start(this)
            .To(_uiGradient, &Gradient::Offset, 0.21F, 1)
            .To(_uiGradient, &Gradient::Offset, -0.36F, 1)
            .Loop(-1, eLoop::BackAndForth)
            .RealTime();
    }
};
COMPONENT(UIGradientTween);

}  // namespace game
