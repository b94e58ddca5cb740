#pragma once

// Ready for use: nothing in the game needs it yet.

#include <atomic>
#include <cstdint>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

#include "engine/framework/WebTransfer.h"
#include "engine_core/Callback.h"

class DownloadFile;

/// One block of a file, downloaded into its own temporary file.
class HttpDownloadFileBlock {
  public:
    HttpDownloadFileBlock(DownloadFile& file, int64_t begin, int64_t end, int64_t loadedSize,
                          std::string tmpPath);

    /// True when all bytes of the block have arrived.
    bool IsComplete() const;
    float progress() const;
    /// Runs on a worker thread until the block is complete or the transfer ends.
    void Load(engine::WebTransfer& transfer);
    std::string ToString() const;

    const std::string& TmpPath() const { return tmpPath; }
    int64_t Begin() const { return begin; }
    int64_t End() const { return end; }
    int64_t LoadedSize() const { return loadedSize; }

  private:
    bool IsWholeFile() const { return end < 1; }
    void ResetLoadedSize();

    DownloadFile& downloadFile;
    const std::string tmpPath;
    const int64_t begin, end;  // inclusive; an end of 0 means the whole file, whatever its size
    std::atomic<int64_t> loadedSize;
    std::atomic<bool> _isComplete = false;
};

/// One file to download, synchronously with Load() or in the background with AsyncLoad(), for which
/// a std::shared_ptr must own it. Partial data is kept when the client closes, and the next
/// AsyncLoad() continues from there.
class DownloadFile : public std::enable_shared_from_this<DownloadFile> {
  public:
    enum class StateType : int32_t { None, Pause, Wait, Loading, End };
    using CompleteCallback = engine::Callback<void(DownloadFile&)>;

    /// Files of at least this size are downloaded in blocks.
    static constexpr int32_t singleTmpFileSize = 1048576;
    static constexpr int ProcessorCount = 4;

    DownloadFile(std::string url, std::string localPath, int64_t size = 0,
                 CompleteCallback completeCallback = {});

    /// Loads from http, https or a local file. Blocks until it is finished.
    bool Load();

    void AsyncLoad();
    void AsyncContinue() { AsyncLoad(); }
    void AsyncPause();
    void AsyncRemove();

    const std::string& Url() const { return url; }
    int64_t Size() const { return size; }  // below 1 while unknown
    int64_t LoadedSize() const { return loadedSize; }
    float progress() const;
    StateType State() const { return state; }
    const std::vector<std::unique_ptr<HttpDownloadFileBlock>>& BlockList() const {
        return blockList;
    }
    std::string ToString() const;

    /// Updates the measured speed, at most once a second.
    void Update();
    void Reset();
    float DownloadSpeed() const { return downloadSpeed; }  // bytes per second

    // Called by HttpDownload, mostly on its threads.
    void GetSize(engine::WebTransfer& transfer);
    void Cut();
    /// True when this was the last block and the complete file has been written.
    bool OnLoadBlock();
    void SetState(StateType now) { state = now; }
    const CompleteCallback& Complete() const { return completeCallback; }

  private:
    friend class HttpDownloadFileBlock;
    bool LoadHttp();
    bool LoadFile();
    bool MergeFile();
    void ClearTmp() const;
    std::string GetTmpPath(int i) const;
    void AddBlock(int64_t begin, int64_t end, int tmpFile);

    std::string url;
    const std::string localPath;
    std::atomic<int64_t> size, loadedSize = 0;
    std::atomic<StateType> state = StateType::None;
    const CompleteCallback completeCallback;
    std::vector<std::unique_ptr<HttpDownloadFileBlock>> blockList;
    std::mutex m_Merging;

    int64_t preLoadedSize = 0;
    double preDownloadTime = 0;
    float downloadSpeed = 0;
};
