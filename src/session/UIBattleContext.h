#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "net_messages/StageFwd.h"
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

/// A participant in a battle.
struct UIBattleSelectTeamInfo {
    int playerID = 0;  // 0: the computer's side in a stage; negative: an AI player
    int heroID = 0;
    UIBattleSkinInfo mainSkinInfo;  // the skin being worn
    std::vector<UIBattleSkinInfo> unLockSkinInfo;
    UIBattleWallInfo wallInfo;
    std::string strNickName;
    MobaResDBMeta::LegionType legionType = MobaResDBMeta::LegionType::LEGION_NEUTRAL;
    int roleType = 0;  // 1: human, 2: AI player with an invented name, 3: other AI player
    int countryID = 0;
    int heroExp = 0;
    int icon = 0;
    AiConfigType aiConfigType = AiConfigType::AICONFIGTYPE_ASSIT;
    int initGold = 0;
};

/// The data of the current or next battle. The code that starts a battle fills it in before
/// changing scenes; the values stay until the next battle or login.
struct UIBattleContext {
    /// Reserves three players on each side.
    static void OnInit();
    /// Resets the data for the next login. Reserves one player on each side.
    static void ResetData();
    static void ResetReplayData();
    static void ResetAudienceData();
    static void ResetGuideSetting();

    /// Empty when no participant has this id.
    static std::string GetPlayerName(int playerID);
    /// The name of the scene to load for `sceneID`. Empty, with an error in the log, when it is not
    /// in the tables.
    static std::string GetSceneName();
    /// The stage that provides the battleground; null when there is none. Abyss floors beyond the
    /// last stage use the ground of the last stage.
    static const ResLevelBaseDescExport* FindGround();
    /// True when the player only watches this battle.
    static bool IsGamePlayAudience();
    /// The player whose view the battle shows.
    static int GetBattlePlayerID();
    static constexpr bool IsGuideBattlePVE() { return false; }

    /// Fills in a participant of a stage: the player, with the server's data, for LEGION_JUSTICE,
    /// or the enemy, which has no data, for LEGION_EVIL. An index outside the list is ignored.
    static void SetBattleSelectTeamInfos(MobaResDBMeta::LegionType legionType, int index,
                                         const proto::playerInfo* playerInfo,
                                         std::vector<UIBattleSelectTeamInfo>& selectTeamInfos);
    /// For battles started by developers. An index outside the list is ignored.
    static void SetDebugBattleSelectTeamInfo(int index, int playerID, std::string nickName,
                                             MobaResDBMeta::LegionType legionType,
                                             std::vector<UIBattleSelectTeamInfo>& selectTeamInfos,
                                             int heroResID);

    // --- the stage ---
    static inline MobaResDBMeta::BattleLevelType levelType =
        MobaResDBMeta::BattleLevelType::LEVEL_MAIN;
    /// Compared by displays and settings; may differ from the scene that is actually loaded.
    static inline SceneType sceneType = SceneType::PVCBATTLE;
    static inline int vs_mode = 0;
    static inline int multi_mode = 0;
    static inline int gamePlay_mode = 0;
    static inline int levelID = 0;  // in the abyss: the floor
    static inline int sceneID = 0;
    static inline int baseID = 0;  // unit id of the player's wall
    static inline int freshMonsterCfgGroupID = 0;
    static inline int sceneLevel = 0;
    static inline std::string strSceneName;
    static inline int abyssID = 0;
    /// Start the level `nAgainBattleID` when the lobby has loaded.
    static inline bool nAgainBattle = false;
    static inline int nAgainBattleID = 0;

    // --- the two sides; the counts give the number of entries in use ---
    static inline int justicePlayerCnt = 0;
    static inline std::vector<UIBattleSelectTeamInfo> justiceSelectTeamInfo;
    static inline int evilPlayerCnt = 0;
    static inline std::vector<UIBattleSelectTeamInfo> evilSelectTeamInfo;

    // --- the player's skills and equipment ---
    static inline int default_skill_id = 0;
    static inline std::vector<int> choose_skill_list;
    static inline std::vector<int> gemAttr_list;
    static inline std::vector<int> equipid_List;
    static inline std::vector<int> halidomid_List;
    // Unlocked finds: id, level and stars at the same index.
    static inline std::vector<int> collectionid_List;
    static inline std::vector<int> collectionLv_List;
    static inline std::vector<int> collectionStar_List;
    /// Skills that can appear in any battle, so their resources are always loaded.
    static const std::vector<int> variant_skill_list;

    // --- networked battles ---
    static inline std::string bs_token;  // access token for the battle server
    static inline std::string strBattleServerIP;
    static inline int iBattleServerPort = 0;
    static inline uint64_t battleID = 0;
    static inline int roomID = 0;  // results of other rooms are ignored
    static inline int m_GroupNum = 1;
    static inline std::shared_ptr<const BattleProtocol::BattleCreateParams> battleCreateParams;
    static inline int iSurrenderCDTime = 3000;
    static inline bool bHasReStartBattle = false;  // the battle is already running: catch up
    static inline bool bHasHoldBackTillEnd = false;
    /// True when the battle ended while its scene was still loading.
    static inline bool bLoadingBattleFinished = false;
    static inline bool isMsgArrived = false;  // the result of `roomID` has arrived
    static inline std::shared_ptr<BattleSettleParam> battleSettleParam;
    static inline int addCreditScore = 0;
    static inline bool bShowTrainTips = false;

    // --- watching ---
    static inline int watchPlayerID = 0;
    static inline int audienceCnt = 0;
    static inline std::vector<int> audiencelist;
    static inline BattleProtocol::LoginWatchType battleWatchType{};
    /// How this player wants to watch; none: live.
    static inline BattleProtocol::LoginWatchType requestedWatchType{};
    static inline bool bNeedReconnectQuit = false;

    // --- replays ---
    static inline bool isInReplayMode = false;
    static inline std::string replayFilePath;
    static inline int replayPlayerId = 0;  // the player whose view is shown
    static inline int awardRankScore = 0;

    // --- elements that scripted tutorial battles hide or stop ---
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
