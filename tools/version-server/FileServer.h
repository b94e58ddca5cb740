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
    Cut,           // the connection ends at `FileServer::SimulatedFault::atByte`
    IgnoredRange,  // the whole file instead of the requested range
    ErrorPage,
    Damage,  // the byte at `atByte` is changed
};

/// Serves files over HTTP to this machine for as long as it exists. Each client has a thread of its
/// own. Supports byte ranges.
class FileServer {
  public:
    struct Request {
        std::string method, path, range;  // "/a.pak", "bytes=0-99" or empty
    };
    struct SimulatedFault {
        WebFault kind = WebFault::None;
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
    void SetSpeedLimit(size_t speedLimit) { m_SpeedLimit = speedLimit; }
    /// `faults` is called before each answer, on the client's thread but never concurrently.
    void SetFaults(std::function<SimulatedFault(const Request&)> faults);
    /// Returns the first 10,000 requests since the last call.
    std::vector<Request> TakeRequests();

  private:
    struct HttpServer;  // hides the HTTP library

    struct Answer {
        std::shared_ptr<const std::string> bytes;  // null when there is no such file
        SimulatedFault fault;
        size_t speedLimit = 0;
    };
    Answer Find(Request request);

    std::mutex m_Mutex;
    std::map<std::string, std::shared_ptr<const std::string>> m_Files;  // by path, "/" in front
    std::function<SimulatedFault(const Request&)> m_Faults;
    std::vector<Request> m_Requests;
    std::atomic<size_t> m_SpeedLimit = 0;
    std::unique_ptr<HttpServer> m_Server;
    int m_Port = 0;
};
