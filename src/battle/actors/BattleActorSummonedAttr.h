#pragma once

#include "battle/Names.h"

/// Who has called a unit, and for how long. Units of every kind have one.
class BattleActorSummonedAttr {
  public:
    explicit BattleActorSummonedAttr(BattleActor* owner) : m_Owner(owner) {}

    void State(StateVisitor& visit) const;

    void Init(const ResActorCommonData& commonData, BattleActor* caller);
    void Clear();
    void OnEnterBattle();
    /// Ends the unit when its time is up, or with its caller where its row says so.
    void OnFixedUpdate();
    void OnDie();

    int GetRemainTime() const;  ///< ms
    bool IsSummoned() const;
    bool IsCreaturesSummoned() const;
    bool IsStillSummoned() const;
    bool IsCharmSummoned() const;
    BattleActorSummonedType GetSummonedType() const { return m_ActorSummonedType; }
    int GetLifeTime() const { return m_LifeTime; }
    int GetSpawnTime() const { return m_SpawnTime; }
    void ChangeLifeTime(int lifeTime) { m_LifeTime = lifeTime; }
    void ChangeSpawnTime(int spawnTime) { m_SpawnTime = spawnTime; }
    /// Only one of its group may live.
    void SetUniqueGroup(bool bUnique) { m_bUniqueGroup = bUnique; }
    bool IsUniqueGroup() const { return m_bUniqueGroup; }
    /// None once its life is over.
    BattleActor* GetCallerActor() const;
    void SetCallSkillGroupID(int id) { m_CallSkillGroupID = id; }
    int GetCallSkillGroupID() const { return m_CallSkillGroupID; }

  private:
    BattleActor* m_Owner;
    BattleActorSummonedType m_ActorSummonedType{};
    int m_SpawnTime = 0;  // ms of the battle
    int m_LifeTime = 0;   // ms; below 0: without end
    bool m_bUniqueGroup = false;
    int m_CallSkillGroupID = -1;
    InstHandle<BattleActor> m_CallerActor;
    bool m_HasCaller = false;  // or had, when his memory serves somebody else by now
};
