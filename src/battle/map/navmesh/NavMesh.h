#pragma once

#include <array>
#include <cstdint>
#include <limits>
#include <optional>
#include <span>
#include <vector>

#include "base/LogicVector3.h"

namespace MOBA {

/// Bits: a result can be a success that is cut short.
enum NavStatus : uint32_t {
    NAV_SUCCESS = 1,
    NAV_FAILURE = 2,
    NAV_IN_PROGRESS = 4,
    NAV_INVALID_PARAM = 8,
    NAV_BUFFER_TOO_SMALL = 16,
    NAV_OUT_OF_NODES = 32,
    NAV_PARTIAL_RESULT = 64,
};
constexpr NavStatus operator|(NavStatus a, NavStatus b) {
    return static_cast<NavStatus>(static_cast<uint32_t>(a) | b);
}

constexpr int kNavPolyVerts = 6;  ///< corners of a polygon, at most
constexpr uint32_t kNavNullLink = 0xffffffff;
constexpr uint16_t kNavNoVert = 0xffff;        ///< after the last corner; an edge without neighbour
constexpr uint16_t kNavExternalEdge = 0x8000;  ///< the edge lies on the tile's border
constexpr uint8_t kNavNoSide = 0xff;           ///< inside the tile

/// A corner in cells (x, z) and height steps, relative to the tile's corner.
struct NavCellVert {
    uint16_t x = 0, y = 0, z = 0;
};
/// The corners, and the neighbour at each edge: a polygon, or an external edge with the direction
/// of the border (0: -x, 1: +z, 2: +x, 3: -z).
struct NavCellPoly {
    std::array<uint16_t, kNavPolyVerts> verts;
    std::array<uint16_t, kNavPolyVerts> neis;

    NavCellPoly() {
        verts.fill(kNavNoVert);
        neis.fill(kNavNoVert);
    }
    int CountVerts() const;
};

/// The data that a tile is built from.
struct NavMeshCreateParams {
    std::vector<NavCellVert> verts;
    std::vector<NavCellPoly> polys;
    std::vector<uint16_t> polyFlags;
    std::vector<uint8_t> polyAreas;
    /// Four numbers for each polygon: first detail vertex and count (including the polygon's own
    /// corners, which come first), first triangle and count. If empty, the polygons are flat.
    std::vector<uint32_t> detailMeshes;
    std::vector<LogicVector3> detailVerts;
    std::vector<uint8_t> detailTris;            ///< four bytes each
    std::vector<LogicVector3> offMeshConVerts;  ///< start and end of each connection
    std::vector<int> offMeshConRad;
    std::vector<uint16_t> offMeshConFlags;
    std::vector<uint8_t> offMeshConAreas;
    std::vector<uint8_t> offMeshConDir;      ///< not 0: usable in both directions
    std::vector<uint32_t> offMeshConUserID;  ///< may be empty
    uint32_t userId = 0;
    int tileX = 0;
    int tileY = 0;
    int tileLayer = 0;
    LogicVector3 bmin;
    LogicVector3 bmax;
    int walkableHeight = 0;
    int walkableRadius = 0;
    int walkableClimb = 0;
    int cs = 0;  ///< size of a cell
    int ch = 0;  ///< height of a step
};

struct NavMeshHeader {
    int x = 0;
    int y = 0;
    int layer = 0;
    uint32_t userId = 0;
    int polyCount = 0;
    int offMeshBase = 0;  ///< polygons from here on are connections
    int walkableHeight = 0;
    int walkableRadius = 0;
    int walkableClimb = 0;
    LogicVector3 bmin;
    LogicVector3 bmax;
};

struct NavPoly {
    static constexpr int kOffMeshConnection = 1;

    uint32_t firstLink = kNavNullLink;
    std::array<uint16_t, kNavPolyVerts> verts{};
    /// For each edge: 0 for a wall, a polygon of the tile + 1, or an external edge with its side.
    std::array<uint16_t, kNavPolyVerts> neis{};
    uint16_t flags = 0;
    uint8_t vertCount = 0;
    uint8_t areaAndtype = 0;

    int getArea() const { return areaAndtype & 0x3f; }
    int getType() const { return areaAndtype >> 6; }
    void setAreaAndType(int area, int type) {
        areaAndtype = static_cast<uint8_t>((area & 0x3f) | type << 6);
    }
    /// True for two positions that units jump between.
    bool IsConnection() const { return getType() == kOffMeshConnection; }
};

/// Leads from an edge of a polygon to its neighbour there.
struct NavLink {
    uint32_t _ref = 0;
    uint32_t next = kNavNullLink;
    uint8_t edge = 0;
    uint8_t side = kNavNoSide;  ///< of the tile, when the link leaves it
    uint8_t bmin = 0;           ///< the part of the edge that is open, from 0 to 255
    uint8_t bmax = 0;
};

struct NavPolyDetail {
    uint32_t vertBase = 0;
    uint32_t triBase = 0;
    uint8_t vertCount = 0;
    uint8_t triCount = 0;
};

struct NavOffMeshConnection {
    std::array<LogicVector3, 2> pos;
    int rad = 0;
    uint16_t poly = 0;
    bool isBidirectional = false;
    uint8_t side = kNavNoSide;  ///< the tile's side beyond which the end lies
    uint32_t userId = 0;
};

struct NavMeshTile {
    uint32_t index = 0;
    uint32_t salt = 1;
    uint32_t linksFreeList = 0;
    std::optional<NavMeshHeader> header;  ///< none while the tile is free
    std::vector<NavPoly> polys;
    std::vector<LogicVector3> verts;
    std::vector<NavLink> links;
    std::vector<NavPolyDetail> detailMeshes;  ///< one for each polygon that is ground
    std::vector<LogicVector3> detailVerts;
    std::vector<std::array<uint8_t, 4>> detailTris;
    std::vector<NavOffMeshConnection> offMeshCons;
    int flags = 0;
    NavMeshTile* next = nullptr;

