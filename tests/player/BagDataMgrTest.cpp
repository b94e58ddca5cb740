/*
 * Checks how the bag follows the server's item messages, how it reports missing items, when it
 * shows received items, and which requests it sends. The fixture writes a small item table and
 * loads it, because the bag needs an item's row to tell currencies from ordinary items. Tests then
 * deliver notices with one item each and read the counts back.
 */
#include "player/BagDataMgr.h"

#include <gmock/gmock.h>

#include "codec/TableFiles.h"
#include "net/ServedClient.h"
#include "net_messages/Items.h"
#include "player/EquipDataMgr.h"
#include "tables/growth/Economy.h"
#include "tables/growth/Items.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/dialogs/UITipsQueueMgr.h"

using MobaResDBMeta::MoneyType;
using MobaResDBMeta::SystemItemSubType;
using testing::SizeIs;

namespace {

constexpr int kGold = 3, kKey = 8, kGlass = 101, kWick = 102, kPiece = 103, kUnknown = 999,
              kGem = 21;

struct BagDataMgrTest : testing::Test, ServedClient {
    BagDataMgrTest() {
        ResSystemItemDescExport gold, key, glass, wick, piece;
        // A currency is an item whose relation id names a money type, so gold can be counted under
        // item id 3 although the wallet stores it by money type.
        for (ResSystemItemDescExport* money : {&gold, &key})
            money->m_chSubType =
                static_cast<int8_t>(SystemItemSubType::SYSYTEMITEMSUBTYPE_CURRENCY);
        gold.m_iResID = kGold;
        gold.m_iItemRelationID = static_cast<int>(MoneyType::MONEYTYPE_GOLD);
        key.m_iResID = kKey;
        key.m_iItemRelationID = static_cast<int>(MoneyType::MONEYTYPE_COLLECTIONKEY);
        glass.m_iResID = kGlass;
        wick.m_iResID = kWick;
        glass.m_szName_CN = "Glass";
        piece.m_iResID = kPiece;
        piece.m_chSubType = static_cast<int8_t>(SystemItemSubType::SYSYTEMITEMSUBTYPE_HEROPIECE);
        piece.m_iItemRelationID = 2;  // the id of a keeper, not of the currency with that number
        files.Write<ResSystemItemDescExport>({gold, key, glass, wick, piece});
        tables.OnInit();
    }
    // Builds a message with a single item. It works for additions and costs alike, as both have a
    // list of items with the same fields.
    template <class Notice>
    static Notice MakeNotice(int id, int count, int type = 0) {
        Notice notice;
        proto::ItemData& item = notice.items.emplace_back();
        item.tid = id;
        item.num = count;
        item.sub_type = type;
        return notice;
    }
    TableFiles files;
    // Const, so that the contents change only through delivered messages.
    const BagDataMgr& bag = *PlayerDataMgr::GetDataMgr<BagDataMgr>();
};

TEST_F(BagDataMgrTest, CountsItemsAddedAndSpent) {
    proto::S2cLoginRsp reply = LoginReply();
    proto::PlayerData& player = reply.Data.Mutable();
    proto::MoneyData& gold = player.wallet.emplace_back();
    gold.money_type = static_cast<int>(MoneyType::MONEYTYPE_GOLD);
    gold.num = 200;
    player.items = MakeNotice<proto::S2cSyncItemsData>(kGlass, 5).items;
    // The key is a currency too, but it arrives among the items instead of in the wallet, and its
    // count of 4 must be found all the same.
    player.items.push_back(MakeNotice<proto::S2cSyncItemsData>(kKey, 4).items[0]);
    Deliver(reply);
    // A login replaces the counts instead of adding to them: gold stays at 200 and glass at 5.
    Deliver(reply);  // after a reconnect
    // Gold comes as an item here and is added to the wallet amount: 200 + 50 = 250.
    Deliver(MakeNotice<proto::S2cSyncItemsData>(kGold, 50));
    Deliver(MakeNotice<proto::S2cCostItems>(kGlass, 2));
    // With the gem type, the same id goes to the equipment manager. The 7 gems come and go there,
    // while the bag keeps 5 - 2 = 3 pieces of glass.
    Deliver(MakeNotice<proto::S2cSyncItemsData>(kGlass, 7, kGem));
    Deliver(MakeNotice<proto::S2cCostItems>(kGlass, 7, kGem));
    // No table row exists for this id, so the item is ignored.
    Deliver(MakeNotice<proto::S2cSyncItemsData>(kUnknown, 1));
    Deliver(MakeNotice<proto::S2cCostItems>(kWick, 2));  // not in the bag
    EXPECT_EQ(bag.GetBagItemNum(kWick), 0);
    EXPECT_EQ(bag.GetBagItemNum(kGold), 250);
    EXPECT_EQ(bag.GetBagItemNum(kKey), 4);
    EXPECT_EQ(bag.GetBagItemNum(kGlass), 3);
    EXPECT_THAT(PlayerDataMgr::GetDataMgr<EquipDataMgr>()->GetGemDatas(kGlass), SizeIs(0));
    EXPECT_EQ(bag.GetBagItemNum(kPiece), 0);
    EXPECT_EQ(bag.GetBagItemNum(kUnknown), 0);

    std::string lacks;
    EXPECT_TRUE(bag.IsEnoughResume(kGlass, 3, lacks));
    EXPECT_FALSE(bag.IsEnoughResume(kGlass, 4, lacks));
    EXPECT_EQ(lacks, "Glass");
    // An item without a table row does not block a purchase. The name left from the failed check
    // above must be cleared as well.
    EXPECT_TRUE(bag.IsEnoughResume(kUnknown, 1, lacks));
    EXPECT_EQ(lacks, "");
}

TEST_F(BagDataMgrTest, ShowsReceivedItemsUnlessHidden) {
    auto present = MakeNotice<proto::S2cSyncItemsData>(kGlass, 5);
    present.hide = true;
    // Hidden items create no pop-up, so advancing the queue shows nothing.
    Deliver(present);
    scene.ui.GetUITipsQueueMgr()->ShowNext();
    EXPECT_FALSE(scene.ui.IsWindowVisable("UICommonAwardTips"));
    present.hide = false;
    Deliver(present);
    scene.ui.GetUITipsQueueMgr()->ShowNext();
    const std::any shown = scene.ui.GetParam("UICommonAwardTips");
    const auto& awards = std::any_cast<const UICommonAwardTipsParam&>(shown).awardDataList;
    ASSERT_THAT(awards, SizeIs(1));
    EXPECT_EQ(awards[0].awardID, kGlass);
    // Only the second delivery is listed; the 5 hidden ones are not added to it.
    EXPECT_EQ(awards[0].awardNum, 5);
}

TEST_F(BagDataMgrTest, SendsSellUseAndViewRequests) {
    ASSERT_TRUE(LogIn());
    BagDataMgr::Reqc2s_sell_item_req(kGlass, 2);
    BagDataMgr::ReqReqc2s_use_item_req(kWick, 3);
    BagDataMgr::OnC2sViewItemReq(kKey);
    // The requests are received in the order in which they were sent above.
    const auto sold = Receive<proto::C2sSellItemReq>();
    EXPECT_EQ(sold.tid, kGlass);
    EXPECT_EQ(sold.num, 2);
    const auto used = Receive<proto::C2sUseItemReq>();
    EXPECT_EQ(used.tid, kWick);
    EXPECT_EQ(used.num, 3);
    EXPECT_EQ(Receive<proto::C2sViewItemReq>().tid, kKey);
}

}  // namespace
