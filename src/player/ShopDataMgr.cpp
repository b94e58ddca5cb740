/*
 * Holds the shop offers, gift package draws and recharge records that the server sends, and
 * decides whether an offer can be bought. Each sheet is requested separately, with a time limit
 * per sheet, and its reply replaces the stored offers before a UI message is posted. A purchase
 * passes from BuyShopItem through GetRefusalReason to the request, and the reply then updates the
 * stored offer in place. Real money takes another path: the server first grants an order, and only
 * then does the platform SDK collect the payment. On a reconnect, OnClean sets the old offers
 * aside and OnInit puts them back.
 */
#include "player/ShopDataMgr.h"

#include <algorithm>
#include <limits>
#include <utility>

#include "engine/device/LoginSdk.h"
#include "engine_core/Clock.h"
#include "foundation/LogUtils.h"
#include "net/NetMgr.h"
#include "net/NetRecvLogicMsgHandler.h"
#include "net_messages/Login.h"
#include "net_messages/Payment.h"
#include "net_messages/Shop.h"
#include "platform/SDKMgr.h"
#include "player/Awards.h"
#include "player/LevelDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "player/Requests.h"
#include "session/UIMainContext.h"
#include "tables/GameDataMgr.h"
#include "tables/RowOf.h"
#include "tables/growth/Economy.h"
#include "tables/growth/Packages.h"
#include "tables/growth/Recharge.h"
#include "texts/Claims.h"
#include "texts/Shop.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/dialogs/UICommonTips.h"
#include "ui_framework/messages/Shop.h"
#include "ui_framework/texts/TextOf.h"

using engine::Clock;
using MobaResDBMeta::ShopDiscountType;
using enum MobaResDBMeta::MoneyType;
using enum MobaResDBMeta::ShopSheet;

namespace {

// Stands for "unlimited", so that comparisons such as limitCount > buyCount need no special case.
constexpr int kNoLimit = std::numeric_limits<int>::max();

const ResShopDescExport* ShopRowOf(int shopID) {
    const auto* row = RowOf<ResShopDescExport>(shopID);
    if (!row) LogUtils::LogError("OnShowLevelGift.shopDesc.  is null ！！shopId：{0}", shopID);
    return row;
}

const ResRechargeDescExport* RechargeRowOf(int id) {
    const auto* row = RowOf<ResRechargeDescExport>(id);
    if (!row) LogUtils::LogError("OnC2sRechargeReq.rechargeDesc is null ID:{0}", id);
    return row;
}

// Fills discountPrice even without a discount, so callers can compare and charge that one field.
// The server sends the time left, which becomes the last second of the discount: with now 1000 and
// 60 seconds left, discountEndTime is 1059.
ShopBuyWayData BuyWayOf(const proto::ShopBuyWay& way, int64_t now) {
    const auto discount = ShopDiscountType{way.DiscountType};
    const bool isCheaper = discount != ShopDiscountType::SHOPDISCOUNTTYPE_NONE;
    return {.moneyType = ShopDataMgr::MoneyType{way.MoneyType},
            .price = way.Price,
            .discountPercent = way.DiscountPercent,
            .discountPrice = isCheaper ? way.DiscountPrice : way.Price,
            .discountEndTime = now + way.DiscountLeftTime - 1,
            .discountType = discount};
}

ShopDataMgr::Offer OfferOf(const proto::ShopItem& item, ShopDataMgr::ShopSheet sheet) {
    auto offer = std::make_shared<ShopData>();
    offer->id = item.ID;
    offer->order = item.Order;
    // A limit of 0 or less from the server means that there is none.
    offer->limitCount = item.LimitCount < 1 ? kNoLimit : item.LimitCount;
    offer->limitType = item.LimitType;
    offer->buyCount = item.BuyCount;
    offer->saveCount = item.SaveCount;
    offer->sellStartTime = item.SellStartTime;
    offer->sellEndTime = item.SellEndTime;
    offer->showDiscount = item.ShowDiscount;
    offer->shopSheet = sheet;
    offer->lastBuyTime = item.ShopTime;
    for (const proto::ShopBuyWay& way : item.BuyWay)
        offer->shopBuyWay.push_back(BuyWayOf(way, UIMainContext::GetServerTime()));
    for (const proto::ItemData& award : item.Awards)
        offer->shopItems.push_back({award.tid, award.num});
    return offer;
}

// OfferOf has already replaced missing limits by kNoLimit; the check for at least 1 also keeps a
// ShopData with the default limit of 0 from counting as sold out.
bool IsSoldOut(const ShopData& data) {
    return data.limitCount >= 1 && data.buyCount >= data.limitCount;
}

/// Empty for currencies without such a text.
std::string NotEnoughText(ShopDataMgr::MoneyType money) {
    switch (money) {
        case MONEYTYPE_GOLD:
            return TextOf(Texts::TooLittleGold);
        case MONEYTYPE_DIAMOND:
            return TextOf(Texts::TooFewPearls);
        case MONEYTYPE_RAREKEY:
            return TextOf(Texts::TooFewCopperKeys);
        case MONEYTYPE_PREFECTKEY:
            return TextOf(Texts::TooFewSilverKeys);
        case MONEYTYPE_ZHUANPANGOLD:
            return TextOf(Texts::TooFewSpinTokens);
        case MONEYTYPE_TREASUREMAP:
            return TextOf(Texts::TooFewCharts);
        default:
            return {};
    }
}

std::string SoldOutText(ShopDataMgr::MoneyType money) {
    if (money == MONEYTYPE_FREE) return TextOf(Texts::NoFreeOnesLeft);
    if (money == MONEYTYPE_ADV) return TextOf(Texts::NoVideosLeft);
    return TextOf(Texts::SoldOut);
}

}  // namespace

