#include "platform/download/HttpDownload.h"

#include <utility>
#include <vector>

#include "engine_core/Files.h"
#include "foundation/LogUtils.h"
#include "platform/download/LargeFile.h"

namespace {

constexpr int kMaxFailedAttempts = 4;

template <class List>
auto PopFront(List& list) {
    auto first = std::move(list.front());
    list.pop_front();
    return first;
}

}  // namespace

std::string DownloadUtil::GetTmpPath(const std::string& localPath, int i) {
    return localPath + "_" + std::to_string(i);
}

void DownloadUtil::CheckDir(const std::string& filePath) {
    LargeFile::MakeFolderOf(filePath);
}

const std::string& DownloadUtil::DownloadsPath() {
    return engine::Files::PersistentFolder();
}

HttpDownload& HttpDownload::Install() {
    static HttpDownload instance;
    return instance;
}

HttpDownload::~HttpDownload() {
    Exit();
}

std::shared_ptr<DownloadFile> HttpDownload::Add(const std::string& url,
                                                const std::string& localPath, int64_t size,
                                                DownloadFile::CompleteCallback callback) {
    auto file = std::make_shared<DownloadFile>(url, localPath, size, std::move(callback));
    Add(file);
    return file;
}

void HttpDownload::Add(std::shared_ptr<DownloadFile> file) {
    Remove(*file);  // a thread still using it would write to the same files
    if (file->State() == DownloadFile::StateType::Pause)
        file->SetState(DownloadFile::StateType::Wait);
    {
        const std::lock_guard lock(m_Mutex);
        waitFileList.push_back(std::move(file));
    }
    StartWorkers();
}

void HttpDownload::Remove(const DownloadFile& file) {
    const auto matches = [&file](const auto& one) { return one.get() == &file; };
    std::vector<Worker*> busy;
    const auto requestExit = [&](Worker& worker) {
        if (!matches(worker.file)) return;
        worker.isExit = true;  // otherwise it could start another file, which would be lost
        busy.push_back(&worker);
    };
    {
        const std::lock_guard lock(m_Mutex);
        std::erase_if(waitFileList, matches);
        std::erase_if(loadSizeFileList, matches);
        std::erase_if(waitBlockList, [&](const Block& block) { return matches(block.file); });
        requestExit(loadSizeThread);
        for (Worker& worker : loadThreadList) requestExit(worker);
    }
    for (Worker* worker : busy) Stop(*worker);
    StartWorkers();
}

void HttpDownload::Exit() {
    {
        const std::lock_guard lock(m_Mutex);
        waitFileList.clear();
        loadSizeFileList.clear();
        waitBlockList.clear();
    }
    Stop(loadSizeThread);
    for (Worker& worker : loadThreadList) Stop(worker);
    loadedFileList.clear();  // their callbacks may no longer be valid
}

void HttpDownload::Update() {
    {
        const std::lock_guard lock(m_Mutex);
        for (const auto& file : std::exchange(loadSizeFileList, {}))
            for (const auto& block : file->BlockList())
                waitBlockList.push_back({file, block.get()});
    }
    StartWorkers();
    while (true) {  // one at a time: a callback may call Exit()
        std::unique_lock lock(m_Mutex);
        if (loadedFileList.empty()) return;
        const auto file = PopFront(loadedFileList);
        lock.unlock();
        const DownloadFile::CompleteCallback callback = file->Complete();
        callback(*file);
    }
}

void HttpDownload::StartWorkers() {
    const std::unique_lock lock(m_Mutex);
    if (!waitFileList.empty()) Start(loadSizeThread, &HttpDownload::LoadSizes);
    if (waitBlockList.empty()) return;
    for (Worker& worker : loadThreadList) Start(worker, &HttpDownload::LoadBlocks);
}

/// Call with the lock held. Workers decide to end under the same lock, so no work is left waiting.
void HttpDownload::Start(Worker& worker, void (HttpDownload::*run)(Worker&)) {
    if (worker.state == StateType::Runing) return;
    if (worker.thread.joinable()) worker.thread.join();  // it no longer needs the lock
    worker.state = StateType::Runing;
    worker.isExit = false;
    worker.thread = std::thread([this, run, &worker] { (this->*run)(worker); });
}

void HttpDownload::Stop(Worker& worker) {
    {
        const std::lock_guard lock(m_Mutex);
        worker.isExit = true;
        if (worker.transfer) worker.transfer->Stop();
    }
    if (worker.thread.joinable()) worker.thread.join();
}

void HttpDownload::LoadSizes(Worker& worker) {
    while (true) {
        std::unique_lock lock(m_Mutex);
        worker.file.reset();
        if (worker.isExit || waitFileList.empty()) {
            worker.state = StateType::End;
            return;
        }
        const auto file = worker.file = PopFront(waitFileList);
        worker.transfer = std::make_unique<engine::WebTransfer>();
        lock.unlock();

        if (file->Size() < 1) file->GetSize(*worker.transfer);

        lock.lock();
        if (worker.isExit) continue;  // with an unknown size, Cut() would discard partial data
        file->Cut();
        loadSizeFileList.push_back(file);
    }
}

void HttpDownload::LoadBlocks(Worker& worker) {
    while (true) {
        Block next;
        {
            const std::lock_guard lock(m_Mutex);
            worker.file.reset();
            if (worker.isExit || waitBlockList.empty()) {
                worker.state = StateType::End;
                return;
            }
            next = PopFront(waitBlockList);
            worker.file = next.file;
            // The file of a complete block may already be joined: leave its state alone.
            if (!next.block->IsComplete()) next.file->SetState(DownloadFile::StateType::Loading);
        }
        LoadBlock(worker, next);
    }
}

void HttpDownload::LoadBlock(Worker& worker, const Block& next) {
    for (int failedAttempts = 0; failedAttempts < kMaxFailedAttempts;) {
        {
            const std::lock_guard lock(m_Mutex);
            if (worker.isExit || next.file->State() == DownloadFile::StateType::Pause) return;
            worker.transfer = std::make_unique<engine::WebTransfer>();
        }
        const int64_t before = next.block->LoadedSize();
        next.block->Load(*worker.transfer);
        if (next.block->IsComplete()) {
            if (!next.file->OnLoadBlock() || !next.file->Complete()) return;
            const std::lock_guard lock(m_Mutex);
            loadedFileList.push_back(next.file);
            return;
        }
        failedAttempts = next.block->LoadedSize() > before ? 0 : failedAttempts + 1;
    }
    GiveUp(*next.file);
}

void HttpDownload::GiveUp(const DownloadFile& file) {
    const std::lock_guard lock(m_Mutex);
    std::erase_if(waitBlockList, [&](const Block& block) { return block.file.get() == &file; });
    for (Worker& worker : loadThreadList) {
        if (worker.file.get() != &file) continue;
        if (worker.file->State() != DownloadFile::StateType::Pause)
            LogUtils::LogError("{0} cannot be loaded.", file.Url());
        worker.file->SetState(DownloadFile::StateType::Pause);
        if (worker.transfer) worker.transfer->Stop();  // null before its first transfer
    }
}
