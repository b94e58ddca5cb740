#pragma once

#include <array>
#include <memory>
#include <utility>
#include <vector>

#include "battle/Names.h"

class DecNode;

/// Makes the units of a battle, finds them by id and keeps their memory: the one freed last is the
/// next one of its kind. It owns all of them until the battle is torn down, and the pool of
/// behaviour trees.
class ActorMgr {
  public:
    ActorMgr();
    ~ActorMgr();

    /// Names the living units; their teams tell of them.
    void State(StateVisitor& visit) const;

    void OnInit(Battle* battle);
    void UnInit();

    /// A new object of that kind; none for kinds without a class.
    std::unique_ptr<BattleActor> CreateActorObj(BattleActorType type);
    /// None, and one line in the log, when the kind has no class or the id lives already.
    BattleActor* CreateActor(BattleActorType type, BattleTeam* battleTeam,
                             const ResActorCommonData& resActorCommonData, int iObjectID, int level,
                             const LogicVector3& pos, const LogicVector3& dir,
                             BattleActor* callerActor);
    void DeleteActor(BattleActor* actor);
    /// The living unit with that id, or none.
    BattleActor* GetInst(int id) const;

    /// The root of a behaviour tree, from the pool or made from its file; none when there is none.
    BevNode* CreateBevNode(int bevId);
    void DeleteBevNode(int bevId, BevNode* node);
    /// A decision tree made from its file.
    std::unique_ptr<DecNode> CreateDecNode(int bevId);

  private:
    /// Where the unit with that id stands, or would.
    size_t PlaceOf(int id) const;

    struct BevNodePoolDesc {
        int key = 0;
        BevNode* node = nullptr;
        bool operator==(const BevNodePoolDesc&) const = default;
    };

    static constexpr int kKinds = 28;

    Battle* m_Battle = nullptr;
    /// The living by their ids, ascending. It keeps its memory: a wave needs none of its own.
    std::vector<std::pair<int, BattleActor*>> m_ActorList;
    std::array<TList<BattleActor*>, kKinds> m_ActorPool;
    TList<BevNodePoolDesc> m_BevNodePool;
    std::vector<std::unique_ptr<BattleActor>> m_Made;
    std::vector<std::unique_ptr<BevNode>> m_MadeNodes;
};
