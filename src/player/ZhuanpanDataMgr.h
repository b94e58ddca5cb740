#pragma once

#include <map>
#include <vector>

#include "net_messages/PlayerDataFwd.h"
#include "player/ActivityDataMgr.h"
#include "player/IPlayerData.h"

/// A prize on the wheel.
struct ZhuanpanItemData {
    int id = 0;  // row of ResZhuanpanAwardDesc
    int limitNum = 0;
    int guaranteeNum = 0;  // guaranteed after this many spins
    int weight = 0;
    int missNum = 0;   // spins since the prize was last won
    int awardNum = 0;  // how often the prize was won
};

/// The Wheel of Tides: prizes, quests and gifts. The server decides each spin.
class ZhuanpanDataMgr : public IPlayerData {
  public:
    using Quests = std::vector<ActivityDataMgr::Quest>;

    void OnCreate() override;
    void OnInit(const proto::S2cLoginRsp& rsp) override;

    /// A repeated tap does nothing while the request is pending.
    void OnC2sStartActiveWheelReq(int timeTimes);

    /// In table order.
    const std::vector<ZhuanpanItemData>& GetZhuanpanItemDatas() const {
        return m_ZhuanpanItemDatas;
    }
    int WheelTimes() const { return m_WheelTimes; }
    /// Null when there is no such prize.
    const ZhuanpanItemData* GetZhuanpanData(int id) const;
    int GetBuyCnt(int tid) const;  // how often a gift was bought
    static Quests GetZhuanpanTaskData();
    static Quests GetZhuanpanProgressData();
    bool IsOpenActivity() const;
    /// True when the reward of a daily task can be claimed.
    static bool IsRedpointByTask();
    /// True when a gift is available for free or for watching an advertisement.
    static bool IsRedPointByGift();
    static bool IsVisiableRedPoint();

  private:
    void OnS2cStartActiveWheelRsp(const proto::S2cStartActiveWheelRsp& rsp);
    void OnS2cSyncActivityWheelGiftInfo(const proto::S2cSyncActivityWheelGiftInfo& notify);
    void Apply(const std::vector<proto::ActivityWheel>& wheel);

    std::vector<ZhuanpanItemData> m_ZhuanpanItemDatas;
    int m_WheelTimes = 0;
    std::map<int, int> m_GiftBuyInfos;
};
