/*
 * Serves files held in memory over HTTP to the local machine and spoils chosen answers on request.
 * For each request a pool thread calls Find, which collects the bytes, the fault and the speed
 * limit under the mutex; Send and Write then work on that snapshot without the lock. The bytes are
 * shared, so replacing or removing a file leaves answers in progress intact. The constructor
 * returns once the server is running, and the destructor waits for its thread.
 */
#include "version-server/FileServer.h"

#include <httplib.h>

#include <algorithm>
#include <atomic>
#include <optional>
#include <stdexcept>
#include <thread>
#include <utility>

namespace {

constexpr char kBinary[] = "application/octet-stream";
constexpr size_t kThreads = 64;  // each silent answer occupies one, even after its client has gone

/// Offset and length of a range, clamped to the file; none when it begins after the end.
std::optional<std::pair<size_t, size_t>> ClampRange(const httplib::Range& range, size_t length) {
    // A negative `first` marks a suffix range, whose `second` counts bytes from the end. With 1000
    // bytes, "-100" gives 900 to 999, returned as {900, 100}, and "990-2000" is cut to {990, 10}.
    // An empty file has no valid range.
    const auto size = static_cast<ssize_t>(length);
    const ssize_t first = range.first < 0 ? std::max<ssize_t>(size - range.second, 0) : range.first;
    const ssize_t last =
        range.first < 0 || range.second < 0 ? size - 1 : std::min(range.second, size - 1);
    if (first >= size || last < first) return std::nullopt;
    return std::pair{static_cast<size_t>(first), static_cast<size_t>(last - first + 1)};
}

}  // namespace

struct FileServer::HttpServer {
    httplib::Server server;
    std::thread thread;
    std::atomic<bool> isClosing = false;

    void KeepSilent() const {
        while (!isClosing) std::this_thread::sleep_for(std::chrono::milliseconds(5));
    }

    void Send(const httplib::Request& request, httplib::Response& response, const Answer& answer) {
        const auto ranges = request.ranges;
        // The library would accept ranges after the file's end, and send parts with status 200.
        const_cast<httplib::Request&>(request).ranges.clear();
        if (answer.fault.kind == WebFault::Silence) return KeepSilent();
        if (!answer.bytes || answer.fault.kind == WebFault::ErrorPage) {
            response.status = answer.bytes ? 500 : 404;
            response.set_content("<html>This is not the file.</html>", "text/html");
            return;
        }
        size_t first = 0, length = answer.bytes->size();
        if (!ranges.empty() && answer.fault.kind != WebFault::IgnoredRange) {
            // Only the first range of a request is answered.
            const auto part = ClampRange(ranges.front(), length);
            if (!part) {
                response.status = 416;
                return;
            }
            std::tie(first, length) = *part;
            response.status = 206;
            response.set_header("Content-Range", "bytes " + std::to_string(first) + "-" +
                                                     std::to_string(first + length - 1) + "/" +
                                                     std::to_string(answer.bytes->size()));
        }
        // Only an empty file has length 0 here, as ClampRange never returns an empty part.
        if (length == 0) return response.set_content("", kBinary);
        // The provider runs after Send has returned, so it captures the answer by value, which
        // also keeps the bytes alive.
        response.set_content_provider(
            length, kBinary, [answer, first](size_t offset, size_t left, httplib::DataSink& sink) {
                return Write(answer, first, offset, left, sink);
            });
    }

    static bool Write(const Answer& answer, size_t first, size_t offset, size_t left,
                      httplib::DataSink& sink) {
        constexpr size_t kChunkSize = 65536;
        const auto [kind, atByte] = answer.fault;
        // Returning false ends the connection. With a cut at 100000, the first call sends 65536
        // bytes, the second 34464 and the third stops here. A cut at or past the end of the answer
        // has no effect.
        if (kind == WebFault::Cut && offset >= atByte) return false;
        size_t count = std::min(left, kChunkSize);
        // The wait precedes each chunk: 65536 bytes at a limit of 32768 per second take 2 seconds.
        if (answer.speedLimit > 0)
            std::this_thread::sleep_for(std::chrono::duration<double>(
                static_cast<double>(count) / static_cast<double>(answer.speedLimit)));
        if (kind == WebFault::Cut) count = std::min(count, atByte - offset);
        const char* const bytes = answer.bytes->data() + first + offset;
        if (kind != WebFault::Damage || atByte < offset || atByte >= offset + count)
            return sink.write(bytes, count);
        // The stored bytes are shared, so the change is made in a copy of the chunk. For `atByte`
        // 70000 that is the second chunk, at index 4464.
        std::string damaged(bytes, count);
        damaged[atByte - offset] ^= 1;
        return sink.write(damaged.data(), count);
    }
};

FileServer::FileServer(int port) : m_Server(std::make_unique<HttpServer>()) {
    httplib::Server& server = m_Server->server;
    server.new_task_queue = [] { return new httplib::ThreadPool(kThreads); };
    server.set_tcp_nodelay(true);        // otherwise answers arrive some 40 ms late
    server.set_keep_alive_max_count(1);  // idle connections would block new ones
    server.Get(".*", [this](const httplib::Request& request, httplib::Response& response) {
        m_Server->Send(request, response,
                       Find({request.method, request.path, request.get_header_value("Range")}));
    });
    constexpr char kLocalhost[] = "127.0.0.1";
    m_Port = port == 0                               ? server.bind_to_any_port(kLocalhost)
             : server.bind_to_port(kLocalhost, port) ? port
                                                     : -1;
    if (m_Port < 0) throw std::runtime_error("The port is taken.");
    // The wait below matters to the destructor: stopping a server that does not run yet has no
    // effect, and the join would then never return.
    m_Server->thread = std::thread([&server] { server.listen_after_bind(); });
    while (!server.is_running()) std::this_thread::yield();
}

FileServer::~FileServer() {
    // Must be set before the join: silent answers occupy their pool threads until they see it.
    m_Server->isClosing = true;
    m_Server->server.stop();
    m_Server->thread.join();
}

std::string FileServer::operator/(std::string_view path) const {
    return "http://127.0.0.1:" + std::to_string(m_Port) + "/" + std::string(path);
}

void FileServer::Put(const std::string& path, std::string bytes) {
    const std::lock_guard lock(m_Mutex);
    m_Files["/" + path] = std::make_shared<const std::string>(std::move(bytes));
}

void FileServer::Remove(const std::string& path) {
    const std::lock_guard lock(m_Mutex);
    m_Files.erase("/" + path);
}

void FileServer::SetFaults(std::function<SimulatedFault(const Request&)> faults) {
    const std::lock_guard lock(m_Mutex);
    m_Faults = std::move(faults);
}

std::vector<FileServer::Request> FileServer::TakeRequests() {
    const std::lock_guard lock(m_Mutex);
    return std::exchange(m_Requests, {});
}

FileServer::Answer FileServer::Find(Request request) {
    constexpr size_t kMaxRequests = 10'000;  // only tests take them
    const std::lock_guard lock(m_Mutex);
    Answer answer;
    answer.speedLimit = m_SpeedLimit;
    if (const auto found = m_Files.find(request.path); found != m_Files.end())
        answer.bytes = found->second;
    // Runs with the mutex held, so `faults` must not call Put, Remove, SetFaults or TakeRequests
    // on this server. It needs the request before the move below.
    if (m_Faults) answer.fault = m_Faults(request);
    if (m_Requests.size() < kMaxRequests) m_Requests.push_back(std::move(request));
    return answer;
}
