#include "battle/map/BattleMap.h"

#include "base/StateVisitor.h"
#include "battle/core/Battle.h"
#include "battle/map/BattleMapMgr.h"
#include "battle/map/GroundTypes.h"
#include "battle/map/MapAstarFind.h"
#include "battle/protocol/BattleCreation.h"

void BattleMap::OnUnInit() {
    mBaseInfo.Release();
    m_Battle = nullptr;
}

/// The lowest strip of the screen belongs to the buttons.
void BattleMap::OnReadyLoadBatle() {
    constexpr int kButtons = 30000;
    const BattleCreateParams* params = m_Battle->GetCreateParams();
    if (!params) return;
    const BattleSceneParams& scene = params->stSceneParams;
    const int halfWidth = scene.iScreenWidth / 2, halfHeight = scene.iScreenHight / 2;
    const int left = scene.stScreenCenter.x - halfWidth;
    const int right = scene.stScreenCenter.x + halfWidth;
    const int bottom = scene.stScreenCenter.z - halfHeight + kButtons;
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

bool BattleMap::GetMapPosNormal(const LogicVector3& pos, LogicVector3& normal) const {
    normal = LogicVector3::up;
    const int size = mBaseInfo.CellSize;
    const int column = Div(pos.x - mMapLeftBm.x, size);
    const int row = Div(pos.z - mMapLeftBm.z, size);
    const int corners = mBaseInfo.RowNum + 1;
    const int corner = column + corners * row;
    if (column < 0 || row < 0 || column >= mBaseInfo.RowNum || row >= mBaseInfo.ColumnNum ||
        corner + corners + 1 >= static_cast<int>(mBaseInfo.heights.size()))
        return false;

    const int* heights = &mBaseInfo.heights[static_cast<size_t>(corner)];
    const LogicVector3 a{0, heights[0], 0};
    const LogicVector3 b{0, heights[corners], size};
    const LogicVector3 c{size, heights[corners + 1], size};
    normal = LogicVector3::CrossD4(b - a, c - a);
    normal.NormalizeD4();
    return true;
}

bool BattleMap::CalculatePath(const LogicVector3&, const LogicVector3&, int,
                              TList<LogicVector3>&) const {
    return false;
}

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
    const int index = Div(pos.x - mMapLeftBm.x, mBaseInfo.CellSize) +
                      mBaseInfo.RowNum * Div(pos.z - mMapLeftBm.z, mBaseInfo.CellSize);
    if (index < 0 || index >= static_cast<int>(mBaseInfo.cellInfo.size())) return nullptr;
    return &mBaseInfo.cellInfo[static_cast<size_t>(index)];
}

int BattleMap::GetBlockId(const LogicVector3& pos) const {
    const MapOneCell* cell = GetCell(pos);
    return cell ? cell->block : 1;
}

int BattleMap::GetGrassId(const LogicVector3& pos) const {
    const MapOneCell* cell = GetCell(pos);
    return cell ? cell->grassAreaId : 0;
}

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

void BattleMap::State(StateVisitor& visit) const {
    visit("mBaseInfo", mBaseInfo);
    visit("screenLeftBm", screenLeftBm);
    visit("screenRightTp", screenRightTp);
}

BattleNavMeshMap::BattleNavMeshMap() {
    mMapType = MapType::NavMeshMap;
}

void BattleNavMeshMap::OnInit(Battle* battle) {
    constexpr int kCells = 100;
    constexpr int kCellSize = 4000;
    m_Battle = battle;
    width = height = kCells * kCellSize;
    mMapLeftBm = {-width / 2, 0, -height / 2};
    mBaseInfo.LayOut(mMapLeftBm.x, mMapLeftBm.z, kCellSize, kCells, kCells);
}

bool BattleNavMeshMap::HasObstructBetween(const LogicVector3&, const LogicVector3&) const {
    return true;
}

bool BattleNavMeshMap::IsPostionCanReach(const LogicVector3&) const {
    return true;
}

LogicVector3 BattleNavMeshMap::GetCanReachPosition(const LogicVector3& src,
                                                   const LogicVector3&) const {
    return src;
}

bool BattleNavMeshMap::CanReachPosAndDir(const LogicVector3& src, const LogicVector3&,
                                         LogicVector3& canReachPos, LogicVector3& dir,
                                         LogicVector3& lineEndPos) const {
    canReachPos = lineEndPos = src;
    dir = {};
    return false;
}

bool BattleNavMeshMap::FindNearestCanReachPos(const LogicVector3& src, LogicVector3& outPos) const {
    outPos = m_Battle->GetMapMgr()->GetMapAstarFind()->FindNearestCanReachPos(
        src, outPos, CellBlockType::StaticBlock);
    return true;
}
