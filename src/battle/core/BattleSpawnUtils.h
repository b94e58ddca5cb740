#pragma once

#include "battle/Fwd.h"

/// Adds new units to a running battle: each joins its team, and its AI starts. If the unit's row or
/// the team does not exist, the functions log one line and return null.
class BattleSpawnUtils {
  public:
    /// Cells that stay free around each building.
    static constexpr int m_MaxGapsBetweenBuild = 3;

    /// Spawns a monster of a wave.
    static BattleActor* CreateBattleActor(Battle* battle, const LogicVector3& dir,
                                          BattleTeamType teamType, const SpawnGroupInfo& groupInfo,
                                          const LogicVector3& spawnPos);
    /// Spawns a summoned unit. With `bOnlySummoned` it counts towards the limit of its summoner.
    /// Pets need an owner.
    static BattleActor* CreateBattleActor(Battle* battle, int resID, const LogicVector3& pos,
                                          const LogicVector3& dir, BattleTeamType teamType,
                                          BattleActor* callerActor, bool bOnlySummoned,
                                          BattleActor* actorPetOwner);
    /// Spawns a copy of another unit, which lives for `summonTime` ms.
    static BattleActor* CreateBattleActor(Battle* battle, int resID, const LogicVector3& pos,
                                          const LogicVector3& dir, BattleTeamType teamType,
                                          BattleTeamGroupType teamGroupType, int level,
                                          int summonTime, int modelSkinID);
    /// Spawns the replacement for a unit that changes sides.
    static BattleActor* CreateBattleActor(Battle* battle, int resID, const LogicVector3& pos,
                                          const LogicVector3& dir, BattleTeamType teamType,
                                          BattleActor* callerActor, int aiId, int summonTime,
                                          int modelSkinID);
    /// Spawns any unit, at or near `pos`; a flyer somewhere above it.
    static BattleActor* CreateBattleActor(Battle* battle, int resID, const LogicVector3& pos,
                                          const LogicVector3& dir, BattleTeamType teamType,
                                          BattleTeamGroupType teamGroupType);
    static BattleActor* BuildingSpawnOneBattleHero(Battle* battle, int iResID,
                                                   BattleTeamType teamType,
                                                   BattleTeamGroupType teamGroupType,
                                                   const LogicVector3& spawnPos,
                                                   const LogicVector3& spawnDir);
    /// Spawns a hero where the team's heroes revive. Skin 0 is its own. Called heroes add no food.
    static BattleActor* BuildingSpawnOneBattleHero(Battle* battle, int iResID,
                                                   BattleTeamType teamType,
                                                   BattleTeamGroupType teamGroupType, int iSkinId,
                                                   bool isCalled);
    /// Turns a unit into that of another row, keeping its percentage of health.
    static void SpawnTechBuildUpdate(int iResID, BattleActor* oldActor);

    /// Returns the level of new buildings: that of the team's player, or the legion's mean in 2v2.
    static int SetArchitectureLevel(const BattleTeam* battleTeam);
    /// True when `actor` leaves no room for a building of this size at this cell.
    static bool BlocksCell(const BattleActor& actor, int cellX, int cellZ, int crowdSize);
    /// On success, `neastPos` is the centre of the cell.
    static SpawnBuildRetCode IsCanBuildTower(const Battle* battle, int resID,
                                             const LogicVector3& pos, LogicVector3& neastPos);
};
