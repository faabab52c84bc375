#pragma once

#include <vector>

#include "Prelude.h"

namespace engine {
class Graphic;
class Trail;
}  // namespace engine

namespace game {

// Dyes the pictures and trails of an effect in one of the colours of its template.
class FxRandomColor : public Component {
public:
    DESCRIBE(FxRandomColor);

    void SetRandomColor();
    void SetColor(Color color);

private:
    FIELD(std::vector<Ref<Graphic>>, _fxs, eRule::Optional);
    FIELD(std::vector<Ref<Trail>>, _trails, eRule::Optional);
    FIELD(std::vector<Color>, _randomColors) = {White};
};

}  // namespace game
