/*
 * Answers where units can stand, see and walk. BattleMap holds the cells and the visible
 * rectangle, and gives fixed answers to the path questions. BattleNavMeshMap answers these from a
 * navigation mesh once SetNavMesh has supplied one; until then the line queries use the grid of
 * MapAstarFind, and CalculatePath fails. OnInit has to come first, since it sets the battle and
 * the cells. Mesh queries share the buffers in Navigation, so a result there lasts only until the
 * next query of its kind.
 */
#include "battle/map/BattleMap.h"

#include "base/StateVisitor.h"
#include "battle/core/Battle.h"
#include "battle/map/BattleMapMgr.h"
#include "battle/map/GroundTypes.h"
#include "battle/map/MapAstarFind.h"
#include "battle/map/navmesh/NavMeshQuery.h"
#include "battle/map/navmesh/NavTileCache.h"
#include "battle/protocol/BattleCreation.h"

void BattleMap::OnUnInit() {
    mBaseInfo.Release();
    m_Battle = nullptr;
}

/// The bottom strip of the screen is covered by buttons.
void BattleMap::OnReadyLoadBatle() {
    constexpr int kButtonBarHeight = 30000;
    const BattleCreateParams* params = m_Battle->GetCreateParams();
    // Without parameters the rectangle keeps its previous values.
    if (!params) return;
    const BattleSceneParams& scene = params->stSceneParams;
    const int halfWidth = scene.iScreenWidth / 2, halfHeight = scene.iScreenHight / 2;
    const int left = scene.stScreenCenter.x - halfWidth;
    const int right = scene.stScreenCenter.x + halfWidth;
    // Only the bottom edge moves: a screen 100000 high around z = 0 reaches from -20000 to 50000.
    const int bottom = scene.stScreenCenter.z - halfHeight + kButtonBarHeight;
    const int top = scene.stScreenCenter.z + halfHeight;
    screenLeftBm = {left, 0, bottom};
    screenRightBm = {right, 0, bottom};
    screenLeftTp = {left, 0, top};
    screenRightTp = {right, 0, top};
}

bool BattleMap::HasObstructBetween(const LogicVector3&, const LogicVector3&) const {
    return false;
}

bool BattleMap::IsPostionCanReach(const LogicVector3&) const {
    return false;
}

LogicVector3 BattleMap::GetCanReachPosition(const LogicVector3&, const LogicVector3&) const {
    return {};
}

// Heights belong to the corners of cells, so a row has one more of them than it has cells. With
// 100 cells in a row, the cell in column 2 of row 1 starts at corner 2 + 101 = 103, and its
// opposite corner is 103 + 101 + 1 = 205. On failure the normal points straight up.
bool BattleMap::GetMapPosNormal(const LogicVector3& pos, LogicVector3& normal) const {
    normal = LogicVector3::up;
    const int size = mBaseInfo.CellSize;
    const int column = Div(pos.x - mMapLeftBm.x, size);
    const int row = Div(pos.z - mMapLeftBm.z, size);
    const int corners = mBaseInfo.RowNum + 1;
    const int corner = column + corners * row;
    // The column needs its own check, because an index computed from a column past the edge would
    // land in the next row. The last test also covers a map without heights.
    if (column < 0 || row < 0 || column >= mBaseInfo.RowNum || row >= mBaseInfo.ColumnNum ||
        corner + corners + 1 >= static_cast<int>(mBaseInfo.heights.size()))
        return false;

    const int* heights = &mBaseInfo.heights[static_cast<size_t>(corner)];
    const LogicVector3 a{0, heights[0], 0};
    const LogicVector3 b{0, heights[corners], size};
    const LogicVector3 c{size, heights[corners + 1], size};
    // One triangle stands for the whole cell. The order of the factors matters: on flat ground it
    // gives a positive y, and swapped it would point down.
    normal = LogicVector3::CrossD4(b - a, c - a);
    normal.NormalizeD4();
    return true;
}

bool BattleMap::CalculatePath(const LogicVector3&, const LogicVector3&, int,
                              TList<LogicVector3>&) const {
    return false;
}

// Treats the whole way as free, so there is no slide and lineEndPos stays at the start. GoStraight
// uses this once it has found the line clear.
bool BattleMap::CanReachPosAndDir(const LogicVector3& src, const LogicVector3& dst,
                                  LogicVector3& canReachPos, LogicVector3& dir,
                                  LogicVector3& lineEndPos) const {
    canReachPos = dst;
    lineEndPos = src;
    dir = dst - src;
    dir.NormalizeD4();
    return true;
}

bool BattleMap::FindNearestCanReachPos(const LogicVector3&, LogicVector3&) const {
    return false;
}

bool BattleMap::AddObstacle(const LogicVector3&, int, const LogicVector3&, const LogicVector3&,
                            uint32_t&) {
    return false;
}

