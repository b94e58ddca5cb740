#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string_view>
#include <unordered_map>

#include "net_messages/AccountFwd.h"
#include "net_messages/BattleHistoryFwd.h"
#include "net_messages/LoginFwd.h"
#include "net_messages/MessageInfo.h"

/// Dispatches the messages of the logic server to their listeners, and checks with pings whether
/// the server still answers.
///
///     void MailDataMgr::OnCreate() {
///         NetRecvLogicMsgHandler& server = *NetMgr::Instance()->GetNetRecvLogicMsgHandler();
///         server.AddListener<&MailDataMgr::OnS2cViewMailRsp>(this);
///     }
///     void MailDataMgr::OnS2cViewMailRsp(const std::shared_ptr<proto::S2cViewMailRsp>& rsp);
///
/// The handler's parameter type selects the message. Each message is a new object that the handler
/// may keep and change; a handler that only reads it can take a `const proto::S2cViewMailRsp&`
/// instead. Each message has one listener, which must live as long as NetMgr.
class NetRecvLogicMsgHandler {
  public:
    template <auto Method, class Target>
    void AddListener(Target* target) {
        Listen(Method, target);
    }

    /// Duration of the last ping in milliseconds.
    int32_t GetLogicPingTime() const { return m_PingTime; }
    /// Restarts the 30-second timeout.
    void ResetLogicPingTime();

    // --- called by NetMgr ---
    /// Registers the listeners that belong to no feature.
    void InitMsgHandler();
    /// Messages without a listener are dropped.
    void OnMessage(int32_t msgID, std::string_view data);
    void OnUpdateLogicPing();
    /// Called for each new connection.
    void OnReSet();

  private:
    using Handler = std::function<void(std::shared_ptr<proto::Message>)>;

    template <class Receiver, class Target, class T>
    void Listen(void (Receiver::*method)(const std::shared_ptr<T>&), Target* target) {
        Add(T::Info, [=](std::shared_ptr<proto::Message> message) {
            (target->*method)(std::static_pointer_cast<T>(std::move(message)));
        });
    }
    template <class Receiver, class Target, class T>
    void Listen(void (Receiver::*method)(const T&), Target* target) {
        Add(T::Info, [=](std::shared_ptr<proto::Message> message) {
            (target->*method)(static_cast<const T&>(*message));
        });
    }
    void Add(const proto::MessageInfo& info, Handler handler);

    void OnPingRsp(const proto::S2cPingRsp& rsp);
    void OnSyncPhysicalStrengthReplyNotify(const proto::S2cPhysicalStrengthReplyNotify& notify);
    void OnBattleResultNotify(const proto::S2cBattleResultNotify& notify);

    struct LogicMsgHandlerBody {
        const proto::MessageInfo* info;
        Handler func;
    };
    std::unordered_map<int32_t, LogicMsgHandlerBody> m_MsgHandlerList;

    int32_t m_PingTime = 0;   // milliseconds
    int32_t m_PingTimes = 0;  // sent since the last reset
    // Seconds of real time.
    double m_SendPingTime = 0;
    double m_RecvPingTime = 0;  // or when the first ping since the last reset was sent
};
