#pragma once

#include "battle/Fwd.h"

/// The summoner and lifetime of a summoned unit. All other units have this part, too.
class BattleActorSummonedAttr {
  public:
    explicit BattleActorSummonedAttr(BattleActor* owner) : m_Owner(owner) {}

    void State(StateVisitor& visit) const;

    void Init(const ResActorCommonData& commonData, BattleActor* caller);
    void Clear();
    void OnEnterBattle();
    /// Kills the unit when its lifetime ends, or with its summoner if its row says so.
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
    /// True for a unit that counts towards the limit of its summoner.
    void SetUniqueGroup(bool bUnique) { m_bUniqueGroup = bUnique; }
    bool IsUniqueGroup() const { return m_bUniqueGroup; }
    /// Null once the summoner is gone.
    BattleActor* GetCallerActor() const;
    void SetCallSkillGroupID(int id) { m_CallSkillGroupID = id; }
    int GetCallSkillGroupID() const { return m_CallSkillGroupID; }

  private:
    BattleActor* m_Owner;
    BattleActorSummonedType m_ActorSummonedType{};
    int m_SpawnTime = 0;  // ms of the battle
    int m_LifeTime = 0;   // ms; negative: unlimited
    bool m_bUniqueGroup = false;
    int m_CallSkillGroupID = -1;
    InstHandle<BattleActor> m_CallerActor;
    bool m_HasCaller = false;  // stays true when the summoner is gone
};
