/*
 * Runs one cast of a skill, from aiming to the release of its flow. OnStart() copies the skill's
 * data, aims, turns and starts the flow graph, whose nodes then call back to search targets, apply
 * effects and report progress to the skill and its owner. OnFixedUpdate() drives the flow until it
 * finishes, and OnEnd() stops and releases it. The objects are pooled, so what one cast leaves
 * behind must be reset in OnStart() or cleaned in OnEnd(). Small counters remember which units
 * were hit, how often, and whose shield has blocked the cast.
 */
#include "battle/skills/casts/SkillRuntime.h"

#include <algorithm>

#include "base/StateVisitor.h"
#include "battle/actors/ActorTypes.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorBlackboard.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/actors/kinds/FullBattleActor.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/actors/teams/BattleTeamBlackboard.h"
#include "battle/ai/AITypes.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/map/BattleMapUtils.h"
#include "battle/protocol/FrameCommands.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "battle/skills/casts/BattleActorSkillMgr.h"
#include "battle/skills/casts/MobaSkill.h"
#include "battle/skills/casts/SkillMgr.h"
#include "battle/skills/damage/SkillEffect.h"
#include "battle/skills/flow/BattleObjectPoolMgr.h"
#include "battle/skills/flow/FlowTemplate.h"
#include "battle/skills/flow/SkillRunTimeFlow.h"
#include "battle/skills/phases/SkillDamagePhaseMgr.h"
#include "battle/skills/phases/SkillUtils.h"
#include "foundation/LogUtils.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Buffs.h"
#include "tables/battle/CombatConstants.h"
#include "tables/battle/SkillPhases.h"
#include "tables/battle/SkillTypes.h"

// --- start and end ---

/// Reserves memory for the maximum number of phases, so that pooled casts do not allocate.
void SkillRuntime::OnCreate() {
    constexpr size_t kMaxPhases = 20;
    m_SkillDataCopy.resSkillPhaseDescs.reserve(kMaxPhases);
}

void SkillRuntime::OnStart(int skillSeqID, BattleActor* caster, const MobaSkill& mobaSkill,
                           const SkillTriggerParam& skillParam) {
    m_Owner = caster;
    m_SkillSeqID = skillSeqID;
    m_SkillRumTimeStatus = SkillRumTimeStatus::RUNNING;
    m_SkillDataCopy = *mobaSkill.GetSkillDataCopy();
    m_SkillTriggerParam = skillParam;
    // These still hold the values of the previous cast that used this object. The hit lists of the
    // phases are not reset here, because OnEnd() has cleaned them.
    m_SkillInputTargetHitCnt = 0;
    m_SkillRunTimeData.Clear();

    RuntimeFlowParam flowParam;
    flowParam.castType = RuntimeFlowCastType::CAST_SKILL;
    flowParam.casterActor = caster;
    flowParam.casterActorPet = AsFullActor(caster)->GetActorPet();
    // Reads m_Owner and the attack time in m_SkillDataCopy, so both must be set by now.
    flowParam.speed = FlowSpeed(mobaSkill);
    flowParam.skillRuntime = this;
    if (mobaSkill.IsTpSkill() || mobaSkill.IsTransTpSkill()) {
        caster->GetActorBlackboard()->OnAddTpPosRecord(skillParam.extParamPos);
        flowParam.transportPos = skillParam.extParamPos;
    } else if (mobaSkill.GetRaceSkillType() == RaceSkillType::RACE_SKILL_SOUT &&
               caster->GetBattleTeam()) {
        caster->GetBattleTeam()->GetTeamBlackboard()->OnAddCastSkillExtraPosRecord(
            skillParam.extParamPos);
    }
    // Must run before TurnToTarget(), which derives the direction from the two positions set here.
    AimAt(skillParam, flowParam);
    TurnToTarget(mobaSkill, flowParam);

    const std::string& path = mobaSkill.GetSkillData().GetDataPath();
    if (path.empty()) LogUtils::LogError("PlaySkillfileerror:{0}", path);
    m_SkillFlow = ExecuteSkillFlow(path, flowParam);
    // An empty path, an unknown graph and a graph that fails to start all end up here. The cast is
    // then finished before its first step.
    if (!m_SkillFlow) Abandon();
}

