/*
 * Runs the AI of one unit: it owns the vision, sense, skill decision and command parts and drives
 * a behavior tree borrowed from ActorMgr. OnFixedUpdate lets the unit see, updates its battle
 * state and then runs the tree. Commands reach the tree through m_AINodeInputParam, while skill
 * callbacks report the progress of a cast in m_AINodeOutputParam. OnCreate must come before Init,
 * which fetches the tree, and Clear must come before OnDestroy. Because a running tree can reset
 * its own AI, a replaced tree is parked in m_DetachedTrees until the run is over.
 */
#include "battle/ai/ActorAISystem.h"

#include "base/StateVisitor.h"
#include "battle/actors/ActorMgr.h"
#include "battle/actors/ActorTypes.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorBlackboard.h"
#include "battle/actors/moves/ActorMoveAgent.h"
#include "battle/actors/states/ActorBehaviorMgr.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/actors/teams/BattleTeamBlackboard.h"
#include "battle/ai/ActorAIConfig.h"
#include "battle/ai/ActorAISense.h"
#include "battle/ai/ActorAIVision.h"
#include "battle/ai/tree/BevNode.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/core/BattleUtils.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "battle/skills/casts/BattleActorSkillMgr.h"
#include "battle/skills/casts/CastTypes.h"
#include "battle/skills/casts/MobaSkill.h"
#include "battle/skills/casts/SkillAttkRollBuff.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Monsters.h"
#include "tables/battle/SkillTypes.h"

using enum Bev_SkillCastState;
using enum Actor_BroadCastType;

namespace {

// Monsters get the common vision, although CreateSense gives them a sense of their own. Towers and
// bases share one class.
std::unique_ptr<ActorAIVision> CreateVision(BattleActorType type) {
    switch (type) {
        case BattleActorType::HERO:
            return std::make_unique<ActorAIHeroVision>();
        case BattleActorType::DOGFACE:
            return std::make_unique<ActorAIDogfaceVision>();
        case BattleActorType::TOWER:
        case BattleActorType::BASE:
            return std::make_unique<ActorAIBuildingVision>();
        default:
            return std::make_unique<ActorAICommonVision>();
    }
}

std::unique_ptr<ActorAISense> CreateSense(BattleActorType type) {
    switch (type) {
        case BattleActorType::DOGFACE:
            return std::make_unique<ActorDogfaceAISense>();
        case BattleActorType::MONSTER:
            return std::make_unique<ActorAIMonsterSense>();
        default:
            return std::make_unique<ActorAISense>();
    }
}

/// False for units that attack on sight.
bool WaitsForAttack(const BattleActor& actor) {
    return actor.GetAIAttackType() != AIAttackType::AIATKTYPE_AUTO;
}

/// Prevents others from casting the same skill on the same target or in the same team.
void RegisterMutex(const MobaSkill& skill, const BattleActor& caster, const BattleActor& target) {
    const MobaSkillData& data = skill.GetSkillData();
    // Without a configured mutex time the mark lasts as long as the skill's before-roll phase. A
    // configured 0 with a before-roll time of 400 gives 400.
    const int duration = data.GetSkillCastMutexTypeTime() >= 1 ? data.GetSkillCastMutexTypeTime()
                                                               : data.GetSkillBeforeRollTime();
    if (data.GetSkillCastMutexType() == SkillCastMutexType::SKILLCASTMUTEX_SAMETEAM) {
        target.GetBattleTeam()->GetTeamBlackboard()->OnAddCastSkillMutex(skill.GetSkillGroupID(),
                                                                         duration);
    } else if (data.GetSkillCastMutexType() == SkillCastMutexType::SKILLCASTMUTEX_SAMETARGET) {
        // Teams may allow several healers to use the same healing skill on one unit. In that case
        // no mark is set.
        const bool canStack = data.GetAICastSkillType() == SkillAICastType::SKILLAICASTTYPE_REHP &&
                              caster.GetBattleTeam()->GetActorAIConfig()->GetCastSkillMutexReHp();
        if (!canStack)
            target.GetAISystem()->m_ActorAISkillDecision.AddSkillMutexFilter(
                skill.GetSkillGroupID(), duration);
    }
}

}  // namespace

