#pragma once

#include <memory>
#include <vector>

#include "battle/Names.h"
#include "battle/map/QuadTreeNode.h"

/// Finds units by place. The order of an answer is behaviour: first hits, ties and the way of a
/// chain of lightning follow from it.
class ActorAreaFinder {
  public:
    virtual ~ActorAreaFinder() = default;

    /// Empties the list first. Dead units stay in, as long as they are valid.
    virtual void GetRangeActorsByLegion(TList<BattleActor*>& resObjects, const LogicVector3& center,
                                        int range, bool enableActorRadius, int legionType) = 0;
    /// Adds to the list, and filters what was in it as well. `teamTag` is a TeamLegionType, seen
    /// from the legion of team `myTeamType`.
    virtual void GetRangeActors(TList<BattleActor*>& resObjects, const LogicVector3& center,
                                int range, bool enableActorRadius, int myTeamType, int teamTag) = 0;
};

/// Knows where every unit stands: a tree of 16 x 16 leaves over the map, each with its units in the
/// order in which they came. A unit outside the map is in no leaf, and nobody finds it.
class MapQuadTreeMgr : public ActorAreaFinder {
  public:
    static constexpr int MaxActorRadius = 75000;
    static constexpr int m_MaxTreeLevel = 4;
    static constexpr int m_RowCnt = 1 << m_MaxTreeLevel;  ///< leaves along a side

    void OnInit(Battle* battle, const LogicVector3& center, int width, int height);
    void OnUnInit();
    void OnFixedUpdate() {}
    /// Files a unit anew when it has left its leaf, or has none yet.
    void OnTick(BattleActor* actor);
    /// Must be told of each unit whose radius changes.
    void OnRadiusChange(const BattleActor* actor);

    void GetAllTerminalNode(TList<QuadTreeNode<BattleActor>*>& list);
    void GetRangeActors(TList<BattleActor*>& resObjects, const LogicVector3& center, int range,
                        bool enableActorRadius, int myTeamType, int teamTag) override;
    void GetRangeActorsByLegion(TList<BattleActor*>& resObjects, const LogicVector3& center,
                                int range, bool enableActorRadius, int legionType) override;

    void State(StateVisitor& visit) const;

  private:
    void Gather(TList<BattleActor*>& list, const LogicVector3& center, int range,
                bool enableActorRadius);
    void GetObjectsByGrid(TList<BattleActor*>& list, const LogicVector3& center, int radius,
                          int layer);

    Battle* m_Battle = nullptr;
    std::unique_ptr<QuadTreeNode<BattleActor>> m_RootQuadTreeNode;
    std::vector<QuadTreeNode<BattleActor>*> m_TerminalNode;  ///< the leaves, at x + z * m_RowCnt
    int m_CellX = 0;                                         ///< size of a leaf
    int m_CellZ = 0;
    LogicVector3 m_vLeftBottom;
    int m_LargestRadius = 0;  ///< that any unit has had: only spares work, so no part of the state
};
