/*
 * Finds the units within a circle on the map. OnInit builds a quadtree and a flat table of its
 * leaves, indexed by column and row; OnTick keeps each unit in the leaf that contains its
 * position. A range query first gathers candidates from the leaves near the circle, through the
 * table or the tree, and then filters them by state, legion and exact distance. Results are only
 * as current as the last OnTick of each unit, and queries before OnInit or after OnUnInit find no
 * units.
 */
#include "battle/map/MapQuadTreeMgr.h"

#include <algorithm>

#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/core/Battle.h"
#include "foundation/LogUtils.h"
#include "tables/battle/BattleTypes.h"

namespace {

/// A leaf and its neighbours in search order: the nearest 9, then the ring around them.
constexpr struct {
    int x, z;
} kNeighbours[] = {{0, 0},  {0, 1},   {0, -1},  {1, 0},   {1, 1},   {1, -1}, {-1, 0},
                   {-1, 1}, {-1, -1}, {2, 0},   {2, 1},   {2, 2},   {2, -1}, {2, -2},
                   {-2, 0}, {-2, 1},  {-2, 2},  {-2, -1}, {-2, -2}, {0, 2},  {0, -2},
                   {1, 2},  {1, -2},  {-1, -2}, {-1, 2}};
// The first 9 entries must stay the 3 by 3 block around the leaf, because small searches stop
// there; all 25 form a 5 by 5 block.
constexpr int kNearest = 9;

/// Tests whether a unit is in a circle, or reaches into it with its own radius.
class Circle {
  public:
    Circle(const LogicVector3& center, int range, bool enableActorRadius)
        : m_Center(center), m_Range(range), m_EnableActorRadius(enableActorRadius) {}
    bool Contains(const BattleActor& actor) const {
        const LogicVector3 pos = actor.GetPosition();
        // Height is ignored, and squares are compared in 64 bits to avoid both overflow and a
        // root. With range 500 and unit radius 100 the limit is 600, so a unit at offset (360,
        // 480) is just inside: 129600 + 230400 = 360000.
        const int64_t x = pos.x - m_Center.x, z = pos.z - m_Center.z;
        const int64_t limit = m_EnableActorRadius ? m_Range + actor.GetRadius() : m_Range;
        return x * x + z * z <= limit * limit;
    }

  private:
    LogicVector3 m_Center;
    int m_Range;
    bool m_EnableActorRadius;
};

}  // namespace

void MapQuadTreeMgr::OnInit(Battle* battle, const LogicVector3& center, int width, int height) {
    m_Battle = battle;
    if (width < 10000 || height < 10000)
        LogUtils::LogError("MapQuadTreeMgrOnInitparamerror,_width:{0},_height:{1}", width, height);
    // Keeps the cell sizes below at 1 or more, since they are used as divisors. A map that is too
    // small is logged but still set up.
    width = std::max(width, m_RowCnt);
    height = std::max(height, m_RowCnt);
    m_RootQuadTreeNode = std::make_unique<QuadTreeNode<BattleActor>>(
        center, width, height, 0, m_MaxTreeLevel, QuadType::ROOT, nullptr);
    m_RootQuadTreeNode->CreateChildNode();
    m_CellX = width / m_RowCnt;
    m_CellZ = height / m_RowCnt;
    m_vLeftBottom = {center.x - width / 2, 0, center.z - height / 2};

    TList<QuadTreeNode<BattleActor>*> leaves;
    GetAllTerminalNode(leaves);
    m_TerminalNode.assign(static_cast<size_t>(leaves.Count()), nullptr);
    for (QuadTreeNode<BattleActor>* leaf : leaves) {
        // The tree lists its leaves in its own order, so each is placed by its centre. With cells
        // of 800, a centre 2000 from the left edge gives column 2.
        const int x = (leaf->m_Center.x - m_vLeftBottom.x) / m_CellX;
        const int z = (leaf->m_Center.z - m_vLeftBottom.z) / m_CellZ;
        m_TerminalNode[static_cast<size_t>(x + z * m_RowCnt)] = leaf;
    }
}

void MapQuadTreeMgr::OnUnInit() {
    // The table holds plain pointers to nodes that the tree owns, so it is emptied before the tree
    // goes.
    m_TerminalNode = {};
    m_RootQuadTreeNode.reset();
    m_Battle = nullptr;
}

void MapQuadTreeMgr::OnTick(BattleActor* actor) {
    if (!actor || !m_RootQuadTreeNode) return;
    const LogicVector3 pos = actor->GetPosition();
    const QuadTreeNode<BattleActor>* leaf = actor->GetInMapQuadTreeNode();
    // A unit that stays within its leaf needs no update; one without a leaf is inserted below.
    if (leaf && leaf->IsPostionInRegion(pos)) return;
    // Not reached while a unit stays in its leaf, so a radius that grows there must be reported by
    // calling OnRadiusChange directly.
    OnRadiusChange(actor);
    // Has to come before the insertion, or the unit could be listed in two leaves.
    actor->CleanMapTreeNode();
    actor->SetInMapQuadTreeNode(m_RootQuadTreeNode->InsertObject(actor, pos));
}

void MapQuadTreeMgr::OnRadiusChange(const BattleActor* actor) {
    // Only grows. A value that is too large costs a few extra leaves, while one that is too small
    // would miss units.
    m_LargestRadius = std::max(m_LargestRadius, actor->GetRadius());
}

