#pragma once

#include <vector>

#include "net_messages/Social.h"
#include "player/IPlayerData.h"

/// The player's mail, fetched page by page on request.
class MailDataMgr : public IPlayerData {
  public:
    void OnCreate() override;
    void OnClean() override {
        m_MailDataList.clear();
        m_LastMailID = 0;
    }

    /// Requests the letters that are newer than those already here.
    void OnViewMailReq();
    // A repeated tap does nothing while the same request is pending.
    void OnReadMailReq(int mail_id);
    void OnFetchMailReq(int mail_id);  // claims the attachments
    void OnOneKeyFetchMailReq(std::vector<int> mailIds);
    void OnDelMailReq(int mail_id);

    const std::vector<proto::MailData>& GetMailDataList() const { return m_MailDataList; }
    /// True when a letter has unclaimed attachments, or has none and is unread.
    bool IsVisiableRedpoint() const;

  private:
    void OnS2cViewMailRsp(const proto::S2cViewMailRsp& rsp);
    void OnS2cReadMailRsp(const proto::S2cReadMailRsp& rsp);
    void OnS2cFetchMailRsp(const proto::S2cFetchMailRsp& rsp);
    void OnS2cOneKeyFetchMailRsp(const proto::S2cOneKeyFetchMailRsp& rsp);
    void OnS2cDelMailRsp(const proto::S2cDelMailRsp& rsp);
    void OnS2cNewMailNotify(const proto::S2cNewMailNotify&) { OnViewMailReq(); }
    proto::MailData* Find(int mail_id);
    void RemoveExpiredMails();

    std::vector<proto::MailData> m_MailDataList;
    int m_LastMailID = 0;  // the newest letter received, even if it has expired
};
