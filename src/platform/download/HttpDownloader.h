#pragma once

// Ready for use: nothing in the game needs it yet.

#include <array>
#include <atomic>

#include "platform/download/DownloadFileItem.h"
#include "platform/download/HttpLoadSizeTread.h"
#include "platform/download/HttpThreadRequest.h"

/// Fetches one file after the other, large ones in four ranges at a time. What has come stays when
/// the client is closed, and the next download of the same file goes on from there.
class HttpDownloader {
  public:
    static constexpr int m_MaxTreadCnt = 4;

    void OnInit();
    void UnOnInit();

    /// Once a frame, until it returns something else than GETINGHEAD. After SUCC the download runs,
    /// and the item must stay until it has finished.
    DownLoadErrorCode StartDownload(DownloadFileItem& item);
    /// Once a frame while it runs.
    void Update();

    bool IsFinished() const { return m_bFinished; }
    /// SUCC as long as nothing has failed.
    DownLoadErrorCode ErrorCode() const { return m_ErrorCode; }
    float DownloadSpeed() const { return m_DownloadSpeed; }  // bytes per second

    /// What lies there already: FILE_HASEXIST for the wanted file, MD5_NOTMATCH for one that more
    /// bytes cannot make it.
    static DownLoadErrorCode CheckLocalFile(const DownloadFileItem& item);

  private:
    /// Whether parts of the wanted file may lie there, and from now on they may.
    static bool KeepsParts(const DownloadFileItem& item);
    void StartRanges(bool keepsParts);
    void MeasureSpeed();
    void MergeFile();
    void Finish(DownLoadErrorCode code);

    std::atomic<int64_t> m_DownloadSize = 0;  // since the last measure of speed
    std::array<HttpThreadRequest, m_MaxTreadCnt> m_HttpThreadRequests;
    HttpLoadSizeTread m_HttpLoadSizeTread;
    DownloadFileItem* m_DownItem = nullptr;
    int m_DownloadThreadNum = 0;
    double m_StartDowloadTime = 0;
    float m_DownloadSpeed = 0;
    bool m_bFinished = false;
    DownLoadErrorCode m_ErrorCode = DownLoadErrorCode::SUCC;
};
