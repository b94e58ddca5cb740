#include "battle/map/navmesh/NavMeshQuery.h"

#include "battle/map/navmesh/NavMeshMath.h"

namespace MOBA {

namespace {

constexpr size_t kMaxWayPoints = 60;
/// Most polygons that a ray may cross. In damaged ground they may lead back to each other.
constexpr int kMaxCrossed = 10000;

const NavLink* FindLink(const NavMeshTile& tile, const NavPoly& poly, uint32_t to) {
    for (uint32_t i = poly.firstLink; i != kNavNullLink; i = tile.links[i].next)
        if (tile.links[i]._ref == to) return &tile.links[i];
    return nullptr;
}

/// Finds the nearest position on a polygon of the ground; `pos` itself, and true, when it lies
/// above.
bool FindClosest(const NavMeshTile& tile, const NavPoly& poly, const LogicVector3& pos,
                 LogicVector3& closest) {
    LogicVector3 from, to;
    int t;
    closest = pos;
    if (!NavMesh::FindClosestEdge(tile, poly, pos, from, to, t)) return true;
    NavMeshMath::Vmad(closest, from, to - from, t);
    return false;
}

}  // namespace

NavMeshQuery::NavMeshQuery(const NavMesh& mesh, int maxNodes)
    : m_NavMesh(mesh), m_NodePool(maxNodes), m_OpenList(maxNodes) {
    m_SteerPath.reserve(kMaxWayPoints);
}

void NavMeshQuery::findNearestPoly(const LogicVector3& center, const LogicVector3& extents,
                                   uint32_t& nearestRef, LogicVector3& nearestPt) const {
    const LogicVector3 low = center - extents, high = center + extents;
    int minX, minY, maxX, maxY;
    m_NavMesh.calcTileLoc(low, minX, minY);
    m_NavMesh.calcTileLoc(high, maxX, maxY);
    NavNearestPoly nearest;
    nearest.center = center;
    NavMesh::Tiles tiles;
    for (int y = minY; y <= maxY; ++y)
        for (int x = minX; x <= maxX; ++x)
            for (const NavMeshTile* tile : m_NavMesh.getTilesAt(x, y, tiles))
                for (size_t i = 0; i < tile->polys.size(); ++i) {
                    if (!tile->IsPolyInBox(tile->polys[i], low, high)) continue;
                    const uint32_t ref = m_NavMesh.getPolyRefBase(tile) | static_cast<uint32_t>(i);
                    LogicVector3 closest;
                    bool isOver;
                    closestPointOnPoly(ref, center, closest, isOver);
                    nearest.UpdateIfCloser(ref, closest, isOver, tile->header->walkableClimb);
                }
    nearestRef = nearest.ref;
    nearestPt = nearest.point;
}

NavStatus NavMeshQuery::closestPointOnPolyBoundary(uint32_t ref, const LogicVector3& pos,
                                                   LogicVector3& closest) const {
    const NavMeshTile* tile;
    const NavPoly* poly;
    if (m_NavMesh.getTileAndPolyByRef(ref, tile, poly) != NAV_SUCCESS) return NAV_FAILURE;
    FindClosest(*tile, *poly, pos, closest);
    return NAV_SUCCESS;
}

NavStatus NavMeshQuery::closestPointOnPoly(uint32_t ref, const LogicVector3& pos,
                                           LogicVector3& closest, bool& posOverPoly) const {
    const NavMeshTile* tile;
    const NavPoly* poly;
    if (m_NavMesh.getTileAndPolyByRef(ref, tile, poly) != NAV_SUCCESS) return NAV_FAILURE;
    posOverPoly = false;
    if (poly->IsConnection()) {
        closest = NavMesh::ClosestOnConnection(*tile, *poly, pos);
        return NAV_SUCCESS;
    }
    posOverPoly = FindClosest(*tile, *poly, pos, closest);
    closest.y = 0;
    return NAV_SUCCESS;
}

NavStatus NavMeshQuery::getPortalPoints(uint32_t from, uint32_t to, LogicVector3& left,
                                        LogicVector3& right, int& toType) const {
    const NavMeshTile *fromTile, *toTile;
    const NavPoly *fromPoly, *toPoly;
    if (m_NavMesh.getTileAndPolyByRef(from, fromTile, fromPoly) != NAV_SUCCESS ||
        m_NavMesh.getTileAndPolyByRef(to, toTile, toPoly) != NAV_SUCCESS)
        return NAV_FAILURE;
    toType = toPoly->getType();
    const NavLink* const link = FindLink(*fromTile, *fromPoly, to);
    if (!link) return NAV_FAILURE;
    if (fromPoly->IsConnection()) {
        left = right = fromTile->Corner(*fromPoly, link->edge);
        return NAV_SUCCESS;
    }
    if (toPoly->IsConnection()) {
        const NavLink* const back = FindLink(*toTile, *toPoly, from);
        if (!back) return NAV_FAILURE;
        left = right = toTile->Corner(*toPoly, back->edge);
        return NAV_SUCCESS;
    }
    const LogicVector3& a = fromTile->Corner(*fromPoly, link->edge);
    const LogicVector3& b = fromTile->Corner(*fromPoly, (link->edge + 1) % fromPoly->vertCount);
    left = a;
    right = b;
    if (link->side != kNavNoSide && (link->bmin != 0 || link->bmax != 255)) {
        const auto part = [&](int64_t fraction) {
            return a + LogicVector3(static_cast<int>((b.x - a.x) * fraction / 255),
                                    static_cast<int>((b.y - a.y) * fraction / 255),
                                    static_cast<int>((b.z - a.z) * fraction / 255));
        };
        left = part(link->bmin);
        right = part(link->bmax);
    }
    return NAV_SUCCESS;
}

NavStatus NavMeshQuery::getEdgeMidPoint(uint32_t from, uint32_t to, LogicVector3& mid) const {
    LogicVector3 left, right;
    int toType;
    if (getPortalPoints(from, to, left, right, toType) != NAV_SUCCESS) return NAV_FAILURE;
    mid = (left + right) / 2;
    return NAV_SUCCESS;
}

NavStatus NavMeshQuery::findPath(uint32_t startRef, uint32_t endRef, const LogicVector3& startPos,
                                 const LogicVector3& endPos, int areaMask, std::span<uint32_t> path,
                                 int& pathCount) {
    pathCount = 0;
    if (!m_NavMesh.isValidPolyRef(startRef) || !m_NavMesh.isValidPolyRef(endRef) || path.empty())
        return NAV_FAILURE | NAV_INVALID_PARAM;
    if (startRef == endRef) {
        path[0] = startRef;
        pathCount = 1;
        return NAV_SUCCESS;
    }
    m_NodePool.clear();
    m_OpenList.clear();
    NavNode* best = m_NodePool.getNode(startRef, 0);
    best->pos = startPos;
    best->total = NavMeshMath::Distance(startPos, endPos);
    best->flags = NavNode::kOpen;
    m_OpenList.push(best);
    int nearest = best->total;

    while (!m_OpenList.empty()) {
        NavNode* const node = m_OpenList.pop();
        node->flags = NavNode::kClosed;
        if (node->id == endRef) {
            best = node;
            break;
        }
        const NavNode* const parent = m_NodePool.getNodeAtIdx(node->pidx);
        const NavMeshTile* tile;
        const NavPoly* poly;
        m_NavMesh.getTileAndPolyByRef(node->id, tile, poly);
        for (uint32_t i = poly->firstLink; i != kNavNullLink; i = tile->links[i].next) {
            const NavLink& link = tile->links[i];
            const NavMeshTile* nextTile;
            const NavPoly* nextPoly;
            if (link._ref == 0 || (parent && link._ref == parent->id) ||
                m_NavMesh.getTileAndPolyByRef(link._ref, nextTile, nextPoly) != NAV_SUCCESS)
                continue;
            const int area = nextPoly->getArea();
            if (areaMask != -1 && area != 0 && !(areaMask >> (area & 31) & 1)) continue;
            const int border = link.side == kNavNoSide ? 0 : link.side >> 1;
            NavNode* const next = m_NodePool.getNode(link._ref, static_cast<uint8_t>(border));
            if (!next) continue;
            if (next->flags == 0) getEdgeMidPoint(node->id, link._ref, next->pos);

            int cost = node->cost + NavMeshMath::Distance(node->pos, next->pos);
            int rest = NavMeshMath::Distance(next->pos, endPos);
            if (link._ref == endRef) {
                cost += rest;
                rest = 0;
            }
            if (next->flags != 0 && cost + rest >= next->total) continue;
            next->pidx = m_NodePool.getNodeIdx(node);
            next->cost = cost;
            next->total = cost + rest;
            if (next->flags & NavNode::kOpen) {
                m_OpenList.modify(next);
            } else {
                next->flags = NavNode::kOpen;
                m_OpenList.push(next);
            }
            if (rest < nearest) {
                nearest = rest;
                best = next;
            }
        }
    }
    const NavStatus status = getPathToNode(best, path, pathCount);
    return best->id == endRef ? status : status | NAV_PARTIAL_RESULT;
}

/// A path that does not fit into `path` loses its end.
NavStatus NavMeshQuery::getPathToNode(const NavNode* endNode, std::span<uint32_t> path,
                                      int& pathCount) {
    size_t length = 0;
    for (const NavNode* node = endNode; node; node = m_NodePool.getNodeAtIdx(node->pidx)) ++length;
    const bool isComplete = length <= path.size();
    pathCount = static_cast<int>(std::min(length, path.size()));
    for (const NavNode* node = endNode; node; node = m_NodePool.getNodeAtIdx(node->pidx))
        if (--length < path.size()) path[length] = node->id;
    return isComplete ? NAV_SUCCESS : NAV_SUCCESS | NAV_BUFFER_TOO_SMALL;
}

namespace {

/// `NAV_IN_PROGRESS` while more points may follow. A point above or below the last one is not
/// added, but sets its flags and reference.
NavStatus appendVertex(const LogicVector3& pos, uint8_t flags, uint32_t ref,
                       std::vector<NavStraightPoint>& straightPath, size_t maxStraightPath) {
    if (!straightPath.empty() && NavMeshMath::NavVequal(straightPath.back().pos, pos)) {
        straightPath.back().flags = flags;
        straightPath.back().ref = ref;
        return NAV_IN_PROGRESS;
    }
    straightPath.push_back({pos, flags, ref});
    const bool isDone = flags == NavStraightPoint::kEnd || straightPath.size() >= maxStraightPath;
    return isDone ? NAV_SUCCESS : NAV_IN_PROGRESS;
}

}  // namespace

NavStatus NavMeshQuery::appendPortals(int startIdx, int endIdx, const LogicVector3& endPos,
                                      std::span<const uint32_t> path,
                                      std::vector<NavStraightPoint>& straightPath,
                                      size_t maxStraightPath, int options) const {
    if (startIdx >= endIdx || options == 0) return NAV_IN_PROGRESS;
    const LogicVector3 start = straightPath.back().pos;
    for (int i = startIdx; i < endIdx; ++i) {
        const uint32_t from = path[static_cast<size_t>(i)], to = path[static_cast<size_t>(i) + 1];
        const NavMeshTile* tile;
        const NavPoly *fromPoly, *toPoly;
        if (m_NavMesh.getTileAndPolyByRef(from, tile, fromPoly) != NAV_SUCCESS ||
            m_NavMesh.getTileAndPolyByRef(to, tile, toPoly) != NAV_SUCCESS)
            return NAV_FAILURE;
        LogicVector3 left, right;
        int toType, s, t;
        if (getPortalPoints(from, to, left, right, toType) != NAV_SUCCESS) break;
        if ((options & kCrossingsOfAreas) && fromPoly->getArea() == toPoly->getArea()) continue;
        if (!NavMeshMath::NavIntersectSegSeg2D(start, endPos, left, right, s, t)) continue;
        LogicVector3 crossing;
        NavMeshMath::Vmad(crossing, left, right - left, t);
        const NavStatus status = appendVertex(crossing, 0, to, straightPath, maxStraightPath);
        if (status != NAV_IN_PROGRESS) return status;
    }
    return NAV_IN_PROGRESS;
}

NavStatus NavMeshQuery::findStraightPath(const LogicVector3& startPos, const LogicVector3& endPos,
                                         std::span<const uint32_t> path,
                                         std::vector<NavStraightPoint>& straightPath,
                                         size_t maxStraightPath, int options) const {
    /// One side of the funnel that opens at the last corner.
    struct Side {
        LogicVector3 pos;
        int index;
        uint32_t ref;
        int type;
    };
    straightPath.clear();
    LogicVector3 apex, closestEnd;
    if (path.empty() || closestPointOnPolyBoundary(path.front(), startPos, apex) != NAV_SUCCESS ||
        closestPointOnPolyBoundary(path.back(), endPos, closestEnd) != NAV_SUCCESS)
        return NAV_FAILURE;
    NavStatus status =
        appendVertex(apex, NavStraightPoint::kStart, path[0], straightPath, maxStraightPath);
    if (status != NAV_IN_PROGRESS) return status;

    const int last = static_cast<int>(path.size()) - 1;
    int apexIndex = 0;
    Side left{apex, 0, path[0], 0}, right = left;
    /// The path turns at the end of one side, where a new funnel opens.
    const auto turnAt = [&](const Side& side) {
        status = appendPortals(apexIndex, side.index, side.pos, path, straightPath, maxStraightPath,
                               options);
        if (status != NAV_IN_PROGRESS) return false;
        apex = side.pos;
        apexIndex = side.index;
        const uint8_t flags = side.ref == 0 ? NavStraightPoint::kEnd
                              : side.type == NavPoly::kOffMeshConnection
                                  ? NavStraightPoint::kOffMeshConnection
                                  : uint8_t{0};
        status = appendVertex(apex, flags, side.ref, straightPath, maxStraightPath);
        left.pos = right.pos = apex;
        left.index = right.index = apexIndex;
        return status == NAV_IN_PROGRESS;
    };

    for (int i = 0; last > 0 && i <= last; ++i) {
        Side nextLeft{closestEnd, i, 0, 0}, nextRight = nextLeft;
        if (i < last) {
            const uint32_t here = path[static_cast<size_t>(i)];
            const uint32_t next = path[static_cast<size_t>(i) + 1];
            int type;
            if (getPortalPoints(here, next, nextLeft.pos, nextRight.pos, type) != NAV_SUCCESS) {
                if (closestPointOnPolyBoundary(here, endPos, closestEnd) != NAV_SUCCESS)
                    return NAV_FAILURE;
                appendPortals(apexIndex, i, closestEnd, path, straightPath, maxStraightPath,
                              options);
                if (straightPath.size() < maxStraightPath)
                    appendVertex(closestEnd, 0, here, straightPath, maxStraightPath);
                return NAV_SUCCESS;
            }
            nextLeft.ref = nextRight.ref = next;
            nextLeft.type = nextRight.type = type;
            int t;
            if (i == 0 &&
                NavMeshMath::NavDistancePtSegSqr2D(apex, nextLeft.pos, nextRight.pos, t) < 1)
                continue;
        }
        if (NavMeshMath::NavTriArea2D(apex, right.pos, nextRight.pos) <= 0) {
            if (NavMeshMath::NavVequal(apex, right.pos) ||
                NavMeshMath::NavTriArea2D(apex, left.pos, nextRight.pos) > 0) {
                right = nextRight;
            } else {
                if (!turnAt(Side(left))) return status;
                i = apexIndex;
                continue;
            }
        }
        if (NavMeshMath::NavTriArea2D(apex, left.pos, nextLeft.pos) >= 0) {
            if (NavMeshMath::NavVequal(apex, left.pos) ||
                NavMeshMath::NavTriArea2D(apex, right.pos, nextLeft.pos) <= 0) {
                left = nextLeft;
            } else {
                if (!turnAt(Side(right))) return status;
                i = apexIndex;
                continue;
            }
        }
    }
    status =
        appendPortals(apexIndex, last, closestEnd, path, straightPath, maxStraightPath, options);
    if (status != NAV_IN_PROGRESS) return status;
    appendVertex(closestEnd, NavStraightPoint::kEnd, 0, straightPath, maxStraightPath);
    return NAV_SUCCESS;
}

NavStatus NavMeshQuery::CreateWayPoints(const LogicVector3& startPos, const LogicVector3& endPos,
                                        std::span<const uint32_t> path,
                                        std::vector<LogicVector3>& wayPoints) {
    const NavStatus status =
        findStraightPath(startPos, endPos, path, m_SteerPath, kMaxWayPoints, 0);
    for (const NavStraightPoint& point : m_SteerPath) wayPoints.push_back(point.pos);
    return status;
}

uint32_t NavMeshQuery::FindPolyBehind(const NavMeshTile& tile, const NavPoly& poly, int edge,
                                      const LogicVector3& exitPoint) const {
    const LogicVector3& from = tile.Corner(poly, edge);
    const LogicVector3& to = tile.Corner(poly, (edge + 1) % poly.vertCount);
    for (uint32_t i = poly.firstLink; i != kNavNullLink; i = tile.links[i].next) {
        const NavLink& link = tile.links[i];
        const NavMeshTile* nextTile;
        const NavPoly* next;
        if (link.edge != edge ||
            m_NavMesh.getTileAndPolyByRef(link._ref, nextTile, next) != NAV_SUCCESS ||
            next->IsConnection())
            continue;
        if (link.side == kNavNoSide || (link.bmin == 0 && link.bmax == 255)) return link._ref;
        if (link.side % 2 != 0) continue;
        const bool isAlongZ = link.side % 4 == 0;
        const int start = isAlongZ ? from.z : from.x, end = isAlongZ ? to.z : to.x;
        const auto part = [&](int64_t fraction) {
            return start + static_cast<int>((end - start) * fraction / 255);
        };
        const auto [low, high] = std::minmax({part(link.bmin), part(link.bmax)});
        const int coordinate = isAlongZ ? exitPoint.z : exitPoint.x;
        if (low <= coordinate && coordinate <= high) return link._ref;
    }
    return 0;
}

NavStatus NavMeshQuery::raycast(uint32_t startRef, const LogicVector3& startPos,
                                const LogicVector3& endPos, uint32_t options, NavRaycastHit& hit,
                                uint32_t& prevRef) const {
    hit.t = hit.pathCount = hit.pathCost = 0;
    if (!m_NavMesh.isValidPolyRef(startRef) || (prevRef != 0 && !m_NavMesh.isValidPolyRef(prevRef)))
        return NAV_FAILURE;
    hit.hitNormal = {};
    hit.hitPos = hit.lineEndPos = startPos;
    const LogicVector3 dir = endPos - startPos;
    LogicVector3 cur = startPos;
    NavStatus status = NAV_SUCCESS;
    int crossed = 0;
    for (uint32_t ref = startRef;;) {
        const NavMeshTile* tile;
        const NavPoly* poly;
        m_NavMesh.getTileAndPolyByRef(ref, tile, poly);
        std::array<LogicVector3, kNavPolyVerts> corners;
        int tmin, tmax, segMin;
        if (!NavMeshMath::NavIntersectSegmentPoly2D(startPos, endPos,
                                                    tile->CornersOf(*poly, corners), tmin, tmax,
                                                    segMin, hit.hitEdgeIndex))
            return status;
        hit.t = std::max(hit.t, tmax);
        if (static_cast<size_t>(hit.pathCount) < hit.path.size())
            hit.path[static_cast<size_t>(hit.pathCount++)] = ref;
        else
            status = status | NAV_BUFFER_TOO_SMALL;
        if (hit.hitEdgeIndex == -1) {
            hit.t = NavRaycastHit::kNothing;
            hit.hitPos = endPos;
            if (options & kWithCost) hit.pathCost += NavMeshMath::Distance(cur, endPos);
            return status;
        }
        const LogicVector3 a = tile->Corner(*poly, hit.hitEdgeIndex);
        const LogicVector3 b = tile->Corner(*poly, (hit.hitEdgeIndex + 1) % poly->vertCount);
        LogicVector3 exitPoint;
        NavMeshMath::Vmad(exitPoint, startPos, dir, tmax);
        const uint32_t next = FindPolyBehind(*tile, *poly, hit.hitEdgeIndex, exitPoint);

        if (options & kWithCost) {
            const LogicVector3 lastPos = cur, edge = b - a;
            NavMeshMath::Vmad(cur, startPos, dir, hit.t);
            const bool isAlongX = std::abs(int64_t{edge.x}) > std::abs(int64_t{edge.z});
            const int64_t s = isAlongX ? Div(int64_t{cur.x - a.x} * 10000, edge.x)
                                       : Div(int64_t{cur.z - a.z} * 10000, edge.z);
            cur.y = a.y + static_cast<int>(s * edge.y / 10000);
            hit.pathCost += NavMeshMath::Distance(lastPos, cur);
        }
        if (next == 0 || ++crossed == kMaxCrossed) {
            const auto direction = [](const LogicVector3& from, const LogicVector3& to) {
                LogicVector3 offset(to.x - from.x, 0, to.z - from.z);
                offset.NormalizeD4();
                return offset;
            };
            const LogicVector3 ray = direction(startPos, endPos);
            const int toA = LogicVector3::DotD4(direction(startPos, a), ray);
            const int toB = LogicVector3::DotD4(direction(startPos, b), ray);
            hit.hitNormal = direction(a, b);
            hit.lineEndPos = a == startPos ? b : b == startPos || toA > toB ? a : b;
            NavMeshMath::Vmad(hit.hitPos, startPos, dir, hit.t);
            return status;
        }
        prevRef = ref;
        ref = next;
    }
}

}  // namespace MOBA
