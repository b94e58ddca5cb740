#pragma once

#include <array>
#include <map>
#include <vector>

#include "net_messages/ItemsFwd.h"
#include "net_messages/PlayerDataFwd.h"
#include "net_messages/SharedFwd.h"
#include "net_messages/StageFwd.h"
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
    int awardID = 0;  // item id
    int awardNum = 0;
};

/// One of the reward boxes of a stage.
struct LevelAwardInfo {
    AwardState awardState = AwardState::forbit_get;
    std::vector<LevelAward> levelAwardList;
};

struct LevelDataInfo {
    int levelId = 0;
    int starNum = 0;  // 0: never won
    bool bUnLock = false;
    std::array<LevelAwardInfo, 3> levelAwardInfo;  // one per star
};

/// Whether a stage can be swept, that is, passed again without playing.
enum class LevelMopUpCode : int32_t {
    NOCLEARANCE = 0,  // no stage has been won yet
    NOVIGER = 1,
    NOMOPUPCNT = 2,  // no sweeps left today
    OK = 3,
    NOADMOPUPCNT = 4  // no advertisement sweeps left today
};

/// The player's progress through the stages, and the rewards to claim there.
class LevelDataMgr : public IPlayerData {
  public:
    using BattleLevelType = MobaResDBMeta::BattleLevelType;

    void OnCreate() override;
    void OnInit(const proto::S2cLoginRsp& rsp) override;
    void OnClean() override { m_useLevelDoubleRewardCnt = 0; }

    /// Applies the server's data on a stage. The number of stars never decreases.
    void UpdateLevelInfo(const proto::level_info& levelInfo, bool bInit);
    void NewUnLockLevel(int newLevelID);
    /// Carries out a game master command: unlocks the stage and marks the previous one as won.
    void lockLevelInfoByGm(int levelID);

    bool IsUnLockLevel(int id) const;
    bool IsPassLevel(int id) const;
    // Stage ids, or 0 when there is none; GetMaxLevelNum() is the number of stages.
    int GetMaxPassLevelID() const;
    int GetMaxUnLockLevelID() const;
    int GetMaxLevelNum() const { return static_cast<int>(m_levelDataDic.size()); }
    /// Sorted by id.
    void GetMainLevelDataList(std::vector<LevelDataInfo>& list) const;
    void GetMainLevelProgress(int& maxUnlockLevel, int& maxLevel) const;
    /// Null for an unknown stage.
    const LevelDataInfo* GetLevelDataByID(int id) const;
    /// Finds the first earlier stage that has a box to open.
    bool IsCanJumpLevelReward(int curLevelId, int& targetJumpLevelId) const;

    /// The vigor needed to play a stage.
    static int GetResumeVigorByLevel(int levelId);

    /// When the stage cannot be swept, `code` is set to the reason; otherwise it is left unchanged.
    bool IsCanLevelMopUp(bool bAD, LevelMopUpCode& code) const;
    void OnC2sStateQuickPassReq(bool isAd, int cnt, BattleLevelType stage_type);

    /// Claims all boxes of the stage that are earned.
    void OnC2sZelvoRequestRewardReq(int levelId);

    // --- doubling the rewards of the last win ---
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
