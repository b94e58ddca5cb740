#include "battle/core/BattleEventInput.h"

#include "base/StateVisitor.h"
#include "battle/core/BattleOrderTypes.h"
#include "tables/battle/BattleTypes.h"

namespace {

void VisitFields(StateVisitor& visit, std::string_view name, const ActorIds& ids) {
    visit(name, ids != nullptr);
    if (ids) visit(name, *ids);
}

/// Visits what the orders to move and to attack have in common.
template <class Args>
void VisitRecipients(StateVisitor& visit, const Args& args) {
    visit("isCtrlTeamGroup", args.isCtrlTeamGroup);
    visit("isAllOp", args.isAllOp);
    visit("teamGroupType", args.teamGroupType);
    VisitFields(visit, "ctrlActorID", args.ctrlActorID);
}

// Orders that do nothing when they run are left out: they cannot put devices out of sync.
template <class Args>
void VisitFields(StateVisitor& /*visit*/, const Args& /*args*/) {}

void VisitFields(StateVisitor& visit, const BattleEventArgs_MoveForward& args) {
    visit("targetPos", args.targetPos);
    VisitRecipients(visit, args);
}

void VisitFields(StateVisitor& visit, const BattleEventArgs_Attack& args) {
    visit("targetObjID", args.targetObjID);
    VisitRecipients(visit, args);
}

void VisitFields(StateVisitor& visit, const BattleEventArgs_AFloor& args) {
    visit("targetPos", args.targetPos);
    visit("targetObjectId", args.targetObjectId);
    visit("isPlayerOp", args.isPlayerOp);
    VisitRecipients(visit, args);
}

void VisitFields(StateVisitor& visit, const BattleEventArgs_MoveOut& args) {
    visit("targetPos", args.targetPos);
    visit("Radius", args.Radius);
}

void VisitFields(StateVisitor& visit, const BattleEventArgs_SetAssemblyPos& args) {
    visit("targetPos", args.targetPos);
    visit("teamGroupType", args.teamGroupType);
}

void VisitFields(StateVisitor& visit, const BattleEventArgs_SwitchTeamGroup& args) {
    visit("bOpAllTeamGroup", args.bOpAllTeamGroup);
    visit("fromTeamGroupType", args.fromTeamGroupType);
    visit("toTeamGroupType", args.toTeamGroupType);
    visit("actorResID", args.actorResID);
    visit("actorCnt", args.actorCnt);
    visit("bAppointActors", args.bAppointActors);
    VisitFields(visit, "appointActorIds", args.appointActorIds);
}

void VisitFields(StateVisitor& visit, const BattleEventArgs_ChangeTeamGroup& args) {
    visit("teamGroup", args.teamGroup);
}

void VisitFields(StateVisitor& visit, const BattleEventArgs_TeamSetting& args) {
    for (const BattleTeamCreateSystemParam& setting : args.systems) {
        visit("chKey", setting.chKey);
        visit("iParam1", setting.iParam1);
        visit("iParam2", setting.iParam2);
    }
}

void VisitFields(StateVisitor& visit, const BattleEventArgs_Surrender& args) {
    visit("surrenderLeigonType", args.surrenderLeigonType);
}

void VisitFields(StateVisitor& visit, const BattleEventArgs_GmCmd& args) {
    visit("cmd", args.cmd);
}

void VisitFields(StateVisitor& visit, const BattleEventArgs_GmScaleTimeCmd& args) {
    visit("scalePercent", args.scalePercent);
}

void VisitFields(StateVisitor& visit, const BattleEventArgs_GameEndNotify& args) {
    visit("winLegionType", args.winLegionType);
    visit("IsBattleNotMatch", args.IsBattleNotMatch);
}

void VisitFields(StateVisitor& visit, const BattleEventArgs_EventNotify& args) {
    visit("eventType", args.eventType);
    visit("param1", args.param1);
    visit("param2", args.param2);
}

void VisitFields(StateVisitor& visit, const BattleEventArgs_RefudeCmd& args) {
    VisitFields(visit, "ctrlActorID", args.ctrlActorID);
    visit("bCancle", args.bCancle);
}

void VisitFields(StateVisitor& visit, const BattleEventArgs_SwitchCastSkillRModeCmd& args) {
    visit("skillRCastMode", args.skillRCastMode);
}

}  // namespace

void BattleEventInput::State(StateVisitor& visit) const {
    visit("teamType", teamType);
    visit("cmdId", GetCmdId());
    std::visit([&](const auto& order) { VisitFields(visit, order); }, args);
}
