/*
 * Answers questions about the map's grid of cells and writes block marks into it. Positions are
 * first turned into cells, then a unit's square of cells or points along a line are tested with
 * IsBlock, whose bits the caller filters by CellBlockType. The cells belong to the MapBaseInfo
 * given to OnInit, so marks are visible to everything that shares it, and no query may run before
 * OnInit or after OnUnInit. The path searches find nothing here; the node pool and search window
 * are there for derived classes.
 */
#include "battle/map/MapAstarFind.h"

#include <algorithm>

#include "base/QuaternionD4.h"
#include "battle/map/AstarNode.h"
#include "battle/map/GroundTypes.h"
#include "battle/map/MapBaseInfo.h"
#include "battle/map/MapUnionFind.h"
#include "foundation/LogUtils.h"

namespace {

/// A search window has one cell more than the distance that it spans.
constexpr int kWindow = MapAstarFind::m_RegionCnt + 1;

/// Calls `visit(x, z)` for each cell under a unit, until it returns false. True when it never does.
template <class Visit>
bool ForEachCellUnder(int x, int z, int crowdSize, Visit&& visit) {
    // Size 3 at x = 10 covers columns 9 to 11, and size 4 covers 8 to 11. Size 0 visits nothing,
    // so the result is true.
    const int left = x - crowdSize / 2, bottom = z - crowdSize / 2;
    for (int i = 0; i < crowdSize; ++i)
        for (int j = 0; j < crowdSize; ++j)
            if (!visit(left + i, bottom + j)) return false;
    return true;
}

/// Points on a segment, half a cell apart, without its start. The last one is the end itself.
class Samples {
  public:
    Samples(const LogicVector3& src, const LogicVector3& dst, int cellSize)
        : m_Src(src), m_Dst(dst), m_Dir(dst - src), m_Half(cellSize / 2) {
        // The extra step makes the samples reach the end. With cells of 10000 the step is 5000,
        // and a length of 12000 gives 3 samples: at 5000, at 10000, and one at 15000 that is
        // pulled back to 12000.
        m_Count = Div(m_Dir.magnitudeD4(), m_Half) + 1;
        m_Dir.NormalizeD4();
    }

    bool Next() {
        if (m_AtEnd || m_Index >= m_Count) return false;
        // Needs 64 bits: the direction is scaled by 10000, so a distance of 250000 already gives
        // 2500000000, more than an int holds.
        const int64_t distance = int64_t{++m_Index} * m_Half;
        m_Position = m_Src + LogicVector3(static_cast<int>(m_Dir.x * distance / 10000), 0,
                                          static_cast<int>(m_Dir.z * distance / 10000));
        // The product turns negative once the sample has passed the end. The height stays that of
        // the start until this final point.
        m_AtEnd = LogicVector3::DotD4(m_Dir, m_Dst - m_Position) < 0;
        if (m_AtEnd) m_Position = m_Dst;
        return true;
    }
    const LogicVector3& Position() const { return m_Position; }

  private:
    LogicVector3 m_Src;
    LogicVector3 m_Dst;
    LogicVector3 m_Dir;
    LogicVector3 m_Position;
    int m_Half;
    int m_Count;
    int m_Index = 0;
    bool m_AtEnd = false;
};

}  // namespace

MapAstarFind::MapAstarFind() = default;
MapAstarFind::~MapAstarFind() = default;

// Must run before any other call. The cell pointer is stored first, because MapUnionFind receives
// this object in its own OnInit.
void MapAstarFind::OnInit(MapBaseInfo* baseInfo) {
    m_MapBaseInfo = baseInfo;
    m_MapLeftBm = {baseInfo->LeftBottomPointX, 0, baseInfo->LeftBottomPointZ};
    // One node for each cell of the window, 61 * 61 = 3721. The vector is not resized until
    // OnUnInit, so node pointers stay valid between searches.
    m_AstarNodePool.assign(size_t{kWindow} * kWindow, {});
    m_MapUnionFind = std::make_unique<MapUnionFind>();
    m_MapUnionFind->OnInit(this);
    const int64_t diagonal = int64_t{baseInfo->CellSize} * 10000 / MathUtils::CosD4(450);
    // Both step costs are squared lengths, of a cell's diagonal and of its side, so they compare
    // with each other but not with plain distances.
    m_DirH = diagonal * diagonal;
    m_LineH = baseInfo->CellSize * baseInfo->CellSize;
}

