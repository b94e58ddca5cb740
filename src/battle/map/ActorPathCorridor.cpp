/*
 * Turns a path over the cells into one that keeps clear of corners, and works out regions beside
 * the current and the next segment where the unit may walk parallel to them. InitPath builds the
 * moved points and their sideways directions; UpdatePath then fills the regions, and has to be
 * called with index 0 first and one higher each time. The target and search queries hand back
 * their input position while the current region is unusable. OnInit must have set the owner before
 * InitPath runs.
 */
#include "battle/map/ActorPathCorridor.h"

#include "battle/actors/BattleActor.h"
#include "battle/core/Battle.h"
#include "battle/map/BattleMap.h"
#include "battle/map/BattleMapMgr.h"
#include "battle/map/GroundTypes.h"
#include "battle/map/MapAstarFind.h"
#include "battle/map/navmesh/NavMeshMath.h"

namespace {

LogicVector3 OnGround(const LogicVector3& pos) {
    return {pos.x, 0, pos.z};
}

// Drops the height before normalizing, so that a slope does not shorten the horizontal part.
// Directions have a length of 10000.
LogicVector3 Direction(LogicVector3 offset) {
    offset.y = 0;
    offset.NormalizeD4();
    return offset;
}

LogicVector3 Along(const LogicVector3& dir, int length) {
    return {MathUtils::Mul(dir.x, length), 0, MathUtils::Mul(dir.z, length)};
}

MapAstarFind& GridOf(const BattleActor& actor) {
    return *actor.GetBattle()->GetMapMgr()->GetMapAstarFind();
}
const BattleMap& MapOf(const BattleActor& actor) {
    return *actor.GetBattle()->GetMapMgr()->GetCurrentMap();
}

}  // namespace

/// The segment's own direction, and three that turn to the side by about 45, 67 and 22 degrees.
struct ActorPathCorridor::Fan {
    LogicVector3 dirs[4];
};

// The corners need an order whose outline does not cross itself. With A (0,0), B (9,0), C (9,3)
// and D (0,3) that is A, B, C, D. With D on the other side at (0,-3), the edge from C to D would
// cut through AB, so the order becomes A, D, B, C.
bool ActorPathRegion::PointInRegion(const LogicVector3& pt) const {
    const std::array straight{A, B, C, D}, crossed{A, D, B, C};
    return NavMeshMath::NavPointInPolygon(pt, bNormalOpposited ? crossed : straight);
}

bool ActorPathRegion::RaySegment(LogicVector3& p, int rayDis) const {
    const LogicVector3 ray = Along(Direction(B - A), rayDis), edge = C - B;
    const int64_t across = NavMeshMath::Vperp2D(ray, edge);
    // The ray is parallel to the edge, and the division below needs a divisor other than zero.
    if (across == 0) return false;
    const int64_t t = NavMeshMath::Vperp2D(edge, p - B) * 10000 / across;
    // The edge lies behind; `p` keeps its value.
    if (t < 0) return false;
    p += LogicVector3(static_cast<int>(t * ray.x / 10000), 0, static_cast<int>(t * ray.z / 10000));
    return true;
}

void ActorPathCorridor::Clear() {
    m_CurRegion.Clear();
    m_NextRegion.Clear();
    m_bCanOptimized = false;
    m_RealPathList.Clear();
    m_NormalPathList.Clear();
}

const LogicVector3& ActorPathCorridor::Position() const {
    return m_Owner->GetPosition();
}

LogicVector3 ActorPathCorridor::CalVecByDirAndCnt(const LogicVector3& dir, int cnt) const {
    return Along(dir, cnt * MapOf(*m_Owner).GetMapCellSize());
}

bool ActorPathCorridor::HasBlockBetween(const LogicVector3& from, const LogicVector3& to) const {
    return GridOf(*m_Owner).HasBlockBetween(from, to, CellBlockType::StaticBlock);
}

