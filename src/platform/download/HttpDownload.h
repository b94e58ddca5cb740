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
    /// Makes the folder of a file.
    static void CheckDir(const std::string& filePath);
    static const std::string& DownloadsPath();
};

/// Fetches any number of files in the background: one thread learns their sizes and cuts them into
/// blocks, four load the blocks. All but the threads' own work happens on the main thread.
class HttpDownload {
  public:
    static constexpr int ProcessorCount = DownloadFile::ProcessorCount;

    /// The one there is.
    static HttpDownload& Install();
    ~HttpDownload();

    std::shared_ptr<DownloadFile> Add(const std::string& url, const std::string& localPath,
                                      int64_t size = 0,
                                      DownloadFile::CompleteCallback callback = {});
    void Add(std::shared_ptr<DownloadFile> file);
    /// Nothing works on the file afterwards. What has come of it stays.
    void Remove(const DownloadFile& file);
    /// Ends all threads. What waits is forgotten.
    void Exit();
    void OnApplicationQuit() { Exit(); }
    /// Once a frame: hands on what the threads have done.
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
        std::shared_ptr<DownloadFile> file;  // it works on
        std::unique_ptr<engine::WebTransfer> transfer;
    };

    void StartWaiting();
    void Start(Worker& worker, void (HttpDownload::*run)(Worker&));
    void Stop(Worker& worker);
    void LoadSizes(Worker& worker);
    void LoadBlocks(Worker& worker);
    void LoadBlock(Worker& worker, const Block& next);
    void GiveUp(const DownloadFile& file);

    std::mutex m_Mutex;  // of the lists and of what the workers are at
    std::deque<std::shared_ptr<DownloadFile>> waitFileList, loadSizeFileList, loadedFileList;
    std::deque<Block> waitBlockList;
    Worker loadSizeThread;
    std::array<Worker, ProcessorCount> loadThreadList;
};
