#pragma once

#include "battle/Names.h"

/// Puts new units on the field while a battle runs: each joins its team, and its mind starts. All
/// answer none, after one line in the log, when there is no such row or team.
class BattleSpawnUtils {
  public:
    /// Cells that stay free around each building.
    static constexpr int m_MaxGapsBetweenBuild = 3;

    /// A monster of a wave.
    static BattleActor* CreateBattleActor(Battle* battle, const LogicVector3& dir,
                                          BattleTeamType teamType, const SpawnGroupInfo& groupInfo,
                                          const LogicVector3& spawnPos);
    /// Summoned; `bOnlySummoned` when only so many of them may live. A pet has an owner, too.
    static BattleActor* CreateBattleActor(Battle* battle, int resID, const LogicVector3& pos,
                                          const LogicVector3& dir, BattleTeamType teamType,
                                          BattleActor* callerActor, bool bOnlySummoned,
                                          BattleActor* actorPetOwner);
    /// A copy of another unit. `summonTime` in ms.
    static BattleActor* CreateBattleActor(Battle* battle, int resID, const LogicVector3& pos,
                                          const LogicVector3& dir, BattleTeamType teamType,
                                          BattleTeamGroupType teamGroupType, int level,
                                          int summonTime, int modelSkinID);
    /// A unit that changes sides.
    static BattleActor* CreateBattleActor(Battle* battle, int resID, const LogicVector3& pos,
                                          const LogicVector3& dir, BattleTeamType teamType,
                                          BattleActor* callerActor, int aiId, int summonTime,
                                          int modelSkinID);
    /// Any unit, at or near the place; a flyer somewhere above it.
    static BattleActor* CreateBattleActor(Battle* battle, int resID, const LogicVector3& pos,
                                          const LogicVector3& dir, BattleTeamType teamType,
                                          BattleTeamGroupType teamGroupType);
    static BattleActor* BuildingSpawnOneBattleHero(Battle* battle, int iResID,
                                                   BattleTeamType teamType,
                                                   BattleTeamGroupType teamGroupType,
                                                   const LogicVector3& spawnPos,
                                                   const LogicVector3& spawnDir);
    /// Where the team's heroes come back. Skin 0: his own. One who is called takes no food.
    static BattleActor* BuildingSpawnOneBattleHero(Battle* battle, int iResID,
                                                   BattleTeamType teamType,
                                                   BattleTeamGroupType teamGroupType, int iSkinId,
                                                   bool isCalled);
    /// Turns a unit into that of another row, with the same share of its health.
    static void SpawnTechBuildUpdate(int iResID, BattleActor* oldActor);

    /// Of a new building: that of the team's player, or the mean where two play side by side.
    static int SetArchitectureLevel(const BattleTeam* battleTeam);
    /// Whether a unit holds cells so near to this one that no building of this size fits in.
    static bool IsInTheWay(const BattleActor& actor, int cellX, int cellZ, int crowdSize);
    /// `neastPos` is the middle of the cell, where it can.
    static SpawnBuildRetCode IsCanBuildTower(const Battle* battle, int resID,
                                             const LogicVector3& pos, LogicVector3& neastPos);
};
