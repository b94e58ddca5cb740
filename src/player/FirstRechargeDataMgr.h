#pragma once

#include <map>
#include <vector>

#include "net_messages/PaymentFwd.h"
#include "net_messages/SharedFwd.h"
#include "player/IPlayerData.h"

class ResMiscRewardDescExport;
class ResRechargeDescExport;

enum class FirstRechargeGradeType : int32_t { One = 1, Two = 2, Three = 3 };
enum class FirstRechargeDayType : int32_t { One = 1, Two = 2, Three = 3, Max = 4 };

struct FirstRechargeGradeInfo {
    bool isBuy = false;
    FirstRechargeDayType loginDay{};                 // days with a login since the purchase
    std::vector<FirstRechargeDayType> awardDayList;  // days whose reward has been claimed
};

/// Three packs that can be bought once each. Each pays out on three login days.
class FirstRechargeDataMgr : public IPlayerData {
  public:
    using Grade = FirstRechargeGradeType;
    using Day = FirstRechargeDayType;

    void OnCreate() override;
    void OnInit(const proto::S2cLoginRsp& rsp) override;

    /// Claims a day's reward. A repeated tap does nothing while the request is pending.
    void C2sFetchAccumulateLoginDayGiftAward(Grade grade, Day day);

    // Null or false, with a line in the log, for a pack that the server has not sent.
    const FirstRechargeGradeInfo* GetFirstRechargeGradeInfoByGrade(Grade grade) const;
    bool IsHaveBuyGoods(Grade grade) const;
    bool IsHaveGetReward(Grade grade, Day day) const;
    bool IsTimeNotArriveReward(Grade grade, Day day) const;
    bool IsFinishedRechargeAward(Grade grade) const;
    bool IsHaveCanReward(Grade grade) const;
    bool IsVisiableRedPoint(Grade grade) const { return IsHaveCanReward(grade); }
    bool IsVisiableRedPoint() const;
    /// True when all packs are bought and all rewards claimed.
    bool IsActivityClose() const;

    /// The purchase row of a pack. Null for an unknown pack, or when the tables have no such row.
    static const ResRechargeDescExport* GetRechargeInfo(Grade grade);
    /// The reward of one day; null when the tables have no such row. For an unknown pack or day,
    /// the reward of the first pack's first day.
    static const ResMiscRewardDescExport* GetFirstRechargeRewardList(Grade grade, Day day);

  private:
    void OnS2cSyncAccumulateLoginDayGiftData(
        const proto::S2cSyncAccumulateLoginDayGiftData& notify);
    void OnS2cFetchAccumulateLoginDayGiftAwardRsp(
        const proto::S2cFetchAccumulateLoginDayGiftAwardRsp& rsp);
    void Apply(const std::vector<proto::AccumulateLoginDayGiftData>& packs);

    std::map<Grade, FirstRechargeGradeInfo> m_FirstRechargeGradeInfoDic;
};
