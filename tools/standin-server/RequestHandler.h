#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine_core/Console.h"
#include "standin-server/Player.h"

namespace standin {

/// Handles one kind of request, determined by the parameters of the function that it is made from.
/// That function fills the reply, or has no such parameter for requests without one. See
/// docs/standin-server.md.
class RequestHandler {
  public:
    template <class Handle>
    RequestHandler(Handle handle) : RequestHandler(std::function(std::move(handle))) {}

    /// The same for replies whose reason the client shows as it is, instead of looking up its text.
    RequestHandler WithTranslatedReason() const {
        RequestHandler handler = *this;
        handler.m_TranslatesReason = true;
        return handler;
    }

    const proto::MessageInfo& Request() const { return *m_Request; }
    /// False for replies that have no field for a reason.
    bool CanRefuse() const { return m_CanRefuse; }
    /// Answers the request. With a refusal, only replies with that reason.
    void Respond(Player& player, std::string_view request, const std::string& refusal) const {
        m_Respond(player, request, refusal, m_TranslatesReason);
    }

  private:
    template <class Request>
    explicit RequestHandler(std::function<void(Player&, const Request&)> handle)
        : m_Request(&Request::Info),
          m_Respond([=](Player& player, std::string_view bytes, const std::string&, bool) {
              Request request;
              if (proto::Decode(bytes, request)) handle(player, request);
          }) {}

    template <class Request, class Reply>
    explicit RequestHandler(std::function<void(Player&, const Request&, Reply&)> handle)
        : m_Request(&Request::Info),
          m_CanRefuse(HasReason(Reply())),
          m_Respond([=](Player& player, std::string_view bytes, const std::string& refusal,
                        bool translatesReason) {
              Request request;
              if (!proto::Decode(bytes, request)) return;
              Reply reply;
              const PlayerState before = player;
              try {
                  if (HasReason(reply) && !refusal.empty()) throw Refusal(refusal);
                  handle(player, request, reply);
                  SetOutcome(reply, {});
              } catch (const std::runtime_error& error) {
                  player.State() = before;
                  player.unsent.clear();
                  player.unsentAfterReply.clear();
                  const std::string reason = ReasonOf(error);
                  SetOutcome(reply, translatesReason ? player.Translate(reason) : reason);
              }
              player.Send(reply);
              player.unsent.insert(player.unsent.end(), player.unsentAfterReply.begin(),
                                   player.unsentAfterReply.end());
              player.unsentAfterReply.clear();
          }) {}

    /// Any exception but a Refusal is a fault of the server, such as a full disk.
    static std::string ReasonOf(const std::runtime_error& error) {
        if (dynamic_cast<const Refusal*>(&error)) return error.what();
        engine::Console::Error("{0}", error.what());
        return "ErrServerTrouble";
    }
    template <class Reply>
    static bool HasReason(const Reply& reply) {
        if constexpr (requires { reply.ok; }) return true;
        if constexpr (requires { reply.RetCode; }) return true;
        if constexpr (requires { reply.reason; }) return true;
        return false;
    }
    template <class Reply>
    static void SetOutcome(Reply& reply, std::string reason) {
        constexpr int32_t kPunishTime = 3600;  // seconds; only shown with "ErrLoginPunish"
        if constexpr (requires { reply.PunishTime; }) reply.PunishTime = kPunishTime;
        if constexpr (requires { reply.ok; }) reply.ok = reason.empty();
        if constexpr (requires { reply.RetCode; }) reply.RetCode = reason.empty() ? 0 : 1;
        if constexpr (requires { reply.reason; }) reply.reason = std::move(reason);
    }

    const proto::MessageInfo* m_Request;
    bool m_CanRefuse = false, m_TranslatesReason = false;
    std::function<void(Player&, std::string_view, const std::string&, bool)> m_Respond;
};

/// For features that this game does not have.
template <class Request, class Reply>
void RefuseAlways(Player&, const Request&, Reply&) {
    throw Refusal("ErrNotOpen");
}

}  // namespace standin
