#pragma once

#include "engine/figure/Effect.h"
#include "shell/Screen.h"

namespace game {

// A costume that comes in a puff of feathers and then shows its moves, round and round.
class CostumePreview : public Component {
public:
    DESCRIBE(CostumePreview);

    void Show(int costumeId);  // one without a figure leaves the last one
    void Play(UICostumeData data, bool isBow);

private:
    FIELD(Ref<Figure>, _anim);
    FIELD(Ref<Effect>, _fx);

    void OnDisable() override;
    void PlayClip(std::string_view clip);
    void PlayNext();

    std::span<const std::string_view> _animOrder;
    std::size_t _curAnimIdx = 0;
};

}  // namespace game
