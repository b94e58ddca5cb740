/*
 * Keeps the counts of ordinary items up to date and answers whether a price can be paid. The login
 * data, S2cSyncItemsData and S2cCostItems pass through OnOperItems, which sends gems to
 * EquipDataMgr, currencies to UIMainContext and the rest to `m_BagItemDic`. GetBagItemNum brings
 * currencies and ordinary items together again, and the price checks build on it. Sell and use
 * requests don't touch the counts themselves.
 */
#include "player/BagDataMgr.h"

#include <algorithm>

#include "foundation/LogUtils.h"
#include "net/NetMgr.h"
#include "net/NetRecvLogicMsgHandler.h"
#include "net_messages/Items.h"
#include "net_messages/Login.h"
#include "player/Awards.h"
#include "player/EquipDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "player/Requests.h"
#include "session/UIMainContext.h"
#include "tables/RowOf.h"
#include "tables/growth/Economy.h"
#include "tables/growth/Items.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/messages/Equipment.h"
#include "ui_framework/messages/Items.h"

using MobaResDBMeta::MoneyType;
using MobaResDBMeta::SystemItemSubType;

namespace {

constexpr int kAdd = 1, kRemove = -1;

/// The currency that the item stands for, or MONEYTYPE_NONE for ordinary items.
MoneyType CurrencyOf(const proto::ItemData& item) {
    if (item.money_type) return static_cast<MoneyType>(item.money_type);
    const auto* row = RowOf<ResSystemItemDescExport>(item.tid);
    return static_cast<MoneyType>(row ? row->iItemRelationID() : 0);
}

// Adding passes the whole item, while removal needs just `obj_id`, which identifies the single
// gem.
void ChangeGems(const proto::ItemData& gem, int sign) {
    EquipDataMgr& gems = *PlayerDataMgr::GetDataMgr<EquipDataMgr>();
    sign == kAdd ? gems.AddGem(gem, true) : gems.RemoveGem(gem.obj_id);
    UIManager::PostMessage(UIMsgIDDef::ON_FRESH_ALL_EQUIPABLEGEM);
}

}  // namespace

void BagDataMgr::OnCreate() {
    NetRecvLogicMsgHandler& server = *NetMgr::Instance()->GetNetRecvLogicMsgHandler();
    server.AddListener<&BagDataMgr::OnS2cSyncItemsData>(this);
    server.AddListener<&BagDataMgr::OnS2cCostItems>(this);
    server.AddListener<&BagDataMgr::OnS2cSellItemRsp>(this);
    server.AddListener<&BagDataMgr::OnS2cUseItemRsp>(this);
}

void BagDataMgr::OnInit(const proto::S2cLoginRsp& rsp) {
    // Counts are added to what the map already holds, so OnClean has to run before another login,
    // or the items count twice. No award window opens, as this path skips ShowAwards.
    OnOperItems(rsp.Data->items, kAdd);
}

MoneyType BagDataMgr::GetMoneyType(const ResSystemItemDescExport& item) {
    const bool isMoney = SystemItemSubType::SYSYTEMITEMSUBTYPE_CURRENCY == item.chSubType();
    return isMoney ? static_cast<MoneyType>(item.iItemRelationID()) : MoneyType::MONEYTYPE_NONE;
}

int BagDataMgr::GetBagItemNum(int id) const {
    const auto* row = RowOf<ResSystemItemDescExport>(id);
    if (!row) return 0;
    if (const MoneyType money = GetMoneyType(*row); money != MoneyType::MONEYTYPE_NONE)
        return UIMainContext::GetMoney(money);
    const auto found = m_BagItemDic.find(id);
    return found == m_BagItemDic.end() ? 0 : found->second;
}

