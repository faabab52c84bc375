/*
 * Plans paths on a tile grid and leaves the costly search for last. FindPath first sorts out
 * blocked goals and actors that are walled in, then tries the straight way. Failing that, Search
 * fills _visits with costs and parents, and FindPath follows the parents from goal to start, which
 * puts the next waypoint at the back. The vectors are reused between searches, so one search must
 * end before another begins.
 */
#include "battle/paths/WendixPathfinder.h"

#include <algorithm>
#include <cstdlib>

#include "battle/Entity.h"
#include "engine/physics/Physics.h"

namespace game {

COMPONENT(WendixPathfindingConfig);
COMPONENT(WendixPathfinder);

namespace {

// Whole numbers close to the ratio of a tile's edge to its diagonal, 1 to 1.41. A diagonal at 14
// is thus cheaper than two straight steps at 20.
constexpr int StraightCost = 10;
constexpr int DiagonalCost = 14;
constexpr float Clearance = 0.2F;  // that a straight way keeps from walls

bool IsWallBetween(Vector2 a, Vector2 b) {
    return Physics::CircleCast(a, Clearance, b - a, Distance(a, b), Layers::MaskOf(Layers::Wall))
        .has_value();
}

}  // namespace

Tarvil_GridSource* WendixPathfinder::GetGrid(int index) const {
    return index >= 0 && index < std::ssize(grids) ? grids[index].Get() : nullptr;
}

bool WendixPathfinder::IsWalkable(Vector2 point, const WendixPathfindingConfig& config) const {
    Tarvil_GridSource* grid = GetGrid(config.GridIndex);
    return grid && grid->IsWalkable(point);
}

void WendixPathfinder::CalculateColliders() {
    for (const Ref<Tarvil_GridSource>& grid : grids) grid->CalculateColliders();
}

// Nearly every call ends at the test for walls, so the search itself is rare.
void WendixPathfinder::FindPath(Waypoints& path, Vector2 from, Vector2 to,
                                const WendixPathfindingConfig& config, Entity& actor) {
    Tarvil_GridSource* grid = GetGrid(config.GridIndex);
    if (!grid) return path.clear();
    const Tile& start = grid->GetTileDataAtWorldPosition(from);
    const Tile& goal = grid->GetTileDataAtWorldPosition(to);
    // An actor that stands in a wall passes this test even if its goal is blocked, so that it is
    // still put back below.
    if (start.isWalkable && !goal.isWalkable) return;

    path.clear();
    if (!start.isWalkable || !grid->AreConnected(start, goal, config.CutCorners)) {
        actor.PositionReset();
    } else if (!IsWallBetween(start.WorldPosition, goal.WorldPosition)) {
        path.push_back(goal.WorldPosition);
    } else {
        Search(*grid, start, goal, config.CutCorners);
        // The start's tile is left out, so the actor is not led back to the centre of the tile it
        // stands on.
        for (const Tile* tile = &goal; tile != &start;) {
            path.push_back(tile->WorldPosition);
            tile = _visits[grid->IndexOf(*tile)].Parent;
        }
    }
}

// The two tiles are connected, so the open list never runs dry before the goal is reached.
void WendixPathfinder::Search(Tarvil_GridSource& grid, const Tile& start, const Tile& goal,
                              bool cutCorners) {
    const auto tiles = grid.Tiles();
    // The size is settled before the loop, because here and there are references into the vector
    // and would not survive its growth.
    if (_visits.size() < tiles.size()) _visits.resize(tiles.size());
    _openList.clear();
    // The new number makes all older visits invalid without clearing them. The start gets cost 0
    // and no parent, and it never enters the open list.
    _visits[grid.IndexOf(start)] = {.Search = ++_search};

    for (const Tile* tile = &start; tile != &goal; tile = &tiles[TakeCheapestOpen()]) {
        Visit& here = _visits[grid.IndexOf(*tile)];
        here.IsClosed = true;
        grid.ForEachNeighbor(*tile, cutCorners, [&](const Tile& next) {
            Visit& there = _visits[grid.IndexOf(next)];
            const bool isStraight = next.gridX == tile->gridX || next.gridY == tile->gridY;
            const int cost = here.Cost + (isStraight ? StraightCost : DiagonalCost);
            if (there.Search != _search) {
                // The estimate counts straight steps only. For 3 columns and 4 rows it is 70,
                // though three diagonals and one straight step cost 52, so the search leans
                // towards the goal and the route found need not be the cheapest.
                const int steps =
                    std::abs(next.gridX - goal.gridX) + std::abs(next.gridY - goal.gridY);
                there = {_search, false, cost, StraightCost * steps, tile};
                _openList.push_back(grid.IndexOf(next));
            } else if (!there.IsClosed && cost < there.Cost) {
                // The tile is already in the open list, which needs no reordering, as
                // TakeCheapestOpen compares the sums afresh each time.
                there.Cost = cost;
                there.Parent = tile;
            }
        });
    }
}

int WendixPathfinder::TakeCheapestOpen() {
    // Of equal sums the first entry is taken, and erasing keeps the rest in order. The list must
    // not be empty, since the result is dereferenced at once.
    const auto cheapest = std::ranges::min_element(
        _openList, {}, [&](int tile) { return _visits[tile].Cost + _visits[tile].Estimate; });
    const int tile = *cheapest;
    _openList.erase(cheapest);
    return tile;
}

}  // namespace game
