#pragma once

#include <span>
#include <vector>

#include "Prelude.h"
#include "engine/data/Enum.h"
#include "engine/object/Layers.h"

namespace game {

// Which point of a grid its position names.
ENUM(GridPivot, BottomLeft, UpLeft, Center, UpRight, BottomRight);

struct Tarvil_TileData {
    int gridX = 0;
    int gridY = 0;
    Vector2 WorldPosition;  // of its centre
    bool isWalkable = true;
    bool walkableLock = false;  // marked by hand: no scan changes it
};

// A rectangle of square tiles that knows where walls stand. The tiles are made at first use.
class Tarvil_GridSource : public Component {
public:
    DESCRIBE(Tarvil_GridSource);
    FIELD(int, width) = 1;
    FIELD(int, height) = 1;
    FIELD(float, tileDiameter) = 1;
    FIELD(Vector2, gridPosition);
    FIELD(GridPivot, gridPivot) = GridPivot::Center;
    FIELD(bool, UsePhysics2D) = true;              // without it no wall blocks a tile
    FIELD(std::vector<Vector2>, UnwalkableTiles);  // column and row of those marked by hand
    Layers::Mask ObstaclesLayer = Layers::MaskOf(Layers::Wall);

    const Tarvil_TileData* GetTileDataAt(int column, int row);  // null outside
    // A point outside gives the nearest tile of the border.
    const Tarvil_TileData& GetTileDataAtWorldPosition(Vector2 point);
    bool IsWalkable(Vector2 point) { return GetTileDataAtWorldPosition(point).isWalkable; }

    // Looks anew which tiles the solid colliders block.
    void CalculateColliders();

    std::span<const Tarvil_TileData> Tiles();
    int IndexOf(const Tarvil_TileData& tile) const { return tile.gridX * height + tile.gridY; }

    // The walkable tiles one step away, column by column from the lower left.
    template <class Visit>
    void ForEachNeighbor(const Tarvil_TileData& tile, bool cutCorners, Visit visit) {
        for (int x = tile.gridX - 1; x <= tile.gridX + 1; ++x) {
            for (int y = tile.gridY - 1; y <= tile.gridY + 1; ++y) {
                const Tarvil_TileData* next = GetTileDataAt(x, y);
                if (!next || next == &tile || !next->isWalkable) continue;
                if (cutCorners || !CheckCorner(tile, *next)) visit(*next);
            }
        }
    }

    // Whether any route joins two walkable tiles. It costs no search.
    bool AreConnected(const Tarvil_TileData& a, const Tarvil_TileData& b, bool cutCorners);

private:
    void CreateGrid();
    bool CheckCorner(const Tarvil_TileData& a, const Tarvil_TileData& b) const;
    std::vector<int> NumberIslands(bool cutCorners);

    Vector2 _minPos;
    std::vector<Tarvil_TileData> _tiles;  // column after column
    std::vector<int> _islands[2];         // of each tile, without and with cut corners
};

}  // namespace game
