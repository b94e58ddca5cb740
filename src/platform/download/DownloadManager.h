#pragma once

// Ready for use: nothing in the game needs it yet.

#include <deque>
#include <memory>
#include <string>

#include "engine/objects/Routine.h"
#include "platform/download/DownloadFileItem.h"
#include "platform/download/HttpDownloader.h"

class DownloadFile;

/// Downloads a queue of files one after the other. The user of this class runs UpdateDownLoad() in
/// the frame loop and is notified about each file by its callback. For files of type
/// HTTPREQUREST, the callback also runs with SUCC when the download starts, in the phase DOWNING.
class DownloadManager {
  public:
    using Queue = std::deque<std::shared_ptr<DownloadFileItem>>;

    DownloadManager();
    ~DownloadManager();

    void OnInit();
    /// Also shuts down HttpDownload.
    void OnUnInit();
    /// Afterwards only items of type WWW are downloaded.
    void OnDownFinishAll();

    const Queue& GetDownloadFileItemList() const { return m_DownloadFileItemList; }
    void StartDownLoad(const std::string& url, const std::string& localFile, bool bCheckMd5,
                       const std::string& fileMd5, const std::string& fileName,
                       VersionDownType downType, DownloadFileItem::OnDownFinished callBack);

    /// Processes the queue; never returns.
    engine::Routine UpdateDownLoad();
    /// Advances a download of type HTTPREQUREST by one step, for callers with their own loop.
    void UpdateThradDownLoad();

    engine::Routine DownItemByWWW(std::shared_ptr<DownloadFileItem> item);
    void DownItemByHttp(DownloadFileItem& item);
    /// Marks the first item as finished, when HttpDownload has downloaded the file instead.
    void DownloadEnd(DownloadFile& downloadFile);

    DownLoadErrorCode InitHttpThreadRequest(DownloadFileItem& item);
    /// Downloads the rest of a file in a single transfer. InitHttpRequest() waits for the server;
    /// then call DownContent() once a frame until `finished` is true or it returns an error.
    DownLoadErrorCode InitHttpRequest(DownloadFileItem& item);
    DownLoadErrorCode DownContent(DownloadFileItem& item, bool& finished);

    float GetDownloadedSpeed() const { return m_DownloadedSpeed; }  // bytes per second

  private:
    void RemoveFinished();
    void UpdateItem(DownloadFileItem& item);
    DownLoadErrorCode EndContent(DownloadFileItem& item, bool& finished);

    Queue m_DownloadFileItemList;
    std::unique_ptr<HttpDownloader> m_HttpDownloader;
    float m_DownloadedSpeed = 0;
};
