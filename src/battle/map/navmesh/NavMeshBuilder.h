#pragma once

#include "battle/map/navmesh/NavMesh.h"

namespace MOBA {

/// Builds a tile of a navigation mesh from polygons in cells.
struct GlobalMembersNavMeshBuilder {
    /// False without polygons, or with too many corners.
    static bool IsUsable(const NavMeshCreateParams& params);
    /// False, with the tile unchanged, when the data is not usable.
    static bool NavCreateNavMeshData(const NavMeshCreateParams& params, NavMeshTile& meshTile);
    /// Returns beyond which of the eight sides a position lies: 0 is +x, 2 +z, 4 -x and 6 -z.
    static uint8_t classifyOffMeshPoint(const LogicVector3& pt, const LogicVector3& bmin,
                                        const LogicVector3& bmax);
};

}  // namespace MOBA
