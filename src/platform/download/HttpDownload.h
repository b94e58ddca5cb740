#pragma once

// Ready for use: nothing in the game needs it yet.

#include <array>
#include <deque>
#include <memory>
#include <mutex>
#include <string>
#include <thread>

#include "platform/download/DownloadFile.h"

struct DownloadUtil {
    static std::string GetTmpPath(const std::string& localPath, int i);
    /// Creates the folder for a file.
    static void CheckDir(const std::string& filePath);
    static const std::string& DownloadsPath();
};

/// Downloads any number of files in the background: one thread fetches their sizes and splits them
/// into blocks, four threads load the blocks and join them. Callbacks run on the main thread, and
/// only for complete files: a download that fails is paused.
class HttpDownload {
  public:
    static constexpr int ProcessorCount = DownloadFile::ProcessorCount;

    /// Returns the only instance.
    static HttpDownload& Install();
    ~HttpDownload();

    /// `size`: 0 when unknown.
    std::shared_ptr<DownloadFile> Add(const std::string& url, const std::string& localPath,
                                      int64_t size = 0,
                                      DownloadFile::CompleteCallback callback = {});
    void Add(std::shared_ptr<DownloadFile> file);
    /// No thread uses the file after this returns. Partial data is kept.
    void Remove(const DownloadFile& file);
    /// Stops all threads and discards the queue.
    void Exit();
    void OnApplicationQuit() { Exit(); }
    /// Must be called once per frame, or no file is downloaded and no callback runs.
    void Update();

  private:
    enum class StateType : int32_t { WaitStart, Runing, End };
    struct Block {
        std::shared_ptr<DownloadFile> file;
        HttpDownloadFileBlock* block = nullptr;
    };
    struct Worker {
        std::thread thread;
        StateType state = StateType::WaitStart;
        bool isExit = false;
        std::shared_ptr<DownloadFile> file;  // the file being processed
        std::unique_ptr<engine::WebTransfer> transfer;
    };

    void StartWorkers();
    void Start(Worker& worker, void (HttpDownload::*run)(Worker&));
    void Stop(Worker& worker);
    void LoadSizes(Worker& worker);
    void LoadBlocks(Worker& worker);
    void LoadBlock(Worker& worker, const Block& next);
    void GiveUp(const DownloadFile& file);

    std::mutex m_Mutex;  // guards the lists and the state of the workers
    std::deque<std::shared_ptr<DownloadFile>> waitFileList, loadSizeFileList, loadedFileList;
    std::deque<Block> waitBlockList;
    Worker loadSizeThread;
    std::array<Worker, ProcessorCount> loadThreadList;
};
