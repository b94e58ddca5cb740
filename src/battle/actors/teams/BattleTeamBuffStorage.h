#pragma once

#include <array>
#include <initializer_list>
#include <memory>

#include "battle/Fwd.h"

/// A buff of a whole team, and the units that received it.
struct SingleBattleTeamBuff {
    int m_BuffId = 0;
    int m_CurStack = 0;      ///< stacks of each member
    int m_NeedAddStack = 0;  ///< stacks being added right now
    int m_StartTime = 0;
    int m_BuffTime = 0;  ///< ms
    TList<InstHandle<BattleActor>> m_ExertActorList;
    BattleTeamBuffTargetType m_BattleTeamBuffTargetType{};

    /// `bNewBirth`: all stacks, not just the new ones.
    void AddOneExertActor(BattleActor* actor, bool bNewBirth);
    void RemoveOneExertActor(BattleActor* actor);
    void RemoveAllExertActor();
    void State(StateVisitor& visit) const;
};

/// The damage bonus of heroes and soldiers against buildings for a while after an enemy hero died.
/// Siege units get a separate buff, m_BuffId2.
struct BuildDamageBuff {
    bool m_bActive = false;
    int m_BuffId1 = 0;
    int m_BuffId2 = 0;
    int m_CurStack = 0;
    int m_MaxStack = 0;
    int m_StartTime = 0;
    int m_BuffTime = 0;  ///< ms
    TList<InstHandle<BattleActor>> m_ExertActorList;

    /// Keeps the ids and the limit.
    void Clear();
    /// Replaces the unit's stacks with the current number.
    void AddOneExertActor(BattleActor* actor, bool bNewBirth);
    void RemoveOneExertActor(BattleActor* actor);
    void RemoveAllExertActor();
    int GetBuildingDemageBuff(const BattleActor* actor) const;
    void State(StateVisitor& visit) const;
};

/// The buffs of a whole team. Units get them when they join or revive, and lose them when they
/// leave. The damage bonus against buildings has a stack limit that changes during the battle.
class BattleTeamBuffStorage {
  public:
    struct BuildDmgLimit {
        bool m_Active = false;
        int m_TimeLimit = 0;   ///< ms of the battle until which it applies; -1: the default
        int m_Radio = 0;       ///< share of the granted stacks, in 1/10000
        int m_StackLimit = 0;  ///< 0: no bonus
    };

    BattleTeamBuffStorage();
    ~BattleTeamBuffStorage();

    void OnInit(BattleTeam* team);
    void UnInit();
    void OnUpdate();

    void AddTeamBuff(int buffId, int stack, BattleTeamBuffTargetType type, int delayTime);
    void RemoveTeamBuff(int buffId);
    void ClearTeamBuff() { m_SingleBattleTeamBuff.Clear(); }
    void AddBuildingDamageBuff(int buffId, int stack, BattleTeamBuffTargetType type);
    void AddHeroBuildingDamageBuff(BattleTeamBuffTargetType type);
    void AddDogfaceBuildingDamageBuff(int buffId, int stack, BattleTeamBuffTargetType type) {
        AddBuildingDamageBuff(buffId, stack, type);
    }

    void OnBattleActorEnter(BattleActor* actor) { AddBuffToActor(actor); }
    void OnBattleActorRevival(BattleActor* actor) { AddBuffToActor(actor); }
    void OnBattleActorBeRevival(BattleActor* actor) { AddBuffToActor(actor); }
    void OnBattleActorExit(BattleActor* actor);

    bool IsHaveBattleTeamBuffByBuffID(int buffId) const { return Find(buffId) != nullptr; }
    bool IsBuildingDamageBuff(int buffId) const {
        return buffId == m_BuildingAddDamageBuffId1 || buffId == m_BuildingAddDamageBuffId2;
    }
    BuildDmgLimit GetCurBuildDmgLimit() const;
    const BuildDamageBuff& GetBuildDamageBuff() const { return m_BuildDamageBuff; }
    const auto& GetBattleTeamBuffList() const { return m_SingleBattleTeamBuff; }
    BattleTeamBuffStorageExport* GetBattleTeamBuffStorageExport() const { return m_Export.get(); }

    void State(StateVisitor& visit) const;

  private:
    struct BattleDelayTeamBuff {
        int m_BuffId = 0;
        int m_Stack = 0;
        BattleTeamBuffTargetType m_TeamBuffTargetType{};
        int m_StartTime = 0;
        int m_DelayTime = 0;

        void State(StateVisitor& visit) const;
    };

    SingleBattleTeamBuff* Find(int buffId) const;
    void ReadBuildingDamageSettings();
    void AddBuffToActor(BattleActor* actor);
    template <class TeamBuff>
    void ApplyTo(TeamBuff& buff, std::initializer_list<BattleActorType> types);

    BattleTeam* m_BattleTeam = nullptr;
    TList<std::unique_ptr<SingleBattleTeamBuff>> m_SingleBattleTeamBuff;
    std::shared_ptr<BattleTeamBuffStorageExport> m_Export;
    std::array<BuildDmgLimit, 5> m_BuildDmgLimits{};
    int m_BuildingAddDamageBuffId1 = 0;
    int m_BuildingAddDamageBuffId2 = 0;
    int m_BuildingAddDamageBuffHeroStack = 0;
    BuildDamageBuff m_BuildDamageBuff;
    TList<BattleDelayTeamBuff> m_BattleDelayTeamBuff;
};
