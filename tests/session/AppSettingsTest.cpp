/*
 * Checks how settings are chosen, stored and restored. Device settings pass through
 * engine::Settings by SaveSettings() and LoadSettings(), while account settings are converted into
 * a proto::GameSettings record and back. The settings are static and shared by all tests, so the
 * fixture resets them before and after each one, and it counts the calls of SendServerSetting. To
 * prove that a value was really stored, tests overwrite it in memory before loading it again.
 */
#include "session/AppSettings.h"

#include <gtest/gtest.h>

#include "TemporaryFolder.h"
#include "audio/AudioMgr.h"
#include "engine/Engine.h"
#include "engine/device/Application.h"
#include "engine/objects/Loop.h"
#include "engine/objects/Object.h"
#include "engine_core/Settings.h"
#include "net_messages/Shared.h"
#include "session/DateKey.h"
#include "session/UIBattleContext.h"

namespace {

using engine::Settings;
constexpr auto kEffect = AudioMgr::AudioType::AUDIO_EFFECT;
constexpr auto kMusic = AudioMgr::AudioType::AUDIO_MUSIC;

class AppSettingsTest : public testing::Test {
  protected:
    AppSettingsTest() {
        engine::Start({.headless = true});
        Settings::Reload();
        AppSettings::Reset();
        AppSettings::SendServerSetting = [this] { ++sent; };
    }
    ~AppSettingsTest() override {
        engine::Loop::Reset();
        Settings::Reload();
        AppSettings::Reset();
    }

    static AudioMgr& MakeAudio() { return *engine::Object::Create("sounds")->Add<AudioMgr>(); }
    /// Simulates a start that finds stored settings.
    static void Restart() {
        // These values replace the ones in memory, so a camera setting that differs after
        // LoadSettings() must come from there.
        AppSettings::cameraPosition = CameraPositionSettings::MIDDLE;
        AppSettings::m_CameraPos = AppSettings::DEFAULT_CAMERA_POS;
        AppSettings::LoadSettings();
    }