bool ActorPathCorridor::CanCross(const LogicVector3& from, const LogicVector3& to) const {
    return GridOf(*m_Owner).IsCanCrossCell(from, to, m_Owner->GetCrowdSize()) == 0;
}

/// Returns the direction away from the inside of a turn; zero on a straight path.
LogicVector3 ActorPathCorridor::CalPathNormalDir(const TList<LogicVector3>& pathList, int i) const {
    const LogicVector3 before = i == 0 ? Position() : pathList[i - 1];
    // Arriving along +x and leaving along +z gives (1,0) + (0,-1), which points out of the turn.
    // Without a turn the two cancel out. Point i + 1 must exist.
    return Direction(Direction(pathList[i] - before) + Direction(pathList[i] - pathList[i + 1]));
}

void ActorPathCorridor::InitPath(const TList<LogicVector3>& pathList) {
    Clear();
    const int last = pathList.Count() - 1;
    if (last < 1) return;
    m_StartPos = Position();
    m_bCanOptimized = true;
    const int crowdSize = m_Owner->GetCrowdSize();
    for (int i = 0; i < last; ++i) {
        LogicVector3 normal = CalPathNormalDir(pathList, i);
        // If a static block lies within crowdSize cells on the outer side, the point is moved to
        // the opposite side.
        if (HasBlockBetween(pathList[i], pathList[i] + CalVecByDirAndCnt(normal, crowdSize)))
            normal = {-normal.x, normal.y, -normal.z};
        // The first and last entries are doubled: four points give n0, n0, n1, n2, n2. The segment
        // that ends at point i then finds the direction for its start at entry i and for its end
        // at entry i + 1.
        m_NormalPathList.Add(normal);
        if (i == 0) m_NormalPathList.Add(normal);
        if (i == last - 1) m_NormalPathList.Add(normal);
    }
    // Sizes up to 4 shift by one cell, 5 and 6 by two, 7 by three.
    const int shift = crowdSize < 4 ? 1 : (crowdSize + 1) / 2 - 1;
    for (int i = 0; i < last; ++i) {
        LogicVector3 pos = pathList[i] + CalVecByDirAndCnt(m_NormalPathList[i + 1], shift);
        pos.y = MapOf(*m_Owner).GetPosY(pos);
        m_RealPathList.Add(pos);
    }
    // The goal stays where it is, so the unit still ends at the requested place.
    m_RealPathList.Add(pathList[last]);
}

void ActorPathCorridor::UpdatePath(int pathIndex) {
    m_CurPathIndex = pathIndex;
    const int last = m_RealPathList.Count() - 1;
    if (last < 1 || pathIndex > last) return;
    // The last segment leads straight to the target. Optimizing stays off until the next InitPath.
    if (pathIndex == last) {
        m_bCanOptimized = m_CurRegion.bCanOptimized = m_NextRegion.bCanOptimized = false;
        return;
    }
    // The next region was computed for this index by the previous call, so skipping an index would
    // leave the unit with the region of another segment.
    if (pathIndex == 0)
        RefreshRegion(m_CurRegion, 0);
    else
        m_CurRegion = m_NextRegion;
    RefreshRegion(m_NextRegion, pathIndex + 1);
}

// Widens the region in steps of half the unit's size until the outer edge from D to C meets a
// static block. A unit of size 3 on cells of 4000 gets steps of 6000, at most 66000 in all. If the
// first step is blocked, the region stays unusable.
void ActorPathCorridor::RefreshRegion(ActorPathRegion& region, int pathIndex) const {
    constexpr int kSteps = 11;
    region.bCanOptimized = false;
    if (pathIndex >= m_RealPathList.Count() || pathIndex + 1 >= m_NormalPathList.Count()) return;
    const LogicVector3 a = m_NormalPathList[pathIndex], b = m_NormalPathList[pathIndex + 1];
    region.bNormalOpposited = LogicVector3::DotD4(a, b) < 0;
    region.A = OnGround(pathIndex == 0 ? Position() : m_RealPathList[pathIndex - 1]);
    region.B = OnGround(m_RealPathList[pathIndex]);
    const int step = m_Owner->GetCrowdSize() * MapOf(*m_Owner).GetMapCellSize() / 2;
    for (int k = 1; k <= kSteps; ++k) {
        const LogicVector3 d = region.A + Along(a, k * step), c = region.B + Along(b, k * step);
        if (HasBlockBetween(d, c)) return;
        region.C = c;
        region.D = d;
        region.bCanOptimized = true;
    }
}