    /// Copies the corners of a polygon, and returns those in use.
    std::span<const LogicVector3> CornersOf(const NavPoly& poly,
                                            std::array<LogicVector3, kNavPolyVerts>& corners) const;
    const LogicVector3& Corner(const NavPoly& poly, int i) const {
        return verts[poly.verts[static_cast<size_t>(i)]];
    }
    /// True when the polygon's box meets the given one. Connections never do.
    bool IsPolyInBox(const NavPoly& poly, const LogicVector3& qmin, const LogicVector3& qmax) const;
};

/// Finds the polygon that is nearest to a position; the first one of several.
struct NavNearestPoly {
    LogicVector3 center;
    int64_t distanceSqr = std::numeric_limits<int64_t>::max();
    uint32_t ref = 0;
    LogicVector3 point;

    /// Above or below a polygon only the height counts, less what a unit can climb.
    void UpdateIfCloser(uint32_t polyRef, const LogicVector3& closest, bool posOverPoly, int climb);
};

/// Ground that units can walk on: convex polygons in square tiles that can be added and removed. A
/// polygon reference contains the tile and how often that tile has been used, so references to
/// removed polygons are detected. 0 is no polygon.
class NavMesh {
  public:
    /// `maxTiles` is at most 4096.
    NavMesh(const LogicVector3& orig, int tileWidth, int tileHeight, int maxTiles);
    NavMesh(const NavMesh&) = delete;
    NavMesh& operator=(const NavMesh&) = delete;

    /// Fails when there is no free tile, or no data to build one from.
    NavStatus addTile(const NavMeshCreateParams& params, int flags, uint32_t& result);
    NavStatus removeTile(uint32_t ref);

    /// Returns 0 when there is none.
    uint32_t getTileRefAt(int x, int y, int layer) const;
    /// All layers at a position, written into `tiles`.
    using Tiles = std::array<NavMeshTile*, 32>;
    std::span<NavMeshTile*> getTilesAt(int x, int y, Tiles& tiles) const;
    void calcTileLoc(const LogicVector3& pos, int& tx, int& ty) const;

    NavStatus getTileAndPolyByRef(uint32_t ref, const NavMeshTile*& tile,
                                  const NavPoly*& poly) const;
    bool isValidPolyRef(uint32_t ref) const;
    /// Returns the reference of the tile's first polygon; the others follow.
    uint32_t getPolyRefBase(const NavMeshTile* tile) const;
    uint32_t encodePolyId(uint32_t salt, uint32_t it, uint32_t ip) const;
    void decodePolyId(uint32_t ref, uint32_t& salt, uint32_t& it, uint32_t& ip) const;

    /// Finds the position on a polygon that is nearest to `pos`, at the height of the ground.
    NavStatus closestPointOnPoly(uint32_t ref, const LogicVector3& pos, LogicVector3& closest,
                                 bool& posOverPoly) const;
    /// Finds the nearest position on the outline, as an edge and how far along it; false inside.
    static bool FindClosestEdge(const NavMeshTile& tile, const NavPoly& poly,
                                const LogicVector3& pos, LogicVector3& from, LogicVector3& to,
                                int& t);
    /// Returns the nearest position on a connection.
    static LogicVector3 ClosestOnConnection(const NavMeshTile& tile, const NavPoly& poly,
                                            const LogicVector3& pos);

  private:
    /// The part of a border that two edges share, and the neighbour there.
    struct Contact {
        uint32_t ref;
        int from;
        int to;
    };

    size_t computeTileHash(int x, int y) const;
    std::span<NavMeshTile*> getNeighbourTilesAt(int x, int y, int side, Tiles& tiles) const;

    /// False when the tile has no free link.
    static bool Link(NavMeshTile& tile, NavPoly& poly, const NavLink& link);
    void unconnectLinks(NavMeshTile& tile, const NavMeshTile& target) const;
    void connectIntLinks(NavMeshTile& tile) const;
    void connectExtLinks(NavMeshTile& tile, const NavMeshTile& target, int side) const;
    void baseOffMeshLinks(NavMeshTile& tile) const;
    void connectExtOffMeshLinks(NavMeshTile& tile, NavMeshTile& target, int side) const;
    int findConnectingPolys(const LogicVector3& va, const LogicVector3& vb, const NavMeshTile& tile,
                            int side, std::span<Contact> contacts) const;
    /// Returns the polygon of the tile that a connection ends on; 0 when the end is too far away.
    uint32_t FindLanding(const NavMeshTile& tile, const LogicVector3& end, int rad, int climb,
                         LogicVector3& pos) const;
    uint32_t findNearestPolyInTile(const NavMeshTile& tile, const LogicVector3& center,
                                   const LogicVector3& extents, LogicVector3& nearestPt) const;

    LogicVector3 m_orig;
    int m_tileWidth;
    int m_tileHeight;
    std::vector<NavMeshTile> m_tiles;
    std::vector<NavMeshTile*> m_posLookup;
    NavMeshTile* m_nextFree = nullptr;
    uint32_t m_tileBits;
    uint32_t m_saltBits;

    static constexpr uint32_t m_polyBits = 16;
};

}  // namespace MOBA
