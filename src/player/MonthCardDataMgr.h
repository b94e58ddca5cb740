#pragma once

#include <map>
#include <vector>

#include "net_messages/CardsFwd.h"
#include "net_messages/SharedFwd.h"
#include "player/IPlayerData.h"
#include "tables/growth/Recharge.h"

/// The state of one kind of card, owned or not.
struct MonthCardServerData {
    int32_t id = 0;
    bool active = false;
    int32_t buyTime = 0;  // server seconds
    int32_t leftDay = 0;
    const ResMonthCardDescExport* resMonthCardDesc = nullptr;
};

/// Cards that are bought for a number of days, and the privileges they give.
class MonthCardDataMgr : public IPlayerData {
  public:
    using MonthCardType = MobaResDBMeta::MonthCardType;
    using Authority = MobaResDBMeta::MonthCardAuthorityType;

    void OnCreate() override;
    void OnInit(const proto::S2cLoginRsp& rsp) override;

    /// Null for a kind that is not in the tables.
    const MonthCardServerData* GetMonthCardData(MonthCardType type) const;
    int GetMonCardLeftDay(MonthCardType type) const;
    bool IsHasMonthAuthority(Authority authorityType) const;

  private:
    void Apply(const std::vector<proto::MonthCardInfo>& cards);
    void OnS2cMonthcardNotify(const proto::S2cSyncMonthcardNotify& notify);

    std::map<MonthCardType, MonthCardServerData> m_MonthCardServerDataDic;
};
