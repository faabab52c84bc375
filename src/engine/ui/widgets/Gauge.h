#pragma once

#include <string>

#include "engine/ui/widgets/Widget.h"

namespace engine {

// A bar that fills from the left and keeps its round ends, also with very little in it.
class Gauge final : public Widget {
public:
    DESCRIBE(Gauge, Widget);
    FIELD(Property<float>, Value){this, 1};  // shown from 0 to 1
    FIELD(Property<std::string>, Skin){this, "fill-gold"};
    FIELD(Property<std::string>, Track){this, "bar"};  // "" for none

    void Draw(DrawList& out, const Matrix& place, Color tint) override;
};

}  // namespace engine
