/*
 * Runs an A* search over grid cells for a unit that may cover several of them. FindPath turns both
 * positions into cells, places the search window around them and lets Search take the best node
 * from the open list until the goal comes up. ProcessNode expands a node through CalcPassNode,
 * which rejects cells, and OpenNode, which records cost and parent. The parents then lead back
 * from the goal to the start, and SmoothPath reduces that chain to points. The node pool, the open
 * list and the window bounds are members shared by these steps, so each search starts by resetting
 * them.
 */
#include "battle/map/MapFindAstar.h"

#include <algorithm>

#include "battle/map/AstarNode.h"
#include "battle/map/GroundTypes.h"
#include "foundation/LogUtils.h"

namespace {

/// Moving units do not block: they get out of the way.
constexpr uint32_t kBlocks = static_cast<uint32_t>(CellBlockType::StaticBlock) |
                             static_cast<uint32_t>(CellBlockType::DyncActorStop_Block);

struct Step {
    int x, z;
};
// Indexed by the value of AstarDir, so the order here has to match that enum.
constexpr Step kSteps[] = {{0, 1}, {0, -1}, {-1, 0}, {1, 0}, {-1, -1}, {1, -1}, {-1, 1}, {1, 1}};

Step Between(const AstarNode& from, const AstarNode& to) {
    return {to.centerX - from.centerX, to.centerZ - from.centerZ};
}

}  // namespace

MapFindAstar::MapFindAstar() : m_OpenList(m_MaxNode) {}

bool MapFindAstar::FindPath(const LogicVector3& start, const LogicVector3& end, int crowdSize,
                            int targetCrowdSize, TList<LogicVector3>& pathList) {
    int startX, startZ;
    Goal goal{0, 0, crowdSize, targetCrowdSize};
    if (!GetCellIndexByPos(start, startX, startZ)) {
        LogUtils::LogError("FindPathstartnotinmap:{0}", start);
        return false;
    }
    if (!GetCellIndexByPos(end, goal.x, goal.z)) {
        LogUtils::LogError("FindPathendnotinmap:{0}", end);
        return false;
    }
    const int distanceX = std::abs(startX - goal.x), distanceZ = std::abs(startZ - goal.z);
    // Start and goal must both fit into the window, so a longer distance on either axis fails
    // without a search.
    if (distanceX > m_RegionCnt || distanceZ > m_RegionCnt) return false;
    // The spare width is split between both sides. With a window of 60, start 10 and goal 20, the
    // distance is 10 and the margin 25, so the window runs from -15 to 45.
    m_RegionMinX = std::min(startX, goal.x) - (m_RegionCnt - distanceX) / 2;
    m_RegionMaxX = m_RegionMinX + m_RegionCnt;
    m_RegionMinZ = std::min(startZ, goal.z) - (m_RegionCnt - distanceZ) / 2;
    m_RegionMaxZ = m_RegionMinZ + m_RegionCnt;

    ClearAstarPoolNode();
    m_OpenList.clear();
    AstarNode* first = GetFindPathAstarNode(startX, startZ);
    *first = {.centerX = startX, .centerZ = startZ, .H = GetH(startX, startZ, goal.x, goal.z)};
    const AstarNode* last = Search(first, goal);
    if (!last) return false;

    // The chain is followed from the goal by parent coordinates and ends at the node whose parent
    // is (-1, -1). It is therefore collected backwards and reversed afterwards.
    m_FindPathNodeList.clear();
    for (; last; last = last->parentX == -1 && last->parentZ == -1
                            ? nullptr
                            : GetFindPathAstarNode(last->parentX, last->parentZ))
        m_FindPathNodeList.push_back(last);
    std::ranges::reverse(m_FindPathNodeList);
    SmoothPath(end, pathList);
    return true;
}

AstarNode* MapFindAstar::Search(AstarNode* start, const Goal& goal) {
    start->status = AstarNodeStatus::OPEN;
    m_OpenList.push(start);
    while (AstarNode* current = m_OpenList.pop()) {
        // The goal is tested when it is taken from the list, not when it is opened, so a cheaper
        // way to it can still replace its parent while it waits.
        if (current->centerX == goal.x && current->centerZ == goal.z) return current;
        ProcessNode(*current, goal);
    }
    return nullptr;
}

/// Opens the neighbours: first the straight ones, then each diagonal between two free ones.
void MapFindAstar::ProcessNode(AstarNode& curNode, const Goal& goal) {
    curNode.status = AstarNodeStatus::CLOSE;
    // Also returns false for a closed neighbour, which then rules out the diagonals beside it just
    // as a blocked one does.
    const auto open = [&](AstarDir dir, int64_t cost) {
        const Step step = kSteps[static_cast<int>(dir)];
        AstarNode* node =
            CalcPassNode(curNode.centerX + step.x, curNode.centerZ + step.z, dir, goal);
        if (node) OpenNode(*node, curNode, curNode.G + cost);
        return node != nullptr;
    };
    const bool up = open(AstarDir::UP, m_LineH);
    const bool down = open(AstarDir::DOWN, m_LineH);
    const bool left = open(AstarDir::LEFT, m_LineH);
    const bool right = open(AstarDir::RIGHT, m_LineH);
    if (down && left) open(AstarDir::LEFTBOTTOM, m_DirH);
    if (down && right) open(AstarDir::RIGHTBOTTOM, m_DirH);
    if (up && left) open(AstarDir::LEFTTOP, m_DirH);
    if (up && right) open(AstarDir::RIGHTTOP, m_DirH);
}

