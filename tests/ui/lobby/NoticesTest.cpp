/*
 * Opens notice windows on a bare scene, without a login or a server. The fixture starts the
 * tables, the network manager and the player data by hand. Tests then raise a window, let the
 * scene settle, and read its texts or tap its buttons. Some of the state they change is static and
 * outlives the fixture, which therefore resets it at the end.
 */
#include <gmock/gmock.h>

#include "engine/controls/PointerEvent.h"
#include "net/NetMgr.h"
#include "player/AccountDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "session/AppSettings.h"
#include "session/UIMainContext.h"
#include "tables/GameDataMgr.h"
#include "ui/ShippedScene.h"
#include "ui/lobby/notices/UIPanelNetworkInstability.h"
#include "ui/lobby/notices/UIRegulatoryStatusTips.h"
#include "ui/lobby/notices/UISystemTip.h"
#include "ui/lobby/notices/UIUserRatingEnterance.h"
#include "ui_framework/UIWindowRegistry.h"

using engine::Pointer;
using testing::HasSubstr;

namespace {

class NoticesTest : public testing::Test {
  protected:
    NoticesTest() {
        tables.OnInit();
        net.OnCreate();
        players.OnCreate();
    }
    // Shuts the managers down in the reverse order of their start. Without the two resets, the
    // closing time of the rating window and the login time would leak into the next test.
    ~NoticesTest() override {
        players.OnDestroy();
        net.OnDestory();
        AppSettings::Reset();
        UIMainContext::ResetData();
    }
    std::string Text(const char* window, const char* path) const {
        return scene.ui.GetInterface(window)->Find(path)->Get<engine::Text>()->GetText();
    }

