/*
 * Turns the region outlines of a tile layer into convex polygons that know their neighbours. Build
 * cuts each outline into triangles, merges these and appends the result to one mesh, in which
 * outlines share their corners. Corners flagged as removable are then taken out and the holes
 * filled again. Neighbours are worked out last, because removal shifts corner indices and reorders
 * polygons. The mesh's polygons and areas are parallel lists, so an entry that moves in one has to
 * move in the other.
 */
#include "battle/map/navmesh/NavTileCacheBuilder.h"

namespace MOBA {

namespace {

constexpr size_t kHoleLimit = 48;  ///< corners and edges around a corner to be removed

// Twice the signed area of a triangle on the ground; y plays no part. Outlines run so that a
// corner bulging outwards gives a negative value: (0,0), (0,1), (1,1) gives 0 * 1 - 1 * 1 = -1.
// Zero means that the three lie on one line.
int area2(const auto& a, const auto& b, const auto& c) {
    return (b.x - a.x) * (c.z - a.z) - (c.x - a.x) * (b.z - a.z);
}
int LengthSqr(const auto& a, const auto& b) {
    return (a.x - b.x) * (a.x - b.x) + (a.z - b.z) * (a.z - b.z);
}

/// Triangulates an outline by ear clipping, the ear with the shortest cut first.
class Triangulator {
  public:
    using Triangle = std::array<uint16_t, 3>;
    using Vert = NavTileCacheVert;

    explicit Triangulator(std::span<const Vert> verts) : m_Verts(verts), m_Corners(verts.size()) {
        for (size_t i = 0; i < verts.size(); ++i) m_Corners[i].vert = static_cast<uint16_t>(i);
    }

    /// Returns only some of the triangles when the outline crosses itself.
    std::vector<Triangle> triangulate() {
        std::vector<Triangle> triangles;
        // The flag sits on the corner that would be cut off, not on the one where the cut starts:
        // for i = 0 the line from 0 to 2 decides about corner 1.
        for (size_t i = 0; i < m_Corners.size(); ++i)
            m_Corners[Next(i)].isEar = diagonal(i, Next(Next(i)));
        while (m_Corners.size() > 3) {
            size_t best = m_Corners.size();
            int shortest = std::numeric_limits<int>::max();
            for (size_t i = 0; i < m_Corners.size(); ++i) {
                if (!m_Corners[Next(i)].isEar) continue;
                const int length = LengthSqr(At(i), At(Next(Next(i))));
                if (length >= shortest) continue;
                shortest = length;
                best = i;
            }
            if (best == m_Corners.size()) return triangles;
            const size_t ear = Next(best);
            triangles.push_back(
                {m_Corners[best].vert, m_Corners[ear].vert, m_Corners[Next(ear)].vert});
            m_Corners.erase(m_Corners.begin() + static_cast<ptrdiff_t>(ear));
            // Erasing moved the later corners down, so index `ear` now holds the corner after the
            // cut, or 0 does when the ear was the last. With 5 corners and ear 4, `after` is 0 and
            // `before` is 3. Only these two have new neighbours and need a new flag.
            const size_t after = ear < m_Corners.size() ? ear : 0, before = Prev(after);
            m_Corners[before].isEar = diagonal(Prev(before), after);
            m_Corners[after].isEar = diagonal(before, Next(after));
        }
        if (m_Corners.size() == 3)
            triangles.push_back({m_Corners[0].vert, m_Corners[1].vert, m_Corners[2].vert});
        return triangles;
    }

  private:
    struct Corner {
        uint16_t vert = 0;
        bool isEar = false;
    };

    size_t Next(size_t i) const { return i + 1 < m_Corners.size() ? i + 1 : 0; }
    size_t Prev(size_t i) const { return i > 0 ? i - 1 : m_Corners.size() - 1; }
    const Vert& At(size_t i) const { return m_Verts[m_Corners[i].vert]; }