// Destroying a unique_ptr needs the complete type of its object. The headers of the vision and
// sense classes are included here.
ActorAISystem::ActorAISystem() = default;
ActorAISystem::~ActorAISystem() = default;

// The vision and sense classes depend on the unit's type, so the type must be set before this
// call. No tree exists until Init.
void ActorAISystem::OnCreate(BattleActor* actor) {
    m_Owner = actor;
    m_ActorAISkillDecision.OnCreate(actor);
    m_ActorAICmdSystem.OnCreate(actor);
    m_ActorAIVision = CreateVision(actor->GetActorType());
    m_ActorAISense = CreateSense(actor->GetActorType());
    m_ActorAIVision->OnCreate(actor);
    m_ActorAISense->OnCreate(actor);
    m_CaculatePathRequest = std::make_unique<ActorCaculatePathRequest>();
}

// The tree pointer is only dropped here and not given back to ActorMgr. Clear does that, and it
// needs the owner, the vision and the sense, so it has to run before this.
void ActorAISystem::OnDestroy() {
    m_ActorAIVision.reset();
    m_ActorAISense.reset();
    m_CaculatePathRequest.reset();
    m_BevRootNode = nullptr;
    m_Owner = nullptr;
}

// An id below 1 creates no tree, and OnFixedUpdate then does nothing. Automatic control starts
// switched off; EnableAI and WakeUp switch it on.
void ActorAISystem::Init(int bevId) {
    m_AIId = bevId;
    m_ActorAISkillDecision.Init();
    m_ActorAICmdSystem.Init();
    m_ActorAIVision->Init();
    m_ActorAISense->Init();
    CreateBevTree();
    EnableAutoAI(false);
}

void ActorAISystem::Clear() {
    m_ActorAISkillDecision.Clear();
    m_ActorAICmdSystem.Clear();
    m_ActorAIVision->Clear();
    m_ActorAISense->Clear();
    m_AINodeInputParam.Clear();
    m_HasAFloorLock = false;
    m_AINodeOutputParam.Clear();
    // This must come before m_AIId is set to 0 below, since the tree is handed back under its id.
    DeleteBevTree();
    m_CaculatePathRequest->Clear();
    m_AIBuildAutoCancelParam.Clear();
    lockTrget = nullptr;
    m_bEnableAI = m_bEnableCmd = m_bEnbaleBevTree = true;
    m_bOpenVisual = m_CmdbOpenVisual = true;
    // Set directly and not through SetEnterBattle, so the owner is not told of a status change and
    // no battle time is recorded.
    m_bInBattle = false;
    m_LastEnterBattleTime = 0;
    m_AIId = 0;
}

void ActorAISystem::Reset() {
    // Clear sets m_AIId to 0, so the id has to be saved first.
    const int bevId = m_AIId;
    Clear();
    Init(bevId);
}

void ActorAISystem::CreateBevTree() {
    // An existing tree is kept, so a repeated call cannot lose a borrowed one.
    if (!m_BevRootNode && m_AIId > 0)
        m_BevRootNode = m_Owner->GetBattle()->GetActorMgr()->CreateBevNode(m_AIId);
}

/// A running tree can kill its own unit or reset its AI. Then it must return before it is reused.
void ActorAISystem::DeleteBevTree() {
    if (!m_BevRootNode) return;
    // The id is stored along with the tree, because m_AIId may be 0 or belong to a new tree by the
    // time DeleteDetachedTrees runs.
    if (m_IsTreeRunning)
        m_DetachedTrees.Add({m_AIId, m_BevRootNode});
    else
        m_Owner->GetBattle()->GetActorMgr()->DeleteBevNode(m_AIId, m_BevRootNode);
    m_BevRootNode = nullptr;
}