/// Runs the flow faster when the unit attacks more often than the attack's duration allows.
int SkillRuntime::FlowSpeed(const MobaSkill& skill) const {
    constexpr int kNormal = 10000;
    // Only normal attacks are sped up, and not those with a dynamic roll type.
    if (skill.IsDynamicSkillRollType() || !(skill.IsNormalSkill() || skill.IsNormalAvatarSkill()))
        return kNormal;
    const int attackSpeed = m_Owner->GetActorAttrMgr()->GetAttr(ResAttrType::EN_ATTR_ATK_SPEED);
    // The attribute is attacks per second times 10000, so 20000 means one attack every 500 ms.
    // Values below 1 would divide by zero or turn negative and count as one attack in 2000 ms.
    const int interval = attackSpeed < 1 ? 2000 : 10'000'000 / attackSpeed;
    // 64 bits, because the product below exceeds 32 bits once the attack time passes about 214
    // seconds.
    const int64_t attackTime = m_SkillDataCopy.GetSkillAtkTime();
    if (attackTime < 1 || interval >= attackTime) return kNormal;
    // An attack of 800 ms with an interval of 500 ms runs at 16000, which is 1.6 times normal
    // speed. The interval is 0 for attributes above 10 million, hence the lower bound of 1.
    const auto speed = static_cast<int>(attackTime * kNormal / std::max(interval, 1));
    // The interval is shorter than the attack here, so the quotient is above normal speed; a value
    // below 1 can only come from narrowing it to int.
    return speed < 1 ? kNormal : speed;
}

void SkillRuntime::AimAt(const SkillTriggerParam& skillParam, RuntimeFlowParam& flowParam) {
    // Starts out aimed at the caster itself, which is what remains if a cast at a unit comes
    // without one.
    m_CasterSkillPos = m_SkillTargetPos = m_Owner->GetPosition();
    m_SkillTargetObjID = 0;
    // For a cast at a position, a unit in the parameters is ignored: the flow gets no target, and
    // the target id stays 0.
    if (skillParam.inputTargetType == SkillCastInputMode::EN_SKILLINPUT_POS) {
        m_SkillTargetPos = skillParam.skillCastPos;
    } else if (BattleActor* target = skillParam.targetActor) {
        flowParam.targetActor = target;
        m_SkillTargetPos = target->GetPosition();
        m_SkillTargetObjID = target->GetObjectID();
    } else {
        LogUtils::LogError("PlaySkill target is null");
    }
    // Set before TurnToTarget(), which may move m_SkillTargetPos onto the caster, so the flow
    // keeps the point that was aimed at.
    flowParam.targetPos = m_SkillTargetPos;
}

void SkillRuntime::TurnToTarget(const MobaSkill& skill, RuntimeFlowParam& flowParam) {
    constexpr int kSamePositionSq = 1000;  // squared
    m_SkillFaceDir = m_SkillTargetPos - m_CasterSkillPos;
    // Compares squares to avoid a root: an offset of 30 gives 900 and counts as the same place,
    // one of 40 gives 1600 and sets a direction.
    const bool hasDirection = m_SkillFaceDir.magnitudeSq() >= kSamePositionSq;
    if (hasDirection) {
        m_SkillFaceDir.NormalizeD4();
    } else {
        // So short an offset gives no usable direction, so the cast happens on the spot and faces
        // where the unit already looks.
        m_SkillTargetPos = m_CasterSkillPos;
        m_SkillFaceDir = m_Owner->GetFaceDir();
    }
    // Comes after both branches, so the facing direction used as a fallback is reversed as well.
    // The height component is kept.
    if (skill.GetSkillPointType() == SkillPointType::SKILLPOINTTYPE_TARGETOPPOSITEDIR) {
        m_SkillFaceDir.x = -m_SkillFaceDir.x;
        m_SkillFaceDir.z = -m_SkillFaceDir.z;
    }
    flowParam.skillDir = m_SkillFaceDir;
    // Heroes, buildings and passive skills don't turn the unit here, but the flow and the display
    // get the direction in any case.
    if (hasDirection && !m_Owner->IsBuilding() && !m_Owner->IsHero() && !skill.IsPassiveSkill())
        m_Owner->SetFaceDir(m_SkillFaceDir, BattleActorFaceChangeReason::SKILLMOVE);
    BattleDisplayUtils::GetActorDispayEvent().OnCastSkillChangeDir(
        m_Owner->GetBattleActorExport(), m_SkillFaceDir, skill.GetSkillType(),
        skill.GetSkillPointType());
}

