/*
 * Defines four overloads of BattleSpawnUtils::CreateBattleActor, which ignore their arguments and
 * return null, so that no actor joins the battle.
 */
#include "battle/core/BattleSpawnUtils.h"

// BattleSpawnUtils.h
BattleActor* BattleSpawnUtils::CreateBattleActor(Battle*, const LogicVector3&, BattleTeamType,
                                                 const SpawnGroupInfo&, const LogicVector3&) {
    return {};
}
BattleActor* BattleSpawnUtils::CreateBattleActor(Battle*, int, const LogicVector3&,
                                                 const LogicVector3&, BattleTeamType, BattleActor*,
                                                 bool, BattleActor*) {
    return {};
}
// Differs from the next overload only in its sixth parameter, a group type instead of an actor. A
// literal 0 or nullptr there selects the overload with the pointer.
BattleActor* BattleSpawnUtils::CreateBattleActor(Battle*, int, const LogicVector3&,
                                                 const LogicVector3&, BattleTeamType,
                                                 BattleTeamGroupType, int, int, int) {
    return {};
}
BattleActor* BattleSpawnUtils::CreateBattleActor(Battle*, int, const LogicVector3&,
                                                 const LogicVector3&, BattleTeamType, BattleActor*,
                                                 int, int, int) {
    return {};
}