void ActorAISystem::EnableAI(bool val) {
    // Going from disabled to enabled starts afresh with a new tree, so old commands and cast
    // states are not resumed. Enabling an AI that is already enabled must not reset it. Disabling
    // keeps the state and merely stops the updates.
    if (!m_bEnableAI && val) {
        Reset();
        EnableAutoAI(true);
    }
    m_bEnableAI = val;
}

// Reverses what OnBackSpawnFinished switches off for units that wait for an attack.
void ActorAISystem::WakeUp() {
    m_CmdbOpenVisual = true;
    m_bEnbaleBevTree = true;
    EnableAutoAI(true);
}

void ActorAISystem::OnFixedUpdate(int elapsedTime) {
    if (!m_BevRootNode) return;
    // This comes before the m_bEnableAI check because the marks are set by other units and must
    // run out even while this unit's AI is disabled.
    if (m_HasSkillMutex) m_ActorAISkillDecision.OnFixedUpdate(elapsedTime);
    if (!m_bEnableAI) return;
    // Both flags must be set. Vision runs before UpdateInBattle and the tree so that these work
    // with the target of this frame.
    if (m_bOpenVisual && m_CmdbOpenVisual) m_ActorAIVision->OnFixedUpate(elapsedTime);
    UpdateInBattle();
    if (m_bEnbaleBevTree) RunTree();
    // Commands for the current frame are cleared after the tree has had its chance to read them.
    // Earlier, the tree would miss them; if they stayed, it would see them again in the next
    // frame.
    if (m_HasCurFrameCmd) m_ActorAICmdSystem.ClearAllCurFrameCmd();
    UpdateForceLockActor();
}

void ActorAISystem::RunTree() {
    // The pointer is kept to detect whether the tree was replaced during the run. The comparison
    // is reliable because a detached tree is not handed back yet, so it cannot be borrowed again
    // as the new one.
    BevNode* const tree = m_BevRootNode;
    if (!tree) return;
    const BevNodeInputParam input{m_Owner, nullptr};
    BevNodeOutputParam output;
    m_IsTreeRunning = true;
    tree->Evaluate(input);
    // Evaluate may already have removed or replaced the tree. The old one must then not be ticked,
    // and a new one first runs in the next update.
    if (tree == m_BevRootNode) tree->Tick(input, output);
    // The flag is cleared before the parked trees are handed back, so a later DeleteBevTree
    // returns its tree directly again.
    m_IsTreeRunning = false;
    if (tree != m_BevRootNode) DeleteDetachedTrees();
}

void ActorAISystem::DeleteDetachedTrees() {
    // Several trees can be waiting if the AI was reset more than once during a single run.
    for (const DetachedTree& tree : m_DetachedTrees)
        m_Owner->GetBattle()->GetActorMgr()->DeleteBevNode(tree.id, tree.root);
    m_DetachedTrees.Clear();
}

void ActorAISystem::UpdateInBattle() {
    // This only ends a battle, once the target is lost. For monsters, OnAITargetChange starts it.
    if (m_bInBattle && !m_ActorAIVision->GetTarget()) SetEnterBattle(false);
}

void ActorAISystem::UpdateForceLockActor() {
    // A forced lock ends by itself when the locked unit is gone or dead.
    if (m_bForceLockActor && (!m_ForceLockActor || !m_ForceLockActor->IsALive()))
        SetForceLockActor(false, nullptr);
}

bool ActorAISystem::GetAutoFlag(Bev_AIAutoControlType type) const {
    return m_bAutoBevFlag[static_cast<size_t>(type)];
}

void ActorAISystem::SetAutoFlag(Bev_AIAutoControlType type, bool val) {
    m_bAutoBevFlag[static_cast<size_t>(type)] = val;
}