SkillRunTimeFlow* SkillRuntime::ExecuteSkillFlow(const std::string& path,
                                                 const RuntimeFlowParam& param) {
    if (path.empty()) return nullptr;
    const FlowTemplate* graph = FlowTemplateMgr::GetFlowTemplate(path);
    if (!graph) {
        LogUtils::LogError("SkillRuntime can not find flow:{0}", path);
        return nullptr;
    }
    auto* flow = BattleObjectPoolMgr::Inst->Alloc<SkillRunTimeFlow>();
    flow->OnStart(param, 0);
    // m_SkillFlow is set only after this method returns. If the cast is stopped while the graph
    // starts, OnStopSkill() just marks it as finished, and OnEnd() stops the flow later.
    if (flow->StartExecute(*graph, param.speed)) return flow;
    // No cast will hold this flow, so it must be ended and released right here.
    flow->OnEnd();
    flow->OnRelease();
    return nullptr;
}

void SkillRuntime::Abandon() {
    // Sends the reports for the break, the end of the attack time and the end of the skill itself,
    // since no node will do it any more. Without them the skill and its owner would not learn that
    // the cast is over.
    OnAttackBreakSkill(true);
    OnFinishAfterRollEnd(true);
    OnSkillDone();
    m_SkillRumTimeStatus = SkillRumTimeStatus::FINISHED;
}

void SkillRuntime::OnFixedUpdate(int elaspedTime) {
    if (!m_SkillFlow || IsFinished()) return;
    SkillRunTimeFlow& flow = *m_SkillFlow;
    // Events that have come in since the last step are handled first. If they finish the flow, no
    // more time is counted, and SkillMgr ends the cast in its next step.
    flow.OnUpdateEvent();
    if (flow.IsFinished())
        m_SkillRumTimeStatus = SkillRumTimeStatus::FINISHED;
    else
        flow.OnFixedUpdate(elaspedTime);
}

int SkillRuntime::GetIdleTime() const {
    // A finished cast must not be idle, or SkillMgr would put off ending it.
    return m_SkillFlow && !IsFinished() ? m_SkillFlow->GetIdleTime() : 0;
}

void SkillRuntime::OnStopSkill() {
    m_SkillRumTimeStatus = SkillRumTimeStatus::FINISHED;
    if (!m_SkillFlow) return;
    // Read before OnEnd(), which may itself finish the flow; afterwards the two cases could not be
    // told apart.
    const bool wasFinished = m_SkillFlow->IsFinished();
    m_SkillFlow->OnEnd();
    const ActorAISystem* ai = m_Owner->GetAISystem();
    // The owner may have moved on to another cast, so the sequence id must match before its
    // fore-swing is broken off. This method can run twice for a cast, once from StopSkill() and
    // again from OnEnd().
    if (!ai->IsSkillBeforeRoll() || ai->GetBevOutputSkillSeqID() != m_SkillSeqID) return;
    if (wasFinished)
        LogUtils::LogError("no node of the graph ends the fore-swing, skillid:{0}",
                           m_SkillDataCopy.GetSkillID());
    Abandon();
}

