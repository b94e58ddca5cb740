/*
 * Checks when the shop lets the player buy an item and which currency it picks. The fixture writes
 * a one-row shop table, loads it and describes the same item as the server would offer it, for
 * pearls or for a key. Tests change `item` or the player's money, and PurchaseCurrency() delivers
 * the offer afresh before trying to buy. Purchase replies then update the count and time that the
 * next attempt is checked against.
 */
#include "player/ShopDataMgr.h"

#include <gtest/gtest.h>

#include "codec/TableFiles.h"
#include "net/ServedClient.h"
#include "net_messages/Payment.h"
#include "net_messages/Shop.h"
#include "session/UIMainContext.h"
#include "tables/growth/Economy.h"
#include "tables/growth/Shop.h"

namespace {

using enum MobaResDBMeta::MoneyType;
using MobaResDBMeta::ShopDiscountType;
using MobaResDBMeta::ShopSellConditionType;

constexpr auto kSheet = ShopDataMgr::ShopSheet::SHOPSHEET_COIN;
constexpr int kThing = 7, kMinRecharge = 30;

/// A simulated server that sells one item, for pearls or for a key.
struct ShopDataMgrTest : testing::Test, ServedClient {
    ShopDataMgrTest() {
        // Zeroed so that the tests can work with small server times, such as a shop_time of 100
        // after AdvanceClock(100).
        UIMainContext::loginServerTime = 0;
        UIMainContext::loginTime = 0;
        ResShopDescExport row;
        row.m_iID = kThing;
        row.m_SellConditions[0].m_iType = static_cast<int>(ShopSellConditionType::RMB_RECHARGE);
        row.m_SellConditions[0].m_iParam = kMinRecharge;
        // The row must be written before tables.OnInit() loads it.
        files.Write<ResShopDescExport>({row});
        tables.OnInit();
        item.ID = kThing;
        item.BuyWay.resize(2);
        item.BuyWay[0].MoneyType = static_cast<int32_t>(MONEYTYPE_DIAMOND);
        item.BuyWay[0].Price = 100;
        item.BuyWay[0].DiscountPrice = 60;
        item.BuyWay[1].MoneyType = static_cast<int32_t>(MONEYTYPE_RAREKEY);
        item.BuyWay[1].Price = 1;
        // Exactly the required total, which is enough; the limit test shows that one less is
        // refused.
        Recharge(kMinRecharge);
    }
    void Recharge(int total) {
        proto::S2cSyncTotalRecharge paid;
        paid.total_recharge = total;
        Deliver(paid);
    }
    /// The currency that the purchase would use; none when this number cannot be bought.
    std::optional<ShopDataMgr::MoneyType> PurchaseCurrency(int count) {
        // Delivering the list on each call makes changes to `item` take effect, but it also
        // overwrites what earlier purchase replies changed.
        proto::S2cFetchShopListRsp list;
        list.shop_sheet = static_cast<int32_t>(kSheet);
        list.items = {item};
        Deliver(list);
        const ShopData& offer = *shop.GetShopDataByShopType(kSheet)->front();
        const ShopBuyWayData* way = nullptr;
        shop.GetSuitableBuyAway(offer, way);
        if (!shop.BuyShopItem(offer, way, count, false, false)) return std::nullopt;
        return way->moneyType;
    }

