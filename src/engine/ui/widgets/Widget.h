#pragma once

#include <string_view>

#include "engine/base/Geometry.h"
#include "engine/draw/Visual.h"

namespace engine {

class Rect;

// Base of what is drawn into the `Rect` of its object.
class Widget : public Graphic {
public:
    DESCRIBE(Widget, Graphic);

    Rect& GetRect() const;

    // The room that it needs. A height that the box does not state is negative.
    virtual float NaturalWidth(float /*height*/) { return 0; }
    virtual float NaturalHeight(float /*width*/) { return 0; }
    virtual bool HasOwnSize() { return false; }  // it does not stretch unless it is told to

protected:
    // Nothing is drawn for an unknown name or an empty box.
    static void DrawSkin(DrawList& out, std::string_view skin, const Matrix& place, Box box,
                         Color tint);

private:
    mutable Rect* _rect = nullptr;
};

}  // namespace engine
