/*
 * Shows one currency bar for gold, a bag item and oil in turn, and compares the texts it displays.
 * Tables, network and player data are set up first, then a small window is built from an inline
 * template with the nodes the bar fills. Clock and restore time are fixed, so the countdown has an
 * exact value.
 */
#include "ui/widgets/UICurrencyBarWidget.h"

#include <gtest/gtest.h>

#include "engine/controls/PointerEvent.h"
#include "engine_core/Clock.h"
#include "net/NetMgr.h"
#include "net_messages/Login.h"
#include "player/PlayerDataMgr.h"
#include "session/UIMainContext.h"
#include "tables/GameDataMgr.h"
#include "tables/growth/Economy.h"
#include "ui/widgets/Components.h"
#include "ui_framework/Components.h"
#include "ui_framework/UIIWindow.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/WindowScene.h"

using MobaResDBMeta::MoneyType;

namespace {

constexpr int kGold = 3, kOil = 6, kGlass = 101;  // items

TEST(UICurrencyBarWidgetTest, ShowsAmountsAndTimeUntilNextOil) {
    GameDataMgr tables;
    tables.OnInit();
    WindowScene scene;
    RegisterFrameworkComponents(engine::Classes::Get());
    RegisterWidgets(engine::Classes::Get());
    NetMgr net;
    net.OnCreate();
    PlayerDataMgr player;
    player.OnCreate();
    proto::S2cLoginRsp login;
    login.Data.Mutable().max_strenth = 50;
    proto::ItemData& glass = login.Data.Mutable().items.emplace_back();
    glass.tid = kGlass;
    glass.num = 12345;
    player.OnInit(login);

    // Local second 10 corresponds to server second 1000. Oil is restored at 1125, so 125 seconds
    // remain, shown as 02:05.
    engine::Clock::SetRealTime(10);
    UIMainContext::loginTime = 10;
    UIMainContext::loginServerTime = 1000;
    UIMainContext::curVigorNextRestoreTime = 1125;
    UIMainContext::SetMoney(MoneyType::MONEYTYPE_GOLD, 12345);
    UIMainContext::SetMoney(MoneyType::MONEYTYPE_PASSCARD_VIGOR, 40);

    // The node names are the paths read below; the graphic accepts hits so that the tap can reach
    // the button.
    scene.AddTemplate("UIBattleWelcome", R"(<UIWindowEmpty/>
        <node name="m_ImgIcon"><Image/></node><node name="m_TxtValue"><Text/></node>
        <node name="m_BtnCurrency"><Graphic hit="true"/></node>
        <node name="GoStrengthTimeBg"><node name="StrengthTime"><Text/></node></node>)");
    scene.ui.ShowWindow("UIBattleWelcome");
    scene.Settle();
    engine::Object* node = scene.ui.GetInterface("UIBattleWelcome");
    const auto textOf = [&](const char* path) {
        return node->Find(path)->Get<engine::Text>()->GetText();
    };
    const auto bar = node->Get<UIIWindow>()->CreateWidgetWithRoot<UICurrencyBarWidget>(node);

    int taps = 0;
    bar->OnShow(kGold, [&] { ++taps; });
    // 万 stands for 10,000, so 12345 is shortened to 1.2万. The bag item below has the same amount
    // but is shown in full.
    EXPECT_EQ(textOf("m_TxtValue"), "1.2万");
    EXPECT_TRUE(engine::Pointer::Tap(node->Find("m_BtnCurrency")));
    EXPECT_EQ(taps, 1);
    EXPECT_EQ(textOf("GoStrengthTimeBg/StrengthTime"), "");

    bar->OnShow(kGlass);
    EXPECT_EQ(textOf("m_TxtValue"), "12345");
    bar->OnShow(kOil);
    EXPECT_EQ(textOf("m_TxtValue"), "40/50");
    // A step of zero seconds lets the bar update its countdown without moving the clock.
    engine::Loop::Step(0);
    EXPECT_EQ(textOf("GoStrengthTimeBg/StrengthTime"), "02:05");
    // At the maximum of 50 nothing is left to restore, so the countdown shows zero although the
    // restore time still lies ahead.
    UIMainContext::SetMoney(MoneyType::MONEYTYPE_PASSCARD_VIGOR, 50);
    engine::Loop::Step(0);
    EXPECT_EQ(textOf("GoStrengthTimeBg/StrengthTime"), "00:00");
    net.OnDestory();
    // The clock is shared by the whole process and would otherwise stay changed for later tests.
    engine::Clock::Reset();
}

}  // namespace
