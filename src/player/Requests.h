#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "net/NetMgr.h"
#include "net/messages/Codec.h"
#include "ui/framework/UICommonTips.h"

/// Requests that cost or bring something. Each is sent once, however often the player taps, and
/// once more when the link has broken before the server heard of it. Each answer says whether it
/// was granted:
///
///     void SkillUpgradeDataMgr::OnS2cSkillUpResp(const proto::S2cSkillUpResp& rsp) {
///         if (!Requests::IsGranted<proto::C2sZelvoSkillUpReq>(rsp)) return;
class Requests {
  public:
    /// False while the same one is still being answered.
    template <class Request>
    static bool Send(const Request& request) {
        return Send(request, [request] { Send(request); });
    }
    /// The same for whoever remembers it himself when the link breaks, to send it again.
    template <class Request>
    static bool SendKept(const Request& request) {
        return Send(request, {});
    }
    /// Whether any of this kind is being answered: some make no sense side by side.
    template <class Request>
    static bool IsUnderWay() {
        return IsUnderWay(Request::Info.id);
    }
    /// Otherwise the player reads why not.
    template <class Request, class Reply>
    static bool IsGranted(const Reply& reply) {
        End(Request::Info.id);
        if (!reply.ok) UICommonTips::ShowServerErrror(reply.reason);
        return reply.ok;
    }
    /// For answers that say it in another way, or only come when it was.
    template <class Request>
    static void IsAnswered() {
        End(Request::Info.id);
    }

    /// The link is gone, and with it all answers.
    static void Interrupt();
    /// The same player is back, and all that he owns is known. Whatever left it as it was before
    /// the server has not heard of, and is asked again.
    static void Resume();

  private:
    template <class Request>
    static bool Send(const Request& request, std::function<void()> again) {
        std::string data;
        proto::Encode(request, data);
        if (!Begin(Request::Info.id, std::move(data), std::move(again))) return false;
        NetMgr::PacketAndSendLogic(request);
        return true;
    }
    static bool Begin(int id, std::string data, std::function<void()> again);
    static bool IsUnderWay(int id);
    static void End(int id);
};
