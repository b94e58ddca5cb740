/*
 * Plays the timed battle messages and checks how long each one stays. The first two tests run in a
 * playing client and open real windows, while the last two step the engine loop by hand and need
 * no client. Most checks come in pairs, one just before a message should end and one just after,
 * so a changed duration fails on one side.
 */
#include "app/PlayingClient.h"
#include "display/scene/BattleSceneDisplay.h"
#include "engine/canvas/Text.h"
#include "tables/GameDataMgr.h"
#include "tables/battle/BattleShop.h"
#include "ui/battle/UIBattleTips.h"
#include "ui_framework/UIWindowRegistry.h"

namespace {

struct UIBattleDropTest : PlayingClient {
    static std::string ShownItemName() {
        // An empty name while the window is closed or loading lets WaitUntil poll this before
        // there is anything to find.
        if (!IsShown("UIBattleDrop")) return "";
        return UIManager::Instance()
            ->GetInterface("UIBattleDrop")
            ->Find("Ani/m_TxtItemName")
            ->Get<engine::Text>()
            ->GetText();
    }
};

TEST_F(UIBattleDropTest, EachRewardStaysForFiveSeconds) {
    const auto& rows = GameDataMgr::Instance()->GetGameDataList<BattleShopDescExport>();
    const BattleShopDescExport* first = rows[0];
    const BattleShopDescExport* second = rows[1];
    // With equal names the checks below could not tell which drop is on show.
    ASSERT_NE(first->GetName(), second->GetName());

    BattleSceneDisplay::AnnounceDrop(first);
    BattleSceneDisplay::AnnounceDrop(second);  // while the window is loading
    ASSERT_TRUE(WaitUntil([&] { return ShownItemName() == first->GetName(); }));
    Wait(1);
    // Now 4.8 seconds in, so the first drop still shows; 0.4 more makes 5.2 and the second has
    // replaced it. The second is checked at about 9.8 and gone at 10.2.
    Wait(3.8f);
    EXPECT_EQ(ShownItemName(), first->GetName());
    Wait(0.4f);
    EXPECT_EQ(ShownItemName(), second->GetName());
    Wait(4.6f);
    EXPECT_EQ(ShownItemName(), second->GetName());
    Wait(0.4f);
    EXPECT_FALSE(IsShown("UIBattleDrop"));
}

TEST_F(UIBattleDropTest, BossAnnouncementLastsFourSecondsOfGameTime) {
    UIManager::Instance()->ShowWindow("UIBattleBroadcast");
    ASSERT_TRUE(WaitUntilShown("UIBattleBroadcast"));
    // Five seconds at time scale 0 outlast the four-second limit, so a window that counted real
    // time would close here.
    engine::Clock::SetTimeScale(0);
    Wait(5);
    EXPECT_TRUE(IsShown("UIBattleBroadcast"));
    engine::Clock::SetTimeScale(1);
    Wait(3.8f);
    EXPECT_TRUE(IsShown("UIBattleBroadcast"));
    Wait(0.4f);
    EXPECT_FALSE(IsShown("UIBattleBroadcast"));
}

TEST(UIBattleKillEventSeqTest, ShowsEventsThreeSecondsEachAndExtendsRepeatedGanks) {
    using enum UIBattleKillEventSeqType;
    engine::Loop::Reset();
    UIBattleKillEventSeq feed;
    const auto after = [&feed](float seconds) {
        // The 0.05 margin absorbs float error: after(1) takes ten steps, not eleven. Update runs
        // once, after the steps.
        for (; seconds > 0.05f; seconds -= 0.1f) engine::Loop::Step(0.1f);
        feed.Update();
        return feed.GetCurSeqType();
    };
    feed.AddEventSeq(GANK, {});
    EXPECT_EQ(after(1), GANK);
    // The repeat at second 1 moves the end from 3 to 4, hence GANK at 3.9 and COMMONEVENT at 4.1.
    feed.AddEventSeq(GANK, {});
    EXPECT_EQ(after(1), GANK);
    feed.AddEventSeq(COMMONEVENT, {});
    feed.AddEventSeq(SIGNAEVENT, {});
    EXPECT_EQ(after(1.9f), GANK);
    EXPECT_EQ(after(0.2f), COMMONEVENT);
    EXPECT_EQ(after(2.9f), COMMONEVENT);
    feed.SetVisable(false);
    feed.SetVisable(true);
    // It is now second 8, past the common event's three seconds, yet SIGNAEVENT does not follow
    // because hiding emptied the queue.
    EXPECT_EQ(after(1), COMMONEVENT) << "waiting events were dropped";
}

TEST(UIBattleCommTipsTest, MessageFadesInAndOutAndCanBeProlonged) {
    engine::Loop::Reset();
    engine::Clock::SetRealTime(0);
    engine::Object* message = engine::Object::Create("message");
    const auto* group = message->Add<engine::CanvasGroup>();
    auto* tips = message->Add<UIBattleCommTips>();
    const auto alphaAt = [group](double time) {
        while (engine::Clock::RealTime() < time - 0.01) engine::Loop::Step(0.05f);
        return group->alpha;
    };
    EXPECT_NEAR(alphaAt(0.5), 0.5f, 0.06f);
    EXPECT_EQ(alphaAt(2), 1);
    EXPECT_NEAR(alphaAt(4.5), 0.5f, 0.06f);
    // Called halfway through the fade-out at 4.5, this restores full alpha and puts the next
    // halfway point at 9.
    tips->DlayTime();
    EXPECT_EQ(alphaAt(8), 1);
    EXPECT_NEAR(alphaAt(9), 0.5f, 0.06f);
    EXPECT_TRUE(message->IsOn());
    alphaAt(9.7);
    EXPECT_FALSE(message->IsOn());
    engine::Loop::Reset();
}

}  // namespace
