/*
 * Checks the scripted login service. A request is answered through the listener in a later frame,
 * never within the call, and the script decides what the answer is. Game writes each answer into a
 * log, which the tests take after every frame.
 */
#include "engine/device/LoginSdk.h"

#include <gtest/gtest.h>

#include "engine/Engine.h"
#include "engine/objects/Loop.h"

namespace engine {
namespace {

class Game : public LoginSdkListener {
  public:
    std::string log;

    void onInitSuccess() override { log += "ready "; }
    void onInitFailed(const SdkError& error) override { log += "not ready: " + error.errMsg; }
    void onLoginSuccess(const SdkUser& user) override { log += user.uid + ":" + user.token; }
    void onLoginFailed(const SdkError& error) override { log += "failed: " + error.errMsg; }
    // Logs in again from within the callback, to check that a request made while answers are being
    // delivered waits for its own frame.
    void onLogoutSuccess() override {
        log += "out ";
        LoginSdk::Login();
    }
    void onPrivaceAgree() override { log += "agreed"; }
    void onPrivaceRefuse() override { log += "refused"; }
};

class LoginSdkTest : public testing::Test {
  protected:
    LoginSdkTest() {
        Start({.headless = true});
        LoginSdk::Reset();
    }
    // Runs while m_Game still exists, as members are destroyed after the destructor's body.
    ~LoginSdkTest() override { LoginSdk::Reset(); }

    std::string StepAndTakeLog() {
        Loop::Step(0.02f);
        // Empties the log as well, so that each expectation sees the answers of one frame.
        return std::exchange(m_Game.log, {});
    }

    Game m_Game;
};

TEST_F(LoginSdkTest, AnswersOnceInALaterFrame) {
    LoginSdk::SetListener(&m_Game);
    LoginSdk::Login();
    EXPECT_EQ(m_Game.log, "");
    EXPECT_EQ(StepAndTakeLog(), "player1:token-of-player1");
    EXPECT_EQ(StepAndTakeLog(), "");

    LoginSdk::Logout();
    EXPECT_EQ(StepAndTakeLog(), "out ")
        << "a login requested by the handler is answered in a later frame, too";
    // The login was requested during the logout's callback, and its answer was settled then. The
    // new name comes too late for it, so player1 is still reported.
    LoginSdk::GetScript().uid = "player2";
    EXPECT_EQ(StepAndTakeLog(), "player1:token-of-player1");
}

TEST_F(LoginSdkTest, KeepsAnswersUntilListenerIsSet) {
    LoginSdk::Initialise();
    StepAndTakeLog();
    LoginSdk::SetListener(&m_Game);
    EXPECT_EQ(StepAndTakeLog(), "ready ");
    {
        // Replaces m_Game as the listener and is destroyed at the end of the block. The next
        // answer then has no receiver and must not go back to m_Game.
        Game gone;
        LoginSdk::SetListener(&gone);
    }
    LoginSdk::Login();
    EXPECT_EQ(StepAndTakeLog(), "");
}

TEST_F(LoginSdkTest, ReportsScriptedErrors) {
    LoginSdk::SetListener(&m_Game);
    LoginSdk::GetScript().initError = "no network";
    LoginSdk::GetScript().loginError = "banned";
    LoginSdk::Initialise();
    EXPECT_EQ(StepAndTakeLog(), "not ready: no network");
    LoginSdk::Login();
    EXPECT_EQ(StepAndTakeLog(), "failed: banned");
}

TEST_F(LoginSdkTest, AsksForPrivacyConsentUnlessScripted) {
    LoginSdk::SetListener(&m_Game);
    LoginSdk::OpenPrivacyDialog();
    EXPECT_EQ(StepAndTakeLog(), "") << "there is no dialog to ask the player";
    // The dialog answers at once, but the listener still hears of it in the next frame.
    LoginSdk::SetPrivacyDialog([] { LoginSdk::AnswerPrivacy(false); });
    LoginSdk::OpenPrivacyDialog();
    EXPECT_EQ(StepAndTakeLog(), "refused");
    // Takes precedence over the dialog, which is still set and would refuse.
    LoginSdk::GetScript().agreesToPrivacy = true;
    LoginSdk::OpenPrivacyDialog();
    EXPECT_EQ(StepAndTakeLog(), "agreed");
}

}  // namespace
}  // namespace engine
