#include "battle/actors/ResActorCommonData.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleAuxSystem.h"
#include "battle/core/BattleCore.h"
#include "battle/core/BattleCreateUtils.h"

// Battle.h
int Battle::GetBattleAccuTime() const {
    return {};
}
int Battle::GetCurrentFrame() const {
    return {};
}
int Battle::GetServersCurrentFrame() const {
    return {};
}
int Battle::GetBattleServerTime() const {
    return {};
}
int Battle::GetWinSide() const {
    return {};
}
void Battle::AddLegion(std::unique_ptr<BattleLegion>) {}
void Battle::AddTeam(std::unique_ptr<BattleTeam>) {}
BattleLegion* Battle::GetLegion(LegionType) const {
    return {};
}
BattleTeam* Battle::GetTeam(BattleTeamType) const {
    return {};
}
BattleTeam* Battle::GetTeamByPlayerID(int) const {
    return {};
}
void Battle::CheckPVCBattleTimeout() {}
BattleSceneType Battle::GetBattleSceneType() const {
    return {};
}
int Battle::GetBattleMaxTime() const {
    return {};
}
SlopType Battle::GetCellType(const LogicVector3&) const {
    return {};
}

// BattleAuxSystem.h
void BattleAuxGankSystem::State(StateVisitor&) const {}
void BattleAuxGankSystem::OnInit(Battle*) {}
void BattleAuxGankSystem::OnUnInit() {}
void BattleAuxGankSystem::OnKillTarget(BattleActor*, BattleActor*) {}
int BattleAuxGankSystem::GetKillHeroTimeSetting() const {
    return {};
}
int BattleAuxGankSystem::GetHurtHeroTimeSetting() const {
    return {};
}
void BattleAuxGankSystem::AnnounceHero(BattleActor*, BattleActor*) {}
void BattleAuxGankSystem::AnnounceDogface(BattleActor*, BattleActor*) {}
void BattleAuxSystem::State(StateVisitor&) const {}
void BattleAuxSystem::OnInit(Battle*) {}
void BattleAuxSystem::OnUnInit() {}
void BattleAuxSystem::OnKillTarget(BattleActor*, BattleActor*) {}

// BattleCore.h
Battle* BattleCore::CurBattle() {
    return {};
}
void BattleCore::OnPause() {}
void BattleCore::OnResume() {}
void BattleCore::AddBattle(std::unique_ptr<Battle>) {}
void BattleCore::SetControlBattleTeam(int, BattleTeamType, LegionType, bool, bool) {}
void BattleCore::ChangeControlBattleTeam(BattleTeamExport*) {}
bool BattleCore::DecisionDisplay(bool, bool) {
    return {};
}
bool BattleCore::DecisionDisplay(int, bool, bool) {
    return {};
}
bool BattleCore::DecisionDisplay(BattleTeamType, bool, bool) {
    return {};
}
bool BattleCore::DecisionDisplay(LegionType, bool, bool) {
    return {};
}
void BattleCore::RunFrames(int) {}
int BattleCore::FramesDue(const BattleStepTime&) {
    return {};
}

// BattleCreateUtils.h
std::unique_ptr<Battle> BattleCreateUtils::CreatePVCBattle(const MobaPvpConfig*,
                                                           const BattleCreateParams&) {
    return {};
}
std::unique_ptr<Battle> BattleCreateUtils::CreatePVPBattle(const MobaPvpConfig*,
                                                           const BattleCreateParams&, bool, bool,
                                                           LoginWatchType) {
    return {};
}
std::unique_ptr<Battle> BattleCreateUtils::CreateServerReplayBattle(const MobaPvpConfig*,
                                                                    const BattleCreateParams&,
                                                                    bool) {
    return {};
}
void BattleCreateUtils::CreateBattleLegions(Battle*, const BattleCreateParams&) {}
BattleTeam* BattleCreateUtils::CreateTeam(Battle*, BattleLegion*, const BattleTeamCreateParams&,
                                          int) {
    return {};
}
void BattleCreateUtils::SyncTeamSystem(BattleTeam*, const BattleTeamCreateSystemParam*, int) {}
BattleActorHero* BattleCreateUtils::CreateBattleHero(BattleTeam*, const BattleHeroCreateParam&, int,
                                                     const LogicVector3&, const LogicVector3&) {
    return {};
}
BattleActorHero* BattleCreateUtils::CreateBattleHero(BattleTeam*, const ResHeroDescExport*, int,
                                                     const LogicVector3&, const LogicVector3&, int,
                                                     int) {
    return {};
}
ResActorCommonData BattleCreateUtils::CreateActorCommonDataFromRes(
    const ResMobaMonsterDescExport*) {
    return {};
}
BattleActor* BattleCreateUtils::CreateBattleActor(BattleActorType, BattleTeam*,
                                                  const ResMobaMonsterDescExport*,
                                                  const LogicVector3&, const LogicVector3&, int,
                                                  int, BattleActor*) {
    return {};
}
bool BattleCreateUtils::GetSpawnTransform(const Battle*, BattleTeamType, LogicVector3&,
                                          LogicVector3&) {
    return {};
}
int BattleCreateUtils::GetSpawnPosY(const Battle*, BattleTeamType) {
    return {};
}
bool BattleCreateUtils::GetMapTeamBaseTpPos(const Battle*, BattleTeamType, LogicVector3&) {
    return {};
}
bool BattleCreateUtils::GetMapGoldMineTpPos(const Battle*, const BattleActor*, LogicVector3&) {
    return {};
}
bool BattleCreateUtils::GetMapGoldMineTpPos(const Battle*, int, LogicVector3&) {
    return {};
}
bool BattleCreateUtils::IsSameLegion(BattleTeamType, BattleTeamType) {
    return {};
}
