#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "base/TMap.h"
#include "net_messages/PaymentFwd.h"
#include "net_messages/ShopFwd.h"
#include "player/IPlayerData.h"
#include "tables/growth/Shop.h"

class ResRechargeDescExport;

namespace MobaResDBMeta {
enum class MoneyType : int32_t;
}

/// One way to pay for an offer.
struct ShopBuyWayData {
    MobaResDBMeta::MoneyType moneyType{};
    int price = 0;
    int discountPercent = 0;
    int discountPrice = 0;  // the actual price, with or without a discount
    int discountStartTime = 0;
    int64_t discountEndTime = 0;  // server seconds
    MobaResDBMeta::ShopDiscountType discountType{};
};

struct ShopDataItem {
    int tid = 0;  // item
    int num = 0;
};

/// An offer in the shop. Times are server times in seconds.
struct ShopData {
    int id = 0;  // row of ResShopDesc
    int order = 0;
    int limitCount = 0;  // INT32_MAX: unlimited
    int limitType = 0;   // ShopLimitType
    int buyCount = 0;
    int saveCount = 0;  // purchases saved from earlier days
    int sellStartTime = 0, sellEndTime = 0;
    std::vector<ShopBuyWayData> shopBuyWay;
    std::vector<ShopDataItem> shopItems;
    int showDiscount = 0;
    MobaResDBMeta::ShopSheet shopSheet{};
    int lastBuyTime = 0;
    int giftPackageID = 0;  // for GetGiftPackageRandomData(); 0 for no package
};

struct GiftPackageRandomData {
    std::vector<int> infoList;  // draws so far towards each guaranteed prize
};

/// How often the player has bought a row of ResRechargeDesc.
struct RechargeData {
    int rechargeID = 0;
    int rechargeNum = 0;
};

/// Offers for in-game currency and for real money. The server sends each sheet on request.
class ShopDataMgr : public IPlayerData {
  public:
    using ShopSheet = MobaResDBMeta::ShopSheet;
    using MoneyType = MobaResDBMeta::MoneyType;
    using Offer = std::shared_ptr<ShopData>;
    using Offers = std::vector<Offer>;

    void OnCreate() override;
    void OnInit(const proto::S2cLoginRsp& rsp) override;
    void OnClean() override;

    // --- fetching offers; each sheet at most every five seconds ---
    void OnC2sFetchShopListReq(ShopSheet sheet);
    void OnC2sFetchMainShopListReq();
    void OnC2sFetchActivityShopListReq();
    void OnC2sFetchActivityWheelShopListReq();
    void OnC2sFetchVirgorShopListReq();
    // Cards for sale. Ready for use: no screen asks for these, and their answers are not stored.
    static void OnC2sFetchShopCardInfoReq();
    static void OnC2sBuyShopCardReq(int index);
    static void OnC2sTakeCardbagItemReq(int index);

    // --- offers; null when there is no such offer ---
    /// Do not keep the pointer: every login, including a reconnect, invalidates it.
    const Offers* GetShopDataByShopType(ShopSheet sheet) const;
    /// One of the three offers on a sheet of boxes.
    Offer GetBoxShopDataByShopType(ShopSheet sheet, int boxIndex) const;
    /// The first offer that contains this item.
    Offer GetShopDataByTid(int tid) const;
    const GiftPackageRandomData* GetGiftPackageRandomData(int giftPackageID) const;

    /// Chooses the way to pay that is shown: the first that the player can afford, otherwise the
    /// last. Returns -1 and leaves `way` unchanged when there is none.
    int GetSuitableBuyAway(const ShopData& data, const ShopBuyWayData*& way) const;
    bool IsVisiableRedpoint(ShopSheet sheet) const;
    bool IsVisiableShopLevelGift(const ShopData& data) const;
    /// If false, `conditionType` and `conditionParam` are set to the unmet condition. They stay
    /// unchanged when there is no such offer.
    bool IsAllowBySellConditional(int shopID, int& conditionType, int& conditionParam) const;
    /// True when the player can buy the offer. Sends the request, unless the same one is pending or
    /// the last purchase was less than a second ago. `bSaveCount` uses saved purchases, even of an
    /// offer that is sold out. With `bVisiableTips`, a refusal is explained to the player.
    bool BuyShopItem(const ShopData& data, const ShopBuyWayData* way, int num, bool bSaveCount,
                     bool bVisiableTips);

    // --- purchases with real money, by row of ResRechargeDesc ---
    /// Requests an order, for which the login channel then collects the payment. The server
    /// delivers the goods when it learns of the payment.
    static void OnC2sRechargeReq(int ID);
    /// Ready for use: no screen asks for it.
    static void OnC2sFetchFirstPayAwardReq(int rewardId);
    static int GetShopRechargeMoney(int rechargeID);
    /// True when the first purchase of this row still gives a bonus.
    bool IsVisiableFirstRecharge(const ResRechargeDescExport& row) const;
    static const ResRechargeDescExport* GetRechargeDescByGoodsID(const std::string& goodsID);
    int GetTotalRecharge() const { return m_TotalRecharge; }

  private:
    void OnS2cFetchShopListRsp(const proto::S2cFetchShopListRsp& rsp);
    void OnS2cBuyShopItemRsp(const proto::S2cBuyShopItemRsp& rsp);
    void OnS2cSyncPackageInfo(const proto::S2cSyncPackageInfo& notify);
    void OnS2cPayRsp(const proto::S2cPayRsp& rsp);
    void OnS2cFetchFirstPayAwardRsp(const proto::S2cFetchFirstPayAwardRsp& rsp);
    void OnS2cRechargeRsp(const proto::S2cRechargeRsp& rsp);
    void OnS2cSyncPayInfo(const proto::S2cSyncPayInfo& notify);
    void OnS2cSyncTotalRecharge(const proto::S2cSyncTotalRecharge& notify);

    void OnC2sBuyShopItemReq(int ID, int num, MoneyType moneyType, bool isSaveCount);
    static void OnC2sPayReq(int pay_id, int ticket);
    /// The reason why the offer cannot be bought; none when it can.
    std::optional<std::string> GetRefusalReason(const ShopData& data, const ShopBuyWayData* way,
                                                int num, bool bSaveCount) const;

    MOBA::TMap<ShopSheet, Offers> m_AllShopData, m_OffersBeforeLogin;
    std::map<ShopSheet, double> m_FetchShopListTime;
    std::optional<double> m_OnC2sBuyItemTime;  // game time
    std::map<int, GiftPackageRandomData> m_GiftPackgeRandomDataDic, m_DrawsBeforeLogin;
    std::map<int, RechargeData> m_RechargeDataDic;
    int m_TotalRecharge = 0;
};