    TableFiles files;
    proto::ShopItem item;
    ShopDataMgr& shop = *PlayerDataMgr::GetDataMgr<ShopDataMgr>();
};

TEST_F(ShopDataMgrTest, SellsForTheFirstPriceThatThePlayerCanPay) {
    // Pearls come first and the key is the fallback. Two items cost 2 * 100 = 200 pearls, so 199
    // are refused and 200 suffice.
    const struct {
        int keys, pearls, count;
        bool isCheaper;
        std::optional<ShopDataMgr::MoneyType> money;
    } cases[] = {
        {1, 100, 1, false, MONEYTYPE_DIAMOND}, {1, 99, 1, false, MONEYTYPE_RAREKEY},
        {0, 99, 1, false, std::nullopt},       {0, 199, 2, false, std::nullopt},
        {0, 200, 2, false, MONEYTYPE_DIAMOND}, {1, 60, 1, true, MONEYTYPE_DIAMOND},
        {1, 59, 1, true, MONEYTYPE_RAREKEY},
    };
    for (const auto& [keys, pearls, count, isCheaper, money] : cases) {
        // DiscountPrice stays at 60 throughout; the type alone decides whether it applies. With 99
        // pearls and no discount the price is 100, so the key is used.
        item.BuyWay[0].DiscountType =
            static_cast<int32_t>(isCheaper ? ShopDiscountType::SHOPDISCOUNTTYPE_LIMITTIME
                                           : ShopDiscountType::SHOPDISCOUNTTYPE_NONE);
        UIMainContext::SetMoney(MONEYTYPE_RAREKEY, keys);
        UIMainContext::SetMoney(MONEYTYPE_DIAMOND, pearls);
        EXPECT_EQ(PurchaseCurrency(count), money) << keys << " " << pearls << " " << count;
    }
}

TEST_F(ShopDataMgrTest, EnforcesPurchaseLimitAndRequiredRecharge) {
    UIMainContext::SetMoney(MONEYTYPE_RAREKEY, 1);
    item.BuyCount = 3;
    // With three already bought, a limit of 3 is reached and 4 leaves one more. A limit of 0 means
    // unlimited.
    for (const int limit : {0, 3, 4}) {
        item.LimitCount = limit;
        EXPECT_EQ(PurchaseCurrency(1).has_value(), limit != 3) << limit;
    }
    Recharge(kMinRecharge - 1);
    EXPECT_FALSE(PurchaseCurrency(1));
}

TEST_F(ShopDataMgrTest, EnforcesStockAndCooldownAfterAPurchase) {
    constexpr int kPause = 20;
    // Replaces the fixture's row with one that has a cooldown and no recharge condition, so the
    // tables are loaded again.
    ResShopDescExport row;
    row.m_iID = kThing;
    row.m_iCd = kPause;
    files.Write<ResShopDescExport>({row});
    tables.OnInit();
    AdvanceClock(100);
    UIMainContext::SetMoney(MONEYTYPE_RAREKEY, 9);
    item.LimitCount = 3;
    ASSERT_TRUE(PurchaseCurrency(1));
    const ShopData& offer = *shop.GetShopDataByShopType(kSheet)->front();
    // Buys from the offer already held instead of calling PurchaseCurrency(), whose new list would
    // undo the count and time set by the replies.
    const auto buysMore = [&] {
        engine::Clock::BeginFrame(1);
        return shop.BuyShopItem(offer, &offer.shopBuyWay[1], 1, false, false);
    };
    proto::S2cBuyShopItemRsp rsp;
    rsp.shop_sheet = static_cast<int32_t>(kSheet);
    rsp.id = kThing;
    rsp.limit_count = 3;
    rsp.shop_time = 100;
    Deliver(rsp);  // refused
    EXPECT_TRUE(buysMore());
    rsp.ok = true;
    rsp.limit_count = 2;
    Deliver(rsp);
    // Two of three are bought, so stock is left; the refusal comes from the cooldown, which runs
    // from 100 to 120.
    EXPECT_FALSE(buysMore());
    AdvanceClock(kPause);
    EXPECT_TRUE(buysMore());
    // The cooldown since 100 is over by now, so the limit alone explains the refusal.
    rsp.limit_count = 3;
    Deliver(rsp);
    EXPECT_FALSE(buysMore()) << "sold out";
}

TEST_F(ShopDataMgrTest, ItemWithoutCooldownCanBeBoughtAgainAtOnce) {
    UIMainContext::SetMoney(MONEYTYPE_RAREKEY, 1);
    // The elapsed time comes out as -1, which must not pass for a running cooldown.
    item.ShopTime = UIMainContext::GetServerTime() + 1;  // bought just now, by the server's clock
    EXPECT_TRUE(PurchaseCurrency(1));
}

TEST_F(ShopDataMgrTest, SendsAtMostOnePurchasePerSecond) {
    ASSERT_TRUE(LogIn());
    // Delivered again because the fixture's recharge came before the login.
    Recharge(kMinRecharge);
    UIMainContext::SetMoney(MONEYTYPE_DIAMOND, 1000);
    // The attempts fall at 0, 0.3, 0.6, 0.9 and 1.2 seconds. BuyShopItem() accepts all five, but
    // the second to fourth come within a second of the first and are not sent.
    for (int count = 1; count <= 5; ++count) {
        EXPECT_TRUE(PurchaseCurrency(count));
        engine::Clock::BeginFrame(0.3);
    }
    EXPECT_EQ(Receive<proto::C2sBuyShopItemReq>().count, 1);
    EXPECT_EQ(Receive<proto::C2sBuyShopItemReq>().count, 5);
}

}  // namespace
