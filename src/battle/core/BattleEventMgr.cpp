#include "battle/core/BattleEventMgr.h"

#include "base/StateVisitor.h"
#include "battle/actors/ActorMgr.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/kinds/FullBattleActor.h"
#include "battle/actors/orders/BattleTeamCmdSystem.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/actors/teams/BattleTeamGroup.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleCreateUtils.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/core/BattleNetInterface.h"
#include "battle/core/BattleOrderTypes.h"
#include "battle/core/BattleUtils.h"
#include "foundation/LogUtils.h"
#include "tables/battle/BattleTypes.h"

namespace {

/// Validates a group number, which may come from a screen or another client.
bool IsValidGroup(int group, bool allowAll) {
    const int max = allowAll ? 3 : 2;
    if (0 <= group && group <= max) return true;
    LogUtils::LogError("BattleEventMgrinvalidteamGroupType:{0}", group);
    return false;
}

BattleTeamGroupType Group(int8_t group) {
    return static_cast<BattleTeamGroupType>(group);
}

bool IsSentToServer(BattleInputCmd cmd) {
    return cmd != BattleInputCmd::MOVE_START && cmd != BattleInputCmd::GAME_END_NOTIFY;
}

}  // namespace

void BattleEventMgr::OnUnInit() {
    m_BattleEventInputList.Release();
    m_BattleCacheEventInputList.Release();
}

void BattleEventMgr::AddAsynBattleEvent(const BattleEventInput& input) {
    const BattleTeam* team = m_Battle->GetTeam(input.teamType);
    if (!team) return LogUtils::LogError("AddBattleEventbattleTeamisnull:{0}", input.teamType);
    if (!team->IsPlayer())
        return LogUtils::LogError("AddAsynBattleEventisnotplayerteam:{0}", input.teamType);
    if (m_Battle->IsAudienceMode() || m_Battle->IsReplaysMode()) return;
    m_BattleCacheEventInputList.Add(input);
    if (m_Battle->IsLocal())
        AddSyncBattleEvent(input);
    else if (IsSentToServer(input.GetCmdId()))
        BattleNetInterface::Instance().OnFrameCmdBattle(input);
}

void BattleEventMgr::AddSyncBattleEvent(BattleEventInput input) {
    m_BattleEventInputList.Add(std::move(input));
}

bool BattleEventMgr::IsContainCmd(BattleTeamType teamType, BattleInputCmd cmdId) const {
    for (const BattleEventInput& input : m_BattleCacheEventInputList)
        if (input.teamType == teamType && input.GetCmdId() == cmdId) return true;
    return false;
}

void BattleEventMgr::OnFixedUpdate(int /*delayTime*/) {
    for (int i = 0; i < m_BattleEventInputList.Count(); ++i) {
        const BattleEventInput input = m_BattleEventInputList[i];  // orders may add orders
        std::visit([&](const auto& args) { Run(input.teamType, args); }, input.args);
    }
    m_BattleEventInputList.Clear();
    m_BattleCacheEventInputList.Clear();
}

void BattleEventMgr::Run(BattleTeamType teamType, const BattleEventArgs_MoveForward& args) {
    BattleTeam* team = m_Battle->GetTeam(teamType);
    if (!team) return;
    BattleTeamCmdSystem& orders = *team->GetBattleTeamCmdSystem();
    orders.OnCmdMove(true, args.targetPos, args.isCtrlTeamGroup, args.isAllOp, args.teamGroupType,
                     args.ctrlActorID.get(), true, false);
    orders.OnCmdCancleForceAttackTarget(args.ctrlActorID.get());
}

void BattleEventMgr::Run(BattleTeamType teamType, const BattleEventArgs_Attack& args) {
    BattleTeam* team = m_Battle->GetTeam(teamType);
    if (!team) return;
    BattleTeamCmdSystem& orders = *team->GetBattleTeamCmdSystem();
    const BattleActor* target = m_Battle->GetActorMgr()->GetInst(args.targetObjID);
    const bool isHidden = target && target->IsALive() && !target->IsBuilding() &&
                          !BattleUtils::IsTargetInLegionVisual(team->GetBattleLegion(), target);
    if (isHidden)
        return orders.OnCmdAFloor(true, target->GetPosition(), args.isCtrlTeamGroup, args.isAllOp,
                                  args.teamGroupType, args.ctrlActorID.get(), true);
    orders.OnCmdAttack(true, args.targetObjID, args.isCtrlTeamGroup, args.isAllOp,
                       args.teamGroupType, args.ctrlActorID.get(), true);
    orders.OnCmdAttackCallBack(args);
    orders.OnCmdCancleForceAttackTarget(args.ctrlActorID.get());
}

void BattleEventMgr::Run(BattleTeamType teamType, const BattleEventArgs_AFloor& args) {
    BattleTeam* team = m_Battle->GetTeam(teamType);
    if (!team) return;
    BattleTeamCmdSystem& orders = *team->GetBattleTeamCmdSystem();
    if (args.targetObjectId >= 1) return orders.OnCmdForceAttackTarget(args);
    orders.OnCmdAFloor(args.isPlayerOp, args.targetPos, args.isCtrlTeamGroup, args.isAllOp,
                       args.teamGroupType, args.ctrlActorID.get(), true);
    orders.OnCmdCancleForceAttackTarget(args.ctrlActorID.get());
}

