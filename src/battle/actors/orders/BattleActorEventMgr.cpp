/*
 * Turns queued orders into state that a unit's AI acts on, or into casts made at once. Player
 * input enters through AddAsynEventCmd and reaches the queue directly or by way of the network,
 * and OnFixedUpdate hands each queued order to the Run overload for its kind. Moves and attacks
 * first cancel what earlier orders set, then raise their own trigger and break off the current
 * cast. Cast orders either cast directly or send the AI a pointer to parameters kept in this
 * object, so the object must outlive the message.
 */
#include "battle/actors/orders/BattleActorEventMgr.h"

#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/actors/orders/OrderTypes.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/ai/ActorAIVision.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleNetInterface.h"
#include "battle/core/BattleUtils.h"
#include "battle/map/BattleMapUtils.h"
#include "battle/protocol/Connection.h"
#include "battle/protocol/FrameCommands.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "battle/skills/buffs/Buff.h"
#include "battle/skills/casts/BattleActorSkillMgr.h"
#include "battle/skills/casts/MobaSkill.h"
#include "battle/skills/phases/SkillUtils.h"
#include "foundation/LogUtils.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Buffs.h"
#include "tables/battle/SkillTypes.h"

namespace {

// Leaves out skillGroupID and bSeekTarget: callers have already found the skill, and only the
// command for the AI carries the seek flag.
SkillTriggerParam TriggerParam(const BattleActorEventArgs_CastSkill& args) {
    return {.inputTargetType = args.inputTarget,
            .skillCastPos = args.skillCastPos,
            .targetActor = args.target.Get(),
            .extParam1 = args.extParam1,
            .extParamPos = args.extParamPos};
}

/// Skills that are cast without the AI.
bool IsCastAtOnce(const MobaSkill* skill) {
    const SkillCtrCastType type = skill->GetSkillData().GetSkillCtrCastTypeType();
    return type == SkillCtrCastType::SKILLCTRCASTTYPE_DIRECT ||
           type == SkillCtrCastType::SKILLCTRCASTTYPE_GOD;
}

// Such a skill takes the caster's own position, whatever position the order gave.
bool IsAimedAtSelf(const MobaSkill* skill) {
    return skill->GetSkillPointType() == SkillPointType::SKILLPOINTTYPE_SLFEPOS;
}

}  // namespace

// Unlike OnActorRevival, also clears the cast parameters, and doesn't touch the AI's command
// system.
void BattleActorEventMgr::Clear() {
    m_ActorEventInputList.Clear();
    m_CastSkillParam.Clear();
    m_CastNormalSkillParam.Clear();
}

// Clears the AI's commands along with the queue, so that nothing ordered before the revival runs
// after it.
void BattleActorEventMgr::OnActorRevival() {
    m_Owner->GetAISystem()->GetActorAICmdSystem()->Clear();
    m_ActorEventInputList.Clear();
}

void BattleActorEventMgr::AddAsynEventCmd(const BattleActorEventInput& input) {
    const BattleTeamType team = m_Owner->GetTeamType();
    if (!m_Owner->GetBattleTeam()->IsPlayer())
        return LogUtils::LogError("AddAsynEventCmdisnotplayerteam:{0}", team);
    const Battle& battle = *m_Owner->GetBattle();
    // Local input must not change a battle that is only being watched.
    if (battle.IsAudienceMode() || battle.IsReplaysMode()) return;

    const BattleActorEventCmd cmd = CmdOf(input);
    if (cmd != BattleActorEventCmd::CAST_SKILL && cmd != BattleActorEventCmd::SKILL_EVENT &&
        cmd != BattleActorEventCmd::EQUOP_OP && cmd != BattleActorEventCmd::SKILL_MOTIFY)
        return;
    // A networked order isn't queued here, since it comes back in a frame and would otherwise run
    // twice.
    if (battle.IsNetMode())
        BattleNetInterface::Instance().OnFrameCmdActor(team, m_Owner->GetObjectID(), input);
    else
        AddSyncEventCmd(input);
}

// Takes the order by value so that it can be moved into the queue. The ORDERS flag stays raised
// until OnFixedUpdate has emptied the queue.
void BattleActorEventMgr::AddSyncEventCmd(BattleActorEventInput input) {
    m_ActorEventInputList.Add(std::move(input));
    m_Owner->SetNeedsUpdate(ActorUpdate::ORDERS, true);
}