    const TemporaryFolder folder;
    int sent = 0;
};

TEST_F(AppSettingsTest, FirstStartPicksQualityForTheGraphicsDevice) {
    const struct {
        const char* graphics;
        GameQualitySettings quality;
        ScreenPeopleSettings people;
    } cases[] = {
        {"Mali-T860 MP4", GameQualitySettings::LOW_QUALITY, ScreenPeopleSettings::LOW},
        {"Adreno (TM) 640", GameQualitySettings::MIDDLE_QUALITY, ScreenPeopleSettings::MIDDLE},
    };
    AudioMgr& audio = MakeAudio();
    for (const auto& [graphics, quality, people] : cases) {
        // LoadSettings() leaves 1 here, so each pass has to undo that to look like a first start.
        // The 7 stored below must be overwritten by the choice for the device.
        Settings::SetInt(DateKey::InitSettings, 2);
        Settings::SetInt(DateKey::ScreenPeopleSettings, 7);
        engine::Application::SetGraphicsName(graphics);
        AppSettings::LoadSettings();
        EXPECT_EQ(AppSettings::gameQuality, quality);
        EXPECT_EQ(AppSettings::screenPeople, people);
        EXPECT_FLOAT_EQ(audio.GetAudioVolumn(kMusic), 0.8f);
        EXPECT_EQ(Settings::GetInt(DateKey::InitSettings), 1);
        EXPECT_EQ(Settings::GetInt(DateKey::ScreenPeopleSettings), static_cast<int>(people));
    }
    // The graphics name is global and would otherwise carry over into later tests.
    engine::Application::Reset();
}

TEST_F(AppSettingsTest, DeviceSettingsSurviveARestart) {
    AudioMgr& audio = MakeAudio();
    AppSettings::LoadSettings();
    AppSettings::aiHeroAutoCastSkill = false;
    AppSettings::upSettings = 'i';
    audio.SetAudioEnable(kMusic, false);
    audio.SetAudioVolumn(kEffect, 0.25f);
    AppSettings::SaveSettings();

    // Different values in memory make sure that the checks below see what was saved.
    AppSettings::aiHeroAutoCastSkill = true;
    AppSettings::upSettings = 'w';
    audio.SetAudioEnable(kMusic, true);
    audio.SetAudioVolumn(kEffect, 1);
    Restart();
    EXPECT_FALSE(AppSettings::aiHeroAutoCastSkill);
    EXPECT_EQ(AppSettings::upSettings, 'i');
    EXPECT_EQ(AppSettings::cameraPosition, CameraPositionSettings::LOW);
    EXPECT_FALSE(audio.GetAudioEnable(kMusic));
    EXPECT_FLOAT_EQ(audio.GetAudioVolumn(kEffect), 0.25f);
}

TEST_F(AppSettingsTest, FirstRunWithoutAudioDoesNotMuteLaterRuns) {
    AppSettings::LoadSettings();
    // Without an AudioMgr there is no volume to store. The key has to stay absent so that a later
    // run falls back on the defaults, 0.8 for music and 1 for effects.
    EXPECT_FALSE(Settings::Has(DateKey::BgmVolumnSettings));
    const AudioMgr& audio = MakeAudio();
    Restart();
    EXPECT_TRUE(audio.GetAudioEnable(kMusic));
    EXPECT_TRUE(audio.GetAudioEnable(kEffect));
    EXPECT_FLOAT_EQ(audio.GetAudioVolumn(kMusic), 0.8f);
    EXPECT_FLOAT_EQ(audio.GetAudioVolumn(kEffect), 1);
}

TEST_F(AppSettingsTest, KeepsTheCameraWithinItsBounds) {
    AppSettings::LoadSettings();
    Restart();
    EXPECT_EQ(AppSettings::m_CameraPos, 50);
    // The height is kept between 40 and 80: 100 comes back as 80, 10 as 40, and 60 unchanged.
    for (const auto& [stored, height] : {std::pair(100, 80), {10, 40}, {60, 60}}) {
        AppSettings::SetCameraPos(static_cast<float>(stored), true);
        Restart();
        EXPECT_EQ(AppSettings::m_CameraPos, height);
    }
}

TEST_F(AppSettingsTest, RestoresTheCameraPresetAfterTheGuide) {
    AppSettings::cameraPosition = CameraPositionSettings::MIDDLE;
    AppSettings::RecoveryUserConfig();
    EXPECT_EQ(AppSettings::cameraPosition, CameraPositionSettings::MIDDLE) << "there is no backup";
    AppSettings::SetUserConfigBkp();
    AppSettings::cameraPosition = CameraPositionSettings::HEIGH;
    AppSettings::RecoveryUserConfig();
    EXPECT_EQ(AppSettings::cameraPosition, CameraPositionSettings::MIDDLE);
}

TEST_F(AppSettingsTest, AccountSettingsSurviveTheServerRoundTrip) {
    AppSettings::SetDefeaultServerSetting(true);
    AppSettings::m_KillShock = true;
    AppSettings::m_SingleSelectActorMode = 1;
    AppSettings::m_BattleBottomUIScale = 0.957f;
    AppSettings::m_FarRetreatHpSensitive = 0.5f;
    AppSettings::m_CureWay = CureWay::Cure_ForceOneActor;
    AppSettings::m_UserRating_PopTimes = 3;
    const proto::GameSettings record = AppSettings::GetServerSetting();
    EXPECT_EQ(record.has_init, 2);
    // Switches are packed into single bits, so moving one to another position would change the
    // meaning of records stored earlier.
    EXPECT_EQ(record.switch_flag, 0b1000'1101'1101'1001'0011);
    // The scale is stored in whole hundredths and cut, not rounded: 0.957 gives 95. The exact
    // value therefore cannot come back from the record.
    EXPECT_EQ(record.zoom, 95);
    EXPECT_EQ(record.switchs, 15);

    AppSettings::SetDefeaultServerSetting(true);
    EXPECT_FALSE(AppSettings::m_KillShock);
    EXPECT_EQ(AppSettings::m_UserRating_PopTimes, 0);
    AppSettings::LoadServerSetting(record);
    EXPECT_TRUE(AppSettings::m_KillShock);
    EXPECT_EQ(AppSettings::m_SingleSelectActorMode, 1);
    EXPECT_EQ(AppSettings::m_FarRetreatHpSensitive, 0.5f);
    EXPECT_EQ(AppSettings::m_CureWay, CureWay::Cure_ForceOneActor);
    EXPECT_EQ(AppSettings::m_UserRating_PopTimes, 3);
    // The record already has has_init 2, so loading it sends nothing back.
    EXPECT_EQ(sent, 0);
}

TEST_F(AppSettingsTest, UpdatesOutdatedServerSettings) {
    const struct {
        // A record with has_init 2 is taken as it is; the other three are sent back once. With 0
        // the record's margin of 7 gives way to the default 50, with 1 the margin is kept but the
        // switches become 15, and with 3 both values stay.
        int has_init, sent, switchs, margin;
    } cases[] = {{0, 1, 15, 50}, {1, 1, 15, 7}, {2, 0, 0, 7}, {3, 1, 0, 7}};
    for (const auto& expected : cases) {
        sent = 0;
        AppSettings::m_TeamGroupSideValue = 3;  // set by another player
        proto::GameSettings record;
        record.has_init = expected.has_init;
        record.team_margin = 7;
        AppSettings::LoadServerSetting(record);
        EXPECT_EQ(sent, expected.sent) << expected.has_init;
        EXPECT_EQ(AppSettings::m_Switch, expected.switchs) << expected.has_init;
        EXPECT_EQ(AppSettings::m_TeamGroupSideValue, expected.margin) << expected.has_init;
    }
    // A zoom of 50 is raised to the smallest scale, 0.7, and 120 becomes 1.2. Zero counts as unset
    // and gives 0.95, not the minimum.
    for (const auto& [zoom, scale] : {std::pair(50, 0.7f), {0, 0.95f}, {120, 1.2f}}) {
        proto::GameSettings record;
        record.has_init = 2;
        record.zoom = zoom;
        AppSettings::LoadServerSetting(record);
        EXPECT_FLOAT_EQ(AppSettings::m_BattleBottomUIScale, scale);
    }
}

TEST_F(AppSettingsTest, GuideBattleOverridesTheSelectionMode) {
    AppSettings::m_SingleSelectActorMode = 0;
    UIBattleContext::sceneType = SceneType::GUIDEPVCBATTLE;
    // With false the mode is an override that applies in the guide battle only, and the player's
    // own setting stays 0.
    AppSettings::SetSingleSelectActorMode(1, false);
    EXPECT_EQ(AppSettings::GetSingleSelectActorMode(), 1);
    EXPECT_EQ(AppSettings::m_SingleSelectActorMode, 0);
    UIBattleContext::sceneType = SceneType::PVCBATTLE;
    EXPECT_EQ(AppSettings::GetSingleSelectActorMode(), 0);
    UIBattleContext::sceneType = SceneType::GUIDEPVCBATTLE;
    AppSettings::ClearGuideSingleSelectActorMode();
    EXPECT_EQ(AppSettings::GetSingleSelectActorMode(), 0);
    // With true the player's own setting changes, even during a guide battle.
    AppSettings::SetSingleSelectActorMode(1, true);
    EXPECT_EQ(AppSettings::m_SingleSelectActorMode, 1);
    // The scene type is static, so the guide battle must not remain set for later tests.
    UIBattleContext::sceneType = SceneType::PVCBATTLE;
}

TEST_F(AppSettingsTest, ConvertsSliderPositionsToValues) {
    // The ratio grows evenly from 4000 to 9000, so a slider at 0.2 gives 4000 + 0.2 * 5000 = 5000.
    for (const auto& [slider, ratio] :
         {std::pair(0.0f, 4000), {0.2f, 5000}, {0.5f, 6500}, {1, 9000}})
        EXPECT_EQ(AppSettings::GetRetreatHpSensitive(slider), ratio);
    // The speed runs from 0.5 at position 0 to 4 at position 100, and a position of 150 is held at
    // 4.
    for (const auto& [slider, speed] : {std::pair(0, 0.5f), {100, 4.0f}, {150, 4.0f}}) {
        AppSettings::m_SkillOpCameraSensitivity = slider;
        EXPECT_FLOAT_EQ(AppSettings::GetSkillOpCameraSpeed(), speed);
    }
}

}  // namespace
