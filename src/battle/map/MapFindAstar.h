#pragma once

#include <vector>

#include "battle/map/MapAstarFind.h"
#include "battle/map/PriorityQueue.h"

/// Searches paths over the cells, within a window of 60 cells around start and end. Not used in
/// battles, where units walk straight.
class MapFindAstar : public MapAstarFind {
  public:
    MapFindAstar();

    /// Adds the corners of the path and its end; nothing when there is no path.
    bool FindPath(const LogicVector3& start, const LogicVector3& end, int crowdSize,
                  int targetCrowdSize, TList<LogicVector3>& pathList);

  private:
    /// What stays the same during a search.
    struct Goal {
        int x;
        int z;
        int crowdSize;        ///< of the moving unit
        int targetCrowdSize;  ///< cells around the goal that never block
    };

    AstarNode* Search(AstarNode* start, const Goal& goal);
    void ProcessNode(AstarNode& curNode, const Goal& goal);
    AstarNode* CalcPassNode(int newX, int newZ, AstarDir dir, const Goal& goal);
    void OpenNode(AstarNode& node, const AstarNode& parent, int64_t g);
    bool IsFindPathCanPass(int x, int z, AstarDir dir, const Goal& goal) const;
    int64_t GetH(int s_x, int s_z, int e_x, int e_z) const;
    void SmoothPath(const LogicVector3& end, TList<LogicVector3>& pathList) const;

    PriorityQueue<AstarNode> m_OpenList;
    std::vector<const AstarNode*> m_FindPathNodeList;  ///< from the start to the goal
};
