#pragma once

#include <array>
#include <optional>

#include "base/ILogic.h"
#include "base/PooledList.h"
#include "battle/Fwd.h"
#include "battle/skills/casts/CastTypes.h"
#include "battle/skills/casts/SkillDataCopy.h"
#include "battle/skills/casts/SkillTriggerParam.h"
#include "battle/skills/phases/PhaseSearch.h"

/// Counts per unit how often something happened to it.
class ActorUnique {
  public:
    /// True when the unit has not been counted yet. Counts it if `addToUnique` is set.
    bool IsActorUnique(const BattleActor* actor, bool addToUnique);
    bool IsActorMoreThen(const BattleActor* actor, int count);
    void AddActorOneTimes(const BattleActor* actor);
    void Clean() { mNodeList.reset(); }
    void State(StateVisitor& visit) const;

  private:
    struct UANode {
        int ActorId = 0;
        int Count = 0;
        bool operator==(const UANode&) const = default;
        void State(StateVisitor& visit) const;
    };
    UANode* Find(const BattleActor& actor);
    void Add(const BattleActor& actor);

    std::optional<PooledList<UANode>> mNodeList;  // created when needed: few phases use it
};

class ActorUniqueMgr {
  public:
    /// Null for an index out of range.
    ActorUnique* GetPhaseUnique(int phase);
    void Clean();
    void State(StateVisitor& visit) const;

  private:
    std::array<ActorUnique, 20> phaseUnique;
};

/// Counters of one cast.
class SkillRunTimeData {
  public:
    void Clear();
    void AddHits(int phase, int count);
    int GetHitCounter(int phase) const;
    /// A unit whose spell shield has blocked a hit of this cast is immune to its later hits, too.
    void AddSpellFieldActor(int iObjectID);
    bool HasContainSpellFieldActor(int iObjectID) const;
    void State(StateVisitor& visit) const;

  private:
    std::array<int, 20> m_HitCounter{};
    TList<int> m_SpellFieldActorList;
};

/// One running cast. It keeps a copy of the skill's data from its start. The nodes of its graph use
/// it to search for targets, apply phases, and report the cast's progress.
class alignas(64) SkillRuntime : public ILogic {
  public:
    void OnCreate() override;
    void OnDestory() override {}
    void OnStart(int skillSeqID, BattleActor* caster, const MobaSkill& mobaSkill,
                 const SkillTriggerParam& skillParam);
    void OnFixedUpdate(int elaspedTime);
    /// Ends the graph. The manager removes the cast in its next step.
    void OnStopSkill();
    /// Ends the cast for good. The manager then returns it to its pool.
    void OnEnd();
    /// Returns in how many ms the cast must be stepped again, unless it receives an event first.
    int GetIdleTime() const;
    bool IsFinished() const { return m_SkillRumTimeStatus == SkillRumTimeStatus::FINISHED; }
    /// Starts a graph. Returns its running flow, or null if it could not start.
    SkillRunTimeFlow* ExecuteSkillFlow(const std::string& path, const RuntimeFlowParam& param);

    // Used by nodes
    /// Fills the list with the targets of a phase; with none when the skill lacks the phase.
    void DoSearchTarget(TList<BattleActor*>& targetList, const PhaseSearch& search);
    /// Applies a phase to a target or a position. `hitIndex` counts the phase's targets in this
    /// cast.
    void DoSkillEffect(int phaseIndex, BattleActor* target, const LogicVector3& attackPos,
                       const LogicVector3& targetPos, int hitIndex, int skillFlowDmg,
                       SkillEffectOutParam& outParam);
    void DoSkillEffect_DeadBody(int phaseIndex, int deadBodyObjectID);
    /// Finds the enemies in a rectangle, without the conditions of a phase.
    void DoBulletSearch(TList<BattleActor*>& targetList, const LogicVector3& center,
                        const LogicVector3& centerDir, int width, int height);
    void DoSearchSkillField(TList<SkillField*>& targetList, const PhaseSearch& search);
    void AddSkillEffectHitCnt(int phaseIndex, int cnt) {
        m_SkillRunTimeData.AddHits(phaseIndex, cnt);
    }
    int GetSkillEffectHitCnt(int phaseIndex) const {
        return m_SkillRunTimeData.GetHitCounter(phaseIndex);
    }

    // Reports from nodes
    void OnFinishQianyao();
    void OnFinishAfterRollEnd(bool bBreakSkill);
    void OnAttackBreakSkill(bool bQianyao);
    void OnSkillChatStart(int duraTime);
    void OnSkillChatEnd(bool bBreak);
    void OnSkillDone();
    void OnSkilIHitInputTarget(BattleActor* target);

    /// Returns the caster's skill in its current state, even if the caster has lost it since.
    MobaSkill* GetRunMobaSkill() const;
    const SkillDataCopy* GeteSkillDataCopy() const { return &m_SkillDataCopy; }
    const SkillTriggerParam& GetSkillTriggerParam() const { return m_SkillTriggerParam; }
    SkillCastInputMode GetSkillInputTargetType() const {
        return m_SkillTriggerParam.inputTargetType;
    }
    BattleActor* GetOwner() const { return m_Owner; }
    const LogicVector3& GetSkillFaceDir() const { return m_SkillFaceDir; }
    /// Null when the cast has no flow.
    SkillRunTimeFlow* GetRunTimeFlow() { return m_SkillFlow; }
    const SkillRunTimeFlow* GetRunTimeFlow() const { return m_SkillFlow; }
    ActorUniqueMgr& GetActorUniqueMgr() {
        m_IsActorUniqueUsed = true;
        return m_ActorUniqueMgr;
    }
    /// Always NONE: it is never rolled.
    PRDFlag GetNormalAtkCri() const { return {}; }

    void State(StateVisitor& visit) const;

  private:
    void AimAt(const SkillTriggerParam& skillParam, RuntimeFlowParam& flowParam);
    void TurnToTarget(const MobaSkill& skill, RuntimeFlowParam& flowParam);
    int FlowSpeed(const MobaSkill& skill) const;
    /// Ends the cast and frees the caster when no graph does so.
    void Abandon();
    /// Returns the phase's row. Logs an error and returns null when there is none.
    const ResSkillPhaseDescExport* PhaseOf(int phaseIndex, const char* message) const;
    bool IsBlockedBySpellShield(const ResSkillPhaseDescExport& phase, BattleActor* target,
                                SkillEffectOutParam& outParam);
    template <class Report>
    void NotifySkill(const char* message, Report report) const;

    // The members read in every frame, and most of those used by nodes, share the first cache line.
    SkillRunTimeFlow* m_SkillFlow = nullptr;
    BattleActor* m_Owner = nullptr;
    int m_SkillSeqID = 0;
    SkillRumTimeStatus m_SkillRumTimeStatus{};
    bool m_IsActorUniqueUsed = false;  // false: m_ActorUniqueMgr needs no cleaning
    SkillDataCopy m_SkillDataCopy;

    int m_SkillTargetObjID = 0;
    LogicVector3 m_CasterSkillPos;
    LogicVector3 m_SkillTargetPos;
    LogicVector3 m_SkillFaceDir;
    SkillTriggerParam m_SkillTriggerParam;
    int m_SkillInputTargetHitCnt = 0;
    SkillRunTimeData m_SkillRunTimeData;
    ActorUniqueMgr m_ActorUniqueMgr;
};
