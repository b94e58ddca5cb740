#include "standin-server/Payment.h"

#include <algorithm>

#include "net_messages/Account.h"
#include "net_messages/Cards.h"
#include "net_messages/Heroes.h"
#include "net_messages/Payment.h"
#include "standin-server/ElapsedTime.h"
#include "standin-server/RequestHandler.h"
#include "standin-server/Rewards.h"
#include "standin-server/Server.h"
#include "standin-server/SignIns.h"
#include "standin-server/StartingItems.h"
#include "standin-server/TaskEvents.h"
#include "standin-server/handlers/Letters.h"
#include "standin-server/handlers/Passes.h"
#include "standin-server/handlers/Wheel.h"
#include "tables/Ids.h"
#include "tables/growth/Items.h"
#include "tables/growth/Packages.h"
#include "tables/growth/Recharge.h"

// Payments with real money. The server creates an order, and learns from the store, not from the
// client, that it was paid.

namespace standin {
namespace {

using namespace proto::client;
using namespace proto::server;
using enum MobaResDBMeta::ShopGoodsType;
using Goods = ResRechargeDescExport;

constexpr int32_t kDays = 3;  // on which a starter pack has rewards

AccumulateLoginDayGiftData& PackOf(Player& player, int32_t grade) {
    return FindOrAdd(player.data.accumulate_login_day_gift, &AccumulateLoginDayGiftData::grade,
                     grade);
}
/// The type of the goods determines the grade of a starter pack.
AccumulateLoginDayGiftData& PackOf(Player& player, const Goods& goods) {
    return PackOf(player,
                  goods.chGoodsType() + 1 - static_cast<int32_t>(PAYSHOPGOODSTYPE_FIRSTRECHARGE1));
}

void SendPacks(Player& player) {
    S2cSyncAccumulateLoginDayGiftData notice;
    notice.accumulate_login_day_gift = player.data.accumulate_login_day_gift;
    player.Send(notice);
}

void SendCards(Player& player) {
    S2cSyncMonthcardNotify notice;
    notice.card_infos = player.data.month_card.Mutable().card_infos;
    player.Send(notice);
    S2cSyncMaxPhysicalStrength oil;
    oil.max_strenth = player.data.max_strenth = MaxOil(player.data, player.server.tables);
    player.Send(oil);
}

const ResMonthCardDescExport* CardOf(const Player& player, int32_t goods) {
    for (const auto* card : player.server.tables.GetGameDataList<ResMonthCardDescExport>())
        if (card->iGoodsID() == goods) return card;
    return nullptr;
}

/// The column of a pass that these goods open.
struct Column {
    PassCard& pass;
    PassCardLevelData& data;
};

Column ColumnOf(Player& player, const Goods& goods) {
    constexpr int32_t kFirst = 1101, kPaidColumns = 2;  // in each pass
    const int32_t index = goods.iID() - kFirst, type = index / kPaidColumns;
    PassCard& pass = FindOrAdd(player.data.pass_card, &PassCard::type, type);
    return {pass,
            FindOrAdd(pass.level_data, &PassCardLevelData::card_level, 1 + index % kPaidColumns)};
}

// --- delivery: false, changing nothing, when the tables lack the contents ---

bool DeliverPack(Player& player, const Goods& goods) {
    AccumulateLoginDayGiftData& pack = PackOf(player, goods);
    pack.is_buy = true;
    pack.login_day = 1;
    SendPacks(player);
    return true;
}

bool ActivateCard(Player& player, const Goods& goods) {
    const auto* card = CardOf(player, goods.iID());
    if (!card) return false;
    MonthCardInfo& owned =
        FindOrAdd(player.data.month_card.Mutable().card_infos, &MonthCardInfo::id, card->iID());
    owned.buy_ts = Now();
    owned.day += card->iDay();
    SendCards(player);
    player.GrantOrSendLetter(RewardsOf(card->m_DirectRewards));
    return true;
}

/// Restarts the time of the pass, so that buyers get all of it.
bool OpenColumn(Player& player, const Goods& goods) {
    const Column column = ColumnOf(player, goods);
    column.data.active = true;
    column.pass.time = StartOfDay(Today());
    SendPass(player, column.pass);
    return true;
}

/// The first purchase includes a bonus. Pearls are sold in the shop, so they count for its task.
bool DeliverPearls(Player& player, const Goods& goods) {
    const bool isFirst = FindOrAdd(player.data.pay, &PayGoodsInfo::id, goods.iID()).num == 0;
    player.Grant(Ids::Items::Pearl, goods.iGetRecharge() + (isFirst ? goods.iAppendRecharge() : 0));
    Count(player, TaskEvent::SYSTEMTASKNEEDACTTYPE_SHOPBUYITEM);
    return true;
}

/// A kind of goods: whether they can still be bought, and how they are delivered.
struct Kind {
    MobaResDBMeta::ShopGoodsType type;
    bool (*isForSale)(Player&, const Goods&);
    bool (*deliver)(Player&, const Goods&);
};

/// Null for goods that are not supported yet.
const Kind* KindOf(const Goods& goods) {
    constexpr auto isPackAvailable = [](Player& player, const Goods& pack) {
        return !PackOf(player, pack).is_buy;
    };
    static constexpr Kind kKinds[] = {
        {PAYSHOPGOODSTYPE_DIAM, [](Player&, const Goods&) { return true; }, &DeliverPearls},
        {PAYSHOPGOODSTYPE_PASSCARD,
         [](Player& player, const Goods& pass) { return !ColumnOf(player, pass).data.active; },
         &OpenColumn},
        {PAYSHOPGOODSTYPE_MONTHCARD,
         [](Player& player, const Goods& card) { return CardOf(player, card.iID()) != nullptr; },
         &ActivateCard},
        {PAYSHOPGOODSTYPE_SEVENLAND,
         [](Player& player, const Goods&) { return !HasSecondRow(player); },
         [](Player& player, const Goods&) { return OpenSecondRow(player), true; }},
        {PAYSHOPGOODSTYPE_FIRSTRECHARGE1, isPackAvailable, &DeliverPack},
        {PAYSHOPGOODSTYPE_FIRSTRECHARGE2, isPackAvailable, &DeliverPack},
        {PAYSHOPGOODSTYPE_FIRSTRECHARGE3, isPackAvailable, &DeliverPack},
        {PAYSHOPGOODSTYPE_ZHUANPANGIFT, &IsGiftAvailable, &DeliverGift},
    };
    const auto type = MobaResDBMeta::ShopGoodsType{goods.chGoodsType()};
    const auto kind = std::ranges::find(kKinds, type, &Kind::type);
    return kind == std::end(kKinds) ? nullptr : kind;
}

void CreateOrder(Player& player, const C2sPayReq& request, S2cPayRsp& reply) {
    const Goods* goods = player.server.tables.GetGameData<Goods>(request.pay_id);
    reply.pay_id = request.pay_id;
    reply.ticket = request.ticket;
    const Kind* kind = goods ? KindOf(*goods) : nullptr;
    ApplyElapsedTime(player);  // delivers earlier orders: the same goods may be wanted again
    if (!kind || !kind->isForSale(player, *goods)) throw Refusal("ErrNotOpen");
    reply.can_pay = true;
    // Until an order is paid, the same goods keep the same order, which is delivered only once: a
    // request may be repeated because the reply was lost, or after the player has cancelled.
    std::string& order = player.serverData.orders[request.pay_id];
    if (order.empty()) order = NewToken();
    reply.order_id = order;
}

void ClaimDay(Player& player, const C2sFetchAccumulateLoginDayGiftAward& request,
              S2cFetchAccumulateLoginDayGiftAwardRsp& reply) {
    constexpr int32_t kFirstRow = 7;
    if (request.grade < 1 || request.grade > 3) throw Refusal("ErrNotOpen");
    AccumulateLoginDayGiftData& pack = PackOf(player, request.grade);
    const int32_t day = request.login_day;
    if (!pack.is_buy || day < 1 || day > pack.login_day || std::ranges::count(pack.award_day, day))
        throw Refusal("ErrNotOpen");
    const auto* row = player.server.tables.GetGameData<ResMiscRewardDescExport>(
        kFirstRow + (request.grade - 1) * kDays + day - 1);
    if (!row) throw Refusal("ErrNotOpen");
    pack.award_day.push_back(day);
    player.Grant(RewardsOf(row->m_MiscRewards));
    reply.accumulate_login_day_gift = pack;
}

}  // namespace

bool DeliverPurchase(Player& player, int32_t id) {
    constexpr int32_t kPearlsPerYuan = 10;
    const Goods* goods = player.server.tables.GetGameData<Goods>(id);
    const Kind* kind = goods ? KindOf(*goods) : nullptr;
    if (!kind || !kind->deliver(player, *goods)) return false;
    PayGoodsInfo& bought = FindOrAdd(player.data.pay, &PayGoodsInfo::id, id);
    ++bought.num;
    S2cSyncPayInfo count;
    count.paymoney = goods->iPrice();
    count.goods_info = bought;
    player.Send(count);
    S2cSyncTotalRecharge total;
    total.total_recharge = player.data.total_recharge += goods->iPrice();
    player.Send(total);
    CountPayment(player, goods->iPrice(), kPearlsPerYuan * goods->iPrice());
    return true;
}

bool DeliverPaidOrders(Player& player) {
    // An update may have removed the goods. The order stays open until the tables have them again.
    return std::erase_if(player.serverData.orders, [&player](const auto& order) {
               const auto& [goods, number] = order;
               return player.server.paid.Has(number) && DeliverPurchase(player, goods);
           }) > 0;
}

void BeginDayOfPurchases(Player& player) {
    constexpr int32_t kLetter = 2;  // row of its text
    for (AccumulateLoginDayGiftData& pack : player.data.accumulate_login_day_gift)
        if (pack.is_buy) pack.login_day = std::min(pack.login_day + 1, kDays);
    if (!player.data.accumulate_login_day_gift.empty()) SendPacks(player);
    auto& cards = player.data.month_card.Mutable().card_infos;
    for (MonthCardInfo& card : cards) {
        const auto* row = player.server.tables.GetGameData<ResMonthCardDescExport>(card.id);
        if (!row) continue;  // removed by an update: its days wait until the tables have it again
        --card.day;
        const ItemStacks gifts = RewardsOf(row->m_Rewards);
        if (!gifts.empty()) SendLetter(player, kLetter, gifts, {std::to_string(card.day)});
    }
    if (cards.empty()) return;
    std::erase_if(cards, [](const MonthCardInfo& card) { return card.day <= 0; });
    SendCards(player);
}

std::span<const RequestHandler> PaymentHandlers() {
    static const RequestHandler handlers[] = {&CreateOrder, &ClaimDay};
    return handlers;
}

}  // namespace standin
