/*
 * Checks the cell grid of a battle map and the searches on it: blocked cells, unit sizes, straight
 * lines, paths and joined regions. Most tests draw a small map as text or create an empty one,
 * pass its address to a finder with OnInit, and then mark or query cells through the finder. The
 * finder writes its marks into that same map, so a test can read them back from there.
 */
#include <gmock/gmock.h>

#include "LogCapture.h"
#include "battle/map/BattleMap.h"
#include "battle/map/GroundTypes.h"
#include "battle/map/MapFindAstar.h"
#include "battle/map/MapFindBfs.h"
#include "battle/map/MapUnionFind.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;

constexpr int kSize = 10000;

/// Creates cells of size 10000 from (0, 0) on. The highest row is drawn first; '#' is blocked.
MapBaseInfo Draw(std::initializer_list<const char*> rows) {
    MapBaseInfo info;
    // RowNum is the number of cells along x, and ColumnNum the number along z. All strings need
    // the length of the first one, because it sets how many characters are read from each.
    const int columnNum = static_cast<int>(rows.size());
    info.InitCells(0, 0, kSize, static_cast<int>(std::string_view(*rows.begin()).size()),
                   columnNum);
    int z = columnNum;
    for (const char* row : rows) {
        --z;
        for (int x = 0; x < info.RowNum; ++x)
            info.cellInfo[static_cast<size_t>(x + z * info.RowNum)].block = row[x] == '#';
    }
    return info;
}

// Turns a map back into the form that Draw takes, highest z first, with a line break after each
// row.
std::string Blocks(const MapBaseInfo& info) {
    std::string drawn;
    for (int z = info.ColumnNum - 1; z >= 0; --z) {
        for (int x = 0; x < info.RowNum; ++x)
            drawn += info.cellInfo[static_cast<size_t>(x + z * info.RowNum)].block ? '#' : '.';
        drawn += '\n';
    }
    return drawn;
}

// Middle(1, 2) is (15000, 0, 25000). Indices outside the grid work too and give positions beyond
// its edge.
LogicVector3 Middle(int x, int z) {
    return {x * kSize + kSize / 2, 0, z * kSize + kSize / 2};
}

TEST(Grid, CoversTheWholeBattlefield) {
    BattleNavMeshMap map;
    map.OnInit(nullptr);
    MapFindBfs grid;
    grid.OnInit(&map.mBaseInfo);
    int x, z;
    EXPECT_TRUE(grid.GetCellIndexByPos({0, 0, -39000}, x, z));
    EXPECT_THAT((std::array{x, z}), ElementsAre(50, 40));
    EXPECT_EQ(grid.GetCellPassFlag(x, z, 3), 0u);
    // The results fit cells of 4000 counted from -200000 with division that rounds towards zero:
    // -3999 / 4000 is 0, so a strip just below the low edge still belongs to cell 0, while -4000 /
    // 4000 is -1 and is refused.
    EXPECT_TRUE(grid.GetCellIndexByPos({-203999, 0, 199999}, x, z));
    EXPECT_THAT((std::array{x, z}), ElementsAre(0, 99));
    EXPECT_FALSE(grid.GetCellIndexByPos({-204000, 0, 0}, x, z));
    EXPECT_FALSE(grid.GetCellIndexByPos({200000, 0, 0}, x, z));

    EXPECT_EQ(map.GetBlockId({0, 0, -39000}), 0);
    EXPECT_EQ(map.GetBlockId({0, 0, -210000}), 1);
    LogicVector3 normal;
    EXPECT_TRUE(map.GetMapPosNormal({0, 0, 0}, normal));
    EXPECT_EQ(normal, LogicVector3::up);
    EXPECT_FALSE(map.GetMapPosNormal({0, 0, 200000}, normal));
}

TEST(Grid, QueriesWithUnitSizeIgnoreBlockedCells) {
    BattleNavMeshMap map;
    map.OnInit(nullptr);
    MapFindBfs grid;
    grid.OnInit(&map.mBaseInfo);
    grid.MarkMapCellStaticStatus(50, 50, 5, 1);
    // Both points lie in row 50 of the grid, in cells 40 and 60, so the line between them crosses
    // the marked cells around 50.
    const LogicVector3 from{-40000, 0, 2000}, to{40000, 0, 2000};
    EXPECT_TRUE(grid.HasBlockBetween(from, to, CellBlockType::StaticBlock));
    EXPECT_FALSE(grid.HasBlockBetween(from, to, 3, CellBlockType::StaticBlock));
    EXPECT_TRUE(map.IsPostionCanReach(to));
    TList<LogicVector3> path;
    EXPECT_FALSE(map.CalculatePath(from, to, 0, path));
    // The result is true although the path stays empty, so a caller has to look at the number of
    // points as well.
    EXPECT_TRUE(grid.FindPosPath(from, to, 3, 3, path, 0));
    EXPECT_EQ(path.Count(), 0);
}