    static bool left(const Vert& a, const Vert& b, const Vert& c) { return area2(a, b, c) < 0; }
    static bool leftOn(const Vert& a, const Vert& b, const Vert& c) { return area2(a, b, c) <= 0; }
    static bool vequal(const Vert& a, const Vert& b) { return a.x == b.x && a.z == b.z; }
    // True when c lies on the segment from a to b, ends included. Once the three are in line,
    // comparing one axis is enough: x, or z when the segment has no extent in x.
    static bool between(const Vert& a, const Vert& b, const Vert& c) {
        if (area2(a, b, c) != 0) return false;
        const auto isWithin = [](int from, int to, int value) {
            return std::min(from, to) <= value && value <= std::max(from, to);
        };
        return a.x != b.x ? isWithin(a.x, b.x, c.x) : isWithin(a.z, b.z, c.z);
    }
    static bool intersectProp(const Vert& a, const Vert& b, const Vert& c, const Vert& d) {
        if (area2(a, b, c) == 0 || area2(a, b, d) == 0 || area2(c, d, a) == 0 ||
            area2(c, d, b) == 0)
            return false;
        return left(a, b, c) != left(a, b, d) && left(c, d, a) != left(c, d, b);
    }
    static bool intersect(const Vert& a, const Vert& b, const Vert& c, const Vert& d) {
        return intersectProp(a, b, c, d) || between(a, b, c) || between(a, b, d) ||
               between(c, d, a) || between(c, d, b);
    }
    /// True when no edge is in the way.
    bool diagonalie(size_t i, size_t j) const {
        const Vert &from = At(i), &to = At(j);
        for (size_t k = 0; k < m_Corners.size(); ++k) {
            const size_t next = Next(k);
            if (k == i || next == i || k == j || next == j) continue;
            const Vert &a = At(k), &b = At(next);
            // An outline can pass the same position twice under different indices. Such an edge
            // only touches an end of the line, so it is not in the way.
            if (vequal(from, a) || vequal(to, a) || vequal(from, b) || vequal(to, b)) continue;
            if (intersect(from, to, a, b)) return false;
        }
        return true;
    }
    /// True when the line begins on the inside.
    bool inCone(size_t i, size_t j) const {
        // At a corner that bulges outwards the target must lie strictly between the two edges; at
        // an inward one it only has to stay out of the wedge outside. In the square (0,0), (0,1),
        // (1,1), (1,0) the line from (0,0) to (1,1) gives -1 in both `left` tests and passes.
        const Vert &from = At(i), &to = At(j), &before = At(Prev(i)), &after = At(Next(i));
        if (leftOn(before, from, after)) return left(from, to, before) && left(to, from, after);
        return !(leftOn(from, to, after) && leftOn(to, from, before));
    }
    // The cheap test comes first, as diagonalie walks the whole outline. A line that begins inside
    // and meets no edge stays inside, so the far end needs no cone test.
    bool diagonal(size_t i, size_t j) const { return inCone(i, j) && diagonalie(i, j); }

    std::span<const Vert> m_Verts;
    std::vector<Corner> m_Corners;
};

// Fills a mesh that it does not own. The lookup for shared corners holds mesh indices and is out
// of date once a corner is removed, so addVertex must not be called after removeVertex.
class MeshBuilder {
  public:
    explicit MeshBuilder(NavTileCachePolyMesh& mesh) : m_Mesh(mesh) { m_First.fill(kNavNoVert); }

    NavStatus Build(const NavTileCacheContourSet& lcset);

  private:
    /// An edge and the polygons on its two sides; an open edge has the same one twice.
    struct Edge {
        uint16_t vert[2];
        uint16_t poly[2];
        // The edge's index within each polygon. On an open edge the second one holds the direction
        // of the next tile, or kOpen.
        uint16_t polyEdge[2];
    };

    uint16_t addVertex(const NavTileCacheVert& vert);
    int getPolyMergeValue(const NavCellPoly& pa, const NavCellPoly& pb, int& ea, int& eb) const;
    static void mergePolys(NavCellPoly& pa, const NavCellPoly& pb, int ea, int eb);
    /// Merges triangles into convex polygons, along the longest shared edge first.
    void Merge(std::vector<NavCellPoly>& polys, std::vector<uint8_t>& areas) const;
    bool canRemoveVertex(uint16_t rem) const;
    NavStatus removeVertex(uint16_t rem, size_t maxTris);
    void buildMeshAdjacency(const NavTileCacheContourSet& lcset);

