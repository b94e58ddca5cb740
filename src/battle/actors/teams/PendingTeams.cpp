#include "battle/actors/orders/BattleTeamCmdSystem.h"
#include "battle/actors/teams/BattleLegion.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/actors/teams/BattleTeamBlackboard.h"
#include "battle/actors/teams/BattleTeamBuffStorage.h"
#include "battle/actors/teams/BattleTeamGroup.h"
#include "battle/actors/teams/BattleTeamRuneMgr.h"
#include "battle/ai/ActorAIConfig.h"

// BattleTeam.h
BattleTeam::BattleTeam(BattleLegion* legion)
    : m_Battle(legion->GetBattle()), m_BattleLegion(legion) {}
BattleTeam::~BattleTeam() {}
void BattleTeam::OnInit(std::shared_ptr<TeamCreateDataParam>) {}
void BattleTeam::OnUnInit() {}
void BattleTeam::OnBattleStart() {}
void BattleTeam::RestartBattle() {}
void BattleTeam::OnFixedUpdate(int) {}
void BattleTeam::OnFixedFrameEnd() {}
void BattleTeam::AddMember(BattleActor*) {}
void BattleTeam::RemoveActor(BattleActor*) {}
void BattleTeam::RemoveAllMember(BattleActorType) {}
void BattleTeam::AddMemberBySwitchTeam(BattleActor*) {}
void BattleTeam::RemoveMemberBySwitchTeam(BattleActor*) {}
void BattleTeam::OnJoinBattleTeamGroup(BattleTeamGroupType, int, BattleActor*) {}
void BattleTeam::OnSwitchMemberTeamGroup(bool, BattleTeamGroupType, BattleTeamGroupType, int, int,
                                         bool, const TList<int>*) {}
void BattleTeam::SetTeamGroupType(BattleTeamGroupType) {}
const TList<BattleActor*>& BattleTeam::GetMember(BattleActorType) const {
    static TList<BattleActor*> none;
    return none;
}
const TList<BattleActor*>& BattleTeam::GetMember(BattleTeamGroupType) const {
    static TList<BattleActor*> none;
    return none;
}
void BattleTeam::GetMember(TList<BattleActor*>&, BattleActorType, BattleActorSubType) const {}
BattleActor* BattleTeam::GetHero() const {
    return {};
}
BattleActor* BattleTeam::GetHeroByResID(int) const {
    return {};
}
bool BattleTeam::IsSelectHero(int) const {
    return {};
}
BattleActor* BattleTeam::GetActorByObjID(int) const {
    return {};
}
BattleActor* BattleTeam::GetBase() const {
    return {};
}
BattleActor* BattleTeam::GetLegionAliveBase() const {
    return {};
}
BattleActor* BattleTeam::GetRecoverPoint() const {
    return {};
}
bool BattleTeam::IsAnyBaseAlive() const {
    return {};
}
bool BattleTeam::IsAnyActorAlive(BattleActorType) const {
    return {};
}
const TList<BattleActor*>& BattleTeam::GetControlHeros() {
    static TList<BattleActor*> none;
    return none;
}
BattleTeamGroup* BattleTeam::GetBattleTeamGroup(BattleTeamGroupType) const {
    return {};
}
void BattleTeam::AddGold(int, ResMoneyAddType) {}
void BattleTeam::AddWood(int, ResWoodAddType) {}
void BattleTeam::AddFood(int) {}
void BattleTeam::AddMaxFood(int) {}
void BattleTeam::ChangeMaxFood(int) {}
void BattleTeam::SetRepaireCostExtType(RepaireCostExtType) {}
int BattleTeam::GetRankScore() const {
    return {};
}
int BattleTeam::GetPlayerLevel() const {
    return {};
}
bool BattleTeam::IsPlayer() const {
    return {};
}
int BattleTeam::GetPlayerID() const {
    return {};
}
const std::string& BattleTeam::GetPlayerName() const {
    static std::string none;
    return none;
}
int BattleTeam::GetPlayerHeadIcon() const {
    return {};
}
int BattleTeam::GetPlayerRank() const {
    return {};
}
int BattleTeam::AIRandomIndex() const {
    return {};
}
int BattleTeam::GetRankType() const {
    return {};
}
RaceType BattleTeam::GetRaceType() const {
    return {};
}
int BattleTeam::GetSpawnIndex() const {
    return {};
}
int64_t BattleTeam::GetCarryAvailableHeros() const {
    return {};
}
int BattleTeam::GetAICardsID() const {
    return {};
}
int BattleTeam::GetAIBevID() const {
    return {};
}
int BattleTeam::GetAIDecisionID() const {
    return {};
}
int8_t BattleTeam::GetPlayerGuideScoreType() const {
    return {};
}
LegionType BattleTeam::GetLegionType() const {
    return {};
}
int BattleTeam::GetCameraTeamType() const {
    return {};
}
bool BattleTeam::IsControlPlayerLegion() const {
    return {};
}
bool BattleTeam::IsContorlTeam() const {
    return {};
}
void BattleTeam::OnBattleActorSpawn(BattleActor*) {}
void BattleTeam::SetTeamGroupAIEnable(BattleTeamGroupType, bool) {}
void BattleTeam::EnableAllMemberAI(bool) {}
void BattleTeam::ClearCmdRuntime() {}
void BattleTeam::SetHeroSkillRCastMode(SkillRCastMode) {}
void BattleTeam::OnMoveOut(const LogicVector3&, int) {}
void BattleTeam::State(StateVisitor&) const {}
void BattleTeam::OnInitCarryAvaliableHeros() {}
TList<BattleActor*>& BattleTeam::TypeList(const BattleActor*) {
    static TList<BattleActor*> none;
    return none;
}
TList<BattleActor*>* BattleTeam::GroupList(const BattleActor*) {
    return {};
}
void BattleTeam::SwitchActor(BattleActor*, BattleTeamGroupType) {}
BattleTeamGroupType BattleTeam::SwitchAppointedActors(BattleTeamGroupType, BattleTeamGroupType,
                                                      const TList<int>&) {
    return {};
}
void BattleTeam::SwitchAllActors(BattleTeamGroupType, BattleTeamGroupType) {}
void BattleTeam::SwitchActorsByResID(BattleTeamGroupType, BattleTeamGroupType, int, int, int&) {}
void BattleTeam::OnSwitched(BattleTeamGroupType, BattleTeamGroupType) {}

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
void BattleTeamGroup::GetMemberCopy(TList<BattleActor*>&, BattleActorType,
                                    BattleActorSubType) const {}
