#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string_view>
#include <unordered_map>

#include "net/messages/Declarations.h"
#include "net/messages/MessageInfo.h"

/// Brings every message of the logic server to the one who listens for it, and finds out by pings
/// whether the server is still there.
///
///     void MailDataMgr::OnCreate() {
///         NetRecvLogicMsgHandler& server = *NetMgr::Instance()->GetNetRecvLogicMsgHandler();
///         server.AddListener<&MailDataMgr::OnS2cViewMailRsp>(this);
///     }
///     void MailDataMgr::OnS2cViewMailRsp(const std::shared_ptr<proto::S2cViewMailRsp>& rsp);
///
/// The handler's parameter says which message it is for. Each message is a new one that the handler
/// may keep and change; one that only reads it may take a `const proto::S2cViewMailRsp&` instead.
/// A message has one listener, which stays as long as the links do.
class NetRecvLogicMsgHandler {
  public:
    template <auto Method, class Target>
    void AddListener(Target* target) {
        Listen(Method, target);
    }

    /// How long the last ping took, in milliseconds.
    int32_t GetLogicPingTime() const { return static_cast<int32_t>(m_PingTime); }
    /// The server has half a minute again to answer.
    void ResetLogicPingTime();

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

    struct LogicMsgHandlerBody {
        const proto::MessageInfo* info;
        Handler func;
    };
    std::unordered_map<int32_t, LogicMsgHandlerBody> m_MsgHandlerList;

    float m_PingTime = 0.033f;
    int32_t m_PingTimes = 0;
};
