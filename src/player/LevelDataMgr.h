#pragma once

#include <map>

#include "player/IPlayerData.h"

/// How far the player has come through the stages.
class LevelDataMgr : public IPlayerData {
  public:
    void OnInit(const proto::S2cLoginRsp& rsp) override;
    /// What a command of the game masters does: opens the stage and wins the one before it.
    void lockLevelInfoByGm(int levelID);

    // Ids of stages; 0 when there is none.
    int GetMaxPassLevelID() const;
    int GetMaxUnLockLevelID() const;

    /// What playing that stage costs.
    static int GetResumeVigorByLevel(int levelId);

  private:
    struct LevelDataInfo {
        int32_t starNum = 0;  // 0: never won
        bool bUnLock = false;
    };
    void UpdateLevelInfo(const proto::level_info& levelInfo);

    std::map<int, LevelDataInfo> m_levelDataDic;  // by the id of the stage
};
