/*
 * Pins down the results of the text helpers with fixed inputs, and checks randomly drawn player
 * names against the game's own name rule. The tests of time and numbers compare static functions
 * with literal results. The tests of names build the objects they need on the stack. Clock, login
 * times and asset roots are static, so the tests that depend on them set them first.
 */
#include <gmock/gmock.h>

#include <cstdlib>

#include "session/UIMainContext.h"
#include "tables/GameDataMgr.h"
#include "tables/growth/Economy.h"
#include "ui/widgets/UICreateNameHelper.h"
#include "ui_framework/UIDeviceConfig.h"
#include "ui_framework/WindowScene.h"
#include "ui_framework/texts/UILanguageConfig.h"
#include "ui_framework/texts/UIMathUtils.h"
#include "ui_framework/texts/UIRdPlayerNameConfig.h"
#include "ui_framework/texts/UITimeUtils.h"

namespace {

// 90061 seconds are 1 day, 1 hour, 1 minute and 1 second, so that row shows which units each
// format drops. GetTime gives "01:01", the minutes and seconds that remain after whole hours,
// while GetTime4 drops only the days.
TEST(UITimeUtilsTest, FormatsDurations) {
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

TEST(UITimeUtilsTest, ComputesTimestampsFromServerTime) {
    // POSIX counts offsets westward, hence the minus sign for a zone east of Greenwich. The C
    // library picks up the new value with tzset.
    setenv("TZ", "UTC-8", 1);  // eight hours ahead
    tzset();
    // With the clock and loginTime both at 0, no time has passed since login, and the current
    // server time is exactly loginServerTime.
    engine::Clock::SetRealTime(0);
    UIMainContext::loginServerTime = 1'700'000'000;  // Wednesday, 06:13:20 over there
    UIMainContext::loginTime = 0;
    // Midnight is that of the local day: 06:13:20 is 22,400 seconds, and 1,700,000,000 - 22,400 =
    // 1,699,977,600.
    EXPECT_EQ(UITimeUtils::GetZeroClockTimeStamp(), 1'699'977'600);
    EXPECT_EQ(UITimeUtils::GetTimeStamp("10:30:05", ':'), 1'699'977'600 + 37805);
    EXPECT_EQ(UITimeUtils::GetDayOfWeek(1'700'000'000), 3);
    // Fields after the third are ignored: 3600 + 2 * 60 + 3 = 3727. A field that is no number
    // counts as 0, so "a:30" is just 30 minutes.
    EXPECT_EQ(UITimeUtils::GetSecondsByHMS("1:2:3:4", ':'), 3727);
    EXPECT_EQ(UITimeUtils::GetSecondsByHMS("a:30", ':'), 1800);
    engine::Clock::Reset();
}

TEST(UIMathUtilsTest, ReadsAndRoundsNumbers) {
    EXPECT_EQ(UIMathUtils::Decimal(0.12600001f, "f2"), 0.13f);
    EXPECT_EQ(UIMathUtils::Decimal(1234.5678, "f0"), 1235.0);
    // A leading sign and a single dot are accepted, even without any digit.
    for (const char* number : {"12", "-.", "+1.5", "."})
        EXPECT_TRUE(UIMathUtils::IsNumeric(number));
    for (const char* text : {"", "1.2.3", "a", "1-"}) EXPECT_FALSE(UIMathUtils::IsNumeric(text));
    // The digits are joined across other characters, and -1 stands for a text without digits.
    EXPECT_EQ(UIMathUtils::GetNumeric("a1b2"), 12);
    EXPECT_EQ(UIMathUtils::GetNumeric("abc"), -1);
}

/// Uses the shipped texts and tables, in both languages.
class ShippedTextsTest : public testing::TestWithParam<LanguageDefine> {};

// The language is chosen before the name parts are loaded. Names are drawn at random, so many are
// tried and a failure prints the name.
TEST_P(ShippedTextsTest, EveryRandomNameIsValid) {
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

// No GameDataMgr is created here, so OnInit has no tables to take name parts from.
TEST(UIRdPlayerNameConfigTest, RandomNameIsEmptyWithoutNameParts) {
    UIRdPlayerNameConfig names;
    names.OnInit();
    EXPECT_EQ(names.GetRandomPlayerName(), "");
}

}  // namespace