    // Declared first, so the scene is constructed before the managers and destroyed after them.
    ShippedScene scene;
    GameDataMgr tables;
    NetMgr net;
    PlayerDataMgr players;
};

TEST_F(NoticesTest, ChapterTabsAndScrollPositionStayInSync) {
    std::string words;
    // The doubled backslash leaves the two characters \n in the text, as JSON allows no raw line
    // break inside a string. Forty lines make a chapter long enough to scroll.
    for (int line = 0; line < 40; ++line) words += "The harbour closes at dusk.\\n";
    std::string chapters;
    for (const char* title : {"Tides", "Lamps", "Thanks"})
        chapters += engine::Format(R"({0}{{"templateid": 1, "title": "{1}", "content": "{2}"}})",
                                   chapters.empty() ? "" : ",", title, words);
    scene.ui.ShowWindow("UIxitongtishi", R"({"notice": [)" + chapters + "]}");
    scene.Settle();
    const engine::Object* window = scene.ui.GetInterface("UIxitongtishi");
    ASSERT_TRUE(window);
    const engine::Object* titles = window->Find("chuangkou/titles/m_TransSubTitles");
    // Counts active titles alone, so hidden children do not shift the chapter numbers. If there
    // are fewer titles than expected, at() throws instead of reading past the end.
    const auto isOn = [titles](int chapter) {
        std::vector<const engine::Object*> shown;
        for (const engine::Object* title : titles->Children())
            if (title->IsActive()) shown.push_back(title);
        return shown.at(static_cast<size_t>(chapter))->GetInChildren<engine::Toggle>()->IsChecked();
    };
    EXPECT_TRUE(isOn(0));
    const engine::Object* page = window->Find("chuangkou/m_ScrollRect/Viewport/m_ScrollContent");
    // Switches the tab by its toggle; the page has to follow by scrolling down to that chapter.
    for (const engine::Object* title : titles->Children())
        if (title->IsActive() &&
            title->Find("m_TxtTitle")->Get<engine::Text>()->GetText() == "Lamps")
            title->GetInChildren<engine::Toggle>()->SetChecked(true);
    scene.Settle();
    EXPECT_GT(page->Box()->AnchoredPosition().y, 100);
    EXPECT_TRUE(isOn(1));
    // Now the other direction: position 0 is the end of the page, and the scrolling has to move
    // the tab.
    window->Find("chuangkou/m_ScrollRect")->Get<engine::ScrollView>()->SetVerticalPosition(0);
    scene.Settle();
    EXPECT_TRUE(isOn(2)) << "the end of the page belongs to the last chapter";
    EXPECT_TRUE(Pointer::Tap("UIxitongtishi/chuangkou/m_CloseBtn2"));
    EXPECT_FALSE(scene.ui.GetUIWindow("UIxitongtishi"));
}

TEST_F(NoticesTest, ShowsBattleConnectionState) {
    using Link = UIPanelNetworkInstability;
    // The check does more than answer: it also raises the tip whose text is read below.
    EXPECT_TRUE(Link::CheckDisConnect()) << "there is no connection";
    scene.Settle();
    EXPECT_EQ(Text("UICommonTips2", "tips/txtText"), scene.ui.GetLanguageByKey(10717));
    Link::Show(Link::NetWorkType::UnState);
    EXPECT_EQ(Text("UICommonTips2", "tips/txtText"), scene.ui.GetLanguageByKey(10709));
    Link::Hide();
    EXPECT_FALSE(Link::IsShow());
}

TEST_F(NoticesTest, RegulatoryWarningShowsHonourScore) {
    PlayerDataMgr::GetDataMgr<AccountDataMgr>()->m_Honor_Value = 37;
    UIRegulatoryStatusTips::Show(1);
    scene.Settle();
    EXPECT_THAT(Text("UIRegulatoryStatusTips", "chuangkou/m_content"), HasSubstr("37分"));
    EXPECT_TRUE(Pointer::Tap("UIRegulatoryStatusTips/chuangkou/m_Confirm"));
    EXPECT_FALSE(scene.ui.GetUIWindow("UIRegulatoryStatusTips"));
}

TEST_F(NoticesTest, AsksForRatingOnlyAfterCooldown) {
    using Rating = UIUserRatingEnterance;
    using enum Rating::CheckFlagType;
    // With both flags set, the achievement is the one reported, and the card's flag reads as
    // unset.
    Rating::SetCheckFlag(WEEK_MONTH_CARD, true);
    Rating::SetCheckFlag(GET_ACHIEVEMENT, true);
    EXPECT_FALSE(Rating::GetCheckFlag(WEEK_MONTH_CARD));
    EXPECT_EQ(Rating::GetCheckTriggerFlagType(), GET_ACHIEVEMENT);
    // The check uses up the pending flag; MAX stands for none.
    Rating::CheckAdviceBoxByCheckFlag();
    EXPECT_EQ(Rating::GetCheckTriggerFlagType(), MAX);

    const Rating::UserRatingConfig config{.nextTimeCD = 100, .othersTimeCD = 1000};
    // An empty config counts as still cooling down, so nobody is asked without one.
    EXPECT_TRUE(Rating::IsUserRatingCD({}));
    EXPECT_FALSE(Rating::IsUserRatingCD(config)) << "never asked";
    UIMainContext::loginServerTime = 10000;
    scene.ui.ShowWindow("UIGuidanceScore");
    scene.Settle();
    EXPECT_TRUE(Pointer::Tap("UIGuidanceScore/chuangkou/m_BtnNextTime1"));
    EXPECT_FALSE(scene.ui.GetUIWindow("UIGuidanceScore"));
    // Closing the window has stored this time. Moving it back simulates waiting: 99 seconds are
    // still within nextTimeCD = 100, 102 are past it. As othersTimeCD = 1000 would still hold at
    // 102, this also shows which of the two cooldowns the button has chosen.
    const int now = AppSettings::m_UserRatingLast_CloseTime;
    AppSettings::m_UserRatingLast_CloseTime = now - 99;
    EXPECT_TRUE(Rating::IsUserRatingCD(config));
    AppSettings::m_UserRatingLast_CloseTime = now - 102;
    EXPECT_FALSE(Rating::IsUserRatingCD(config));
}

}  // namespace
