#include "battle/actors/ActorMgr.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorAuxSystem.h"
#include "battle/actors/BattleActorBlackboard.h"
#include "battle/ai/tree/BevNode.h"

// ActorMgr.h
ActorMgr::ActorMgr() = default;
ActorMgr::~ActorMgr() = default;

// BattleActor.h
void BattleActor::OnFixedFrameEnd() {}
bool BattleActor::IsCanBCalcuteDamage() {
    return {};
}
bool BattleActor::IsGmGod() const {
    return {};
}
void BattleActor::SetIsCanBeHeadKill(BattleTeamType, bool) {}
bool BattleActor::GetIsCanBeHeadKill(BattleTeamType) const {
    return {};
}
void BattleActor::UpdateIsCanBeHeadKill() {}
bool BattleActor::TargetIsHeroIsAtk(BattleActor*) {
    return {};
}
void BattleActor::SetPosition(const LogicVector3&, BattleActorPosChangeReason) {}
void BattleActor::SetFaceDir(const LogicVector3&, BattleActorFaceChangeReason) {}
void BattleActor::InitActorMoveAgent() {}
bool BattleActor::IsCanCmdMove() {
    return {};
}
bool BattleActor::IsCanAIMove() {
    return {};
}
bool BattleActor::IsCanDeBuffPassiveMove() {
    return {};
}
bool BattleActor::IsSkillBeforeRollCanMove() {
    return {};
}
bool BattleActor::GetSkillBeforeRollMoveCanTurnFace() {
    return {};
}
bool BattleActor::IsBreakMove() {
    return {};
}
void BattleActor::SetExeCmdID(int) {}
CmdRuntime* BattleActor::GetExeCmdRuntime() {
    return {};
}
bool BattleActor::IsCmdExecuting() {
    return {};
}
bool BattleActor::IsInStealthByView(LegionType) {
    return {};
}
bool BattleActor::GetCanTeamCtr() const {
    return {};
}
bool BattleActor::GetCanPlayerCtr() const {
    return {};
}
bool BattleActor::IsCanTpCondition(BattleActor*) {
    return {};
}
int BattleActor::GetCanBuildRadius() const {
    return {};
}
LegionType BattleActor::GetLegionType() const {
    return {};
}
ErrCodeDefine BattleActor::IsCanCastCmdSkill(MobaSkill*) {
    return {};
}
ErrCodeDefine BattleActor::IsCanCastCmdNormalSkill() {
    return {};
}
bool BattleActor::IsCanCastAISkill() {
    return {};
}
bool BattleActor::IsCanCastAINormalSkill() {
    return {};
}
bool BattleActor::IsBreakSkill() {
    return {};
}
bool BattleActor::IsInDeBuff() const {
    return {};
}
bool BattleActor::IsInSoftBuff() const {
    return {};
}
bool BattleActor::IsGod() const {
    return {};
}
bool BattleActor::IsDivineShield() const {
    return {};
}
bool BattleActor::IsPhyImm() const {
    return {};
}
bool BattleActor::IsMagicImm() const {
    return {};
}
bool BattleActor::IsInSneer() const {
    return {};
}
bool BattleActor::IsMindCtrl() const {
    return {};
}
bool BattleActor::IsInNetTrap() const {
    return {};
}
MobaSkill* BattleActor::GetSkillByID(int) {
    return {};
}
MobaSkill* BattleActor::GetSkillByGroupID(int) {
    return {};
}
MobaSkill* BattleActor::GetSkillByIndex(int) {
    return {};
}
TList<MobaSkill*>& BattleActor::GetSkillListByGroupID(int) {
    static TList<MobaSkill*> none;
    return none;
}
int BattleActor::GetSkillAttr(int, ResSkillAttrType) {
    return {};
}
int BattleActor::GetRandomSkillIndex(int) {
    return {};
}
SkillDescType BattleActor::GetSkillDescType(int) {
    return {};
}
int BattleActor::GetSkillDescTypeAttr(SkillDescType, ResSkillAttrType) {
    return {};
}
bool BattleActor::IsALive() const {
    return {};
}
bool BattleActor::IsDead() const {
    return {};
}
bool BattleActor::IsFreeze() const {
    return {};
}
bool BattleActor::IsRecycle() const {
    return {};
}
bool BattleActor::IsInCarrier() const {
    return {};
}
BattleLegion* BattleActor::GetBattleLegion() const {
    return {};
}
BattleTeamType BattleActor::GetTeamType() const {
    return {};
}
int BattleActor::GetResID() const {
    return {};
}
int BattleActor::GetActorSubType() const {
    return {};
}
ResWeaponType BattleActor::GetWeaponType() const {
    return {};
}
ResActorMoveType BattleActor::GetActorMoveType() const {
    return {};
}
int BattleActor::GetCrowdSize() const {
    return {};
}
void BattleActor::SetCrowdSize(int8_t) {}
int BattleActor::GetCrowdSizeByDesc() const {
    return {};
}
int BattleActor::GetFightY() const {
    return {};
}
int BattleActor::GetDeadStayTime() const {
    return {};
}
int BattleActor::GetDeadDisplayTime() const {
    return {};
}
int BattleActor::GetMaxSkillEnergy() const {
    return {};
}
int BattleActor::GetKeepAtkDistance() const {
    return {};
}
int BattleActor::GetKeepAtkDisCD() const {
    return {};
}
int BattleActor::GetFood() const {
    return {};
}
int BattleActor::GetModelSkinID() const {
    return {};
}
int BattleActor::GetPriorityAITargetType() const {
    return {};
}
SkillAttackType BattleActor::GetSkillAttackType() const {
    return {};
}
int BattleActor::GetMonsterLevel() const {
    return {};
}
BattleActor* BattleActor::GetCallerActor() const {
    return {};
}
int BattleActor::GetCallSkillGroupID() const {
    return {};
}
void BattleActor::SetCallSkillGroupID(int) {}
bool BattleActor::IsSummoned() const {
    return {};
}
bool BattleActor::IsCreaturesSummoned() const {
    return {};
}
bool BattleActor::IsStillSummoned() const {
    return {};
}
bool BattleActor::IsSummonCanbeDispel() const {
    return {};
}
int BattleActor::GetInitAIID() const {
    return {};
}
int BattleActor::GetCurPathID() const {
    return {};
}
void BattleActor::SetCurPathID(int) {}
int BattleActor::GetPvcGroupID() const {
    return {};
}
const SpawnGroupInfo* BattleActor::GetSpawnBatchConfig() const {
    return {};
}
int BattleActor::GetSpawnWaveId() const {
    return {};
}
void BattleActor::SetSpawnBatchInfo(const SpawnGroupInfo*, int) {}
void BattleActor::ShowActorDisplay(bool) {}
void BattleActor::ShowSkillStatusVisiable(bool) {}
void BattleActor::ShowMeshRenderVisiable(bool) {}
void BattleActor::SetScale(float) {}
void BattleActor::UpdateSpawnLockStatus() {}

