#pragma once

#include <array>
#include <memory>
#include <vector>

#include "base/TMap.h"
#include "net_messages/CardsFwd.h"
#include "net_messages/SharedFwd.h"
#include "player/IPlayerData.h"
#include "tables/lobby/PassCards.h"

enum class PassCardAwardState : int32_t {
    ERROR = 0,  // no such reward
    LOCK = 1,
    LEVEL_LIMIT = 2,
    CAN_REWARD = 3,
    REWARD_FINISHED = 4
};

/// One level of a pass. Rewards are arranged in three columns: one is free, two must be bought.
struct PassCardLvRunTimeData {
    int level = 0;
    std::array<bool, 3> bRewardFlag{};  // claimed, by column
    const ResPassCardLvRewardExport* passCardLvRewardExport = nullptr;
};

struct PassCardTypeRunTimeData {
    int passCardStartTime = 0;  // server seconds
    int passCardCurLevel = 0;
    int passCardMaxLevel = 0;
    int passCardCurProgress = 0;
    int passCardTotleProgress = 0;  // of the whole pass
    std::array<bool, 3> passCardUnLockFlag{};
    MOBA::TMap<int, std::shared_ptr<PassCardLvRunTimeData>> passCardLvRunTimeData;  // by level

    struct Progress {
        int now = 0, total = 1;
    };
    /// Progress towards the next level; full at the last level.
    Progress GetLevelProgress() const;
};

/// Passes, which give rewards for each level reached. `cardLevel`, `awardLevel` and `rewardType`
/// all stand for the column of a reward, from 0.
class PassCardDataMgr : public IPlayerData {
  public:
    using PassCardType = MobaResDBMeta::PassCardType;
    using Level = std::shared_ptr<PassCardLvRunTimeData>;

    void OnCreate() override;
    void OnInit(const proto::S2cLoginRsp& rsp) override;

    // A repeated tap does nothing while the same request is pending.
    void OnC2sPassCardAwardsReq(PassCardType type, int cardLevel, int level);
    void OnC2sPassCardOneKeyAwardsReq(PassCardType type);  // all rewards that can be claimed
    /// Sends OnC2sPassCardAwardsReq() if the reward can be claimed. Otherwise, with
    /// `bVisiableTips`, tells the player why not.
    void OnGetPassCardAwards(PassCardType type, int awardLevel, int level, bool bVisiableTips);

    /// Null for a pass that is not in the tables.
    const PassCardTypeRunTimeData* GetPassCardTypeRunTimeData(PassCardType type) const;
    void GetPasscardRunTimeData(PassCardType type, std::vector<Level>& list) const;
    Level GetPassCardLvRunTimeData(PassCardType type, int level) const;
    PassCardAwardState GetPassCardAwardState(PassCardType type, int level, int rewardType) const;
    bool IsHasCanAwardPassCard(PassCardType type) const;
    bool IsVisiableRedpoint() const;

  private:
    void OnS2cSyncPassCardProgress(const proto::S2cSyncPassCardProgress& notify);
    void OnS2cSyncPassCardLevel(const proto::S2cSyncPassCardLevel& notify);
    void OnS2cPassCardOneKeyAwardsRsp(const proto::S2cPassCardOneKeyAwardsRsp& rsp);
    void OnS2cPassCardAwardsRsp(const proto::S2cPassCardAwardsRsp& rsp);
    void OnS2cPassCardReset(const proto::S2cPassCardReset& notify);
    void Apply(const proto::PassCard& card);

    MOBA::TMap<PassCardType, PassCardTypeRunTimeData> m_PassCardRunTimeDataDic;
};
