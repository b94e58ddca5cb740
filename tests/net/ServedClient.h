#pragma once

#include <string>
#include <utility>
#include <vector>

#include "LogCapture.h"
#include "engine/objects/Classes.h"
#include "engine_core/Clock.h"
#include "net/LogicNetMgr.h"
#include "net/LogicServer.h"
#include "net/NetMgr.h"
#include "net/NetRecvLogicMsgHandler.h"
#include "net/NetSendMsgHandler.h"
#include "platform/VersionUpdateMgr.h"
#include "player/PlayerDataMgr.h"
#include "session/UIMainContext.h"
#include "tables/GameDataMgr.h"
#include "ui_framework/WindowScene.h"

/// The client's network classes, connected to a simulated logic server by a real socket. The clock
/// advances only when the test sets it.
class ServedClient : public LogicServer {
  public:
    ServedClient() {
        engine::Classes::Get().Add<MessageWindow>("MessageWindow");
        scene.AddTemplate(kWindowName, "<MessageWindow/>");
        scene.ui.ShowWindow(kWindowName);
        scene.Settle();
        version.OnCreate();
        net.OnCreate();
        tables.OnInit();
        players.OnCreate();
        net.OnInit();
        SetTime(0);
        s_UIMessages.clear();
    }
    ~ServedClient() override {
        players.OnDestroy();
        net.OnDestory();
        version.OnDestory();
        engine::Clock::Reset();
    }

    /// Seconds since the client started.
    void SetTime(double seconds) { engine::Clock::SetRealTime(m_Now = seconds); }
    void AdvanceClock(double seconds) { SetTime(m_Now + seconds); }

    /// Waits until the windows receive this message.
    bool WaitForUIMessage(const std::string& message) {
        const bool hasArrived =
            WaitUntil([&] { return !s_UIMessages.empty() && s_UIMessages.back() == message; });
        s_UIMessages.clear();
        return hasArrived;
    }
    /// The messages that the windows have received since the last call.
    static std::vector<std::string> TakeUIMessages() { return std::exchange(s_UIMessages, {}); }

    // --- the server ---
    /// Waits until the client notices.
    bool Disconnect() {
        peer.reset();
        return WaitForUIMessage("105");
    }
    /// Processes a message as if it had just arrived.
    template <class T>
    void Deliver(const T& message) {
        std::string data;
        proto::Encode(message, data);
        net.GetNetRecvLogicMsgHandler()->OnMessage(T::Info.id, data);
    }

    // --- both ---
    bool Connect(const std::string& host = "127.0.0.1") {
        net.ConnectLogicServers(host, listener->Port());
        return Accept() && WaitForUIMessage("100");
    }
    bool LogIn(const std::string& host = "127.0.0.1") {
        if (!Connect(host)) return false;
        net.GetSendMsgHandler()->OnLogicLoginReq();
        Receive<proto::C2sLoginReq>();
        Send(LoginReply());
        return WaitForUIMessage("102");
    }

    LogCapture log;
    WindowScene scene;
    VersionUpdateMgr version;
    GameDataMgr tables;
    NetMgr net;
    PlayerDataMgr players;

  private:
    void StepClient() override { net.OnFixedUpdate(); }

    static constexpr std::string_view kWindowName = "UIBattleWelcome";
    static inline std::vector<std::string> s_UIMessages;

    /// A window that records the numbers of messages about the connection and the login.
    class MessageWindow : public UIIWindow {
      public:
        void Created() override;

      private:
        static void Record(int id) { s_UIMessages.push_back(std::to_string(id)); }
    };

    double m_Now = 0;
};