void MapAstarFind::OnUnInit() {
    // MapUnionFind was given this object, so it goes before the cell pointer is cleared.
    m_MapUnionFind.reset();
    m_AstarNodePool = {};
    m_MapBaseInfo = nullptr;
}

// The four path searches of this class report failure and leave the list as it was. They are
// virtual, so a derived class can supply a real search.
bool MapAstarFind::FindPosPath(const LogicVector3&, const LogicVector3&, int, int,
                               TList<LogicVector3>&, uint8_t) {
    return false;
}

bool MapAstarFind::FindOptimalPosPath(const LogicVector3&, const LogicVector3&, int, int,
                                      TList<LogicVector3>&, uint8_t, int) {
    return false;
}

bool MapAstarFind::FindTargetPath(const LogicVector3&, const LogicVector3&, int, int, int, int,
                                  TList<LogicVector3>&, uint8_t) {
    return false;
}

bool MapAstarFind::FindTargetOptimalPath(const LogicVector3&, const LogicVector3&, int, int, int,
                                         int, TList<LogicVector3>&, uint8_t, int) {
    return false;
}

// Cells lie row after row: with a RowNum of 100, cell (5, 2) has index 205. There is no range
// check, so callers test the cell first.
const MapOneCell& MapAstarFind::Cell(int x, int z) const {
    return m_MapBaseInfo->cellInfo[static_cast<size_t>(x + z * m_MapBaseInfo->RowNum)];
}
MapOneCell& MapAstarFind::Cell(int x, int z) {
    return m_MapBaseInfo->cellInfo[static_cast<size_t>(x + z * m_MapBaseInfo->RowNum)];
}

bool MapAstarFind::GetCellIndexByPos(const LogicVector3& pos, int& cellX, int& cellZ) const {
    cellX = Div(pos.x - m_MapBaseInfo->LeftBottomPointX, m_MapBaseInfo->CellSize);
    cellZ = Div(pos.z - m_MapBaseInfo->LeftBottomPointZ, m_MapBaseInfo->CellSize);
    return IsCellInMap(cellX, cellZ);
}

// The height is 0. With cells of 10000 and the grid starting at 0, column 3 gives x = 35000; an
// odd cell size rounds the centre down.
LogicVector3 MapAstarFind::GetCellCenterPos(int x, int z) const {
    const int size = m_MapBaseInfo->CellSize;
    return {x * size + size / 2 + m_MapBaseInfo->LeftBottomPointX, 0,
            z * size + size / 2 + m_MapBaseInfo->LeftBottomPointZ};
}

// RowNum is the number of cells along x and ColumnNum the number along z. Cell() depends on the
// same meaning.
bool MapAstarFind::IsCellInMap(int x, int z) const {
    return x >= 0 && z >= 0 && x < m_MapBaseInfo->RowNum && z < m_MapBaseInfo->ColumnNum;
}

uint32_t MapAstarFind::IsBlock(int x, int z) const {
    if (!IsCellInMap(x, z)) return static_cast<uint32_t>(CellBlockType::StaticBlock);
    const MapOneCell& cell = Cell(x, z);
    // Only the value 1 counts as static here, while _IsBlock takes any value but 0. A cell holds a
    // single actor mark, so at most one of the two actor bits is set.
    uint32_t bits = cell.block == 1;
    if (CellActorBlockType{cell.actor_block} == CellActorBlockType::Stop_Block)
        bits |= static_cast<uint32_t>(CellBlockType::DyncActorStop_Block);
    if (CellActorBlockType{cell.actor_block} == CellActorBlockType::Moving_Block)
        bits |= static_cast<uint32_t>(CellBlockType::DyncActorMoving_Block);
    return bits;
}

bool MapAstarFind::_IsBlock(int x, int z) const {
    return Cell(x, z).block != 0 || Cell(x, z).actor_block != 0;
}

// Moving units do not count, unlike in _IsBlock.
bool MapAstarFind::IsCellBlock(int x, int z) const {
    const int index = x + z * m_MapBaseInfo->RowNum;
    if (index < 0 || index >= static_cast<int>(m_MapBaseInfo->cellInfo.size())) return true;
    const MapOneCell& cell = Cell(x, z);
    if (cell.block == 1 || CellActorBlockType{cell.actor_block} == CellActorBlockType::Stop_Block)
        return true;
    // Cells store the legion type plus 1, which leaves 0 for no gate. With m_LegionType 1, a cell
    // holding 2 is open, while 1 or 3 blocks.
    return cell.gate_block_legion_type != 0 && cell.gate_block_legion_type != m_LegionType + 1;
}

