#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "engine_core/Callback.h"

enum class DownLoadErrorCode : int32_t {
    SUCC = 0,
    FILE_HASEXIST = 1,
    GETINGHEAD = 2,  // the server has not reported the file size yet
    GETHEAD_ERROR = 3,
    DOWNCONTENT_ERROR = 4,
    MD5_NOTMATCH = 5,
};

enum class VersionDownType : int32_t { WWW = 0, HTTPREQUREST = 1 };

enum class DownLoadPhase : int32_t { REQUSET = 0, DOWNING = 1, FINISHED = 2 };

class HttpStream;

/// A file to download and its progress.
struct DownloadFileItem {
    using OnDownFinished = engine::Callback<void(DownloadFileItem&, DownLoadErrorCode)>;

    VersionDownType downType = VersionDownType::WWW;
    std::string m_DownUrl, m_LocalFile;
    bool m_bCheckMd5 = true;
    std::string m_FileMD5;
    std::string m_FileName;  // for display to the player
    OnDownFinished callBack;
    DownLoadPhase m_DownLoadPhase = DownLoadPhase::REQUSET;
    int64_t m_RemoteLastModified = 0, m_LocalLastModified = 0;  // seconds since 1970
    int64_t m_RemoteFileSize = 0, m_HasDownSize = 0;
    std::string m_errorMsg;
    std::shared_ptr<HttpStream> inStream;  // while DownloadManager::DownContent() reads from it

    void OnReset() {
        callBack = {};
        m_DownLoadPhase = DownLoadPhase::REQUSET;
        m_bCheckMd5 = true;
        m_RemoteFileSize = m_HasDownSize = 0;
        m_errorMsg.clear();
    }
    /// Calls the callback, which may release the item.
    void Notify(DownLoadErrorCode code) {
        const OnDownFinished callback = callBack;
        callback(*this, code);
    }
};