void BattleMap::RemoveObstacle(uint32_t) {}

const MapOneCell* BattleMap::GetCell(const LogicVector3& pos) const {
    // Cells are stored row after row along x: with 100 in a row, column 3 of row 2 is entry 203.
    const int index = Div(pos.x - mMapLeftBm.x, mBaseInfo.CellSize) +
                      mBaseInfo.RowNum * Div(pos.z - mMapLeftBm.z, mBaseInfo.CellSize);
    if (index < 0 || index >= static_cast<int>(mBaseInfo.cellInfo.size())) return nullptr;
    return &mBaseInfo.cellInfo[static_cast<size_t>(index)];
}

int BattleMap::GetBlockId(const LogicVector3& pos) const {
    const MapOneCell* cell = GetCell(pos);
    // A position without a cell gives 1, whereas GetGrassId gives 0 for it.
    return cell ? cell->block : 1;
}

int BattleMap::GetGrassId(const LogicVector3& pos) const {
    const MapOneCell* cell = GetCell(pos);
    return cell ? cell->grassAreaId : 0;
}

// The edges themselves count as outside, and so does the strip behind the buttons. Height plays no
// part.
bool BattleMap::IsInScreen(const LogicVector3& pos) const {
    return screenLeftBm.x < pos.x && pos.x < screenRightTp.x && screenLeftBm.z < pos.z &&
           pos.z < screenRightTp.z;
}

LogicVector3 BattleMap::GetScreenBoundaryPos(ScreenBoundaryPosType type) const {
    switch (type) {
        case ScreenBoundaryPosType::BOUNDARY_LEFT_BOTTOM:
            return screenLeftBm;
        case ScreenBoundaryPosType::BOUNDARY_RIGHT_BOTTOM:
            return screenRightBm;
        case ScreenBoundaryPosType::BOUNDARY_LEFT_TOP:
            return screenLeftTp;
        case ScreenBoundaryPosType::BOUNDARY_RIGHT_TOP:
            return screenRightTp;
    }
    return {};
}

int BattleMap::GetScreenBoundary(ScreenBoundaryType type) const {
    switch (type) {
        case ScreenBoundaryType::BOUNDARY_LEFT:
            return screenLeftBm.x;
        case ScreenBoundaryType::BOUNDARY_RIGHT:
            return screenRightTp.x;
        case ScreenBoundaryType::BOUNDARY_TOP:
            return screenRightTp.z;
        case ScreenBoundaryType::BOUNDARY_BOTTOM:
            return screenLeftBm.z;
    }
    return 0;
}

// Two opposite corners are enough, as the other two are made of the same four edge values.
void BattleMap::State(StateVisitor& visit) const {
    visit("mBaseInfo", mBaseInfo);
    visit("screenLeftBm", screenLeftBm);
    visit("screenRightTp", screenRightTp);
}

// Keeps the mesh together with the query that works on it. The hit, polygon and corner buffers are
// reused between calls; const methods can write to them because they are reached through a
// pointer.
struct BattleNavMeshMap::Navigation {
    static constexpr int kMaxNodes = 2048;

    std::unique_ptr<NavMesh> mesh;
    std::unique_ptr<NavTileCache> tileCache;
    NavMeshQuery query;
    NavRaycastHit hit;
    std::array<uint32_t, 256> polys{};
    std::vector<LogicVector3> corners;

    // The query is bound to the member `mesh`, as the parameter is empty after the move. This
    // relies on `mesh` being declared before `query`.
    Navigation(std::unique_ptr<NavMesh> navMesh, std::unique_ptr<NavTileCache> cache)
        : mesh(std::move(navMesh)), tileCache(std::move(cache)), query(*mesh, kMaxNodes) {}
};

BattleNavMeshMap::BattleNavMeshMap() {
    mMapType = MapType::NavMeshMap;
}
// Defined here because destroying the pointer needs the complete Navigation type.
BattleNavMeshMap::~BattleNavMeshMap() = default;

void BattleNavMeshMap::OnInit(Battle* battle) {
    constexpr int kCells = 100;
    constexpr int kCellSize = 4000;
    m_Battle = battle;
    // 100 cells of 4000 make a side of 400000. The map is centred on the origin, so its corner is
    // at -200000 in x and z.
    width = height = kCells * kCellSize;
    mMapLeftBm = {-width / 2, 0, -height / 2};
    mBaseInfo.InitCells(mMapLeftBm.x, mMapLeftBm.z, kCellSize, kCells, kCells);
}

void BattleNavMeshMap::OnUnInit() {
    m_Navigation.reset();
    BattleMap::OnUnInit();
}