void ActorAISystem::ChangeAIAutoStatus(MobaSkill* mobaSkill) {
    // Only units under team group control are affected. If their automatic normal attack is off,
    // seeking targets is switched off too.
    if (!m_Owner->IsTeamGroupControl()) return;
    if (!GetAutoFlag(Bev_AIAutoControlType::BEV_AUTO_NORMALSKILL))
        SetAutoFlag(Bev_AIAutoControlType::BEV_AUTO_SEEKTARGET, false);
    // Casting anything other than a normal attack discards a delayed cast command, while a normal
    // attack leaves it waiting.
    if (mobaSkill->GetSkillData().GetSkillType() != SkillType::SKILLTYPE_NORMAL)
        m_ActorAICmdSystem.RemoveDelayCmd(Bev_Command::BEVCMD_CASTSKILL);
}

void ActorAISystem::SetForceLockActor(bool flag, BattleActor* target) {
    m_bForceLockActor = flag;
    m_ForceLockActor = target;
}

void ActorAISystem::OnPreCastSkill(MobaSkill* mobaSkill, bool hasBeforeRock,
                                   SkillInputCastType castType, BattleActor* target,
                                   int iSkillSeqID) {
    // Passive skills and skills without a before-roll phase leave the cast state alone, so they
    // cannot overwrite a cast in progress. The sequence id stored here is what the later callbacks
    // compare with.
    if (castType != SkillInputCastType::PASSIVE && hasBeforeRock) {
        SetCastSkillState(BEVSKILL_CAST_BEFOREROCK);
        SetBevOutputCastSkill(mobaSkill, iSkillSeqID);
        m_Owner->GetBuffMgr()->SetSkillAttkRollBuff(mobaSkill->GetSkillData());
    }
    // The mark is set for every cast that has a target, including passive ones.
    if (target) RegisterMutex(*mobaSkill, *m_Owner, *target);
}

void ActorAISystem::OnSkillBerforeAttkRoll(int /*skillID*/, int skillSeqID) {
    // An event counts only for the current cast: if cast 8 has replaced cast 7, a late event of 7
    // must not end the before-roll phase of 8.
    if (skillSeqID != GetBevOutputSkillSeqID() || !IsSkillBeforeRoll()) return;
    m_Owner->GetBuffMgr()->ClearSkillAttkRollBuff();
    // With automatic normal attacks the unit still goes through the after phase, which
    // OnSkillAtttackTimeEnd ends. Otherwise the cast counts as finished right away.
    SetCastSkillState(GetAutoFlag(Bev_AIAutoControlType::BEV_AUTO_NORMALSKILL)
                          ? BEVSKILL_CAST_AFTERROCK
                          : BEVSKILL_CAST_FINISHED);
}

void ActorAISystem::OnSkillAtttackTimeEnd(int /*skillID*/, int skillSeqID) {
    // Both phases are accepted, so the cast also finishes if its end is reported while it is still
    // in the before phase.
    if (skillSeqID == GetBevOutputSkillSeqID() && (IsSkillBeforeRoll() || IsSkillAfterRoll()))
        SetCastSkillState(BEVSKILL_CAST_FINISHED);
}

void ActorAISystem::OnSkillBeBreak(MobaSkill* /*mobaSkill*/, bool /*bBerforeAttkRoll*/,
                                   int skillSeqID) {
    // A break matters only in the before phase. Later the roll buff is already cleared, and
    // OnSkillAtttackTimeEnd completes the cast.
    if (skillSeqID != GetBevOutputSkillSeqID() || !IsSkillBeforeRoll()) return;
    m_Owner->GetBuffMgr()->ClearSkillAttkRollBuff();
    SetCastSkillState(BEVSKILL_CAST_BEBREAKFINISHED);
}

void ActorAISystem::OnSkillChatStart(MobaSkill* mobaSkill) {
    if (!mobaSkill) return;
    m_AINodeOutputParam.curChatSkillGroupID = mobaSkill->GetSkillGroupID();
    m_AINodeOutputParam.curSkillChatState = Bev_SkillChatState::SKILLCHAT_CAST_START;
    m_AINodeOutputParam.bSkillChatCanCmdMove = mobaSkill->GetSkillData().GetSkillChatCanCmdMove();
}

