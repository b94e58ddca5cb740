/*
 * Drives the account manager with server messages and checks its counters, the messages it passes
 * on to windows and the requests it sends. The fixture shows one window that writes what it
 * receives into a static list, which the tests take and empty as they go. Outgoing requests are
 * checked in the order in which they were sent, so a test proves that something was not sent by
 * sending a different request afterwards and receiving that one next.
 */
#include "player/AccountDataMgr.h"

#include <gmock/gmock.h>

#include "codec/TableFiles.h"
#include "net/ServedClient.h"
#include "net_messages/Heroes.h"
#include "net_messages/Items.h"
#include "net_messages/Stage.h"
#include "net_messages/Tasks.h"
#include "session/AppSettings.h"
#include "tables/growth/GiftBags.h"
#include "tables/lobby/GlobalParameters.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/dialogs/UITipsQueueMgr.h"
#include "ui_framework/messages/Account.h"
#include "ui_framework/messages/Stages.h"

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

namespace {

using enum MobaResDBMeta::BattleLevelType;
using enum MobaResDBMeta::DiscountGiftBagType;
using MobaResDBMeta::DiscountGiftBagType;

/// Records the messages that windows receive about the account.
class AccountWindow : public UIIWindow {
  public:
    void Created() override {
        using namespace UIMsgIDDef;
        // These are recorded by id alone, while the double card message below is recorded with its
        // amount and item, so one list shows both order and content.
        for (const auto& message : {Net_S2cLevelUp, UI_MAXVIRGOR_CHANG, ON_MOPUP_SUCCESS,
                                    ON_S2C_SYNC_ITEMDATA_NOTIFY, ON_FRESH_PLAYER_MAXVIGOR})
            RegisterMessage(message,
                            [id = message.id] { s_Messages.push_back(std::to_string(id)); });
        RegisterMessage(ON_USE_DOUBLECARD_SUCCESS, [](int32_t tid, int32_t num) {
            s_Messages.push_back(engine::Format("{0} of {1}", num, tid));
        });
    }
    // Leaves the list empty, so that the next expectation covers only what arrived since this
    // call.
    static std::vector<std::string> TakeMessages() { return std::exchange(s_Messages, {}); }