void BattleActorEventMgr::RemoveEventCmd(BattleActorEventCmd cmd) {
    // Runs backwards because RemoveAt shifts later orders down. Going forwards with matching
    // orders at 0 and 1, removing 0 would move the second to 0 and the loop would step past it.
    for (int i = m_ActorEventInputList.Count() - 1; i >= 0; --i)
        if (CmdOf(m_ActorEventInputList[i]) == cmd) m_ActorEventInputList.RemoveAt(i);
}

/// Orders that are added while these run are dropped.
void BattleActorEventMgr::OnFixedUpdate(int /*delayTime*/) {
    const int count = m_ActorEventInputList.Count();
    for (int i = 0; i < count; ++i) {
        // A copy, because a handler that adds an order can move the list's storage while args
        // still refers to the element.
        const BattleActorEventInput input = m_ActorEventInputList[i];
        // Overload resolution prefers a non-template Run for the exact type, so a new kind of
        // order needs an overload but no change to this loop.
        std::visit([this](const auto& args) { Run(args); }, input);
    }
    m_ActorEventInputList.Clear();
    // Lowered last, since AddSyncEventCmd raises it again for an order added during the loop, and
    // that order has just been dropped.
    m_Owner->SetNeedsUpdate(ActorUpdate::ORDERS, false);
}

/// Cancels earlier orders before a new move or attack.
void BattleActorEventMgr::CancelPreviousOrders() {
    // Callers must run this before they raise their own trigger, because it lowers the move,
    // attack and AFloor triggers alike.
    ActorAISystem& ai = *m_Owner->GetAISystem();
    ai.GetActorAICmdSystem()->RemoveDelayCmd(Bev_Command::BEVCMD_CASTSKILL);
    ai.SetBevMoveForwardTrigger(false);
    ai.SetBevAttackTrigger(false);
    ai.SetBevAFloorTrigger(false);
    ai.SetAtkBackFormationTriggerParam(false);
    ai.SetBevCmdEscapeFinished();
    ai.SetBackFormationParam(false, {});
}

// Leaves the current cast alone while the buffs report IsInSneer; otherwise breaks it off, giving
// CMD as the reason.
void BattleActorEventMgr::BreakCast() {
    if (!m_Owner->GetBuffMgr()->IsInSneer())
        m_Owner->OnBreakCastSkill(SkillAutoBreakBehaviType::SKILLAUTOBREAKBEHAVITYPE_CMD);
}

// Also lets go of the targets held by the vision and by AFloor, so an earlier fight doesn't go on
// steering the unit.
void BattleActorEventMgr::Run(const BattleActorEventArgs_MoveForward& args) {
    ActorAISystem& ai = *m_Owner->GetAISystem();
    CancelPreviousOrders();
    ai.SetBevMoveForwardParam(args.targetPos);
    ai.SetBevMoveForwardTrigger(true);
    ai.GetActorAIVision()->UnLockTarget();
    ai.SetBevAFloorLockTarget(nullptr);
    ai.SetBevAFloorFreeTarget(nullptr);
    BreakCast();
    // Comes after BreakCast, because the flash casts a skill itself and BreakCast could break that
    // off.
    CheckFlashBeforeMove(args.targetPos);
}

void BattleActorEventMgr::Run(const BattleActorEventArgs_Attack& args) {
    BattleActor* target = args.targetActor.Get();
    // A target that is gone ends the order before anything is cancelled, so the unit carries on
    // with what it was doing.
    if (!target) return;
    ActorAISystem& ai = *m_Owner->GetAISystem();
    CancelPreviousOrders();
    ai.SetBevAttackParam(target);
    ai.SetBevAttackTrigger(true);
    ai.GetActorAIVision()->LockTarget(target, AILockTargetType::LOCK_NORMAL);
    BreakCast();
}

// Unlocks the vision's target like a move, but casts no flash and leaves AFloor's own lock and
// free targets as they are.
void BattleActorEventMgr::Run(const BattleActorEventArgs_AFloor& args) {
    ActorAISystem& ai = *m_Owner->GetAISystem();
    CancelPreviousOrders();
    ai.SetBevAFloorParam(args.targetPos, args.bPlayerOp);
    ai.SetBevAFloorTrigger(true);
    ai.GetActorAIVision()->UnLockTarget();
    BreakCast();
}

