#pragma once

#include "battle/map/PriorityQueue.h"
#include "battle/map/navmesh/NavMesh.h"
#include "battle/map/navmesh/NavNodes.h"

namespace MOBA {

/// A corner of a way.
struct NavStraightPoint {
    static constexpr uint8_t kStart = 1;
    static constexpr uint8_t kEnd = 2;
    static constexpr uint8_t kOffMeshConnection = 4;  ///< from here on a unit jumps

    LogicVector3 pos;
    uint8_t flags = 0;
    uint32_t ref = 0;  ///< the polygon that is entered; 0 at the end
};

/// What a ray has met.
struct NavRaycastHit {
    static constexpr int kNothing = std::numeric_limits<int>::max();

    int t = 0;               ///< how far it came: 10000 is its end, kNothing that it met no wall
    LogicVector3 hitNormal;  ///< the direction of the wall itself, on the ground
    LogicVector3 hitPos;
    LogicVector3 lineEndPos;  ///< the end of the wall that lies ahead; the start without a wall
    int hitEdgeIndex = -1;
    std::vector<uint32_t> path;  ///< polygons passed; its size says how many are told
    int pathCount = 0;
    int pathCost = 0;
};

/// Finds ways over a navigation mesh, without allocating. One query answers one caller at a time.
class NavMeshQuery {
  public:
    static constexpr int kCrossingsOfAreas = 1;  ///< findStraightPath: a point where areas change
    static constexpr int kAllCrossings = 2;      ///< ... and wherever a polygon is entered
    static constexpr uint32_t kWithCost = 1;     ///< raycast

    NavMeshQuery(const NavMesh& mesh, int maxNodes);

    /// 0 when no polygon meets the box around `center`.
    void findNearestPoly(const LogicVector3& center, const LogicVector3& extents,
                         uint32_t& nearestRef, LogicVector3& nearestPt) const;
    /// The polygons from one to another, or as near to it as the way leads. `areaMask` has a bit
    /// for each area that may be walked; -1 allows all, and area 0 is always open.
    NavStatus findPath(uint32_t startRef, uint32_t endRef, const LogicVector3& startPos,
                       const LogicVector3& endPos, int areaMask, std::span<uint32_t> path,
                       int& pathCount);
    /// The place on a polygon that is nearest to `pos`. On the ground its height is 0.
    NavStatus closestPointOnPoly(uint32_t ref, const LogicVector3& pos, LogicVector3& closest,
                                 bool& posOverPoly) const;
    /// Keeps the height.
    NavStatus closestPointOnPolyBoundary(uint32_t ref, const LogicVector3& pos,
                                         LogicVector3& closest) const;
    /// The ends of the edge that two neighbours share, as far as it is open.
    NavStatus getPortalPoints(uint32_t from, uint32_t to, LogicVector3& left, LogicVector3& right,
                              int& toType) const;
    NavStatus getEdgeMidPoint(uint32_t from, uint32_t to, LogicVector3& mid) const;

    /// The shortest way through polygons, as its corners.
    NavStatus findStraightPath(const LogicVector3& startPos, const LogicVector3& endPos,
                               std::span<const uint32_t> path,
                               std::vector<NavStraightPoint>& straightPath, size_t maxStraightPath,
                               int options) const;
    /// Adds the corners of the way, at most 60.
    NavStatus CreateWayPoints(const LogicVector3& startPos, const LogicVector3& endPos,
                              std::span<const uint32_t> path, std::vector<LogicVector3>& wayPoints);
    /// Goes straight on until a wall or the end. `prevRef` is the polygon it came from.
    NavStatus raycast(uint32_t startRef, const LogicVector3& startPos, const LogicVector3& endPos,
                      uint32_t options, NavRaycastHit& hit, uint32_t& prevRef) const;

  private:
    NavStatus getPathToNode(const NavNode* endNode, std::span<uint32_t> path, int& pathCount);
    NavStatus appendPortals(int startIdx, int endIdx, const LogicVector3& endPos,
                            std::span<const uint32_t> path,
                            std::vector<NavStraightPoint>& straightPath, size_t maxStraightPath,
                            int options) const;
    /// Who lies behind an edge at the place where a ray leaves it; 0 for a wall.
    uint32_t Behind(const NavMeshTile& tile, const NavPoly& poly, int edge,
                    const LogicVector3& leaves) const;

    const NavMesh& m_NavMesh;
    NavNodePool m_NodePool;
    PriorityQueue<NavNode> m_OpenList;
    std::vector<NavStraightPoint> m_SteerPath;
};

}  // namespace MOBA
