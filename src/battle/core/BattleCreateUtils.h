#pragma once

#include <memory>

#include "battle/Names.h"

class BattleActorHero;

/// Builds battles from their records, and the units that appear in them.
class BattleCreateUtils {
  public:
    /// Every team has one of these rows, which lives for ever.
    static constexpr int m_TeamSummonerResId = 10000914;
    /// Where all walls stand.
    static constexpr LogicVector3 BaseBirthPos{0, 0, -39000};

    /// None, after one line in the log, when the record makes no battle. The record and the map
    /// belong to the caller and outlive the battle.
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
    /// What the player wants of his team's minds. Applied when his order runs.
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
    /// A unit of the kind that its row names, not yet a member of the team.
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
