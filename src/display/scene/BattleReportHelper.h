#pragma once

#include <array>
#include <cstdint>

#include "battle/Fwd.h"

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

/// A report of a battle event to the players. Members that a report does not need are 0.
struct BattleReportMessageData {
    int reportId = 0;  // id for replies; calculated from the other members when posted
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

/// State of the reply to a report, as players see it.
enum class ReplyType : int32_t { WaitUpVote = 0, WaitFeedback = 1, Replied = 2 };

/// Sounds of the announcer.
struct VoicePath {
    static constexpr const char* KillPhares1 = "audio/system/newkill/megakill";
    static constexpr const char* KillPhares2 = "audio/system/newkill/ultrakill";
    static constexpr const char* KillPhares3 = "audio/system/newkill/monsterkill";
    static constexpr const char* KillPhares4 = "audio/system/newkill/unstoppable";
    static constexpr const char* KillPhares5 = "audio/system/newkill/godlike";
    static constexpr const char* HeroKill = "audio/system/newsystemsound/systemsound104";
    static constexpr const char* AllDestroy = "audio/system/newkill/ownage";
    static constexpr const char* FirstBlood = "audio/system/newkill/firstblood";
    static constexpr const char* TotalPartyKill = "audio/system/newkill/lengendary";
    static constexpr const char* BaseRush = "audio/system/NewBroadCast/NewBroadCast010";
    static constexpr const char* DestroyTower = "audio/system/NewBroadCast/NewBroadCast011";
    static constexpr const char* DestroyComp = "audio/system/NewBroadCast/NewBroadCast012";
    static constexpr const char* DestroyBase = "audio/system/NewBroadCast/NewBroadCast013";
    static constexpr const char* DestroyMine = "audio/system/NewBroadCast/NewBroadCast014";
    static constexpr const char* OccupyMine = "audio/system/NewBroadCast/NewBroadCast015";
    static constexpr const char* OccupyWatchTower = "audio/system/NewBroadCast/NewBroadCast016";
    static constexpr const char* StrikeBack = "audio/system/NewBroadCast/NewBroadCast017";
    static constexpr const char* UltimateOutput = "audio/system/NewBroadCast/NewBroadCast018";
    static constexpr const char* DIVINATION_BALL_OCCUPY =
        "audio/system/newsystemsound/systemsound101";
    static constexpr const char* DRAGON_OCCUPY = "audio/system/newsystemsound/systemsound100";
};

/// Reports battle events to the windows and, in networked battles, to the team. No window shows
/// the reports yet.
class BattleReportHelper {
  public:
    // --- for such a window ---
    static constexpr const char* m_AtlasPath = "UIAtlas/battle/wenzi/wenzi";
    /// Path of the digit sprites; the digit is appended.
    static constexpr const char* m_NumberPath = "T_ICON_Battle_number";
    static constexpr int m_BattleMessageWaitTime = 7000;       // ms
    static constexpr float m_BattleReportSingleExistTime = 2;  // seconds
    /// Possible replies: their texts, and the sound of each.
    static constexpr std::array m_UpVoteLangCode{79024, 79025, 79026, 79027, 79028,
                                                 79029, 79030, 79031, 79032};
    static constexpr std::array m_UpVoteLangVoicePath{"",
                                                      "audio/system/NewBroadCast/NewBroadCast019",
                                                      "audio/system/NewBroadCast/NewBroadCast020",
                                                      "audio/system/NewBroadCast/NewBroadCast021",
                                                      "audio/system/NewBroadCast/NewBroadCast022",
                                                      "audio/system/NewBroadCast/NewBroadCast023",
                                                      "audio/system/NewBroadCast/NewBroadCast024",
                                                      "audio/system/NewBroadCast/NewBroadCast025",
                                                      "audio/system/NewBroadCast/NewBroadCast026"};
    static constexpr const char* m_UpVoteThanksVoicePath =
        "audio/system/NewBroadCast/NewBroadCast027";

    // --- creating reports ---
    /// Enables the table settings, such as those for kill streaks, strike-backs and assists. Never
    /// called in the game: the tables hold a time where strike-backs need a share of health.
    static void ReadBattleConfigSetting();
    /// Restores the initial state, for tests.
    static void Reset();
    /// In milliseconds.
    static int BaseRushTime();
    /// Returns the phrase (0 to 4) for a number of soldiers killed in a row, or -1 for none.
    static int GetContinueKillPharse(int killNum);
    /// Returns the number of kills at which a phrase begins.
    static int GetContinueKillBase(int phares);
    static bool CheckIsFirstBlood();
    static void PostMessage(BattleReportMessageData data);

    static void OnKillHero(BattleActorExport* killer, BattleActorExport* bekill, bool isTPK);
    /// Reports the first ally who did a large share of the damage.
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
