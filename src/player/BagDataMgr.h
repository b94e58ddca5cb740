#pragma once

#include <map>
#include <string>
#include <vector>

#include "net_messages/ItemsFwd.h"
#include "net_messages/SharedFwd.h"
#include "player/IPlayerData.h"
#include "tables/growth/Prices.h"

class ResSystemItemDescExport;

namespace MobaResDBMeta {
enum class MoneyType : int32_t;
}

/// The items and currencies that the player owns, by item id.
class BagDataMgr : public IPlayerData {
  public:
    void OnCreate() override;
    void OnInit(const proto::S2cLoginRsp& rsp) override;
    void OnClean() override { m_BagItemDic.clear(); }

    /// MONEYTYPE_NONE for items that are not a currency.
    static MobaResDBMeta::MoneyType GetMoneyType(const ResSystemItemDescExport& item);
    /// Includes currencies, although these are stored in UIMainContext.
    int GetBagItemNum(int id) const;
    /// True when the player can pay this price. If not, `itemName` is set to the missing item.
    bool IsEnoughResume(int resumeItemID, int resumeNum, std::string& itemName) const;
    /// The name of the first item that the player has too few of; empty when they can pay.
    std::string GetMissingItemName(const Prices& prices) const;
    bool CanPay(const Prices& prices) const;

    // --- requests; no screen sends them yet ---
    static void Reqc2s_sell_item_req(int id, int num);
    static void ReqReqc2s_use_item_req(int id, int num);
    /// Marks an item as no longer new.
    static void OnC2sViewItemReq(int id);

  private:
    void OnS2cSellItemRsp(const proto::S2cSellItemRsp& rsp);
    void OnS2cUseItemRsp(const proto::S2cUseItemRsp& rsp);
    void OnS2cSyncItemsData(const proto::S2cSyncItemsData& notify);
    void OnS2cCostItems(const proto::S2cCostItems& notify);
    void OnOperItems(const std::vector<proto::ItemData>& items, int sign);

    std::map<int, int> m_BagItemDic;  // counts by item id; currencies and gems are stored elsewhere
};
