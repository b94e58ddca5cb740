/*
 * Chooses the resolution and frame rate. OnInit() records the screen size, collects the distinct
 * resolutions and loads the settings; outside desktops it then lowers the resolution for the low
 * quality setting and applies the player's screen choice. That order matters, because the later
 * steps read what the earlier ones stored. The frame rate is set separately, through
 * ChangeFrameRate().
 */
#include "platform/PlatformMgr.h"

#include <algorithm>

#include "engine/device/Application.h"
#include "foundation/LogUtils.h"
#include "foundation/Text.h"
#include "session/AppSettings.h"

using engine::Screen;

void PlatformMgr::OnInit() {
    iMaxWith = Screen::Width();
    iMaxHeight = Screen::Height();
    LogUtils::Log(Format("PlatformMgrScreenwidth:{0},height:{1}", iMaxWith, iMaxHeight), true);
    ListResolutions();
    AppSettings::LoadSettings();
    // On desktops the player controls the window size.
    if (engine::Application::Platform() == engine::PlatformKind::Desktop) return;
    if (AppSettings::gameQuality == GameQualitySettings::LOW_QUALITY) ChangeScreen();
    OnFreshScreen();
}

void PlatformMgr::ListResolutions() {
    resoList.clear();
    // Only width and height are compared, so entries that differ in anything else collapse into
    // the first one offered.
    for (const engine::Resolution& offered : Screen::Resolutions()) {
        const bool isKnown = std::ranges::any_of(resoList, [&](const auto& known) {
            return known.width == offered.width && known.height == offered.height;
        });
        if (!isKnown) resoList.push_back(offered);
    }
}

/// Lowers the resolution for slow devices.
void PlatformMgr::ChangeScreen() const {
    constexpr int kTargetWidth = 1280, kLargeWidth = 1920;
    constexpr float kScale = 0.66f;
    int width = iMaxWith, height = iMaxHeight;
    std::string_view why;
    if (width > kLargeWidth) {
        width = static_cast<int>(static_cast<float>(width) * kScale);
        height = static_cast<int>(static_cast<float>(height) * kScale);
        why = "LOW_QUALITY";
    } else if (width > kTargetWidth) {
        // The height comes first because it needs the old width: 1600x900 becomes 900 * 1280 /
        // 1600 = 720, then 1280x720.
        height = height * kTargetWidth / width;
        width = kTargetWidth;
        why = "minScreen";
    }
    LogUtils::Log(Format("SetResolution{0}width:{1},height:{2}", why, width, height), true);
    Screen::SetResolution(width, height, true);
}

void PlatformMgr::OnFreshScreen() const {
    // An index into resoList. Without full screen, an index outside the list leaves the resolution
    // unchanged.
    const int size = AppSettings::screenSize;
    if (AppSettings::fullScreen == FullScreenSetting::OPEN)
        Screen::SetResolution(Screen::Width(), Screen::Height(), true);
    else if (size >= 0 && size < static_cast<int>(resoList.size()))
        Screen::SetResolution(resoList[size].width, resoList[size].height, false);
}

void PlatformMgr::ChangeFrameRate(bool bInBattle) {
    if (!bInBattle) Screen::quality = 0;
    const bool isSmooth = bInBattle && AppSettings::frameRateType == FrameRateTypeSetting::SIXTY;
    Screen::vsyncCount = isSmooth ? 1 : 2;
    Screen::targetFrameRate = isSmooth ? 60 : 30;
}

int PlatformMgr::GetDevicePerformsMgrLevel() const {
    // Suggestions 0 and 1 both give level 0, and 3 gives 2.
    return std::max(static_cast<int>(AppSettings::SuggestGameQualitySetting()) - 1, 0);
}

int PlatformMgr::GetSystemMemorySize() const {
    return engine::Application::SystemMemoryMegabytes();
}