    NavTileCachePolyMesh& m_Mesh;
    std::array<uint16_t, 256> m_First;  ///< the first corner for each hash
    // For each mesh corner, the next one with the same hash; kNavNoVert ends the chain. It grows
    // in step with the mesh's corners.
    std::vector<uint16_t> m_Next;
};

bool Has(const NavCellPoly& poly, uint16_t vert) {
    return std::ranges::find(poly.verts, vert) != poly.verts.end();
}

/// Calls `visit(from, to, i)` for each edge.
void ForEachEdge(const NavCellPoly& poly, auto&& visit) {
    const int count = poly.CountVerts();
    for (int i = 0; i < count; ++i)
        visit(poly.verts[static_cast<size_t>(i)], poly.verts[static_cast<size_t>((i + 1) % count)],
              i);
}

/// Drops triangles with two equal corners. `vertOf` maps the corners of the outline.
std::vector<NavCellPoly> ToPolys(const std::vector<Triangulator::Triangle>& triangles,
                                 const std::vector<uint16_t>& vertOf) {
    std::vector<NavCellPoly> polys;
    for (const auto& [a, b, c] : triangles) {
        // Two outline corners can map to one mesh corner, because addVertex merges by position.
        // Such a triangle covers no ground.
        if (vertOf[a] == vertOf[b] || vertOf[a] == vertOf[c] || vertOf[b] == vertOf[c]) continue;
        NavCellPoly& poly = polys.emplace_back();
        poly.verts[0] = vertOf[a];
        poly.verts[1] = vertOf[b];
        poly.verts[2] = vertOf[c];
    }
    return polys;
}

/// Merges corners at the same position, where two outlines meet.
uint16_t MeshBuilder::addVertex(const NavTileCacheVert& vert) {
    // Height stays out of the hash, because corners up to 2 steps apart count as the same and must
    // land in one chain. Corner (3, 2) gives 201 + 62 = 263, and 263 & 255 = 7.
    uint16_t& first = m_First[(67u * vert.x + 31u * vert.z) & 255];
    for (uint16_t i = first; i != kNavNoVert; i = m_Next[i]) {
        const NavCellVert& other = m_Mesh.verts[i];
        if (other.x == vert.x && other.z == vert.z && std::abs(other.y - vert.y) <= 2) return i;
    }
    const auto index = static_cast<uint16_t>(m_Mesh.verts.size());
    m_Mesh.verts.push_back({vert.x, vert.y, vert.z});
    m_Next.push_back(first);
    return first = index;
}

// Returns the squared length of the shared edge, or -1 when there is none, the result would have
// too many corners or it would not be convex. `ea` and `eb` receive the edge's index in each
// polygon.
int MeshBuilder::getPolyMergeValue(const NavCellPoly& pa, const NavCellPoly& pb, int& ea,
                                   int& eb) const {
    const int na = pa.CountVerts(), nb = pb.CountVerts();
    ea = eb = -1;
    // The ends of the shared edge are in both polygons: two triangles make 3 + 3 - 2 = 4 corners.
    if (na + nb - 2 > kNavPolyVerts) return -1;
    ForEachEdge(pa, [&](uint16_t fromA, uint16_t toA, int i) {
        bool isFound = false;
        ForEachEdge(pb, [&](uint16_t fromB, uint16_t toB, int j) {
            if (isFound || std::minmax(fromA, toA) != std::minmax(fromB, toB)) return;
            isFound = true;
            ea = i;
            eb = j;
        });
    });
    if (ea < 0) return -1;
    const auto corner = [&](const NavCellPoly& poly, int i, int count) -> const NavCellVert& {
        return m_Mesh.verts[poly.verts[static_cast<size_t>((i + count) % count)]];
    };
    const NavCellVert &from = corner(pa, ea, na), &to = corner(pa, ea + 1, na);
    // Checks the two corners where the outlines join. Edge eb runs from `to` to `from`, so eb + 2
    // is the corner of pb that follows `from`. A straight joint (0) is refused like an inward one.
    if (area2(corner(pa, ea - 1, na), from, corner(pb, eb + 2, nb)) >= 0 ||
        area2(corner(pb, eb - 1, nb), corner(pb, eb, nb), corner(pa, ea + 2, na)) >= 0)
        return -1;
    return LengthSqr(from, to);
}

// Each polygon gives its corners from the end of the shared edge onwards and leaves out the edge's
// start, which the other one supplies. {0, 1, 2} with ea = 1 and {2, 1, 3} with eb = 0 become 2,
// 0, 1, 3.
void MeshBuilder::mergePolys(NavCellPoly& pa, const NavCellPoly& pb, int ea, int eb) {
    NavCellPoly merged;
    size_t count = 0;
    const auto appendVerts = [&](const NavCellPoly& from, int edge) {
        const int verts = from.CountVerts();
        for (int i = 0; i < verts - 1; ++i)
            merged.verts[count++] = from.verts[static_cast<size_t>((edge + 1 + i) % verts)];
    };
    appendVerts(pa, ea);
    appendVerts(pb, eb);
    pa = merged;
}

void MeshBuilder::Merge(std::vector<NavCellPoly>& polys, std::vector<uint8_t>& areas) const {
    for (;;) {
        int best = 0, bestEa = 0, bestEb = 0;
        size_t bestA = 0, bestB = 0;
        for (size_t a = 0; a < polys.size(); ++a)
            for (size_t b = a + 1; b < polys.size(); ++b) {
                int ea, eb;
                const int value = getPolyMergeValue(polys[a], polys[b], ea, eb);
                // `best` starts at 0, so the -1 of an impossible merge never gets through.
                if (value <= best) continue;
                best = value;
                bestA = a;
                bestB = b;
                bestEa = ea;
                bestEb = eb;
            }
        if (best == 0) return;
        mergePolys(polys[bestA], polys[bestB], bestEa, bestEb);
        // The last polygon fills the gap. bestB is greater than bestA, so bestA stays in place;
        // the merged polygon keeps the area of bestA.
        polys[bestB] = polys.back();
        polys.pop_back();
        areas[bestB] = areas.back();
        areas.pop_back();
    }
}

/// False when the ground around a corner would fall apart without it.
bool MeshBuilder::canRemoveVertex(uint16_t rem) const {
    constexpr size_t kMaxEdges = 16;
    struct Touching {
        uint16_t other;
        int count;
    };
    std::vector<Touching> edges;
    size_t touched = 0;
    int remaining = 0;
    for (const NavCellPoly& poly : m_Mesh.polys) {
        const auto times = std::ranges::count(poly.verts, rem);
        if (times == 0) continue;
        touched += static_cast<size_t>(times);
        // Counts the edges that do not touch `rem`: a triangle leaves 3 - 1 - 1 = 1, a square 2.
        remaining += poly.CountVerts() - static_cast<int>(times) - 1;
        ForEachEdge(poly, [&](uint16_t from, uint16_t to, int) {
            if (from != rem && to != rem) return;
            const uint16_t other = from == rem ? to : from;
            for (Touching& edge : edges)
                if (edge.other == other) {
                    ++edge.count;
                    return;
                }
            edges.push_back({other, 1});
        });
    }
    // At least three edges must be left over. Two triangles leave 1 + 1 = 2, so their corner
    // stays.
    if (remaining <= 2 || touched * 2 > kHoleLimit || edges.size() > kMaxEdges) return false;
    // An edge with a single polygon is open. A corner on the border has two of these; more would
    // mean that separate pieces of ground meet only at this corner.
    return std::ranges::count_if(edges, [](const Touching& edge) { return edge.count < 2; }) <= 2;
}

// Takes out the polygons around a corner, closes the gap in the corner indices and fills the hole
// with new polygons. A failure leaves the hole unfilled, so Build gives up at once. `maxTris` caps
// the polygons of the whole mesh.
NavStatus MeshBuilder::removeVertex(uint16_t rem, size_t maxTris) {
    struct HoleEdge {
        uint16_t from;
        uint16_t to;
        uint8_t area;
    };
    struct HoleVert {
        uint16_t vert;
        uint8_t area;
    };
    std::vector<HoleEdge> edges;
    for (size_t i = 0; i < m_Mesh.polys.size();) {
        if (!Has(m_Mesh.polys[i], rem)) {
            ++i;
            continue;
        }
        ForEachEdge(m_Mesh.polys[i], [&](uint16_t from, uint16_t to, int) {
            // The edges that do not touch `rem` form the rim of the hole. They keep the direction
            // of their polygon, which gives the new polygons the same winding.
            if (from != rem && to != rem) edges.push_back({from, to, m_Mesh.areas[i]});
        });
        if (edges.size() > kHoleLimit) return NAV_FAILURE;
        // The last polygon moves into this slot, so i stays where it is to look at that one next.
        m_Mesh.polys[i] = m_Mesh.polys.back();
        m_Mesh.polys.pop_back();
        m_Mesh.areas[i] = m_Mesh.areas.back();
        m_Mesh.areas.pop_back();
    }

    m_Mesh.verts.erase(m_Mesh.verts.begin() + rem);
    // Corners after `rem` have moved down by one: with rem = 5, 7 becomes 6 and 4 stays.
    // kNavNoVert is no index and must not change.
    const auto closeUp = [rem](uint16_t& vert) {
        if (vert > rem && vert != kNavNoVert) --vert;
    };
    for (NavCellPoly& poly : m_Mesh.polys)
        for (uint16_t& vert : poly.verts) closeUp(vert);
    for (HoleEdge& edge : edges) {
        closeUp(edge.from);
        closeUp(edge.to);
    }
    if (edges.empty()) return NAV_SUCCESS;

    // The edges come in no useful order, so they are strung into a chain that grows at both ends.
    // Edges 7-9, 4-7 and 9-2 give 7, then 7 9, then 7 9 2 and at last 4 7 9 2, as the last edge
    // takes the place of each one used.
    std::vector<HoleVert> hole{{edges[0].from, edges[0].area}};
    // A pass that attaches nothing ends the loop; otherwise edges that fit neither end would keep
    // it running forever.
    for (bool isGrowing = true; isGrowing && !edges.empty();) {
        isGrowing = false;
        for (size_t i = 0; i < edges.size();) {
            const HoleEdge edge = edges[i];
            const bool isBefore = edge.to == hole.front().vert;
            if (!isBefore && edge.from != hole.back().vert) {
                ++i;
                continue;
            }
            if (isBefore)
                hole.insert(hole.begin(), {edge.from, edge.area});
            else
                hole.push_back({edge.to, edge.area});
            if (hole.size() > kHoleLimit) return NAV_FAILURE;
            edges[i] = edges.back();
            edges.pop_back();
            isGrowing = true;
        }
    }

    std::vector<NavTileCacheVert> outline;
    std::vector<uint16_t> vertOf;
    for (const HoleVert& corner : hole) {
        const NavCellVert& vert = m_Mesh.verts[corner.vert];
        outline.push_back({static_cast<uint8_t>(vert.x), static_cast<uint8_t>(vert.y),
                           static_cast<uint8_t>(vert.z), 0});
        vertOf.push_back(corner.vert);
    }
    std::vector<NavCellPoly> polys = ToPolys(Triangulator(outline).triangulate(), vertOf);
    std::vector<uint8_t> areas;
    // A new polygon takes the area noted with its first corner. The search cannot fail, as these
    // corners come from `hole`.
    for (const NavCellPoly& poly : polys)
        areas.push_back(std::ranges::find(hole, poly.verts[0], &HoleVert::vert)->area);
    Merge(polys, areas);
    for (size_t i = 0; i < polys.size() && m_Mesh.polys.size() < maxTris; ++i) {
        m_Mesh.polys.push_back(polys[i]);
        m_Mesh.areas.push_back(areas[i]);
    }
    return NAV_SUCCESS;
}

void MeshBuilder::buildMeshAdjacency(const NavTileCacheContourSet& lcset) {
    constexpr uint16_t kOpen = 0xff;
    std::vector<Edge> edges;
    std::vector<std::vector<size_t>> edgesFrom(m_Mesh.verts.size());
    const auto add = [&](uint16_t from, uint16_t to, size_t poly, int edge) {
        edgesFrom[from].push_back(edges.size());
        const auto index = static_cast<uint16_t>(poly);
        edges.push_back({{from, to}, {index, index}, {static_cast<uint16_t>(edge), kOpen}});
    };
    // Neighbours run along a shared edge in opposite directions, so one of them sees it from the
    // lower to the higher index. The first pass enters all of those edges, and the second can then
    // find the partner whichever polygon comes first.
    for (size_t p = 0; p < m_Mesh.polys.size(); ++p)
        ForEachEdge(m_Mesh.polys[p], [&](uint16_t from, uint16_t to, int i) {
            if (from < to) add(from, to, p, i);
        });
    for (size_t p = 0; p < m_Mesh.polys.size(); ++p)
        ForEachEdge(m_Mesh.polys[p], [&](uint16_t from, uint16_t to, int i) {
            if (from <= to) return;
            for (auto it = edgesFrom[to].rbegin(); it != edgesFrom[to].rend(); ++it) {
                Edge& edge = edges[*it];
                if (edge.vert[1] != from || edge.poly[0] != edge.poly[1]) continue;
                edge.poly[1] = static_cast<uint16_t>(p);
                edge.polyEdge[1] = static_cast<uint16_t>(i);
                return;
            }
            add(to, from, p, i);
        });

    // marks open edges on the part of the border that leads to the next tile
    const auto overlapRangeExl = [](int a, int b, int c, int d) {
        // Ranges that only touch do not count: for 2 to 5 and 5 to 8, 5 < 5 is false.
        return std::min(a, b) < std::max(c, d) && std::min(c, d) < std::max(a, b);
    };
    for (const NavTileCacheContour& contour : lcset.conts) {
        if (contour.verts.size() < 3) continue;
        for (size_t i = 0; i < contour.verts.size(); ++i) {
            const NavTileCacheVert& from = contour.verts[i];
            const NavTileCacheVert& to = contour.verts[(i + 1) % contour.verts.size()];
            // Strips kRemovable: 0x82 & 0xf leaves direction 2.
            const int dir = from.flag & 0xf;
            if (dir == NavTileCacheVert::kNoPortal) continue;
            // A mesh edge need not match an outline edge, since removing corners makes longer
            // ones. Lying on the same line and overlapping is enough.
            for (Edge& edge : edges) {
                if (edge.poly[0] != edge.poly[1]) continue;
                const NavCellVert &a = m_Mesh.verts[edge.vert[0]], &b = m_Mesh.verts[edge.vert[1]];
                // Directions 0 and 2 face along x, so their border has a fixed x and is compared
                // along z; for 1 and 3 it is the other way round.
                const bool isPortal =
                    dir % 2 == 0
                        ? a.x == from.x && b.x == from.x && overlapRangeExl(from.z, to.z, a.z, b.z)
                        : a.z == from.z && b.z == from.z && overlapRangeExl(from.x, to.x, a.x, b.x);
                if (isPortal) edge.polyEdge[1] = static_cast<uint16_t>(dir);
            }
        }
    }

    for (const Edge& edge : edges) {
        uint16_t& first = m_Mesh.polys[edge.poly[0]].neis[edge.polyEdge[0]];
        if (edge.poly[0] != edge.poly[1]) {
            first = edge.poly[1];
            m_Mesh.polys[edge.poly[1]].neis[edge.polyEdge[1]] = edge.poly[0];
        } else if (edge.polyEdge[1] != kOpen) {
            first = static_cast<uint16_t>(kNavExternalEdge | edge.polyEdge[1]);
        }
    }
}

NavStatus MeshBuilder::Build(const NavTileCacheContourSet& lcset) {
    std::vector<bool> removable;
    size_t maxTris = 0;
    for (const NavTileCacheContour& contour : lcset.conts) {
        if (contour.verts.size() < 3) continue;
        // An outline of n corners makes at most n - 2 triangles: outlines of 6 and 4 corners add
        // up to 4 + 2 = 6.
        maxTris += contour.verts.size() - 2;
        std::vector<uint16_t> vertOf;
        for (const NavTileCacheVert& vert : contour.verts) {
            vertOf.push_back(addVertex(vert));
            removable.resize(m_Mesh.verts.size());
            if (vert.flag & NavTileCacheVert::kRemovable) removable[vertOf.back()] = true;
        }
        std::vector<NavCellPoly> polys = ToPolys(Triangulator(contour.verts).triangulate(), vertOf);
        std::vector<uint8_t> areas(polys.size(), contour.area);
        // Merging before the polygons join the mesh keeps those of different outlines apart.
        Merge(polys, areas);
        m_Mesh.polys.insert(m_Mesh.polys.end(), polys.begin(), polys.end());
        m_Mesh.areas.insert(m_Mesh.areas.end(), areas.begin(), areas.end());
    }
    for (size_t i = 0; i < removable.size();) {
        const auto vert = static_cast<uint16_t>(i);
        if (!removable[i] || !canRemoveVertex(vert)) {
            ++i;
            continue;
        }
        const NavStatus status = removeVertex(vert, maxTris);
        if (status != NAV_SUCCESS) return status;
        // The later corners have moved down in the mesh, so their flags move too, and i now stands
        // for the next corner.
        removable.erase(removable.begin() + static_cast<ptrdiff_t>(i));
    }
    buildMeshAdjacency(lcset);
    return NAV_SUCCESS;
}

}  // namespace

NavStatus NavTileCacheBuilder::NavBuildTileCachePolyMesh(const NavTileCacheContourSet& lcset,
                                                         NavTileCachePolyMesh& mesh) {
    // The builder's lookup starts empty and must match the mesh's corners, so the mesh has to
    // start empty too.
    mesh = {};
    return MeshBuilder(mesh).Build(lcset);
}

}  // namespace MOBA
