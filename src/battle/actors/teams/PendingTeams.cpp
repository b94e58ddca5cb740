/*
 * Defines members of ArmCmdRunTimeInfo and BattleTeamGroup with bodies that keep no state and
 * ignore their arguments. Setters and event handlers return at once, and queries answer with an
 * empty value: null, zero, false or an empty list. No call here affects a later one, so their
 * order doesn't matter.
 */
#include "battle/actors/orders/BattleTeamCmdSystem.h"
#include "battle/actors/teams/BattleLegion.h"
#include "battle/actors/teams/BattleTeamBlackboard.h"
#include "battle/actors/teams/BattleTeamGroup.h"
#include "battle/actors/teams/BattleTeamRuneMgr.h"
#include "battle/ai/ActorAIConfig.h"

// BattleTeamGroup.h
void ArmCmdRunTimeInfo::State(StateVisitor&) const {}
BattleTeamGroup::BattleTeamGroup() {}
BattleTeamGroup::~BattleTeamGroup() {}
void BattleTeamGroup::OnInit(BattleTeam*, BattleTeamGroupType) {}
void BattleTeamGroup::OnUnInit() {}
void BattleTeamGroup::OnFixedUpdate(int) {}
void BattleTeamGroup::OnBattleActorSpawn(BattleActor*) {}
void BattleTeamGroup::OnHeroRevival(BattleActor*) {}
void BattleTeamGroup::OnActorSwitchToGroupCallBack(const TList<BattleActor*>&) {}
void BattleTeamGroup::OnAvatarFinished(BattleActor*, int) {}
void BattleTeamGroup::OnBattleActorDie(BattleActor*) {}
void BattleTeamGroup::SetExeCmdRuntime(CmdRuntime*, bool, int) {}
// The empty braces give a null pointer here, so a caller must test the result before it reads the
// order.
ArmCmdRunTimeInfo* BattleTeamGroup::GetExeCmdRuntime(bool, int, bool) {
    return {};
}
void BattleTeamGroup::OnExecuteLastCmd(BattleActor*, int) {}
void BattleTeamGroup::SetCtrlTeamGroup(bool, bool) {}
void BattleTeamGroup::SetAssemblyPos(const LogicVector3&, bool) {}
void BattleTeamGroup::ClearTeamGroupAssemblyPos() {}
void BattleTeamGroup::ClearTeamGroupArmInfo(BattleActor*) {}
void BattleTeamGroup::ClearTeamGroupArmInfo() {}
void BattleTeamGroup::OnMovePosition(const LogicVector3&) {}
// A reference needs an object that outlives the call, hence the static list. It is created on the
// first call and shared by all groups, so its address says nothing about which group was asked.
const TList<BattleActor*>& BattleTeamGroup::GetActorList() {
    static TList<BattleActor*> none;
    return none;
}
LogicVector3 BattleTeamGroup::GetAVGPosition() const {
    return {};
}
LogicVector3 BattleTeamGroup::GetAVGPositionAir() const {
    return {};
}
LogicVector3 BattleTeamGroup::GetAVGPositionGround() const {
    return {};
}
bool BattleTeamGroup::CheckNeedBackTeam(BattleActor*) const {
    return {};
}
// The list passed in keeps what it held before the call, as nothing is cleared or added.
void BattleTeamGroup::GetMemberCopy(TList<BattleActor*>&, BattleActorType,
                                    BattleActorSubType) const {}
int BattleTeamGroup::GetMembeNum(BattleActorType, BattleActorSubType) const {
    return {};
}
int BattleTeamGroup::GetFod() const {
    return {};
}
// The answer is false for every type, even though the member lists returned here are empty.
bool BattleTeamGroup::IsAllDieByActorType(BattleActorType) const {
    return {};
}
Battle* BattleTeamGroup::GetBattle() const {
    return {};
}
BattleActor* BattleTeamGroup::GetLastTPTarget() const {
    return {};
}
void BattleTeamGroup::SetLastTPTarget(BattleActor*) {}
void BattleTeamGroup::State(StateVisitor&) const {}
// This static list is separate from the one in GetActorList. Both are empty, but their addresses
// differ.
const TList<BattleActor*>& BattleTeamGroup::Members() const {
    static TList<BattleActor*> none;
    return none;
}
void BattleTeamGroup::OnHandlerToNewEnterGroupActor(BattleActor*, int) {}
void BattleTeamGroup::UpdateCmdAtk() {}
void BattleTeamGroup::UpdateNearestActorPosToAVGPos() {}
