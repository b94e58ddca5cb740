#pragma once

#include <memory>
#include <vector>

#include "battle/Fwd.h"
#include "battle/map/QuadTreeNode.h"

/// Finds units by position. The order of the results matters: first hits, ties and the path of
/// chain lightning depend on it.
class ActorAreaFinder {
  public:
    virtual ~ActorAreaFinder() = default;

    /// Clears the list first. Includes dead units as long as they are valid.
    virtual void GetRangeActorsByLegion(TList<BattleActor*>& resObjects, const LogicVector3& center,
                                        int range, bool enableActorRadius, int legionType) = 0;
    /// Adds to the list, and also filters what was in it. `teamTag` is a TeamLegionType, relative
    /// to the legion of team `myTeamType`.
    virtual void GetRangeActors(TList<BattleActor*>& resObjects, const LogicVector3& center,
                                int range, bool enableActorRadius, int myTeamType, int teamTag) = 0;
};

/// The index of unit positions: a tree of 16 x 16 leaves over the map, each with its units in order
/// of arrival. Units outside the map are in no leaf, and are not found.
class MapQuadTreeMgr : public ActorAreaFinder {
  public:
    static constexpr int MaxActorRadius = 75000;
    static constexpr int m_MaxTreeLevel = 4;
    static constexpr int m_RowCnt = 1 << m_MaxTreeLevel;  ///< leaves along a side

    void OnInit(Battle* battle, const LogicVector3& center, int width, int height);
    void OnUnInit();
    void OnFixedUpdate() {}
    /// Moves a unit to another leaf when it has left its own, or has none yet.
    void OnTick(BattleActor* actor);
    /// Call it for each unit whose radius changes.
    void OnRadiusChange(const BattleActor* actor);

    void GetAllTerminalNode(TList<QuadTreeNode<BattleActor>*>& list);
    void GetRangeActors(TList<BattleActor*>& resObjects, const LogicVector3& center, int range,
                        bool enableActorRadius, int myTeamType, int teamTag) override;
    void GetRangeActorsByLegion(TList<BattleActor*>& resObjects, const LogicVector3& center,
                                int range, bool enableActorRadius, int legionType) override;

    void State(StateVisitor& visit) const;

  private:
    void GatherActors(TList<BattleActor*>& list, const LogicVector3& center, int range,
                      bool enableActorRadius);
    void GetObjectsByGrid(TList<BattleActor*>& list, const LogicVector3& center, int radius,
                          int layer);

    Battle* m_Battle = nullptr;
    std::unique_ptr<QuadTreeNode<BattleActor>> m_RootQuadTreeNode;
    std::vector<QuadTreeNode<BattleActor>*> m_TerminalNode;  ///< the leaves, at x + z * m_RowCnt
    int m_CellX = 0;                                         ///< size of a leaf
    int m_CellZ = 0;
    LogicVector3 m_vLeftBottom;
    int m_LargestRadius = 0;  ///< of any unit so far; not state, as it only speeds up searches
};
