#pragma once

#include <atomic>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <string_view>
#include <vector>

/// A fault to simulate in an answer.
enum class WebFault : int32_t {
    None,
    Silence,       // no answer at all
    Cut,           // the connection ends at `FileServer::Wrong::atByte`
    IgnoredRange,  // the whole file instead of the requested range
    ErrorPage,
    Damage,  // the byte at `atByte` is changed
};

/// Serves files over HTTP to this machine for as long as it exists. Each client has a thread of its
/// own. Supports byte ranges.
class FileServer {
  public:
    struct Visit {
        std::string method, path, range;  // "/a.pak", "bytes=0-99" or empty
    };
    struct Wrong {
        WebFault fault = WebFault::None;
        size_t atByte = 0;  // from the start of the answer, also when it is a range of the file
    };

    /// Port 0 selects any free port.
    explicit FileServer(int port = 0);
    ~FileServer();
    FileServer(const FileServer&) = delete;

    int Port() const { return m_Port; }
    /// The address of a file: `server / "a.pak"`.
    std::string operator/(std::string_view path) const;

    void Put(const std::string& path, std::string bytes);
    void Remove(const std::string& path);

    /// Limits each connection, in bytes per second; 0 for no limit.
    void SetPace(size_t pace) { m_Pace = pace; }
    /// `faults` is called before each answer, on the client's thread but never concurrently.
    void SetFaults(std::function<Wrong(const Visit&)> faults);
    /// Returns the first 10,000 requests since the last call.
    std::vector<Visit> TakeVisits();

  private:
    struct HttpServer;  // hides the HTTP library

    struct Answer {
        std::shared_ptr<const std::string> bytes;  // null when there is no such file
        Wrong wrong;
        size_t pace = 0;
    };
    Answer Find(Visit visit);

    std::mutex m_Mutex;
    std::map<std::string, std::shared_ptr<const std::string>> m_Files;  // by path, "/" in front
    std::function<Wrong(const Visit&)> m_Faults;
    std::vector<Visit> m_Visits;
    std::atomic<size_t> m_Pace = 0;
    std::unique_ptr<HttpServer> m_Server;
    int m_Port = 0;
};
