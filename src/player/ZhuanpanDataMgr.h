#pragma once

#include <map>
#include <vector>

#include "net_messages/PlayerDataNames.h"
#include "player/ActivityDataMgr.h"
#include "player/IPlayerData.h"

/// A field of the wheel.
struct ZhuanpanItemData {
    int id = 0;  // of ResZhuanpanAwardDesc
    int limitNum = 0;
    int guaranteeNum = 0;  // certain after so many turns
    int weight = 0;
    int missNum = 0;   // turns since then
    int awardNum = 0;  // how often it was won
};

/// The wheel, which the server turns: it brings prizes, and has quests and gifts of its own.
class ZhuanpanDataMgr : public IPlayerData {
  public:
    using Quests = std::vector<ActivityDataMgr::Quest>;

    void OnCreate() override;
    void OnInit(const proto::S2cLoginRsp& rsp) override;

    /// A second tap while that is being answered does nothing.
    void OnC2sStartActiveWheelReq(int timeTimes);

    /// In the order of the table.
    const std::vector<ZhuanpanItemData>& GetZhuanpanItemDatas() const {
        return m_ZhuanpanItemDatas;
    }
    int WheelTimes() const { return m_WheelTimes; }
    /// None when the wheel has no such field.
    const ZhuanpanItemData* GetZhuanpanData(int id) const;
    int GetBuyCnt(int tid) const;  // of a gift
    static Quests GetZhuanpanTaskData();
    static Quests GetZhuanpanProgressData();
    bool IsOpenActivity() const;
    /// Whether a task of the day is to be claimed, or a gift to be had for nothing.
    static bool IsRedpointByTask();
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
