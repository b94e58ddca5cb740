#pragma once

#include <map>
#include <vector>

#include "net_messages/SharedFwd.h"
#include "net_messages/TasksFwd.h"
#include "player/IPlayerData.h"
#include "tables/lobby/Activities.h"

namespace MobaResDBMeta {
enum class MoneyType : int32_t;
}

enum class SevenDayRewardState : int32_t {
    CAN_SIGN = 0,
    HAS_SIGN = 1,
    CANNOT_SIGN = 2,  // the day has not come yet
    CAN_ADDSIGN = 3,  // missed, but can still be signed for a price
    LUCK_SIGN = 4     // the row is locked
};

/// The weekly sign-in, with a free row and one that must be bought. Days run from 1 (Monday) to 7,
/// by the server's time in the device's time zone.
class SevenSignDataMgr : public IPlayerData {
  public:
    using RewardType = MobaResDBMeta::SevenDayRewardType;
    using MoneyType = MobaResDBMeta::MoneyType;

    void OnCreate() override;
    void OnInit(const proto::S2cLoginRsp& rsp) override;
    void OnClean() override;

    /// Signs in for a day, or tells the player why they cannot. The price applies to missed days.
    void OnClickC2sFetchSevenDayPlanAward(int day, MoneyType resumeType, int resumeValue);

    /// Ids of ResSystemSevenLandingBonusDesc.
    const std::vector<int>& GetSevenDayList() const { return dayIDList; }
    bool IsUnLockSevenDayReward(RewardType type) const;
    bool IsHaveReward(int day, RewardType type) const;
    SevenDayRewardState GetSevenDayRewardState(int day, RewardType type) const;
    /// The combined state of both rows.
    SevenDayRewardState GetSevenDayRewardState(int day) const;
    int GetSignDayNum() const;
    bool IsVisiableRedpoint() const;

  private:
    struct Row {
        bool isUnlocked = false;
        std::vector<int> signedDays;
    };
    void OnS2cSyncSevenDayPlanData(const proto::S2cSyncSevenDayPlanData& notify);
    void OnS2cFetchSevenDayPlanAwardRsp(const proto::S2cFetchSevenDayPlanAwardRsp& rsp);
    void Apply(const std::vector<proto::SevenDayPlanData>& plans);

    std::vector<int> dayIDList;
    std::map<RewardType, Row> m_Rows;
};