void MapQuadTreeMgr::GetAllTerminalNode(TList<QuadTreeNode<BattleActor>*>& list) {
    m_RootQuadTreeNode->GetAllTerminalNode(list);
}

void MapQuadTreeMgr::GetRangeActors(TList<BattleActor*>& resObjects, const LogicVector3& center,
                                    int range, bool enableActorRadius, int myTeamType,
                                    int teamTag) {
    if (!m_RootQuadTreeNode) return;
    // The list is not emptied first, and the filter below covers all of it: units already in it
    // stay only if they pass too.
    GatherActors(resObjects, center, range, enableActorRadius);

    const BattleTeam* team = m_Battle->GetTeam(static_cast<BattleTeamType>(myTeamType));
    // Without a team the viewer counts as neutral, so neutral units are its friends. A teamTag
    // other than friend or enemy keeps both sides.
    const LegionType myLegion = team ? team->GetLegionType() : LegionType::LEGION_NEUTRAL;
    const Circle circle(center, range, enableActorRadius);
    resObjects.Retain([&](const BattleActor* actor) {
        if (!actor->IsALive()) return false;
        const bool isFriend = actor->GetLegionType() == myLegion;
        if (teamTag == static_cast<int>(TeamLegionType::LEGION_FRIEND) && !isFriend) return false;
        if (teamTag == static_cast<int>(TeamLegionType::LEGION_ENEMY) && isFriend) return false;
        return circle.Contains(*actor);
    });
}

void MapQuadTreeMgr::GetRangeActorsByLegion(TList<BattleActor*>& resObjects,
                                            const LogicVector3& center, int range,
                                            bool enableActorRadius, int legionType) {
    // Comes before the check of the tree, so that the caller gets an empty list rather than old
    // results.
    resObjects.Clear();
    if (!m_RootQuadTreeNode) return;
    GatherActors(resObjects, center, range, enableActorRadius);
    const Circle circle(center, range, enableActorRadius);
    resObjects.Retain([&](const BattleActor* actor) {
        // Requires IsVaild, where GetRangeActors requires IsALive.
        return actor->IsVaild() && actor->GetLegionType() == static_cast<LegionType>(legionType) &&
               circle.Contains(*actor);
    });
}

/// Adds all units in the leaves that a circle may touch. Small circles use the table of leaves,
/// large ones the tree. The order is that of a search for the largest possible unit radius, but
/// leaves beyond the largest actual radius are skipped.
void MapQuadTreeMgr::GatherActors(TList<BattleActor*>& list, const LogicVector3& center, int range,
                                  bool enableActorRadius) {
    // Suppose cells of 800, range 700, MaxActorRadius 500 and a largest actual radius of 200. Then
    // radius is 1200, which is within two cells, so the table is used with layer 1199 / 800 = 1,
    // while reach is only 900.
    const int maxRadius = enableActorRadius ? MaxActorRadius : 0;
    const int radius = range + maxRadius, reach = range + std::min(m_LargestRadius, maxRadius);
    if (radius > 2 * m_CellX || radius > 2 * m_CellZ)
        m_RootQuadTreeNode->GetObjectsAt(center, reach, list);
    else
        GetObjectsByGrid(list, center, reach,
                         std::max((radius - 1) / m_CellX, (radius - 1) / m_CellZ));
}

void MapQuadTreeMgr::GetObjectsByGrid(TList<BattleActor*>& list, const LogicVector3& center,
                                      int radius, int layer) {
    const int middleX = std::abs((center.x - m_vLeftBottom.x) / m_CellX);
    const int middleZ = std::abs((center.z - m_vLeftBottom.z) / m_CellZ);
    // A centre beyond the far edges yields no units here.
    if (middleX >= m_RowCnt || middleZ >= m_RowCnt) return;
    // Layer 0 means the radius is at most one cell, so the nearest 9 leaves cover the circle: with
    // cells of 800, radius 800 gives 799 / 800 = 0 and 801 gives 1.
    const int searched = layer >= 1 ? static_cast<int>(std::size(kNeighbours)) : kNearest;
    for (int i = 0; i < searched; ++i) {
        const int x = middleX + kNeighbours[i].x, z = middleZ + kNeighbours[i].z;
        // Without this, x = -1 would wrap to the last leaf of the previous row.
        if (x < 0 || z < 0 || x >= m_RowCnt || z >= m_RowCnt) continue;
        const auto& leaf = *m_TerminalNode[static_cast<size_t>(x + z * m_RowCnt)];
        // Tests the square around the circle, whose sides are twice the radius. Leaves are added
        // whole; the callers filter by exact distance.
        if (leaf.IsRectInRegion(center, 2 * radius, 2 * radius)) leaf.GetNodeAllObjects(list);
    }
}

void MapQuadTreeMgr::State(StateVisitor& visit) const {
    for (size_t i = 0; i < m_TerminalNode.size(); ++i) {
        // Empty leaves are left out, so the index is reported to tell which leaf the objects
        // belong to.
        if (m_TerminalNode[i]->m_Objects.Count() == 0) continue;
        visit("leaf", i);
        visit("m_Objects", m_TerminalNode[i]->m_Objects);
    }
}
