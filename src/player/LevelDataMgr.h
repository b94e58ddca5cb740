#pragma once

#include <array>
#include <map>
#include <vector>

#include "net_messages/ItemsNames.h"
#include "net_messages/PlayerDataNames.h"
#include "net_messages/SharedNames.h"
#include "net_messages/StageNames.h"
#include "player/IPlayerData.h"

namespace MobaResDBMeta {
enum class BattleLevelType : int32_t;
}

enum class AwardState : int32_t {
    forbit_get = 0,  // not earned
    can_get = 1,
    has_get = 2
};

struct LevelAward {
    int awardID = 0;  // of the item
    int awardNum = 0;
};

/// One of the boxes of a stage.
struct LevelAwardInfo {
    AwardState awardState = AwardState::forbit_get;
    std::vector<LevelAward> levelAwardList;
};

struct LevelDataInfo {
    int levelId = 0;
    int starNum = 0;  // 0: never won
    bool bUnLock = false;
    std::array<LevelAwardInfo, 3> levelAwardInfo;  // one for each star
};

/// Whether a stage can be swept: passed again without playing it.
enum class LevelMopUpCode : int32_t {
    NOCLEARANCE = 0,  // none was ever won
    NOVIGER = 1,
    NOMOPUPCNT = 2,  // not today any more
    OK = 3,
    NOADMOPUPCNT = 4  // nor for an advertisement
};

/// How far the player has come through the stages, and what waits for him there.
class LevelDataMgr : public IPlayerData {
  public:
    using BattleLevelType = MobaResDBMeta::BattleLevelType;

    void OnCreate() override;
    void OnInit(const proto::S2cLoginRsp& rsp) override;
    void OnClean() override { m_useLevelDoubleRewardCnt = 0; }

    /// As the server has just said it. Stars never become fewer.
    void UpdateLevelInfo(const proto::level_info& levelInfo, bool bInit);
    void NewUnLockLevel(int newLevelID);
    /// What a command of the game masters does: opens the stage and wins the one before it.
    void lockLevelInfoByGm(int levelID);

    bool IsUnLockLevel(int id) const;
    bool IsPassLevel(int id) const;
    // Ids of stages; 0 when there is none.
    int GetMaxPassLevelID() const;
    int GetMaxUnLockLevelID() const;
    int GetMaxLevelNum() const { return static_cast<int>(m_levelDataDic.size()); }
    /// In the order of their ids.
    void GetMainLevelDataList(std::vector<LevelDataInfo>& list) const;
    void GetMainLevelProgress(int& maxUnlockLevel, int& maxLevel) const;
    /// None for an unknown stage.
    const LevelDataInfo* GetLevelDataByID(int id) const;
    /// The first stage before this one with a box to open.
    bool IsCanJumpLevelReward(int curLevelId, int& targetJumpLevelId) const;

    /// What playing that stage costs.
    static int GetResumeVigorByLevel(int levelId);

    /// `code` says why not; when it can be swept it stays as it is.
    bool IsCanLevelMopUp(bool bAD, LevelMopUpCode& code) const;
    void OnC2sStateQuickPassReq(bool isAd, int cnt, BattleLevelType stage_type);

    /// All boxes of the stage that are earned.
    void OnC2sZelvoRequestRewardReq(int levelId);

    // --- what the last win gave, once more ---
    void OnC2sDoubleStageAwardReq();
    void SetUseLevelDoubleRewardCnt(int count) { m_useLevelDoubleRewardCnt = count; }
    static int GetMaxLevelDoubleRewardCnt();
    int GetLeftLevelDoubleRewardCnt() const;

  private:
    void OnInitLevelDataDic(const proto::PlayerData& data);
    LevelDataInfo* Find(int id);

    void OnS2cZelvoLevelRequestRewardRsp(const proto::S2cZelvoRequestLevelRewardResp& rsp);
    void OnS2cStageQuickPassRsp(const proto::S2cStageQuickPassResp& rsp);
    void OnS2cSyncDoubleAwardTimes(const proto::S2cSyncDoubleAwardTimes& notify);
    void OnS2cDoubleStageAward(const proto::S2cDoubleStageAwardResp& rsp);

    std::map<int, LevelDataInfo> m_levelDataDic;
    int m_useLevelDoubleRewardCnt = 0;  // today
};
