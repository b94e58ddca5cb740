#pragma once

#include <atomic>
#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

/// One request on the thread that calls Run(), for files too large to be held in memory. Another
/// thread may stop it at any time, also before it runs, and it then ends at once.
class WebTransfer {
  public:
    /// Of a file's bytes, the first and the last one wanted.
    struct Range {
        int64_t first = 0, last = 0;
    };
    struct Request {
        std::string address;
        bool isHeadOnly = false;
        bool mayUseProxy = true;
        std::optional<Range> range = {};
        /// Before the first byte, or at the end of an empty file. With `isWhole` the whole file
        /// comes, also where a range was asked for: servers may ignore that. False ends it.
        std::function<bool(bool isWhole)> begin = {};
        /// False ends it: there is no room left, say.
        std::function<bool(std::string_view bytes)> receive = {};
    };

    WebTransfer();
    ~WebTransfer();
    WebTransfer(const WebTransfer&) = delete;

    /// True when all that was asked for has come. An error page is a failure, and its text is not
    /// handed on.
    bool Run(const Request& request);
    /// From any thread, and for good.
    void Stop();

    /// What the answer said of the file: its length in bytes and the seconds since 1970 of its last
    /// change, -1 when it said nothing.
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