TEST(Grid, ChecksAllCellsUnderAUnit) {
    MapBaseInfo info = Draw({".....",  //
                             "...#.",  //
                             ".....",  //
                             "....."});
    MapFindBfs grid;
    grid.OnInit(&info);
    // The blocked cell is (3, 2). Size 3 at (2, 1) covers x from 1 to 3 and z from 0 to 2, and so
    // touches it; at (0, 1) it would reach x = -1, and cells outside the grid count as blocked.
    // Size 0 covers no cell at all.
    struct {
        int x, z, crowdSize;
        bool isFree;
    } const cases[] = {{3, 2, 1, false}, {3, 2, 0, true},  {2, 1, 1, true},  {2, 1, 3, false},
                       {1, 1, 3, true},  {0, 1, 3, false}, {4, 3, 2, false}, {1, 2, 2, true}};
    for (const auto& c : cases)
        EXPECT_EQ(grid.GetCellPassFlag(c.x, c.z, c.crowdSize) == 0, c.isFree)
            << c.x << ' ' << c.z << ' ' << c.crowdSize;
    EXPECT_EQ(grid.IsCanCrossCell(2, 2, 2, 2, 3), 0u);  // the cells under it do not block it
    // The step from x = 1 to x = 2 brings column 3 under the unit, and with it the blocked cell
    // (3, 2).
    EXPECT_EQ(grid.IsCanCrossCell(1, 1, 2, 1, 3), 1u);

    // a standing unit marks its square without the corners
    grid.MarkMapCellActorStatus(1, 1, 3, CellActorBlockType::Stop_Block);
    // Size 3 around (1, 1) spans 0 to 2 both ways, which makes (1, 2) the middle of a side and (2,
    // 2) a corner.
    EXPECT_EQ(grid.IsBlock(1, 2), static_cast<uint32_t>(CellBlockType::DyncActorStop_Block));
    EXPECT_EQ(grid.IsBlock(2, 2), 0u);
    EXPECT_EQ(grid.GetAroundLayer(Middle(0, 0), 3, Middle(5, 1), 3), 1);
    EXPECT_EQ(grid.GetAroundLayer(Middle(0, 0), 0, Middle(5, 1), 0), 0);  // units of no size
}

TEST(Grid, MarksTheRectangleOfAGate) {
    MapBaseInfo info = Draw({".......", ".......", ".......", ".......", "......."});
    MapFindBfs grid;
    grid.OnInit(&info);
    // 30000 by 10000 is three cells by one. At angle 0 the long side runs along x.
    grid.MarkRectangleMapCellGateStatus(3, 2, 30000, 10000, 0, 1);
    EXPECT_EQ(Blocks(info), ".......\n.......\n..###..\n.......\n.......\n");
    // The first gate is lifted before the second is marked, otherwise both would show. The angle
    // 900000 gives the gate a quarter turn, so its long side runs along z.
    grid.MarkRectangleMapCellGateStatus(3, 2, 30000, 10000, 0, 0);
    grid.MarkRectangleMapCellGateStatus(3, 2, 30000, 10000, 900000, 1);
    EXPECT_EQ(Blocks(info), ".......\n...#...\n...#...\n...#...\n.......\n");
}

TEST(Grid, MovesBlockedPositionTowardsReferencePoint) {
    MapBaseInfo info = Draw({".###.."});
    MapFindBfs grid;
    grid.OnInit(&info);
    const CellBlockType mask = CellBlockType::StaticBlock;
    EXPECT_EQ(grid.FindNearestCanReachPos(Middle(0, 0), Middle(5, 0), mask), Middle(0, 0));
    // Cells 1 to 3 are blocked. Going from 2 towards 5, the first free cell is 4; towards 3 there
    // is none, and the position comes back unchanged.
    EXPECT_EQ(grid.FindNearestCanReachPos(Middle(2, 0), Middle(5, 0), mask).x / kSize, 4);
    EXPECT_EQ(grid.FindNearestCanReachPos(Middle(2, 0), Middle(3, 0), mask), Middle(2, 0));
    EXPECT_FALSE(grid.HasBlockBetween(Middle(4, 0), Middle(5, 0), mask));
    EXPECT_TRUE(grid.HasBlockBetween(Middle(4, 0), Middle(7, 0), mask));  // beyond the grid
}