void ShopDataMgr::OnCreate() {
    NetRecvLogicMsgHandler& server = *NetMgr::Instance()->GetNetRecvLogicMsgHandler();
    server.AddListener<&ShopDataMgr::OnS2cFetchShopListRsp>(this);
    server.AddListener<&ShopDataMgr::OnS2cBuyShopItemRsp>(this);
    server.AddListener<&ShopDataMgr::OnS2cSyncPackageInfo>(this);
    server.AddListener<&ShopDataMgr::OnS2cPayRsp>(this);
    server.AddListener<&ShopDataMgr::OnS2cFetchFirstPayAwardRsp>(this);
    server.AddListener<&ShopDataMgr::OnS2cRechargeRsp>(this);
    server.AddListener<&ShopDataMgr::OnS2cSyncPayInfo>(this);
    server.AddListener<&ShopDataMgr::OnS2cSyncTotalRecharge>(this);
}

void ShopDataMgr::OnInit(const proto::S2cLoginRsp& rsp) {
    // The pages request the offers again, but must not be empty until these arrive: otherwise, they
    // scroll back, and another entry lies under the player's finger.
    if (rsp.ReConnect) {
        // OnClean must have run before this, because it is what fills the two BeforeLogin fields.
        // The old draws come back together with the offers, since giftPackageID in an offer refers
        // to them.
        m_AllShopData = std::move(m_OffersBeforeLogin);
        m_GiftPackgeRandomDataDic = std::move(m_DrawsBeforeLogin);
    }
    for (const proto::PayGoodsInfo& goods : rsp.Data->pay)
        m_RechargeDataDic[goods.id] = {goods.id, goods.num};
    m_TotalRecharge = rsp.Data->total_recharge;
}

// Moves the current offers and draws aside rather than dropping them, as it cannot know whether a
// reconnect follows. Two calls in a row would overwrite the saved copy with empty maps.
void ShopDataMgr::OnClean() {
    m_OffersBeforeLogin = std::exchange(m_AllShopData, {});
    m_DrawsBeforeLogin = std::exchange(m_GiftPackgeRandomDataDic, {});
    // Without this, a page that asks for its sheet right after the login could be held back by a
    // request from before it.
    m_FetchShopListTime.clear();
    m_RechargeDataDic.clear();
    m_TotalRecharge = 0;
}

// --- offers ---

void ShopDataMgr::OnC2sFetchShopListReq(ShopSheet sheet) {
    constexpr double kInterval = 5;  // seconds
    const double now = Clock::RealTime();
    // try_emplace inserts the time only if the sheet has none yet, so the first request always
    // passes. After one sent at 10.0, another at 14.9 is dropped and one at 15.0 goes out. Dropped
    // requests do not move the stored time, so repeated calls cannot postpone the next fetch.
    const auto [entry, isFirst] = m_FetchShopListTime.try_emplace(sheet, now);
    if (!isFirst && now - entry->second < kInterval) return;
    entry->second = now;
    proto::C2sFetchShopListReq request;
    request.shop_sheet = static_cast<int32_t>(sheet);
    NetMgr::PacketAndSendLogic(request);
}

