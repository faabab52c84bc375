#pragma once

#include "Prelude.h"
#include "engine/figure/Figure.h"

namespace game {

// `stand model=`: a figure that stands large on the rug of its room.
class Stand : public Component {
public:
    DESCRIBE(Stand);

    void Show(const std::string& model) { _figure->ModelName = model; }
    void Cheer();  // once, then it idles again
    Figure& GetFigure() const { return *_figure; }

private:
    FIELD(Ref<Figure>, _figure);
};

// The field is drawn coarsely behind popups, but not above a `sheet`, which is there to show it.
void ApplyRenderScale();

}  // namespace game