// Visits every cell without stopping early, so the result combines all kinds of block under the
// unit. Cells outside the grid add the static bit.
uint32_t MapAstarFind::GetCellPassFlag(int x, int z, int crowdSize) const {
    uint32_t bits = 0;
    ForEachCellUnder(x, z, crowdSize, [&](int cx, int cz) {
        bits |= IsBlock(cx, cz);
        return true;
    });
    return bits;
}

// Stops at the first bad cell. The grid test has to come first, as _IsBlock reads the cell
// unchecked.
bool MapAstarFind::IsMapCellCross(int x, int z, int crowdSize) const {
    return ForEachCellUnder(
        x, z, crowdSize, [&](int cx, int cz) { return IsCellInMap(cx, cz) && !_IsBlock(cx, cz); });
}

uint32_t MapAstarFind::IsCanCrossCell(const LogicVector3& oldPos, const LogicVector3& targetPos,
                                      int crowdSize) const {
    int oldX, oldZ, x, z;
    // The results can be ignored, because IsBlock handles cells outside the grid.
    GetCellIndexByPos(oldPos, oldX, oldZ);
    GetCellIndexByPos(targetPos, x, z);
    return IsCanCrossCell(oldX, oldZ, x, z, crowdSize);
}

uint32_t MapAstarFind::IsCanCrossCell(int oldX, int oldZ, int x, int z, int crowdSize) const {
    const int half = crowdSize / 2;
    uint32_t bits = 0;
    ForEachCellUnder(x, z, crowdSize, [&](int cx, int cz) {
        // Skips cells near the old one, where the unit's own marks would otherwise count against
        // it. For size 3 moving from column 10 to 11 in the same row, columns 10 and 11 are
        // skipped and only column 12 is tested.
        if (std::abs(cx - oldX) > half || std::abs(cz - oldZ) > half) bits |= IsBlock(cx, cz);
        return true;
    });
    return bits;
}

// Leaves out the corners, so size 3 marks a cross of 5 cells. Sizes 1 and 2 consist of corners
// only and mark nothing. A cell keeps one mark, so a later call replaces an earlier one, whichever
// unit it was for.
void MapAstarFind::MarkMapCellActorStatus(int x, int z, int crowdSize, CellActorBlockType flag) {
    const int half = crowdSize / 2, last = crowdSize - 1;
    const auto isEdge = [&](int i) { return i == 0 || i == last; };
    ForEachCellUnder(x, z, crowdSize, [&](int cx, int cz) {
        const bool isCorner = isEdge(cx - x + half) && isEdge(cz - z + half);
        if (!isCorner && IsCellInMap(cx, cz)) Cell(cx, cz).actor_block = static_cast<uint8_t>(flag);
        return true;
    });
}

// Marks the full square, corners included, and skips cells outside the grid.
void MapAstarFind::MarkMapCellStaticStatus(int x, int z, int crowdSize, uint8_t flag) {
    ForEachCellUnder(x, z, crowdSize, [&](int cx, int cz) {
        if (IsCellInMap(cx, cz)) Cell(cx, cz).block = flag;
        return true;
    });
}

void MapAstarFind::MarkRectangleMapCellGateStatus(int x, int z, int width, int height,
                                                  int rotationY, uint8_t flag) {
    if (width < 1 || height < 1) return;
    QuaternionD4 rotation;
    rotation.FromAngleAxis(rotationY, LogicVector3::up);
    const LogicVector3 center = GetCellCenterPos(x, z);
    const auto corner = [&](int toX, int toZ) {
        return center + QuaternionD4Extension::RotateVec(rotation, {toX, 0, toZ});
    };
    // The rectangle is kept as one rotated corner and the two sides that leave it. A point is
    // inside when its projection on each side lies between 0 and that side's full length, with the
    // border included.
    const LogicVector3 origin = corner(-(width / 2), -(height / 2));
    const LogicVector3 sides[] = {corner(width / 2, -(height / 2)) - origin,
                                  corner(-(width / 2), height / 2) - origin};
    const auto isInside = [&](const LogicVector3& pos) {
        return std::ranges::all_of(sides, [&](const LogicVector3& side) {
            const int along = LogicVector3::DotD4(pos - origin, side);
            return along >= 0 && along <= LogicVector3::DotD4(side, side);
        });
    };
    // Limits the search to a square around the centre. With cells of 10000, a rectangle of 40000
    // by 20000 gives a reach of 4, so 81 cells are tested. Half the diagonal is shorter than the
    // longer side, so any rotation fits in.
    const int reach = std::max(width, height) / 10000;
    for (int cx = x - reach; cx <= x + reach; ++cx)
        for (int cz = z - reach; cz <= z + reach; ++cz)
            if (IsCellInMap(cx, cz) && isInside(GetCellCenterPos(cx, cz)))
                Cell(cx, cz).block = flag;
}

