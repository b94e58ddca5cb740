#include "engine/device/LoginSdk.h"

#include <gtest/gtest.h>

#include "engine/Engine.h"
#include "engine/objects/Loop.h"

namespace engine {
namespace {

class Game : public LoginSdkListener {
  public:
    std::string heard;

    void onInitSuccess() override { heard += "ready "; }
    void onInitFailed(const SdkError& error) override { heard += "not ready: " + error.errMsg; }
    void onLoginSuccess(const SdkUser& user) override { heard += user.uid + ":" + user.token; }
    void onLoginFailed(const SdkError& error) override { heard += "failed: " + error.errMsg; }
    void onLogoutSuccess() override {
        heard += "out ";
        LoginSdk::Login();
    }
    void onPrivaceAgree() override { heard += "agreed"; }
    void onPrivaceRefuse() override { heard += "refused"; }
};

class LoginSdkTest : public testing::Test {
  protected:
    LoginSdkTest() {
        Start({.headless = true});
        LoginSdk::Reset();
    }
    ~LoginSdkTest() override { LoginSdk::Reset(); }

    std::string Stepped() {
        Loop::Step(0.02f);
        return std::exchange(m_Game.heard, {});
    }

    Game m_Game;
};

TEST_F(LoginSdkTest, AnswersOnceInALaterFrame) {
    LoginSdk::SetListener(&m_Game);
    LoginSdk::Login();
    EXPECT_EQ(m_Game.heard, "");
    EXPECT_EQ(Stepped(), "player1:token-of-player1");
    EXPECT_EQ(Stepped(), "");

    LoginSdk::Logout();
    EXPECT_EQ(Stepped(), "out ")
        << "a login requested by the handler is answered in a later frame, too";
    LoginSdk::GetScript().uid = "player2";
    EXPECT_EQ(Stepped(), "player1:token-of-player1");
}

TEST_F(LoginSdkTest, KeepsAnswersUntilListenerIsSet) {
    LoginSdk::Initialise();
    Stepped();
    LoginSdk::SetListener(&m_Game);
    EXPECT_EQ(Stepped(), "ready ");
    {
        Game gone;
        LoginSdk::SetListener(&gone);
    }
    LoginSdk::Login();
    EXPECT_EQ(Stepped(), "");
}

TEST_F(LoginSdkTest, ReportsScriptedErrors) {
    LoginSdk::SetListener(&m_Game);
    LoginSdk::GetScript().initError = "no network";
    LoginSdk::GetScript().loginError = "banned";
    LoginSdk::Initialise();
    EXPECT_EQ(Stepped(), "not ready: no network");
    LoginSdk::Login();
    EXPECT_EQ(Stepped(), "failed: banned");
}

TEST_F(LoginSdkTest, AsksForPrivacyConsentUnlessScripted) {
    LoginSdk::SetListener(&m_Game);
    LoginSdk::OpenPrivacyDialog();
    EXPECT_EQ(Stepped(), "") << "there is no dialog to ask the player";
    LoginSdk::SetPrivacyDialog([] { LoginSdk::AnswerPrivacy(false); });
    LoginSdk::OpenPrivacyDialog();
    EXPECT_EQ(Stepped(), "refused");
    LoginSdk::GetScript().agreesToPrivacy = true;
    LoginSdk::OpenPrivacyDialog();
    EXPECT_EQ(Stepped(), "agreed");
}

}  // namespace
}  // namespace engine
