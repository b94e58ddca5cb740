#include <gmock/gmock.h>

#include <cstdlib>

#include "engine/controls/PointerEvent.h"
#include "session/UIMainContext.h"
#include "tables/GameDataMgr.h"
#include "tables/growth/Economy.h"
#include "ui/widgets/UICreateNameHelper.h"
#include "ui_framework/Components.h"
#include "ui_framework/UIDeviceConfig.h"
#include "ui_framework/WindowScene.h"
#include "ui_framework/controls/HerfText.h"
#include "ui_framework/texts/UILanguageConfig.h"
#include "ui_framework/texts/UIMathUtils.h"
#include "ui_framework/texts/UIRdPlayerNameConfig.h"
#include "ui_framework/texts/UITimeUtils.h"

namespace {

TEST(UITimeUtilsTest, WritesDurations) {
    const struct {
        int seconds;
        const char *time, *time2, *time3, *time4, *time5;
    } cases[] = {
        {0, "00:00", "00天00时00分00秒", "00天00时", "00:00:00", "00时00分"},
        {3599, "59:59", "00天00时59分59秒", "00天00时", "00:59:59", "00时59分"},
        {90061, "01:01", "01天01时01分01秒", "01天01时", "01:01:01", "01时01分"},
        {900000, "00:00", "10天10时00分00秒", "10天10时", "10:00:00", "10时00分"},
    };
    for (const auto& [seconds, time, time2, time3, time4, time5] : cases) {
        EXPECT_EQ(UITimeUtils::GetTime(seconds), time);
        EXPECT_EQ(UITimeUtils::GetTime2(seconds), time2);
        EXPECT_EQ(UITimeUtils::GetTime3(seconds), time3);
        EXPECT_EQ(UITimeUtils::GetTime4(seconds), time4);
        EXPECT_EQ(UITimeUtils::GetTime5(seconds), time5);
    }
}

TEST(UITimeUtilsTest, KnowsTheDayOfTheServer) {
    setenv("TZ", "UTC-8", 1);  // eight hours ahead
    tzset();
    engine::Clock::SetRealTime(0);
    UIMainContext::loginServerTime = 1'700'000'000;  // Wednesday, 06:13:20 over there
    UIMainContext::loginTime = 0;
    EXPECT_EQ(UITimeUtils::GetZeroClockTimeStamp(), 1'699'977'600);
    EXPECT_EQ(UITimeUtils::GetTimeStamp("10:30:05", ':'), 1'699'977'600 + 37805);
    EXPECT_EQ(UITimeUtils::GetDayOfWeek(1'700'000'000), 3);
    EXPECT_EQ(UITimeUtils::GetSecondsByHMS("1:2:3:4", ':'), 3727);
    EXPECT_EQ(UITimeUtils::GetSecondsByHMS("a:30", ':'), 1800);
    engine::Clock::Reset();
}

TEST(UIMathUtilsTest, ReadsAndRoundsNumbers) {
    EXPECT_EQ(UIMathUtils::Decimal(0.12600001f, "f2"), 0.13f);
    EXPECT_EQ(UIMathUtils::Decimal(1234.5678, "f0"), 1235.0);
    for (const char* number : {"12", "-.", "+1.5", "."})
        EXPECT_TRUE(UIMathUtils::IsNumeric(number));
    for (const char* text : {"", "1.2.3", "a", "1-"}) EXPECT_FALSE(UIMathUtils::IsNumeric(text));
    EXPECT_EQ(UIMathUtils::GetNumeric("a1b2"), 12);
    EXPECT_EQ(UIMathUtils::GetNumeric("abc"), -1);
}

TEST(HerfTextTest, ShowsLinksByNameAndTellsTheirAddress) {
    WindowScene scene;
    engine::TextAssets::SetRoots({});
    scene.ui.OnInit();  // the words that stand for a page
    RegisterFrameworkComponents(engine::Classes::Get());
    engine::Object* node =
        engine::Object::Create("text", scene.ui.GetLayerRoot(UICanvasLayer::Dialog));
    node->AddBox()->SetSizeDelta({400, 300});
    auto* text = node->Add<HerfText>();
    std::string told;
    text->OnHerfClick().Add([&](const std::string& link) { told += link + " "; });
    const struct {
        const char *markup, *shown, *link;
    } cases[] = {
        {"http://a.example/b?x=<1>",
         "<color=#2C8BED><link=0>http://a.example/b?x=<1></link></color>",
         "http://a.example/b?x=<1> "},
        {"http://a.example\u3000b", "<color=#2C8BED><link=0>http://a.example</link></color>\u3000b",
         "http://a.example "},
        {"<sprite_url>7|Shop|x</sprite_url>", "<color=#2C8BED><link=0>Shop</link></color>",
         "7|Shop|x "},
        {"#G<openurl url=https://b.example inner=0>here</openurl>#n",
         "<color=#2C8BED><link=0>查看详情</link></color>", "https://b.example "},
        {"<sprite_url>no name</sprite_url>://", "://", ""},
        {"<link=7>Nobody's</link>", "<link=7>Nobody's</link>", ""},
    };
    for (const auto& [markup, shown, link] : cases) {
        text->SetText(markup);
        EXPECT_EQ(text->GetText(), shown);
        scene.Settle();
        const engine::Vec3 upperLeft = node->Box()->WorldCorners()[1];
        const engine::Vec3 first = scene.ui.GetCamera()->WorldToScreen(upperLeft);
        engine::Pointer::Tap(engine::Vec2(first.x + 12, first.y - 12));
        EXPECT_EQ(std::exchange(told, {}), link);
    }
    // Set before it is first shown.
    engine::Object* later = engine::Object::Create("later");
    later->SetActive(false);
    auto* hidden = later->Add<HerfText>();
    hidden->SetText("<sprite_url>7|Shop</sprite_url>");
    later->SetActive(true);
    EXPECT_EQ(hidden->GetText(), "<color=#2C8BED><link=0>Shop</link></color>");

    text->SetText("see https://c.example or <sprite_url>1|two</sprite_url>");
    EXPECT_EQ(text->GetText(),
              "see <color=#2C8BED><link=0>https://c.example</link></color> or "
              "<color=#2C8BED><link=1>two</link></color>");
}

/// With the texts and tables that ship, in either language.
class ShippedTextsTest : public testing::TestWithParam<LanguageDefine> {};

TEST_P(ShippedTextsTest, EveryRandomNameIsALegalOne) {
    WindowScene scene;
    engine::TextAssets::SetRoots({});
    scene.ui.OnInit();
    scene.ui.GetDeviceConfig()->SetLanguage(GetParam());
    GameDataMgr tables;
    tables.OnInit();
    UIRdPlayerNameConfig names;
    names.OnInit();
    for (int i = 0; i < 300; ++i) {
        const std::string name = names.GetRandomPlayerName();
        EXPECT_TRUE(UICreateNameHelper::CheckNameIsLegal(name)) << name;
    }
}

INSTANTIATE_TEST_SUITE_P(Languages, ShippedTextsTest,
                         testing::Values(LanguageDefine::SIM_CHINESE, LanguageDefine::ENGLISH));

TEST(UIRdPlayerNameConfigTest, WithoutPartsThereIsNoName) {
    UIRdPlayerNameConfig names;
    names.OnInit();
    EXPECT_EQ(names.GetRandomPlayerName(), "");
}

}  // namespace
