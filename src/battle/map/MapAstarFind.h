#pragma once

#include <memory>
#include <vector>

#include "battle/Fwd.h"

/// Queries on the map's cells: what is blocked, what is in between, where there is room.
///
/// Cells are columns (x) and rows (z). A position less than one cell left of or below the grid
/// still counts as column or row 0; any other cell outside is a static block. A unit of crowd size
/// c covers the c * c cells around its own; an even size reaches one cell further to the low side.
class MapAstarFind {
  public:
    static constexpr int m_MaxNode = 4096;
    static constexpr int m_RegionCnt = 60;  ///< cells along a side of a path search

    MapAstarFind();
    virtual ~MapAstarFind();

    /// Keeps a pointer to the map's cells.
    virtual void OnInit(MapBaseInfo* baseInfo);
    virtual void OnUnInit();

    virtual bool FindPosPath(const LogicVector3& start, const LogicVector3& end, int crowdSize,
                             int targetCrowdSize, TList<LogicVector3>& pathList,
                             uint8_t legionType);
    virtual bool FindOptimalPosPath(const LogicVector3& start, const LogicVector3& end,
                                    int crowdSize, int targetCrowdSize,
                                    TList<LogicVector3>& pathList, uint8_t legionType,
                                    int maxTimeComplexity);
    virtual bool FindTargetPath(const LogicVector3& start, const LogicVector3& end, int crowdSize,
                                int targetCrowdSize, int minLayer, int maxLayer,
                                TList<LogicVector3>& pathList, uint8_t legionType);
    virtual bool FindTargetOptimalPath(const LogicVector3& start, const LogicVector3& end,
                                       int crowdSize, int targetCrowdSize, int minLayer,
                                       int maxLayer, TList<LogicVector3>& pathList,
                                       uint8_t legionType, int maxTimeComplexity);
    /// True when the segment crosses such a block or leaves the grid.
    virtual bool HasBlockBetween(const LogicVector3& src, const LogicVector3& dst,
                                 CellBlockType cellBlockType) const;
    /// Returns the first free position on the way from a blocked `src` to `dst`; `src` for none.
    virtual LogicVector3 FindNearestCanReachPos(const LogicVector3& src, const LogicVector3& dst,
                                                CellBlockType cellBlockType) const;
    /// `end` is the last free position on the line.
    bool IsLineClear(const LogicVector3& src, const LogicVector3& dst, CellBlockType cellBlockType,
                     LogicVector3& end) const;
    /// Always false: blocks are not tested for units with a size.
    virtual bool HasBlockBetween(const LogicVector3& src, const LogicVector3& dst, int crowdSize,
                                 CellBlockType cellBlockType) const;

    /// Always sets the cell; true when it is inside the grid.
    bool GetCellIndexByPos(const LogicVector3& pos, int& cellX, int& cellZ) const;
    LogicVector3 GetCellCenterPos(int x, int z) const;
    bool IsCellInMap(int x, int z) const;

    /// Bits of CellBlockType.
    uint32_t IsBlock(int x, int z) const;
    /// True for any block in a cell inside the grid.
    bool _IsBlock(int x, int z) const;
    /// True for a static block or a standing unit.
    bool IsCellBlock(int x, int z) const;
    /// Returns the bits under a unit at this cell; 0 means that it fits.
    uint32_t GetCellPassFlag(int x, int z, int crowdSize) const;
    bool IsMapCellCross(int x, int z, int crowdSize) const;
    /// Returns the bits under the cells that a unit newly covers when it moves.
    uint32_t IsCanCrossCell(const LogicVector3& oldPos, const LogicVector3& targetPos,
                            int crowdSize) const;
    uint32_t IsCanCrossCell(int oldX, int oldZ, int x, int z, int crowdSize) const;

    void MarkMapCellActorStatus(int x, int z, int crowdSize, CellActorBlockType flag);
    void MarkMapCellStaticStatus(int x, int z, int crowdSize, uint8_t flag);
    /// Marks every cell whose centre is in the rectangle, rotated by `rotationY` (degrees * 10000).
    /// A gate writes its legion type + 1 when it is placed, and 0 when it is removed.
    void MarkRectangleMapCellGateStatus(int x, int z, int width, int height, int rotationY,
                                        uint8_t flag);

