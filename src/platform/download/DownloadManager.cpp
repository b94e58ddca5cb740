/*
 * Works through a queue of downloads, one at a time from the front. StartDownLoad() only adds an
 * item; UpdateDownLoad() or UpdateThradDownLoad() moves the front one forward and removes it once
 * its phase is FINISHED. WWW items are fetched into memory in one request, while HTTPREQUREST
 * items pass through their phases over several updates with the HttpDownloader from OnInit().
 * InitHttpRequest() and DownContent() are another way to load an item, piece by piece through an
 * HttpStream. Results reach the caller through the item's callback.
 */
#include "platform/download/DownloadManager.h"

#include <chrono>
#include <fstream>
#include <utility>

#include "engine/framework/Web.h"
#include "engine_core/Clock.h"
#include "engine_core/Files.h"
#include "foundation/LogUtils.h"
#include "platform/download/HttpDownload.h"
#include "platform/download/HttpStream.h"
#include "platform/download/LargeFile.h"
#include "platform/download/VersionDownUtils.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/messages/Login.h"

using engine::Clock;
using enum DownLoadErrorCode;

namespace {

// Bounds what one call of DownContent() reads and writes.
constexpr size_t kMaxBytesPerFrame = 102400;

/// The local time in ticks of 100 ns since the year 1.
int64_t CurrentTicks() {
    using namespace std::chrono;
    constexpr int64_t kTicksPerMillisecond = 10000;
    const engine::DateTime now = Clock::Now();
    // Whole days come from the calendar and the time of day is added: 0001-01-02 00:00 is 86400000
    // ms, or 864000000000 ticks.
    const auto day = sys_days(year(now.year) / now.month / now.day);
    const auto time = day - sys_days(year(1) / 1 / 1) + hours(now.hour) + minutes(now.minute) +
                      seconds(now.second) + milliseconds(now.millisecond);
    return duration_cast<milliseconds>(time).count() * kTicksPerMillisecond;
}

bool IsMD5Mismatch(const DownloadFileItem& item, const std::string& file) {
    // With the check turned off, the file is not even read for its hash.
    return item.m_bCheckMd5 &&
           !VersionDownUtils::IsSameMD5(VersionDownUtils::GetMD5(file), item.m_FileMD5);
}

/// Replaces the old file only when the new one has been verified.
DownLoadErrorCode SaveFile(DownloadFileItem& item, const std::string& bytes) {
    // Written beside the target, so a failed write or a wrong hash leaves the old file untouched.
    const std::string tmpPath = item.m_LocalFile + "_www";
    item.m_RemoteFileSize = static_cast<int64_t>(bytes.size());
    if (!engine::Files::Write(tmpPath, bytes)) {
        item.m_errorMsg = "The file cannot be written.";
        return DOWNCONTENT_ERROR;
    }
    if (IsMD5Mismatch(item, tmpPath)) {
        engine::Files::Delete(tmpPath);
        LogUtils::LogError("DownItemByWWWisSucc,MD5notmatch.file:{0}", item.m_LocalFile);
        item.m_errorMsg = "MD5_NOTMATCH";
        return MD5_NOTMATCH;
    }
    if (!LargeFile::Rename(tmpPath, item.m_LocalFile)) {
        item.m_errorMsg = "The old file cannot be replaced.";
        return DOWNCONTENT_ERROR;
    }
    LogUtils::Log("DownItemByWWWisSucc.file:{0}", item.m_LocalFile);
    return SUCC;
}

}  // namespace

DownloadManager::DownloadManager() = default;
DownloadManager::~DownloadManager() = default;

void DownloadManager::OnInit() {
    m_DownloadFileItemList.clear();
    m_HttpDownloader = std::make_unique<HttpDownloader>();
    m_HttpDownloader->OnInit();
}

void DownloadManager::OnUnInit() {
    // The downloader was given a reference to a queued item, so it is shut down before the queue
    // releases its items.
    OnDownFinishAll();
    m_DownloadFileItemList.clear();
    HttpDownload::Install().Exit();
}

void DownloadManager::OnDownFinishAll() {
    // Afterwards UpdateItem() skips HTTPREQUREST items, and one at the front blocks the queue
    // until OnInit(), which discards it without calling its callback.
    if (m_HttpDownloader) m_HttpDownloader->UnOnInit();
    m_HttpDownloader.reset();
}

void DownloadManager::StartDownLoad(const std::string& url, const std::string& localFile,
                                    bool bCheckMd5, const std::string& fileMd5,
                                    const std::string& fileName, VersionDownType downType,
                                    DownloadFileItem::OnDownFinished callBack) {
    auto item = std::make_shared<DownloadFileItem>();
    item->m_DownUrl = url;
    item->m_LocalFile = localFile;
    item->m_bCheckMd5 = bCheckMd5;
    item->m_FileMD5 = fileMd5;
    item->m_FileName = fileName;
    item->callBack = std::move(callBack);
    item->downType = downType;
    m_DownloadFileItemList.push_back(std::move(item));
    LogUtils::Log("StartDownLoadurl:{0},localFile:{1}", url, localFile);
}

