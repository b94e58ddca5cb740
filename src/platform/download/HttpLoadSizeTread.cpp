#include "platform/download/HttpLoadSizeTread.h"

#include "engine_core/Clock.h"
#include "foundation/LogUtils.h"
#include "platform/download/LargeFile.h"

namespace {

constexpr double kTimeout = 2;  // per attempt
constexpr int kMaxRetryCnt = 3;

}  // namespace

void HttpLoadSizeTread::LoadSize(DownloadFileItem& item) {
    if (m_bLoading) return;
    m_DownItem = &item;
    m_StartTime = engine::Clock::RealTime();
    m_bLoading = true;
    m_Finish = false;
    LogUtils::Log("InitHttpRequestm_DownUrl:{0}", item.m_DownUrl);
    m_DownLoadErrorCode = DownLoadErrorCode::GETINGHEAD;
    item.m_LocalLastModified = LargeFile::LastModified(item.m_LocalFile);
    m_LoadSizeThread.Stop();
    m_Answer = {};
    m_LoadSizeThread.Start([this, address = item.m_DownUrl](engine::WebTransfer& transfer) {
        const bool succeeded =
            transfer.Run({.address = address, .isHeadOnly = true, .mayUseProxy = false});
        m_Answer = {succeeded, transfer.Length(), transfer.LastModified()};
    });
}

void HttpLoadSizeTread::Update() {
    if (!m_bLoading || m_Finish) return;
    if (!m_LoadSizeThread.IsRunning() && m_Answer.succeeded) {
        if (m_Answer.length < 0) return End(DownLoadErrorCode::GETHEAD_ERROR);
        m_DownItem->m_RemoteFileSize = m_Answer.length;
        m_DownItem->m_RemoteLastModified = m_Answer.lastModified;
        return End(DownLoadErrorCode::SUCC);
    }
    if (engine::Clock::RealTime() - m_StartTime <= kTimeout) return;
    m_bLoading = false;
    if (m_RetryCnt > kMaxRetryCnt) return End(DownLoadErrorCode::GETHEAD_ERROR);
    ++m_RetryCnt;
    LoadSize(*m_DownItem);
}

void HttpLoadSizeTread::End(DownLoadErrorCode code) {
    m_RetryCnt = 0;
    m_DownLoadErrorCode = code;
    m_Finish = true;
}

void HttpLoadSizeTread::Reset() {
    m_bLoading = false;
    m_RetryCnt = 0;
}

void HttpLoadSizeTread::Abort() {
    m_LoadSizeThread.Stop();
    m_DownItem = nullptr;
    Reset();
}
