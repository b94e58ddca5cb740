/*
 * Keeps the player's letters in step with the server. Requests leave the list's contents alone
 * except for dropping expired letters; the reply handlers then add, update or erase entries and
 * post a UI message. Paging runs on m_LastMailID: each request names the highest id received so
 * far, and a full page that raises it triggers the next request.
 */
#include "player/MailDataMgr.h"

#include <algorithm>

#include "net/NetRecvLogicMsgHandler.h"
#include "player/Requests.h"
#include "session/UIMainContext.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/messages/Letters.h"

namespace {

// Also marks the end of paging: a reply of 100 letters asks for more, one of 40 does not.
constexpr int kPageSize = 100;

}  // namespace

void MailDataMgr::OnCreate() {
    NetRecvLogicMsgHandler& server = *NetMgr::Instance()->GetNetRecvLogicMsgHandler();
    server.AddListener<&MailDataMgr::OnS2cViewMailRsp>(this);
    server.AddListener<&MailDataMgr::OnS2cReadMailRsp>(this);
    server.AddListener<&MailDataMgr::OnS2cFetchMailRsp>(this);
    server.AddListener<&MailDataMgr::OnS2cOneKeyFetchMailRsp>(this);
    server.AddListener<&MailDataMgr::OnS2cDelMailRsp>(this);
    server.AddListener<&MailDataMgr::OnS2cNewMailNotify>(this);
}

// The pointer leads into the vector, so it must not be kept across anything that adds, sorts or
// erases letters.
proto::MailData* MailDataMgr::Find(int mail_id) {
    const auto mail = std::ranges::find(m_MailDataList, mail_id, &proto::MailData::id);
    return mail == m_MailDataList.end() ? nullptr : &*mail;
}

bool MailDataMgr::IsVisiableRedpoint() const {
    return std::ranges::any_of(m_MailDataList, [](const proto::MailData& mail) {
        return mail.attachments.empty() ? !mail.read : mail.is_taken <= 0;
    });
}

// --- the list ---

/// The server deletes expired letters without notifying the client.
void MailDataMgr::RemoveExpiredMails() {
    const int now = UIMainContext::GetServerTime();
    // A letter with del_time 0 never expires; one whose time equals the current second is already
    // removed.
    std::erase_if(m_MailDataList,
                  [now](const auto& mail) { return mail.del_time > 0 && mail.del_time <= now; });
}

void MailDataMgr::OnViewMailReq() {
    RemoveExpiredMails();
    std::ranges::sort(m_MailDataList, {}, &proto::MailData::id);
    proto::C2sViewMailReq request;
    // Taken from the stored id, not from the last list entry: that letter may have been deleted or
    // expired, and older ones would be fetched again.
    request.last_mail_id = m_LastMailID;
    request.cnt = kPageSize;
    NetMgr::PacketAndSendLogic(request);
}

void MailDataMgr::OnS2cViewMailRsp(const proto::S2cViewMailRsp& rsp) {
    // With 250 as the last id, a full page of 251 to 350 raises it to 350 and requests more; the
    // same page again leaves 350 and stops.
    const int previousLastID = m_LastMailID;
    for (const proto::MailData& mail : rsp.mails) {
        if (!Find(mail.id)) m_MailDataList.push_back(mail);
        m_LastMailID = std::max(m_LastMailID, mail.id);
    }
    // For a page that arrived twice, the next page has been requested already.
    if (std::ssize(rsp.mails) == kPageSize && m_LastMailID > previousLastID) OnViewMailReq();
    UIManager::PostMessage(UIMsgIDDef::ON_VIEWMAIL_RSP);
}

// --- single letters ---

void MailDataMgr::OnReadMailReq(int mail_id) {
    proto::C2sReadMailReq request;
    request.mail_id = mail_id;
    Requests::Send(request);
}

void MailDataMgr::OnS2cReadMailRsp(const proto::S2cReadMailRsp& rsp) {
    if (!Requests::CheckReply<proto::C2sReadMailReq>(rsp)) return;
    if (proto::MailData* mail = Find(rsp.mail_id)) {
        mail->read = true;
        mail->del_time = rsp.del_time;
    }
    // Posted even if the letter has left the list meanwhile, unlike the reply to a claim.
    UIManager::PostMessage(UIMsgIDDef::ON_READMAIL_RSP, rsp.mail_id);
}

void MailDataMgr::OnFetchMailReq(int mail_id) {
    proto::C2sFetchMailReq request;
    request.mail_id = mail_id;
    Requests::Send(request);
}

void MailDataMgr::OnS2cFetchMailRsp(const proto::S2cFetchMailRsp& rsp) {
    if (!Requests::CheckReply<proto::C2sFetchMailReq>(rsp)) return;
    proto::MailData* mail = Find(rsp.mail_id);
    if (!mail) return;
    mail->is_taken = rsp.is_taken;
    mail->del_time = rsp.del_time;
    UIManager::PostMessage(UIMsgIDDef::ON_FETCHMAIL_RSP, rsp.mail_id);
}

void MailDataMgr::OnOneKeyFetchMailReq(std::vector<int> mailIds) {
    proto::C2sOneKeyFetchMailReq request;
    request.mail_list = std::move(mailIds);
    Requests::Send(request);
}

void MailDataMgr::OnS2cOneKeyFetchMailRsp(const proto::S2cOneKeyFetchMailRsp& rsp) {
    if (!Requests::CheckReply<proto::C2sOneKeyFetchMailReq>(rsp)) return;
    for (const proto::MailTakenList& taken : rsp.succ_list) {
        proto::MailData* mail = Find(taken.id);
        if (!mail) continue;
        mail->is_taken = taken.is_taken;
        mail->del_time = taken.del_time;
        // The read flag is not set here but when the reply to this request arrives.
        if (!mail->read) OnReadMailReq(mail->id);
    }
    // Runs after the loop because the deletion times just received may already be due.
    RemoveExpiredMails();
    UIManager::PostMessage(UIMsgIDDef::ON_ONEKEYFETCHMAIL_RSP);
}

void MailDataMgr::OnDelMailReq(int mail_id) {
    proto::C2sDelMailReq request;
    request.mail_id = mail_id;
    Requests::Send(request);
}

void MailDataMgr::OnS2cDelMailRsp(const proto::S2cDelMailRsp& rsp) {
    if (!Requests::CheckReply<proto::C2sDelMailReq>(rsp) || !Find(rsp.mail_id)) return;
    // m_LastMailID stays as it is, so the next request does not go back to the deleted letter.
    std::erase_if(m_MailDataList, [&](const auto& mail) { return mail.id == rsp.mail_id; });
    UIManager::PostMessage(UIMsgIDDef::ON_REMOVEMAIL_RSP, rsp.mail_id);
}