engine::Routine DownloadManager::UpdateDownLoad() {
    while (true) {
        if (m_DownloadFileItemList.empty()) {
            // An empty queue is checked once a second, so a new item may wait that long.
            co_await engine::Seconds(1);
            continue;
        }
        const auto head = m_DownloadFileItemList.front();
        if (head->downType == VersionDownType::WWW)
            co_await DownItemByWWW(head);
        else
            UpdateItem(*head);
        RemoveFinished();
        co_await engine::NextFrame();
    }
}

void DownloadManager::UpdateThradDownLoad() {
    if (m_DownloadFileItemList.empty()) return;
    const auto head = m_DownloadFileItemList.front();  // keeps the item alive during its callback
    UpdateItem(*head);
    RemoveFinished();
}

void DownloadManager::UpdateItem(DownloadFileItem& item) {
    // WWW items are left alone here; only the routine UpdateDownLoad() can load them, as they need
    // to wait for the request.
    if (item.downType == VersionDownType::HTTPREQUREST && m_HttpDownloader) DownItemByHttp(item);
}

void DownloadManager::RemoveFinished() {
    // Test the phase instead of simply removing the front: a callback may have replaced the queue,
    // and the new front item has not started yet.
    if (!m_DownloadFileItemList.empty() &&
        m_DownloadFileItemList.front()->m_DownLoadPhase == DownLoadPhase::FINISHED)
        m_DownloadFileItemList.pop_front();
}

// Takes the shared_ptr by value, so the item survives the wait even if the queue is cleared
// meanwhile.
engine::Routine DownloadManager::DownItemByWWW(std::shared_ptr<DownloadFileItem> item) {
    // The changing time makes the address differ between requests, so a cache that goes by address
    // does not answer with an old copy.
    const engine::WebRequest request =
        engine::Web::Get(item->m_DownUrl + "?curtime=" + std::to_string(CurrentTicks()));
    co_await request.Done();
    // Set on failure too, so that the item leaves the queue. Unlike a failure while an
    // HTTPREQUREST item is loading, this keeps the items behind it.
    item->m_DownLoadPhase = DownLoadPhase::FINISHED;
    DownLoadErrorCode code = DOWNCONTENT_ERROR;
    if (request->error.empty()) {
        code = SaveFile(*item, request->body);
    } else {
        LogUtils::LogError("DownItemByWWWisfailederror:{0},url:{1}", request->error,
                           item->m_DownUrl);
        item->m_errorMsg = request->error;
    }
    item->Notify(code);
}

void DownloadManager::DownItemByHttp(DownloadFileItem& item) {
    if (item.m_DownLoadPhase == DownLoadPhase::REQUSET) {
        const DownLoadErrorCode code = InitHttpThreadRequest(item);
        // The phase stays REQUSET, so the next update asks again.
        if (code == GETINGHEAD) return;
        item.m_DownLoadPhase = code == SUCC ? DownLoadPhase::DOWNING : DownLoadPhase::FINISHED;
        // A successful item calls back twice with SUCC: here in phase DOWNING, and at the end in
        // phase FINISHED. Callbacks must check the phase to tell them apart. A file that already
        // exists is reported once, as FINISHED.
        item.Notify(code == FILE_HASEXIST ? SUCC : code);
    } else if (item.m_DownLoadPhase == DownLoadPhase::DOWNING) {
        m_HttpDownloader->Update();
        m_DownloadedSpeed = m_HttpDownloader->DownloadSpeed();
        const DownLoadErrorCode code = m_HttpDownloader->ErrorCode();
        const bool isFinished = m_HttpDownloader->IsFinished();
        UIManager::PostMessage(UIMsgIDDef::VersionUpdate_DowningOneFile, item.m_HasDownSize,
                               item.m_RemoteFileSize);
        if (code != SUCC) {
            // Clear the queue first, so that the callback can start new downloads. `dropped` keeps
            // the item alive.
            const Queue dropped = std::exchange(m_DownloadFileItemList, {});
            // The phase is still DOWNING here, so the error code alone marks the failure. The
            // items behind this one are dropped without a callback.
            item.Notify(code);
        } else if (isFinished) {
            item.m_DownLoadPhase = DownLoadPhase::FINISHED;
            item.Notify(SUCC);
        }
    }
}

void DownloadManager::DownloadEnd(DownloadFile&) {
    // The finished file is taken to be the front item. It stays queued until the next
    // RemoveFinished().
    if (m_DownloadFileItemList.empty()) return;
    const auto head = m_DownloadFileItemList.front();
    head->m_DownLoadPhase = DownLoadPhase::FINISHED;
    head->Notify(SUCC);
}

