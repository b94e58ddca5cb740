#pragma once

#include <memory>

#include "battle/Names.h"

/// The running casts and the skill fields of a battle, stepped after all units have moved. What is
/// started during a step runs in that step.
class SkillMgr {
  public:
    SkillMgr();
    ~SkillMgr();

    void Init(Battle* battle);
    void Uninit();
    void OnFrameTick(int elaspedTime);

    // Casts
    /// `instId` is the cast's own number.
    void PlaySkill(MobaSkill* skill, BattleActor* attacker, const SkillTriggerParam& param,
                   int instId);
    /// All casts of this skill by its owner.
    void StopSkill(MobaSkill* skill);
    bool IsCasting(const MobaSkill* skill) const;
    void StopAllSkill();
    /// Ends what was cast at a unit that is elsewhere now.
    void FinishCastsAt(const BattleActor* target);
    /// Ends the casts; fields stay.
    void RestartBattle() { StopAllSkill(); }
    void OnSendInputSkillEvent(MobaSkill* mobaSkill, const BattleActorEventArgs_SkillEvent& event);
    void OnSendSkillFlowNodeEvent(BattleActor* owner, int skillGroupID, FlowNodeEventType type,
                                  const FlowNodeEventParam& param);
    void OnSendSkillFlowNodeEvent(MobaSkill* mobaSkill, FlowNodeEventType type);

    // Fields
    void CreateSkillField(Battle* battle, BattleActor* actor, const SkillDataCopy* skillDataCopy,
                          int skillFieldResId, const LogicVector3& pos, BattleActor* targetActor,
                          int extTime);
    void StopSkillField(SkillField* field);
    void StopAllSkillField();
    /// The first one that fits.
    void StopSkillFieldByGroupID(BattleActor* caster, int skillGroupID);
    /// All that casts of this skill left.
    void StopSkillFieldBySkillGroupID(BattleActor* caster, int skillGroupID);
    bool HasContainSkillField(int skillFieldID, const BattleActor* target) const;
    void OnSkillFieldBeRemoveEvent(BattleActor* target, SkillFieldRemoveEventType type);

    const TList<SkillField*>& GetActiveSkillField() const { return m_ActiveSkillField; }
    /// Only to look at: whoever tells a cast something does so through this class.
    TList<const SkillRuntime*> GetActiveSkillRunTime() const;
    SkillDamagePhaseMgr* GetSkillDamagePhaseMgr() const { return m_SkillDamagePhaseMgr.get(); }
    void State(StateVisitor& visit) const;

  private:
    /// Most casts only wait until something is due, and are left alone meanwhile. So that a frame
    /// need not even look at them, their times stand here.
    struct ActiveCast {
        SkillRuntime* cast;          // null when it has ended in the running step
        int idleTime = 0;            // ms until the next step that it needs
        mutable int missedTime = 0;  // ms that its nodes have not counted yet

        void CatchUp() const;
    };

    /// Before it is told something, or stepped.
    SkillRuntime& Wake(ActiveCast& active);
    void ReleaseEnded();
    void End(SkillRuntime* cast);
    void End(SkillField* field);
    template <class Tell>
    void ForEachCast(const BattleActor* caster, int skillGroupID, Tell tell);

    TList<ActiveCast> m_ActiveSkillRunTime;
    TList<SkillField*> m_ActiveSkillField;
    std::unique_ptr<SkillDamagePhaseMgr> m_SkillDamagePhaseMgr;

    // Ended, perhaps by themselves while their code was on the stack: they return to their pools
    // before the next step.
    TList<SkillRuntime*> m_EndedSkillRunTime;
    TList<SkillField*> m_EndedSkillField;
};