// Takes ownership of both and replaces any earlier pair along with its buffers. The mesh must not
// be null, since the query is bound to it; the tile cache may be, and obstacles are then refused.
void BattleNavMeshMap::SetNavMesh(std::unique_ptr<NavMesh> mesh,
                                  std::unique_ptr<NavTileCache> tileCache) {
    m_Navigation = std::make_unique<Navigation>(std::move(mesh), std::move(tileCache));
}

NavMesh* BattleNavMeshMap::GetNavMesh() const {
    return m_Navigation ? m_Navigation->mesh.get() : nullptr;
}
NavTileCache* BattleNavMeshMap::GetTileCache() const {
    return m_Navigation ? m_Navigation->tileCache.get() : nullptr;
}

// Returns 0 when there is no mesh or no polygon within reach, which is 45 cells along each axis.
// Callers rely on 0 for both cases.
uint32_t BattleNavMeshMap::FindPolyNear(const LogicVector3& pos, LogicVector3& nearest) const {
    constexpr int kReach = 180000;
    uint32_t poly = 0;
    if (m_Navigation)
        m_Navigation->query.findNearestPoly(pos, {kReach, kReach, kReach}, poly, nearest);
    return poly;
}

// Returns null when the start is off the mesh or the cast fails. The result points to the shared
// hit, which the next cast overwrites.
const NavRaycastHit* BattleNavMeshMap::CastRay(const LogicVector3& src,
                                               const LogicVector3& dst) const {
    LogicVector3 nearest;
    const uint32_t poly = FindPolyNear(src, nearest);
    uint32_t from = 0;
    // A polygon other than 0 implies that the mesh exists, so m_Navigation can be used from here
    // on.
    if (poly == 0 ||
        m_Navigation->query.raycast(poly, src, dst, 0, m_Navigation->hit, from) & NAV_FAILURE)
        return nullptr;
    return &m_Navigation->hit;
}

bool BattleNavMeshMap::HasObstructBetween(const LogicVector3& src, const LogicVector3& dst) const {
    LogicVector3 end;
    if (!m_Navigation) return !IsLineClear(src, dst, end);
    const NavRaycastHit* hit = CastRay(src, dst);
    // `t` is in ten-thousandths of the way, so up to 10000 a wall was hit before or at the end. A
    // failed cast counts as an obstruction.
    return !hit || hit->t <= 10000;
}

bool BattleNavMeshMap::IsPostionCanReach(const LogicVector3&) const {
    return true;
}

LogicVector3 BattleNavMeshMap::GetCanReachPosition(const LogicVector3& src,
                                                   const LogicVector3& dst) const {
    LogicVector3 end;
    if (!m_Navigation) {
        // The return value is not needed: `end` is where the line stops, be it clear or not.
        IsLineClear(src, dst, end);
        return end;
    }
    const NavRaycastHit* hit = CastRay(src, dst);
    // If the cast fails, the unit stays where it is.
    return hit ? hit->hitPos : src;
}

bool BattleNavMeshMap::CanReachPosAndDir(const LogicVector3& src, const LogicVector3& dst,
                                         LogicVector3& canReachPos, LogicVector3& dir,
                                         LogicVector3& lineEndPos) const {
    if (!m_Navigation) return GoStraight(src, dst, canReachPos, dir, lineEndPos);
    // Set beforehand, so that a failed cast leaves the unit in place without a direction.
    canReachPos = lineEndPos = src;
    dir = {};
    const NavRaycastHit* hit = CastRay(src, dst);
    if (!hit) return false;
    canReachPos = hit->hitPos;
    lineEndPos = hit->lineEndPos;
    dir = {hit->hitNormal.x, 0, hit->hitNormal.z};
    // Of the two opposite directions, takes the one that does not lead back from the destination.
    if (LogicVector3::DotD4(dir, dst - src) < 0) dir = LogicVector3::zero - dir;
    dir.NormalizeD4();
    return hit->t > 10000;
}

bool BattleNavMeshMap::IsLineClear(const LogicVector3& src, const LogicVector3& dst,
                                   LogicVector3& end) const {
    return m_Battle->GetMapMgr()->GetMapAstarFind()->IsLineClear(src, dst,
                                                                 CellBlockType::StaticBlock, end);
}

/// Blocks are square, so a unit slides along them in x or in z.
bool BattleNavMeshMap::GoStraight(const LogicVector3& src, const LogicVector3& dst,
                                  LogicVector3& canReachPos, LogicVector3& dir,
                                  LogicVector3& lineEndPos) const {
    if (IsLineClear(src, dst, canReachPos))
        return BattleMap::CanReachPosAndDir(src, dst, canReachPos, dir, lineEndPos);
    // What is left of the way is split by axis. With 8000 in x and 5000 in z remaining, the unit
    // first tries to slide 8000 in x, and only if it cannot move at all, 5000 in z. The result is
    // false even after a slide, because the straight line was blocked.
    const LogicVector3 rest = dst - canReachPos;
    IsLineClear(canReachPos, canReachPos + LogicVector3(rest.x, 0, 0), lineEndPos);
    if (lineEndPos == canReachPos)
        IsLineClear(canReachPos, canReachPos + LogicVector3(0, 0, rest.z), lineEndPos);
    dir = lineEndPos - canReachPos;
    dir.NormalizeD4();
    return false;
}

