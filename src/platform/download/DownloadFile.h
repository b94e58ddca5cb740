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

/// A part of a file, gathered in a temporary file of its own.
class HttpDownloadFileBlock {
  public:
    HttpDownloadFileBlock(DownloadFile& file, int64_t begin, int64_t end, int64_t loadedSize,
                          std::string tmpPath);

    /// True when all of its bytes are there.
    bool IsComplete() const;
    float progress() const;
    /// On a worker's thread, until all is there or the transfer ends.
    void Load(engine::WebTransfer& transfer);
    std::string ToString() const;

    const std::string& TmpPath() const { return tmpPath; }
    int64_t Begin() const { return begin; }
    int64_t End() const { return end; }
    int64_t LoadedSize() const { return loadedSize; }

  private:
    bool IsWholeFile() const { return end < 1; }
    void BeginAnew();

    DownloadFile& downloadFile;
    const std::string tmpPath;
    const int64_t begin, end;  // both belong to it; an end of 0: the whole file, however long
    std::atomic<int64_t> loadedSize;
    std::atomic<bool> _isComplete = false;
};

/// One file to fetch, at once with Load() or in the background with AsyncLoad(). What has come of
/// it stays when the client is closed, and the next AsyncLoad() goes on from there.
class DownloadFile : public std::enable_shared_from_this<DownloadFile> {
  public:
    enum class StateType : int32_t { None, Pause, Wait, Loading, End };
    using CompleteCallback = engine::Callback<void(DownloadFile&)>;

    /// From this size on a file is fetched in blocks.
    static constexpr int32_t singleTmpFileSize = 1048576;
    static constexpr int ProcessorCount = 4;

    DownloadFile(std::string url, std::string localPath, int64_t size = 0,
                 CompleteCallback completeCallback = {});

    /// From http, https or a file on this device. Waits for its end.
    bool Load();

    void AsyncLoad();
    void AsyncContinue() { AsyncLoad(); }
    void AsyncPause();
    void AsyncRemove();

    const std::string& Url() const { return url; }
    int64_t Size() const { return size; }  // below 1 while it is not known
    int64_t LoadedSize() const { return loadedSize; }
    float progress() const;
    StateType State() const { return state; }
    const std::vector<std::unique_ptr<HttpDownloadFileBlock>>& BlockList() const {
        return blockList;
    }
    std::string ToString() const;

    /// Measures the speed, at most once a second.
    void Update();
    void Reset();
    float DownloadSpeed() const { return downloadSpeed; }  // bytes per second

    // For HttpDownload, on its threads.
    void GetSize(engine::WebTransfer& transfer);
    void Cut();
    /// True when this was the last block and the file is there.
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
