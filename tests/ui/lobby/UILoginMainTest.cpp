#include "ui/lobby/UILoginMain.h"

#include <gtest/gtest.h>

#include "engine/device/LoginSdk.h"
#include "platform/SDKEventHandler.h"
#include "ui/ShippedScene.h"
#include "ui/framework/UIDeviceConfig.h"
#include "ui/lobby/UIMainContext.h"

namespace {

constexpr const char* kLoginButton = "UILoginMain/account/m_BtnLogin";

class UILoginMainTest : public testing::Test {
  protected:
    UILoginMainTest() {
        UIMainContext::AccountID.clear();
        engine::Object::Create("sdk")->Add<SDKEventHandler>();
    }
    ~UILoginMainTest() override { engine::LoginSdk::Reset(); }

    void Show(SceneType comesFrom) {
        scene.ui.ShowWindow("UILoginMain", comesFrom);
        scene.Settle();
    }
    std::string ServerName() const {
        return scene.ui.GetInterface("UILoginMain")
            ->Find("account/serverRoot/m_TxtServerName")
            ->Get<engine::Text>()
            ->GetText();
    }

    ShippedScene scene;
};

TEST_F(UILoginMainTest, TheChannelLogsInWithoutBeingAskedOnlyOnTheFirstStart) {
    Show(SceneType::LOBBY);
    EXPECT_EQ(UIMainContext::AccountID, "");
    Show(SceneType::NONE);
    EXPECT_EQ(UIMainContext::AccountID, "player1");
    EXPECT_EQ(UIMainContext::SDKToken, "token-of-player1");
}

TEST_F(UILoginMainTest, OffersTheServerPlayedLastOrElseTheFirst) {
    scene.ui.GetDeviceConfig()->SetDevLastLoginServersID(2);
    Show(SceneType::LOBBY);
    EXPECT_EQ(UIMainContext::serverNodeInfo->ServersID, 2);
    EXPECT_EQ(ServerName(), UIMainContext::serverNodeInfo->ServersName());

    scene.ui.GetDeviceConfig()->SetDevLastLoginServersID(999);
    Show(SceneType::LOBBY);
    EXPECT_EQ(UIMainContext::serverNodeInfo->ServersID, 1);
    EXPECT_EQ(ServerName(), UIMainContext::serverNodeInfo->ServersName());
}

TEST_F(UILoginMainTest, TheButtonAsksForWhatIsMissing) {
    Show(SceneType::LOBBY);
    const UIServersListConfig::ServerNode server = UIMainContext::serverNodeInfo;
    UILoginMain::SetServerNodeInfo(nullptr);
    EXPECT_TRUE(engine::Pointer::Tap(kLoginButton));
    scene.Settle();
    EXPECT_TRUE(scene.ui.GetUIWindow("UIAccLevelUpTips"));
    EXPECT_TRUE(engine::Pointer::Tap("UIAccLevelUpTips/chuangkou/m_BtnSure"));
    scene.Settle();
    EXPECT_FALSE(scene.ui.GetUIWindow("UIAccLevelUpTips"));

    UILoginMain::SetServerNodeInfo(server);
    EXPECT_TRUE(engine::Pointer::Tap(kLoginButton));
    scene.Settle();
    EXPECT_EQ(UIMainContext::AccountID, "player1");
    EXPECT_FALSE(scene.ui.IsWindowVisable("UIWaitTips"));
    EXPECT_TRUE(engine::Pointer::Tap(kLoginButton));
    EXPECT_TRUE(scene.ui.IsWindowVisable("UIWaitTips"));
}

}  // namespace
