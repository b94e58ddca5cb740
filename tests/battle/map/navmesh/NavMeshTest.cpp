/*
 * Checks the navigation code on small maps drawn as text, where a character stands for a cell
 * 10000 units wide. Draw turns such a map into a tile layer, and Ground hands the layers to a
 * NavTileCache, which builds them into a NavMesh. PathBetween looks up the polygons at both ends,
 * searches a way between them and reduces it to corner points that the tests compare with exact
 * positions. Two tests fill NavMeshCreateParams by hand for links that a drawing cannot express,
 * and the last two check the layer builder and the geometry functions directly.
 */
#include <gmock/gmock.h>

#include "battle/map/navmesh/NavMeshMath.h"
#include "battle/map/navmesh/NavMeshQuery.h"
#include "battle/map/navmesh/NavTileCache.h"

namespace {

using namespace MOBA;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

// A coordinate such as 35000 is thus the middle of cell 3, and 40000 is the border between cells 3
// and 4.
constexpr int kCell = 10000;
// Equals two height steps of the 2000 units that Ground sets, which the ramp test relies on.
constexpr int kClimb = 4000;

/// Creates a layer. The highest row is drawn first: '#' is blocked, digits are separate areas. Each
/// side in `portals` (bits of the directions) leads to the next tile.
NavTileCacheLayer Draw(std::initializer_list<std::string_view> rows, int portals = 0, int tileX = 0,
                       int tileY = 0) {
    // The first row sets the width. A shorter row makes at() throw, and the surplus of a longer
    // one is ignored.
    const int width = static_cast<int>(rows.begin()->size()),
              height = static_cast<int>(rows.size());
    NavTileCacheLayer layer;
    NavTileCacheLayerHeader& header = layer.header;
    header.tx = tileX;
    header.ty = tileY;
    // The origin is computed from this layer's own size, so tiles of one mesh line up only if they
    // are drawn equally large.
    header.bmin = {tileX * width * kCell, 0, tileY * height * kCell};
    header.bmax = header.bmin + LogicVector3(width * kCell, 5 * kCell, height * kCell);
    header.width = static_cast<uint8_t>(width);
    header.height = static_cast<uint8_t>(height);
    header.maxx = static_cast<uint8_t>(width - 1);
    header.maxy = static_cast<uint8_t>(height - 1);
    // Flips the rows, since z grows upwards: in a map of four rows, z = 0 reads row 3. A digit
    // becomes the area of that number, so '2' gives area 2.
    const auto areaAt = [&](int x, int z) -> uint8_t {
        const char drawn = (rows.begin() + (height - 1 - z))->at(static_cast<size_t>(x));
        if (drawn == '#') return NavTileCacheLayer::kBlocked;
        return drawn == '.' ? NavTileCacheLayer::kWalkable : static_cast<uint8_t>(drawn - '0');
    };
    for (int z = 0; z < height; ++z)
        for (int x = 0; x < width; ++x) {
            // Directions 0 to 3 are -x, +z, +x and -z. Both tables must keep this order, as the
            // bits in `portals` and `cons` use it too.
            const bool isOutside[] = {x == 0, z == height - 1, x == width - 1, z == 0};
            const int toX[] = {-1, 0, 1, 0}, toZ[] = {0, 1, 0, -1};
            int cons = 0;
            for (int dir = 0; dir < 4; ++dir) {
                // The low four bits link cells inside the layer, the high four mark portals. With
                // portals = 1 << 2, a cell in the last column gets bit 6. The edge has to be
                // tested first, because areaAt would otherwise read outside the drawing.
                if (isOutside[dir])
                    cons |= (portals >> dir & 1) << (dir + 4);
                else if (areaAt(x + toX[dir], z + toZ[dir]) != NavTileCacheLayer::kBlocked)
                    cons |= 1 << dir;
            }
            const uint8_t area = areaAt(x, z);
            layer.heights.push_back(0);
            layer.areas.push_back(area);
            // A cell of area 0 gets no links, not even a portal on an open side.
            layer.cons.push_back(area ? static_cast<uint8_t>(cons) : 0);
        }
    return layer;
}

/// A mesh of drawn tiles, each as large as the first.
struct Ground {
    // Declared before the cache, which works on this mesh, so that the cache is destroyed first.
    std::unique_ptr<NavMesh> mesh;
    std::unique_ptr<NavTileCache> cache;