bool ActorPathCorridor::IsIn(const ActorPathRegion& region) const {
    return m_bCanOptimized && region.bCanOptimized && region.PointInRegion(Position());
}

bool ActorPathCorridor::IsOpposited(const ActorPathRegion& region) const {
    return m_bCanOptimized && region.bCanOptimized && region.bNormalOpposited;
}

LogicVector3 ActorPathCorridor::GetStraightTargetPos(const LogicVector3& targetPos) const {
    constexpr int kFar = 1000000;
    if (!IsUsable()) return targetPos;
    // Walking parallel needs one common side. Otherwise, or outside the region, the unit heads for
    // the moved corner.
    if (m_CurRegion.bNormalOpposited || !IsInCurRegion()) return m_RealPathList[m_CurPathIndex];
    LogicVector3 pos = Position();
    m_CurRegion.RaySegment(pos, kFar);
    pos.y = MapOf(*m_Owner).GetPosY(pos);
    return pos;
}

// Compares on which side of the line through B and C the unit and the start of the segment lie.
// Comparing the two makes the test work for turns to either side.
bool ActorPathCorridor::IsOverTargetSeg() const {
    if (!IsUsable()) return false;
    const LogicVector3 end = m_CurRegion.C - m_CurRegion.B;
    // The first segment starts where the unit stood in InitPath, as its present position changes
    // while it walks.
    const LogicVector3 before =
        m_CurPathIndex == 0 ? m_StartPos : m_RealPathList[m_CurPathIndex - 1];
    const auto isBeyond = [&](const LogicVector3& pos) {
        return LogicVector3::CrossD4(end, pos - m_CurRegion.B).y < 0;
    };
    return isBeyond(Position()) != isBeyond(before);
}

LogicVector3 ActorPathCorridor::GetRealPathPosByIndex(int index) const {
    return index < m_RealPathList.Count() ? m_RealPathList[index] : LogicVector3();
}

int ActorPathCorridor::GetTwoPathPosDot() const {
    LogicVector3 ownDir = Position() - m_RealPathList[0],
                 leg = m_RealPathList[1] - m_RealPathList[0];
    ownDir.NormalizeD4();
    leg.NormalizeD4();
    return LogicVector3::DotD4(ownDir, leg);
}

// The angles of the fan hold when the sideways direction is at right angles to the segment. For
// the way back only the first direction is reversed; the side stays the same.
std::optional<ActorPathCorridor::Fan> ActorPathCorridor::GetFan(bool isBackward) const {
    if (!m_bCanOptimized || m_CurPathIndex >= m_NormalPathList.Count()) return std::nullopt;
    Fan fan;
    const LogicVector3 aside = m_NormalPathList[m_CurPathIndex];
    const LogicVector3 leg = m_CurRegion.B - m_CurRegion.A;
    fan.dirs[0] = Direction(isBackward ? LogicVector3() - leg : leg);
    fan.dirs[1] = Direction(fan.dirs[0] + aside);
    fan.dirs[2] = Direction(fan.dirs[1] + aside);
    fan.dirs[3] = Direction(fan.dirs[0] + fan.dirs[1]);
    return fan;
}

