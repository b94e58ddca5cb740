#pragma once

#include <map>
#include <string>
#include <vector>

#include "net_messages/ItemsNames.h"
#include "net_messages/SharedNames.h"
#include "player/IPlayerData.h"
#include "tables/growth/Prices.h"

class ResSystemItemDescExport;

namespace MobaResDBMeta {
enum class MoneyType : int32_t;
}

/// What the player owns and can pay with, by the ids of the item table.
class BagDataMgr : public IPlayerData {
  public:
    void OnCreate() override;
    void OnInit(const proto::S2cLoginRsp& rsp) override;
    void OnClean() override { m_BagItemDic.clear(); }

    /// MONEYTYPE_NONE for what lies in the bag.
    static MobaResDBMeta::MoneyType GetMoneyType(const ResSystemItemDescExport& item);
    /// Currencies too, though these are kept in UIMainContext.
    int GetBagItemNum(int id) const;
    /// Whether he can pay that. When he cannot, `itemName` is what he lacks.
    bool IsEnoughResume(int resumeItemID, int resumeNum, std::string& itemName) const;
    /// The name of the first thing that he lacks; empty when he can pay all of it.
    std::string GetMissing(const Prices& prices) const;
    bool CanPay(const Prices& prices) const;

    // --- requests; no screen sends them yet ---
    static void Reqc2s_sell_item_req(int id, int num);
    static void ReqReqc2s_use_item_req(int id, int num);
    /// It is no longer new to him.
    static void OnC2sViewItemReq(int id);

  private:
    void OnS2cSellItemRsp(const proto::S2cSellItemRsp& rsp);
    void OnS2cUseItemRsp(const proto::S2cUseItemRsp& rsp);
    void OnS2cSyncItemsData(const proto::S2cSyncItemsData& notify);
    void OnS2cCostItems(const proto::S2cCostItems& notify);
    void OnOperItems(const std::vector<proto::ItemData>& items, int sign);

    std::map<int, int> m_BagItemDic;  // counts by id, without currencies and gems
};
