#pragma once

#include <memory>

#include "battle/Fwd.h"

/// The running casts and skill fields of a battle, stepped after all units have moved: first the
/// casts, then the fields. Those that start during a step also run in it, except for casts that
/// fields start.
class SkillMgr {
  public:
    SkillMgr();
    ~SkillMgr();

    void Init(Battle* battle);
    void Uninit();
    void OnFrameTick(int elaspedTime);

    // Casts
    /// `instId` is the id of the cast.
    void PlaySkill(MobaSkill* skill, BattleActor* attacker, const SkillTriggerParam& param,
                   int instId);
    /// Stops all casts of this skill by its owner.
    void StopSkill(MobaSkill* skill);
    bool IsCasting(const MobaSkill* skill) const;
    void StopAllSkill();
    /// Ends all casts aimed at `target`, for example after a teleport.
    void FinishCastsAt(const BattleActor* target);
    /// Ends all casts but keeps the fields.
    void RestartBattle() { StopAllSkill(); }
    void OnSendInputSkillEvent(MobaSkill* mobaSkill, const BattleActorEventArgs_SkillEvent& event);
    void OnSendSkillFlowNodeEvent(BattleActor* owner, int skillGroupID, FlowNodeEventType type,
                                  const FlowNodeEventParam& param);
    void OnSendSkillFlowNodeEvent(MobaSkill* mobaSkill, FlowNodeEventType type);

    // Fields
    /// `extTime` is the field's lifetime in ms; below 1, that of its row.
    void CreateSkillField(Battle* battle, BattleActor* actor, const SkillDataCopy* skillDataCopy,
                          int skillFieldResId, const LogicVector3& pos, BattleActor* targetActor,
                          int extTime);
    void StopSkillField(SkillField* field);
    void StopAllSkillField();
    /// Stops the caster's first field of this field group.
    void StopSkillFieldByGroupID(BattleActor* caster, int fieldGroupID);
    /// Stops all fields created by casts of this skill.
    void StopSkillFieldBySkillGroupID(BattleActor* caster, int skillGroupID);
    bool HasContainSkillField(int skillFieldID, const BattleActor* target) const;
    void OnSkillFieldBeRemoveEvent(BattleActor* target, SkillFieldRemoveEventType type);

    const TList<SkillField*>& GetActiveSkillField() const { return m_ActiveSkillField; }
    /// Read-only: to send something to a cast, use the methods of this class.
    TList<const SkillRuntime*> GetActiveSkillRunTime() const;
    SkillDamagePhaseMgr* GetSkillDamagePhaseMgr() const { return m_SkillDamagePhaseMgr.get(); }
    void State(StateVisitor& visit) const;

  private:
    /// Most casts only wait until something is due, and are not stepped meanwhile. Their times are
    /// kept here, so that a frame does not even touch the cast.
    struct ActiveCast {
        SkillRuntime* cast;          // null if it ended in the current step
        int idleTime = 0;            // ms until it must be stepped again
        mutable int missedTime = 0;  // ms that its nodes have yet to count

        void CatchUp() const;
    };

    /// Must be called before the cast is stepped or receives an event.
    SkillRuntime& Wake(ActiveCast& active);
    void ReleaseEnded();
    void End(SkillRuntime* cast);
    void End(SkillField* field);
    template <class Action>
    void ForEachCast(const BattleActor* caster, int skillGroupID, Action action);

    TList<ActiveCast> m_ActiveSkillRunTime;
    TList<SkillField*> m_ActiveSkillField;
    std::unique_ptr<SkillDamagePhaseMgr> m_SkillDamagePhaseMgr;

    // Their code may still be on the stack, so they return to their pools at the next step.
    TList<SkillRuntime*> m_EndedSkillRunTime;
    TList<SkillField*> m_EndedSkillField;
};
