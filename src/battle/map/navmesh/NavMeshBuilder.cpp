#include "battle/map/navmesh/NavMeshBuilder.h"

namespace MOBA {

namespace {

/// Converts a neighbour from the layer's encoding to the tile's.
uint16_t NeighbourCode(uint16_t nei) {
    constexpr uint16_t kSides[] = {4, 2, 0, 6};
    if (!(nei & kNavExternalEdge)) return static_cast<uint16_t>(nei + 1);
    const int direction = nei & 0xf;
    if (direction == 0xf) return 0;
    return direction < 4 ? static_cast<uint16_t>(kNavExternalEdge | kSides[direction]) : nei;
}

/// Returns beyond which sides connections start and end. Only those that start here are kept.
std::vector<std::array<uint8_t, 2>> Classify(const NavMeshCreateParams& params) {
    std::vector<std::array<uint8_t, 2>> sides(params.offMeshConVerts.size() / 2);
    if (sides.empty()) return sides;
    int low = std::numeric_limits<int>::max(), high = std::numeric_limits<int>::min();
    const auto reach = [&](int height) {
        low = std::min(low, height);
        high = std::max(high, height);
    };
    for (const LogicVector3& vert : params.detailVerts) reach(vert.y);
    if (params.detailVerts.empty())
        for (const NavCellVert& vert : params.verts) reach(params.bmin.y + params.ch * vert.y);
    for (size_t i = 0; i < sides.size(); ++i) {
        for (size_t end = 0; end < 2; ++end)
            sides[i][end] = GlobalMembersNavMeshBuilder::classifyOffMeshPoint(
                params.offMeshConVerts[2 * i + end], params.bmin, params.bmax);
        const int y = params.offMeshConVerts[2 * i].y;
        const bool isOnGround = y >= low - params.walkableClimb && y <= high + params.walkableClimb;
        if (sides[i][0] == kNavNoSide && !isOnGround) sides[i][0] = 0;
    }
    return sides;
}

void AddDetail(const NavMeshCreateParams& params, NavMeshTile& tile) {
    tile.detailMeshes.resize(params.polys.size());
    for (size_t i = 0; i < params.polys.size(); ++i) {
        NavPolyDetail& detail = tile.detailMeshes[i];
        const int corners = tile.polys[i].vertCount;
        if (params.detailMeshes.empty()) {
            detail.triBase = static_cast<uint32_t>(tile.detailTris.size());
            detail.triCount = static_cast<uint8_t>(std::max(corners - 2, 0));
            for (int j = 2; j < corners; ++j) {
                const int edges = 4 | (j == 2 ? 1 : 0) | (j == corners - 1 ? 0x10 : 0);
                tile.detailTris.push_back({0, static_cast<uint8_t>(j - 1), static_cast<uint8_t>(j),
                                           static_cast<uint8_t>(edges)});
            }
            continue;
        }
        const uint32_t* source = &params.detailMeshes[4 * i];
        const auto cornerCount = static_cast<uint32_t>(corners);
        detail.vertBase = static_cast<uint32_t>(tile.detailVerts.size());
        detail.vertCount = static_cast<uint8_t>(source[1] - cornerCount);
        detail.triBase = source[2];
        detail.triCount = static_cast<uint8_t>(source[3]);
        const auto first = params.detailVerts.begin() + source[0];
        tile.detailVerts.insert(tile.detailVerts.end(), first + cornerCount, first + source[1]);
    }
    if (params.detailMeshes.empty()) return;
    tile.detailTris.resize(params.detailTris.size() / 4);
    for (size_t i = 0; i < params.detailTris.size() / 4 * 4; ++i)
        tile.detailTris[i / 4][i % 4] = params.detailTris[i];
}

}  // namespace

uint8_t GlobalMembersNavMeshBuilder::classifyOffMeshPoint(const LogicVector3& pt,
                                                          const LogicVector3& bmin,
                                                          const LogicVector3& bmax) {
    switch ((pt.x >= bmax.x) | (pt.z >= bmax.z) << 1 | (pt.x < bmin.x) << 2 |
            (pt.z < bmin.z) << 3) {
        case 1:
            return 0;
        case 3:
            return 1;
        case 2:
            return 2;
        case 6:
            return 3;
        case 4:
            return 4;
        case 12:
            return 5;
        case 8:
            return 6;
        case 9:
            return 7;
        default:
            return kNavNoSide;
    }
}

bool GlobalMembersNavMeshBuilder::IsUsable(const NavMeshCreateParams& params) {
    return !params.verts.empty() && params.verts.size() < 0xffff && !params.polys.empty();
}

bool GlobalMembersNavMeshBuilder::NavCreateNavMeshData(const NavMeshCreateParams& params,
                                                       NavMeshTile& meshTile) {
    if (!IsUsable(params)) return false;
    const auto polyCount = static_cast<int>(params.polys.size());
    meshTile.polys.clear();
    meshTile.verts.clear();
    meshTile.detailVerts.clear();
    meshTile.detailTris.clear();
    meshTile.offMeshCons.clear();

    for (const NavCellVert& vert : params.verts)
        meshTile.verts.push_back(
            params.bmin + LogicVector3(params.cs * vert.x, params.ch * vert.y, params.cs * vert.z));
    size_t links = 0;
    for (size_t i = 0; i < params.polys.size(); ++i) {
        const NavCellPoly& from = params.polys[i];
        NavPoly& poly = meshTile.polys.emplace_back();
        poly.vertCount = static_cast<uint8_t>(from.CountVerts());
        poly.flags = params.polyFlags[i];
        poly.setAreaAndType(params.polyAreas[i], 0);
        links += poly.vertCount;
        for (size_t j = 0; j < poly.vertCount; ++j) {
            poly.verts[j] = from.verts[j];
            poly.neis[j] = NeighbourCode(from.neis[j]);
            if ((from.neis[j] & kNavExternalEdge) && (from.neis[j] & 0xf) != 0xf) links += 2;
        }
    }

    const auto sides = Classify(params);
    for (size_t i = 0; i < sides.size(); ++i) {
        for (const uint8_t side : sides[i]) links += side == kNavNoSide ? 2 : 0;
        if (sides[i][0] != kNavNoSide) continue;
        NavOffMeshConnection& connection = meshTile.offMeshCons.emplace_back();
        connection.poly = static_cast<uint16_t>(meshTile.polys.size());
        connection.rad = params.offMeshConRad[i];
        connection.isBidirectional = params.offMeshConDir[i] != 0;
        connection.side = sides[i][1];
        if (!params.offMeshConUserID.empty()) connection.userId = params.offMeshConUserID[i];
        NavPoly& poly = meshTile.polys.emplace_back();
        poly.vertCount = 2;
        poly.flags = params.offMeshConFlags[i];
        poly.setAreaAndType(params.offMeshConAreas[i], NavPoly::kOffMeshConnection);
        for (size_t end = 0; end < 2; ++end) {
            connection.pos[end] = params.offMeshConVerts[2 * i + end];
            poly.verts[end] = static_cast<uint16_t>(meshTile.verts.size());
            meshTile.verts.push_back(connection.pos[end]);
        }
    }
    meshTile.links.assign(links, {});
    AddDetail(params, meshTile);

    NavMeshHeader& header = meshTile.header.emplace();
    header.x = params.tileX;
    header.y = params.tileY;
    header.layer = params.tileLayer;
    header.userId = params.userId;
    header.polyCount = static_cast<int>(meshTile.polys.size());
    header.offMeshBase = polyCount;
    header.walkableHeight = params.walkableHeight;
    header.walkableRadius = params.walkableRadius;
    header.walkableClimb = params.walkableClimb;
    header.bmin = params.bmin;
    header.bmax = params.bmax;
    return true;
}

}  // namespace MOBA
