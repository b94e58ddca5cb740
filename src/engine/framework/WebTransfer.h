#pragma once

#include <atomic>
#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

/// A blocking request, for files too large to be held in memory. Another thread can stop it at any
/// time, even before it runs; it then ends at once.
class WebTransfer {
  public:
    /// The first and the last requested byte of a file.
    struct Range {
        int64_t first = 0, last = 0;
    };
    struct Request {
        std::string address;
        bool isHeadOnly = false;
        bool mayUseProxy = true;
        std::optional<Range> range = {};
        /// Called before the first byte, or at the end of an empty file. `isWhole` is true when the
        /// whole file is sent. This can happen even if a range was requested, as servers may ignore
        /// it. Returning false cancels the request.
        std::function<bool(bool isWhole)> begin = {};
        /// Returning false cancels the request, for example when the disk is full.
        std::function<bool(std::string_view bytes)> receive = {};
    };

    WebTransfer();
    ~WebTransfer();
    WebTransfer(const WebTransfer&) = delete;

    /// True when everything requested has arrived. An error page is a failure, and its text is not
    /// passed on.
    bool Run(const Request& request);
    /// May be called from any thread. All further calls of Run() fail.
    void Stop();

    /// The file's length in bytes (of a requested range: the range's) and the time of its last
    /// change in seconds since 1970, according to the answer; -1 when unknown.
    int64_t Length() const { return m_Length; }
    int64_t LastModified() const { return m_LastModified; }
    /// Why Run() has failed.
    const std::string& Reason() const { return m_Reason; }

  private:
    struct Running;

    void* m_Client;  // libcurl's
    std::atomic<bool> m_IsStopped = false;
    int64_t m_Length = -1, m_LastModified = -1;
    std::string m_Reason;
};

}  // namespace engine
