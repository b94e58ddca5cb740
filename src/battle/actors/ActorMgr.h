#pragma once

#include <array>
#include <memory>
#include <utility>
#include <vector>

#include "battle/Fwd.h"

class DecNode;

/// Creates the units of a battle, finds them by id, and pools them by kind: the unit freed last is
/// reused first. Owns all units until the battle is torn down, and the pool of behaviour trees.
class ActorMgr {
  public:
    ActorMgr();
    ~ActorMgr();

    /// Reports only the ids of the units. Their teams report the rest.
    void State(StateVisitor& visit) const;

    void OnInit(Battle* battle);
    void UnInit();

    /// Null for kinds without a class.
    std::unique_ptr<BattleActor> CreateActorObj(BattleActorType type);
    /// Returns null and logs an error when the kind has no class or the id is already in use.
    BattleActor* CreateActor(BattleActorType type, BattleTeam* battleTeam,
                             const ResActorCommonData& resActorCommonData, int iObjectID, int level,
                             const LogicVector3& pos, const LogicVector3& dir,
                             BattleActor* callerActor);
    void DeleteActor(BattleActor* actor);
    /// Null when no unit has this id. Dead units keep theirs until DeleteActor().
    BattleActor* GetInst(int id) const;

    /// The root of a behaviour tree, from the pool or its file; null when it cannot be loaded.
    BevNode* CreateBevNode(int bevId);
    void DeleteBevNode(int bevId, BevNode* node);
    /// Null when the tree cannot be loaded.
    std::unique_ptr<DecNode> CreateDecNode(int bevId);

  private:
    /// The index of this id in m_ActorList, or where to insert it.
    size_t IndexOf(int id) const;

    struct BevNodePoolDesc {
        int key = 0;
        BevNode* node = nullptr;
        bool operator==(const BevNodePoolDesc&) const = default;
    };

    static constexpr int kKinds = 28;

    Battle* m_Battle = nullptr;
    /// All units of the battle, sorted by id, including dead ones that are not deleted yet. The
    /// vector keeps its memory, so that a wave needs no allocation.
    std::vector<std::pair<int, BattleActor*>> m_ActorList;
    std::array<TList<BattleActor*>, kKinds> m_ActorPool;
    TList<BevNodePoolDesc> m_BevNodePool;
    std::vector<std::unique_ptr<BattleActor>> m_OwnedActors;
    std::vector<std::unique_ptr<BevNode>> m_OwnedNodes;
};
