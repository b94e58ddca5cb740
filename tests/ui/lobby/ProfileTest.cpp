/*
 * Works the profile window as a player would: renaming, switching the music, and leaving. The
 * fixture enters the lobby and opens the window, so each test that uses it starts there. The
 * format of the rename countdown is checked separately, without a client.
 */
#include <gmock/gmock.h>

#include "app/PlayingClient.h"
#include "engine/controls/InputField.h"
#include "session/DateKey.h"
#include "ui/lobby/profile/UIPersonMain.h"
#include "ui_framework/UIWindowRegistry.h"

namespace {

struct ProfileTest : PlayingClient {
    ProfileTest() {
        EnterLobby();
        UIManager::Instance()->ShowWindow("UIPersonMain");
        EXPECT_TRUE(WaitUntilShown("UIPersonMain"));
    }
    static void Type(UIWindowName window, const char* field, const char* text) {
        UIManager::Instance()
            ->GetInterface(window)
            ->Find(field)
            ->Get<engine::InputField>()
            ->SetText(text);
    }
};

TEST_F(ProfileTest, AllowsOneRenameInThreeDays) {
    Press("UIPersonMain/Inf/m_BtnRename");
    ASSERT_TRUE(WaitUntilShown("UIPersonRename"));
    Type("UIPersonRename", "m_InputNewname", "Tove");
    // The second tap must not send another request. The server would refuse it because of the
    // cooldown, and the tip would show up below.
    for (int tap = 0; tap < 2; ++tap) Press("UIPersonRename/m_BtnTure");
    EXPECT_TRUE(WaitUntil([] { return UIMainContext::NickName == "Tove"; }));
    EXPECT_TRUE(WaitUntilClosed("UIPersonRename"));
    EXPECT_FALSE(WaitUntilShown("UICommonTips", 0.5f)) << "nothing was refused";

    Press("UIPersonMain/Inf/m_BtnRename");
    ASSERT_TRUE(WaitUntilShown("UIPersonRename"));
    // The wait is 72 hours, of which a moment has passed. The seconds are left out because they
    // depend on how long the steps took.
    EXPECT_THAT(TextAt("UIPersonRename", "m_TxtRenameCd"), testing::StartsWith("71:59:"));
    Type("UIPersonRename", "m_InputNewname", "Mira");
    Press("UIPersonRename/m_BtnTure");
    EXPECT_TRUE(WaitUntilShown("UICommonTips"));
    EXPECT_EQ(UIMainContext::NickName, "Tove");
}

TEST_F(ProfileTest, TogglesAndSavesMusicSetting) {
    using enum AudioMgr::AudioType;
    const auto saved = [] { return engine::Settings::GetInt(DateKey::BgmSwitchSettings); };
    // This button is the one to press while music is on, and it switches music off; m_BtnMusicOff
    // does the reverse.
    Press("UIPersonMain/shezhi/set1/m_BtnMusicOn");
    EXPECT_FALSE(AudioMgr::Ins()->GetAudioEnable(AUDIO_MUSIC));
    engine::Application::OnFocus().Raise(false);
    EXPECT_EQ(saved(), 0) << "the game may be ended in the background";
    Press("UIPersonMain/shezhi/set1/m_BtnMusicOff");
    EXPECT_TRUE(AudioMgr::Ins()->GetAudioEnable(AUDIO_MUSIC));
    engine::Application::OnQuit().Raise();
    EXPECT_EQ(saved(), 1);

    Press("UIPersonMain/shezhi/set1/m_BtnMusicOn");
    // Leaves through the role change instead of closing the window, so saving must not depend on
    // its own close button.
    Press("UIPersonMain/m_BtnChangeRole");
    RestartClientAndServer();
    EXPECT_FALSE(AudioMgr::Ins()->GetAudioEnable(AUDIO_MUSIC))
        << "must be saved however the window closes";
    EXPECT_EQ(engine::Application::OnQuit().Count(), 0) << "only while the window is open";
}

TEST(UIPersonRenameTest, FormatsDaysAsHours) {
    // Hours are not wrapped into days: 90061 seconds are 25 hours, 1 minute and 1 second.
    EXPECT_EQ(UIPersonRename::TimeText(25 * 3600 + 61), "25:01:01");
    EXPECT_EQ(UIPersonRename::TimeText(259200), "72:00:00");
}

}  // namespace
