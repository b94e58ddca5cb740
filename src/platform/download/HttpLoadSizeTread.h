#pragma once

#include "platform/download/DownloadFileItem.h"
#include "platform/download/TransferThread.h"

/// Requests the size of a file, and retries if the server does not answer.
class HttpLoadSizeTread {
  public:
    /// Starts a request. Further calls do nothing until Reset(), even once it has finished.
    void LoadSize(DownloadFileItem& item);
    /// Call once a frame while a request is running.
    void Update();
    void Reset();
    void Abort();

    bool Finished() const { return m_Finish; }
    /// GETINGHEAD until the request has finished.
    DownLoadErrorCode ErrorCode() const { return m_DownLoadErrorCode; }

  private:
    void End(DownLoadErrorCode code);

    DownloadFileItem* m_DownItem = nullptr;
    bool m_bLoading = false, m_Finish = false;
    DownLoadErrorCode m_DownLoadErrorCode = DownLoadErrorCode::SUCC;
    double m_StartTime = 0;
    int m_RetryCnt = 0;
    struct Answer {
        bool succeeded = false;
        int64_t length = 0, lastModified = 0;
    } m_Answer;  // belongs to the thread while it runs
    TransferThread m_LoadSizeThread;
};