// Finds the polygons between both ends, then the corners of the way through them. New points are
// appended to `pathList`, which is not cleared here.
bool BattleNavMeshMap::CalculatePath(const LogicVector3& src, const LogicVector3& des, int areaMask,
                                     TList<LogicVector3>& pathList) const {
    if (!m_Navigation) return false;
    LogicVector3 nearest, end = des;
    const uint32_t startPoly = FindPolyNear(src, nearest);
    if (startPoly == 0) {
        LogUtils::LogError("CalculatePathfindNearestPolyfailed!,src:{0}", src);
        return false;
    }
    uint32_t endPoly = FindPolyNear(end, nearest);
    // A goal off the mesh is replaced by a position that the grid finds for it, and the polygon is
    // looked up once more.
    if (endPoly == 0) {
        end = m_Battle->GetMapMgr()->GetMapAstarFind()->FindNearestCanReachPos(
            des, src, CellBlockType::StaticBlock);
        endPoly = FindPolyNear(end, nearest);
    }
    if (endPoly == 0) {
        LogUtils::LogError("CalculatePathfindNearestPolyfailed!,dst:{0}", des);
        return false;
    }

    int count;
    m_Navigation->query.findPath(startPoly, endPoly, src, end, areaMask, m_Navigation->polys,
                                 count);
    // Only the first `count` entries belong to this search; the rest of the buffer may be left
    // from earlier ones.
    const std::span<const uint32_t> polys(m_Navigation->polys.data(), static_cast<size_t>(count));
    // The search stopped short of the goal, so the path ends at the point of the last polygon
    // closest to it. `end` is passed as a copy because the call also writes to it.
    if (polys.back() != endPoly) {
        bool isOver;
        m_Navigation->query.closestPointOnPoly(polys.back(), LogicVector3(end), end, isOver);
    }
    std::vector<LogicVector3>& corners = m_Navigation->corners;
    corners.clear();
    const NavStatus status = m_Navigation->query.CreateWayPoints(src, end, polys, corners);
    if (status != NAV_SUCCESS) {
        LogUtils::LogError("CalculatePathCreateWayPointserrorstatus:{0},src:{1},dst:{2}",
                           static_cast<int>(status), src, end);
        return false;
    }
    // The unit already stands at `src`, so corners src, P and end add only P and end. Heights are
    // taken from the map instead of the mesh.
    for (size_t i = corners.front() == src ? 1 : 0; i < corners.size(); ++i)
        pathList.Add({corners[i].x, GetPosY(corners[i]), corners[i].z});
    return true;
}

// `outPos` is also an input: when the mesh has no polygon near, its old value goes into the grid
// search, so the caller has to set it first.
bool BattleNavMeshMap::FindNearestCanReachPos(const LogicVector3& src, LogicVector3& outPos) const {
    LogicVector3 nearest;
    if (FindPolyNear(src, nearest) != 0)
        outPos = nearest;
    else
        outPos = m_Battle->GetMapMgr()->GetMapAstarFind()->FindNearestCanReachPos(
            src, outPos, CellBlockType::StaticBlock);
    return true;
}

// On success `_uid` identifies the obstacle for RemoveObstacle. A missing tile cache gives false
// without a log entry; a refusal by the cache is logged.
bool BattleNavMeshMap::AddObstacle(const LogicVector3& center, int shape,
                                   const LogicVector3& shapSize, const LogicVector3& faceDir,
                                   uint32_t& _uid) {
    NavTileCache* const cache = GetTileCache();
    if (!cache) return false;
    if (cache->AddObstacle(ObstacleShape{shape}, center, shapSize, faceDir, _uid) == NAV_SUCCESS)
        return true;
    LogUtils::LogError("AddObstacleerror,center:{0},shape:{1},shapSize:{2}", center, shape,
                       shapSize);
    return false;
}

void BattleNavMeshMap::RemoveObstacle(uint32_t _uid) {
    if (NavTileCache* const cache = GetTileCache()) cache->RemoveObstacle(_uid);
}

void BattleNavMeshMap::State(StateVisitor& visit) const {
    BattleMap::State(visit);
    // The tile cache takes part only when there is one.
    if (const NavTileCache* const cache = GetTileCache()) visit("m_dtTileCache", *cache);
}
