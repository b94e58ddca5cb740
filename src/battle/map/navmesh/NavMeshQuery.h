#pragma once

#include "battle/map/PriorityQueue.h"
#include "battle/map/navmesh/NavMesh.h"
#include "battle/map/navmesh/NavNodes.h"

namespace MOBA {

/// A corner of a path.
struct NavStraightPoint {
    static constexpr uint8_t kStart = 1;
    static constexpr uint8_t kEnd = 2;
    static constexpr uint8_t kOffMeshConnection = 4;  ///< from here on a unit jumps

    LogicVector3 pos;
    uint8_t flags = 0;
    uint32_t ref = 0;  ///< the polygon that is entered; 0 at the end
};

/// The result of a raycast.
struct NavRaycastHit {
    static constexpr int kNothing = std::numeric_limits<int>::max();

    int t = 0;               ///< how far the ray came: 10000 is its end, kNothing without a wall
    LogicVector3 hitNormal;  ///< the direction of the wall itself, on the ground
    LogicVector3 hitPos;
    LogicVector3 lineEndPos;  ///< the wall's end in the ray's direction; the start without a wall
    int hitEdgeIndex = -1;
    std::vector<uint32_t> path;  ///< polygons passed, as many as fit
    int pathCount = 0;
    int pathCost = 0;
};

/// Finds paths over a navigation mesh, without allocating. Not for several callers at once.
class NavMeshQuery {
  public:
    static constexpr int kCrossingsOfAreas = 1;  ///< findStraightPath: a point where areas change
    static constexpr int kAllCrossings = 2;      ///< ... a point where each polygon is entered
    static constexpr uint32_t kWithCost = 1;     ///< raycast

    NavMeshQuery(const NavMesh& mesh, int maxNodes);

    /// Returns 0 when no polygon meets the box around `center`.
    void findNearestPoly(const LogicVector3& center, const LogicVector3& extents,
                         uint32_t& nearestRef, LogicVector3& nearestPt) const;
    /// Finds the polygons from one to another, or as near to it as possible. `areaMask` has a bit
    /// for each area that may be walked; -1 allows all, and area 0 is always open.
    NavStatus findPath(uint32_t startRef, uint32_t endRef, const LogicVector3& startPos,
                       const LogicVector3& endPos, int areaMask, std::span<uint32_t> path,
                       int& pathCount);
    /// Finds the position on a polygon that is nearest to `pos`. Its height is 0, except on
    /// connections.
    NavStatus closestPointOnPoly(uint32_t ref, const LogicVector3& pos, LogicVector3& closest,
                                 bool& posOverPoly) const;
    /// Finds the same position with a height: that of `pos` if it is over the polygon, otherwise
    /// that of the nearest edge.
    NavStatus closestPointOnPolyBoundary(uint32_t ref, const LogicVector3& pos,
                                         LogicVector3& closest) const;
    /// Returns the ends of the edge that two neighbours share, as far as it is open.
    NavStatus getPortalPoints(uint32_t from, uint32_t to, LogicVector3& left, LogicVector3& right,
                              int& toType) const;
    NavStatus getEdgeMidPoint(uint32_t from, uint32_t to, LogicVector3& mid) const;

    /// Finds the shortest path through the polygons, as its corners.
    NavStatus findStraightPath(const LogicVector3& startPos, const LogicVector3& endPos,
                               std::span<const uint32_t> path,
                               std::vector<NavStraightPoint>& straightPath, size_t maxStraightPath,
                               int options) const;
    /// Adds the corners of the path, at most 60.
    NavStatus CreateWayPoints(const LogicVector3& startPos, const LogicVector3& endPos,
                              std::span<const uint32_t> path, std::vector<LogicVector3>& wayPoints);
    /// Goes straight on to a wall or the end. `prevRef` must be 0 or valid, and receives the
    /// polygon before the last one.
    NavStatus raycast(uint32_t startRef, const LogicVector3& startPos, const LogicVector3& endPos,
                      uint32_t options, NavRaycastHit& hit, uint32_t& prevRef) const;

  private:
    NavStatus getPathToNode(const NavNode* endNode, std::span<uint32_t> path, int& pathCount);
    NavStatus appendPortals(int startIdx, int endIdx, const LogicVector3& endPos,
                            std::span<const uint32_t> path,
                            std::vector<NavStraightPoint>& straightPath, size_t maxStraightPath,
                            int options) const;
    /// Returns the polygon behind an edge, where a ray leaves through it; 0 for a wall.
    uint32_t FindPolyBehind(const NavMeshTile& tile, const NavPoly& poly, int edge,
                            const LogicVector3& exitPoint) const;

    const NavMesh& m_NavMesh;
    NavNodePool m_NodePool;
    PriorityQueue<NavNode> m_OpenList;
    std::vector<NavStraightPoint> m_SteerPath;
};

}  // namespace MOBA
