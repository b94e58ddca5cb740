/*
 * Lists and sells offers, with purchase limits for each period, boxes with random prizes, and a
 * guaranteed prize after a number of boxes. Buy checks the request, books it against the limit
 * through PurchaseOf, takes the price in Pay, and grants what Contents puts together; Contents
 * opens boxes through Open and Draw. ServerData::purchases keeps the counts for each offer, and
 * ServerData::draws the boxes opened since the last guaranteed prize. PurchaseOf must be the way
 * to reach a purchase, as it first brings the counts up to the current period.
 */
#include <algorithm>
#include <chrono>
#include <limits>
#include <random>
#include <set>
#include <utility>

#include "codec/ResourceMgrExport.h"
#include "net_messages/Shop.h"
#include "standin-server/ClientTexts.h"
#include "standin-server/ElapsedTime.h"
#include "standin-server/Gems.h"
#include "standin-server/RequestHandler.h"
#include "standin-server/Server.h"
#include "standin-server/TaskEvents.h"
#include "standin-server/handlers/Shop.h"
#include "standin-server/handlers/Stages.h"
#include "tables/Ids.h"
#include "tables/growth/Collections.h"
#include "tables/growth/Economy.h"
#include "tables/growth/Packages.h"
#include "tables/growth/Shop.h"

// Sells the offers of ShopDesc_Res at their prices.