/// A buff may let the unit blink towards its destination first, as far as it can.
void BattleActorEventMgr::CheckFlashBeforeMove(const LogicVector3& targetPos) {
    constexpr int kCrowdRadius = 20000;
    if (!m_Owner->GetBuffMgr()->IsFlashBeforeMove()) return;
    const Buff* buff =
        m_Owner->GetBuffMgr()->GetBuffByBuffEffect(BuffEffectType::BUFFEFFECTTYPE_FLASHBEFOREMOVE);
    const auto* row = buff ? BattleRowOf<ResBuffDescExport>(buff->GetBuffID()) : nullptr;
    MobaSkill* skill = nullptr;
    // The first ADDSKILL effect in the buff's table row names the skill to blink with: its
    // parameter 0 is the skill's ID. Without a row, such an effect or the skill itself, the unit
    // just walks.
    for (int i = 0; row && i < row->GetEffectInfo_Length(); ++i) {
        const auto* effect = row->GetEffectInfo(i);
        if (effect->GetType() != static_cast<int>(BuffEffectType::BUFFEFFECTTYPE_ADDSKILL))
            continue;
        skill = m_Owner->GetSkillByID(effect->GetParams(0));
        break;
    }
    if (!skill) return;

    LogicVector3 castPos = targetPos;
    const int reach = skill->GetSkillData().GetAttackDistance();
    // Shortens the cast to the skill's reach along the straight line to the target. A direction
    // has length 10000, so with a reach of 60000 and a target 100000 away along x, dir becomes
    // (10000, 0, 0) and castPos lies 60000 from the unit.
    if (BattleUtils::GetBattleActorDistance(m_Owner, targetPos) > reach) {
        LogicVector3 dir = targetPos - m_Owner->GetPosition();
        dir.NormalizeD4();
        castPos = m_Owner->GetPosition() + dir.ProductD4(reach);
    }
    Battle* battle = m_Owner->GetBattle();
    BattleMapUtils::FindMapActorsByCircle(m_AroundActorList, battle, castPos, kCrowdRadius,
                                          static_cast<int>(m_Owner->GetTeamType()),
                                          static_cast<int>(TeamLegionType::LEGION_ALLL), true);
    // A legal position is searched for only when units stand around the landing point. If there is
    // none, the flash is given up, while the move order that was already set stays in force.
    if (m_AroundActorList.Count() > 0) {
        // Kept for the log, since castPos is also handed to the search for its result.
        const LogicVector3 requestedPos = castPos;
        if (!BattleMapUtils::GetMapAroundLegalPos(battle, m_AroundActorList[0]->GetCrowdSize(),
                                                  requestedPos, castPos, true))
            return LogUtils::LogError("CreateBattleActorcannotfindlegalpositionpos:{0}",
                                      requestedPos.ToString());
    }
    BattleActorEventArgs_CastSkill args;
    args.inputTarget = SkillCastInputMode::EN_SKILLINPUT_POS;
    args.skillCastPos = castPos;
    // Called directly, since Run for cast orders may lower the move trigger that has just been
    // raised.
    DoCmdCastSkill(skill, args);
}

// The message must contain {0}, which receives the group ID. Callers must check for null.
MobaSkill* BattleActorEventMgr::FindSkill(int groupID, const char* message) const {
    MobaSkill* skill = m_Owner->GetActorSkillMgr()->GetSkillByGroupID(groupID);
    if (!skill) LogUtils::LogError(message, groupID);
    return skill;
}

void BattleActorEventMgr::Run(const BattleActorEventArgs_CastSkill& args) {
    MobaSkill* skill = FindSkill(args.skillGroupID, "DoCmdCastSkill_Logicskillisnull,id:{0}");
    if (!skill) return;
    if (skill->IsNormalSkillType())
        DoCmdCastNormalSkill(skill, args);
    else
        DoCmdCastSkill(skill, args);

    ActorAISystem& ai = *m_Owner->GetAISystem();
    const SkillPointType aim = skill->GetSkillPointType();
    // These point types let the unit walk on while it casts; the others stop a move. The cast
    // methods report no result, so this happens whether or not the cast was accepted.
    const bool canKeepMoving = aim == SkillPointType::SKILLPOINTTYPE_SLFE || IsAimedAtSelf(skill) ||
                               aim == SkillPointType::SKILLPOINTTYPE_DIRECTION;
    if (!canKeepMoving) ai.SetBevMoveForwardTrigger(false);
    ai.SetBackFormationParam(false, {});
}