void ShopDataMgr::OnC2sFetchMainShopListReq() {
    // The interval is kept per sheet, so some of these requests may go out while others are
    // dropped.
    for (const ShopSheet sheet :
         {SHOPSHEET_LEVELGIFT, SHOPSHEET_RAREBOX, SHOPSHEET_PREFECTBOX, SHOPSHEET_MATERIAL,
          SHOPSHEET_GEM, SHOPSHEET_COIN, SHOPSHEET_COLLECTIONBOX})
        OnC2sFetchShopListReq(sheet);
}
void ShopDataMgr::OnC2sFetchActivityShopListReq() {
    for (const ShopSheet sheet : {SHOPSHEET_GIFT_DAY, SHOPSHEET_GIFT_WEEK, SHOPSHEET_GIFT_MONTH})
        OnC2sFetchShopListReq(sheet);
}
void ShopDataMgr::OnC2sFetchActivityWheelShopListReq() {
    for (const ShopSheet sheet :
         {SHOPSHEET_ZHUANPANEXCHANGE, SHOPSHEET_ZHUANPANGIFT, SHOPSHEET_ZHUANPANCOIN})
        OnC2sFetchShopListReq(sheet);
}
void ShopDataMgr::OnC2sFetchVirgorShopListReq() {
    OnC2sFetchShopListReq(SHOPSHEET_VIRGOR);
}

void ShopDataMgr::OnC2sFetchShopCardInfoReq() {
    NetMgr::PacketAndSendLogic(proto::C2sFetchShopCardInfoReq());
}
void ShopDataMgr::OnC2sBuyShopCardReq(int index) {
    proto::C2sBuyShopCardReq request;
    request.index = index;
    NetMgr::PacketAndSendLogic(request);
}
void ShopDataMgr::OnC2sTakeCardbagItemReq(int index) {
    proto::C2sTakeCardbagItemReq request;
    request.idx = index;
    NetMgr::PacketAndSendLogic(request);
}

void ShopDataMgr::OnS2cFetchShopListRsp(const proto::S2cFetchShopListRsp& rsp) {
    const auto sheet = ShopSheet{rsp.shop_sheet};
    // The check is a range over the enum values. A new sheet outside these two bounds is rejected
    // here until the bounds are moved.
    if (sheet < SHOPSHEET_SKIN || sheet > SHOPSHEET_COLLECTIONBOX)
        return LogUtils::LogError("ShopDataMgr: there is no sheet {0}", rsp.shop_sheet);
    if (!m_AllShopData.ContainsKey(sheet)) m_AllShopData.Add(sheet, {});
    Offers& offers = m_AllShopData[sheet];
    // The reply is the full content of the sheet, so nothing is merged. New ShopData objects are
    // made: an Offer that a page still holds stays valid memory, but later purchases no longer
    // update it.
    offers.clear();
    for (const proto::ShopItem& item : rsp.items) offers.push_back(OfferOf(item, sheet));
    UIManager::PostMessage(UIMsgIDDef::ON_FETCHSHOPDATALIST_RSP, sheet);
}

const ShopDataMgr::Offers* ShopDataMgr::GetShopDataByShopType(ShopSheet sheet) const {
    return m_AllShopData.Find(sheet);
}

ShopDataMgr::Offer ShopDataMgr::GetBoxShopDataByShopType(ShopSheet sheet, int boxIndex) const {
    constexpr int kBoxes = 3;
    // The boxes of a sheet have three consecutive offer ids, and this is the first of them. For
    // SHOPSHEET_PREFECTBOX, boxIndex 1 looks for 2005. Any sheet not named here falls back to
    // 2001.
    const int first = sheet == SHOPSHEET_PREFECTBOX      ? 2004
                      : sheet == SHOPSHEET_COLLECTIONBOX ? 5701
                                                         : 2001;
    const Offers* offers = GetShopDataByShopType(sheet);
    if (!offers || boxIndex < 0 || boxIndex >= kBoxes) return nullptr;
    // Searches by id, so the order in which the server lists the boxes does not matter.
    const auto box = std::ranges::find(*offers, first + boxIndex, [](auto& it) { return it->id; });
    return box == offers->end() ? nullptr : *box;
}

