#pragma once

#include "platform/download/DownloadFileItem.h"
#include "platform/download/TransferThread.h"

/// Asks a server for the size of a file, and again when it keeps silent.
class HttpLoadSizeTread {
  public:
    /// Does nothing while it asks already.
    void LoadSize(DownloadFileItem& item);
    /// Once a frame while it asks.
    void Update();
    void Reset();
    void Abort();

    bool Finished() const { return m_Finish; }
    /// GETINGHEAD until it has finished.
    DownLoadErrorCode ErrorCode() const { return m_DownLoadErrorCode; }

  private:
    void End(DownLoadErrorCode code);

    DownloadFileItem* m_DownItem = nullptr;
    bool m_bLoading = false, m_Finish = false;
    DownLoadErrorCode m_DownLoadErrorCode = DownLoadErrorCode::SUCC;
    double m_StartTime = 0;
    int m_RetryCnt = 0;
    struct Answer {
        bool isThere = false;
        int64_t length = 0, lastModified = 0;
    } m_Answer;  // the thread's while it runs
    TransferThread m_LoadSizeThread;
};
