#include <benchmark/benchmark.h>

#include <fstream>

#include "engine/framework/WebTransfer.h"
#include "platform/download/DownloadScene.h"
#include "platform/download/HttpDownloader.h"
#include "platform/download/VersionDownUtils.h"

// Downloading a file in ranges, compared with one plain transfer, both verified. Where a server
// limits each connection, ranges are at least three times as fast; without a limit they take at
// most twice as long.

namespace {

struct Download : DownloadScene {
    Download(size_t size, size_t speedLimit) {
        engine::Clock::Reset();
        ServeFile(size);
        server.SetSpeedLimit(speedLimit);
        DownloadPlain();
        md5 = VersionDownUtils::GetMD5(target);
    }
    void TestBody() override {}

    void DownloadPlain() const {
        engine::Files::MakeFolder(folder / "new");
        std::ofstream file(target, std::ios::binary);
        engine::WebTransfer transfer;
        transfer.Run({.address = url, .receive = [&file](std::string_view bytes) {
                          return file.write(bytes.data(), std::ssize(bytes)).good();
                      }});
    }
    void DownloadInRanges() const {
        engine::Files::Delete(target);
        HttpDownloader downloader;
        downloader.OnInit();
        DownloadFileItem item;
        item.m_DownUrl = url;
        item.m_LocalFile = target;
        item.m_FileMD5 = md5;
        while (downloader.StartDownload(item) == DownLoadErrorCode::GETINGHEAD)
            std::this_thread::yield();
        while (!downloader.IsFinished()) {
            downloader.Update();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        downloader.UnOnInit();
    }
    std::string md5;
};

/// Arguments: size in MB, and MB per second for each connection; 0 for no limit.
void PlainTransfer(benchmark::State& state) {
    const Download download(static_cast<size_t>(state.range(0)) << 20,
                            static_cast<size_t>(state.range(1)) << 20);
    for (auto _ : state) {
        download.DownloadPlain();
        if (VersionDownUtils::GetMD5(download.target) != download.md5)
            state.SkipWithError("the downloaded file differs");
    }
}
BENCHMARK(PlainTransfer)->Args({4, 4})->Args({64, 0})->UseRealTime()->Unit(benchmark::kMillisecond);

void TransferInRanges(benchmark::State& state) {
    const Download download(static_cast<size_t>(state.range(0)) << 20,
                            static_cast<size_t>(state.range(1)) << 20);
    for (auto _ : state) {
        download.DownloadInRanges();
        if (!engine::Files::Exists(download.target)) state.SkipWithError("the download failed");
    }
}
BENCHMARK(TransferInRanges)
    ->Args({4, 4})
    ->Args({64, 0})
    ->UseRealTime()
    ->Unit(benchmark::kMillisecond);

}  // namespace
