#pragma once

#include <string>

#include "engine/draw/Picture.h"
#include "engine/draw/Visual.h"

namespace engine {

// A picture or a skin in the world.
class Sprite : public Graphic {
public:
    DESCRIBE(Sprite, Graphic);
    FIELD(Property<std::string>, Image){this};  // name of a skin or a picture; "" shows nothing
    FIELD(Property<bool>, FlipX){this, false};

    // With a size, in canvas units, it fills a box around its object; skins need one.
    FIELD(Property<float>, Width){this, 0};
    FIELD(Property<float>, Height){this, 0};
    // For bars: the share of the box that is drawn, from the left. A skin keeps its round ends.
    FIELD(Property<float>, Amount){this, 1};
    // It is sorted among the figures of its order by the height of its origin.
    FIELD(Property<bool>, Stands){this, false};

    void Draw(DrawList& out, const Matrix& place, Color tint) override;
    std::string UnknownArt() override;
    void Enter(World& world, const Matrix& place) override;

private:
    void FindImage();

    std::string _found;  // the name that was last looked up
    int _atlasVersion = 0;
    const Picture* _picture = nullptr;
    const Skin* _skin = nullptr;
};

// One colour over the whole view of the world, black unless it is told otherwise.
class Fade : public Graphic {
public:
    DESCRIBE(Fade, Graphic);
    Fade();

    void Draw(DrawList& out, const Matrix& place, Color tint) override;
};

}  // namespace engine
