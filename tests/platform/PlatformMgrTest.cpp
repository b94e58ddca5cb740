#include "platform/PlatformMgr.h"

#include <gtest/gtest.h>

#include "TemporaryFolder.h"
#include "device/Android.h"
#include "engine/Engine.h"
#include "engine/device/Activity.h"
#include "engine/device/Application.h"
#include "engine_core/Settings.h"
#include "session/AppSettings.h"
#include "session/DateKey.h"

namespace {

using engine::Application;
using engine::Screen;

class PlatformMgrTest : public testing::Test {
  protected:
    PlatformMgrTest() {
        engine::Start({.headless = true});
        engine::Settings::Reload();
        AppSettings::LoadSettings();
        Application::SetPlatform(engine::PlatformKind::Android);
    }
    ~PlatformMgrTest() override {
        Application::Reset();
        Screen::Reset();
        engine::Settings::Reload();
    }

    void StartWith(GameQualitySettings quality, FullScreenSetting fullScreen, int screenSize) {
        AppSettings::gameQuality = quality;
        AppSettings::fullScreen = fullScreen;
        AppSettings::screenSize = screenSize;
        AppSettings::SaveSettings();
        mgr.OnInit();
    }

    const TemporaryFolder folder;
    PlatformMgr mgr;
};

TEST_F(PlatformMgrTest, LowQualityReducesTheResolution) {
    const struct {
        int width, height, newWidth, newHeight;
    } cases[] = {{2400, 1080, 1584, 712}, {1600, 720, 1280, 576}, {1280, 720, 1280, 720}};
    for (const auto& size : cases) {
        Screen::SetResolution(size.width, size.height);
        StartWith(GameQualitySettings::LOW_QUALITY, FullScreenSetting::OPEN, 0);
        EXPECT_EQ(Screen::Width(), size.newWidth);
        EXPECT_EQ(Screen::Height(), size.newHeight);
        EXPECT_TRUE(Screen::IsFullScreen());
    }
}

TEST_F(PlatformMgrTest, UsesTheScreenSizeChosenByThePlayer) {
    Screen::SetResolution(800, 600);
    Screen::SetResolutions({{800, 600, 60}, {1024, 768, 60}, {1024, 768, 75}, {600, 800, 60}});
    StartWith(GameQualitySettings::MIDDLE_QUALITY, FullScreenSetting::CLOSE, 2);
    EXPECT_EQ(mgr.GetResolutionList().size(), 3u);
    EXPECT_EQ(Screen::Width(), 600);
    EXPECT_FALSE(Screen::IsFullScreen());
    StartWith(GameQualitySettings::MIDDLE_QUALITY, FullScreenSetting::CLOSE, 3);
    EXPECT_EQ(Screen::Width(), 600) << "there is no fourth size";
}

TEST_F(PlatformMgrTest, DoesNotResizeTheDesktopWindow) {
    Application::SetPlatform(engine::PlatformKind::Desktop);
    Screen::SetResolution(1500, 2668);
    StartWith(GameQualitySettings::LOW_QUALITY, FullScreenSetting::OPEN, 0);
    EXPECT_EQ(Screen::Width(), 1500);
    EXPECT_FALSE(Screen::IsFullScreen());
}

TEST_F(PlatformMgrTest, LowersQualityAndFrameRateOutsideBattles) {
    Screen::quality = 2;
    for (const auto& [wanted, rate] :
         {std::pair(FrameRateTypeSetting::THIRTY, 30), {FrameRateTypeSetting::SIXTY, 60}}) {
        AppSettings::frameRateType = wanted;
        mgr.ChangeFrameRate(true);
        EXPECT_EQ(Screen::targetFrameRate, rate);
    }
    EXPECT_EQ(Screen::quality, 2);
    mgr.ChangeFrameRate(false);
    EXPECT_EQ(Screen::quality, 0);
    EXPECT_EQ(Screen::targetFrameRate, 30);
}

TEST_F(PlatformMgrTest, DesktopDefaultsToSixtyFramesPerSecond) {
    for (const auto& [platform, rate] :
         {std::pair(engine::PlatformKind::Android, FrameRateTypeSetting::THIRTY),
          {engine::PlatformKind::Desktop, FrameRateTypeSetting::SIXTY}}) {
        Application::SetPlatform(platform);
        engine::Settings::SetInt(DateKey::InitSettings, 0);  // first run
        AppSettings::LoadSettings();
        EXPECT_EQ(AppSettings::frameRateType, rate);
    }
}

TEST_F(PlatformMgrTest, ReadsAndroidStorageAndHandlesMissingFunctions) {
    EXPECT_FALSE(Android::InstallAPK("new.apk"));
    EXPECT_FALSE(Android::CheckIsSimulator());
    EXPECT_THROW(Android::GetStorageRemainning(), engine::ActivityError);
    engine::Activity::Script("GeExtStorageAvailBlockCount", [](const auto&) { return "3000000"; });
    engine::Activity::Script("GetExtStorageBlockSize", [](const auto&) { return "4096"; });
    EXPECT_EQ(Android::GetStorageRemainning(), 12'288'000'000);
    engine::Activity::Reset();
}

}  // namespace