void SkillRuntime::OnEnd() {
    OnStopSkill();
    // The pointer is cleared before the release, so a flow can't be released twice and nothing
    // reaches it through this cast meanwhile.
    if (SkillRunTimeFlow* flow = std::exchange(m_SkillFlow, nullptr)) flow->OnRelease();
    // The flag spares casts that never used the hit lists from cleaning those of every phase.
    if (std::exchange(m_IsActorUniqueUsed, false)) m_ActorUniqueMgr.Clean();
}

// --- phases ---

const ResSkillPhaseDescExport* SkillRuntime::PhaseOf(int phaseIndex, const char* message) const {
    // Callers do nothing when this is null. Their messages take the phase index as {0} and the
    // skill id as {1}.
    const auto* phase = m_SkillDataCopy.GetSkillPhaseDescByIndex(phaseIndex);
    if (!phase) LogUtils::LogError(message, phaseIndex, m_SkillDataCopy.GetSkillID());
    return phase;
}

void SkillRuntime::DoSearchTarget(TList<BattleActor*>& targetList, const PhaseSearch& search) {
    targetList.Clear();
    const auto* phase =
        PhaseOf(search.phaseIndex, "DoSearchTargetphaseisnull,phaseIndex:{0},skillid:{1}");
    if (!phase) return;
    PooledList<BattleActor*> found;
    m_Owner->GetBattle()->GetSkillMgr()->GetSkillDamagePhaseMgr()->DoSearchTarget(
        &m_SkillDataCopy, *phase, m_Owner, search, *found);
    SkillUtils::DoSkillPhaseTargetStatusCull(m_Owner, &m_SkillDataCopy, *found,
                                             SkillCastMutexType::SKILLCASTMUTEX_NONE);

    // Null if the node does not ask for it or the index has no list; units can then be found again
    // by later searches of the phase.
    ActorUnique* hitActors =
        search.actorUnique ? GetActorUniqueMgr().GetPhaseUnique(search.phaseIndex) : nullptr;
    HitLimit limit(*phase);
    for (BattleActor* actor : *found) {
        // Units that the hit limit then excludes count as hit anyway.
        if (hitActors && actor->IsVaild() && !hitActors->IsActorUnique(actor, true)) continue;
        // Checked after the hit list, so an excepted unit has already been marked as hit and stays
        // excluded from later searches that use the list.
        if (search.exceptActors && search.exceptActors->Contains(actor)) continue;
        // Asked last, so that units dropped above don't take a place within the limit.
        if (limit.Admit(*actor)) targetList.Add(actor);
    }
}

void SkillRuntime::DoSkillEffect(int phaseIndex, BattleActor* target, const LogicVector3&,
                                 const LogicVector3& targetPos, int hitIndex, int skillFlowDmg,
                                 SkillEffectOutParam& outParam) {
    const auto* phase = PhaseOf(phaseIndex, "DoSkillEffectphaseisnull,phaseIndex:{0},skillid:{1}");
    // A shield blocks the whole effect: neither the hit counters nor the reports below are
    // reached, and only outParam tells the node about it.
    if (!phase || IsBlockedBySpellShield(*phase, target, outParam)) return;
    SkillEffectInParam input;
    input.skillPhaseDesc = phase;
    input.castActor = m_Owner;
    input.targetActor = target;
    input.skillDataCopy = &m_SkillDataCopy;
    input.castSkillPos = m_CasterSkillPos;
    input.skillTargetPos = m_SkillTargetPos;
    input.skillTargetObjID = m_SkillTargetObjID;
    input.hitTargetPos = targetPos;
    input.effectTargetCnt = GetSkillEffectHitCnt(phaseIndex);
    input.effectIndex = hitIndex;
    input.skillFlowDmg = skillFlowDmg;
    BattleActor* caster = m_Owner;
    SkillDamagePhaseMgr& phases = *caster->GetBattle()->GetSkillMgr()->GetSkillDamagePhaseMgr();
    // The reports go out only for effects that took place on a unit; an effect without a target
    // unit ends here.
    if (!phases.DoEffect(input, outParam) || !target) return;
    OnSkilIHitInputTarget(target);
    target->OnBeSkilIHit(&m_SkillDataCopy, caster);
}

