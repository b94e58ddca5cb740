#pragma once

#include "app/RunningClient.h"
#include "engine/core/Parse.h"
#include "engine/device/Input.h"
#include "net/NetMgr.h"
#include "net/NetRecvLogicMsgHandler.h"
#include "player/AccountDataMgr.h"
#include "player/BagDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "session/GameSceneCtrl.h"
#include "session/UIMainContext.h"
#include "standin-server/Server.h"
#include "ui/framework/UIServersListConfig.h"

/// The running client at its login screen, and the server that `./play` starts with it.
class PlayingClient : public RunningClient {
  protected:
    PlayingClient() {
        UIServersListConfig::OnlyAddresses = {{"127.0.0.1", server.Port()}};
        Begin();
    }
    ~PlayingClient() override { UIServersListConfig::OnlyAddresses.clear(); }

    virtual void LetServerWork() { server.Step(); }

    /// Starts the client, also again.
    void Begin() {
        engine::Loop::Reset();
        UIMainContext::AccountID.clear();
        EXPECT_TRUE(StartClient());
        EXPECT_TRUE(Until([] { return IsAtLogin() && !UIMainContext::AccountID.empty(); }));
    }
    /// Logs in as somebody who has a role.
    void EnterLobby(proto::PlayerData player = {}) {
        if (player.name.empty()) player.name = "Mira";
        if (!server.accounts.Find(UIMainContext::AccountID))
            server.accounts.Add(UIMainContext::AccountID, player);
        Press("UILoginMain/account/m_BtnLogin");
        ASSERT_TRUE(Until([] { return IsShown("UIHallLevelMain") && !IsShown("UICommonLoading"); }))
            << Log();
    }
    /// What developers type, one command a line.
    void Command(const std::string& commands) {
        for (const std::string_view command : engine::Split(commands, '\n'))
            PlayerDataMgr::GetDataMgr<AccountDataMgr>()->OnGMReq(std::string(command));
        CloseAnnouncements();
    }
    /// Taps away what came in and what has opened.
    void CloseAnnouncements() {
        const char* open = nullptr;
        const auto isAnnounced = [&open] {
            open = IsShown("UICommonAwardTips") ? "UICommonAwardTips/m_BtnClose"
                   : IsShown("UIUnlock")        ? "UIUnlock/m_BtnClose"
                                                : nullptr;
            return open != nullptr;
        };
        while (Until(isAnnounced, 0.2f)) Press(open);
    }
    /// Client and server end, and begin anew with what was saved.
    void BeginAgain() {
        std::destroy_at(&server);
        std::construct_at(&server, m_Folder / "players.db");
        UIServersListConfig::OnlyAddresses = {{"127.0.0.1", server.Port()}};
        Begin();
    }
    /// False when it is not so within that time.
    bool Until(const std::function<bool()>& isSo, float seconds = 10) {
        constexpr float kFrame = 0.02f;
        for (float time = 0; time < seconds && !isSo(); time += kFrame) {
            LetServerWork();
            engine::Loop::Step(kFrame);
        }
        return isSo();
    }
    void Wait(float seconds) {
        Until([] { return false; }, seconds);
    }
    /// It is so much later, for client and server; the link between them stays.
    void PassTime(double seconds) {
        Wait(0.3f);                                             // what is on its way arrives first
        engine::Clock::SetUnixTime(engine::Clock::UnixTime());  // from now on it follows
        engine::Clock::SetRealTime(engine::Clock::RealTime() + seconds);
        NetMgr::Instance()->GetNetRecvLogicMsgHandler()->ResetLogicPingTime();
        Wait(0.5f);
    }
    static void Press(const char* button) { EXPECT_TRUE(engine::Pointer::Tap(button)) << button; }
    /// A tap into the n-th of the entries that `list` shows, on the node `below` it.
    static void PressCell(const char* list, int index, const char* below = "") {
        const engine::Object* parent = engine::Object::FindActive(list);
        for (int i = 0; parent && i < parent->ChildCount(); ++i) {
            engine::Object* cell = parent->Child(i);
            if (!cell->IsActive() || index-- > 0) continue;
            EXPECT_TRUE(engine::Pointer::Tap(*below ? cell->Find(below) : cell)) << list;
            return;
        }
        ADD_FAILURE() << list << " shows too few entries";
    }
    /// How many of an item he has.
    static int Has(int item) {
        return PlayerDataMgr::GetDataMgr<BagDataMgr>()->GetBagItemNum(item);
    }
    /// Null when it is not there, or not shown.
    static engine::Object* Node(UIWindowName window, const std::string& path) {
        const engine::Object* root = UIManager::Instance()->GetInterface(window);
        engine::Object* node = root ? root->Find(path) : nullptr;
        return node && node->IsActive() ? node : nullptr;
    }
    static std::string TextAt(UIWindowName window, const std::string& path) {
        const engine::Object* node = Node(window, path);
        return node ? node->Get<engine::Text>()->GetText() : std::string();
    }
    static bool IsInLobby() {
        return GameSceneCtrl::Instance()->GetCurrentScene() == SceneType::LOBBY;
    }

    standin::Server server{m_Folder / "players.db"};
};
