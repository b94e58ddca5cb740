/*
 * Splits the cells of a tile layer into regions and traces an outline around each. The first step
 * writes the region numbers, 0 to regCount - 1, into the layer; the second uses them as indices
 * into its result, so it has to run afterwards. Regions are formed and merged so as not to enclose
 * holes, which lets a single outline describe each of them. Tracing notes what lies beyond each
 * edge, and the simplification keeps the corners where that changes.
 */
#include "battle/map/navmesh/NavMeshMath.h"
#include "battle/map/navmesh/NavTileCacheBuilder.h"

namespace MOBA {

namespace {

constexpr int kToX[] = {-1, 0, 1, 0}, kToZ[] = {0, 1, 0, -1};
// Region numbers are bytes and 255 is kNoRegion, which leaves 0 to 254.
constexpr int kMaxRegions = 255;

struct Region {
    int area = 0;  ///< in cells
    uint8_t areaId = 0;
    // Starts as the region's own index. After merging, regions with the same value belong
    // together.
    uint8_t regId = 0;
    std::vector<uint8_t> neis;  ///< in the order met, never the same twice in a row
};

/// True when two regions touch in one stretch only. Otherwise, merged, they would enclose a hole.
bool canMerge(uint8_t oldId, uint8_t newId, const std::vector<Region>& regions) {
    // `neis` holds indices that merging does not change, so each is translated to its current
    // number. For newId 1, a list of 1, 2, 1 counts two contacts and rules the merge out.
    int64_t count = 0;
    for (const Region& region : regions)
        if (region.regId == oldId)
            count += std::ranges::count_if(
                region.neis, [&](uint8_t nei) { return regions[nei].regId == newId; });
    return count == 1;
}

void MergeRegions(std::vector<Region>& regions) {
    // Each region gets one chance to join its largest neighbour of the same area. `area` is not
    // added up on a merge, so the size compared is that of the neighbour before merging.
    for (Region& region : regions) {
        const Region* best = nullptr;
        for (const uint8_t nei : region.neis) {
            const Region& other = regions[nei];
            if (other.regId != region.regId && other.areaId == region.areaId &&
                other.area > (best ? best->area : 0) &&
                canMerge(region.regId, other.regId, regions))
                best = &other;
        }
        if (!best) continue;
        const uint8_t oldId = region.regId, newId = best->regId;
        for (Region& other : regions)
            if (other.regId == oldId) other.regId = newId;
    }
}

}  // namespace

/// Works row by row: neighbours along x form a stretch. A stretch continues a region of the row
/// before when neither of them touches another.
NavStatus NavTileCacheBuilder::NavBuildTileCacheRegions(NavTileCacheLayer& layer,
                                                        int walkableClimb) {
    struct Sweep {
        int ns;  ///< cells that touch the region in the row before
        uint8_t id;
        // The one region touched in the row before; kNoRegion when there is none or more than one.
        uint8_t nei;
    };
    constexpr uint8_t kNone = NavTileCacheLayer::kNoRegion;
    const size_t width = layer.header.width, cells = width * layer.header.height;
    const auto isConnected = [&](size_t a, size_t b) {
        return layer.areas[a] == layer.areas[b] &&
               std::abs(layer.heights[a] - layer.heights[b]) <= walkableClimb;
    };
    layer.regs.assign(cells, kNone);
    layer.regCount = 0;
    std::vector<Sweep> sweeps;
    int regionCount = 0;
    for (size_t row = 0; row < cells; row += width) {
        std::array<int, 256> linked{};
        sweeps.clear();
        for (size_t i = row; i < row + width; ++i) {
            if (layer.areas[i] == NavTileCacheLayer::kBlocked) continue;
            if (i > row && isConnected(i, i - 1)) {
                layer.regs[i] = layer.regs[i - 1];
            } else {
                // For now `regs` holds the index of the stretch within the row. The width is at
                // most 255, so the index is at most 254 and cannot be taken for kNoRegion.
                layer.regs[i] = static_cast<uint8_t>(sweeps.size());
                sweeps.push_back({0, kNone, kNone});
            }
            if (row == 0 || !isConnected(i, i - width)) continue;
            Sweep& sweep = sweeps[layer.regs[i]];
            const uint8_t before = layer.regs[i - width];
            if (sweep.ns == 0) sweep.nei = before;
            if (sweep.nei == before) {
                ++sweep.ns;
                ++linked[before];
            } else {
                sweep.nei = kNone;
            }
        }
        for (Sweep& sweep : sweeps) {
            // `linked` adds up the cells of the stretches that touch a region. If stretches of 3
            // and 2 cells both touch region 4, linked[4] is 5, neither count matches and both
            // start new regions. Otherwise one region could run round both sides of an obstacle.
            if (sweep.nei != kNone && sweep.ns == linked[sweep.nei]) {
                sweep.id = sweep.nei;
            } else {
                if (regionCount == kMaxRegions) return NAV_FAILURE;
                sweep.id = static_cast<uint8_t>(regionCount++);
            }
        }
        // Turns stretch indices into region numbers, which the next row relies on.
        for (size_t i = row; i < row + width; ++i)
            if (layer.regs[i] != kNone) layer.regs[i] = sweeps[layer.regs[i]].id;
    }

    std::vector<Region> regions(static_cast<size_t>(regionCount));
    for (size_t i = 0; i < regions.size(); ++i) regions[i].regId = static_cast<uint8_t>(i);
    for (size_t i = 0; i < cells; ++i) {
        const uint8_t ownRegion = layer.regs[i];
        if (ownRegion == kNone) continue;
        ++regions[ownRegion].area;
        regions[ownRegion].areaId = layer.areas[i];
        // Looking at the row before is enough: connected cells side by side belong to the same
        // stretch and so to the same region.
        if (i < width || !isConnected(i, i - width)) continue;
        const uint8_t before = layer.regs[i - width];
        if (before == ownRegion) continue;
        const auto addUniqueLast = [](std::vector<uint8_t>& neis, uint8_t nei) {
            if (neis.empty() || neis.back() != nei) neis.push_back(nei);
        };
        addUniqueLast(regions[ownRegion].neis, before);
        addUniqueLast(regions[before].neis, ownRegion);
    }
    MergeRegions(regions);

    // Merging leaves gaps in the numbering. If regions 0 to 3 carry the numbers 0, 0, 3, 3, then 0
    // stays 0, 3 becomes 1 and regCount is 2.
    std::array<uint8_t, 256> numbers;
    numbers.fill(kNone);
    for (const Region& region : regions) numbers[region.regId] = 0;
    for (uint8_t& number : numbers)
        if (number != kNone) number = static_cast<uint8_t>(layer.regCount++);
    for (uint8_t& region : layer.regs)
        if (region != kNone) region = numbers[regions[region].regId];
    return NAV_SUCCESS;
}

namespace {

/// A corner of an outline in progress. `tag` is what lies beyond the edge that ends here: a region,
/// the next tile (kPortal + direction) or kNothing.
struct Trace {
    static constexpr int kNothing = NavTileCacheLayer::kNoRegion;
    static constexpr int kPortal = 0x100;

