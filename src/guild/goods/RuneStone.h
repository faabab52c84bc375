#pragma once

#include "shell/Screen.h"

namespace game {

enum class eRuneBuffType : int;

// For what a rune says of itself, and for what it still waits for.
constexpr Color RuneText{0.79F, 0.8F, 0.95F, 1};
constexpr Color RuneWaits{1, 0.69F, 0.63F, 1};

// `rune-stone size= halo=`: a guild rune, and its light when it has grown.
class RuneStone : public Component {
public:
    DESCRIBE(RuneStone);

    void Show(eRuneBuffType rune, bool isAwake);
    void ShowEffect(double delay = 0);

private:
    FIELD(Ref<Image>, _imgBuffIcon);
    FIELD(Ref<Image>, _imgEffect);

    void OnDisable() override;
};

}  // namespace game
