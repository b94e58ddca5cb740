#pragma once

#include <array>
#include <vector>

#include "battle/Fwd.h"

/// A cell of the window.
struct UnionFindNode {
    uint32_t block = 0;      ///< the cell itself is blocked
    uint32_t gridBlock = 0;  ///< a unit that stands here would touch a blocked cell
    int id = 0;              ///< region, 0 for none
    bool bPass = false;      ///< a unit can stand here
};

/// Finds out which cells of a window of the grid a unit of some size can reach from each other. Not
/// used yet: MapAstarFind::IsUnion always returns true.
/// Touching regions are merged in one pass over their pairs. A pair that comes before the one that
/// links it to a group is left out of the group.
class MapUnionFind {
  public:
    void OnInit(MapAstarFind* mapAstarFind);
    void OnUnInit();

    /// The window begins at the cell (LeftX, TopZ). The positions of start and end count as free.
    void BuildUnion(int LeftX, int TopZ, int startX, int startZ, int endX, int endZ, int crowdSize);
    void BuildUnion(int LeftX, int TopZ, int crowdSize);
    /// Takes cells of the window that begins at (startX, startZ). A region of a single cell is in
    /// no group: false even for that cell and itself.
    bool IsUnion(int startX, int startZ, int px1, int pz1, int px2, int pz2) const;

    int GetWidth() const { return m_Width; }
    int GetHeight() const { return m_Height; }
    const std::vector<UnionFindNode>& GetUnionodes() const { return m_Unionodes; }

  private:
    /// Two regions that touch; `key2` is 0 for a region without neighbour.
    struct SameMarkTable {
        int key1 = 0;
        int key2 = 0;
        bool bUnion = false;  ///< already in a group
    };
    /// Regions that are merged into one.
    struct UnionMarkTable {
        std::array<int, 32> keyList{};
        int cnt = 0;
        bool HasSameKey(int key) const;
        void Add(int key);
    };

    UnionFindNode* Node(int x, int z);
    template <class Visit>
    void ForEachNodeUnder(int x, int z, int crowdSize, Visit&& visit);
    void MarkFootprints(int crowdSize);
    void BuildUnionPass(int crowdSize);
    int GetCellCanPassID(int cellX, int cellZ, int crowdSize);
    void AttachSameLabel();
    void AddMark(int key1, int key2);
    void MergeMarks();

    MapAstarFind* m_MapAstarFind = nullptr;
    std::vector<UnionFindNode> m_Unionodes;  ///< cell (x, z) at x + z * m_Width
    int m_Width = 30;
    int m_Height = 20;
    std::array<SameMarkTable, 256> m_SameMarkTabel{};
    int m_MarkTabelCnt = 0;
    std::array<UnionMarkTable, 32> m_UnionMarkTable{};
    int m_UnionMarkTablCnt = 0;
    std::array<int, 9> m_TempkeyList{};  ///< regions under one unit
    int m_TempkeyCnt = 0;
};