DownLoadErrorCode DownloadManager::InitHttpThreadRequest(DownloadFileItem& item) {
    return m_HttpDownloader->StartDownload(item);
}

DownLoadErrorCode DownloadManager::InitHttpRequest(DownloadFileItem& item) {
    item.m_LocalLastModified = LargeFile::LastModified(item.m_LocalFile);
    LogUtils::Log("InitHttpRequestm_DownUrl:{0}", item.m_DownUrl);
    engine::WebTransfer head;
    // A negative length means that the size is unknown; without it, neither the range below nor
    // the end of the download could be determined.
    if (!head.Run({.address = item.m_DownUrl, .isHeadOnly = true}) || head.Length() < 0) {
        LogUtils::LogError("InitHttpRequesterror:{0},e:{1}", item.m_DownUrl, head.Reason());
        return GETHEAD_ERROR;
    }
    item.m_RemoteLastModified = head.LastModified();
    item.m_RemoteFileSize = head.Length();
    LogUtils::Log("InitHttpRequestm_RemoteFileSize:{0},m_DownUrl:{1}", item.m_RemoteFileSize,
                  item.m_DownUrl);
    const DownLoadErrorCode localFile = HttpDownloader::CheckLocalFile(item);
    if (localFile == FILE_HASEXIST) return FILE_HASEXIST;
    // Data is written directly to this file, so remove a useless one first.
    if (localFile == MD5_NOTMATCH && !engine::Files::Delete(item.m_LocalFile))
        LogUtils::LogError("InitHttpRequestCouldnotdeletelocalfile:{0},e:{1}", item.m_LocalFile,
                           "it is still there");

    // Continue behind the existing bytes: with 400 of 1000 present, the range is 400 to 999.
    item.m_HasDownSize = LargeFile::Size(item.m_LocalFile);
    LargeFile::MakeFolderOf(item.m_LocalFile);
    auto stream = std::make_shared<HttpStream>(
        item.m_DownUrl, engine::WebTransfer::Range{item.m_HasDownSize, item.m_RemoteFileSize - 1});
    if (!stream->Open()) {
        LogUtils::LogError("InitHttpRequestDownContenterror:{0},e:{1}", item.m_DownUrl,
                           stream->Reason());
        return DOWNCONTENT_ERROR;
    }
    // Use the position where the stream really starts. If that is 0, the file must be emptied,
    // because DownContent() appends to it.
    item.m_HasDownSize = stream->Begin();
    if (item.m_HasDownSize == 0 && !engine::Files::Write(item.m_LocalFile, ""))
        return DOWNCONTENT_ERROR;
    item.m_errorMsg.clear();
    item.inStream = std::move(stream);
    return SUCC;
}

DownLoadErrorCode DownloadManager::DownContent(DownloadFileItem& item, bool& finished) {
    finished = false;
    // The stream is released after every end, good or bad. Callers must stop once `finished` is
    // true, since a further call returns an error.
    if (!item.inStream) return item.m_errorMsg == "MD5_NOTMATCH" ? MD5_NOTMATCH : DOWNCONTENT_ERROR;
    const std::string bytes = item.inStream->Read(kMaxBytesPerFrame);
    // No more data: EndContent() tells by the byte count whether the file is complete or the
    // connection broke.
    if (bytes.empty()) return EndContent(item, finished);

    std::ofstream file(item.m_LocalFile, std::ios::binary | std::ios::app);
    file << bytes;
    file.close();
    if (file.fail()) {
        // Without the stream, later calls fail as well instead of appending behind a gap.
        item.inStream.reset();
        return DOWNCONTENT_ERROR;
    }
    item.m_HasDownSize += static_cast<int64_t>(bytes.size());
    const float seconds = Clock::DeltaTime();
    // 50000 bytes in a frame of 0.02 seconds give 2500000 per second. A frame time of 0 gives 1
    // instead of a division by zero.
    m_DownloadedSpeed = seconds > 0 ? static_cast<float>(bytes.size()) / seconds : 1;
    // Finish as soon as the last byte is written, without waiting for an empty read.
    return item.m_HasDownSize < item.m_RemoteFileSize ? SUCC : EndContent(item, finished);
}

DownLoadErrorCode DownloadManager::EndContent(DownloadFileItem& item, bool& finished) {
    item.inStream.reset();
    if (item.m_HasDownSize < item.m_RemoteFileSize) return DOWNCONTENT_ERROR;  // connection lost
    if (IsMD5Mismatch(item, item.m_LocalFile)) {
        LogUtils::Log("DownContentFileErrorDownloadedMD5notmatch:{0}", item.m_LocalFile);
        // DownContent() looks for this text to repeat the same error on later calls.
        item.m_errorMsg = "MD5_NOTMATCH";
        return MD5_NOTMATCH;
    }
    LogUtils::Log("DownContentFileSuccDownloaded[New]:{0}", item.m_LocalFile);
    finished = true;
    return SUCC;
}