// Takes the farthest position that can be crossed to in the first direction that has one: a unit
// of size 3 tries 15 cells, then 14, down to 1. `tPos` is unchanged on failure.
bool ActorPathCorridor::FindNearstPos(LogicVector3& tPos) const {
    const auto fan = GetFan(false);
    if (!fan) return false;
    for (const LogicVector3& dir : fan->dirs)
        for (int cells = 5 * m_Owner->GetCrowdSize(); cells > 0; --cells) {
            const LogicVector3 pos = Position() + CalVecByDirAndCnt(dir, cells);
            if (!CanCross(Position(), pos)) continue;
            tPos = pos;
            return true;
        }
    return false;
}

bool ActorPathCorridor::FindClosetCanCrossPosByDir(const LogicVector3& dir,
                                                   TList<LogicVector3>& pathList) const {
    constexpr int kCells = 20, kMaxSteps = 100;
    const int crowdSize = m_Owner->GetCrowdSize();
    for (int cells = kCells; cells >= 0; --cells) {
        const LogicVector3 pos = Position() + CalVecByDirAndCnt(dir, cells);
        // The path search runs only for positions that pass the straight test.
        if (CanCross(Position(), pos) &&
            GridOf(*m_Owner).FindOptimalPosPath(Position(), pos, crowdSize, crowdSize, pathList, 0,
                                                kMaxSteps))
            return true;
    }
    return false;
}

// Goes through the fan from the back: about 22 degrees first, the segment's own direction last.
bool ActorPathCorridor::FindClosetPosPath(TList<LogicVector3>& pathList) const {
    const auto fan = GetFan(false);
    return fan &&
           std::any_of(std::rbegin(fan->dirs), std::rend(fan->dirs), [&](const LogicVector3& dir) {
               return FindClosetCanCrossPosByDir(dir, pathList);
           });
}

bool ActorPathCorridor::FindBackPosPath(TList<LogicVector3>& pathList) const {
    const auto fan = GetFan(true);
    return fan && std::ranges::any_of(fan->dirs, [&](const LogicVector3& dir) {
               return FindClosetCanCrossPosByDir(dir, pathList);
           });
}

LogicVector3 ActorPathCorridor::OptimizeAstarStartPos(const LogicVector3& tPos) const {
    // The square, 250000000000, does not fit into 32 bits.
    constexpr int64_t kNear = 500000;
    if (!IsUsable()) return tPos;
    int t;
    const bool isNear = NavMeshMath::NavDistancePtSegSqr2D(Position(), m_CurRegion.A, m_CurRegion.B,
                                                           t) <= kNear * kNear;
    return isNear && IsInCurRegion() ? Position() : m_CurRegion.A;
}

LogicVector3 ActorPathCorridor::OptimizeAstarTargetPos(const LogicVector3& startPos,
                                                       const LogicVector3& targetPos) const {
    constexpr int64_t kNear = 200000;
    constexpr int kPositions = 15, kSteps = 14;
    if (!IsUsable()) return targetPos;
    const LogicVector3 corner = m_RealPathList[m_CurPathIndex];
    if ((targetPos - Position()).magnitudeSq() >= kNear * kNear || !IsInCurRegion()) return corner;

    const LogicVector3 aside = Direction(m_CurRegion.C - m_CurRegion.B);
    for (int j = 1; j <= kPositions; ++j) {
        // The offsets run 0, 1, -1, 2, -2 up to 7 and -7 cells. The test below drops those that
        // point away from the region.
        const LogicVector3 pos = corner + CalVecByDirAndCnt(aside, j % 2 == 0 ? j / 2 : -(j / 2));
        const LogicVector3 offset = pos - m_CurRegion.B;
        if (offset.magnitudeSq() >= kNear * kNear || LogicVector3::DotD4(offset, aside) < 0)
            continue;
        const LogicVector3 dir = Direction(pos - startPos);
        // A position is accepted as soon as one step towards it lies in the region and can be
        // crossed to. Leaving the region first rules it out.
        for (int i = 1; i <= kSteps; ++i) {
            const LogicVector3 step = startPos + CalVecByDirAndCnt(dir, i);
            if (!m_CurRegion.PointInRegion(step)) break;
            if (CanCross(startPos, step)) return pos;
        }
    }
    return corner;
}
