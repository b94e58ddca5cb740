#pragma once

// Ready for use: nothing in the game needs it yet.

#include <array>
#include <atomic>

#include "platform/download/DownloadFileItem.h"
#include "platform/download/HttpLoadSizeTread.h"
#include "platform/download/HttpThreadRequest.h"

/// Downloads one file at a time, large ones in four parallel ranges. Partial data is kept when the
/// client closes, and the next download of the same file continues from there.
class HttpDownloader {
  public:
    static constexpr int m_MaxTreadCnt = 4;

    void OnInit();
    void UnOnInit();

    /// Call once a frame until it returns anything but GETINGHEAD. SUCC means that the download has
    /// started. `item` must exist from the first call until the download has finished.
    DownLoadErrorCode StartDownload(DownloadFileItem& item);
    /// Call once a frame while a download runs.
    void Update();

    bool IsFinished() const { return m_bFinished; }
    /// SUCC unless something has failed.
    DownLoadErrorCode ErrorCode() const { return m_ErrorCode; }
    float DownloadSpeed() const { return m_DownloadSpeed; }  // bytes per second

    /// Checks the file that already exists. FILE_HASEXIST: it is the wanted file. MD5_NOTMATCH: it
    /// is useless and cannot be continued.
    static DownLoadErrorCode CheckLocalFile(const DownloadFileItem& item);

  private:
    /// Returns true when existing partial files belong to the wanted file. Otherwise marks the next
    /// ones.
    static bool UpdatePartsMarker(const DownloadFileItem& item);
    void StartRanges(bool reuseParts);
    void MeasureSpeed();
    void MergeFile();
    void Finish(DownLoadErrorCode code);

    std::atomic<int64_t> m_DownloadSize = 0;  // since the last speed measurement
    std::array<HttpThreadRequest, m_MaxTreadCnt> m_HttpThreadRequests;
    HttpLoadSizeTread m_HttpLoadSizeTread;
    DownloadFileItem* m_DownItem = nullptr;
    int m_DownloadThreadNum = 0;
    double m_StartDowloadTime = 0;
    float m_DownloadSpeed = 0;
    bool m_bFinished = false;
    DownLoadErrorCode m_ErrorCode = DownLoadErrorCode::SUCC;
};