void BattleEventMgr::Run(BattleTeamType teamType, const BattleEventArgs_MoveOut& args) {
    if (BattleTeam* team = m_Battle->GetTeam(teamType))
        team->OnMoveOut(args.targetPos, args.Radius);
}

void BattleEventMgr::Run(BattleTeamType teamType, const BattleEventArgs_SetAssemblyPos& args) {
    const BattleTeam* team = m_Battle->GetTeam(teamType);
    if (team && IsValidGroup(args.teamGroupType, false))
        team->GetBattleTeamGroup(Group(args.teamGroupType))->SetAssemblyPos(args.targetPos, true);
}

void BattleEventMgr::Run(BattleTeamType teamType, const BattleEventArgs_SwitchTeamGroup& args) {
    BattleTeam* team = m_Battle->GetTeam(teamType);
    if (team && IsValidGroup(args.fromTeamGroupType, true) &&
        IsValidGroup(args.toTeamGroupType, false))
        team->OnSwitchMemberTeamGroup(args.bOpAllTeamGroup, Group(args.fromTeamGroupType),
                                      Group(args.toTeamGroupType), args.actorResID, args.actorCnt,
                                      args.bAppointActors, args.appointActorIds.get());
}

void BattleEventMgr::Run(BattleTeamType teamType, const BattleEventArgs_ChangeTeamGroup& args) {
    BattleTeam* team = m_Battle->GetTeam(teamType);
    if (team && IsValidGroup(static_cast<int>(args.teamGroup), true))
        team->SetTeamGroupType(args.teamGroup);
}

/// Building orders have no effect any more.
void BattleEventMgr::Run(BattleTeamType teamType, const BattleEventArgs_Building& args) {
    if (args.opType == ConstructOpType::OP_OK && !m_Battle->GetTeam(teamType))
        LogUtils::LogError("DoCmdBuildTower_LogicTeamnotfound:{0}", teamType);
}

void BattleEventMgr::Run(BattleTeamType teamType, const BattleEventArgs_SpyPoint& args) {
    BattleDisplayUtils::GetBattleDispayEvent().PlaySpyFlow(teamType, args.pos);
}

void BattleEventMgr::Run(BattleTeamType teamType, const BattleEventArgs_TeamSetting& args) {
    BattleTeam* team = m_Battle->GetTeam(teamType);
    if (!team) return;
    BattleCreateUtils::SyncTeamSystem(team, args.systems.data(),
                                      static_cast<int>(args.systems.size()));
    BattleDisplayUtils::GetBattleDispayEvent().SyncPlayerSetting(teamType, args);
}

void BattleEventMgr::Run(BattleTeamType /*teamType*/, const BattleEventArgs_Surrender& args) {
    const bool isJustice = args.surrenderLeigonType == LegionType::LEGION_JUSTICE;
    m_Battle->OnBattleResult(isJustice ? BattleRusult::EVIL_WIN : BattleRusult::JUSTICE_WIN, false);
}

void BattleEventMgr::Run(BattleTeamType /*teamType*/, const BattleEventArgs_GmCmd& args) {
    BattleGmInterface::Instance().ExecuteStringCmd(args.cmd);
}

void BattleEventMgr::Run(BattleTeamType /*teamType*/, const BattleEventArgs_GmScaleTimeCmd& args) {
    BattleGmInterface::Instance().TimeScaleLocal(args.scalePercent);
}

void BattleEventMgr::Run(BattleTeamType /*teamType*/, const BattleEventArgs_GameEndNotify& args) {
    if (args.IsBattleNotMatch) {
        BattleDisplayUtils::GetBattleDispayEvent().OnBattleNotMatch(true);
        LogUtils::LogError("DoCmdGameEndNotifyIsBattleNotMatch:{0}", true);
    } else if (args.winLegionType == 1 || args.winLegionType == 2) {
        m_Battle->OnBattleResult(static_cast<BattleRusult>(args.winLegionType), false);
    } else {
        LogUtils::LogError("DoCmdGameEndNotifyinvalidlegionType:{0}", args.winLegionType);
    }
}

void BattleEventMgr::Run(BattleTeamType teamType, const BattleEventArgs_EventNotify& args) {
    if (args.eventType == CSBattleEventType::CSBATTLEEVENTTYPE_SURRENDER_NOTIFY)
        m_Battle->OnBattleSurrenderNotify(teamType, args.param1);
    else if (args.eventType == CSBattleEventType::CSBATTLEEVENTTYPE_REPORT_REPLY)
        BattleDisplayUtils::GetBattleDispayEvent().OnNetBattleReportEvent(teamType, args.param1,
                                                                          args.param2);
}

void BattleEventMgr::Run(BattleTeamType teamType, const BattleEventArgs_RefudeCmd& args) {
    const BattleTeam* team = m_Battle->GetTeam(teamType);
    if (!team || !args.ctrlActorID) return;
    for (const int id : *args.ctrlActorID) {
        BattleActor* actor = m_Battle->GetActorMgr()->GetInst(id);
        if (actor && actor->GetBattleTeam() == team)
            AsFullActor(actor)->CmdRefugeToSpring(!args.bCancle);
    }
}

void BattleEventMgr::Run(BattleTeamType teamType,
                         const BattleEventArgs_SwitchCastSkillRModeCmd& args) {
    if (BattleTeam* team = m_Battle->GetTeam(teamType))
        team->SetHeroSkillRCastMode(args.skillRCastMode);
}

void BattleEventMgr::State(StateVisitor& visit) const {
    visit("m_BattleEventInputList", m_BattleEventInputList);
}