// Searches only the sheets stored so far, so the result can be null just because a sheet has not
// been fetched yet.
ShopDataMgr::Offer ShopDataMgr::GetShopDataByTid(int tid) const {
    for (const auto& [sheet, offers] : m_AllShopData)
        for (const Offer& offer : offers)
            if (std::ranges::count(offer->shopItems, tid, &ShopDataItem::tid)) return offer;
    return nullptr;
}

const GiftPackageRandomData* ShopDataMgr::GetGiftPackageRandomData(int giftPackageID) const {
    const auto package = m_GiftPackgeRandomDataDic.find(giftPackageID);
    return package == m_GiftPackgeRandomDataDic.end() ? nullptr : &package->second;
}

// Links a package to the offer that contains it and stores its draw counts. The notice is dropped
// if no stored offer has the item, so the sheet must have arrived first.
void ShopDataMgr::OnS2cSyncPackageInfo(const proto::S2cSyncPackageInfo& notify) {
    const Offer offer = GetShopDataByTid(notify.tid);
    if (!offer) return;
    offer->giftPackageID = notify.tid;
    // The table is consulted only for a package seen for the first time; later notices for it skip
    // the lookup.
    const bool exists = m_GiftPackgeRandomDataDic.contains(notify.tid);
    if (!exists && !RowOf<ResSystemPackageDescExport>(notify.tid))
        return LogUtils::LogError(
            "ShopDataMgr.OnS2cSyncPackageInfo.ResSystemPackageDescExport is null tid:{0}",
            notify.tid);
    // The server sends the complete counts, so they replace the old ones instead of being added.
    m_GiftPackgeRandomDataDic[notify.tid].infoList = notify.freq;
    UIManager::PostMessage(UIMsgIDDef::ON_SHOPSYNCFREQ_NOTIFY, offer->shopSheet);
}

int ShopDataMgr::GetSuitableBuyAway(const ShopData& data, const ShopBuyWayData*& way) const {
    int chosen = -1;
    for (size_t i = 0; i < data.shopBuyWay.size(); ++i) {
        const ShopBuyWayData& offered = data.shopBuyWay[i];
        if (offered.moneyType == MONEYTYPE_NONE) continue;
        chosen = static_cast<int>(i);
        way = &offered;
        if (UIMainContext::IsEnoughMoney(offered.moneyType, offered.discountPrice)) break;
    }
    return chosen;
}

bool ShopDataMgr::IsVisiableRedpoint(ShopSheet sheet) const {
    const Offers* offers = GetShopDataByShopType(sheet);
    return offers && std::ranges::any_of(*offers, [this](const Offer& offer) {
               const ShopBuyWayData* way = nullptr;
               // The order matters: GetSuitableBuyAway sets `way`, and only a result of 0 or more
               // guarantees that it is no longer null when its moneyType is read.
               return RowOf<ResShopDescExport>(offer->id) && GetSuitableBuyAway(*offer, way) >= 0 &&
                      way->moneyType == MONEYTYPE_FREE && offer->limitCount > offer->buyCount;
           });
}

bool ShopDataMgr::IsVisiableShopLevelGift(const ShopData& data) const {
    return ShopRowOf(data.id) && !IsSoldOut(data);
}

// Reports the first unmet condition in table order, and the loop ends at the first null condition.
// Reaching the value exactly is enough: a PASS_LEVEL condition of 20 refuses a player at stage 19
// and admits one at stage 20. Condition types other than the two tested here do not block a sale.
bool ShopDataMgr::IsAllowBySellConditional(int shopID, int& conditionType,
                                           int& conditionParam) const {
    using enum MobaResDBMeta::ShopSellConditionType;
    const ResShopDescExport* row = ShopRowOf(shopID);
    if (!row) return false;
    const int stage = PlayerDataMgr::GetDataMgr<LevelDataMgr>()->GetMaxPassLevelID();
    for (int i = 0; const auto* condition = row->GetSellCondition(i); ++i) {
        const int type = condition->iType();
        if ((PASS_LEVEL == type && stage < condition->iParam()) ||
            (RMB_RECHARGE == type && m_TotalRecharge < condition->iParam())) {
            conditionType = type;
            conditionParam = condition->iParam();
            return false;
        }
    }
    return true;
}

// --- buying ---