bool BagDataMgr::IsEnoughResume(int resumeItemID, int resumeNum, std::string& itemName) const {
    const auto* row = RowOf<ResSystemItemDescExport>(resumeItemID);
    // An item without a table row counts as affordable whatever the number. That also keeps the
    // next line from reading a null row, as `isEnough` is then true. With 3 owned and 5 needed it
    // is false, and the name is filled in.
    const bool isEnough = !row || GetBagItemNum(resumeItemID) >= resumeNum;
    itemName = isEnough ? std::string() : row->GetName_CN();
    return isEnough;
}

std::string BagDataMgr::GetMissingItemName(const Prices& prices) const {
    // Each successful check empties `name`, so after the loop it holds either the name from the
    // check that failed or nothing.
    std::string name;
    for (const Price& price : prices)
        if (!IsEnoughResume(price.itemID, price.num, name)) break;
    return name;
}

bool BagDataMgr::CanPay(const Prices& prices) const {
    return std::ranges::all_of(prices, [&](const Price& price) {
        std::string name;
        return IsEnoughResume(price.itemID, price.num, name);
    });
}

void BagDataMgr::OnS2cSyncItemsData(const proto::S2cSyncItemsData& notify) {
    OnOperItems(notify.items, kAdd);
    if (!notify.hide) ShowAwards(notify.items);
}

void BagDataMgr::OnS2cCostItems(const proto::S2cCostItems& notify) {
    OnOperItems(notify.items, kRemove);
}

void BagDataMgr::OnOperItems(const std::vector<proto::ItemData>& items, int sign) {
    // The order of the tests matters: gems and currencies are taken out first, so that just
    // ordinary items reach the map. `sign` lets one path serve both directions: with 5 owned, a
    // cost of 3 gives 5 + (-1 * 3) = 2. An entry that drops to 0 stays in the map.
    for (const proto::ItemData& item : items) {
        if (IsGem(item)) {
            ChangeGems(item, sign);
        } else if (const MoneyType currency = CurrencyOf(item);
                   currency != MoneyType::MONEYTYPE_NONE) {
            UIMainContext::AddMoney(currency, sign * item.num);
            // Carries the new total, not the change.
            UIManager::PostMessage(UIMsgIDDef::SyncMoneyNotify, currency,
                                   UIMainContext::GetMoney(currency));
        } else if (sign == kRemove && !m_BagItemDic.contains(item.tid)) {
            // Without this branch the `+=` below would create the entry and leave a negative
            // count.
            LogUtils::Log("删除失败{0}", item.tid);
        } else if (RowOf<ResSystemItemDescExport>(item.tid)) {
            m_BagItemDic[item.tid] += sign * item.num;
            UIManager::PostMessage(UIMsgIDDef::UI_BAG_ITEM_CHANG, item.tid);
        } else {
            LogUtils::LogError("BagDataMgr.AddBagItemResSystemItemDescisnull.iResID={0}", item.tid);
        }
    }
}

// --- selling and using; S2cSyncItemsData and S2cCostItems then update the bag ---

void BagDataMgr::Reqc2s_sell_item_req(int id, int num) {
    proto::C2sSellItemReq request;
    request.tid = id;
    request.num = num;
    Requests::Send(request);
}
void BagDataMgr::OnS2cSellItemRsp(const proto::S2cSellItemRsp& rsp) {
    Requests::CheckReply<proto::C2sSellItemReq>(rsp);
}

void BagDataMgr::ReqReqc2s_use_item_req(int id, int num) {
    proto::C2sUseItemReq request;
    request.tid = id;
    request.num = num;
    Requests::Send(request);
}
void BagDataMgr::OnS2cUseItemRsp(const proto::S2cUseItemRsp& rsp) {
    if (Requests::CheckReply<proto::C2sUseItemReq>(rsp))
        UIManager::PostMessage(UIMsgIDDef::UI_ITEM_USE_RSP, rsp.tid);
}

void BagDataMgr::OnC2sViewItemReq(int id) {
    proto::C2sViewItemReq report;
    report.tid = id;
    // Goes straight to NetMgr instead of through Requests; no reply is handled here.
    NetMgr::SendLogicInBackground(report);
}
