#pragma once

#include <functional>
#include <optional>
#include <string>

#include "net/NetMgr.h"
#include "net_messages/Codec.h"
#include "ui_framework/dialogs/UICommonTips.h"

/// Requests that cost or bring something. Each is sent once, however often the player taps, and
/// once more when the link has broken before the server heard of it. Each answer says whether it
/// was granted:
///
///     void ShopDataMgr::OnS2cBuyShopItemRsp(const proto::S2cBuyShopItemRsp& rsp) {
///         if (!Requests::IsGranted<proto::C2sBuyShopItemReq>(rsp)) return;
class Requests {
  public:
    /// False while the same one is still being answered.
    template <class Request>
    static bool Send(const Request& request) {
        // Not a third time: a server may hang up on it, and the player would wait for ever.
        return Send(request, [request] { Send(request, {}); });
    }
    /// The same for what its sender keeps, and sends again himself when the link has broken. The
    /// player isn't made to wait.
    template <class Request>
    static void SendKept(const Request& request) {
        if (Begin(request, {})) NetMgr::TellLogic(request);
    }
    /// Whether any of this kind is being answered.
    template <class Request>
    static bool IsUnderWay() {
        return FindTime(Request::Info.id).has_value();
    }
    /// The same for what makes no sense side by side. The player reads why his tap does nothing.
    template <class Request>
    static bool MustWait() {
        return MustWait(FindTime(Request::Info.id));
    }
    /// Otherwise the player reads why not.
    template <class Request, class Reply>
    static bool IsGranted(const Reply& reply) {
        End(Request::Info.id);
        if (!reply.ok) UICommonTips::ShowServerErrror(reply.reason);
        return reply.ok;
    }
    /// The same where the server says so in its own words.
    template <class Request, class Reply>
    static bool IsGrantedInWords(const Reply& reply) {
        End(Request::Info.id);
        if (!reply.ok) UICommonTips::Show(reply.reason);
        return reply.ok;
    }
    /// For answers that say it in another way, or only come when it was.
    template <class Request>
    static void IsAnswered() {
        End(Request::Info.id);
    }

    /// Somebody has logged in. Earlier links are gone, and with them their answers; what has gone
    /// over the new one already, behind the login, is answered behind it.
    static void Interrupt();
    /// The same player is back, and all that he owns is known. A request that has changed nothing
    /// of it has never arrived, and is sent again.
    static void Resume();

  private:
    template <class Request>
    static bool Send(const Request& request, std::function<void()> again) {
        if (!Begin(request, std::move(again))) return false;
        NetMgr::PacketAndSendLogic(request);
        return true;
    }
    template <class Request>
    static bool Begin(const Request& request, std::function<void()> again) {
        std::string data;
        proto::Encode(request, data);
        return Begin(Request::Info.id, std::move(data), std::move(again));
    }
    static bool Begin(int id, std::string data, std::function<void()> again);
    /// When the first of them was sent, with any data unless it is given; none when all are
    /// answered.
    static std::optional<double> FindTime(int id, const std::string* data = nullptr);
    static bool MustWait(std::optional<double> timeSent);
    static void End(int id);
};
