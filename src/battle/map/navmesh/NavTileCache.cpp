/*
 * Rebuilds single tiles of a navigation mesh as obstacles come and go. AddObstacle notes which
 * tiles the obstacle's bounds touch, and RemoveObstacle goes back to that list; both end in
 * buildNavMeshTile, as does AddLayer. There the obstacles in use are marked in a copy of the
 * tile's ground, which is turned into regions, outlines and polygons for the mesh. The tiles of an
 * obstacle are looked up just once, so a layer added later is not changed by obstacles already
 * placed.
 */
#include "battle/map/navmesh/NavTileCache.h"

#include "base/StateVisitor.h"
#include "battle/map/navmesh/NavMeshBuilder.h"
#include "battle/map/navmesh/NavMeshMath.h"

namespace MOBA {

NavTileCache::NavTileCache(const NavTileCacheParams& params, NavMesh& mesh)
    : m_params(params),
      m_Navmesh(mesh),
      m_obstacles(static_cast<size_t>(std::clamp(params.maxObstacles, 0, 0x10000))) {
    // Indices go in from high to low, so that slot 0 is handed out first. There are at most
    // 0x10000 slots because a ref keeps the index in its low 16 bits.
    for (size_t i = m_obstacles.size(); i-- > 0;)
        m_FreeObstacles.push_back(static_cast<uint16_t>(i));
}

NavStatus NavTileCache::AddLayer(NavTileCacheLayer layer) {
    const size_t cells = size_t{layer.header.width} * layer.header.height;
    if (m_tiles.size() >= static_cast<size_t>(m_params.maxTiles) || layer.heights.size() != cells ||
        layer.areas.size() != cells || layer.cons.size() != cells)
        return NAV_FAILURE;
    m_tiles.push_back(std::move(layer));
    return buildNavMeshTile(m_tiles.size() - 1);
}

NavStatus NavTileCache::AddObstacle(ObstacleShape shape, const LogicVector3& center,
                                    const LogicVector3& size, const LogicVector3& faceDir,
                                    uint32_t& ref) {
    if (m_FreeObstacles.empty()) return NAV_FAILURE;
    const uint16_t index = m_FreeObstacles.back();
    m_FreeObstacles.pop_back();
    Slot& slot = m_obstacles[index];
    slot.obstacle = {shape, center, size, faceDir};
    slot.isUsed = true;
    LogicVector3 bmin, bmax;
    getObstacleBounds(slot.obstacle, bmin, bmax);
    slot.touched = queryTiles(bmin, bmax);
    // Index 3 with salt 1 gives 0x10003. Salts start at 1 and skip 0 when they wrap, so no ref is
    // 0.
    ref = index | uint32_t{slot.salt} << 16;
    Rebuild(slot.touched);
    return NAV_SUCCESS;
}

NavStatus NavTileCache::RemoveObstacle(uint32_t ref) {
    const size_t index = ref & 0xffff;
    if (index >= m_obstacles.size()) return NAV_SUCCESS;
    Slot& slot = m_obstacles[index];
    if (!slot.isUsed || slot.salt != ref >> 16) return NAV_SUCCESS;
    // This has to come before the rebuild, which marks every slot still in use that touches the
    // tile.
    slot.isUsed = false;
    // The new salt makes earlier refs to this slot fail the check above, so that a second removal
    // does not hit the slot's next obstacle.
    slot.salt = slot.salt == 0xffff ? 1 : static_cast<uint16_t>(slot.salt + 1);
    m_FreeObstacles.push_back(static_cast<uint16_t>(index));
    Rebuild(slot.touched);
    return NAV_SUCCESS;
}

void NavTileCache::getObstacleBounds(const NavTileCacheObstacle& ob, LogicVector3& bmin,
                                     LogicVector3& bmax) const {
    int reach = ob.size.x / 2;
    if (ob.shape == ObstacleShape::NAV_OBSSHAPE_BOX) {  // half its diagonal, as it may be rotated
        // The longer side counts for both, so the bounds suit a square turned to its widest. A box
        // of 20000 by 8000 has a half of 10000 and a reach of about 14142.
        const int64_t half = std::max(ob.size.x, ob.size.z) / 2;
        reach = static_cast<int>(MathUtils::SqrtD4(half * half / 5000));
    }
    bmin = {ob.center.x - reach, ob.center.y, ob.center.z - reach};
    bmax = {ob.center.x + reach, ob.center.y + ob.size.y, ob.center.z + reach};
}

void NavTileCache::calcTightTileBounds(const NavTileCacheLayerHeader& header, LogicVector3& bmin,
                                       LogicVector3& bmax) const {
    const int cs = m_params.cs;
    bmin = header.bmin + LogicVector3(cs * header.minx, 0, cs * header.miny);
    // maxx and maxy are the last cells inside, hence the + 1. With cells of 500, a minx of 2 and a
    // maxx of 4 span 1000 to 2500 from the layer's corner.
    bmax = {header.bmin.x + cs * (header.maxx + 1), header.bmax.y,
            header.bmin.z + cs * (header.maxy + 1)};
}

/// Returns the tiles row by row along x.
std::vector<size_t> NavTileCache::queryTiles(const LogicVector3& bmin,
                                             const LogicVector3& bmax) const {
    const int width = m_params.width * m_params.cs, height = m_params.height * m_params.cs;
    const LogicVector3 low = bmin - m_params.orig, high = bmax - m_params.orig;
    std::vector<size_t> found;
    // The bounds first pick positions in the grid of tiles. Several layers can share a position,
    // so each is then tested by itself. Once kMaxTouchedTiles are found, further tiles are left
    // out and do not change with the obstacle.
    for (int y = Div(low.z, height); y <= Div(high.z, height); ++y)
        for (int x = Div(low.x, width); x <= Div(high.x, width); ++x)
            for (size_t i = 0; i < m_tiles.size() && found.size() < kMaxTouchedTiles; ++i) {
                const NavTileCacheLayerHeader& header = m_tiles[i].header;
                if (header.tx != x || header.ty != y) continue;
                LogicVector3 tileMin, tileMax;
                calcTightTileBounds(header, tileMin, tileMax);
                if (NavMeshMath::NavOverlapBounds(bmin, bmax, tileMin, tileMax)) found.push_back(i);
            }
    return found;
}

/// A tile that cannot be rebuilt keeps its old polygons, and the next one is tried.
void NavTileCache::Rebuild(const std::vector<size_t>& tiles) {
    for (const size_t tile : tiles) buildNavMeshTile(tile);
}

void NavTileCache::MarkArea(NavTileCacheLayer& layer, const NavTileCacheObstacle& ob) const {
    const NavTileCacheLayerHeader& header = layer.header;
    const LogicVector3 orig = header.bmin;
    const int cs = m_params.cs;
    LogicVector3 bmin, bmax;
    getObstacleBounds(ob, bmin, bmax);
    const int lastX = Div(bmax.x - orig.x, cs), lastZ = Div(bmax.z - orig.z, cs);
    const int lowest = Div(bmin.y - orig.y, m_params.ch),
              highest = Div(bmax.y - orig.y, m_params.ch);

    const int centerX = Div(ob.center.x - orig.x, cs), centerZ = Div(ob.center.z - orig.z, cs);
    // Counted in cells, with 10000 for one: a size.x of 6000 and cells of 1000 give 30000, or 3
    // cells. The squares below need 64 bits, as 5 cells already make 2500000000.
    const int64_t reach = Div(int64_t{ob.size.x / 2} * 10000, cs);
    const auto isCovered = [&](int x, int z) {
        const int64_t toX = int64_t{x - centerX} * 10000, toZ = int64_t{z - centerZ} * 10000;
        // Cylinder and rect count whole cells from the one that holds the center, while a box,
        // which may be rotated, tests the cell's low corner in world units. At a reach of 3 cells,
        // the cell 3 along x and 3 along z is in the rect but not in the cylinder, since 9 + 9 is
        // more than 9.
        switch (ob.shape) {
            case ObstacleShape::NAV_OBSSHAPE_CYLINDER:
                return toX * toX + toZ * toZ <= reach * reach;
            case ObstacleShape::NAV_OBSSHAPE_BOX:
                return MathUtils::InRect({orig.x + cs * x, 0, orig.z + cs * z}, ob.center,
                                         ob.faceDir, ob.size.x, ob.size.z);
            case ObstacleShape::NAV_OBSSHAPE_RECT:
                return std::abs(toX) <= reach && std::abs(toZ) <= reach;
        }
        return false;
    };
    // An obstacle may extend past the tile, so its bounds are cut to the cells that exist here.
    for (int z = std::max(Div(bmin.z - orig.z, cs), 0); z <= std::min(lastZ, header.height - 1);
         ++z)
        for (int x = std::max(Div(bmin.x - orig.x, cs), 0); x <= std::min(lastX, header.width - 1);
             ++x) {
            const auto cell = static_cast<size_t>(x + z * header.width);
            // Heights are compared in steps of ch above the layer's bottom, so ground below the
            // obstacle or above its top stays open.
            if (layer.heights[cell] >= lowest && layer.heights[cell] <= highest && isCovered(x, z))
                layer.areas[cell] = NavTileCacheLayer::kBlocked;
        }
}

NavStatus NavTileCache::buildNavMeshTile(size_t tile) {
    // Marking a copy keeps the stored ground free of obstacles. Removal therefore has nothing to
    // undo: the next build simply marks those that are left.
    NavTileCacheLayer layer = m_tiles[tile];
    for (const Slot& slot : m_obstacles)
        if (slot.isUsed && std::ranges::find(slot.touched, tile) != slot.touched.end())
            MarkArea(layer, slot.obstacle);

    const int climb = Div(m_params.walkableClimb, m_params.ch);
    NavTileCacheContourSet outlines;
    NavTileCachePolyMesh mesh;
    NavStatus status = NavTileCacheBuilder::NavBuildTileCacheRegions(layer, climb);
    if (status == NAV_SUCCESS)
        status = NavTileCacheBuilder::NavBuildTileCacheContours(
            layer, climb, m_params.maxSimplificationError, outlines);
    if (status == NAV_SUCCESS)
        status = NavTileCacheBuilder::NavBuildTileCachePolyMesh(outlines, mesh);
    // The mesh has not been touched yet, so the old tile stays in place on failure.
    if (status != NAV_SUCCESS) return status;

    const NavTileCacheLayerHeader& header = layer.header;
    const uint32_t old = m_Navmesh.getTileRefAt(header.tx, header.ty, header.tlayer);
    if (mesh.polys.empty()) {  // nothing is left to walk on
        m_Navmesh.removeTile(old);
        return NAV_SUCCESS;
    }
    NavMeshCreateParams params;
    params.verts = std::move(mesh.verts);
    params.polys = std::move(mesh.polys);
    for (const uint8_t area : mesh.areas) {
        // Plain walkable ground becomes area 0. Areas 0 and 4 get flag 1, areas 2 and 3 use their
        // own number as the flag, and others get 0.
        const uint8_t kind = area == NavTileCacheLayer::kWalkable ? 0 : area;
        params.polyAreas.push_back(kind);
        params.polyFlags.push_back(kind == 0 || kind == 4 ? 1 : kind == 2 || kind == 3 ? kind : 0);
    }
    params.walkableHeight = m_params.walkableHeight;
    params.walkableRadius = m_params.walkableRadius;
    params.walkableClimb = m_params.walkableClimb;
    params.tileX = header.tx;
    params.tileY = header.ty;
    params.tileLayer = header.tlayer;
    params.cs = m_params.cs;
    params.ch = m_params.ch;
    params.bmin = header.bmin;
    params.bmax = header.bmax;
    // Checked while the old tile is still in the mesh, so that unusable data does not remove it.
    // It then goes before addTile, as the new tile has the same position and layer.
    if (!GlobalMembersNavMeshBuilder::IsUsable(params)) return NAV_FAILURE;
    m_Navmesh.removeTile(old);
    uint32_t tileRef;
    return m_Navmesh.addTile(params, 1, tileRef);
}

void NavTileCache::State(StateVisitor& visit) const {
    for (const Slot& slot : m_obstacles) {
        // Visited for free slots too, because it becomes part of the next ref made from the slot.
        visit("salt", slot.salt);
        if (!slot.isUsed) continue;
        visit("shape", slot.obstacle.shape);
        visit("center", slot.obstacle.center);
        visit("size", slot.obstacle.size);
        visit("faceDir", slot.obstacle.faceDir);
    }
}

}  // namespace MOBA
