#pragma once

#include <memory>
#include <vector>

#include "battle/Names.h"

/// The map's cells, asked by place: what is blocked, what lies between, where there is room.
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

    /// The cells stay the map's own.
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
    /// Whether the segment meets one of these blocks or leaves the grid.
    virtual bool HasBlockBetween(const LogicVector3& src, const LogicVector3& dst,
                                 CellBlockType cellBlockType) const;
    /// The first free place on the way from a blocked `src` to `dst`; `src` when there is none.
    virtual LogicVector3 FindNearestCanReachPos(const LogicVector3& src, const LogicVector3& dst,
                                                CellBlockType cellBlockType) const;
    /// The same the other way round, and how far one gets.
    bool IsWayFree(const LogicVector3& src, const LogicVector3& dst, CellBlockType cellBlockType,
                   LogicVector3& end) const;
    /// Always false: with a size nothing is tested.
    virtual bool HasBlockBetween(const LogicVector3& src, const LogicVector3& dst, int crowdSize,
                                 CellBlockType cellBlockType) const;

    /// Writes the cell in any case; true when it lies inside the grid.
    bool GetCellIndexByPos(const LogicVector3& pos, int& cellX, int& cellZ) const;
    LogicVector3 GetCellCenterPos(int x, int z) const;
    bool IsCellInMap(int x, int z) const;

    /// Bits of CellBlockType.
    uint32_t IsBlock(int x, int z) const;
    /// Anything at all in a cell that lies inside the grid.
    bool _IsBlock(int x, int z) const;
    /// As m_LegionType sees it: its own gates are open.
    bool IsCellBlock(int x, int z) const;
    /// The bits under a unit that stands there; 0 means that it fits.
    uint32_t GetCellPassFlag(int x, int z, int crowdSize) const;
    bool IsMapCellCross(int x, int z, int crowdSize) const;
    /// The bits under what a unit newly covers when it moves from one cell to another.
    uint32_t IsCanCrossCell(const LogicVector3& oldPos, const LogicVector3& targetPos,
                            int crowdSize) const;
    uint32_t IsCanCrossCell(int oldX, int oldZ, int x, int z, int crowdSize) const;

    void MarkMapCellActorStatus(int x, int z, int crowdSize, CellActorBlockType flag);
    void MarkMapCellStaticStatus(int x, int z, int crowdSize, uint8_t flag);
    /// Every cell whose centre lies in the rectangle, which is turned by `rotationY` (degrees *
    /// 10000). A gate writes its legion type + 1 when it takes its place and 0 when it leaves.
    void MarkRectangleMapCellGateStatus(int x, int z, int width, int height, int rotationY,
                                        uint8_t flag);

    /// Whether both lie less than 60 / `radio` cells apart on both axes.
    bool IsInAstarFindRegion(const LogicVector3& start, const LogicVector3& end, int radio) const;
    /// How many rings of units of size `crowdSize` fit between the two.
    int GetAroundLayer(const LogicVector3& start, int crowdSize, const LogicVector3& target,
                       int targetcrowdSize) const;

    // The following answer without searching: with the cell of the position they are asked about.
    bool FindAroundPosByLayer(const LogicVector3& start, int crowdSize, const LogicVector3& target,
                              int targetcrowdSize, int layerIndex, int& outX, int& outZ,
                              bool bUnion) const;
    /// False, with the cell untouched, when the layers are given the wrong way round.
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
                       int rang) const;

  protected:
    /// Null when all are taken.
    AstarNode* GetFreeAstarNode();
    void ClearAstarPoolNode();
    /// The node of a cell in the window of the search; null outside.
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
    int64_t m_LineH = 0;  ///< what a straight step costs
    int64_t m_DirH = 0;   ///< what a diagonal step costs
    uint8_t m_LegionType = 0;

  private:
    const MapOneCell& Cell(int x, int z) const;
    MapOneCell& Cell(int x, int z);
};