// Returns success or the reason for a refusal. Skills cast at once are judged by SkillUtils and,
// if DIRECT, by the unit's buffs; others by their target and then by the unit itself.
ErrCodeDefine BattleActorEventMgr::CheckCastSkillCond(MobaSkill* skill,
                                                      const BattleActorEventArgs_CastSkill& args) {
    if (IsCastAtOnce(skill)) {
        const bool canBeBlocked = skill->GetSkillData().GetSkillCtrCastTypeType() ==
                                  SkillCtrCastType::SKILLCTRCASTTYPE_DIRECT;
        // A GOD skill ignores buffs that forbid casting.
        if (canBeBlocked && !m_Owner->GetBuffMgr()->IsCanCastSkill())
            return ErrCodeDefine::ERR_BATTLESVR_CASTSKILL_INDEBUFF;
        SkillTriggerParam param = TriggerParam(args);
        const int status = static_cast<int>(SkillUtils::CheckAutoSkillCastStatus(skill, param));
        // Moves a nonzero status into the range of ErrCodeDefine: status 3 becomes code 203. The
        // two enums must stay aligned at this offset.
        return status == 0 ? ErrCodeDefine::ERR_SUCCESS : static_cast<ErrCodeDefine>(200 + status);
    }
    if (!SkillUtils::IsAttackTargetMoveType(skill, args.target.Get()))
        return ErrCodeDefine::ERR_BATTLESVR_CASTSKILL_TARGET_INAVALID;
    return skill->IsNormalSkillType() ? m_Owner->IsCanCastCmdNormalSkill()
                                      : m_Owner->IsCanCastCmdSkill(skill);
}

// Takes args by value because a self-aimed skill replaces the position, and the parameters, the
// check and the cast below must all see the new one.
void BattleActorEventMgr::DoCmdCastSkill(MobaSkill* skill, BattleActorEventArgs_CastSkill args) {
    if (IsAimedAtSelf(skill)) args.skillCastPos = m_Owner->GetPosition();
    // A member and not a local, because the AI gets its address and still reads it after this
    // method returns.
    m_CastSkillParam = {.mobaSkill = skill,
                        .inputTargeType = args.inputTarget,
                        .skillCastPos = args.skillCastPos,
                        .lockTarget = args.target.Get(),
                        .bSeekTarget = args.bSeekTarget,
                        .extParam1 = args.extParam1,
                        .extParamPos = args.extParamPos};

    ActorAICmdSystem& orders = *m_Owner->GetAISystem()->GetActorAICmdSystem();
    const ErrCodeDefine result = CheckCastSkillCond(skill, args);
    // Another skill is still winding up. The order may wait with the AI, unless IsNextCastRefused
    // objects.
    if (result == ErrCodeDefine::ERR_BATTLESVR_CASTSKILL_SKILLBEFOREROLL) {
        if (!IsNextCastRefused(skill))
            orders.SendMessage(Bev_Command::BEVCMD_CASTSKILL, &m_CastSkillParam);
        return;
    }
    if (result != ErrCodeDefine::ERR_SUCCESS) return;
    if (IsCastAtOnce(skill)) return skill->CastSkill(TriggerParam(args), SkillInputCastType::AUTO);

    // Removes a cast that still waits from an earlier windup, so that the newest order replaces
    // it.
    orders.RemoveDelayCmd(Bev_Command::BEVCMD_CASTSKILL);
    const SkillSubType kind = skill->GetSkillData().GetSkillSubType();
    // Units other than heroes post the command, as do heroes for TP and POSTRANSFORM skills; other
    // hero skills send it.
    if (!m_Owner->IsHero() || kind == SkillSubType::SKILLSUBTYPE_TP ||
        kind == SkillSubType::SKILLSUBTYPE_POSTRANSFORM)
        orders.PostMessage(Bev_Command::BEVCMD_CASTSKILL, &m_CastSkillParam);
    else
        orders.SendMessage(Bev_Command::BEVCMD_CASTSKILL, &m_CastSkillParam);
}

