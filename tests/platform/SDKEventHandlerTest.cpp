#include "platform/SDKEventHandler.h"

#include <gmock/gmock.h>

#include "LogCapture.h"
#include "engine/device/Application.h"
#include "engine_core/Settings.h"
#include "foundation/LogUtils.h"
#include "platform/SDKMgr.h"
#include "session/BuildFlags.h"
#include "session/UIMainContext.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/WindowScene.h"
#include "ui_framework/messages/Login.h"

namespace {

using engine::LoginSdk;
using testing::HasSubstr;
using testing::Not;

class LoginWindow : public UIIWindow {
  public:
    void Created() override {
        RegisterMessage(UIMsgIDDef::SDK_LOGIN_SUCCESS, &LoginWindow::OnSdkLoginSuccess);
    }
    void OnSdkLoginSuccess(const engine::SdkUser& user) { uid = user.uid; }
    static inline std::string uid;
};

class SDKEventHandlerTest : public testing::Test {
  protected:
    SDKEventHandlerTest() {
        LogUtils::SetLogLevel(LogUtils::LogLevel::Lvl_Verbose);
        engine::Object::Create("sdk")->Add<SDKEventHandler>();
    }
    ~SDKEventHandlerTest() override {
        LogUtils::SetLogLevel(LogUtils::LogLevel::Lvl_Error);
        LoginSdk::Reset();
        engine::Application::Reset();
    }

    WindowScene scene;
    const LogCapture log;
};

TEST_F(SDKEventHandlerTest, LoginPassesUserIdAndKeepsTokenOutOfLog) {
    engine::Classes::Get().Add<LoginWindow>("LoginWindow");
    scene.AddTemplate("UILoginMain", "<LoginWindow/>");
    scene.ui.ShowWindow("UILoginMain");
    scene.Settle();
    LoginSdk::GetScript().token = "very secret";
    SDKMgr::Inst().onLogin();
    EXPECT_EQ(LoginWindow::uid, "") << "the answer takes a frame";
    scene.Settle();
    EXPECT_EQ(LoginWindow::uid, "player1");
    EXPECT_THAT(log.Text(), HasSubstr("player1"));
    EXPECT_THAT(log.Text(), Not(HasSubstr("very secret")));
}

TEST_F(SDKEventHandlerTest, ClearsTheAccountOnLogout) {
    UIMainContext::AccountID = "player1";
    UIMainContext::SDKToken = "very secret";
    SDKMgr::Inst().onLogout();
    scene.Settle();
    EXPECT_EQ(UIMainContext::AccountID + UIMainContext::SDKToken, "");
}

TEST_F(SDKEventHandlerTest, StoresPrivacyConsentAndQuitsWithoutIt) {
    engine::Settings::Reload();
    LoginSdk::AnswerPrivacy(true);
    scene.Settle();
    EXPECT_TRUE(BuildFlags::bAgreePrivace);
    EXPECT_EQ(engine::Settings::GetInt("User_PrivaceAgree"), 1);
    EXPECT_FALSE(engine::Application::IsQuitting());
    LoginSdk::AnswerPrivacy(false);
    scene.Settle();
    EXPECT_TRUE(engine::Application::IsQuitting());
    engine::Settings::Reload();
}

TEST_F(SDKEventHandlerTest, ReportsTheRoleOfThePlayer) {
    UIMainContext::NickName = "Keeper";
    UIMainContext::playerUID = "7";
    UIMainContext::serverNodeInfo = nullptr;  // test logins do not choose one
    SDKMgr::Inst().createRole();
    EXPECT_EQ(LoginSdk::LastReport(), LoginSdk::RoleReport::Created);
    EXPECT_EQ(LoginSdk::LastRole().gameRoleName, "Keeper");
    EXPECT_EQ(LoginSdk::LastRole().gameRoleID, "7");
    EXPECT_EQ(LoginSdk::LastRole().profession, "法师");
}

}  // namespace
