#pragma once

#include <array>
#include <memory>

#include "battle/Fwd.h"
#include "battle/ai/AITypes.h"

/// Finds targets for a unit's skills, and records which skills are being cast on the unit.
class ActorAISkillFilter {
  public:
    void OnCreate(BattleActor* actor) { m_Owner = actor; }
    void Clear();
    void OnFixedUpdate(int elapsedTime);

    /// Returns the target of a skill, or null. Prefers `target` if it passes all filters.
    BattleActor* DoFilterSkillTarget(MobaSkill* skill, bool bSeek, BattleActor* target);
    bool IsLastTargetValid(MobaSkill* skill);
    void DoSkillDistanceCull(MobaSkill* mobaSkill, TList<BattleActor*>& targetList) const;
    void DoSkillSeekTargetMaxDistanceCull(MobaSkill* skill, TList<BattleActor*>& targetList) const;
    void DoSkillTargetMinDistanceCull(MobaSkill* skill, TList<BattleActor*>& targetList) const;
    void DoSkillTargetFilter(MobaSkill* skill, TList<BattleActor*>& targetList) const;

    /// Keeps others from casting the same skill on this unit for `dura` ms.
    void AddSkillMutexFilter(int skillGroupID, int dura);
    bool HasSkillMutexFilter(int skillGroupID) const;
    void UpdateSkillMutexFilter();

    void State(StateVisitor& visit) const;

  private:
    struct ActorSkillMutexFilter {
        int skillGroupID = 0;
        int startMarkTime = 0;
        int markDura = 0;  ///< ms
        void State(StateVisitor& visit) const;
    };

    void CullTargets(MobaSkill* skill, bool bSeek, TList<BattleActor*>& targetList) const;
    void _DoSkillTargetFilterType(MobaSkill* skill, const ResSkillTargetFilterExport* filter,
                                  TList<BattleActor*>& targetList) const;

    BattleActor* m_Owner = nullptr;
    TList<BattleActor*> m_TargetList;
    InstHandle<BattleActor> m_LastSkillTarget;
    TList<ActorSkillMutexFilter> m_ActorSkillMutexFilter;
};

/// Chooses the skill that a unit casts automatically, and its target. Each attempt may use a random
/// number, so the order of attempts affects the battle: never call this for screens or logs.
class ActorAISkillDecision {
  public:
    ActorAISkillDecision();
    ~ActorAISkillDecision();

    void OnCreate(BattleActor* actor);
    void Init() {}
    void Clear();
    void OnFixedUpdate(int elapsedTime);

    /// Null when none can be cast. GetSkillTriggerParam() has the target and position.
    /// `bOnlyFindAllCastSkil`: only skills that may be cast at any time. `skillSelectType` 1: only
    /// skills of a fixed list.
    MobaSkill* DecisionSkill(bool bOnlyFindAllCastSkil, BattleActor* targetActor,
                             int skillSelectType);
    /// True when a skill has a target to approach; stores both in skillSeekTargetParam.
    bool DecisionSkillSeekTarget();
    MobaSkill* DecisionSkillNormalSkill(BattleActor* target);
    SkillCastStatus IsSkillCanUseEx(BattleActor* target, int iSkillID,
                                    const LogicVector3& skillCastPos,
                                    SkillCastInputMode inputTargetType);
    bool IsSkillCanUse(BattleActor* target, int iSkillID, const LogicVector3& skillCastPos,
                       SkillCastInputMode inputTargetType);
    bool HasBattleAllCastSkill() const;

    /// The result of the last decision.
    const SkillTriggerParam& GetSkillTriggerParam() const { return *m_SkillTriggerParam; }
    MobaSkill* GetGroupSkillInfo(int iSkillGroupID) const;
    void AddSkillMutexFilter(int skillGroupID, int dura) {
        m_ActorAISkillFilter.AddSkillMutexFilter(skillGroupID, dura);
    }
    bool HasSkillMutexFilter(int skillGroupID) const {
        return m_ActorAISkillFilter.HasSkillMutexFilter(skillGroupID);
    }
    void BanAutoCastSkill(SkillBarType barType, bool ban);

    void State(StateVisitor& visit) const;

  private:
    template <class Accept>
    MobaSkill* FindSkill(bool isByPriority, Accept&& accept);
    bool MayCast(MobaSkill& skill) const;
    bool Aim(MobaSkill& skill, bool bSeek, BattleActor* targetActor);
    bool AimAway(const MobaSkill& skill);

    BattleActor* m_Owner = nullptr;
    TList<MobaSkill*> m_Candidates;
    ActorAISkillFilter m_ActorAISkillFilter;
    std::unique_ptr<SkillTriggerParam> m_SkillTriggerParam;
    std::array<bool, 14>
        m_SkillAutoCastBanList{};  ///< by SkillBarType; later bars are never banned
};