bool SkillRuntime::IsBlockedBySpellShield(const ResSkillPhaseDescExport& phase, BattleActor* target,
                                          SkillEffectOutParam& outParam) {
    if (phase.chIMMSpell() <= 0 || !target || target->GetLegionType() == m_Owner->GetLegionType())
        return false;
    const int id = target->GetObjectID();
    // Must be read before the unit is added below. The first block needs an active shield, but
    // later hits of the same cast are blocked even if it has gone: with three hits, a shield used
    // up by the first still stops the other two.
    const bool isFirst = !m_SkillRunTimeData.HasContainSpellFieldActor(id);
    if (isFirst &&
        !target->GetBuffMgr()->GetBuffCtrlEffect(BuffEffectType::BUFFEFFECTTYPE_SPELLSHIELD))
        return false;
    m_SkillRunTimeData.AddSpellFieldActor(id);
    outParam.bBehiterSpellSkillShield = PRDFlag::TRUE;
    target->OnSkillSpellShield(m_Owner, isFirst);
    return true;
}

void SkillRuntime::DoSkillEffect_DeadBody(int phaseIndex, int deadBodyObjectID) {
    const auto* phase =
        PhaseOf(phaseIndex, "DoSkillEffect_DeadBodyphaseisnull,phaseIndex:{0},skillid:{1}");
    if (phase)
        m_Owner->GetBattle()->GetSkillMgr()->GetSkillDamagePhaseMgr()->DoEffect_DeadBody(
            &m_SkillDataCopy, *phase, m_Owner, deadBodyObjectID);
}

void SkillRuntime::DoSearchSkillField(TList<SkillField*>& targetList, const PhaseSearch& search) {
    targetList.Clear();
    const auto* phase =
        PhaseOf(search.phaseIndex, "DoSearchSkillFieldphaseisnull,phaseIndex:{0},skillid:{1}");
    if (!phase) return;
    // The phase and search parameters decide alone; the status cull, hit list and hit limit of
    // DoSearchTarget() don't apply to fields.
    m_Owner->GetBattle()->GetSkillMgr()->GetSkillDamagePhaseMgr()->DoSearchSkillField(
        *phase, m_Owner, search, targetList);
}

void SkillRuntime::DoBulletSearch(TList<BattleActor*>& targetList, const LogicVector3& center,
                                  const LogicVector3& centerDir, int width, int height) {
    targetList.Clear();
    // Needs no phase, so nothing is culled or remembered here, and a caller that must not hit a
    // unit twice has to keep track itself.
    BattleMapUtils::FindMapActorsByRect(targetList, m_Owner->GetBattle(), center, centerDir, width,
                                        height, static_cast<int>(m_Owner->GetTeamType()),
                                        static_cast<int>(TeamLegionType::LEGION_ENEMY), true);
}

// --- reports from nodes ---

template <class Report>
void SkillRuntime::NotifySkill(const char* message, Report report) const {
    // The skill is looked up for each report instead of being kept as a pointer. If the owner no
    // longer has it, the report is dropped and logged, including the part meant for the owner.
    if (MobaSkill* skill = GetRunMobaSkill())
        report(*skill);
    else
        LogUtils::LogError(message, m_SkillDataCopy.GetSkillGroupID());
}

MobaSkill* SkillRuntime::GetRunMobaSkill() const {
    return m_Owner ? m_Owner->GetActorSkillMgr()->GetCastSkill(m_SkillDataCopy.GetSkillGroupID())
                   : nullptr;
}

