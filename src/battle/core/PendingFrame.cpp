/*
 * Gives the factory and lookup functions of BattleCreateUtils bodies that ignore their arguments
 * and hand back a value-initialised result. Pointers come back null, numbers 0 and bools false,
 * while the void functions leave the battle and the team as they were. No state is kept between
 * calls, so their order does not matter here.
 */
#include "battle/actors/ResActorCommonData.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleCreateUtils.h"

// BattleCreateUtils.h
std::unique_ptr<Battle> BattleCreateUtils::CreatePVCBattle(const MobaPvpConfig*,
                                                           const BattleCreateParams&) {
    // `{}` builds an empty unique_ptr, so the caller owns nothing and has to test the result
    // before using it.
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
    // Null stands for "no team"; the legion passed in gains no member.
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
    // The struct is returned by value, so there is no null to test for: the caller gets one built
    // from an empty initialiser.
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
    // `{}` is false for a bool. The two vectors are not written, so they keep what the caller had
    // in them; read them only after a true result.
    return {};
}
int BattleCreateUtils::GetSpawnPosY(const Battle*, BattleTeamType) {
    // 0 is also a valid coordinate, so the result alone does not tell a caller whether a position
    // was found.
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