std::optional<std::string> ShopDataMgr::GetRefusalReason(const ShopData& data,
                                                         const ShopBuyWayData* way, int num,
                                                         bool bSaveCount) const {
    using enum MobaResDBMeta::ShopSellConditionType;
    // The checks run from the offer itself to the player's purse, and the first failure decides
    // the text. A missing table row has to be caught before its cooldown is read, and a null `way`
    // before its currency and price are used.
    const ResShopDescExport* row = ShopRowOf(data.id);
    if (!row) return "";
    const UIManager& ui = *UIManager::Instance();
    int type = 0, param = 0;
    if (!IsAllowBySellConditional(data.id, type, param))
        return ui.GetLanguageByKey(
            PASS_LEVEL == type ? Texts::NeedsStageToBuy : Texts::NeedsRechargeToBuy, param);
    if (!way) return TextOf(Texts::InvalidData);
    // `lastBuyTime` may be a second ahead of the local estimate, so skip offers without a cooldown.
    if (row->iCd() > 0 && int64_t{row->iCd()} + data.lastBuyTime > UIMainContext::GetServerTime())
        return TextOf(Texts::NotReadyYet);
    // Saved purchases are exempt from the limit but still go through the price check below.
    if (!bSaveCount && IsSoldOut(data)) return SoldOutText(way->moneyType);
    // Widened to 64 bits before multiplying: 100,000 pieces at 50,000 each cost 5,000,000,000,
    // which does not fit into an int.
    if (UIMainContext::GetMoney(way->moneyType) < int64_t{num} * way->discountPrice)
        return NotEnoughText(way->moneyType);
    return {};
}

bool ShopDataMgr::BuyShopItem(const ShopData& data, const ShopBuyWayData* way, int num,
                              bool bSaveCount, bool bVisiableTips) {
    // Tests whether the optional holds a value, not whether it has any text, so a currency for
    // which NotEnoughText is empty is refused all the same.
    if (const auto reason = GetRefusalReason(data, way, num, bSaveCount)) {
        if (bVisiableTips) UICommonTips::Show(*reason);
        return false;
    }
    OnC2sBuyShopItemReq(data.id, num, way->moneyType, bSaveCount);
    return true;
}

// Expects the caller to have checked the offer; only the timing is tested here. Stock and money
// are not reduced in advance: the counts change when OnS2cBuyShopItemRsp handles the reply.
void ShopDataMgr::OnC2sBuyShopItemReq(int ID, int num, MoneyType moneyType, bool isSaveCount) {
    constexpr double kInterval = 1;  // seconds, even if the last purchase has been answered
    if (m_OnC2sBuyItemTime && Clock::Time() - *m_OnC2sBuyItemTime < kInterval) return;
    proto::C2sBuyShopItemReq request;
    request.id = ID;
    request.count = num;
    request.money_type = static_cast<int32_t>(moneyType);
    request.is_save_count = isSaveCount;
    // A request that was not sent must neither start the one-second interval nor prepare a box.
    if (!Requests::Send(request)) return;
    m_OnC2sBuyItemTime = Clock::Time();
    const ResShopDescExport* row = ShopRowOf(ID);
    // The first item of the offer decides whether this is a box: it is one if its id has a row in
    // the package table. For other goods OpenBox gets 0.
    const int goods = row ? row->GetShopItems(0)->iID() : 0;
    const bool isBox = RowOf<ResSystemPackageDescExport>(goods);
    OpenBox<proto::C2sBuyShopItemReq>(isBox ? goods : 0);
}

void ShopDataMgr::OnS2cBuyShopItemRsp(const proto::S2cBuyShopItemRsp& rsp) {
    if (!Requests::CheckReply<proto::C2sBuyShopItemReq>(rsp)) return;
    const auto sheet = ShopSheet{rsp.shop_sheet};
    // The sheet may not be loaded; then there is nothing to update, but the message is still
    // posted. Otherwise the shared offer is changed in place, so every holder of that Offer sees
    // the new counts and the start of the cooldown.
    if (const Offers* offers = GetShopDataByShopType(sheet)) {
        const auto offer = std::ranges::find(*offers, rsp.id, [](auto& it) { return it->id; });
        if (offer != offers->end()) {
            (*offer)->saveCount = rsp.save_count;
            (*offer)->buyCount = rsp.limit_count;
            (*offer)->lastBuyTime = rsp.shop_time;
        }
    }
    UIManager::PostMessage(UIMsgIDDef::ON_SHOPBUYITEMSUCCESS_RSP, sheet);
}

