#pragma once

#include <atomic>
#include <cstdint>
#include <string>

#include "platform/download/TransferThread.h"

struct DownloadFileItem;

/// Downloads one range of a file into its own temporary file. The next attempt continues from
/// there, even after a restart of the client.
class HttpThreadRequest {
  public:
    void OnInit(int threadIndex) { m_ThreadIndex = threadIndex; }
    /// `start` and `end` are inclusive. `received` counts the new bytes of all ranges.
    void SetParam(const DownloadFileItem& item, int64_t start, int64_t end,
                  std::atomic<int64_t>& received);
    void DeleteOldFile() const;
    void Start(bool resume);
    /// Restarts a stalled transfer, with increasing delays. Does not give up while any other range
    /// still receives data.
    void Update(bool anyRangeReceiving);
    /// Appends the data to `target` and deletes the temporary file.
    bool CombineFile(const std::string& target) const;
    void Reset();
    void Exit() { m_Thread.Stop(); }

    const std::string& SaveFilePath() const { return m_SaveFilePath; }
    int64_t FileSize() const { return m_EndDownloadPosition - m_StartDownloadPosition + 1; }
    int64_t DownloadSize() const { return m_DownloadSize; }
    /// True when data arrived in the last interval. Stays true once the range is complete, so that
    /// the other ranges do not give up.
    bool IsReceiving() const { return m_RecieveSize > 0; }
    bool bDownloadFailed() const { return m_bDownloadFailed; }
    bool IsComplete() const { return !m_Thread.IsRunning() && m_DownloadSize == FileSize(); }

  private:
    void RetryReq();
    void Transfer(engine::WebTransfer& transfer);

    int m_ThreadIndex = 0;
    std::string m_SaveFilePath, m_StrDownloadUrl;
    int64_t m_StartDownloadPosition = 0, m_EndDownloadPosition = -1;
    bool m_IsWholeFile = false;
    std::atomic<int64_t>* m_AllReceived = nullptr;

    std::atomic<int> m_CurReqTimes = 0;      // attempts since data last arrived
    std::atomic<int64_t> m_RecieveSize = 0;  // bytes since m_LastRecieveTime
    std::atomic<int64_t> m_DownloadSize = 0;
    double m_LastRecieveTime = 0;
    bool m_bDownloadFailed = false;
    bool m_bWaitRetry = false;  // until the thread has stopped
    TransferThread m_Thread;
};
