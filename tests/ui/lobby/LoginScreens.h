#pragma once

#include "app/RunningClient.h"
#include "engine/controls/InputField.h"
#include "engine/device/Input.h"
#include "net/LogicServer.h"
#include "session/GameSceneCtrl.h"
#include "session/UIMainContext.h"
#include "ui_framework/UIWindowRegistry.h"

/// The running client at its login screen, where the channel has logged the player in. The test
/// itself answers for all of its 25 servers.
class LoginScreens : public RunningClient, public LogicServer {
  protected:
    LoginScreens() {
        std::string servers;
        for (int id = 1; id <= 25; ++id)
            servers += engine::Format(
                "<Servers><ServersID>{0}</ServersID><Status>{1}</Status>"
                "<ServersIP>127.0.0.1:{2}</ServersIP><ServersName_SCN>{0}号港</ServersName_SCN>"
                "</Servers>",
                id, id % 3, listener->Port());
        engine::Files::Write(content + "/Assets/Res/data/UI/serverlist.xml",
                             "<SeversList>" + servers + "</SeversList>");
        StartClient();
        EXPECT_TRUE(WaitUntil(IsAtLogin)) << Log();
        EXPECT_TRUE(WaitUntil([] { return !UIMainContext::AccountID.empty(); }));
    }
    using LogicServer::WaitUntil;

    static engine::Object* Node(std::string_view window, std::string_view path) {
        return UIManager::Instance()->GetInterface(window)->Find(path);
    }
    static std::string TextOf(std::string_view window, std::string_view path) {
        return Node(window, path)->Get<engine::Text>()->GetText();
    }
    static std::string NameOfServer() {
        return TextOf("UILoginMain", "account/serverRoot/m_TxtServerName");
    }
    static void PressPlay() { EXPECT_TRUE(engine::Pointer::Tap("UILoginMain/account/m_BtnLogin")); }

    /// Chooses a server in the window that is opening.
    void ChooseServer(int id) {
        const auto tap = [](std::string_view list, int entry, std::string_view button) {
            engine::Loop::Run(0.2f);  // windows grow into view, lists are laid out
            const engine::Object* parent = Node("UISelectServerMain", list);
            EXPECT_TRUE(engine::Pointer::Tap(parent->Child(entry)->Find(button)));
        };
        ASSERT_TRUE(WaitUntil([] { return IsShown("UISelectServerMain"); }));
        // The first child of each list is the template of its entries.
        tap("scL/gr/m_TransRangeItemParent", 1 + (id - 1) / 10, "m_BtnServerRangeItem");
        tap("sc2/m_TransServerItemParent", 1 + (id - 1) % 10, "m_BtnServerItem");
        EXPECT_TRUE(WaitUntil([] { return !IsShown("UISelectServerMain"); }));
    }

    /// Returns the text of the next tip or message box, and closes it.
    std::string TakeNextTip() {
        std::string text = "nothing";
        WaitUntil([&] {
            if (IsShown("UICommonTips"))
                text = "tip: " + TextOf("UICommonTips", "m_TransNode/m_TransTipsContent/m_TxtMsg");
            if (IsShown("UIMessageBox"))
                text = "box: " + TextOf("UIMessageBox", "chuangkou/m_TxtContent");
            return text != "nothing";
        });
        UIManager::Instance()->DisableWindow("UICommonTips");
        if (IsShown("UIMessageBox")) {
            EXPECT_TRUE(engine::Pointer::Tap("UIMessageBox/chuangkou/gr/m_BtnSure"));
        }
        return text;
    }
    static proto::S2cLoginRsp Refusal(const std::string& reason) {
        proto::S2cLoginRsp rsp;
        rsp.RetCode = 1;
        rsp.reason = reason;
        return rsp;
    }
    /// True when the client has left for the lobby after so many seconds.
    static bool IsInLobbyAfter(float seconds) {
        engine::Loop::Run(seconds);
        return GameSceneCtrl::Instance()->GetCurrentScene() == SceneType::LOBBY;
    }

    void StepClient() override { engine::Loop::Step(0.01f); }
};
