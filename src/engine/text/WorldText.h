#pragma once

#include <string>

#include "engine/draw/Visual.h"
#include "engine/text/TextBlock.h"

namespace engine {

// A text in the world, around its object. It is laid out only when it is drawn or measured.
class WorldText : public Graphic {
public:
    DESCRIBE(WorldText, Graphic);
    FIELD(Property<std::string>, Value){this};
    FIELD(Property<float>, Size){this, 28};  // in canvas units, as all its measures
    FIELD(Property<Color>, LowerTint){this};
    FIELD(Property<Color>, Outline){this, TextStyle().Outline};
    FIELD(Property<float>, OutlineWidth){this, 0};
    FIELD(Property<float>, Width){this, 0};  // at which it wraps; 0 is open

    WorldText();

    Vector2 Measure();
    void Draw(DrawList& out, const Matrix& place, Color tint) override;

private:
    const TextBlock& Laid();

    TextBlock _block;
    TextStyle _laidStyle;
    std::string _laidValue;
    float _laidWidth = 0;
    int _fontsVersion = 0;
};

}  // namespace engine
