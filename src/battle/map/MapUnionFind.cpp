/*
 * Labels the cells of a window of the grid with regions that a unit of a given size can stand in,
 * then joins touching regions into groups. BuildUnion copies the blocked cells from MapAstarFind,
 * MarkFootprints finds where the unit fits, BuildUnionPass hands out labels and records which ones
 * meet, and MergeMarks turns these pairs into groups. IsUnion only looks up the result of the
 * latest build, so it needs the same window origin. OnInit must come before all of this.
 */
#include "battle/map/MapUnionFind.h"

#include <algorithm>
#include <limits>

#include "battle/map/MapAstarFind.h"

void MapUnionFind::OnInit(MapAstarFind* mapAstarFind) {
    m_MapAstarFind = mapAstarFind;
    m_Width = m_Height = MapAstarFind::m_RegionCnt;
    m_Unionodes.assign(static_cast<size_t>(m_Width * m_Height), {});
}

void MapUnionFind::OnUnInit() {
    // Width and height keep their values, so Node would index an empty list: no build or query may
    // follow before the next OnInit.
    m_Unionodes = {};
    m_MapAstarFind = nullptr;
}

UnionFindNode* MapUnionFind::Node(int x, int z) {
    if (x < 0 || z < 0 || x >= m_Width || z >= m_Height) return nullptr;
    return &m_Unionodes[static_cast<size_t>(x + z * m_Width)];
}

/// Calls `visit` for each cell of the window under a unit.
template <class Visit>
void MapUnionFind::ForEachNodeUnder(int x, int z, int crowdSize, Visit&& visit) {
    // A size of 3 at x = 5 covers 4 to 6, a size of 2 covers 4 and 5. Cells beyond the window are
    // skipped, so they do not count as blocked.
    const int half = crowdSize / 2;
    for (int i = 0; i < crowdSize; ++i)
        for (int j = 0; j < crowdSize; ++j)
            if (UnionFindNode* node = Node(x - half + i, z - half + j)) visit(*node);
}

void MapUnionFind::BuildUnion(int LeftX, int TopZ, int startX, int startZ, int endX, int endZ,
                              int crowdSize) {
    for (int z = 0; z < m_Height; ++z)
        for (int x = 0; x < m_Width; ++x) {
            const bool isInMap = m_MapAstarFind->IsCellInMap(LeftX + x, TopZ + z);
            *Node(x, z) = {.block = !isInMap || m_MapAstarFind->_IsBlock(LeftX + x, TopZ + z)};
        }
    const auto free = [](UnionFindNode& node) { node.block = 0; };
    // Must come before MarkFootprints, which derives gridBlock from block.
    ForEachNodeUnder(startX - LeftX, startZ - TopZ, crowdSize, free);
    ForEachNodeUnder(endX - LeftX, endZ - TopZ, crowdSize, free);
    MarkFootprints(crowdSize);
    BuildUnionPass(crowdSize);
}

void MapUnionFind::BuildUnion(int LeftX, int TopZ, int crowdSize) {
    for (int z = 0; z < m_Height; ++z)
        for (int x = 0; x < m_Width; ++x)
            *Node(x, z) = {.block = m_MapAstarFind->IsBlock(LeftX + x, TopZ + z)};
    MarkFootprints(crowdSize);
    BuildUnionPass(crowdSize);
}

void MapUnionFind::MarkFootprints(int crowdSize) {
    for (int z = 0; z < m_Height; ++z)
        for (int x = 0; x < m_Width; ++x) {
            uint32_t touches = 0;
            ForEachNodeUnder(x, z, crowdSize,
                             [&](const UnionFindNode& node) { touches |= node.block != 0; });
            Node(x, z)->gridBlock = touches;
        }
}

void MapUnionFind::BuildUnionPass(int crowdSize) {
    // Resetting the counts empties both tables; old entries behind them are not read.
    m_MarkTabelCnt = m_UnionMarkTablCnt = 0;
    int label = 0;
    for (int z = 0; z < m_Height; ++z)
        for (int x = 0; x < m_Width; ++x) {
            UnionFindNode& node = *Node(x, z);
            if (node.block) continue;
            if (node.gridBlock) {
                // A free cell where the unit does not fit gets a label of its own. As bPass stays
                // false, no neighbour picks the label up and it joins no group.
                node.id = ++label;
                continue;
            }
            const int region = GetCellCanPassID(x, z, crowdSize);
            // With no region nearby, the search returns the largest int, which exceeds `label` and
            // so starts a new region.
            node.id = region > label ? ++label : region;
            // Set after the search because the cell lies in its own window: its id, still 0, would
            // otherwise be the lowest.
            node.bPass = true;
            AttachSameLabel();
        }
    MergeMarks();
}

