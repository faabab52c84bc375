#pragma once

#include <vector>

#include "Prelude.h"
#include "battle/paths/Tarvil_GridSource.h"
#include "engine/object/Manager.h"

namespace game {

class Entity;

// The points that an actor has still to pass; the next one is the last.
using Waypoints = std::vector<Vector2>;

class WendixPathfindingConfig : public Manager<WendixPathfindingConfig> {
public:
    DESCRIBE(WendixPathfindingConfig);
    FIELD(int, GridIndex) = 0;
    FIELD(bool, CutCorners) = false;  // diagonal steps may graze a blocked tile
};

// Finds the way around walls, by A* on a grid of tiles.
class WendixPathfinder : public Manager<WendixPathfinder> {
public:
    DESCRIBE(WendixPathfinder);
    FIELD(std::vector<Ref<Tarvil_GridSource>>, grids);

    Tarvil_GridSource* GetGrid(int index) const;  // null outside the list
    bool IsWalkable(Vector2 point, const WendixPathfindingConfig& config) const;

    // To be called whenever walls have come or gone.
    void CalculateColliders();

    // With no wall in between, the path is the centre of the goal's tile alone. A blocked goal
    // leaves it as it is. An actor that stands in a wall or is walled in is put back on the field
    // and gets an empty one.
    void FindPath(Waypoints& path, Vector2 from, Vector2 to, const WendixPathfindingConfig& config,
                  Entity& actor);

private:
    using Tile = Tarvil_TileData;

    // What a search knows of a tile. It counts only if `Search` is the number of the present one.
    struct Visit {
        unsigned Search = 0;
        bool IsClosed = false;
        int Cost = 0;
        int Estimate = 0;
        const Tile* Parent = nullptr;
    };

    void OnEnable() override { CalculateColliders(); }
    void Search(Tarvil_GridSource& grid, const Tile& start, const Tile& goal, bool cutCorners);
    int TakeCheapestOpen();

    std::vector<Visit> _visits;  // by the index of the tile
    std::vector<int> _openList;  // in the order of entry, which decides between equal costs
    unsigned _search = 0;
};

}  // namespace game
