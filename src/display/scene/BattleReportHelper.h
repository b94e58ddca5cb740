#pragma once

#include <cstdint>

#include "battle/Names.h"

enum class ReportType : int32_t {
    None = 0,
    HeroKill = 1,
    ContinueKillCount = 2,
    BattleEvent = 3,
    BattleHeroEvent = 4,
    KillBoss = 5
};

enum class ReportSubType : int32_t {
    CONTINUE_KILL_PHARES_1 = 0,
    CONTINUE_KILL_PHARES_2 = 1,
    CONTINUE_KILL_PHARES_3 = 2,
    CONTINUE_KILL_PHARES_4 = 3,
    CONTINUE_KILL_PHARES_5 = 4,
    HERO_KILL = 5,
    FIRST_BLOOD = 6,
    ALL_DESTORY = 7,
    COMPLETE_VICTORY = 8,
    NARROW_VICTORY = 9,
    KNOCK_BACK = 10,
    TOTAL_PARTY_KILL = 11,
    BASE_RUSH = 12,
    BASE_DESTORY = 13,
    GOLDMINE_DESTORY = 14,
    GOLDMINE_OCCUPY = 15,
    WATCHTOWER_OCCUPY = 16,
    DIVINATION_BALL_OCCUPY = 17,
    DRAGON_OCCUPY = 18,
    ALL_GOLDMINE_OCCUPIED = 19,
    STRIKE_BACK = 20,
    UlTIMATE_OUTPUT = 21,
    KILL_BOSS = 22
};

/// Something that a battle tells its players. Skins, units and the other side are 0 where a report
/// does not name them.
struct BattleReportMessageData {
    int reportId = 0;  // what replies refer to; made from the others when it is posted
    ReportType reportType = ReportType::None;
    ReportSubType subType = ReportSubType::CONTINUE_KILL_PHARES_1;
    BattleTeamType actorType{};
    BattleTeamType bekillType{};
    BattleActorType bekillActorType{};
    int bekillActorSkinId = 0;
    int actorHeroSkinId = 0;
    int bekillHeroSkinId = 0;
    int beKillResId = 0;
};

/// Makes reports of what happens in a battle, for the windows and for the other players.
class BattleReportHelper {
  public:
    /// ms.
    static int BaseRushTime();
    /// Which phrase belongs to so many soldiers killed in a row: 0 to 4, or -1 for none.
    static int GetContinueKillPharse(int killNum);
    /// With how many a phrase begins.
    static int GetContinueKillBase(int phares);
    static bool CheckIsFirstBlood();
    static void PostMessage(BattleReportMessageData data);

    static void OnKillHero(BattleActorExport* killer, BattleActorExport* bekill, bool isTPK);
    /// Whether an ally had a great part in it.
    static void OnSupportCheck(BattleActorExport* killer, BattleActorExport* bekill);
    static void OnContinueKill(BattleActorExport* beKill, BattleActorExport* killer);
    static void OnCheckAllDestory(BattleActorExport* actor);
    static void OnKillBoss(BattleActorExport* killer, BattleActorExport* bekill);
    static void OnDestoryBase(BattleActorExport* actor, BattleActorExport* baseActor, bool isRush);
    static void OnDestoryGoldMine(BattleActorExport* actor, BattleActorExport* killer);
    static void OnGoldMineFinished(BattleActorExport* buildExport);
    static void OnWatchTowerCaptured(BattleTeamType teamType);
    static void OnDivinationBallCaptured(BattleTeamType teamType);
    static void OnDragonCaptured(BattleTeamType teamType);
};