bool MapAstarFind::IsInAstarFindRegion(const LogicVector3& start, const LogicVector3& end,
                                       int divisor) const {
    int startX, startZ, endX, endZ;
    if (!GetCellIndexByPos(start, startX, startZ)) {
        LogUtils::LogError("IsInAstarFindRegionstartnotinmap:{0}", start);
        return false;
    }
    if (!GetCellIndexByPos(end, endX, endZ)) {
        LogUtils::LogError("IsInAstarFindRegionendnotinmap:{0}", end);
        return false;
    }
    // Divisor 2 gives a limit of 30: cells 29 apart pass, cells 30 apart do not.
    const int limit = Div(m_RegionCnt, divisor);
    return std::abs(startX - endX) < limit && std::abs(startZ - endZ) < limit;
}

bool MapAstarFind::HasBlockBetween(const LogicVector3& src, const LogicVector3& dst,
                                   CellBlockType cellBlockType) const {
    LogicVector3 end;
    return !IsLineClear(src, dst, cellBlockType, end);
}

// `end` trails one sample behind the test, so after a failure it holds the last sample that
// passed, or `src` if the first one failed. The cell of `src` itself is not tested, so a unit
// standing in a blocked cell can still have a clear line.
bool MapAstarFind::IsLineClear(const LogicVector3& src, const LogicVector3& dst,
                               CellBlockType cellBlockType, LogicVector3& end) const {
    end = src;
    for (Samples samples(src, dst, m_MapBaseInfo->CellSize); samples.Next();
         end = samples.Position()) {
        int x, z;
        // Leaving the grid ends the line whatever `cellBlockType` asks for, even if it lacks the
        // static bit.
        if (!GetCellIndexByPos(samples.Position(), x, z)) return false;
        if (IsBlock(x, z) & static_cast<uint32_t>(cellBlockType)) return false;
    }
    end = dst;
    return true;
}

LogicVector3 MapAstarFind::FindNearestCanReachPos(const LogicVector3& src, const LogicVector3& dst,
                                                  CellBlockType cellBlockType) const {
    const auto isFree = [&](int x, int z) {
        return (IsBlock(x, z) & static_cast<uint32_t>(cellBlockType)) == 0;
    };
    int x, z;
    // A start outside the grid is returned unchanged, just like a free one.
    if (!GetCellIndexByPos(src, x, z) || isFree(x, z)) return src;
    // Samples outside the grid are passed over and the walk goes on, while IsLineClear would stop
    // there. The result is a point on the line, not the centre of a cell.
    for (Samples samples(src, dst, m_MapBaseInfo->CellSize); samples.Next();)
        if (GetCellIndexByPos(samples.Position(), x, z) && isFree(x, z)) return samples.Position();
    return src;
}

bool MapAstarFind::HasBlockBetween(const LogicVector3&, const LogicVector3&, int,
                                   CellBlockType) const {
    return false;
}

int MapAstarFind::GetAroundLayer(const LogicVector3& start, int crowdSize,
                                 const LogicVector3& target, int targetcrowdSize) const {
    int startX, startZ, targetX, targetZ;
    GetCellIndexByPos(start, startX, startZ);
    GetCellIndexByPos(target, targetX, targetZ);
    // Half the target's size, rounded up. For a target of size 3 that is 2, so a unit of size 2
    // that is 10 cells away gets (10 - 2) / 2 = 4. The axis with the larger gap decides, and
    // overlapping units can give a negative layer.
    const int inside = targetcrowdSize / 2 + targetcrowdSize % 2;
    return std::max(Div(std::abs(startX - targetX) - inside, crowdSize),
                    Div(std::abs(startZ - targetZ) - inside, crowdSize));
}

