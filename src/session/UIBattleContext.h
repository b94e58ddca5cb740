#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "net_messages/StageNames.h"
#include "session/SceneType.h"
#include "tables/battle/BattleTypes.h"

class ResLevelBaseDescExport;
struct BattleSettleParam;

namespace BattleProtocol {
struct BattleCreateParams;
enum class LoginWatchType : int32_t;
}  // namespace BattleProtocol

struct UIBattleSkinInfo {
    int skinID = 0;
    int skinLv = 0;
    int skinStarLv = 0;
};

struct UIBattleWallInfo {
    int resID = 0;
    int skinID = 0;
    int lv = 0;
    std::vector<int> iCarrySkill;
};

enum class AiConfigType : int32_t {
    AICONFIGTYPE_ASSIT = 0,
    AICONFIGTYPE_PASSIVE = 1,
    AICONFIGTYPE_EASY = 2,
    AICONFIGTYPE_NORMAL = 3,
    AICONFIGTYPE_HARD = 4,
    AICONFIGTYPE_CRAZY = 5,
    AICONFIGTYPE_GUIDE = 6,
    AICONFIGTYPE_NEWBEE = 7
};

/// Who takes part in a battle.
struct UIBattleSelectTeamInfo {
    int playerID = 0;  // 0: the computer's side of a stage; negative: an AI player
    int heroID = 0;
    UIBattleSkinInfo mainSkinInfo;  // the one in use
    std::vector<UIBattleSkinInfo> unLockSkinInfo;
    UIBattleWallInfo wallInfo;
    std::string strNickName;
    MobaResDBMeta::LegionType legionType = MobaResDBMeta::LegionType::LEGION_NEUTRAL;
    int roleType = 0;  // 1: a person, 2: an AI player with a made-up name, 3: another AI player
    int countryID = 0;
    int heroExp = 0;
    int icon = 0;
    AiConfigType aiConfigType = AiConfigType::AICONFIGTYPE_ASSIT;
    int initGold = 0;
};

/// The battle that is about to be entered or is being played. Whoever arranges a battle fills this
/// before the change of scene; its values stay until the next battle or the next login.
struct UIBattleContext {
    /// Makes room for three players on each side.
    static void OnInit();
    /// For the next login. Leaves room for one player on each side.
    static void ResetData();
    static void ResetReplayData();
    static void ResetAudienceData();
    static void ResetGuideSetting();

    /// Empty when nobody of that id takes part.
    static std::string GetPlayerName(int playerID);
    /// The engine scene of sceneID. Empty, and an error in the log, when the tables know none.
    static std::string GetSceneName();
    /// The stage whose ground the battle has; null when there is none. The abyss goes deeper than
    /// there are stages: below the last one, floors have the ground of that.
    static const ResLevelBaseDescExport* FindGround();
    /// The player only watches this battle.
    static bool IsGamePlayAudience();
    /// Whose view the battle takes.
    static int GetBattlePlayerID();
    static constexpr bool IsGuideBattlePVE() { return false; }

    /// One who takes part in a stage: the player as the server names him, who fights for justice,
    /// or the ebb, of whom there is nothing to tell. An index outside the list is passed over.
    static void SetBattleSelectTeamInfos(MobaResDBMeta::LegionType legionType, int index,
                                         const proto::playerInfo* playerInfo,
                                         std::vector<UIBattleSelectTeamInfo>& selectTeamInfos);
    /// For battles that developers start. An index outside the list is passed over.
    static void SetDebugBattleSelectTeamInfo(int index, int playerID, std::string nickName,
                                             MobaResDBMeta::LegionType legionType,
                                             std::vector<UIBattleSelectTeamInfo>& selectTeamInfos,
                                             int heroResID);

    // --- the stage ---
    static inline MobaResDBMeta::BattleLevelType levelType =
        MobaResDBMeta::BattleLevelType::LEVEL_MAIN;
    /// A tag that displays and settings compare: not always the scene that is loaded.
    static inline SceneType sceneType = SceneType::PVCBATTLE;
    static inline int vs_mode = 0;
    static inline int multi_mode = 0;
    static inline int gamePlay_mode = 0;
    static inline int levelID = 0;  // of an abyss stage its floor
    static inline int sceneID = 0;
    static inline int baseID = 0;  // resource of the player's base
    static inline int freshMonsterCfgGroupID = 0;
    static inline int sceneLevel = 0;
    static inline std::string strSceneName;
    static inline int abyssID = 0;
    /// Start this level as soon as the lobby is there again.
    static inline bool nAgainBattle = false;
    static inline int nAgainBattleID = 0;

    // --- the two sides; the counts say how many entries are used ---
    static inline int justicePlayerCnt = 0;
    static inline std::vector<UIBattleSelectTeamInfo> justiceSelectTeamInfo;
    static inline int evilPlayerCnt = 0;
    static inline std::vector<UIBattleSelectTeamInfo> evilSelectTeamInfo;

    // --- what the player brings along ---
    static inline int default_skill_id = 0;
    static inline std::vector<int> choose_skill_list;
    static inline std::vector<int> gemAttr_list;
    static inline std::vector<int> equipid_List;
    static inline std::vector<int> halidomid_List;
    // The unlocked collections: id, level and stars at the same index.
    static inline std::vector<int> collectionid_List;
    static inline std::vector<int> collectionLv_List;
    static inline std::vector<int> collectionStar_List;
    /// Skills that may turn up in any battle, so their resources are always loaded.
    static const std::vector<int> variant_skill_list;

    // --- networked battles ---
    static inline std::string bs_token;  // for the battle server
    static inline std::string strBattleServerIP;
    static inline int iBattleServerPort = 0;
    static inline uint64_t battleID = 0;
    static inline int roomID = 0;  // only this room's result counts
    static inline int m_GroupNum = 1;
    static inline std::shared_ptr<const BattleProtocol::BattleCreateParams> battleCreateParams;
    static inline int iSurrenderCDTime = 3000;
    static inline bool bHasReStartBattle = false;  // it runs already: catch up
    static inline bool bHasHoldBackTillEnd = false;
    /// It ended while its scene was loading.
    static inline bool bLoadingBattleFinished = false;
    static inline bool isMsgArrived = false;  // the result of roomID
    static inline std::shared_ptr<BattleSettleParam> battleSettleParam;
    static inline int addCreditScore = 0;
    static inline bool bShowTrainTips = false;

    // --- watching ---
    static inline int watchPlayerID = 0;
    static inline int audienceCnt = 0;
    static inline std::vector<int> audiencelist;
    static inline BattleProtocol::LoginWatchType battleWatchType{};
    /// How this player wants to watch; none: as it happens.
    static inline BattleProtocol::LoginWatchType wantedWatchType{};
    static inline bool bNeedReconnectQuit = false;

    // --- replays ---
    static inline bool isInReplayMode = false;
    static inline std::string replayFilePath;
    static inline int replayPlayerId = 0;  // whose view it takes
    static inline int awardRankScore = 0;

    // --- what scripted guide battles hide or stop ---
    static inline bool isHideReadyGo = false;
    static inline bool isEatPlayerControl = false;
    static inline bool isHideDogfaceHP = false;
    static inline bool isHideHeroHP = false;
    static inline bool isHideBuildingHP = false;
    static inline bool isShowCommonDeadBody = false;
    static inline bool isHideBattleReport = false;
    static inline bool isHideDogfaceKillReport = false;
    static inline bool isHideScreenHitEffect = false;
    static inline bool isHideDmgText = false;
    static inline bool isRespawnNodeStop = false;
    static inline bool isBattleVoiceRepaireChangeOn = true;
};
