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

/// What goes wrong with one answer.
enum class WebFault : int32_t {
    None,
    Silence,       // no answer at all
    Cut,           // the connection ends behind `FileServer::Wrong::atByte`
    IgnoredRange,  // the whole file comes where a part was asked for
    ErrorPage,
    Damage,  // the byte there is another one
};

/// Serves files over http to this machine, each visitor on a thread of its own, from when it is
/// made until it goes. Ranges of bytes are served as well.
class FileServer {
  public:
    struct Visit {
        std::string method, path, range;  // "/a.pak", "bytes=0-99" or empty
    };
    struct Wrong {
        WebFault fault = WebFault::None;
        size_t atByte = 0;
    };

    /// Port 0 takes any that is free.
    explicit FileServer(int port = 0);
    ~FileServer();
    FileServer(const FileServer&) = delete;

    int Port() const { return m_Port; }
    /// The address of a file: `server / "a.pak"`.
    std::string operator/(std::string_view path) const;

    void Put(const std::string& path, std::string bytes);
    void Remove(const std::string& path);

    /// What each connection gets, in bytes a second; 0 is no limit.
    void SetPace(size_t pace) { m_Pace = pace; }
    /// Asked before each answer, on the visitor's thread but never by two at once.
    void SetFaults(std::function<Wrong(const Visit&)> faults);
    /// All so far, or since the last call.
    std::vector<Visit> TakeVisits();

  private:
    struct Door;  // keeps the http library out of here

    struct Answer {
        std::shared_ptr<const std::string> bytes;  // none: there is no such file
        Wrong wrong;
        size_t pace = 0;
    };
    Answer Find(Visit visit);

    std::mutex m_Mutex;
    std::map<std::string, std::shared_ptr<const std::string>> m_Files;  // by path, "/" in front
    std::function<Wrong(const Visit&)> m_Faults;
    std::vector<Visit> m_Visits;
    std::atomic<size_t> m_Pace = 0;
    std::unique_ptr<Door> m_Door;
    int m_Port = 0;
};
