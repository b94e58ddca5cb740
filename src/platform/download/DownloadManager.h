#pragma once

// Ready for use: nothing in the game needs it yet.

#include <deque>
#include <memory>
#include <string>

#include "engine/objects/Routine.h"
#include "platform/download/DownloadFileItem.h"
#include "platform/download/HttpDownloader.h"

class DownloadFile;

/// Fetches a queue of files, one after the other. Whoever wants them runs UpdateDownLoad() in the
/// frame loop, and hears of each file through its callback.
class DownloadManager {
  public:
    using Queue = std::deque<std::shared_ptr<DownloadFileItem>>;

    DownloadManager();
    ~DownloadManager();

    void OnInit();
    /// Ends the block downloader as well.
    void OnUnInit();
    /// From then on only items of type WWW are fetched.
    void OnDownFinishAll();

    const Queue& GetDownloadFileItemList() const { return m_DownloadFileItemList; }
    void StartDownLoad(const std::string& url, const std::string& localFile, bool bCheckMd5,
                       const std::string& fileMd5, const std::string& fileName,
                       VersionDownType downType, DownloadFileItem::OnDownFinished callBack);

    /// Never ends.
    engine::Routine UpdateDownLoad();
    /// One step of an item in ranges, for callers that have a loop of their own.
    void UpdateThradDownLoad();

    engine::Routine DownItemByWWW(std::shared_ptr<DownloadFileItem> item);
    void DownItemByHttp(DownloadFileItem& item);
    /// For files that the block downloader fetches in the queue's place.
    void DownloadEnd(DownloadFile& downloadFile);

    DownLoadErrorCode InitHttpThreadRequest(DownloadFileItem& item);
    /// Fetches the rest of a file in one piece: opened here, which waits for the server, and read
    /// by DownContent() once a frame until `finished` or an error.
    DownLoadErrorCode InitHttpRequest(DownloadFileItem& item);
    DownLoadErrorCode DownContent(DownloadFileItem& item, bool& finished);

    float GetDownloadedSpeed() const { return m_DownloadedSpeed; }  // bytes per second

  private:
    void RemoveFinished();
    void DownStep(DownloadFileItem& item);
    DownLoadErrorCode EndContent(DownloadFileItem& item, bool& finished);

    Queue m_DownloadFileItemList;
    std::unique_ptr<HttpDownloader> m_HttpDownloader;
    float m_DownloadedSpeed = 0;
};
