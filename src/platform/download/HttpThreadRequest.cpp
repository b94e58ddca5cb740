/*
 * Fetches one inclusive byte range into a part file on a worker thread while the owner polls
 * Update() to catch stalls. SetParam() comes before Start(), because the worker reads the path,
 * address and range. The worker reports progress through the atomic counters, and CombineFile()
 * finally moves the part into the target.
 */
#include "platform/download/HttpThreadRequest.h"

#include <fstream>

#include "engine_core/Clock.h"
#include "engine_core/Files.h"
#include "foundation/LogUtils.h"
#include "platform/download/DownloadFileItem.h"
#include "platform/download/LargeFile.h"

namespace {

constexpr double m_RetryTimesArr[] = {3, 5, 8, 14};  // seconds
constexpr int m_MaxRetryReqCnt = 4;
constexpr double kTimeoutWhileOthersReceive = 3, kTimeoutWhileReceiving = 5;

}  // namespace

void HttpThreadRequest::SetParam(const DownloadFileItem& item, int64_t start, int64_t end,
                                 std::atomic<int64_t>& received) {
    m_StrDownloadUrl = item.m_DownUrl;
    m_SaveFilePath = item.m_LocalFile + "_hdl" + std::to_string(m_ThreadIndex);
    m_StartDownloadPosition = start;
    m_EndDownloadPosition = end;
    m_IsWholeFile = start == 0 && end == item.m_RemoteFileSize - 1;
    m_AllReceived = &received;
}

void HttpThreadRequest::DeleteOldFile() const {
    engine::Files::Delete(m_SaveFilePath);
}

void HttpThreadRequest::Start(bool resume) {
    m_bWaitRetry = false;
    // Joins the old worker before the counters and the part file are used again.
    m_Thread.Stop();
    if (!resume) m_DownloadSize = m_RecieveSize = 0;
    m_LastRecieveTime = engine::Clock::RealTime();
    m_Thread.Start([this](engine::WebTransfer& transfer) { Transfer(transfer); });
}

void HttpThreadRequest::Transfer(engine::WebTransfer& transfer) {
    int64_t existingSize = LargeFile::Size(m_SaveFilePath);
    if (existingSize > FileSize()) {  // not from this range
        DeleteOldFile();
        existingSize = 0;
    }
    m_DownloadSize = existingSize;
    // A full part needs no request: its range would start behind its end.
    if (existingSize == FileSize()) return;

    std::ofstream part;
    const auto begin = [&](bool isWhole) {
        // A reply with the whole file starts at byte 0, so for any other range its bytes would
        // land at the wrong place.
        if (isWhole && !m_IsWholeFile) return false;
        if (isWhole) m_DownloadSize = 0;
        part.open(m_SaveFilePath, std::ios::binary | (isWhole ? std::ios::trunc : std::ios::app));
        return part.is_open();
    };
    const auto receive = [&](std::string_view bytes) {
        const auto count = static_cast<int64_t>(bytes.size());
        if (m_DownloadSize + count > FileSize()) return false;
        // Flush before counting: buffered data might not fit on the disk later.
        if (!part.write(bytes.data(), count).flush()) return false;
        m_CurReqTimes = 0;
        m_RecieveSize += count;
        m_DownloadSize += count;
        *m_AllReceived += count;
        return true;
    };
    // For range 1000 to 1999 with 400 bytes on disk, this asks for 1400 to 1999.
    transfer.Run({.address = m_StrDownloadUrl,
                  .range = {{m_StartDownloadPosition + existingSize, m_EndDownloadPosition}},
                  .begin = begin,
                  .receive = receive});
}

// Judges the interval since m_LastRecieveTime. A silent transfer is told to stop, and a later call
// restarts it once its thread has ended; with two retries since the last data, the wait before
// that is 8 seconds.
void HttpThreadRequest::Update(bool anyRangeReceiving) {
    if (m_bDownloadFailed || IsComplete()) return;
    const bool hasReceived = m_RecieveSize > 0;
    double timeout = 0;
    if (m_CurReqTimes < m_MaxRetryReqCnt) {
        timeout = m_RetryTimesArr[m_CurReqTimes];
    } else if (anyRangeReceiving) {
        m_CurReqTimes = 0;
        timeout = kTimeoutWhileOthersReceive;
    } else if (!hasReceived) {
        m_bDownloadFailed = true;
        m_Thread.RequestStop();
        return;
    } else {
        timeout = kTimeoutWhileReceiving;
    }
    const double now = engine::Clock::RealTime();
    // m_bWaitRetry skips the timeout, so the retry follows as soon as the thread is found stopped.
    if (now - m_LastRecieveTime < timeout && !m_bWaitRetry) return;
    m_LastRecieveTime = now;
    if (!hasReceived) {
        if (!m_Thread.IsRunning()) {
            RetryReq();
        } else if (!m_bWaitRetry) {
            m_Thread.RequestStop();
            m_bWaitRetry = true;
        }
    }
    m_RecieveSize = 0;
}

void HttpThreadRequest::RetryReq() {
    ++m_CurReqTimes;
    Start(true);
    LogUtils::Log("InitHttpRequestm_DownUrl:{0} RetryReqTimes = {1} ", m_StrDownloadUrl,
                  m_CurReqTimes.load());
}

bool HttpThreadRequest::CombineFile(const std::string& target) const {
    // Without a part there is nothing to append, so a repeated call after success adds no data
    // twice.
    if (!engine::Files::Exists(m_SaveFilePath)) return true;
    if (!LargeFile::Append(m_SaveFilePath, target)) return false;
    DeleteOldFile();
    return true;
}

void HttpThreadRequest::Reset() {
    m_bDownloadFailed = false;
    m_CurReqTimes = 0;
}
