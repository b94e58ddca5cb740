#pragma once

#include <vector>

#include "net_messages/Social.h"
#include "player/IPlayerData.h"

/// The player's letters. They come page by page when they are asked for.
class MailDataMgr : public IPlayerData {
  public:
    void OnCreate() override;
    void OnClean() override {
        m_MailDataList.clear();
        m_LastMailID = 0;
    }

    /// Asks for those that are newer than the ones that are here.
    void OnViewMailReq();
    // A second tap while one is being answered does nothing.
    void OnReadMailReq(int mail_id);
    void OnFetchMailReq(int mail_id);  // takes what comes with it
    void OnOneKeyFetchMailReq(std::vector<int> mailIds);
    void OnDelMailReq(int mail_id);

    const std::vector<proto::MailData>& GetMailDataList() const { return m_MailDataList; }
    /// One is unread, or has something that was not taken.
    bool IsVisiableRedpoint() const;

  private:
    void OnS2cViewMailRsp(const proto::S2cViewMailRsp& rsp);
    void OnS2cReadMailRsp(const proto::S2cReadMailRsp& rsp);
    void OnS2cFetchMailRsp(const proto::S2cFetchMailRsp& rsp);
    void OnS2cOneKeyFetchMailRsp(const proto::S2cOneKeyFetchMailRsp& rsp);
    void OnS2cDelMailRsp(const proto::S2cDelMailRsp& rsp);
    void OnS2cNewMailNotify(const proto::S2cNewMailNotify&) { OnViewMailReq(); }
    proto::MailData* Find(int mail_id);
    void ForgetWhatRanOut();

    std::vector<proto::MailData> m_MailDataList;
    int m_LastMailID = 0;  // also when that one has run out
};
