#pragma once

#include <functional>
#include <optional>
#include <string>

#include "net/NetMgr.h"
#include "net_messages/Codec.h"
#include "ui_framework/dialogs/UICommonTips.h"

/// Sends requests that cost or bring something. A repeated tap does not send the same request
/// twice. A request that was lost with the connection is sent once more after the reconnect. Each
/// answer says whether the request was granted:
///
///     void ShopDataMgr::OnS2cBuyShopItemRsp(const proto::S2cBuyShopItemRsp& rsp) {
///         if (!Requests::CheckReply<proto::C2sBuyShopItemReq>(rsp)) return;
class Requests {
  public:
    /// False while an identical request is still pending.
    template <class Request>
    static bool Send(const Request& request) {
        // Retry only once: if the server drops the connection because of this request, the client
        // would reconnect forever.
        return Send(request, [request] { Send(request, {}); });
    }
    /// For requests that the caller stores and resends after a reconnect. Shows no waiting sign.
    template <class Request>
    static void SendInBackground(const Request& request) {
        if (Begin(request, {})) NetMgr::SendLogicInBackground(request);
    }
    /// True while any request of this type is pending.
    template <class Request>
    static bool IsPending() {
        return FindTime(Request::Info.id).has_value();
    }
    static bool IsAnyPending();
    /// Like IsPending(), for requests that must not overlap. If the answer takes more than a
    /// second, tells the player that the connection is slow.
    template <class Request>
    static bool MustWait() {
        return MustWait(FindTime(Request::Info.id));
    }
    /// Ends the request. If it was refused, shows the player the reason and returns false.
    template <class Request, class Reply>
    static bool CheckReply(const Reply& reply) {
        End(Request::Info.id);
        if (!reply.ok) UICommonTips::ShowServerErrror(reply.reason);
        return reply.ok;
    }
    /// Like CheckReply(), for answers whose `reason` is a text for the player, not a key.
    template <class Request, class Reply>
    static bool CheckReplyWithReasonText(const Reply& reply) {
        End(Request::Info.id);
        if (!reply.ok) UICommonTips::Show(reply.reason);
        return reply.ok;
    }
    /// Ends a request, for answers that the caller evaluates or that are sent only on success.
    /// False if none was pending: the server may have repeated its answer.
    template <class Request>
    static bool MarkAnswered() {
        return End(Request::Info.id);
    }

    /// Called at every login. Sets aside the requests sent over earlier connections, which will not
    /// be answered. Requests already sent over the new connection stay pending.
    static void Interrupt();
    /// Called when the same player has reconnected and their data is complete. If nothing that the
    /// player owns has changed since a request, it never reached the server and is sent again.
    static void Resume();

  private:
    template <class Request>
    static bool Send(const Request& request, std::function<void()> resend) {
        if (!Begin(request, std::move(resend))) return false;
        NetMgr::PacketAndSendLogic(request);
        return true;
    }
    template <class Request>
    static bool Begin(const Request& request, std::function<void()> resend) {
        std::string data;
        proto::Encode(request, data);
        return Begin(Request::Info.id, std::move(data), std::move(resend));
    }
    static bool Begin(int id, std::string data, std::function<void()> resend);
    /// When the oldest pending request of this type, and with this data if given, was sent. None
    /// when there is none.
    static std::optional<double> FindTime(int id, const std::string* data = nullptr);
    static bool MustWait(std::optional<double> timeSent);
    static bool End(int id);
};
