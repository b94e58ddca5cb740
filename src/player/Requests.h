#pragma once

#include <string>
#include <string_view>

#include "net/NetMgr.h"
#include "net/messages/Codec.h"
#include "ui/framework/UICommonTips.h"

/// Requests that cost something. Each is sent once, however often the player taps, and each answer
/// says whether it was granted:
///
///     void SkillUpgradeDataMgr::OnS2cSkillUpResp(const proto::S2cSkillUpResp& rsp) {
///         if (!Requests::IsGranted<proto::C2sZelvoSkillUpReq>(rsp)) return;
class Requests {
  public:
    /// False while the same one is still being answered.
    template <class Request>
    static bool Send(const Request& request) {
        std::string data;
        proto::Encode(request, data);
        if (!Begin(Request::Info.id, std::move(data))) return false;
        NetMgr::PacketAndSendLogic(request);
        return true;
    }
    /// Otherwise the player reads why not.
    template <class Request, class Reply>
    static bool IsGranted(const Reply& reply) {
        End(Request::Info.id);
        if (!reply.ok) UICommonTips::ShowServerErrror(reply.reason);
        return reply.ok;
    }
    /// For answers that only come when it was.
    template <class Request>
    static void IsAnswered() {
        End(Request::Info.id);
    }
    /// Nothing is answered over another link.
    static void Forget();

  private:
    static bool Begin(int id, std::string data);
    static void End(int id);
};