    /// True when both are less than 60 / `divisor` cells apart on both axes.
    bool IsInAstarFindRegion(const LogicVector3& start, const LogicVector3& end, int divisor) const;
    /// Returns how many rings of units of size `crowdSize` fit between the two.
    int GetAroundLayer(const LogicVector3& start, int crowdSize, const LogicVector3& target,
                       int targetcrowdSize) const;

    // The functions below do not search. Those with `outX` and `outZ` return the cell of the given
    // position; the others always return the same value.
    bool FindAroundPosByLayer(const LogicVector3& start, int crowdSize, const LogicVector3& target,
                              int targetcrowdSize, int layerIndex, int& outX, int& outZ,
                              bool bUnion) const;
    /// False, with the cell unchanged, when the layers are in the wrong order.
    bool FindAroundPosBetweenLayer(const LogicVector3& start, int crowdSize,
                                   const LogicVector3& target, int targetcrowdSize,
                                   int start_layerIndex, int end_layerIndex, int& outX,
                                   int& outZ) const;
    bool FindAroundPosBetweenLayerUnion(const LogicVector3& start, int crowdSize,
                                        const LogicVector3& target, int targetcrowdSize,
                                        int start_layerIndex, int end_layerIndex, int& outX,
                                        int& outZ) const;
    bool FindUnBlockPosByLayer(const LogicVector3& target, int crowdSize, int layerIndex, int& outX,
                               int& outZ, bool ignoreTarget) const;
    bool FindBestUnBlockPosByLayer(const LogicVector3& target, int crowdSize,
                                   const LogicVector3& dir, int layerIndex, int& outX,
                                   int& outZ) const;
    bool FindBetweenTargetNearstPos(const LogicVector3& line_start, const LogicVector3& line_end,
                                    const LogicVector3& pos, int crowdSize, int& outX, int& outZ,
                                    int range) const;
    bool FindNearstPosBetweenTarget(const LogicVector3& line_start, const LogicVector3& line_end,
                                    const LogicVector3& pos, int crowdSize, int& outX, int& outZ,
                                    TList<LogicVector3>& astarPathList, int range) const;
    bool FindAroundNearstCanPassPos(const LogicVector3& pos, int crowdSize, int& outX, int& outZ,
                                    int range) const;
    bool FindAroundNearstCanPassPosPath(const LogicVector3& startPos, int crowdSize,
                                        TList<LogicVector3>& pathList, int range) const;
    bool IsUnion(const LogicVector3& start, const LogicVector3& end, int crowdSize) const;
    bool Line_rect_Intersection(const LogicVector3& start_p, const LogicVector3& end_p,
                                const LogicVector3& rect_center, int size) const;
    bool IsArrivedArea(const LogicVector3& curPos, const LogicVector3& targetPos, int crowdSize,
                       int range) const;

  protected:
    /// Null when all nodes are in use.
    AstarNode* GetFreeAstarNode();
    void ClearAstarPoolNode();
    /// Returns the node of a cell in the search window; null outside.
    AstarNode* GetFindPathAstarNode(int x, int z);

    MapBaseInfo* m_MapBaseInfo = nullptr;
    LogicVector3 m_MapLeftBm;
    std::unique_ptr<MapUnionFind> m_MapUnionFind;
    std::vector<AstarNode> m_AstarNodePool;
    int m_AstarPoolFreeIndex = 0;
    int m_RegionMinX = 0;
    int m_RegionMaxX = 0;
    int m_RegionMinZ = 0;
    int m_RegionMaxZ = 0;
    int64_t m_LineH = 0;  ///< cost of a straight step
    int64_t m_DirH = 0;   ///< cost of a diagonal step
    uint8_t m_LegionType = 0;

  private:
    const MapOneCell& Cell(int x, int z) const;
    MapOneCell& Cell(int x, int z);
};