void ActorAISystem::OnSkillChatEnd(MobaSkill* mobaSkill, bool bBreak) {
    // The end of another skill group must not clear the current chat state. A group id of 0 stands
    // for no chat skill.
    if (!mobaSkill || mobaSkill->GetSkillGroupID() != m_AINodeOutputParam.curChatSkillGroupID)
        return;
    m_AINodeOutputParam.curChatSkillGroupID = 0;
    m_AINodeOutputParam.curSkillChatState = bBreak ? Bev_SkillChatState::SKILLCHAT_CAST_BREAKEND
                                                   : Bev_SkillChatState::SKILLCHAT_CAST_END;
    m_AINodeOutputParam.bSkillChatCanCmdMove = true;
}

void ActorAISystem::OnBeAttacked(BattleActor* pAttacker, const SkillDataCopy* /*skillData*/,
                                 int /*iDamageValue*/) {
    m_ActorAISense->OnBroadCast(ACTORBORADCAST_BEATTACK, pAttacker);
}

void ActorAISystem::OnAttack(BattleActor* pTarget) {
    // Only monsters pass on their own attacks, whereas OnBeAttacked reports to the sense of any
    // unit.
    if (m_Owner->IsMonster()) m_ActorAISense->OnBroadCast(ACTORBORADCAST_ATTACK, pTarget);
}

/// Long-range units step back when their target comes too close.
void ActorAISystem::CheckKeepAtkDistance() {
    const BattleActor* target = m_ActorAIVision->GetTarget();
    const int64_t distance = m_Owner->GetKeepAtkDistance();
    const int now = m_Owner->GetBattle()->GetBattleAccuTime();
    // With a keep distance of 300, a target at 250 triggers the step back (62500 < 90000), but one
    // at exactly 300 does not. A keep distance below 1 turns this off. The cooldown counts from
    // the last time the unit entered battle, and a step back that is already triggered is not
    // started again. The 64-bit distance keeps the square from overflowing.
    if (target && m_bInBattle && distance >= 1 && !IsBevKeepAtkDistanceTrigger() &&
        now - m_LastEnterBattleTime > m_Owner->GetKeepAtkDisCD() &&
        BattleUtils::GetBattleActorDistanceSq(m_Owner, target) < distance * distance)
        SetBevKeepAtkDistanceParam(true, target->GetPosition(), now);
}

void ActorAISystem::OnAITargetChange(BattleActor* newTarget, BattleActor* lastTarget) {
    // Losing the target ends the battle for every kind of unit.
    if (!newTarget) return SetEnterBattle(false);
    if (m_Owner->IsDogface() || m_Owner->IsCreaturesSummoned()) CheckKeepAtkDistance();
    // Only a monster that had no target before enters battle here. Switching from one target to
    // another changes nothing.
    if (!m_Owner->IsMonster() || lastTarget) return;
    // Units that wait for an attack may have their tree switched off since they returned to their
    // spawn point, so they are woken before the battle starts.
    if (WaitsForAttack(*m_Owner)) WakeUp();
    SetEnterBattle(true);
}

void ActorAISystem::SetEnterBattle(bool bVal) {
    if (m_bInBattle == bVal) return;
    // The field is set before the owner is notified, so a nested call with the same value returns
    // at once and cannot loop.
    m_bInBattle = bVal;
    m_Owner->OnBattleStatusChange(bVal);
}