/// Returns the node of a cell that may be entered, or null.
AstarNode* MapFindAstar::CalcPassNode(int newX, int newZ, AstarDir dir, const Goal& goal) {
    AstarNode* node = GetFindPathAstarNode(newX, newZ);
    if (!node || node->status == AstarNodeStatus::CLOSE ||
        !IsFindPathCanPass(newX, newZ, dir, goal))
        return nullptr;
    // First contact in this search: the coordinates and the estimate are filled in once. An open
    // node keeps them, since they depend only on the cell and the goal.
    if (node->status == AstarNodeStatus::NONE) {
        node->centerX = newX;
        node->centerZ = newZ;
        node->H = GetH(newX, newZ, goal.x, goal.z);
        node->G = 0;
    }
    return node;
}

void MapFindAstar::OpenNode(AstarNode& node, const AstarNode& parent, int64_t g) {
    const bool isOpen = node.status == AstarNodeStatus::OPEN;
    // An open node changes only for a strictly cheaper way; on a tie the first parent stays.
    if (isOpen && g >= node.G) return;
    node.status = AstarNodeStatus::OPEN;
    node.G = g;
    node.parentX = parent.centerX;
    node.parentZ = parent.centerZ;
    // A node that is already queued must be moved within the list, not pushed a second time.
    if (isOpen)
        m_OpenList.modify(&node);
    else
        m_OpenList.push(&node);
}

/// Tests the cells that the unit enters first: a side of its square, or a corner.
bool MapFindAstar::IsFindPathCanPass(int x, int z, AstarDir dir, const Goal& goal) const {
    const int half = goal.crowdSize / 2, targetHalf = goal.targetCrowdSize / 2;
    const auto isFree = [&](int cx, int cz) {
        // Cells of the target count as free, or a blocking target could not be reached. A
        // targetCrowdSize of 3 gives targetHalf 1, which exempts 3 by 3 cells; with 1 it is just
        // the goal cell.
        const bool isAtTarget =
            std::abs(cx - goal.x) <= targetHalf && std::abs(cz - goal.z) <= targetHalf;
        return isAtTarget || (IsBlock(cx, cz) & kBlocks) == 0;
    };
    const Step step = kSteps[static_cast<int>(dir)];
    // One cell is enough because ProcessNode has already passed both straight steps. A unit of
    // size 3 going from (0, 0) to (1, 1) had x = 2 and z = 2 tested from -1 to 1 along each side,
    // which leaves only the corner (2, 2).
    if (step.x != 0 && step.z != 0) return isFree(x + step.x * half, z + step.z * half);
    for (int i = 0; i < goal.crowdSize; ++i) {
        const int along = i - half;
        if (!(step.x == 0 ? isFree(x + along, z + step.z * half)
                          : isFree(x + step.x * half, z + along)))
            return false;
    }
    return true;
}

int64_t MapFindAstar::GetH(int s_x, int s_z, int e_x, int e_z) const {
    return (GetCellCenterPos(s_x, s_z) - GetCellCenterPos(e_x, e_z)).magnitudeSq();
}

/// Keeps the cells in which the path turns. The step out of the third cell is compared with the
/// first step, and a turn there also keeps the second cell.
void MapFindAstar::SmoothPath(const LogicVector3& end, TList<LogicVector3>& pathList) const {
    const auto& nodes = m_FindPathNodeList;
    const auto add = [&](const AstarNode& node) {
        pathList.Add(GetCellCenterPos(node.centerX, node.centerZ));
    };
    if (nodes.size() > 2) {
        // For the cells (0,0), (1,0), (2,0), (2,1), (2,2) the first step is (1,0). At i = 2 the
        // next step is (0,1), so (1,0) and (2,0) are added; at i = 3 nothing changes, and the end
        // follows.
        Step direction = Between(*nodes[0], *nodes[1]);
        for (size_t i = 2; i + 1 < nodes.size(); ++i) {
            const Step next = Between(*nodes[i], *nodes[i + 1]);
            if (next.x == direction.x && next.z == direction.z) continue;
            if (i == 2) add(*nodes[1]);
            add(*nodes[i]);
            direction = next;
        }
    }
    // The exact end replaces the centre of the goal cell, and the start cell is not added. For a
    // path of up to three cells this is the only point.
    pathList.Add(end);
}
