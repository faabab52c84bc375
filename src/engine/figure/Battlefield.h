#pragma once

#include <string>

#include "engine/draw/Visual.h"

namespace engine {

struct Scenery;

// A battle field, endless to both sides, with the middle of its walkable ground at the object. Its
// layers follow the camera by themselves.
class Battlefield : public Graphic {
public:
    DESCRIBE(Battlefield, Graphic);
    FIELD(Property<std::string>, SceneryName){this};  // "meadow"

    // Figures may walk this far above and below the object, in units of the world.
    static constexpr float HalfDepth = 4.5F;

    void Draw(DrawList& out, const Matrix& place, Color tint) override;
    bool IsAnimated() const override { return true; }
    std::string UnknownArt() override;
    void Enter(World& world, const Matrix& place) override;
    void DrawPiece(DrawList& out, const Matrix& place, int piece) override;

private:
    const Scenery* _scenery = nullptr;  // whose pieces have entered the world
};

}  // namespace engine