    // Needs at least one layer, as the first gives the tile size for the mesh and the cache. The
    // default error is half a cell; tests raise it to get coarser outlines.
    explicit Ground(std::vector<NavTileCacheLayer> layers, int maxError = 5000) {
        const int width = layers[0].header.width, height = layers[0].header.height;
        NavTileCacheParams params;
        params.cs = kCell;
        params.ch = 2000;
        params.width = width;
        params.height = height;
        params.walkableClimb = kClimb;
        params.maxSimplificationError = maxError;
        params.maxTiles = params.maxObstacles = 8;
        mesh = std::make_unique<NavMesh>(LogicVector3(), width * kCell, height * kCell, 8);
        cache = std::make_unique<NavTileCache>(params, *mesh);
        for (NavTileCacheLayer& layer : layers)
            EXPECT_EQ(cache->AddLayer(std::move(layer)), NAV_SUCCESS);
    }

    // The search box is narrow (100, a hundredth of a cell) but tall, so the position must be
    // practically on a polygon while its height hardly matters. The tests take a result of 0 to
    // mean that there is no ground.
    uint32_t PolyAt(const LogicVector3& position) const {
        LogicVector3 nearest;
        uint32_t poly;
        NavMeshQuery(*mesh, 1).findNearestPoly(position, {100, 10000, 100}, poly, nearest);
        return poly;
    }
    /// Returns the corners of the path, without the heights.
    std::vector<LogicVector3> PathBetween(const LogicVector3& from, const LogicVector3& to) const {
        NavMeshQuery query(*mesh, 64);
        std::array<uint32_t, 64> polys;
        int count;
        std::vector<LogicVector3> corners;
        // A partial path carries further status bits and fails this comparison, so an empty result
        // means that the goal was not reached completely.
        if (query.findPath(PolyAt(from), PolyAt(to), from, to, -1, polys, count) == NAV_SUCCESS)
            query.CreateWayPoints(from, to, {polys.data(), static_cast<size_t>(count)}, corners);
        // Positions in the tests have height 0, so the corners can be compared whole once theirs
        // is cleared.
        for (LogicVector3& corner : corners) corner.y = 0;
        return corners;
    }
};

// The '#' cells fill x from 40000 to 60000 and z from 20000 to 40000. The shortest way bends at
// their lower left corner, (40000, 20000), in both directions.
TEST(NavMesh, PathTurnsOnceAroundACorner) {
    const Ground ground({Draw({"....##",  //
                               "....##",  //
                               "......",  //
                               "......"})},
                        13000);
    const LogicVector3 from{35000, 0, 39000}, to{59000, 0, 19000};
    EXPECT_THAT(ground.PathBetween(from, to), ElementsAre(from, LogicVector3(40000, 0, 20000), to));
    EXPECT_THAT(ground.PathBetween(to, from), ElementsAre(to, LogicVector3(40000, 0, 20000), from));
    EXPECT_EQ(ground.PolyAt({50000, 0, 30000}), 0u);
}

TEST(NavMesh, FindsPathsAcrossAreas) {
    const Ground ground({Draw({"111", "111", "...", "..."})});
    const LogicVector3 from{5000, 0, 5000}, to{5000, 0, 35000};
    EXPECT_THAT(ground.PathBetween(from, to), ElementsAre(from, to));

    // An error of one and a half cells allows very coarse outlines, but the two areas must still
    // meet along their border. All the ground is open, so the diagonal path has just its two ends.
    const Ground coarse({Draw({"111.", "111.", "....", "...."})}, 15000);
    EXPECT_THAT(coarse.PathBetween({35000, 0, 5000}, to), SizeIs(2));
}

TEST(NavMesh, FindsPathsAcrossTiles) {
    // Five rows make the border 50000 long. The corners at 20000 and 30000 then fall on whole
    // steps, 102 and 153 of 255, and can be compared exactly.
    const std::initializer_list<std::string_view> open = {"....", "....", "....", "....", "...."};
    // The middle row cuts the left tile in two, so the path has to leave through its right side (1
    // << 2) and return through the left side (1 << 0) of the tile at x index 1.
    const Ground ground(
        {Draw({"....", "....", "####", "....", "...."}, 1 << 2), Draw(open, 1 << 0, 1)});
    const LogicVector3 from{5000, 0, 45000}, to{5000, 0, 5000};
    // the open part of a border is stored in steps of 1/255
    EXPECT_THAT(ground.PathBetween(from, to), ElementsAre(from, LogicVector3(40000, 0, 30000),
                                                          LogicVector3(40000, 0, 20000), to));
    // Kept to show that a reference into a removed tile stays invalid, even after the same place
    // is filled again.
    const uint32_t removed = ground.PolyAt({60000, 0, 20000});
    EXPECT_EQ(ground.mesh->removeTile(ground.mesh->getTileRefAt(1, 0, 0)), NAV_SUCCESS);
    EXPECT_FALSE(ground.mesh->isValidPolyRef(removed));
    // Without the right tile nothing joins the two halves of the left one.
    EXPECT_THAT(ground.PathBetween(from, to), IsEmpty());

    // the tile is used again, with another reference
    EXPECT_EQ(ground.cache->AddLayer(Draw(open, 1 << 0, 1)), NAV_SUCCESS);
    EXPECT_FALSE(ground.mesh->isValidPolyRef(removed));
    EXPECT_THAT(ground.PathBetween(from, to), SizeIs(4));
}

TEST(NavMesh, KeepsGroundNextToRampAtTileBorder) {
    NavTileCacheLayer layer = Draw({"...", "...", "...", "..."}, 1 << 3);
    // Builds a ramp in the middle column with heights 6, 4 and 2, falling to 0 in row 3. Each step
    // is 2 * 2000 = 4000 units, just what kClimb allows.
    for (const size_t row : {0, 1, 2})
        layer.heights[3 * row + 1] = static_cast<uint8_t>(6 - 2 * row);
    // The middle lies 12000 and 8000 above its sides in rows 0 and 1, more than kClimb, so the
    // links are cut from both sides. Row 2 is 4000 higher and keeps them.
    for (const size_t row : {0, 1}) {  // too steep from the side
        layer.cons[3 * row] &= ~(1 << 2);
        layer.cons[3 * row + 1] &= ~(1 << 0 | 1 << 2);
        layer.cons[3 * row + 2] &= ~(1 << 0);
    }
    const Ground ground({std::move(layer)});
    // The start is on the low ground left of the ramp, at the portal side. It can get to the other
    // column only if that narrow strip survives the building of the mesh.
    EXPECT_THAT(ground.PathBetween({5000, 0, 5000}, {25000, 0, 35000}), testing::Not(IsEmpty()));
}

TEST(NavMesh, ObstaclesBlockGroundUntilRemoved) {
    const Ground ground({Draw({"........", "........", "........", "........", "........"})});
    const LogicVector3 from{5000, 0, 15000}, to{75000, 0, 15000};
    // Adds an obstacle and returns the reference that RemoveObstacle needs. The mesh is queried
    // right afterwards, without a separate update.
    const auto put = [&](ObstacleShape shape, const LogicVector3& center,
                         const LogicVector3& size) {
        uint32_t ref = 0;
        EXPECT_EQ(ground.cache->AddObstacle(shape, center, size, LogicVector3::forward, ref),
                  NAV_SUCCESS);
        return ref;
    };
    constexpr auto kBox = ObstacleShape::NAV_OBSSHAPE_BOX;
    EXPECT_THAT(ground.PathBetween(from, to), ElementsAre(from, to));
    // Blocks whole cells: the expected corners show x from 40000 to 60000 and z up to 30000 taken,
    // which leaves a gap of two rows above.
    const uint32_t gate = put(kBox, {45000, 0, 10000}, {15000, 10000, 30000});
    const auto detour = ground.PathBetween(from, to);
    ASSERT_THAT(detour, SizeIs(4));
    EXPECT_EQ(detour[1], LogicVector3(40000, 0, 30000));
    EXPECT_EQ(detour[2], LogicVector3(60000, 0, 30000));

    // Fills the gap between the gate and the upper edge at z = 50000, so left and right are
    // separated.
    const uint32_t second = put(kBox, {45000, 0, 40000}, {15000, 10000, 30000});
    EXPECT_THAT(ground.PathBetween(from, to), IsEmpty());
    ground.cache->RemoveObstacle(second);
    EXPECT_THAT(ground.PathBetween(from, to), SizeIs(4));
    ground.cache->RemoveObstacle(second);  // its slot may be in use again
    ground.cache->RemoveObstacle(gate);
    EXPECT_THAT(ground.PathBetween(from, to), ElementsAre(from, to));

    // an obstacle that covers everything leaves no ground
    const uint32_t all =
        put(ObstacleShape::NAV_OBSSHAPE_RECT, {40000, 0, 20000}, {90000, 10000, 0});
    EXPECT_EQ(ground.PolyAt(from), 0u);
    ground.cache->RemoveObstacle(all);
    EXPECT_THAT(ground.PathBetween(from, to), ElementsAre(from, to));
    // a round obstacle covers the cells within its radius
    put(ObstacleShape::NAV_OBSSHAPE_CYLINDER, {45000, 0, 25000}, {20000, 10000, 0});
    // The middles of these two cells are 10000 and about 14142 away from the obstacle's centre.
    // Just the nearer one loses its ground, so the x size of 20000 acts as a diameter.
    EXPECT_EQ(ground.PolyAt({55000, 0, 25000}), 0u);
    EXPECT_NE(ground.PolyAt({55000, 0, 35000}), 0u);
    // an obstacle above the ground blocks nothing
    put(ObstacleShape::NAV_OBSSHAPE_RECT, {15000, 20000, 25000}, {20000, 10000, 0});
    EXPECT_NE(ground.PolyAt({15000, 0, 25000}), 0u);
}

TEST(NavMesh, RaycastStopsAtWalls) {
    const Ground ground({Draw({"...##.", "...##.", "......", "......"}, 1 << 2),
                         Draw({"......", "......", "......", "......"}, 1 << 0, 1)});
    const NavMeshQuery query(*ground.mesh, 16);
    const auto cast = [&](const LogicVector3& from, const LogicVector3& to) {
        NavRaycastHit hit;
        // The size of the path is the room that the raycast has for polygons, so it must be set
        // before the call.
        hit.path.resize(16);
        uint32_t before = 0;
        EXPECT_EQ(
            query.raycast(ground.PolyAt(from), from, to, NavMeshQuery::kWithCost, hit, before),
            NAV_SUCCESS);
        return hit;
    };
    // This ray passes below the wall and crosses the tile border at x = 60000, so it visits at
    // least two polygons. Its cost is its length, give or take rounding.
    const NavRaycastHit free = cast({5000, 0, 15000}, {105000, 0, 15000});
    EXPECT_EQ(free.t, NavRaycastHit::kNothing);
    EXPECT_EQ(free.hitPos, LogicVector3(105000, 0, 15000));
    EXPECT_NEAR(free.pathCost, 100000, 10);
    EXPECT_GE(free.pathCount, 2);

    // The wall starts at x = 30000, halfway along the ray's 50000 in x. On a scale of 10000 that
    // makes t 5000, and z is 22000 + 5000 / 2 = 24500.
    const NavRaycastHit wall = cast({5000, 0, 22000}, {55000, 0, 27000});
    EXPECT_EQ(wall.t, 5000);
    EXPECT_EQ(wall.hitPos, LogicVector3(30000, 0, 24500));
    EXPECT_EQ(wall.hitNormal.x, 0);
    EXPECT_EQ(std::abs(wall.hitNormal.z), 10000);
    // The end of the wall's edge is the lower corner of the blocked cells.
    EXPECT_EQ(wall.lineEndPos, LogicVector3(30000, 0, 20000));
}

/// Two polygons on the same square, each the neighbour at every edge of the other.
TEST(NavMesh, RaycastEndsOnCyclicPolygonLinks) {
    NavMesh mesh({}, 20000, 20000, 1);
    NavMeshCreateParams params;
    params.verts = {{0, 0, 0}, {0, 0, 2}, {2, 0, 2}, {2, 0, 0}};
    // Polygon 0 names polygon 1 at all four edges and the reverse, so a ray leaving one square
    // enters the other at the same point and could go round for ever.
    for (const uint16_t other : {uint16_t{1}, uint16_t{0}}) {
        NavCellPoly& poly = params.polys.emplace_back();
        for (uint16_t i = 0; i < 4; ++i) poly.verts[i] = i, poly.neis[i] = other;
    }
    params.polyFlags = {1, 1};
    params.polyAreas = {0, 0};
    params.bmax = {20000, 10000, 20000};
    params.cs = params.ch = kCell;
    uint32_t tile, before = 0;
    ASSERT_EQ(mesh.addTile(params, 1, tile), NAV_SUCCESS);
    NavRaycastHit hit;
    // The tile's reference also serves as that of its polygon 0. The path in `hit` has no room,
    // hence the additional status bit.
    EXPECT_EQ(
        NavMeshQuery(mesh, 1).raycast(tile, {10000, 0, 10000}, {50000, 0, 10000}, 0, hit, before),
        NAV_SUCCESS | NAV_BUFFER_TOO_SMALL);
    EXPECT_NE(before, 0u) << "the ray never left the first polygon";
    // The ray ends at the edge of the square, far short of its goal at x = 50000.
    EXPECT_EQ(hit.hitPos, LogicVector3(20000, 0, 10000));
}

/// Five areas in a row, each a polygon of its own.
TEST(NavMesh, PathSearchRespectsAreaNodeAndBufferLimits) {
    const Ground ground({Draw({"..112233445555", "..112233445555"})});
    std::array<LogicVector3, 6> positions;
    std::array<uint32_t, 6> polys;
    // Areas are two cells wide, so i * 20000 + 10000 is the middle of one: 50000 for area 2. The
    // last is wider and still contains 110000.
    for (int i = 0; i < 6; ++i) {
        positions[static_cast<size_t>(i)] = {i * 20000 + 10000, 0, 10000};
        polys[static_cast<size_t>(i)] = ground.PolyAt(positions[static_cast<size_t>(i)]);
    }
    // Searches from the first polygon to the last. `areaMask` has a bit for each area allowed,
    // `maxCount` is the room for the result and `nodes` limits the search itself.
    const auto find = [&](int areaMask, size_t maxCount, int nodes, NavStatus expected) {
        NavMeshQuery query(*ground.mesh, nodes);
        std::vector<uint32_t> path(maxCount);
        int count;
        EXPECT_EQ(
            query.findPath(polys[0], polys[5], positions[0], positions[5], areaMask, path, count),
            expected);
        path.resize(static_cast<size_t>(count));
        return path;
    };
    EXPECT_THAT(find(-1, 16, 16, NAV_SUCCESS), testing::ElementsAreArray(polys));
    // A short buffer keeps the start of the path, and the search still counts as a success.
    EXPECT_THAT(find(-1, 3, 16, NAV_SUCCESS | NAV_BUFFER_TOO_SMALL),
                ElementsAre(polys[0], polys[1], polys[2]));
    // Area 5 is allowed but lies behind 3 and 4, which are not, so the path ends at area 2, the
    // closest it can get.
    EXPECT_THAT(find(1 << 1 | 1 << 2 | 1 << 5, 16, 16, NAV_SUCCESS | NAV_PARTIAL_RESULT),
                ElementsAre(polys[0], polys[1], polys[2]));
    // The start takes the one node there is, so the search cannot go further.
    EXPECT_THAT(find(-1, 16, 1, NAV_SUCCESS | NAV_PARTIAL_RESULT), ElementsAre(polys[0]));
    EXPECT_THAT(find(-1, 0, 16, NAV_FAILURE | NAV_INVALID_PARAM), IsEmpty());

    const NavMeshQuery query(*ground.mesh, 1);
    std::vector<NavStraightPoint> points;
    const auto corners = [&](size_t maxCount, int options) {
        EXPECT_EQ(
            query.findStraightPath(positions[0], positions[5], polys, points, maxCount, options),
            NAV_SUCCESS);
        return points.size();
    };
    EXPECT_EQ(corners(60, 0), 2u);
    // Two ends and five crossings. Each crossing also changes the area, so both options give the
    // same count.
    EXPECT_EQ(corners(60, NavMeshQuery::kAllCrossings), 7u);
    EXPECT_EQ(corners(60, NavMeshQuery::kCrossingsOfAreas), 7u);
    // Points beyond the limit are dropped without a change of the status.
    EXPECT_EQ(corners(4, NavMeshQuery::kAllCrossings), 4u);
}

TEST(NavMesh, PathsCrossGapsThroughOffMeshConnections) {
    NavMesh mesh({}, 60000, 20000, 1);
    NavMeshCreateParams params;
    // Vertices count in cells: two squares of 20000 units with a gap from x = 20000 to 40000
    // between them.
    params.verts = {{0, 0, 0}, {0, 0, 2}, {2, 0, 2}, {2, 0, 0},
                    {4, 0, 0}, {4, 0, 2}, {6, 0, 2}, {6, 0, 0}};
    for (uint16_t first : {uint16_t{0}, uint16_t{4}}) {
        NavCellPoly& poly = params.polys.emplace_back();
        for (uint16_t i = 0; i < 4; ++i) poly.verts[i] = static_cast<uint16_t>(first + i);
    }
    params.polyFlags = {1, 1};
    params.polyAreas = {0, 0};
    params.bmax = {60000, 10000, 20000};
    params.walkableClimb = kClimb;
    params.cs = params.ch = kCell;
    // Both ends lie 1000 units inside their square, so each has ground to attach to.
    params.offMeshConVerts = {{19000, 0, 10000}, {41000, 0, 10000}};
    params.offMeshConRad = {3000};
    params.offMeshConFlags = {1};
    params.offMeshConAreas = {0};
    params.offMeshConDir = {0};
    uint32_t tile;
    ASSERT_EQ(mesh.addTile(params, 1, tile), NAV_SUCCESS);
    uint32_t none = 0;
    EXPECT_EQ(mesh.addTile(params, 1, none), NAV_FAILURE);  // no room for another tile

    NavMeshQuery query(mesh, 16);
    const LogicVector3 from{5000, 0, 5000}, to{55000, 0, 5000};
    std::array<uint32_t, 8> path;
    int count;
    EXPECT_EQ(query.findPath(tile, tile + 1, from, to, -1, path, count), NAV_SUCCESS);
    // References within the tile are consecutive: the two squares come first, and the connection
    // follows as tile + 2.
    EXPECT_THAT(std::span(path.data(), static_cast<size_t>(count)),
                ElementsAre(tile, tile + 2, tile + 1));
    std::vector<LogicVector3> corners;
    query.CreateWayPoints(from, to, {path.data(), 3}, corners);
    EXPECT_THAT(corners,
                ElementsAre(from, params.offMeshConVerts[0], params.offMeshConVerts[1], to));
    EXPECT_EQ(query.findPath(tile + 1, tile, to, from, -1, path, count),
              NAV_SUCCESS | NAV_PARTIAL_RESULT);  // one way only
}

TEST(NavMeshLayer, PolygonsCoverRegionsCompletely) {
    struct {
        std::initializer_list<std::string_view> rows;
        int regions;
    } const cases[] = {{{"###", "###"}, 0},
                       {{".....", ".....", ".....", ".....", "....."}, 1},
                       {{"...", "...", "111", "111"}, 2},
                       {{"..##..##..##..##..##..##..##..##..##..##..##..##..##..##..##..##..##..",
                         "..##..##..##..##..##..##..##..##..##..##..##..##..##..##..##..##..##..",
                         "......................................................................",
                         "......................................................................"},
                        1}};  // one with many neighbours
    for (const auto& c : cases) {
        NavTileCacheLayer layer = Draw(c.rows);
        NavTileCacheContourSet outlines;
        NavTileCachePolyMesh mesh;
        // The order of the steps matters: the regions are written into the layer, the outlines are
        // traced from it, and the polygons are made from the outlines.
        ASSERT_EQ(NavTileCacheBuilder::NavBuildTileCacheRegions(layer, 2), NAV_SUCCESS);
        EXPECT_EQ(layer.regCount, c.regions);
        ASSERT_EQ(NavTileCacheBuilder::NavBuildTileCacheContours(layer, 2, 5000, outlines),
                  NAV_SUCCESS);
        ASSERT_EQ(NavTileCacheBuilder::NavBuildTileCachePolyMesh(outlines, mesh), NAV_SUCCESS);
        // the polygons cover the same area as the outlines
        int64_t covered = 0, cells = 0;
        for (const NavCellPoly& poly : mesh.polys) {
            const auto corner = [&](int i) {
                const NavCellVert& vert = mesh.verts[poly.verts[static_cast<size_t>(i)]];
                return LogicVector3(vert.x, 0, vert.z);
            };
            // Splits the polygon into a fan of triangles around corner 0. Taking absolute values
            // makes the direction of the corners irrelevant.
            for (int i = 2; i < poly.CountVerts(); ++i)
                covered += std::abs(NavMeshMath::NavTriArea2D(corner(0), corner(i - 1), corner(i)));
        }
        for (const uint8_t area : layer.areas) cells += area != NavTileCacheLayer::kBlocked;
        // NavTriArea2D gives twice the area, so an open cell counts 2 and the map of 5 by 5 cells
        // gives 50. Gaps lower the sum and overlaps raise it.
        EXPECT_EQ(covered, cells * 2);
        EXPECT_EQ(mesh.polys.empty(), c.regions == 0);
    }
}

TEST(NavMeshMath, ComputesHeightsOnLargeTriangles) {
    int height = 0;
    // Sides of 4000000 make products around 1.6e13, beyond 32 bits. The point is a quarter of the
    // way to c and half of the way to b: 20000 / 4 + 10000 / 2 = 10000.
    const LogicVector3 a{0, 0, 0}, b{0, 10000, 4000000}, c{4000000, 20000, 0};
    EXPECT_TRUE(NavMeshMath::NavClosestHeightPointTriangle({1000000, 0, 2000000}, a, b, c, height));
    EXPECT_EQ(height, 10000);
    // Here the shares are 3/4 and 1/2, together more than 1, so the point is outside.
    EXPECT_FALSE(
        NavMeshMath::NavClosestHeightPointTriangle({3000000, 0, 2000000}, a, b, c, height));
    EXPECT_EQ(NavMeshMath::NavVdist2D({0, 0, 0}, {99, 0, 0}), 0);
    int t;
    // Both ends of the segment coincide, so there is no length to divide by. The distance is taken
    // to that point: 3 * 3 + 4 * 4 = 25.
    EXPECT_EQ(NavMeshMath::NavDistancePtSegSqr2D({3, 0, 4}, a, a, t), 25);
    EXPECT_EQ(t, 0);
}

}  // namespace
