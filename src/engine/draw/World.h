#pragma once

#include <vector>

#include "engine/base/Geometry.h"

namespace engine {

class DrawList;
class GameObject;
class Visual;

// Draws what the camera sees: by order; within one order first what stands on the ground, the
// farthest first, then all else as it comes in the tree.
class World {
public:
    void Draw(DrawList& out);

    // For `Visual::Enter`. `foot` is the row of the screen on which the piece stands.
    void Add(Visual& visual, const Matrix& place, int order, int piece = 0);
    void AddStanding(Visual& visual, const Matrix& place, int order, float foot, int piece = 0);

private:
    struct Piece {
        Visual* Owner;
        Matrix Place;
        int Number;
    };
    struct Rank {
        int Order;
        float Foot;
        int Index;
    };

    void Visit(const GameObject& object, const Matrix& parent);

    std::vector<Piece> _pieces;
    std::vector<Rank> _ranks;
};

}  // namespace engine