// The result of the cell lookup is dropped here and in the similar functions below, so true does
// not tell that the cell is inside the grid or free.
bool MapAstarFind::FindAroundPosByLayer(const LogicVector3& start, int, const LogicVector3&, int,
                                        int, int& outX, int& outZ, bool) const {
    GetCellIndexByPos(start, outX, outZ);
    return true;
}

bool MapAstarFind::FindAroundPosBetweenLayer(const LogicVector3& start, int, const LogicVector3&,
                                             int, int start_layerIndex, int end_layerIndex,
                                             int& outX, int& outZ) const {
    if (end_layerIndex < start_layerIndex) return false;
    GetCellIndexByPos(start, outX, outZ);
    return true;
}

bool MapAstarFind::FindAroundPosBetweenLayerUnion(const LogicVector3& start, int crowdSize,
                                                  const LogicVector3& target, int targetcrowdSize,
                                                  int start_layerIndex, int end_layerIndex,
                                                  int& outX, int& outZ) const {
    return FindAroundPosBetweenLayer(start, crowdSize, target, targetcrowdSize, start_layerIndex,
                                     end_layerIndex, outX, outZ);
}

bool MapAstarFind::FindUnBlockPosByLayer(const LogicVector3& target, int, int, int& outX, int& outZ,
                                         bool) const {
    GetCellIndexByPos(target, outX, outZ);
    return true;
}

bool MapAstarFind::FindBestUnBlockPosByLayer(const LogicVector3& target, int, const LogicVector3&,
                                             int, int& outX, int& outZ) const {
    GetCellIndexByPos(target, outX, outZ);
    return true;
}

bool MapAstarFind::FindBetweenTargetNearstPos(const LogicVector3&, const LogicVector3&,
                                              const LogicVector3& pos, int, int& outX, int& outZ,
                                              int) const {
    GetCellIndexByPos(pos, outX, outZ);
    return true;
}

bool MapAstarFind::FindNearstPosBetweenTarget(const LogicVector3&, const LogicVector3&,
                                              const LogicVector3& pos, int, int& outX, int& outZ,
                                              TList<LogicVector3>&, int) const {
    GetCellIndexByPos(pos, outX, outZ);
    return true;
}

bool MapAstarFind::FindAroundNearstCanPassPos(const LogicVector3& pos, int, int& outX, int& outZ,
                                              int) const {
    GetCellIndexByPos(pos, outX, outZ);
    return true;
}

// Reports success without touching `pathList`, so the caller finds in it whatever it held before.
bool MapAstarFind::FindAroundNearstCanPassPosPath(const LogicVector3&, int, TList<LogicVector3>&,
                                                  int) const {
    return true;
}

bool MapAstarFind::IsUnion(const LogicVector3&, const LogicVector3&, int) const {
    return true;
}

bool MapAstarFind::Line_rect_Intersection(const LogicVector3&, const LogicVector3&,
                                          const LogicVector3&, int) const {
    return true;
}

bool MapAstarFind::IsArrivedArea(const LogicVector3&, const LogicVector3&, int, int) const {
    return false;
}

// Hands out nodes in order. Single nodes are not given back; ClearAstarPoolNode frees all of them
// at once.
AstarNode* MapAstarFind::GetFreeAstarNode() {
    if (m_AstarPoolFreeIndex >= static_cast<int>(m_AstarNodePool.size())) return nullptr;
    return &m_AstarNodePool[static_cast<size_t>(m_AstarPoolFreeIndex++)];
}

void MapAstarFind::ClearAstarPoolNode() {
    // Clears the whole pool and not just the part below the free index, because
    // GetFindPathAstarNode reaches nodes without moving that index.
    for (AstarNode& node : m_AstarNodePool) node.Clear();
    m_AstarPoolFreeIndex = 0;
}

// Maps a cell straight to its place in the pool, which GetFreeAstarNode also draws from. With the
// window starting at (20, 30), cell (25, 32) gets node 2 * 61 + 5 = 127. The bounds are inclusive
// and must span no more than 61 cells on each axis, or the index leaves the pool. While they are
// all 0, only cell (0, 0) has a node.
AstarNode* MapAstarFind::GetFindPathAstarNode(int x, int z) {
    if (x < m_RegionMinX || x > m_RegionMaxX || z < m_RegionMinZ || z > m_RegionMaxZ)
        return nullptr;
    return &m_AstarNodePool[static_cast<size_t>((z - m_RegionMinZ) * kWindow + x - m_RegionMinX)];
}
