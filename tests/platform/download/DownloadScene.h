#pragma once

#include <gmock/gmock.h>

#include <chrono>
#include <functional>
#include <string>
#include <thread>

#include "TemporaryFolder.h"
#include "engine_core/Clock.h"
#include "engine_core/Files.h"
#include "version-server/FileServer.h"

/// A server with one file, and a folder to download it into. The test controls the clock that the
/// downloaders use for timeouts.
struct DownloadScene : testing::Test {
    DownloadScene() { engine::Clock::SetRealTime(100); }
    ~DownloadScene() override { engine::Clock::Reset(); }

    /// Pseudo-random bytes, so that misplaced data is detected.
    static std::string Bytes(size_t count) {
        std::string bytes(count, '\0');
        uint32_t random = 1;
        for (char& byte : bytes) {
            random = random * 1664525 + 1013904223;
            byte = static_cast<char>(random >> 24);
        }
        return bytes;
    }
    std::string ServeFile(size_t count) {
        std::string bytes = Bytes(count);
        server.Put("a.pak", bytes);
        return bytes;
    }

    /// Waits until the condition holds, advancing the clock by `seconds` in each step.
    static bool WaitUntil(const std::function<bool()>& isDone, double seconds = 0) {
        const auto deadline = std::chrono::steady_clock::now() + std::chrono::seconds(60);
        while (!isDone()) {
            if (std::chrono::steady_clock::now() > deadline) return false;
            if (seconds > 0) engine::Clock::BeginFrame(seconds);
            std::this_thread::yield();
        }
        return true;
    }

    /// The requested ranges, sorted: "0-99", or the HTTP method if there was no range.
    std::vector<std::string> TakeRanges() {
        std::vector<std::string> ranges;
        for (const FileServer::Request& request : server.TakeRequests())
            ranges.push_back(request.range.empty() ? request.method : request.range.substr(6));
        std::ranges::sort(ranges);
        return ranges;
    }
    static std::string Read(const std::string& file) {
        return engine::Files::Read(file).value_or("none");
    }

    FileServer server;
    TemporaryFolder folder;
    const std::string url = server / "a.pak", target = folder / "new/a.pak";
};
