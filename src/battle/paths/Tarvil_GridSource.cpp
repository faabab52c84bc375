/*
 * Builds a grid of square tiles and records which of them walls block. The first query for tiles
 * runs CalculateColliders, which creates the grid if there is none and then scans it. From the
 * walkable flags NumberIslands numbers the connected regions, separately for each corner rule.
 * AreConnected then only compares two numbers, until a new scan clears them.
 */
#include "battle/paths/Tarvil_GridSource.h"

#include <algorithm>

#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"

namespace game {

COMPONENT(Tarvil_GridSource);

namespace {

constexpr float SmallestTile = 0.01F;
constexpr float ScanShare = 0.25F;  // of a tile's edge: the radius that must be free of walls

// From the lower left corner to the pivot, in shares of the grid's size.
constexpr Vector2 PivotShares[] = {{0, 0}, {0, 1}, {0.5F, 0.5F}, {1, 1}, {1, 0}};

// What is no number gives 0.
int IndexWithin(float place, int count) {
    // The clamp comes before the cast, since a float too large for an int cannot be converted.
    // With 10 tiles, 3.7 gives 3, -2 gives 0 and 40 gives 9.
    return place > 0 ? static_cast<int>(std::min(place, static_cast<float>(count - 1))) : 0;
}

}  // namespace

std::span<const Tarvil_TileData> Tarvil_GridSource::Tiles() {
    if (_tiles.empty()) CalculateColliders();
    return _tiles;
}

const Tarvil_TileData* Tarvil_GridSource::GetTileDataAt(int column, int row) {
    // This comes before the range test, because creating the grid may raise width and height to 1.
    const auto tiles = Tiles();
    const bool isInside = column >= 0 && column < width && row >= 0 && row < height;
    return isInside ? &tiles[column * height + row] : nullptr;
}

const Tarvil_TileData& Tarvil_GridSource::GetTileDataAtWorldPosition(Vector2 point) {
    // _minPos is set only when the grid is created, so the tiles must exist before the point is
    // measured against it.
    const auto tiles = Tiles();
    return tiles[IndexWithin((point.X - _minPos.X) / tileDiameter, width) * height +
                 IndexWithin((point.Y - _minPos.Y) / tileDiameter, height)];
}

void Tarvil_GridSource::CreateGrid() {
    width = std::max(width, 1);
    height = std::max(height, 1);
    tileDiameter = std::max(tileDiameter, SmallestTile);
    const Vector2 pivot = PivotShares[static_cast<int>(gridPivot)];
    // A centred grid of 4 by 2 tiles of 0.5 at the origin has its lower left corner at (-1, -0.5),
    // and its first tile's centre at (-0.75, -0.25).
    _minPos = gridPosition - Vector2{pivot.X * width, pivot.Y * height} * tileDiameter;

    for (int x = 0; x < width; ++x) {
        for (int y = 0; y < height; ++y) {
            const Vector2 cell{static_cast<float>(x), static_cast<float>(y)};
            const Vector2 centre = _minPos + (cell + Vector2{0.5F, 0.5F}) * tileDiameter;
            const bool isMarked = std::ranges::count(UnwalkableTiles, cell) > 0;
            // The order of the two loops must match IndexOf: with a height of 5, column 2 and row
            // 3 is tile 13.
            _tiles.push_back({x, y, centre, !isMarked, isMarked});
        }
    }
}

void Tarvil_GridSource::CalculateColliders() {
    if (_tiles.empty()) CreateGrid();
    const auto isBlocked = [&](Vector2 centre) {
        return std::ranges::any_of(
            Physics::OverlapCircle(centre, tileDiameter * ScanShare, ObstaclesLayer),
            [](const Collider* collider) { return !collider->IsArea; });
    };
    for (Tarvil_TileData& tile : _tiles) {
        if (!tile.walkableLock) tile.isWalkable = !UsePhysics2D || !isBlocked(tile.WorldPosition);
    }
    // The flags may have changed, so both numberings are void. AreConnected makes each anew when
    // it is next asked for.
    for (std::vector<int>& islands : _islands) islands.clear();
}

// Of two walkable neighbours: whether the step between them is a diagonal past a blocked tile.
bool Tarvil_GridSource::CheckCorner(const Tarvil_TileData& a, const Tarvil_TileData& b) const {
    // From (2, 3) to (3, 4) this tests (2, 4) and (3, 3). For a straight step the two are a and b
    // themselves, which are walkable, so the result is false.
    return !_tiles[a.gridX * height + b.gridY].isWalkable ||
           !_tiles[b.gridX * height + a.gridY].isWalkable;
}

bool Tarvil_GridSource::AreConnected(const Tarvil_TileData& a, const Tarvil_TileData& b,
                                     bool cutCorners) {
    // The flag serves as the index: 0 without cut corners, 1 with them. Two blocked tiles would
    // both have the number 0 and count as connected, so callers must rule them out first.
    std::vector<int>& islands = _islands[cutCorners];
    if (islands.empty()) islands = NumberIslands(cutCorners);
    return islands[IndexOf(a)] == islands[IndexOf(b)];
}

// Tiles that can be reached from each other get the same number, blocked ones 0.
std::vector<int> Tarvil_GridSource::NumberIslands(bool cutCorners) {
    std::vector<int> islands(_tiles.size());
    std::vector<const Tarvil_TileData*> reached;
    int island = 0;
    const auto reach = [&](const Tarvil_TileData& tile) {
        // A tile gets its number as it enters the stack, so none is pushed twice and the fill
        // ends.
        if (islands[IndexOf(tile)] != 0) return;
        islands[IndexOf(tile)] = island;
        reached.push_back(&tile);
    };
    for (const Tarvil_TileData& seed : _tiles) {
        if (!seed.isWalkable) continue;
        ++island;
        // A seed that already belongs to an island pushes nothing, and the loop ends at once. Its
        // number is then skipped, which does no harm, as numbers are only compared for equality.
        for (reach(seed); !reached.empty();) {
            const Tarvil_TileData& tile = *reached.back();
            reached.pop_back();
            ForEachNeighbor(tile, cutCorners, reach);
        }
    }
    return islands;
}

}  // namespace game