/// Returns the lowest region under a unit, and stores all of them in m_TempkeyList.
int MapUnionFind::GetCellCanPassID(int cellX, int cellZ, int crowdSize) {
    m_TempkeyCnt = 0;
    int lowest = std::numeric_limits<int>::max();
    ForEachNodeUnder(cellX, cellZ, crowdSize, [&](const UnionFindNode& node) {
        if (!node.bPass) return;
        lowest = std::min(lowest, node.id);
        const auto end = m_TempkeyList.begin() + m_TempkeyCnt;
        const bool isListed = std::find(m_TempkeyList.begin(), end, node.id) != end;
        // Regions beyond the ninth are not stored, though they still count for the lowest.
        if (!isListed && end != m_TempkeyList.end())
            m_TempkeyList[static_cast<size_t>(m_TempkeyCnt++)] = node.id;
    });
    return lowest;
}

void MapUnionFind::AttachSameLabel() {
    const auto isListed = [&](auto&& isSame) {
        return std::any_of(m_SameMarkTabel.begin(), m_SameMarkTabel.begin() + m_MarkTabelCnt,
                           isSame);
    };
    // A lone region is noted with 0 as its partner, unless a mark already names it, so that it
    // gets a group too.
    if (m_TempkeyCnt == 1) {
        const int key = m_TempkeyList[0];
        if (!isListed([&](const SameMarkTable& m) { return m.key1 == key || m.key2 == key; }))
            AddMark(key, 0);
    }
    // Neighbours in the list are enough to link all of it: 1, 4, 2 gives the pairs (1, 4) and (4,
    // 2).
    for (int i = 1; i < m_TempkeyCnt; ++i) {
        const int a = m_TempkeyList[static_cast<size_t>(i - 1)];
        const int b = m_TempkeyList[static_cast<size_t>(i)];
        const auto isSame = [&](const SameMarkTable& m) {
            return (m.key1 == a && m.key2 == b) || (m.key1 == b && m.key2 == a);
        };
        if (!isListed(isSame)) AddMark(a, b);
    }
}

void MapUnionFind::AddMark(int key1, int key2) {
    // Once the table is full, further pairs are dropped without notice.
    if (m_MarkTabelCnt < static_cast<int>(m_SameMarkTabel.size()))
        m_SameMarkTabel[static_cast<size_t>(m_MarkTabelCnt++)] = {key1, key2};
}

void MapUnionFind::MergeMarks() {
    const auto end = m_SameMarkTabel.begin() + m_MarkTabelCnt;
    // A lone mark is redundant when a later pair names its region. Looking ahead is enough, since
    // it was added only when no earlier mark had that region.
    for (auto mark = m_SameMarkTabel.begin(); mark != end; ++mark) {
        if (mark->key1 != 0 && mark->key2 != 0) continue;
        mark->bUnion = std::any_of(mark + 1, end, [&](const SameMarkTable& later) {
            return later.key1 == mark->key1 || later.key2 == mark->key1;
        });
    }
    for (auto mark = m_SameMarkTabel.begin(); mark != end; ++mark) {
        if (mark->bUnion) continue;
        // With all groups in use, the remaining marks stay ungrouped, and IsUnion is false for
        // regions found only there.
        if (m_UnionMarkTablCnt == static_cast<int>(m_UnionMarkTable.size())) return;
        UnionMarkTable& group = m_UnionMarkTable[static_cast<size_t>(m_UnionMarkTablCnt++)];
        group.cnt = 0;
        group.Add(mark->key1);
        if (mark->key2 == 0) continue;
        group.Add(mark->key2);
        // The marks (1, 2), (2, 5), (3, 4) give the groups {1, 2, 5} and {3, 4}.
        for (auto later = mark + 1; later != end; ++later) {
            if (later->bUnion) continue;
            if (!group.HasSameKey(later->key1) && !group.HasSameKey(later->key2)) continue;
            group.Add(later->key1);
            group.Add(later->key2);
            later->bUnion = true;
        }
    }
}

bool MapUnionFind::UnionMarkTable::HasSameKey(int key) const {
    return std::find(keyList.begin(), keyList.begin() + cnt, key) != keyList.begin() + cnt;
}

void MapUnionFind::UnionMarkTable::Add(int key) {
    if (cnt < static_cast<int>(keyList.size()) && !HasSameKey(key))
        keyList[static_cast<size_t>(cnt++)] = key;
}

bool MapUnionFind::IsUnion(int startX, int startZ, int px1, int pz1, int px2, int pz2) const {
    const auto region = [&](int x, int z) {
        const UnionFindNode* node = const_cast<MapUnionFind*>(this)->Node(x - startX, z - startZ);
        // No group contains -1 or 0, so a cell that is blocked or outside the window is never
        // joined to another.
        return node ? node->id : -1;
    };
    const int id1 = region(px1, pz1), id2 = region(px2, pz2);
    return std::any_of(m_UnionMarkTable.begin(), m_UnionMarkTable.begin() + m_UnionMarkTablCnt,
                       [&](const UnionMarkTable& group) {
                           return group.HasSameKey(id1) && group.HasSameKey(id2);
                       });
}
