#pragma once

#include <map>
#include <vector>

#include "net_messages/CardsNames.h"
#include "net_messages/SharedNames.h"
#include "player/IPlayerData.h"
#include "tables/growth/Recharge.h"

/// One kind of card, whether the player has it or not.
struct MonthCardServerData {
    int32_t id = 0;
    bool active = false;
    int32_t buyTime = 0;  // server seconds
    int32_t leftDay = 0;
    const ResMonthCardDescExport* resMonthCardDesc = nullptr;
};

/// Cards that are bought for some days, and what they allow while they last.
class MonthCardDataMgr : public IPlayerData {
  public:
    using MonthCardType = MobaResDBMeta::MonthCardType;
    using Authority = MobaResDBMeta::MonthCardAuthorityType;

    void OnCreate() override;
    void OnInit(const proto::S2cLoginRsp& rsp) override;

    /// None for a kind that the tables do not know.
    const MonthCardServerData* GetMonthCardData(MonthCardType type) const;
    int GetMonCardLeftDay(MonthCardType type) const;
    bool IsHasMonthAuthority(Authority authorityType) const;

  private:
    void Apply(const std::vector<proto::MonthCardInfo>& cards);
    void OnS2cMonthcardNotify(const proto::S2cSyncMonthcardNotify& notify);

    std::map<MonthCardType, MonthCardServerData> m_MonthCardServerDataDic;
};