void SkillRuntime::OnFinishQianyao() {
    NotifySkill("LocalSkillRuntimeOnFinishQianyaomobaSkillisnull,m_SkillGroupID:{0}",
                [&](auto& skill) {
                    // The skill is updated before its owner is told, so the owner's reaction sees
                    // the new state.
                    skill.OnFinishQianyao();
                    m_Owner->OnSkillBerforeAttkRoll(&skill, m_SkillSeqID);
                });
}

void SkillRuntime::OnFinishAfterRollEnd(bool bBreakSkill) {
    NotifySkill("LocalSkillRuntimeOnSkillDonemobaSkillisnull,m_SkillGroupID:{0}", [&](auto& skill) {
        skill.OnFinishAtttackTime(bBreakSkill);
        m_Owner->OnSkillAtttackTimeEnd(skill.GetSkillID(), m_SkillSeqID);
    });
}

void SkillRuntime::OnAttackBreakSkill(bool bQianyao) {
    NotifySkill("LocalSkillRuntimeOnAttackBreakSkillmobaSkillisnull,m_SkillGroupID:{0}",
                [&](auto& skill) {
                    // Only a cast before or after its strike changes state; in other states the
                    // skill keeps its own, but the owner is told of the break regardless.
                    if (skill.GetCastState() == Bev_SkillCastState::BEVSKILL_CAST_BEFOREROCK ||
                        skill.GetCastState() == Bev_SkillCastState::BEVSKILL_CAST_AFTERROCK)
                        skill.SetCastState(Bev_SkillCastState::BEVSKILL_CAST_BEBREAKFINISHED);
                    m_Owner->OnSkillBeBreak(&skill, bQianyao, m_SkillSeqID);
                });
}

void SkillRuntime::OnSkillChatStart(int duraTime) {
    NotifySkill("LocalSkillRuntimeOnSkillChatStartmobaSkillisnull,m_SkillGroupID:{0}",
                [&](auto& skill) { m_Owner->OnSkillChatStart(&skill, duraTime); });
}

void SkillRuntime::OnSkillChatEnd(bool bBreak) {
    NotifySkill("LocalSkillRuntimeOnSkillChatEndmobaSkillisnull,m_SkillGroupID:{0}",
                [&](auto& skill) { m_Owner->OnSkillChatEnd(&skill, bBreak); });
}

void SkillRuntime::OnSkillDone() {
    NotifySkill("LocalSkillRuntimeOnSkillDonemobaSkillisnull,m_SkillGroupID:{0}",
                [&](auto& skill) { m_Owner->OnSkillDone(&skill, m_SkillSeqID); });
}

void SkillRuntime::OnSkilIHitInputTarget(BattleActor* target) {
    constexpr int kMaxReports = 2;
    // Only hits on the unit the cast was aimed at are reported, and at most two for each cast: a
    // third hit applies its effect but is not reported.
    if (GetSkillInputTargetType() != SkillCastInputMode::EN_SKILLINPUT_ACTOR || !target ||
        target->GetObjectID() != m_SkillTargetObjID || m_SkillInputTargetHitCnt >= kMaxReports)
        return;
    ++m_SkillInputTargetHitCnt;
    m_Owner->OnSkilIHitInputTarget(&m_SkillDataCopy, target);
}

void SkillRuntime::State(StateVisitor& visit) const {
    visit("m_SkillSeqID", m_SkillSeqID);
    visit("m_Owner", m_Owner);
    visit("m_SkillRumTimeStatus", m_SkillRumTimeStatus);
    visit("m_SkillDataCopy", m_SkillDataCopy);
    visit("m_SkillTargetObjID", m_SkillTargetObjID);
    visit("m_CasterSkillPos", m_CasterSkillPos);
    visit("m_SkillTargetPos", m_SkillTargetPos);
    visit("m_SkillFaceDir", m_SkillFaceDir);
    visit("m_IsActorUniqueUsed", m_IsActorUniqueUsed);
    visit("m_ActorUniqueMgr", m_ActorUniqueMgr);
    visit("m_SkillTriggerParam", m_SkillTriggerParam);
    visit("m_SkillInputTargetHitCnt", m_SkillInputTargetHitCnt);
    visit("m_SkillRunTimeData", m_SkillRunTimeData);
    visit("m_SkillFlow", m_SkillFlow);
}

