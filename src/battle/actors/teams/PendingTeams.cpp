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
void BattleTeam::OnSwitchMemberSingleTeamGroup(bool, BattleTeamGroupType, BattleTeamGroupType, int,
                                               int, bool, const TList<int>*, int&) {}

// BattleLegion.h
BattleLegion::BattleLegion(Battle* battle, LegionType legionType)
    : m_Battle(battle), m_LegionType(legionType) {}
BattleLegion::~BattleLegion() {}
void BattleLegion::OnUnInit() {}
void BattleLegion::AddTeam(std::unique_ptr<BattleTeam>) {}
void BattleLegion::OnFixedUpdate(int) {}
void BattleLegion::OnFixedFrameEnd() {}
void BattleLegion::OnBattleStart() {}
void BattleLegion::RestartBattle() {}
void BattleLegion::GetAllTeamMembers(TList<BattleActor*>&, BattleActorType) const {}
const TList<BattleActor*>& BattleLegion::GetAllTeamMembers(BattleActorType) {
    static TList<BattleActor*> none;
    return none;
}
bool BattleLegion::IsTeamAnyBaseAlive() const {
    return {};
}
void BattleLegion::State(StateVisitor&) const {}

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
LogicVector3 BattleTeamGroup::GetAVGPosition() {
    return {};
}
LogicVector3 BattleTeamGroup::GetAVGPositionAir() {
    return {};
}
LogicVector3 BattleTeamGroup::GetAVGPositionGround() {
    return {};
}
bool BattleTeamGroup::CheckNeedBackTeam(BattleActor*) {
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
void BattleTeamGroup::OnHandlerToNewEnterGroupActor(const TList<BattleActor*>&) {}
void BattleTeamGroup::UpdateCmdAtk() {}
void BattleTeamGroup::UpdateNearestActorPosToAVGPos() {}

// BattleTeamBlackboard.h
void TeamCastSkillMutex::State(StateVisitor&) const {}
void TeamKillActorRecord::Clear() {}
void TeamKillActorRecord::State(StateVisitor&) const {}
void BattleTeamBlackboard::OnDestroy() {}
void BattleTeamBlackboard::UpdateCastSkillMutex() {}
void BattleTeamBlackboard::OnAddCastSkillMutex(int, int) {}
bool BattleTeamBlackboard::HasAddCastSkillMutex(int) const {
    return {};
}
void BattleTeamBlackboard::OnAddKillActorRecord(BattleActor*) {}
void BattleTeamBlackboard::OnAddBeKillActorRecord(BattleActor*) {}
void BattleTeamBlackboard::State(StateVisitor&) const {}

// BattleTeamBuffStorage.h
void SingleBattleTeamBuff::AddOneExertActor(BattleActor*, bool) {}
void SingleBattleTeamBuff::RemoveOneExertActor(BattleActor*) {}
void SingleBattleTeamBuff::RemoveAllExertActor() {}
void SingleBattleTeamBuff::State(StateVisitor&) const {}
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

// BattleTeamRuneMgr.h
void BattleTeamRuneMgr::OnInit(BattleTeam*, const TeamCreateDataParam*) {}
void BattleTeamRuneMgr::OnUnInit() {}
int BattleTeamRuneMgr::GetTeamRuneAttr(ResTeamRuneAttrType) const {
    return {};
}
const RuneAttrOp* BattleTeamRuneMgr::GetDogfaceRuneAttr(int) const {
    return {};
}
void BattleTeamRuneMgr::DoEffectActor(BattleActor*) {}