namespace standin {
namespace {

using namespace proto::client;
using namespace proto::server;
using Row = ResShopDescExport;
using enum MobaResDBMeta::MoneyType;
using enum MobaResDBMeta::ShopLimitType;
using MobaResDBMeta::MoneyType;

/// Returns the number of the day, week (from Monday) or month to which an offer's limit applies.
int32_t PeriodOf(const Row& row, int32_t day) {
    using namespace std::chrono;
    if (SHOPLIMITTYPE_DAILY == row.chLimitType()) return day;
    if (SHOPLIMITTYPE_WEEKLY == row.chLimitType()) return WeekOf(day);
    // Other limits share the constant period 0, so their counts are never reset.
    if (SHOPLIMITTYPE_MONTH != row.chLimitType()) return 0;
    const year_month_day date{sys_days{days{day}}};
    // Numbers months without a gap between years, so that periods can be subtracted: December 1970
    // is 1970 * 12 + 12 = 23652, January 1971 is 23653.
    return static_cast<int>(date.year()) * 12 + static_cast<int>(unsigned{date.month()});
}

/// Returns the purchases in the current period. Offers may allow unused purchases of earlier
/// periods, from the player's first day on, to be saved up.
ServerData::Purchase& PurchaseOf(Player& player, const Row& row) {
    const int32_t period = PeriodOf(row, DayOf(player));
    const auto [entry, isNew] = player.serverData.purchases.try_emplace(row.iID());
    ServerData::Purchase& purchase = entry->second;
    // A new entry starts in the period of the player's first day, so periods before the first look
    // at the offer can be saved up as well. This needs at least one entry in `days`.
    if (isNew) purchase.period = PeriodOf(row, player.serverData.days.front());
    if (purchase.period < period) {
        // With a limit of 2, one purchase in period 10 and none until period 13, this gives 3 * 2
        // - 1 = 5 unused purchases. If at most 4 can be saved, `saved` becomes 4.
        const int64_t missed =
            int64_t{period - purchase.period} * row.nLimitCount() - purchase.count;
        // A save limit of 0 or less leaves nothing saved. The inner max keeps the upper bound from
        // falling below the lower one, which clamp does not allow.
        purchase.saved = static_cast<int32_t>(
            std::clamp<int64_t>(purchase.saved + missed, 0, std::max(row.iMaxSaveLimit(), 0)));
    }
    // Must follow the calculation above, which needs the old period and its count.
    if (std::exchange(purchase.period, period) != period) purchase.count = 0;
    return purchase;
}

int32_t PriceOf(const ResShopBuyWayDescExport& way) {
    return way.chDiscountType() ? way.iDiscountPrice() : way.iPrice();
}

ShopItem OfferOf(Player& player, const Row& row) {
    // Even listing an offer creates or updates its purchase entry.
    const ServerData::Purchase& purchase = PurchaseOf(player, row);
    ShopItem offer;
    offer.ID = row.iID();
    offer.Order = row.nOrder();
    offer.LimitCount = row.nLimitCount();
    offer.LimitType = row.chLimitType();
    offer.BuyCount = purchase.count;
    offer.SaveCount = purchase.saved;
    offer.ShopTime = purchase.time;
    offer.ShowDiscount = row.chShowDiscount();
    for (const ResShopItemsExport& item : row.m_ShopItemss) {
        // Id 0 marks an unused place in the row, as money type 0 does among the ways to buy.
        if (!item.iID()) continue;
        ItemData& award = offer.Awards.emplace_back();
        award.tid = item.iID();
        award.num = item.iNum();
    }
    for (const ResShopBuyWayDescExport& way : row.m_BuyWays) {
        if (!way.chMoneyType()) continue;
        ShopBuyWay& price = offer.BuyWay.emplace_back();
        price.MoneyType = way.chMoneyType();
        price.Price = way.iPrice();
        price.DiscountType = way.chDiscountType();
        price.DiscountPercent = way.chDiscountPercent();
        price.DiscountPrice = way.iDiscountPrice();
    }
    return offer;
}

/// Sends the count towards the guaranteed prize, which the client forgets with each new list.
void SendDrawCount(Player& player, const Row& row) {
    // Only the first item of the offer is considered. An item without a package row has no count
    // to send.
    const int32_t box = row.GetShopItems(0)->iID();
    if (!player.server.tables.GetGameData<ResSystemPackageDescExport>(box)) return;
    S2cSyncPackageInfo notice;
    notice.tid = box;
    notice.freq = {player.serverData.draws[box]};
    player.SendAfterReply(notice);
}

void List(Player& player, const C2sFetchShopListReq& request, S2cFetchShopListRsp& reply) {
    reply.shop_sheet = request.shop_sheet;
    const Row* last = nullptr;
    for (const Row* row : player.server.tables.GetGameDataList<Row>()) {
        if (row->chSheet() != request.shop_sheet) continue;
        reply.items.push_back(OfferOf(player, *row));
        // The sheet gets one count, that of its last offer.
        last = row;
    }
    if (last) SendDrawCount(player, *last);
}

}  // namespace

void SendNewOffers(Player& player) {
    // The sheets are collected before List runs, because List updates the purchases that this loop
    // reads. The set sends a sheet once, however many of its offers are renewed.
    std::set<int32_t> sheets;
    for (const auto& [id, purchase] : player.serverData.purchases)
        if (const Row* row = player.server.tables.GetGameData<Row>(id))
            if ((purchase.count || row->iMaxSaveLimit() > 0) &&
                purchase.period != PeriodOf(*row, DayOf(player)))
                sheets.insert(row->chSheet());
    for (const int32_t sheet : sheets) {
        C2sFetchShopListReq request;
        S2cFetchShopListRsp offers;
        request.shop_sheet = sheet;
        List(player, request, offers);
        player.Send(offers);
    }
    // List queues the draw counts to follow a reply. No reply is made here, so they are moved to
    // the ordinary queue, after the lists that would make the client forget them. Moving leaves
    // empty elements behind, hence the clear().
    std::ranges::move(player.unsentAfterReply, std::back_inserter(player.unsent));
    player.unsentAfterReply.clear();
}

namespace {

// --- boxes ---

struct Chance {
    int32_t prize;  // the quality of a gem, or an item
    int32_t perCent;
};
struct Box {
    int32_t id;
    std::vector<Chance> chances;
};

/// Reads the odds of each prize from the client's texts, beginning with `key`, so that players get
/// what they read. Draw() leaves out prizes that they have no use for.
std::vector<Chance> ChancesOf(std::initializer_list<int32_t> prizes, int32_t key) {
    const ClientTexts texts(LanguageDefine::SIM_CHINESE);
    std::vector<Chance> chances;
    // Prizes take consecutive keys in the order given: for the copper box, quality 1 has text 501
    // and quality 5 has 505. Reordering the prizes would swap their odds.
    for (const int32_t prize : prizes) {
        const std::string text = texts.GetValueString("Language", std::to_string(key++), "");
        // atoi stops at the first character that is no digit, so "name|35%" gives 35. Without a
        // '|', npos + 1 wraps to 0 and the text is read from its start; an empty text gives 0 and
        // is rejected below.
        const int32_t perCent = std::atoi(text.c_str() + text.find('|') + 1);  // "name|odds"
        if (perCent <= 0) throw std::runtime_error("the texts have no odds for a box");
        chances.push_back({prize, perCent});
    }
    return chances;
}

const Box* BoxOf(int32_t id) {
    using Ids::Items;
    // Built at the first call, so the texts are read only once. If a text lacks its odds, the
    // exception leaves the table unbuilt and the next call tries again.
    static const Box kBoxes[] = {
        {Items::CopperBox, ChancesOf({1, 2, 3, 4, 5}, 501)},
        {Items::SilverBox, ChancesOf({1, 2, 3, 4, 5, Items::Wick}, 521)},
        {Items::ShellBox, ChancesOf({8801, 8802, 8803, 8804, 8805, 8806}, 10103)},
    };
    const auto box = std::ranges::find(kBoxes, id, &Box::id);
    return box == std::end(kBoxes) ? nullptr : box;
}

// Returns 0 to below - 1; `below` must be positive.
int32_t Random(int32_t below) {
    static std::mt19937 source{std::random_device()()};
    return static_cast<int32_t>(source() % static_cast<uint32_t>(below));
}

/// Returns a gem of that quality for a random piece, or the item.
int32_t ItemOf(int32_t prize) {
    // Prizes up to 5 are gem qualities, larger ones are item ids. Quality 3 with a random piece of
    // 2 gives 8600 + 20 + 3 = 8623.
    return prize > 5 ? prize : 8600 + 10 * Random(6) + prize;
}

/// True when the player has enough copies of a find for all of its stars, the only use of copies.
/// Also counts the `added` copies that the player is about to receive.
bool IsFull(const Player& player, int32_t find, int64_t added) {
    const Tables& tables = player.server.tables;
    if (!tables.GetGameData<ResCollectionBaseDescExport>(find)) return false;
    int64_t spare = added;
    for (const ItemData& owned : player.data.items)
        if (owned.tid == find) spare += owned.num;
    const auto& finds = player.data.collection;
    const auto entry = std::ranges::find(finds, find, &CollectionData::collection_id);
    int32_t star = entry == finds.end() ? 0 : entry->star;
    // Subtracts the copies that each star above the current one still costs. With 4 copies owned,
    // 1 added, and two stars left at 2 and 3 copies, 0 remain and the find is full.
    while (const auto* next = tables.GetGameData<ResCollectionUpStarDescExport>(find, ++star))
        for (const Price& price : PricesOf(*next))
            if (price.itemID == find) spare -= price.num;
    return spare >= 0;
}

int32_t Draw(const Player& player, const Box& box, const ItemStacks& items, bool isFree) {
    std::vector<Chance> chances = box.chances;
    // Items already drawn in this purchase are not yet in the player's data, so they are counted
    // from `items`, one copy for each entry.
    std::erase_if(chances, [&](const Chance& it) {
        return IsFull(player, it.prize, std::ranges::count(items, it.prize, &ItemStack::item));
    });
    if (chances.empty() && !isFree) throw Refusal("ErrFindsComplete");
    // A free box still yields a prize when all finds are complete, drawn with the full odds.
    if (chances.empty()) chances = box.chances;
    // The sum is taken after the removal, so the remaining prizes keep their proportions: of 50,
    // 30 and 20 without the first, 30 now has 30 of 50.
    int32_t total = 0;
    for (const Chance& chance : chances) total += chance.perCent;
    int32_t left = Random(total);
    // Walks through the shares until the random number is used up. With shares 30 and 20, numbers
    // 0 to 29 pick the first, 30 to 49 the second.
    for (const Chance& chance : chances)
        if ((left -= chance.perCent) < 0) return ItemOf(chance.prize);
    return ItemOf(chances.front().prize);
}

/// Opens a box. After a fixed number of boxes, one has the guaranteed prize. A better gem that is
/// drawn there is kept: otherwise, the best gems would be rarer than their odds.
int32_t Open(Player& player, const Box& box, const ItemStacks& items, bool isFree) {
    const Tables& tables = player.server.tables;
    const int32_t drawn = Draw(player, box, items, isFree);
    const auto* package = tables.GetGameData<ResSystemPackageDescExport>(box.id);
    const ResEnsureDescExport* guarantee = package ? package->GetItemEnsures(0) : nullptr;
    if (!guarantee || guarantee->iEnsureNum() <= 0) return drawn;
    int32_t& draws = player.serverData.draws[box.id];
    // With a guarantee of 10, the first nine boxes keep their draw and the tenth resets the count.
    if (++draws < guarantee->iEnsureNum()) return drawn;
    draws = 0;
    const int32_t prize = guarantee->iEnsureTid();  // a gem stands for all gems of its quality
    if (!IsGem(player, prize)) return prize;
    const int32_t quality = QualityOf(tables, prize);
    // A draw of the same or a lower quality is replaced by a random gem of the guaranteed quality.
    return QualityOf(tables, drawn) > quality ? drawn : ItemOf(quality);
}

ItemStacks Contents(Player& player, const Row& row, int32_t count, bool isFree) {
    ItemStacks items;
    for (const ResShopItemsExport& item : row.m_ShopItemss) {
        const int32_t id = item.iID();
        if (!id) continue;
        const Box* box = BoxOf(id);
        const int32_t number = item.iNum() * count;
        // Passes one copy less than is bought, so a purchase is refused when its last copy would
        // be of no use. With 1 owned of 3 needed, buying 2 is allowed and buying 3 is not.
        if (!box && !isFree && IsFull(player, id, number - 1)) throw Refusal("ErrFindsComplete");
        if (!box) items.push_back({id, number});
        // Each opening sees the prizes of those before it through `items`.
        for (int32_t i = 0; box && i < number; ++i)
            items.push_back({Open(player, *box, items, isFree), 1});
    }
    return items;
}

// --- buying ---

int32_t ItemOf(MoneyType money) {
    using Ids::Items;
    // Free offers and advertisements do not get here, as Pay returns before; other types without
    // an item are refused.
    switch (money) {
        case MONEYTYPE_GOLD:
            return Items::Gold;
        case MONEYTYPE_DIAMOND:
            return Items::Pearl;
        case MONEYTYPE_RAREKEY:
            return Items::CopperKey;
        case MONEYTYPE_PREFECTKEY:
            return Items::SilverKey;
        case MONEYTYPE_COLLECTIONKEY:
            return Items::ShellKey;
        case MONEYTYPE_ZHUANPANGOLD:
            return Items::SpinToken;
        case MONEYTYPE_TREASUREMAP:
            return Items::Chart;
        default:
            throw Refusal("ErrNotOpen");
    }
}

void CheckConditions(Player& player, const Row& row) {
    using enum MobaResDBMeta::ShopSellConditionType;
    const int32_t won = HighestWonStage(player.data);
    // All conditions must hold; types other than these two are ignored.
    for (const ResSellConditionExport& condition : row.m_SellConditions)
        if ((PASS_LEVEL == condition.iType() && won < condition.iParam()) ||
            (RMB_RECHARGE == condition.iType() && player.data.total_recharge < condition.iParam()))
            throw Refusal("ErrNotOpen");
}

void Pay(Player& player, const Row& row, const C2sBuyShopItemReq& request,
         S2cBuyShopItemRsp& reply) {
    // The way must be offered by the row, even for free purchases. Type 0 never matches, or a
    // request for it would find an unused place.
    const auto way = std::ranges::find_if(row.m_BuyWays, [&](const auto& offered) {
        return offered.chMoneyType() && offered.chMoneyType() == request.money_type;
    });
    if (way == std::end(row.m_BuyWays)) throw Refusal("ErrNotOpen");
    if (MONEYTYPE_FREE == request.money_type || MONEYTYPE_ADV == request.money_type) return;
    // Multiplied in 64 bits, so that a large price cannot overflow before the range check.
    const int64_t sum = int64_t{PriceOf(*way)} * request.count;
    if (sum < 0 || sum > std::numeric_limits<int32_t>::max()) throw Refusal("ErrNotEnough");
    player.Spend(ItemOf(MoneyType{request.money_type}), static_cast<int32_t>(sum));
    reply.money_num = static_cast<int32_t>(sum);
}

void Buy(Player& player, const C2sBuyShopItemReq& request, S2cBuyShopItemRsp& reply) {
    constexpr int32_t kMaxCount = 100;  // at once
    const Row* row = player.server.tables.GetGameData<Row>(request.id);
    if (!row || request.count < 1 || request.count > kMaxCount) throw Refusal("ErrNotOpen");
    CheckConditions(player, *row);
    ServerData::Purchase& purchase = PurchaseOf(player, *row);
    if (purchase.time + row->iCd() > Now()) throw Refusal("ErrNoTriesLeft");
    // Saved purchases are used up apart from the current period's limit, and only when the client
    // asks for them.
    if (request.is_save_count) {
        if (purchase.saved < request.count) throw Refusal("ErrNoTriesLeft");
        purchase.saved -= request.count;
    } else {
        // A limit of 0 or less means no limit. With a limit of 5 and 3 bought, 2 more pass and 3
        // are refused.
        if (row->nLimitCount() > 0 && purchase.count + request.count > row->nLimitCount())
            throw Refusal("ErrNoTriesLeft");
        purchase.count += request.count;
    }
    Pay(player, *row, request, reply);
    purchase.time = Now();
    player.Grant(Contents(player, *row, request.count, MONEYTYPE_FREE == request.money_type));
    Count(player, TaskEvent::SYSTEMTASKNEEDACTTYPE_SHOPBUYITEM, request.count);

    reply.id = request.id;
    reply.count = request.count;
    reply.limit_count = purchase.count;
    reply.money_type = request.money_type;
    reply.shop_sheet = row->chSheet();
    reply.save_count = purchase.saved;
    reply.is_save_count = request.is_save_count;
    reply.shop_time = purchase.time;
    // Runs after Contents, so the client gets the count that includes the boxes just opened.
    SendDrawCount(player, *row);
}

}  // namespace

std::span<const RequestHandler> ShopHandlers() {
    static const RequestHandler handlers[] = {&List, &Buy};
    return handlers;
}

}  // namespace standin