// --- real money ---

void ShopDataMgr::OnC2sRechargeReq(int ID) {
    // An unknown id is logged by RechargeRowOf and no order is requested. The ticket is the sum of
    // the base and the extra amount, for example 60 + 6 = 66.
    if (const ResRechargeDescExport* row = RechargeRowOf(ID))
        OnC2sPayReq(ID, row->iGetRecharge() + row->iAppendRecharge());
}

void ShopDataMgr::OnC2sPayReq(int pay_id, int ticket) {
    proto::C2sPayReq request;
    request.pay_id = pay_id;
    request.ticket = ticket;
    Requests::Send(request);
}

// Second half of the payment: the order id from the server is passed to the SDK. MarkAnswered
// stands first in the condition so that the request is settled even when can_pay is false.
void ShopDataMgr::OnS2cPayRsp(const proto::S2cPayRsp& rsp) {
    // If the server repeats its answer, the player must not be asked to pay twice.
    if (!Requests::MarkAnswered<proto::C2sPayReq>() || !rsp.can_pay) return;
    if (const ResRechargeDescExport* row = RechargeRowOf(rsp.pay_id))
        SDKMgr::Inst().pay({.orderID = rsp.order_id,
                            .goodsID = row->GetAndroidGoodsID(),
                            .goodsName = row->GetGoodName(),
                            .goodsDesc = row->GetDesc(),
                            .count = 1,
                            .amount = row->iPrice(),
                            .price = row->iPrice()});
}

void ShopDataMgr::OnC2sFetchFirstPayAwardReq(int rewardId) {
    proto::C2sFetchFirstPayAwardReq request;
    request.reward_id = rewardId;
    NetMgr::PacketAndSendLogic(request);
}

// Only a failure is handled here; a success changes nothing in this class.
void ShopDataMgr::OnS2cFetchFirstPayAwardRsp(const proto::S2cFetchFirstPayAwardRsp& rsp) {
    if (!rsp.ok) UICommonTips::Show(rsp.reason);
}

void ShopDataMgr::OnS2cRechargeRsp(const proto::S2cRechargeRsp& rsp) {
    if (!rsp.ok) UICommonTips::ShowServerErrror(rsp.reason);
}

void ShopDataMgr::OnS2cSyncPayInfo(const proto::S2cSyncPayInfo& notify) {
    if (!notify.goods_info) return;
    const proto::PayGoodsInfo& goods = *notify.goods_info;
    // The count is overwritten, not increased, so a repeated notice does no harm.
    // IsVisiableFirstRecharge reads it.
    m_RechargeDataDic[goods.id] = {goods.id, goods.num};
    UIManager::PostMessage(UIMsgIDDef::ON_PAYRECHARGEINGO_NOTIFY);
}

// Posts no UI message; the new total takes effect the next time IsAllowBySellConditional or
// GetTotalRecharge is called.
void ShopDataMgr::OnS2cSyncTotalRecharge(const proto::S2cSyncTotalRecharge& notify) {
    m_TotalRecharge = notify.total_recharge;
}

// Gives 0 for an unknown row and, unlike RechargeRowOf, does not log it.
int ShopDataMgr::GetShopRechargeMoney(int rechargeID) {
    const auto* row = RowOf<ResRechargeDescExport>(rechargeID);
    return row ? row->iPrice() : 0;
}

// A row without a record and a row with a count of 0 both count as not bought yet. Rows without an
// extra amount never show the bonus.
bool ShopDataMgr::IsVisiableFirstRecharge(const ResRechargeDescExport& row) const {
    const auto bought = m_RechargeDataDic.find(row.iID());
    const bool isBought = bought != m_RechargeDataDic.end() && bought->second.rechargeNum > 0;
    return row.iAppendRecharge() >= 1 && !isBought;
}

// Compares with GetGoodsID(), whereas OnS2cPayRsp gives the SDK GetAndroidGoodsID(), so the two
// kinds of id must be kept apart. Returns the first match, or null.
const ResRechargeDescExport* ShopDataMgr::GetRechargeDescByGoodsID(const std::string& goodsID) {
    for (const auto* row : GameDataMgr::Instance()->GetGameDataList<ResRechargeDescExport>())
        if (row->GetGoodsID() == goodsID) return row;
    return nullptr;
}