int BattleTeamGroup::GetMembeNum(BattleActorType, BattleActorSubType) const {
    return {};
}
int BattleTeamGroup::GetFod() const {
    return {};
}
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
const TList<BattleActor*>& BattleTeamGroup::Members() const {
    static TList<BattleActor*> none;
    return none;
}
void BattleTeamGroup::OnHandlerToNewEnterGroupActor(BattleActor*, int) {}
void BattleTeamGroup::UpdateCmdAtk() {}
void BattleTeamGroup::UpdateNearestActorPosToAVGPos() {}

// BattleTeamBuffStorage.h
void SingleBattleTeamBuff::AddOneExertActor(BattleActor*, bool) {}
void SingleBattleTeamBuff::RemoveOneExertActor(BattleActor*) {}
void SingleBattleTeamBuff::RemoveAllExertActor() {}
void SingleBattleTeamBuff::State(StateVisitor&) const {}
void BuildDamageBuff::Clear() {}
void BuildDamageBuff::AddOneExertActor(BattleActor*, bool) {}
void BuildDamageBuff::RemoveOneExertActor(BattleActor*) {}
void BuildDamageBuff::RemoveAllExertActor() {}
int BuildDamageBuff::GetBuildingDemageBuff(const BattleActor*) const {
    return {};
}
void BuildDamageBuff::State(StateVisitor&) const {}
BattleTeamBuffStorage::BattleTeamBuffStorage() {}
BattleTeamBuffStorage::~BattleTeamBuffStorage() {}
void BattleTeamBuffStorage::OnInit(BattleTeam*) {}
void BattleTeamBuffStorage::UnInit() {}
void BattleTeamBuffStorage::OnUpdate() {}
void BattleTeamBuffStorage::AddTeamBuff(int, int, BattleTeamBuffTargetType, int) {}
void BattleTeamBuffStorage::RemoveTeamBuff(int) {}
void BattleTeamBuffStorage::AddBuildingDamageBuff(int, int, BattleTeamBuffTargetType) {}
void BattleTeamBuffStorage::AddHeroBuildingDamageBuff(BattleTeamBuffTargetType) {}
void BattleTeamBuffStorage::OnBattleActorExit(BattleActor*) {}
BattleTeamBuffStorage::BuildDmgLimit BattleTeamBuffStorage::GetCurBuildDmgLimit() const {
    return {};
}
void BattleTeamBuffStorage::State(StateVisitor&) const {}
void BattleTeamBuffStorage::BattleDelayTeamBuff::State(StateVisitor&) const {}
SingleBattleTeamBuff* BattleTeamBuffStorage::Find(int) const {
    return {};
}
void BattleTeamBuffStorage::ReadBuildingDamageSettings() {}
void BattleTeamBuffStorage::AddBuffToActor(BattleActor*) {}
