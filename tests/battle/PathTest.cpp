/*
 * Checks how routes are laid around walls on a grid of half-unit tiles, and that a monster can
 * walk one. Walls come first, each followed by a new scan; Route then asks the shared pathfinder
 * for a path on behalf of the scarecrow, whose count of resets tells whether it was put back.
 * Waypoints are the centres of tiles, so their coordinates end in .25 or .75.
 */
#include "MonsterTest.h"

namespace game {
namespace {

class PathTest : public MonsterTest {
protected:
    // Blocks a rectangle whose edges are those of tiles.
    static void AddWall(Box box) {
        GameObject& wall = GameObject::Create("Wall", nullptr, false);
        wall.Layer = Layers::Wall;
        wall.Position = Vector3{(box.Left + box.Right) / 2, (box.Bottom + box.Top) / 2, 0};
        auto& collider = wall.AddComponent<Collider>();
        collider.Width = box.Width();
        collider.Height = box.Height();
        wall.SetActive(true);
        // The pathfinder has to scan again to learn of the new wall.
        WendixPathfinder::ins->CalculateColliders();
    }

    // In the order of walking.
    Waypoints Route(Vector2 from, Vector2 to, Waypoints path = {}) {
        // The path comes back with the goal first, hence the reversed copy. What it held before
        // stays when the goal is blocked.
        WendixPathfinder::ins->FindPath(path, from, to, *WendixPathfindingConfig::ins, *Hero);
        return {path.rbegin(), path.rend()};
    }
};

TEST_F(PathTest, AFreeLineIsOneWaypointAndPlacesOutsideAreOnTheBorder) {
    EXPECT_EQ(Route({0, 0}, {3.1F, -2.1F}), (Waypoints{{3.25F, -2.25F}}));
    EXPECT_EQ(Route({0, 0}, {-99, 99}), (Waypoints{{-16.75F, 5.25F}}));
}

TEST_F(PathTest, OfTwoEqualWaysAroundAWallTheOneFoundFirstIsTaken) {
    // The wall is the single tile around (0.75, 0.25), so the ways above and below it are equally
    // long.
    AddWall({0.5F, 0, 1, 0.5F});
    EXPECT_EQ(Route({0.25F, 0.25F}, {1.25F, 0.25F}),
              (Waypoints{{0.25F, -0.25F}, {0.75F, -0.25F}, {1.25F, -0.25F}, {1.25F, 0.25F}}));
    WendixPathfindingConfig::ins->CutCorners = true;
    EXPECT_EQ(Route({0.25F, 0.25F}, {1.25F, 0.25F}), (Waypoints{{0.75F, -0.25F}, {1.25F, 0.25F}}));
}

TEST_F(PathTest, WhoIsInAWallOrWalledInIsPutBackButABlockedGoalChangesNothing) {
    AddWall({2, -9, 3, 9});
    const Waypoints old{{1, 1}};
    EXPECT_EQ(Route({0, 0}, {2.5F, 0}, old), old);
    EXPECT_EQ(Hero->Resets, 0);
    EXPECT_EQ(Route({2.5F, 0}, {0, 0}, old), Waypoints());
    EXPECT_EQ(Route({0, 0}, {4, 0}, old), Waypoints());
    EXPECT_EQ(Hero->Resets, 2);
}

TEST_F(PathTest, AGoalThatIsTheLastTileOfACorridorIsReached) {
    // Together the walls leave a bent passage: from (16.25, 4.75) up to (16.25, 5.25), then right
    // to the goal.
    AddWall({-20, -9, 16, 9});
    AddWall({16, -9, 20, 4.5F});
    AddWall({16.5F, 4.5F, 20, 5});
    EXPECT_EQ(Route({16.25F, 4.75F}, {16.75F, 5.25F}),
              (Waypoints{{16.25F, 5.25F}, {16.75F, 5.25F}}));
    EXPECT_EQ(Hero->Resets, 0);
}

TEST_F(PathTest, TilesMarkedByHandOutlastScansAndAMissingGridGivesNoPath) {
    auto& grid = GameObject::Create("Grid").AddComponent<Tarvil_GridSource>();
    grid.width = grid.height = 2;
    grid.gridPivot = GridPivot::BottomLeft;
    // Tile {7, 7} lies outside the grid of 2 by 2 and must do no harm.
    grid.UnwalkableTiles = {{1, 0}, {7, 7}};
    grid.CalculateColliders();
    grid.CalculateColliders();
    EXPECT_FALSE(grid.IsWalkable({1.5F, 0.5F}));
    EXPECT_TRUE(grid.IsWalkable({0.5F, 0.5F}));

    WendixPathfindingConfig::ins->GridIndex = 1;
    EXPECT_EQ(Route({0, 0}, {3, 0}), Waypoints());
}

TEST_F(PathTest, AMonsterWalksAroundAWall) {
    AddWall({2, -1.5F, 2.5F, 1.5F});
    Spawn("EnemyDewSlime", {4, 0});
    Run(10);
    EXPECT_GT(Hero->Hits, 0);
}

}  // namespace
}  // namespace game