void ActorAISystem::OnBattleStatusChange(bool bInBattle) {
    if (m_Owner->IsDogface() || m_Owner->IsCreaturesSummoned()) {
        // On entering battle, m_LastEnterBattleTime still holds the previous entry, because it is
        // updated further down. If that was at 10000 and the cooldown is 2000, entering at 13000
        // can trigger a step back at once. Updating the time first would make the difference 0 and
        // prevent this.
        CheckKeepAtkDistance();
    } else if (m_Owner->IsMonster()) {
        BattleActor* target = m_ActorAIVision->GetTarget();
        if (bInBattle && target) m_ActorAISense->OnBroadCast(ACTORBORADCAST_ENTERBATTLE, target);
        // A monster that leaves battle is sent back to its spawn point. OnBackSpawnFinished runs
        // when it has arrived.
        if (!bInBattle) SetBackSpwanTrigger(true);
    } else if (!m_Owner->IsHero() && m_Owner->IsPet()) {
        SetAutoFlag(Bev_AIAutoControlType::BEV_AUTO_FOLLOWTARGET, true);
    }
    const int now = m_Owner->GetBattle()->GetBattleAccuTime();
    if (bInBattle) {
        m_LastEnterBattleTime = now;
        return;
    }
    SetBevKeepAtkDistanceFinished();
    // A time of 0 means that no battle has started since Clear, so there is nothing to add.
    // Entering at 5000 and leaving at 12000 adds 7000.
    if (m_LastEnterBattleTime >= 1)
        m_Owner->GetActorBlackboard()->AddInBattleTime(now - m_LastEnterBattleTime);
}

void ActorAISystem::OnBackSpawnFinished() {
    SetEnterBattle(false);
    // Units that do not attack on sight go to sleep: their tree stays off until WakeUp.
    if (WaitsForAttack(*m_Owner)) {
        EnableAutoAI(false);
        m_bEnbaleBevTree = false;
    }
    // These two types also stop looking for targets until WakeUp. Other waiting units keep their
    // vision, and a target found by it can wake a monster through OnAITargetChange.
    const AIAttackType type = m_Owner->GetAIAttackType();
    if (type == AIAttackType::AIATKTYPE_PASSIVE || type == AIAttackType::AIATKTYPE_GUARD_MINE_AUTO)
        m_CmdbOpenVisual = false;
    m_Owner->GetActorBehaviorMgr()->OnEndAllRunStatus();
    constexpr auto kReason = BattleActorFaceChangeReason::BACKSPAWN;
    // The unit turns back to its spawn direction. The logic is set first, because the display call
    // below reads the result with GetFaceDir.
    m_Owner->SetFaceDir(m_Owner->GetSpawnTransform().faceToD4, kReason);
    ActorDispayEventDispatcher& display = BattleDisplayUtils::GetActorDispayEvent();
    display.SetRatation(m_Owner->GetBattleActorExport(), m_Owner->GetFaceDir(), kReason);
    display.ActorAnimationCrossFade(m_Owner->GetBattleActorExport(), "idle");
}

ActorCaculatePathRequest* ActorAISystem::GetActorCaculatePathRequest() const {
    return m_CaculatePathRequest.get();
}

bool ActorAISystem::HasBevNodeRun() const {
    return m_BevRootNode && m_BevRootNode->GetActiveNode();
}

void ActorAISystem::SetBevOutputCastSkill(MobaSkill* mobaSkill, int iSkillSeqID) {
    // The group id is stored instead of the pointer, so a skill that is forgotten later leaves no
    // dangling pointer in the output. GetBevOutputCastSkill looks the skill up again.
    m_AINodeOutputParam.curCastSkillGroupID = mobaSkill->GetSkillGroupID();
    m_AINodeOutputParam.curSkillSeqID = iSkillSeqID;
    m_AINodeOutputParam.moveFaceType = mobaSkill->GetSkillData().GetSkillBeforeRollMoveFaceType();
}

MobaSkill* ActorAISystem::SkillOfGroup(int skillGroupID) const {
    // Ids below 1 mean that no skill is set, such as the 0 written by OnSkillChatEnd.
    return skillGroupID < 1 ? nullptr
                            : m_Owner->GetActorSkillMgr()->GetSkillByGroupID(skillGroupID);
}
MobaSkill* ActorAISystem::GetBevOutputCastSkill() const {
    return SkillOfGroup(m_AINodeOutputParam.curCastSkillGroupID);
}
MobaSkill* ActorAISystem::GetBevChatCastSkill() const {
    return SkillOfGroup(m_AINodeOutputParam.curChatSkillGroupID);
}

