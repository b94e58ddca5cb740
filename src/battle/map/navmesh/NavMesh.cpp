/*
 * Keeps walkable ground as tiles of polygons and links each polygon to the neighbours that a unit
 * can reach from it. addTile takes a slot from the free list, enters it in a hash table by
 * position, then links its polygons among themselves and with the tiles around; removeTile takes
 * the same steps back and changes the slot's salt, so that old references stop matching. Links
 * live in a fixed pool inside the tile they start from, chained by index. Positions are integers,
 * and fractions are counted in parts of 10000.
 */
#include "battle/map/navmesh/NavMesh.h"

#include "battle/map/navmesh/NavMeshBuilder.h"
#include "battle/map/navmesh/NavMeshMath.h"

namespace MOBA {

namespace {

constexpr int kAnySide = -1;  ///< another layer at the same position

// Sides go round in eight steps, so the opposite one is four further: 6 gives 10 & 7 = 2. kAnySide
// would turn into 3, so callers must sort it out first.
int Opposite(int side) {
    return (side + 4) & 7;
}

/// An edge on a tile border: `u` is the position along the border, in ascending order.
struct Slab {
    int u[2];
    int y[2];
};
// Sides 0 and 4 face +x and -x, so their borders run along z; the other sides are measured along
// x.
bool RunsAlongZ(int side) {
    return side == 0 || side == 4;
}
int Along(const LogicVector3& pos, int side) {
    return RunsAlongZ(side) ? pos.z : pos.x;
}
// The coordinate that stays the same along a border; two edges can only touch when it nearly
// agrees.
int Across(const LogicVector3& pos, int side) {
    return RunsAlongZ(side) ? pos.x : pos.z;
}
// Two tiles can run through a shared border in opposite directions. Ordering the ends makes their
// ranges comparable, and each height moves with its end: z from 900 to 300 on side 0 becomes 300
// to 900.
Slab calcSlabEndPoints(const LogicVector3& va, const LogicVector3& vb, int side) {
    const bool isTurned = Along(vb, side) < Along(va, side);
    const LogicVector3 &from = isTurned ? vb : va, &to = isTurned ? va : vb;
    return {{Along(from, side), Along(to, side)}, {from.y, to.y}};
}

/// True when two edges overlap along the border, at heights that cross or nearly match at one end.
bool overlapSlabs(const Slab& a, const Slab& b, int px, int py) {
    // Cutting px off both ends keeps edges that share little more than a corner apart. With px
    // 100, the ranges 0 to 1000 and 900 to 2000 give from = 1000 and to = 900, so there is no
    // overlap.
    const int64_t from = std::max(a.u[0], b.u[0]) + px, to = std::min(a.u[1], b.u[1]) - px;
    if (from > to) return false;
    const auto heightAt = [](const Slab& slab, int64_t u) {
        // The test above leaves only edges at least 2 * px long, so for a positive px the divisor
        // is not 0. An edge that rises 500 over 1000 has slope 5000, which is 200 higher at 400
        // from its start.
        const int64_t slope = Div(int64_t{slab.y[1] - slab.y[0]} * 10000, slab.u[1] - slab.u[0]);
        return slope * u / 10000 + slab.y[0] - slope * slab.u[0] / 10000;
    };
    const int64_t first = heightAt(b, from) - heightAt(a, from);
    const int64_t last = heightAt(b, to) - heightAt(a, to);
    // A change of sign means that one edge passes through the other between the ends, so the gap
    // at the ends no longer matters.
    if ((first < 0 && last > 0) || (first > 0 && last < 0)) return true;
    const int64_t limit = int64_t{py} * py * 4 / 10000;
    return first * first <= limit || last * last <= limit;
}

}  // namespace

// Relies on the corners being filled from the front: 4, 7, 9, kNavNoVert gives 3. Without a marker
// the search stops at the end and gives 6.
int NavCellPoly::CountVerts() const {
    return static_cast<int>(std::ranges::find(verts, kNavNoVert) - verts.begin());
}

// The span points into the caller's array, so that array must outlive it; entries after vertCount
// keep their old content.
std::span<const LogicVector3> NavMeshTile::CornersOf(
    const NavPoly& poly, std::array<LogicVector3, kNavPolyVerts>& corners) const {
    for (int i = 0; i < poly.vertCount; ++i) corners[static_cast<size_t>(i)] = Corner(poly, i);
    return {corners.data(), poly.vertCount};
}

// Compares boxes only, as a cheap first filter: a slanted polygon can pass without touching the
// box. Detail vertices are not considered, just the corners.
bool NavMeshTile::IsPolyInBox(const NavPoly& poly, const LogicVector3& qmin,
                              const LogicVector3& qmax) const {
    if (poly.IsConnection()) return false;
    LogicVector3 low = Corner(poly, 0), high = low;
    for (int i = 1; i < poly.vertCount; ++i) {
        NavMeshMath::Vmin(low, Corner(poly, i));
        NavMeshMath::Vmax(high, Corner(poly, i));
    }
    return NavMeshMath::NavOverlapBounds(qmin, qmax, low, high);
}

void NavNearestPoly::UpdateIfCloser(uint32_t polyRef, const LogicVector3& closest, bool posOverPoly,
                                    int climb) {
    const LogicVector3 rest = center - closest;
    int64_t distance = rest.magnitudeSq();
    if (posOverPoly) {
        // With a climb of 400, a height difference of 1000 counts as 600, and one of 300 as 0.
        // Among polygons within climbing height the first one therefore wins, even if a later one
        // is closer.
        distance = std::max(std::abs(rest.y) - climb, 0);
        distance *= distance;
    }
    if (distance >= distanceSqr) return;
    distanceSqr = distance;
    ref = polyRef;
    point = closest;
}

// The lookup size and bit counts read m_tiles.size(), so m_tiles must stay declared before them.
// 100 tiles give 128 buckets, 7 tile bits and 9 salt bits; 4096 tiles leave 4 salt bits. The
// vector must never be resized afterwards, because the buckets and both kinds of chain hold
// pointers into it.
NavMesh::NavMesh(const LogicVector3& orig, int tileWidth, int tileHeight, int maxTiles)
    : m_orig(orig),
      m_tileWidth(tileWidth),
      m_tileHeight(tileHeight),
      m_tiles(static_cast<size_t>(std::clamp(maxTiles, 1, 4096))),
      m_posLookup(std::bit_ceil(m_tiles.size())),
      m_tileBits(static_cast<uint32_t>(std::bit_width(m_tiles.size() - 1))),
      m_saltBits(32 - m_polyBits - m_tileBits) {
    // Running backwards puts tile 0 at the head of the free list, so slots are first handed out in
    // ascending order.
    for (size_t i = m_tiles.size(); i-- > 0;) {
        m_tiles[i].index = static_cast<uint32_t>(i);
        m_tiles[i].next = m_nextFree;
        m_nextFree = &m_tiles[i];
    }
}

// Nothing is masked, so each part must fit its bits. With 4096 tiles, salt 3, tile 5 and polygon 9
// give 0x30050009.
uint32_t NavMesh::encodePolyId(uint32_t salt, uint32_t it, uint32_t ip) const {
    return salt << (m_polyBits + m_tileBits) | it << m_polyBits | ip;
}

void NavMesh::decodePolyId(uint32_t ref, uint32_t& salt, uint32_t& it, uint32_t& ip) const {
    salt = ref >> (m_polyBits + m_tileBits);
    it = ref >> m_polyBits & ((1u << m_tileBits) - 1);
    ip = ref & ((1u << m_polyBits) - 1);
}

uint32_t NavMesh::getPolyRefBase(const NavMeshTile* tile) const {
    // A salt is never 0, so the reference of a real tile is never 0 either, which leaves 0 free to
    // mean none.
    return tile ? encodePolyId(tile->salt, tile->index, 0) : 0;
}

NavStatus NavMesh::getTileAndPolyByRef(uint32_t ref, const NavMeshTile*& tile,
                                       const NavPoly*& poly) const {
    uint32_t salt, it, ip;
    decodePolyId(ref, salt, it, ip);
    // The tile bits can express more than there are tiles, such as 127 for 100 tiles, hence the
    // range check before the access. A free slot has no polygons and fails the last test. The
    // outputs are left alone on failure.
    if (it >= m_tiles.size() || m_tiles[it].salt != salt || ip >= m_tiles[it].polys.size())
        return NAV_FAILURE;
    tile = &m_tiles[it];
    poly = &tile->polys[ip];
    return NAV_SUCCESS;
}

bool NavMesh::isValidPolyRef(uint32_t ref) const {
    const NavMeshTile* tile;
    const NavPoly* poly;
    return ref != 0 && getTileAndPolyByRef(ref, tile, poly) == NAV_SUCCESS;
}

// Unsigned arithmetic lets negative positions wrap in a defined way, and the mask works because
// the bucket count is a power of two. Different positions can share a bucket, so callers still
// compare x and y.
size_t NavMesh::computeTileHash(int x, int y) const {
    return (0x8da6b343u * static_cast<uint32_t>(x) + 0xd8163841u * static_cast<uint32_t>(y)) &
           (m_posLookup.size() - 1);
}

void NavMesh::calcTileLoc(const LogicVector3& pos, int& tx, int& ty) const {
    // The tile's y counts along world z; the height of pos plays no part.
    tx = Div(pos.x - m_orig.x, m_tileWidth);
    ty = Div(pos.z - m_orig.z, m_tileHeight);
}

// Reads the header of each tile in the bucket, so a tile must leave its bucket before its header
// is cleared. Layers beyond the capacity of `tiles` are left out.
std::span<NavMeshTile*> NavMesh::getTilesAt(int x, int y, Tiles& tiles) const {
    size_t count = 0;
    for (NavMeshTile* tile = m_posLookup[computeTileHash(x, y)]; tile; tile = tile->next)
        if (tile->header->x == x && tile->header->y == y && count < tiles.size())
            tiles[count++] = tile;
    return {tiles.data(), count};
}

// The side indexes both tables and must be 0 to 7: 0 is +x, 2 is +z, 4 is -x, 6 is -z, and the odd
// ones are diagonals.
std::span<NavMeshTile*> NavMesh::getNeighbourTilesAt(int x, int y, int side, Tiles& tiles) const {
    constexpr int kToX[] = {1, 1, 0, -1, -1, -1, 0, 1}, kToY[] = {0, 1, 1, 1, 0, -1, -1, -1};
    return getTilesAt(x + kToX[side], y + kToY[side], tiles);
}

uint32_t NavMesh::getTileRefAt(int x, int y, int layer) const {
    for (const NavMeshTile* tile = m_posLookup[computeTileHash(x, y)]; tile; tile = tile->next)
        if (tile->header->x == x && tile->header->y == y && tile->header->layer == layer)
            return getPolyRefBase(tile);
    return 0;
}

NavStatus NavMesh::addTile(const NavMeshCreateParams& params, int flags, uint32_t& result) {
    // The slot is only looked at here and leaves the free list once the data has been built, so a
    // failure costs no slot.
    NavMeshTile* const tile = m_nextFree;
    if (!tile || !GlobalMembersNavMeshBuilder::NavCreateNavMeshData(params, *tile))
        return NAV_FAILURE;
    // The same `next` field serves the free list and the bucket chain, so the free list must move
    // on before the field is overwritten below.
    m_nextFree = tile->next;
    const int x = params.tileX, y = params.tileY;
    NavMeshTile*& first = m_posLookup[computeTileHash(x, y)];
    tile->next = first;
    first = tile;

    // Chains all links into one free list: three links give 0, 1, 2, end. The pool does not grow
    // later.
    for (size_t i = 0; i < tile->links.size(); ++i)
        tile->links[i].next =
            i + 1 < tile->links.size() ? static_cast<uint32_t>(i + 1) : kNavNullLink;
    tile->linksFreeList = tile->links.empty() ? kNavNullLink : 0;
    tile->flags = flags;

    // A link is stored in the tile that it starts from, so each pair of tiles has to be connected
    // once in each direction.
    const auto connect = [&](NavMeshTile& other, int side, int opposite) {
        connectExtLinks(*tile, other, side);
        connectExtLinks(other, *tile, opposite);
        connectExtOffMeshLinks(*tile, other, side);
        connectExtOffMeshLinks(other, *tile, opposite);
    };
    connectIntLinks(*tile);
    // Must come before any connectExtOffMeshLinks call: that method skips connections whose start
    // has not been linked to the ground here.
    baseOffMeshLinks(*tile);
    connectExtOffMeshLinks(*tile, *tile, kAnySide);
    Tiles tiles;
    // The new tile is already in its bucket, so the search also returns the tile itself.
    for (NavMeshTile* other : getTilesAt(x, y, tiles))
        if (other != tile) connect(*other, kAnySide, kAnySide);
    for (int side = 0; side < 8; ++side)
        for (NavMeshTile* other : getNeighbourTilesAt(x, y, side, tiles))
            connect(*other, side, Opposite(side));
    result = getPolyRefBase(tile);
    return NAV_SUCCESS;
}

NavStatus NavMesh::removeTile(uint32_t ref) {
    uint32_t salt, it, ip;
    decodePolyId(ref, salt, it, ip);
    // The polygon part is ignored, so a reference to any polygon number names the tile. A free
    // slot can have a matching salt, but it has no header.
    if (ref == 0 || it >= m_tiles.size() || m_tiles[it].salt != salt || !m_tiles[it].header)
        return NAV_FAILURE;
    NavMeshTile& tile = m_tiles[it];
    const int x = tile.header->x, y = tile.header->y;
    // `at` points to whichever pointer leads to the current tile, so the head of the bucket needs
    // no special case. The walk relies on the tile being in this bucket.
    NavMeshTile** at = &m_posLookup[computeTileHash(x, y)];
    while (*at != &tile) at = &(*at)->next;
    *at = tile.next;

    // The tile has left its bucket by now, so only others are found. Their links into it go back
    // to their own pools.
    Tiles tiles;
    for (NavMeshTile* other : getTilesAt(x, y, tiles)) unconnectLinks(*other, tile);
    for (int side = 0; side < 8; ++side)
        for (NavMeshTile* other : getNeighbourTilesAt(x, y, side, tiles))
            unconnectLinks(*other, tile);

    // With 4 salt bits, 15 is followed by 0, which is replaced by 1, so the salt runs from 1 to
    // 15.
    const uint32_t next = (salt + 1) & ((1u << m_saltBits) - 1);
    // Clears the index and salt along with the rest, so both are set again from the values decoded
    // above.
    tile = {};
    tile.index = it;
    tile.salt = next == 0 ? 1 : next;
    tile.next = m_nextFree;
    m_nextFree = &tile;
    return NAV_SUCCESS;
}

// Takes the first free link and puts it at the front of the polygon's chain. The free list must
// advance before the slot is overwritten, and the `next` that a caller passes is replaced.
bool NavMesh::Link(NavMeshTile& tile, NavPoly& poly, const NavLink& link) {
    const uint32_t index = tile.linksFreeList;
    if (index == kNavNullLink) return false;
    NavLink& slot = tile.links[index];
    tile.linksFreeList = slot.next;
    slot = link;
    slot.next = poly.firstLink;
    poly.firstLink = index;
    return true;
}

// Gives back each link that leads into the target. `at` stays in place after a removal, so the
// link that moved up is examined too: in A, B, C without B, A then leads to C.
void NavMesh::unconnectLinks(NavMeshTile& tile, const NavMeshTile& target) const {
    for (NavPoly& poly : tile.polys)
        for (uint32_t* at = &poly.firstLink; *at != kNavNullLink;) {
            const uint32_t index = *at;
            NavLink& link = tile.links[index];
            uint32_t salt, it, ip;
            decodePolyId(link._ref, salt, it, ip);
            if (it != target.index) {
                at = &link.next;
                continue;
            }
            *at = link.next;
            link.next = tile.linksFreeList;
            tile.linksFreeList = index;
        }
}

void NavMesh::connectIntLinks(NavMeshTile& tile) const {
    const uint32_t base = getPolyRefBase(&tile);
    for (NavPoly& poly : tile.polys) {
        if (poly.IsConnection()) continue;
        // Link inserts at the front, so going backwards leaves the chain in ascending order of
        // edges.
        for (int j = poly.vertCount - 1; j >= 0; --j) {
            const uint16_t next = poly.neis[static_cast<size_t>(j)];
            // Neighbours are stored plus one, since 0 is a wall: 5 leads to polygon 4. External
            // edges are left to connectExtLinks.
            if (next != 0 && !(next & kNavExternalEdge))
                Link(tile, poly, {base | (next - 1u), 0, static_cast<uint8_t>(j)});
        }
    }
}

void NavMesh::connectExtLinks(NavMeshTile& tile, const NavMeshTile& target, int side) const {
    for (NavPoly& poly : tile.polys)
        for (int j = 0; j < poly.vertCount; ++j) {
            const uint16_t next = poly.neis[static_cast<size_t>(j)];
            const int edgeSide = next & 0xff;
            if (!(next & kNavExternalEdge) || (side != kAnySide && edgeSide != side)) continue;
            const LogicVector3& va = tile.Corner(poly, j);
            const LogicVector3& vb = tile.Corner(poly, (j + 1) % poly.vertCount);
            std::array<Contact, 4> contacts;
            // One edge can border several polygons beyond it, of which at most four get a link.
            const int count = findConnectingPolys(va, vb, target, Opposite(edgeSide), contacts);
            for (int k = 0; k < count; ++k) {
                const Contact& contact = contacts[static_cast<size_t>(k)];
                // The length is negative when the edge runs downwards. From 1000 to 0, a contact
                // from 250 to 500 gives 191 and 127, and minmax turns them into 127 and 191.
                const int start = Along(va, edgeSide), length = Along(vb, edgeSide) - start;
                const auto part = [&](int coordinate) {
                    const int64_t fraction = Div(int64_t{coordinate - start} * 10000, length);
                    return static_cast<uint8_t>(std::clamp<int64_t>(fraction, 0, 10000) * 255 /
                                                10000);
                };
                const auto [low, high] = std::minmax({part(contact.from), part(contact.to)});
                Link(tile, poly,
                     {contact.ref, 0, static_cast<uint8_t>(j), static_cast<uint8_t>(edgeSide), low,
                      high});
            }
        }
}

// Collects the polygons of the tile that share part of the border with the edge va-vb, and stops
// when `contacts` is full. `side` is the border as seen from this tile, not from the edge's own.
int NavMesh::findConnectingPolys(const LogicVector3& va, const LogicVector3& vb,
                                 const NavMeshTile& tile, int side,
                                 std::span<Contact> contacts) const {
    constexpr int kGap = 100;
    const Slab slab = calcSlabEndPoints(va, vb, side);
    size_t count = 0;
    for (size_t i = 0; i < tile.polys.size() && count < contacts.size(); ++i) {
        const NavPoly& poly = tile.polys[i];
        for (int j = 0; j < poly.vertCount; ++j) {
            if (poly.neis[static_cast<size_t>(j)] != (kNavExternalEdge | side)) continue;
            const LogicVector3& from = tile.Corner(poly, j);
            const LogicVector3& to = tile.Corner(poly, (j + 1) % poly.vertCount);
            // Compares one corner of each edge, which relies on a border edge keeping the same
            // coordinate throughout.
            if (std::abs(Across(va, side) - Across(from, side)) > kGap) continue;
            const Slab other = calcSlabEndPoints(from, to, side);
            if (!overlapSlabs(slab, other, kGap, tile.header->walkableClimb)) continue;
            contacts[count++] = {getPolyRefBase(&tile) | static_cast<uint32_t>(i),
                                 std::max(slab.u[0], other.u[0]), std::min(slab.u[1], other.u[1])};
            // One contact for each polygon, so that the same neighbour is not linked twice to this
            // edge.
            break;
        }
    }
    return static_cast<int>(count);
}

uint32_t NavMesh::FindLanding(const NavMeshTile& tile, const LogicVector3& end, int rad, int climb,
                              LogicVector3& pos) const {
    const uint32_t ref = findNearestPolyInTile(tile, end, {rad, climb, rad}, pos);
    // The search box reaches further at its corners than the radius does. With a radius of 500, a
    // spot 400 away in both x and z is in the box, but 320000 exceeds 250000 and it is refused.
    const int64_t x = pos.x - end.x, z = pos.z - end.z;
    return ref != 0 && x * x + z * z <= int64_t{rad} * rad ? ref : 0;
}

void NavMesh::baseOffMeshLinks(NavMeshTile& tile) const {
    const uint32_t base = getPolyRefBase(&tile);
    for (const NavOffMeshConnection& connection : tile.offMeshCons) {
        LogicVector3 pos;
        const uint32_t ref =
            FindLanding(tile, connection.pos[0], connection.rad, tile.header->walkableClimb, pos);
        if (ref == 0) continue;
        NavPoly& poly = tile.polys[connection.poly];
        // Moves the start onto the ground that was found, so later searches see the adjusted
        // position.
        tile.verts[poly.verts[0]] = pos;
        Link(tile, poly, {ref, 0, 0});
        // The way onto the connection exists whether or not it is bidirectional, as this is its
        // start. Edge 0xff marks a link that belongs to no edge of the ground polygon.
        Link(tile, tile.polys[ref - base], {base | connection.poly, 0, 0xff});
    }
}

// The connections belong to `target` and end in `tile`. `side` is seen from `tile`, so it is
// turned round before it is compared with the side stored in the connection.
void NavMesh::connectExtOffMeshLinks(NavMeshTile& tile, NavMeshTile& target, int side) const {
    const uint8_t opposite = side == kAnySide ? kNavNoSide : static_cast<uint8_t>(Opposite(side));
    for (const NavOffMeshConnection& connection : target.offMeshCons) {
        NavPoly& poly = target.polys[connection.poly];
        if (connection.side != opposite || poly.firstLink == kNavNullLink) continue;
        LogicVector3 pos;
        const uint32_t ref =
            FindLanding(tile, connection.pos[1], connection.rad, target.header->walkableClimb, pos);
        if (ref == 0) continue;
        target.verts[poly.verts[1]] = pos;
        Link(target, poly, {ref, 0, 1, opposite});
        // Without this link units can arrive here but cannot enter the connection from its end.
        if (connection.isBidirectional)
            Link(tile, tile.polys[ref - getPolyRefBase(&tile)],
                 {getPolyRefBase(&target) | connection.poly, 0, 0xff,
                  side == kAnySide ? kNavNoSide : static_cast<uint8_t>(side)});
    }
}

// Connections are dropped by the box test, so the result is ground. If nothing is in the box, it
// returns 0 and nearestPt is a default position.
uint32_t NavMesh::findNearestPolyInTile(const NavMeshTile& tile, const LogicVector3& center,
                                        const LogicVector3& extents,
                                        LogicVector3& nearestPt) const {
    NavNearestPoly nearest;
    nearest.center = center;
    const uint32_t base = getPolyRefBase(&tile);
    for (size_t i = 0; i < tile.polys.size(); ++i) {
        if (!tile.IsPolyInBox(tile.polys[i], center - extents, center + extents)) continue;
        LogicVector3 closest;
        bool isOver;
        closestPointOnPoly(base | static_cast<uint32_t>(i), center, closest, isOver);
        nearest.UpdateIfCloser(base | static_cast<uint32_t>(i), closest, isOver,
                               tile.header->walkableClimb);
    }
    nearestPt = nearest.point;
    return nearest.ref;
}

bool NavMesh::FindClosestEdge(const NavMeshTile& tile, const NavPoly& poly, const LogicVector3& pos,
                              LogicVector3& from, LogicVector3& to, int& t) {
    std::array<LogicVector3, kNavPolyVerts> corners;
    std::array<int64_t, kNavPolyVerts> distances;
    std::array<int, kNavPolyVerts> fractions;
    const auto verts = tile.CornersOf(poly, corners);
    if (NavMeshMath::NavDistancePtPolyEdgesSqr(pos, verts, distances.data(), fractions.data()))
        return false;
    // Only the first vertCount entries are searched; the rest of the arrays is not initialised.
    const auto nearest = std::min_element(distances.begin(), distances.begin() + poly.vertCount);
    const auto edge = static_cast<size_t>(nearest - distances.begin());
    from = verts[edge];
    // The last edge leads back to the first corner: edge 4 of five runs from 4 to 0.
    to = verts[(edge + 1) % verts.size()];
    t = fractions[edge];
    return true;
}

LogicVector3 NavMesh::ClosestOnConnection(const NavMeshTile& tile, const NavPoly& poly,
                                          const LogicVector3& pos) {
    const LogicVector3 &a = tile.Corner(poly, 0), &b = tile.Corner(poly, 1);
    // Divides the line by the ratio of the two distances, not by a perpendicular: 300 from a and
    // 100 from b gives 7500, three quarters of the way.
    const int64_t toA = NavMeshMath::NavVdist2D(pos, a), toB = NavMeshMath::NavVdist2D(pos, b);
    return LogicVector3::LerpD4(a, b, static_cast<int>(Div(toA * 10000, toA + toB)));
}

NavStatus NavMesh::closestPointOnPoly(uint32_t ref, const LogicVector3& pos, LogicVector3& closest,
                                      bool& posOverPoly) const {
    const NavMeshTile* tile;
    const NavPoly* poly;
    if (getTileAndPolyByRef(ref, tile, poly) != NAV_SUCCESS) return NAV_FAILURE;
    posOverPoly = false;
    // Connections must return here, because detailMeshes has entries for ground polygons only.
    if (poly->IsConnection()) {
        closest = ClosestOnConnection(*tile, *poly, pos);
        return NAV_SUCCESS;
    }
    LogicVector3 from, to;
    int t;
    posOverPoly = !FindClosestEdge(*tile, *poly, pos, from, to, t);
    closest = posOverPoly ? pos : LogicVector3::LerpD4(from, to, t);

    const NavPolyDetail& detail = tile->detailMeshes[static_cast<size_t>(poly - &tile->polys[0])];
    const auto corner = [&](int i) -> const LogicVector3& {
        // Triangle indices count the polygon's corners first. With five corners, index 7 is the
        // detail vertex at vertBase + 2.
        if (i < poly->vertCount) return tile->Corner(*poly, i);
        return tile->detailVerts[detail.vertBase + static_cast<size_t>(i - poly->vertCount)];
    };
    // Tests pos itself, and the first triangle that accepts it supplies the height and ends the
    // search.
    for (size_t i = 0; i < detail.triCount; ++i) {
        const auto& triangle = tile->detailTris[detail.triBase + i];
        if (NavMeshMath::NavClosestHeightPointTriangle(
                pos, corner(triangle[0]), corner(triangle[1]), corner(triangle[2]), closest.y))
            break;
    }
    return NAV_SUCCESS;
}

}  // namespace MOBA
