#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "standin-server/Player.h"

namespace standin {

/// What the server does about one kind of request, given as a function that fills the reply:
///
///     [](Player& player, const C2sRenameReq& request, S2cRenameRsp& reply) {
///         if (player.server.accounts.IsTaken(request.Name)) throw Refusal("ErrNameConflict");
///         player.data.name = reply.Name = request.Name;
///     }
///
/// A refusal undoes what has been done so far. Whether it was one stands in the reply without
/// further ado. A function without a reply is for requests that get none.
class Answer {
  public:
    template <class Handle>
    Answer(Handle handle) : Answer(std::function(std::move(handle))) {}

    const proto::MessageInfo& Request() const { return *m_Request; }
    /// With a reason to refuse it nothing is done.
    void Give(Player& player, std::string_view request, const std::string& refusal) const {
        m_Give(player, request, refusal);
    }

  private:
    template <class Request>
    explicit Answer(std::function<void(Player&, const Request&)> handle)
        : m_Request(&Request::Info),
          m_Give([=](Player& player, std::string_view bytes, const std::string&) {
              Request request;
              if (proto::Decode(bytes, request)) handle(player, request);
          }) {}

    template <class Request, class Reply>
    explicit Answer(std::function<void(Player&, const Request&, Reply&)> handle)
        : m_Request(&Request::Info),
          m_Give([=](Player& player, std::string_view bytes, const std::string& refusal) {
              Request request;
              if (!proto::Decode(bytes, request)) return;
              Reply reply;
              const proto::PlayerData before = player.data;
              try {
                  if (kCanRefuse<Reply> && !refusal.empty()) throw Refusal(refusal);
                  handle(player, request, reply);
                  SetOutcome(reply, {});
              } catch (const Refusal& refusal) {
                  player.data = before;
                  player.untold.clear();
                  SetOutcome(reply, refusal.what());
              }
              player.Tell(reply);
          }) {}

    template <class Reply>
    static constexpr bool kCanRefuse = requires(Reply reply) {
        reply.ok;
    }
    || requires(Reply reply) { reply.RetCode; };

    template <class Reply>
    static void SetOutcome(Reply& reply, std::string reason) {
        constexpr int32_t kPunishTime = 3600;  // seconds; only "ErrLoginPunish" tells it
        if constexpr (requires { reply.PunishTime; }) reply.PunishTime = kPunishTime;
        if constexpr (requires { reply.ok; }) reply.ok = reason.empty();
        if constexpr (requires { reply.RetCode; }) reply.RetCode = reason.empty() ? 0 : 1;
        if constexpr (requires { reply.reason; }) reply.reason = std::move(reason);
    }

    const proto::MessageInfo* m_Request;
    std::function<void(Player&, std::string_view, const std::string&)> m_Give;
};

}  // namespace standin
