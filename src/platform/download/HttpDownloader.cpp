#include "platform/download/HttpDownloader.h"

#include <algorithm>
#include <span>
#include <string>

#include "engine_core/Clock.h"
#include "engine_core/Console.h"
#include "engine_core/Files.h"
#include "foundation/LogUtils.h"
#include "platform/download/LargeFile.h"
#include "platform/download/VersionDownUtils.h"

using engine::Files;
using enum DownLoadErrorCode;

namespace {

constexpr int64_t kMinSizeForRanges = 512001;

/// Records to which file the partial files next to it belong.
std::string MarkerFile(const DownloadFileItem& item) {
    return item.m_LocalFile + "Version";
}

/// The text preceded by its length, encoded with seven bits per byte.
std::string WithLength(const std::string& text) {
    std::string bytes;
    size_t length = text.size();
    for (; length > 127; length >>= 7) bytes += static_cast<char>((length & 127) | 128);
    return bytes + static_cast<char>(length) + text;
}

}  // namespace

void HttpDownloader::OnInit() {
    for (int i = 0; i < m_MaxTreadCnt; ++i) m_HttpThreadRequests[static_cast<size_t>(i)].OnInit(i);
}

void HttpDownloader::UnOnInit() {
    for (HttpThreadRequest& range : m_HttpThreadRequests) range.Exit();
    m_HttpLoadSizeTread.Abort();
    m_DownItem = nullptr;
}

DownLoadErrorCode HttpDownloader::StartDownload(DownloadFileItem& item) {
    m_DownItem = &item;
    m_bFinished = false;
    m_ErrorCode = SUCC;
    m_HttpLoadSizeTread.LoadSize(item);
    m_HttpLoadSizeTread.Update();
    if (!m_HttpLoadSizeTread.Finished()) return GETINGHEAD;
    m_HttpLoadSizeTread.Reset();
    if (m_HttpLoadSizeTread.ErrorCode() != SUCC) return m_HttpLoadSizeTread.ErrorCode();

    LogUtils::Log("InitHttpRequestm_RemoteFileSize:{0},m_DownUrl:{1}", item.m_RemoteFileSize,
                  item.m_DownUrl);
    if (CheckLocalFile(item) == FILE_HASEXIST) return FILE_HASEXIST;
    LargeFile::MakeFolderOf(item.m_LocalFile);
    const bool reuseParts = UpdatePartsMarker(item);
    StartRanges(reuseParts);
    return SUCC;
}

DownLoadErrorCode HttpDownloader::CheckLocalFile(const DownloadFileItem& item) {
    const std::string& file = item.m_LocalFile;
    const int64_t size = LargeFile::Size(file);
    bool isUseless = size > item.m_RemoteFileSize;
    if (isUseless) {
        LogUtils::Log("InitHttpRequestFileiserrortoobigdelete:{0}", file);
    } else if (size == item.m_RemoteFileSize && Files::Exists(file)) {
        if (!item.m_bCheckMd5 ||
            VersionDownUtils::IsSameMD5(VersionDownUtils::GetMD5(file), item.m_FileMD5)) {
            LogUtils::Log("InitHttpRequestFileSuccDownloaded[Old]:{0}", file);
            return FILE_HASEXIST;
        }
        LogUtils::Log("InitHttpRequestFilemd5notmatchdelete:{0}", file);
        isUseless = true;
    }
    LogUtils::Log("InitHttpRequeststartDownContentm_DownUrl:{0},localFileSize:{1}", item.m_DownUrl,
                  isUseless ? 0 : size);
    return isUseless ? MD5_NOTMATCH : SUCC;
}

bool HttpDownloader::UpdatePartsMarker(const DownloadFileItem& item) {
    const std::string marker = MarkerFile(item), expected = WithLength(item.m_FileMD5);
    if (Files::Read(marker) == expected) return true;
    Files::Delete(marker);
    if (item.m_bCheckMd5 && !item.m_FileMD5.empty()) Files::Write(marker, expected);
    return false;
}

void HttpDownloader::StartRanges(bool reuseParts) {
    const int64_t size = m_DownItem->m_RemoteFileSize;
    m_DownloadThreadNum = size < kMinSizeForRanges ? 1 : m_MaxTreadCnt;
    const int64_t length = size / m_DownloadThreadNum;
    for (int i = 0; i < m_DownloadThreadNum; ++i) {
        HttpThreadRequest& range = m_HttpThreadRequests[static_cast<size_t>(i)];
        const bool isLast = i == m_DownloadThreadNum - 1;
        range.Exit();
        range.Reset();
        range.SetParam(*m_DownItem, length * i, isLast ? size - 1 : length * (i + 1) - 1,
                       m_DownloadSize);
        if (!reuseParts) range.DeleteOldFile();
        range.Start(false);
    }
    m_StartDowloadTime = 0;
}

void HttpDownloader::Update() {
    if (!m_DownItem || m_ErrorCode != SUCC) return;
    MeasureSpeed();

    const std::span ranges(m_HttpThreadRequests.data(), static_cast<size_t>(m_DownloadThreadNum));
    const bool isReceiving = std::ranges::any_of(ranges, &HttpThreadRequest::IsReceiving);
    int complete = 0, failed = 0;
    int64_t size = 0;
    for (HttpThreadRequest& range : ranges) {
        range.Update(isReceiving);
        size += range.DownloadSize();
        complete += range.IsComplete();
        failed += range.bDownloadFailed();
    }
    m_DownItem->m_HasDownSize = size;
    if (complete == m_DownloadThreadNum)
        MergeFile();
    else if (complete + failed == m_DownloadThreadNum)
        Finish(DOWNCONTENT_ERROR);
}

void HttpDownloader::MeasureSpeed() {
    const double now = engine::Clock::RealTime(), seconds = now - m_StartDowloadTime;
    if (seconds <= 1) return;
    m_DownloadSpeed = static_cast<float>(static_cast<double>(m_DownloadSize.exchange(0)) / seconds);
    m_StartDowloadTime = now;
}

/// Replaces the old file only when the new one has been verified.
void HttpDownloader::MergeFile() {
    const DownloadFileItem& item = *m_DownItem;
    const std::string& merged = m_HttpThreadRequests[0].SaveFilePath();
    bool isWhole = Files::Exists(merged) || Files::Write(merged, "");  // an empty file has no parts
    for (int i = 1; i < m_DownloadThreadNum && isWhole; ++i)
        isWhole = m_HttpThreadRequests[static_cast<size_t>(i)].CombineFile(merged);
    if (isWhole && item.m_bCheckMd5 &&
        !VersionDownUtils::IsSameMD5(VersionDownUtils::GetMD5(merged), item.m_FileMD5)) {
        engine::Console::Info("DownContentFileErrorDownloadedMD5notmatch:{0}", item.m_LocalFile);
        Files::Delete(merged);
        return Finish(MD5_NOTMATCH);
    }
    if (!isWhole || !LargeFile::Rename(merged, item.m_LocalFile)) {  // such as on a full disk
        Files::Delete(merged);
        return Finish(DOWNCONTENT_ERROR);
    }
    engine::Console::Info("DownContentFileSuccDownloaded[New]:{0}", item.m_LocalFile);
    Finish(SUCC);
}

void HttpDownloader::Finish(DownLoadErrorCode code) {
    m_ErrorCode = code;
    m_DownItem = nullptr;
    m_bFinished = true;
}