std::vector<LogicVector3> PathBetween(const MapBaseInfo& drawn, LogicVector3 from, LogicVector3 to,
                                      int crowdSize = 1) {
    // The search gets a copy, since OnInit takes the address of a map that can be written to and
    // the drawing is const. A failed search gives an empty list.
    MapBaseInfo info = drawn;
    MapFindAstar grid;
    grid.OnInit(&info);
    TList<LogicVector3> path;
    if (!grid.FindPath(from, to, crowdSize, 1, path)) return {};
    return {path.ToArray(), path.ToArray() + path.Count()};
}

TEST(PathSearch, AvoidsBlockedCells) {
    const MapBaseInfo info = Draw({"..........",  //
                                   "####.#####",  //
                                   "..........",  //
                                   ".........."});
    const LogicVector3 end = Middle(4, 3) + LogicVector3(100, 0, 0);
    EXPECT_THAT(PathBetween(info, Middle(0, 0), Middle(0, 0)), ElementsAre(Middle(0, 0)));
    const auto path = PathBetween(info, Middle(0, 3), Middle(0, 1));
    ASSERT_FALSE(path.empty());
    EXPECT_EQ(path.back(), Middle(0, 1));
    // The only gap in the wall is (4, 2), so the way from row 3 to row 1 has to turn at (4, 3)
    // next to it.
    EXPECT_THAT(path, testing::Contains(Middle(4, 3)));
    EXPECT_EQ(PathBetween(info, Middle(4, 0), end).back(), end);  // the place itself, not its cell
    EXPECT_THAT(PathBetween(info, Middle(0, 3), Middle(0, 0), 3),
                ElementsAre());  // too wide for the gap

    const LogCapture log;
    EXPECT_THAT(PathBetween(info, Middle(-2, 0), Middle(0, 0)), ElementsAre());
    EXPECT_THAT(log.Text(), HasSubstr("FindPathstartnotinmap:"));
}

TEST(PathSearch, FindsPathsUpToSixtyCellsLong) {
    MapBaseInfo info;
    info.InitCells(0, 0, kSize, 70, 3);
    // A straight run is returned as its end alone, without the start. 60 steps succeed and 61 fail
    // although the map is 70 cells wide, so the limit comes from the search and not from the edge.
    EXPECT_THAT(PathBetween(info, Middle(1, 1), Middle(61, 1)), ElementsAre(Middle(61, 1)));
    EXPECT_THAT(PathBetween(info, Middle(1, 1), Middle(62, 1)), ElementsAre());
}

TEST(Regions, AreSeparatedByWalls) {
    MapBaseInfo info;
    info.InitCells(0, 0, kSize, 60, 60);
    MapFindBfs grid;
    grid.OnInit(&info);
    MapUnionFind regions;
    regions.OnInit(&grid);
    regions.BuildUnion(0, 0, 3);
    EXPECT_TRUE(regions.IsUnion(0, 0, 2, 2, 50, 50));

    // The wall fills column 30 over all 60 rows and leaves no way round. The regions are built
    // again afterwards to take it in.
    for (int z = 0; z < 60; ++z) grid.MarkMapCellStaticStatus(30, z, 1, 1);
    regions.BuildUnion(0, 0, 3);
    EXPECT_TRUE(regions.IsUnion(0, 0, 2, 2, 20, 50));
    EXPECT_FALSE(regions.IsUnion(0, 0, 2, 2, 50, 50));
    // Size 3 at x = 29 covers 28 to 30 and so overlaps the wall.
    EXPECT_FALSE(regions.IsUnion(0, 0, 2, 2, 29, 2));  // no room for the unit there

    regions.BuildUnion(0, 0, 1);  // small units label each cell by itself: nothing is joined
    EXPECT_FALSE(regions.IsUnion(0, 0, 2, 2, 2, 2));
}

}  // namespace