// --- counters ---

ActorUnique::UANode* ActorUnique::Find(const BattleActor& actor) {
    if (!mNodeList) return nullptr;
    TList<UANode>& list = **mNodeList;  // never empty; long for shots that pierce a crowd
    // Taking the address of the first entry needs a list with at least one, which Add() ensures by
    // filling the list as soon as it creates it. The returned pointer must not be kept across an
    // Add(), which can move the entries.
    UANode* const end = &list[0] + list.Count();
    UANode* const node = std::find_if(
        &list[0], end, [id = actor.GetInsId()](const UANode& n) { return n.ActorId == id; });
    return node == end ? nullptr : node;
}

void ActorUnique::Add(const BattleActor& actor) {
    if (!mNodeList) mNodeList.emplace();
    (*mNodeList)->Add({actor.GetInsId(), 1});
}

bool ActorUnique::IsActorUnique(const BattleActor* actor, bool addToUnique) {
    // A null unit counts as not unique, so callers skip it just like one that was hit before.
    if (!actor || Find(*actor)) return false;
    if (addToUnique) Add(*actor);
    return true;
}

bool ActorUnique::IsActorMoreThen(const BattleActor* actor, int count) {
    const UANode* node = Find(*actor);
    // Strictly more: with a count of 2, a unit entered twice gives false and one entered three
    // times gives true.
    return node && node->Count > count;
}

void ActorUnique::AddActorOneTimes(const BattleActor* actor) {
    // Add() starts at 1, so the count includes the first time.
    if (UANode* node = Find(*actor))
        ++node->Count;
    else
        Add(*actor);
}

void ActorUnique::State(StateVisitor& visit) const {
    // A list that was never created is reported as an empty one, so both look the same to the
    // visitor.
    static const TList<UANode> none;
    visit("mNodeList", mNodeList ? **mNodeList : none);
}

void ActorUnique::UANode::State(StateVisitor& visit) const {
    visit("ActorId", ActorId);
    visit("Count", Count);
}

ActorUnique* ActorUniqueMgr::GetPhaseUnique(int phase) {
    // The cast turns a negative index into a huge one, so a single comparison rejects -1 as well
    // as indices past the end.
    return static_cast<size_t>(phase) < phaseUnique.size() ? &phaseUnique[phase] : nullptr;
}

void ActorUniqueMgr::Clean() {
    for (ActorUnique& unique : phaseUnique) unique.Clean();
}

void ActorUniqueMgr::State(StateVisitor& visit) const {
    visit("phaseUnique", phaseUnique);
}

void SkillRunTimeData::Clear() {
    m_HitCounter = {};
    m_SpellFieldActorList.Clear();
}

void SkillRunTimeData::AddHits(int phase, int count) {
    // Hits of a phase outside the table are not counted, and GetHitCounter() returns 0 for it.
    if (static_cast<size_t>(phase) < m_HitCounter.size()) m_HitCounter[phase] += count;
}

int SkillRunTimeData::GetHitCounter(int phase) const {
    return static_cast<size_t>(phase) < m_HitCounter.size() ? m_HitCounter[phase] : 0;
}

void SkillRunTimeData::AddSpellFieldActor(int iObjectID) {
    // Keeps each id once, however many hits of the cast a shield blocks.
    if (!HasContainSpellFieldActor(iObjectID)) m_SpellFieldActorList.Add(iObjectID);
}

bool SkillRunTimeData::HasContainSpellFieldActor(int iObjectID) const {
    return m_SpellFieldActorList.Contains(iObjectID);
}

void SkillRunTimeData::State(StateVisitor& visit) const {
    visit("m_HitCounter", m_HitCounter);
    visit("m_SpellFieldActorList", m_SpellFieldActorList);
}
