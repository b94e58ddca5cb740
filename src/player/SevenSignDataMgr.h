#pragma once

#include <map>
#include <vector>

#include "net_messages/SharedNames.h"
#include "net_messages/TasksNames.h"
#include "player/IPlayerData.h"
#include "tables/lobby/Activities.h"

namespace MobaResDBMeta {
enum class MoneyType : int32_t;
}

enum class SevenDayRewardState : int32_t {
    CAN_SIGN = 0,
    HAS_SIGN = 1,
    CANNOT_SIGN = 2,  // it is still to come
    CAN_ADDSIGN = 3,  // it was missed, and can be signed for a price
    LUCK_SIGN = 4     // the row is locked
};

/// The sign-in of the week, with a row for everybody and one that is bought. Days are 1, Monday, to
/// 7, by the calendar of the device.
class SevenSignDataMgr : public IPlayerData {
  public:
    using RewardType = MobaResDBMeta::SevenDayRewardType;
    using MoneyType = MobaResDBMeta::MoneyType;

    void OnCreate() override;
    void OnInit(const proto::S2cLoginRsp& rsp) override;
    void OnClean() override;

    /// Signs a day, or tells the player why he can't. The price is that of a missed one.
    void OnClickC2sFetchSevenDayPlanAward(int day, MoneyType resumeType, int resumeValue);

    /// Of ResSystemSevenLandingBonusDesc.
    const std::vector<int>& GetSevenDayList() const { return dayIDList; }
    bool IsUnLockSevenDayReward(RewardType type) const;
    bool IsHaveReward(int day, RewardType type) const;
    SevenDayRewardState GetSevenDayRewardState(int day, RewardType type) const;
    /// Of both rows together.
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