    int x, y, z;
    int tag;

    bool IsBefore(const Trace& other) const { return x < other.x || (x == other.x && z < other.z); }
};

class Tracer {
  public:
    Tracer(const NavTileCacheLayer& layer, int climb)
        : m_Layer(layer),
          m_Climb(climb),
          m_Width(layer.header.width),
          m_Height(layer.header.height) {}

    /// False when the outline has too many corners.
    bool TraceOutline(int x, int z, std::vector<Trace>& outline) const;
    static void Simplify(int maxError, std::vector<Trace>& outline);
    /// Returns the height of a corner. For `isRemovable` see NavTileCacheVert.
    int getCornerHeight(int x, int y, int z, bool& isRemovable) const;

  private:
    size_t Cell(int x, int z) const { return static_cast<size_t>(x + z * m_Width); }
    int getNeighbourReg(int x, int z, int dir) const;

    const NavTileCacheLayer& m_Layer;
    int m_Climb;
    int m_Width;
    int m_Height;
};

// Bit `dir` stands for a neighbour in this layer, bit dir + 4 for one in the next tile. With cons
// = 0x24, direction 2 returns the region at x + 1, if that cell exists, and direction 1 returns
// 0x101.
int Tracer::getNeighbourReg(int x, int z, int dir) const {
    const int cons = m_Layer.cons[Cell(x, z)];
    if (cons >> dir & 1) {
        const int toX = x + kToX[dir], toZ = z + kToZ[dir];
        if (toX >= 0 && toZ >= 0 && toX < m_Width && toZ < m_Height)
            return m_Layer.regs[Cell(toX, toZ)];
    }
    return cons >> (dir + 4) & 1 ? Trace::kPortal + dir : Trace::kNothing;
}

bool Tracer::TraceOutline(int x, int z, std::vector<Trace>& outline) const {
    outline.clear();
    const uint8_t ownRegion = m_Layer.regs[Cell(x, z)];
    int dir = -1;
    // Looks for a side where the region ends. Without one the cell lies inside the region, and the
    // empty outline makes the caller try a later cell.
    for (const int start : {3, 0, 1, 2})
        if (dir < 0 && getNeighbourReg(x, z, start) != ownRegion) dir = start;
    if (dir < 0) return true;

    const int startX = x, startZ = z, startDir = dir;
    const size_t maxCorners = static_cast<size_t>(m_Width + m_Height) * 4;
    // each cell has four sides to pass
    for (int step = 0; step < m_Width * m_Height * 4; ++step) {
        if (step > 0 && x == startX && z == startZ && dir == startDir) break;
        const int region = getNeighbourReg(x, z, dir);
        // The region goes on here, so the walk enters that cell and turns by one direction against
        // the order, which keeps the border on the same side.
        if (region == ownRegion) {
            x += kToX[dir];
            z += kToZ[dir];
            dir = (dir + 3) & 3;
            continue;
        }
        // The corner at the far end of this side. A region of the single cell (4, 7) gives (4, 7),
        // (4, 8), (5, 8), (5, 7) for directions 3, 0, 1, 2.
        const Trace corner{x + (dir == 1 || dir == 2), m_Layer.heights[Cell(x, z)],
                           z + (dir == 0 || dir == 1), region};
        dir = (dir + 1) & 3;
        // On a straight run with the same thing beyond, the last corner moves on instead of a new
        // one being added. A change of tag keeps its corner, because Simplify needs it.
        if (outline.size() > 1 && outline.back().tag == region) {
            const Trace& before = outline[outline.size() - 2];
            Trace& last = outline.back();
            if ((before.x == last.x && last.x == corner.x) ||
                (before.z == last.z && last.z == corner.z)) {
                last = corner;
                continue;
            }
        }
        if (outline.size() == maxCorners) return false;
        outline.push_back(corner);
    }
    if (outline.size() > 1 && outline.front().x == outline.back().x &&
        outline.front().z == outline.back().z)
        outline.pop_back();
    // The last corner can lie in the middle of a straight edge, a cell before the first one. The
    // neighbour's outline has no corner there, so it is dropped.
    if (outline.size() > 2 && outline.front().tag == outline.back().tag &&
        outline.front().z == outline.back().z && outline.back().z == outline[outline.size() - 2].z)
        outline.pop_back();
    return true;
}

void Tracer::Simplify(int maxError, std::vector<Trace>& outline) {
    const size_t count = outline.size();
    // The outline indices to keep, in walking order. Corners where the tag changes are fixed, so a
    // simplified edge never covers two tags and can keep the tag of its end.
    std::vector<size_t> corners;
    for (size_t i = 0; i < count; ++i)
        if (outline[i].tag != outline[(i + 1) % count].tag) corners.push_back(i);
    // The same thing lies beyond all edges, as with a region that stands alone. The two extreme
    // positions then serve as ends.
    if (corners.size() < 2) {
        size_t low = 0, high = 0;
        for (size_t i = 1; i < count; ++i) {
            if (outline[i].IsBefore(outline[low])) low = i;
            if (outline[high].IsBefore(outline[i])) high = i;
        }
        corners = {low, high};
    }
    // Distances are squared and in cells. A `maxError` of 13000 gives 16900: a squared distance of
    // 1 (10000) is tolerated, 2 (20000) adds a corner.
    const int64_t limit = int64_t{maxError} * maxError / 10000;
    for (size_t i = 0; i < corners.size();) {
        size_t start = corners[i], end = corners[(i + 1) % corners.size()], step = 1;
        // Distances are rounded. Measured from the same end, both regions beside an edge keep the
        // same corners.
        if (!outline[start].IsBefore(outline[end])) {
            std::swap(start, end);
            // Modulo `count`, this walks backwards by one.
            step = count - 1;
        }
        const Trace &a = outline[start], &b = outline[end];
        size_t farthest = count;
        int64_t distance = 0;
        for (size_t k = (start + step) % count; k != end; k = (k + step) % count) {
            const int64_t d =
                NavMeshMath::NavDistancePtSegSqr2D(outline[k].x, outline[k].z, a.x, a.z, b.x, b.z);
            if (d <= distance) continue;
            distance = d;
            farthest = k;
        }
        // Splits the span at its farthest corner. i stays, so the first part is checked again
        // before the second.
        if (farthest != count && distance * 10000 > limit)
            corners.insert(corners.begin() + static_cast<ptrdiff_t>(i) + 1, farthest);
        else
            ++i;
    }
    // A corner from the span that wraps round can end up last: 1, 6, 0 becomes 0, 1, 6.
    std::rotate(corners.begin(), std::ranges::min_element(corners), corners.end());
    std::vector<Trace> simple;
    for (const size_t i : corners) simple.push_back(outline[i]);
    outline = std::move(simple);
}

// Looks at the up to four cells that meet at the corner, without those that are blocked or too far
// from `y` in height. Taking the highest brings the results of neighbouring regions together, so
// that addVertex can merge their corners.
int Tracer::getCornerHeight(int x, int y, int z, bool& isRemovable) const {
    int count = 0, highest = 0, portals = 0xf;
    uint8_t region = NavTileCacheLayer::kNoRegion;
    bool isOneRegion = true;
    for (int toZ = z - 1; toZ <= z; ++toZ)
        for (int toX = x - 1; toX <= x; ++toX) {
            if (toX < 0 || toZ < 0 || toX >= m_Width || toZ >= m_Height) continue;
            const size_t cell = Cell(toX, toZ);
            const int height = m_Layer.heights[cell];
            if (std::abs(height - y) > m_Climb || m_Layer.areas[cell] == 0) continue;
            highest = std::max(highest, height);
            // Keeps the directions that lead out of all these cells: 0x4 and 0x6 leave 0x4. A
            // single bit means one straight border; at the tile's own corner there is just one
            // cell, and `count > 1` fails.
            portals &= m_Layer.cons[cell] >> 4;
            if (count++ == 0) region = m_Layer.regs[cell];
            isOneRegion &= region == m_Layer.regs[cell];
        }
    isRemovable = count > 1 && isOneRegion && std::has_single_bit(static_cast<uint32_t>(portals));
    return highest;
}

}  // namespace

NavStatus NavTileCacheBuilder::NavBuildTileCacheContours(const NavTileCacheLayer& layer,
                                                         int walkableClimb, int maxError,
                                                         NavTileCacheContourSet& lcset) {
    // One slot for each region number. A slot that stays empty is passed over when the polygons
    // are built.
    lcset.conts.assign(static_cast<size_t>(layer.regCount), {});
    const Tracer tracer(layer, walkableClimb);
    std::vector<Trace> outline;
    const int width = layer.header.width;
    // The first cell met of a region has none of its region in the row before, so its side 3 is a
    // border to start from.
    for (size_t cell = 0; cell < layer.regs.size(); ++cell) {
        const uint8_t region = layer.regs[cell];
        if (region == NavTileCacheLayer::kNoRegion || !lcset.conts[region].verts.empty()) continue;
        NavTileCacheContour& contour = lcset.conts[region];
        contour.area = layer.areas[cell];
        const int index = static_cast<int>(cell);
        if (!tracer.TraceOutline(index % width, index / width, outline)) return NAV_FAILURE;
        if (outline.empty()) continue;
        Tracer::Simplify(maxError, outline);
        for (size_t i = 0; i < outline.size(); ++i) {
            const Trace &corner = outline[i], &after = outline[(i + 1) % outline.size()];
            if (corner.x == after.x && corner.z == after.z) continue;  // a step in the ground
            // A tag describes the edge that ends at its corner, a flag the edge that starts there,
            // so the flag comes from the next corner's tag.
            const int next = after.tag;
            bool isRemovable;
            const int y = tracer.getCornerHeight(corner.x, corner.y, corner.z, isRemovable);
            NavTileCacheVert& vert = contour.verts.emplace_back();
            vert.x = static_cast<uint8_t>(corner.x);
            vert.y = static_cast<uint8_t>(y);
            vert.z = static_cast<uint8_t>(corner.z);
            // 0x102 becomes direction 2. Otherwise the flag stays kNoPortal, and its low four bits
            // still say so once kRemovable is added.
            if (next >= Trace::kPortal) vert.flag = static_cast<uint8_t>(next - Trace::kPortal);
            if (isRemovable) vert.flag |= NavTileCacheVert::kRemovable;
        }
    }
    return NAV_SUCCESS;
}

}  // namespace MOBA