void ActorAISystem::SetBevAFloorLastChaseEndTime() {
    m_AINodeInputParam.afloorParam.lastChaseEndTime = m_Owner->GetBattle()->GetBattleAccuTime();
}

void ActorAISystem::OnForgetSkill(const MobaSkill* skill) {
    // The orders hold plain pointers to skills, so they must be cleared before the skill goes
    // away. The cast orders lose only their skill, while the seek order is cleared as a whole,
    // including its target.
    AINodeInputParam& orders = m_AINodeInputParam;
    if (orders.cmdCastSkillParam->mobaSkill == skill) orders.cmdCastSkillParam->mobaSkill = nullptr;
    if (orders.cmdCastNormalSkillParam->mobaSkill == skill)
        orders.cmdCastNormalSkillParam->mobaSkill = nullptr;
    if (orders.skillSeekTargetParam.mobaSkill == skill) orders.skillSeekTargetParam.Clear();
}

void ActorAISystem::SetInputParamCmdSkill(MobaSkill* skill, SkillCastInputMode inputTargetType,
                                          const LogicVector3& castPos, BattleActor* lockTarget) {
    // extParamPos is not written here and keeps its earlier value. Callers that need it use the
    // overload below.
    CmdCastSkillParam& param = *m_AINodeInputParam.cmdCastSkillParam;
    param.mobaSkill = skill;
    param.inputTargeType = inputTargetType;
    param.skillCastPos = castPos;
    param.lockTarget = lockTarget;
}

void ActorAISystem::SetInputParamCmdSkill(MobaSkill* skill, SkillCastInputMode inputTargetType,
                                          const LogicVector3& castPos, BattleActor* lockTarget,
                                          const LogicVector3& extParamPos) {
    SetInputParamCmdSkill(skill, inputTargetType, castPos, lockTarget);
    m_AINodeInputParam.cmdCastSkillParam->extParamPos = extParamPos;
}

// Normal attacks have a parameter block of their own, so such an order does not overwrite a skill
// order that is still waiting.
void ActorAISystem::SetInputParamCmdNormalSkill(MobaSkill* skill,
                                                SkillCastInputMode inputTargetType,
                                                const LogicVector3& castPos,
                                                BattleActor* lockTarget) {
    *m_AINodeInputParam.cmdCastNormalSkillParam = {skill, inputTargetType, castPos, lockTarget};
}

// m_DetachedTrees is not visited: it only holds trees during a run and is empty again after
// RunTree.
void ActorAISystem::State(StateVisitor& visit) const {
    visit("m_AIId", m_AIId);
    visit("m_ActorAIVision", m_ActorAIVision);
    visit("m_ActorAICmdSystem", m_ActorAICmdSystem);
    visit("m_ActorAISkillDecision", m_ActorAISkillDecision);
    visit("m_BevRootNode", m_BevRootNode);
    visit("m_AINodeInputParam", m_AINodeInputParam);
    visit("m_AINodeOutputParam", m_AINodeOutputParam);
    visit("m_CaculatePathRequest", m_CaculatePathRequest);
    visit("m_bEnableAI", m_bEnableAI);
    visit("m_bEnableCmd", m_bEnableCmd);
    visit("m_bEnbaleBevTree", m_bEnbaleBevTree);
    visit("m_bAutoBevFlag", m_bAutoBevFlag);
    visit("m_bOpenVisual", m_bOpenVisual);
    visit("m_CmdbOpenVisual", m_CmdbOpenVisual);
    visit("m_bInBattle", m_bInBattle);
    visit("m_LastEnterBattleTime", m_LastEnterBattleTime);
    visit("m_bForceLockActor", m_bForceLockActor);
    visit("m_ForceLockActor", m_ForceLockActor);
    visit("lockTrget", lockTrget);
}
