#pragma once

#include <memory>

#include "battle/Fwd.h"

class BattleActorHero;

/// Creates battles from their records, and the units that take part.
class BattleCreateUtils {
  public:
    /// Row id of the summoner, an immortal unit that every team has.
    static constexpr int m_TeamSummonerResId = 10000914;
    /// The position of all walls.
    static constexpr LogicVector3 BaseBirthPos{0, 0, -39000};

    /// Return null, after one line in the log, when the record is not valid. The record and the map
    /// belong to the caller and must outlive the battle.
    static std::unique_ptr<Battle> CreatePVCBattle(const MobaPvpConfig* config,
                                                   const BattleCreateParams& params);
    static std::unique_ptr<Battle> CreatePVPBattle(const MobaPvpConfig* config,
                                                   const BattleCreateParams& params, bool bReplay,
                                                   bool isAudience, LoginWatchType watchType);
    static std::unique_ptr<Battle> CreateServerReplayBattle(const MobaPvpConfig* config,
                                                            const BattleCreateParams& params,
                                                            bool bReplayNetMode);
    static bool CreateBattleLegions(Battle* battle, const BattleCreateParams& params);
    static BattleTeam* CreateTeam(Battle* battle, BattleLegion* legion,
                                  const BattleTeamCreateParams& params, int spawnIndex);
    /// Applies a player's AI settings to the team. Called when the player's order takes effect.
    static void SyncTeamSystem(BattleTeam* team, const BattleTeamCreateSystemParam* params,
                               int count);

    static int NewActorID(const Battle& battle);
    static BattleActorHero* CreateBattleHero(BattleTeam* team, const BattleHeroCreateParam& params,
                                             int objId, const LogicVector3& position,
                                             const LogicVector3& direction);
    static BattleActorHero* CreateBattleHero(BattleTeam* team, const ResHeroDescExport* row,
                                             int level, const LogicVector3& position,
                                             const LogicVector3& direction, int objId,
                                             int modelSkinID);
    static ResActorCommonData CreateActorCommonDataFromRes(const ResMobaMonsterDescExport* row);
    /// Creates a unit of `kind`, without adding it to the team.
    static BattleActor* CreateBattleActor(BattleActorType kind, BattleTeam* team,
                                          const ResMobaMonsterDescExport* row,
                                          const LogicVector3& position,
                                          const LogicVector3& direction, int objId, int level,
                                          BattleActor* callerActor);

    static bool GetSpawnTransform(const Battle* battle, BattleTeamType teamType,
                                  LogicVector3& position, LogicVector3& direction);
    static int GetSpawnPosY(const Battle* battle, BattleTeamType teamType);
    static bool GetMapTeamBaseTpPos(const Battle* battle, BattleTeamType teamType,
                                    LogicVector3& position);
    static bool GetMapGoldMineTpPos(const Battle* battle, const BattleActor* actor,
                                    LogicVector3& position);
    static bool GetMapGoldMineTpPos(const Battle* battle, int index, LogicVector3& position);
    static bool IsSameLegion(BattleTeamType one, BattleTeamType other);
};
