#pragma once

#include <array>

#include "battle/Fwd.h"
#include "battle/ai/AITypes.h"

/// Targets that a unit ignores for a while.
class ActorAIVisionCulled {
  public:
    void OnCreate(BattleActor* owner) { m_Owner = owner; }
    void Init() {}
    void Clear() { m_CulledTargetList.Clear(); }
    void OnFixedUpdate(int escapeTime);
    void AddCurCulledActor(BattleActor* target);
    bool IsActorCulled(const BattleActor* target) const;

    void State(StateVisitor& visit) const;

  private:
    struct CulledTarget {
        int objID = 0;
        int endTime = 0;  ///< ms of the battle
        void State(StateVisitor& visit) const;
    };

    TList<CulledTarget> m_CulledTargetList;
    BattleActor* m_Owner = nullptr;
};

/// The units that a unit sees, and its current target. What it sees is updated every 1500 ms. This
/// base class chooses no targets; it only keeps the one that it is given.
///
/// The data that each frame reads comes first, and fills one cache line.
class alignas(64) ActorAIVision {
  public:
    static constexpr int m_UpdateAroundInterval = 1500;  ///< ms
    static constexpr int m_CurMaxVisionRadius = 200000;

    BattleActor* m_CurTarget = nullptr;
    AILockTargetType m_LockTargetType{};

    virtual ~ActorAIVision() = default;

    virtual void OnCreate(BattleActor* owner);
    virtual void Init();
    virtual void Clear();
    virtual void OnFixedUpate(int escapeTime);
    virtual BattleActor* GetSuitableTarget() { return nullptr; }

    BattleActor* GetTarget() const { return m_CurTarget; }
    AILockTargetType GetAILockTargetType() const { return m_LockTargetType; }
    int GetLockTime() const { return m_LockTime; }
    bool IsLockTarget() const { return m_LockTargetType != AILockTargetType::LOCK_NONE; }
    int GetVisualRange() const { return m_CurVisionRadius; }
    int GetWarningRange() const { return m_CurWarningRadius; }

    void LockTarget(BattleActor* target, AILockTargetType lockType);
    void LockTargetByTime(BattleActor* target, int lockTime, AILockTargetType lockType);
    void UnLockTarget();
    void OnCheckTargetChange();
    void OnClearLastTarget() { m_LastTarget = nullptr; }
    void AddCurCulledActor();
    BattleActor* GetAFloorNearestEnemy(bool /*bPlayerOpAfloor*/) { return GetSuitableTarget(); }

    /// Null: the current target.
    bool IsTargetValid(BattleActor* target) const;
    bool LastTargetValid(BattleActor* target) const;
    bool IsTargetIsPriority(BattleActor* target) const;
    bool IsTargetInVisual(BattleActor* target) const;
    bool IsTargetInVisualMax(BattleActor* target) const;
    bool IsTargetPosInVisual(const LogicVector3& targetPos) const;
    bool IsTargetInWarning(BattleActor* target, MobaSkill* mobaSkill) const;
    bool IsTargetInNormalAttackRange(BattleActor* target) const;
    bool IsTargetInAttackArea(BattleActor* actor, MobaSkill* mobaSkill) const;
    bool IsTargetInAttackArea(BattleActor* target, int attackArea, bool ignoreX) const;

    // Search the visible units. `actorType` ACTORTYPE_MAX matches all kinds; `legion` is relative
    // to the unit's own. Results are appended, so pass an empty list.
    void GetEnemyActorsByAreaType(FindActorAreaType findActorAreaType,
                                  TList<BattleActor*>& actorList, BattleActorType actorType,
                                  TeamLegionType legion, MobaSkill* mobaSkill) const;
    void GetEnemyActorList(TList<BattleActor*>& actorList, BattleActorType actorType,
                           TeamLegionType legion) const;
    bool IsLockTargetConditional(BattleActor* owner, BattleActor* target,
                                 BattleActorType filterActorType,
                                 TeamLegionType filterLegion) const;
    BattleActor* GetHPNotFullFriend();
    bool IsExistUnitReleseSpecificSkill(SkillCostType costType);
    bool GetAroundGate(BattleActor*& gate) const;
    void FilterStealthTarget(TList<BattleActor*>& actorList) const;

    /// Sets the rank of each kind of target in the unit's preferences; 4 for all others.
    void ResetAiTargetData(bool& targetTypeNoneExist);
    int GetAiTargetLevel(BattleActor* target);

    virtual void State(StateVisitor& visit) const;

  protected:
    void LookAround(int now);
    bool IsLockValid(int now) const;
    void ChooseTarget();
    bool CanLock(const BattleActor* target) const;
    void UpdateAroundActor();

    /// Kept when the unit is reused: the next one continues the interval.
    int m_LastUpdateAroundTime = 0;
    BattleActor* m_LastTarget = nullptr;  ///< the last one reported to the unit
    BattleActor* m_Owner = nullptr;
    bool m_IsForceUpdateTarget = false;  ///< choose in each frame, ignoring locks
    ActorAIVisionCulled m_ActorAIVisionCulled;
    int m_CurVisionRadius = 100000;
    int m_CurWarningRadius = 100000;
    int m_LockTime = 0;  ///< ms
    int m_StartLockTime = 0;
    std::array<ResActrorAITargetType, 4> m_PriorityAITargetType{};
    TList<BattleActor*> m_AroundActorList;
    TList<BattleActor*> m_BattleActorList;
    std::array<int, 10> m_ActorAiTargetTypeLevel{};  ///< by ResActrorAITargetType
    std::array<bool, 10> m_TargetBelongAITargetType{};
};

/// Chooses a target in each frame by distance along z: first elites and bosses nearby, then
/// long-range units nearby, then the nearest unit.
class ActorAIHeroVision : public ActorAIVision {
  public:
    void OnCreate(BattleActor* owner) override;
    BattleActor* GetSuitableTarget() override;

  private:
    int m_dangerousDis = 40000;
};

/// Soldiers target the wall, even when other units are nearer.
class ActorAIDogfaceVision : public ActorAIVision {
  public:
    BattleActor* GetSuitableTarget() override;
};

class ActorAIBuildingVision : public ActorAIVision {};
class ActorAICommonVision : public ActorAIVision {};