// ActorMgr.h
void ActorMgr::State(StateVisitor&) const {}
void ActorMgr::OnInit(Battle*) {}
void ActorMgr::UnInit() {}
BattleActor* ActorMgr::CreateActor(BattleActorType, BattleTeam*, const ResActorCommonData&, int,
                                   int, const LogicVector3&, const LogicVector3&, BattleActor*) {
    return {};
}
void ActorMgr::DeleteActor(BattleActor*) {}
BattleActor* ActorMgr::GetInst(int) const {
    return {};
}
BevNode* ActorMgr::CreateBevNode(int) {
    return {};
}
void ActorMgr::DeleteBevNode(int, BevNode*) {}
DecNode* ActorMgr::CreateDecNode(int) {
    return {};
}

// BattleActorBlackboard.h
void BattleActorBlackboard::State(StateVisitor&) const {}
void BattleActorBlackboard::Clear() {}
void BattleActorBlackboard::OnAddDamgeRecord(BattleActor*, int) {}
void BattleActorBlackboard::OnAddAttackRecord() {}
void BattleActorBlackboard::AddDps(int, BattleActor*, bool, int) {}
void BattleActorBlackboard::AddTotalBearHurt(int, BattleActorType, SkillDmgType) {}
void BattleActorBlackboard::AddReHp(int, int) {}
void BattleActorBlackboard::AddSkillGetTime(int, int) {}
int BattleActorBlackboard::GetDamageFromHero(BattleTeamType) const {
    return {};
}
const BattleActorSkillBarRecord* BattleActorBlackboard::GetTotalSkillBarRecord(int) const {
    return {};
}
int64_t BattleActorBlackboard::GetSkillDpsRecord(int) const {
    return {};
}
void BattleActorBlackboard::OnAddCastSkillRecord(MobaSkill*) {}
void BattleActorBlackboard::AddSkillEnergy(int) {}
void BattleActorBlackboard::ClearSkillEnergy() {}
void BattleActorBlackboard::OnAddKillActorRecord(BattleActor*) {}
void BattleActorBlackboard::AddInDeadBattleTime() {}
void BattleActorBlackboard::AddExorcismDps(int, BattleActor*, const SkillDataCopy*) {}