/// While another skill is winding up, only one more cast can wait.
bool BattleActorEventMgr::IsNextCastRefused(MobaSkill* skill) const {
    constexpr int kMaxWait = 500;  // ms
    ActorAISystem& ai = *m_Owner->GetAISystem();
    if (ai.GetActorAICmdSystem()->HasDelayFrameCmd(Bev_Command::BEVCMD_CASTSKILL) ||
        skill->IsMultiStepSkill() || skill->IsTpSkill())
        return true;
    const MobaSkill* current = ai.GetBevOutputCastSkill();
    if (!current) return false;
    // Refuses a repeat: a normal skill during a normal skill, or a skill of the group that is
    // being cast.
    if ((skill->IsNormalSkillType() && current->IsNormalSkillType()) ||
        skill->GetSkillGroupID() == current->GetSkillGroupID())
        return true;
    const MobaSkillData& data = current->GetSkillData();
    // The time at which the windup ends. For a cast at 10000 with 800 ms of windup it is 10800: an
    // order at 10200 has 600 ms left and is refused, while one at 10400 has 400 ms left and may
    // wait. Windups that aren't of the FIXTIME type skip this test.
    const int end = data.GetSkillBeforeRollTime() + current->GetSkillLastCastTime();
    return data.GetSkillSkillBeforeRollType() == SkillBeforeRollType::SKILLBEFOREROLLTYPE_FIXTIME &&
           end - m_Owner->GetBattle()->GetBattleAccuTime() > kMaxWait;
}

void BattleActorEventMgr::DoCmdCastNormalSkill(MobaSkill* skill,
                                               const BattleActorEventArgs_CastSkill& args) {
    // Swapped before anything else, so that the aim and the cast type are those of the avatar
    // skill.
    if (MobaSkill* avatar = skill->GetAvatarSkill()) skill = avatar;
    m_CastNormalSkillParam = {skill, args.inputTarget,
                              IsAimedAtSelf(skill) ? m_Owner->GetPosition() : args.skillCastPos,
                              args.target.Get()};
    if (IsCastAtOnce(skill)) return skill->CastSkill(TriggerParam(args), SkillInputCastType::AUTO);

    ActorAISystem& ai = *m_Owner->GetAISystem();
    ai.GetActorAICmdSystem()->PostMessage(Bev_Command::BEVCMD_CASTNORMALSKILL,
                                          &m_CastNormalSkillParam);
    // Only an order that names an actor, given to a unit under group control, turns on automatic
    // attacks and target seeking. Other orders leave both flags as they were.
    if (!m_Owner->IsTeamGroupControl() ||
        args.inputTarget != SkillCastInputMode::EN_SKILLINPUT_ACTOR)
        return;
    ai.SetAutoFlag(Bev_AIAutoControlType::BEV_AUTO_NORMALSKILL, true);
    ai.SetAutoFlag(Bev_AIAutoControlType::BEV_AUTO_SEEKTARGET, true);
}

void BattleActorEventMgr::Run(const BattleActorEventArgs_SkillEvent& args) {
    if (MobaSkill* skill = FindSkill(args.skillGroupID, "DoCmdSkillEvent_Logicskillisnull,id:{0}"))
        skill->OnSendInputSkillEvent(args);
}

// iParam1 is the skill's ID for both operations; another opType changes nothing.
void BattleActorEventMgr::Run(const BattleActorEventArgs_SkillModtify& args) {
    if (args.opType == SkillModtifyType::ADD_SKILL) m_Owner->AddSkill(args.iParam1);
    if (args.opType == SkillModtifyType::REMOVE_SKILL) m_Owner->RemoveSkill(args.iParam1);
}

// Leaves out m_AroundActorList, which is only working space for CheckFlashBeforeMove.
void BattleActorEventMgr::State(StateVisitor& visit) const {
    for (int i = 0; i < m_ActorEventInputList.Count(); ++i) {
        visit.Begin("m_ActorEventInputList", i);
        VisitState(m_ActorEventInputList[i], visit);
        visit.End();
    }
    visit("m_CastSkillParam", m_CastSkillParam);
    visit("m_CastNormalSkillParam", m_CastNormalSkillParam);
}

// Acts only on the creation of a summoned unit; other trigger types are ignored.
void BattleActorEventAuxSystem::OnTriggerCreatedSummorEvent(ResActorTrigEvent type,
                                                            BattleActor* summorActor,
                                                            int skillGroupID) {
    if (type == ResActorTrigEvent::EN_ACTORTRIGEVENT_ONCREATE_SUMMOR)
        AttrAuxUtils::OnMotifySommorAttr(summorActor, skillGroupID);
}
