#pragma once

#include <array>

#include "battle/Names.h"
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

/// Whom a unit sees and whom it fights. It looks around once in 1500 ms; until then it knows nobody
/// new. This kind only keeps the target that it is given.
///
/// All searches of one unit share its scratch list: use what one found before the next.
///
/// What each frame reads of each unit comes first and fills one line of the processor's cache.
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

    /// Null means the current target.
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

    // Among those seen around. `actorType` ACTORTYPE_MAX means any kind; `legion` is seen from the
    // unit's own. The list is added to: begin with an empty one.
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

    /// The rank of each kind of target in the unit's preferences; 4 for those it does not name.
    void ResetAiTargetData(bool& targetTypeNoneExist);
    int GetAiTargetLevel(BattleActor* target);

    virtual void State(StateVisitor& visit) const;

  protected:
    void LookAround(int now);
    bool HoldsLock(int now) const;
    void ChooseTarget();
    bool CanLock(const BattleActor* target) const;
    void UpdateAroundActor();

    /// Outlives the unit: whoever gets its memory looks on from there.
    int m_LastUpdateAroundTime = 0;
    BattleActor* m_LastTarget = nullptr;  ///< the last one reported to the unit
    BattleActor* m_Owner = nullptr;
    bool m_IsForceUpdateTarget = false;  ///< choose anew in each frame and keep no lock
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

/// Chooses in each frame, by distance along z alone: elites and bosses that come close first, then
/// who shoots from afar, then the nearest.
class ActorAIHeroVision : public ActorAIVision {
  public:
    void OnCreate(BattleActor* owner) override;
    BattleActor* GetSuitableTarget() override;

  private:
    int m_dangerousDis = 40000;
};

/// Soldiers aim for the wall, whatever stands nearer.
class ActorAIDogfaceVision : public ActorAIVision {
  public:
    BattleActor* GetSuitableTarget() override;
};

class ActorAIBuildingVision : public ActorAIVision {};
class ActorAICommonVision : public ActorAIVision {};
