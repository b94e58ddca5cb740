#pragma once

#include "battle/map/navmesh/NavMesh.h"

namespace MOBA {

// Directions inside a layer: 0 is -x, 1 +z, 2 +x and 3 -z.

struct NavTileCacheLayerHeader {
    int tx = 0;
    int ty = 0;
    int tlayer = 0;
    LogicVector3 bmin;
    LogicVector3 bmax;
    uint8_t width = 0;  ///< in cells
    uint8_t height = 0;
    uint8_t minx = 0;  ///< the cells in use
    uint8_t maxx = 0;
    uint8_t miny = 0;
    uint8_t maxy = 0;
};

/// The ground of a tile, cell by cell. Cell (x, z) is x + z * width.
struct NavTileCacheLayer {
    static constexpr uint8_t kBlocked = 0;
    static constexpr uint8_t kWalkable = 63;
    static constexpr uint8_t kNoRegion = 0xff;

    NavTileCacheLayerHeader header;
    std::vector<uint8_t> heights;  ///< in steps
    std::vector<uint8_t> areas;
    /// Bits 0 to 3: the neighbours that the cell connects to. Bits 4 to 7: those in the next tile.
    std::vector<uint8_t> cons;
    std::vector<uint8_t> regs;
    int regCount = 0;
};

struct NavTileCacheVert {
    static constexpr uint8_t kRemovable = 0x80;
    static constexpr uint8_t kNoPortal = 0x0f;

    uint8_t x = 0, y = 0, z = 0;
    /// The direction in which the edge that starts here leads to the next tile, and kRemovable when
    /// the corner lies in the middle of a region's border with that tile.
    uint8_t flag = kNoPortal;
};

struct NavTileCacheContour {
    std::vector<NavTileCacheVert> verts;
    uint8_t area = 0;
};

struct NavTileCacheContourSet {
    std::vector<NavTileCacheContour> conts;
};

struct NavTileCachePolyMesh {
    std::vector<NavCellVert> verts;
    std::vector<NavCellPoly> polys;
    std::vector<uint8_t> areas;
};

/// Turns a layer into polygons: cells to regions, regions to outlines, outlines to polygons.
/// Heights that differ by more than `walkableClimb` steps do not connect.
struct NavTileCacheBuilder {
    static NavStatus NavBuildTileCacheRegions(NavTileCacheLayer& layer, int walkableClimb);
    /// Outlines leave out corners that stand out by less than `maxError` (10000: one cell).
    static NavStatus NavBuildTileCacheContours(const NavTileCacheLayer& layer, int walkableClimb,
                                               int maxError, NavTileCacheContourSet& lcset);
    static NavStatus NavBuildTileCachePolyMesh(const NavTileCacheContourSet& lcset,
                                               NavTileCachePolyMesh& mesh);
};

}  // namespace MOBA
