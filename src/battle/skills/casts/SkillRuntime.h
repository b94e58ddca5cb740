#pragma once

#include <array>
#include <optional>

#include "base/BorrowedList.h"
#include "base/ILogic.h"
#include "battle/Names.h"
#include "battle/skills/casts/CastTypes.h"
#include "battle/skills/casts/SkillDataCopy.h"
#include "battle/skills/casts/SkillTriggerParam.h"
#include "battle/skills/phases/PhaseSearch.h"

/// Units that something happened to, and how often.
class ActorUnique {
  public:
    /// True for a unit that is not noted yet; notes it when asked to.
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

    std::optional<BorrowedList<UANode>> mNodeList;  // of the few phases that note somebody
};

class ActorUniqueMgr {
  public:
    /// Null for a phase outside.
    ActorUnique* GetPhaseUnique(int phase);
    void Clean();
    void State(StateVisitor& visit) const;

  private:
    std::array<ActorUnique, 20> phaseUnique;
};

/// What one cast counts.
class SkillRunTimeData {
  public:
    void Clear();
    void AddHits(int phase, int count);
    int GetHitCounter(int phase) const;
    /// A unit whose spell shield took a hit of this cast takes none of its later ones either.
    void AddSpellFieldActor(int iObjectID);
    bool HasContainSpellFieldActor(int iObjectID) const;
    void State(StateVisitor& visit) const;

  private:
    std::array<int, 20> m_HitCounter{};
    TList<int> m_SpellFieldActorList;
};

/// One running cast. It keeps what the skill was when it began; the nodes of its graph search
/// targets through it, apply phases, and report how far the cast is.
class alignas(64) SkillRuntime : public ILogic {
  public:
    void OnCreate() override;
    void OnDestory() override {}
    void OnStart(int skillSeqID, BattleActor* caster, const MobaSkill& mobaSkill,
                 const SkillTriggerParam& skillParam);
    void OnFixedUpdate(int elaspedTime);
    /// Ends the graph; the manager removes the cast in its next step.
    void OnStopSkill();
    /// Ends the cast for good. Its manager returns it to its pool.
    void OnEnd();
    /// In how many ms a step will do more than count them, if nobody tells the cast anything.
    int GetIdleTime() const;
    bool IsFinished() const { return m_SkillRumTimeStatus == SkillRumTimeStatus::FINISHED; }
    /// The flow that runs now, or null.
    SkillRunTimeFlow* ExecuteSkillFlow(const std::string& path, const RuntimeFlowParam& param);

    // What nodes do through it
    /// Fills the list with the targets of a phase: nobody when the skill lacks it.
    void DoSearchTarget(TList<BattleActor*>& targetList, const PhaseSearch& search);
    /// Applies a phase to one target, or to a place. `hitIndex` counts the phase's targets.
    void DoSkillEffect(int phaseIndex, BattleActor* target, const LogicVector3& attackPos,
                       const LogicVector3& targetPos, int hitIndex, int skillFlowDmg,
                       SkillEffectOutParam& outParam);
    void DoSkillEffect_DeadBody(int phaseIndex, int deadBodyObjectID);
    /// Enemies in a rectangle, without any condition of a phase.
    void DoBulletSearch(TList<BattleActor*>& targetList, const LogicVector3& center,
                        const LogicVector3& centerDir, int width, int height);
    void DoSearchSkillField(TList<SkillField*>& targetList, const PhaseSearch& search);
    void AddSkillEffectHitCnt(int phaseIndex, int cnt) {
        m_SkillRunTimeData.AddHits(phaseIndex, cnt);
    }
    int GetSkillEffectHitCnt(int phaseIndex) const {
        return m_SkillRunTimeData.GetHitCounter(phaseIndex);
    }

    // What nodes report
    void OnFinishQianyao();
    void OnFinishAfterRollEnd(bool bBreakSkill);
    void OnAttackBreakSkill(bool bQianyao);
    void OnSkillChatStart(int duraTime);
    void OnSkillChatEnd(bool bBreak);
    void OnSkillDone();
    void OnSkilIHitInputTarget(BattleActor* target);

    /// The caster's skill, as it is now, even when it has been taken from him since.
    MobaSkill* GetRunMobaSkill() const;
    const SkillDataCopy* GeteSkillDataCopy() const { return &m_SkillDataCopy; }
    const SkillTriggerParam& GetSkillTriggerParam() const { return m_SkillTriggerParam; }
    SkillCastInputMode GetSkillInputTargetType() const {
        return m_SkillTriggerParam.inputTargetType;
    }
    BattleActor* GetOwner() const { return m_Owner; }
    const LogicVector3& GetSkillFaceDir() const { return m_SkillFaceDir; }
    /// Null when there is none.
    SkillRunTimeFlow* GetRunTimeFlow() { return m_SkillFlow; }
    const SkillRunTimeFlow* GetRunTimeFlow() const { return m_SkillFlow; }
    ActorUniqueMgr& GetActorUniqueMgr() {
        m_NotesActors = true;
        return m_ActorUniqueMgr;
    }
    /// Never rolled: always NONE.
    PRDFlag GetNormalAtkCri() const { return {}; }

    void State(StateVisitor& visit) const;

  private:
    void AimAt(const SkillTriggerParam& skillParam, RuntimeFlowParam& flowParam);
    void TurnToTarget(const MobaSkill& skill, RuntimeFlowParam& flowParam);
    int FlowSpeed(const MobaSkill& skill) const;
    /// Sets the caster free again when there is no graph that would.
    void Abandon();
    /// The phase's row; without one, null and a line in the log.
    const ResSkillPhaseDescExport* PhaseOf(int phaseIndex, const char* message) const;
    bool IsBlockedBySpellShield(const ResSkillPhaseDescExport& phase, BattleActor* target,
                                SkillEffectOutParam& outParam);
    template <class Report>
    void Tell(const char* message, Report report) const;

    // What each frame reads, and most of what nodes ask for, lies in the first line of the cache.
    SkillRunTimeFlow* m_SkillFlow = nullptr;
    BattleActor* m_Owner = nullptr;
    int m_SkillSeqID = 0;
    SkillRumTimeStatus m_SkillRumTimeStatus{};
    bool m_NotesActors = false;  // else there is nobody to forget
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