  private:
    // Static, because the window is created from its registered class name and a test holds no
    // pointer to it. The list therefore outlives each test.
    static inline std::vector<std::string> s_Messages;
};

struct AccountDataMgrTest : testing::Test, ServedClient {
    AccountDataMgrTest() {
        engine::Classes::Get().Add<AccountWindow>("AccountWindow");
        scene.AddTemplate("UIPersonRename", "<AccountWindow/>");
        scene.ui.ShowWindow("UIPersonRename");
        scene.Settle();
        // Drops whatever was recorded while the window opened or by an earlier test.
        AccountWindow::TakeMessages();
    }
    AccountDataMgr& account = *PlayerDataMgr::GetDataMgr<AccountDataMgr>();
};

TEST_F(AccountDataMgrTest, ReadsSweepAndGiftBagCountsFromTheLogin) {
    TableFiles files;
    const auto parameter = [](int id, int first, int second = 0) {
        ResGlobalSystemParametersDescExport row;
        row.m_iResID = id;
        row.m_ParameterValue[0] = first;
        row.m_ParameterValue[1] = second;
        return row;
    };
    // Row 131 holds the energy limit of 60, row 139 the main stage limits of 5 sweeps and 2 sweeps
    // with ads, and row 144 the 3 abyss sweeps. The expectations below read these back.
    files.Write<ResGlobalSystemParametersDescExport>(
        {parameter(131, 60), parameter(139, 5, 2), parameter(144, 3)});
    const auto bag = [](int id, DiscountGiftBagType type, int limit) {
        ResDiscountGiftBagExport row;
        row.m_iID = id;
        row.m_iBagType = static_cast<int>(type);
        row.m_iLimitCount = limit;
        return row;
    };
    files.Write<ResDiscountGiftBagExport>(
        {bag(1, DiscountGiftBagType_NewLogin, 1), bag(2, DiscountGiftBagType_LimitDiscount, 2)});
    // Loads the rows written above, so it has to come after both writes and before the login that
    // uses them.
    tables.OnInit();

    proto::S2cLoginRsp reply = LoginReply();
    proto::PlayerData& player = reply.Data.Mutable();
    player.quick_pass_times.resize(2);
    player.quick_pass_times[0].stage_type = 1;
    player.quick_pass_times[0].times = 4;
    player.quick_pass_times[1].stage_type = 2;
    player.quick_pass_times[1].times = 1;
    player.ad_quick_pass_times = 2;
    // Bag 1 is used up with 1 of 1 bought, and bag 2 has 1 of 2 left. Id 99 has no table row and
    // must appear in neither list.
    for (const int id : {1, 2, 99}) {
        auto& info = player.shop_card_data.Mutable().discount_gift_bag.emplace_back();
        info.id = id;
        info.purchase_num = 1;
    }
    Deliver(reply);
    EXPECT_EQ(account.GetMaxVigorValue(), 60) << "the server sent no limit";
    EXPECT_EQ(account.GetCurMopUpCnt(LEVEL_MAIN), 4);
    EXPECT_EQ(account.GetMaxMopUpCnt(LEVEL_MAIN), 5);
    EXPECT_EQ(account.GetCurAdMopUpCnt(LEVEL_MAIN), 2);
    EXPECT_EQ(account.GetMaxAdMopUpCnt(LEVEL_MAIN), 2);
    EXPECT_EQ(account.GetCurMopUpCnt(LEVEL_ABYSS), 1);
    EXPECT_EQ(account.GetMaxMopUpCnt(LEVEL_ABYSS), 3);
    // The login carries a single ad count, which applies to the main stages and must not leak into
    // the abyss.
    EXPECT_EQ(account.GetCurAdMopUpCnt(LEVEL_ABYSS), 0);
    EXPECT_THAT(account.GetNewGuideGiftBagList(), SizeIs(1));
    EXPECT_FALSE(account.IsHaveDiscountBag(account.GetNewGuideGiftBagList()));
    EXPECT_THAT(account.GetLimitDiscountGiftBagList(), SizeIs(1));
    EXPECT_TRUE(account.IsHaveDiscountBag(account.GetLimitDiscountGiftBagList()));

    Deliver(LoginReply());  // a different player without any progress
    EXPECT_EQ(account.GetCurMopUpCnt(LEVEL_MAIN), 0);
    EXPECT_THAT(account.GetLimitDiscountGiftBagList(), IsEmpty());
}

TEST_F(AccountDataMgrTest, NotifiesWindowsOfServerUpdates) {
    proto::S2cSyncMaxPhysicalStrength vigor;
    vigor.max_strenth = 80;
    Deliver(vigor);
    EXPECT_EQ(account.GetMaxVigorValue(), 80);
    // One update causes two messages, and their order is checked too.
    EXPECT_THAT(AccountWindow::TakeMessages(), ElementsAre("5062", "136"));

    proto::S2cSyncQuickPassTimes passes;
    passes.ad_quick_pass_times = 1;
    Deliver(passes);
    EXPECT_EQ(account.GetCurAdMopUpCnt(LEVEL_MAIN), 1);
    EXPECT_THAT(AccountWindow::TakeMessages(), ElementsAre("5057"));

    proto::S2cUseDoubleCardRsp card;
    card.tid = 7;
    card.num = 2;
    // This first delivery is not marked ok and must leave no message, so the list below has one
    // entry instead of two.
    Deliver(card);
    card.ok = true;
    Deliver(card);
    EXPECT_THAT(AccountWindow::TakeMessages(), ElementsAre("2 of 7"));
}

TEST_F(AccountDataMgrTest, ShowsTheLevelUpWindowOnlyWhenThereAreRewards) {
    UITipsQueueMgr& popUps = *scene.ui.GetUITipsQueueMgr();
    proto::S2cLevelUp levelUp;
    levelUp.level = 8;
    Deliver(levelUp);
    EXPECT_EQ(UIMainContext::GetPlayerLevel(), 8);
    EXPECT_THAT(AccountWindow::TakeMessages(), ElementsAre("118"));
    // Level-up windows wait in a queue, so the queue has to advance before the window's absence
    // proves anything.
    popUps.ShowNext();
    EXPECT_FALSE(scene.ui.IsWindowVisable("UILevelUp"));

    levelUp.level = 9;
    levelUp.awards.resize(1);
    levelUp.awards[0].award_id = 3;
    levelUp.awards[0].award_num = 500;
    Deliver(levelUp);
    popUps.ShowNext();
    const auto shown = std::any_cast<UILevelUpParam>(scene.ui.GetParam("UILevelUp"));
    EXPECT_EQ(shown.level, 9);
    ASSERT_THAT(shown.awardDataList, SizeIs(1));
    EXPECT_EQ(shown.awardDataList[0].awardID, 3);
    EXPECT_EQ(shown.awardDataList[0].awardNum, 500);
}

TEST_F(AccountDataMgrTest, UpgradesOutdatedSettingsOnTheServer) {
    ASSERT_TRUE(LogIn());
    proto::S2cLoginRsp reply = LoginReply();
    proto::GameSettings& settings = reply.Data.Mutable().settings.Mutable();
    // Settings marked 1 are outdated: the client sends them back marked 2 and keeps the other
    // values, such as the zoom.
    settings.has_init = 1;
    settings.zoom = 120;
    Deliver(reply);
    const auto sent = Receive<proto::C2sModifyGameSettingReq>().settings;
    EXPECT_EQ(sent->has_init, 2);
    EXPECT_EQ(sent->zoom, 120);

    // The reference still points into reply, so this changes the message that is delivered next.
    settings.has_init = 2;
    reply.ServerToken = LoginReply().ServerToken;
    Deliver(reply);
    account.OnGMReq("add_item 3 100");
    EXPECT_EQ(Receive<proto::C2sHallCommandReq>().params, "add_item 3 100")
        << "no other request before it";
}

TEST_F(AccountDataMgrTest, SendsAGiftCodeOnceAndAgainAfterARefusal) {
    ASSERT_TRUE(LogIn());
    account.OnExchangeCdkReq("SUMMER");
    account.OnExchangeCdkReq("SUMMER");  // second tap
    proto::S2cExchangeCdkRsp refused;
    refused.reason = "ErrAnything";
    Deliver(refused);
    EXPECT_TRUE(scene.ui.IsWindowVisable("UICommonTips"));
    account.OnExchangeCdkReq("SUMMER");
    account.OnExchangeCdkReq("WINTER");
    // Four calls give three requests. The second tap is dropped while the first is unanswered, the
    // refusal allows the same code again, and a different code does not wait for the pending one.
    for (const char* code : {"SUMMER", "SUMMER", "WINTER"})
        EXPECT_EQ(Receive<proto::C2sExchangeCdkReq>().cdk_str, code);
}

TEST_F(AccountDataMgrTest, RequestsNoRatingRewardAfterReceivingIt) {
    ASSERT_TRUE(LogIn());
    account.OnC2sGetEvaluationAwardReq();
    Receive<proto::C2sGetEvaluationAwardReq>();
    proto::S2cGetEvaluationAwardRsp rsp;
    rsp.reason = "ErrAnything";
    // Not marked ok, so the reason is shown as a tip and the reward stays open.
    Deliver(rsp);
    EXPECT_FALSE(account.IsEvalRewardGet());
    EXPECT_TRUE(scene.ui.IsWindowVisable("UICommonTips"));
    rsp.ok = true;
    Deliver(rsp);
    EXPECT_TRUE(account.IsEvalRewardGet());
    // Must send nothing now; the next request serves as the marker that shows it.
    account.OnC2sGetEvaluationAwardReq();
    account.OnC2sSetDailyReddotsReq(3);
    EXPECT_EQ(Receive<proto::C2sSetDailyReddotsReq>().pos, 3) << "no other request before it";
}

}  // namespace
