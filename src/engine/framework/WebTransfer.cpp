/*
 * Runs a request on the calling thread and streams the answer to the request's callbacks. Run()
 * drives a libcurl client; arriving bytes pass from Receive() to ReceiveBytes(), where Begin()
 * first checks the status and range, and End() turns the outcome into a reason that is empty on
 * success. Stop() sets an atomic flag, which the loop and the callbacks read, and wakes the
 * client. The flag is never cleared, so a stopped object stays stopped.
 */
#include "engine/framework/WebTransfer.h"

#include "engine/framework/WebOptions.h"
#include "engine_core/Format.h"

namespace engine {
namespace {

constexpr int kWaitMilliseconds = 1000;  // Stop() ends it earlier
/// From 204 on, answers contain no file, except 206.
constexpr long kNoContent = 204, kPartialContent = 206;

// Returns "" when the header is missing. The -1 selects the last answer, so headers of earlier
// redirects are not read.
std::string Header(CURL* handle, const char* name) {
    curl_header* header = nullptr;
    const CURLHcode found = curl_easy_header(handle, name, 0, CURLH_HEADER, -1, &header);
    return found == CURLHE_OK ? header->value : "";
}

}  // namespace

// The state of one Run() call. It refers to the request and the flag, and libcurl holds its
// address, so it must not move.
struct WebTransfer::Running {
    const Request& request;
    const std::atomic<bool>& isStopped;
    CURL* handle = curl_easy_init();
    char reason[CURL_ERROR_SIZE] = "";
    std::string refusal;
    bool hasBegun = false, isPart = false;
    int64_t received = 0;

    Running(const Request& request, const std::atomic<bool>& isStopped)
        : request(request), isStopped(isStopped) {
        SetWebOptions(handle, request.address, reason);
        // Makes statuses from 400 on fail, so error pages do not reach Receive().
        curl_easy_setopt(handle, CURLOPT_FAILONERROR, 1L);
        curl_easy_setopt(handle, CURLOPT_FILETIME, 1L);
        curl_easy_setopt(handle, CURLOPT_NOBODY, request.isHeadOnly ? 1L : 0L);
        if (!request.mayUseProxy) curl_easy_setopt(handle, CURLOPT_PROXY, "");
        // Both ends are inclusive. libcurl copies the text, so a temporary string is enough.
        if (request.range)
            curl_easy_setopt(handle, CURLOPT_RANGE,
                             Format("{0}-{1}", request.range->first, request.range->last).c_str());
        curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, &Receive);
        curl_easy_setopt(handle, CURLOPT_WRITEDATA, this);
    }
    Running(const Running&) = delete;
    ~Running() { curl_easy_cleanup(handle); }

    static size_t Receive(char* bytes, size_t, size_t count, void* running) {
        // Reporting 0 bytes makes libcurl cancel the transfer.
        return static_cast<Running*>(running)->ReceiveBytes({bytes, count}) ? count : 0;
    }

    bool ReceiveBytes(std::string_view bytes) {
        if (isStopped || !Begin()) return false;
        received += static_cast<int64_t>(bytes.size());
        // Checked before the bytes are passed on, so the caller never gets more than it requested.
        if (isPart && received > RequestedLength())
            return Refuse("the server sent more than requested");
        return !request.receive || request.receive(bytes);
    }

    // Checks the answer and calls `begin` once; later calls return at once.
    bool Begin() {
        if (hasBegun) return true;
        long status = 0;
        curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, &status);
        isPart = status == kPartialContent;
        if (status >= kNoContent && !isPart)
            return Refuse(Format("the server sent no file, but status {0}", status));
        // This also refuses a part when no range was requested, so code after a successful Begin()
        // may use the range whenever `isPart` is set.
        if (isPart && !IsRequestedRange(Header(handle, "Content-Range")))
            return Refuse("the server sent another part than requested");
        hasBegun = true;
        return !request.begin || request.begin(!isPart) || Refuse("the caller rejected the answer");
    }

    /// `contentRange` looks like "bytes 0-99/200".
    bool IsRequestedRange(std::string_view contentRange) const {
        return request.range && contentRange.starts_with(Format(
                                    "bytes {0}-{1}/", request.range->first, request.range->last));
    }
    // Bytes 100 to 199 are 199 - 100 + 1 = 100 bytes.
    int64_t RequestedLength() const { return request.range->last - request.range->first + 1; }

    bool Refuse(std::string_view why) {
        refusal = why;
        return false;
    }

    /// Returns the reason for a failure; empty on success.
    std::string End(CURLcode result) {
        // The order matters: stopping and refusing also make libcurl report an error, which would
        // hide the real reason.
        if (isStopped) return "stopped";
        if (!refusal.empty()) return refusal;
        if (result != CURLE_OK) return *reason ? reason : curl_easy_strerror(result);
        if (request.isHeadOnly) return "";
        // An empty file brings no call of Receive(), so its answer is checked here.
        if (!Begin()) return refusal;
        return isPart && received < RequestedLength() ? "the server sent less than requested" : "";
    }
};

WebTransfer::WebTransfer() : m_Client(MakeWebClient()) {}

WebTransfer::~WebTransfer() {
    // Run() must have returned by now, as it uses the client to its end.
    curl_multi_cleanup(static_cast<CURLM*>(m_Client));
}

bool WebTransfer::Run(const Request& request) {
    auto* const client = static_cast<CURLM*>(m_Client);
    Running running(request, m_IsStopped);
    curl_multi_add_handle(client, running.handle);
    int count = 1;
    while (!m_IsStopped) {
        curl_multi_perform(client, &count);
        if (count == 0) break;
        // Sleeps until there is network activity, a wake-up or the timeout.
        curl_multi_poll(client, nullptr, 0, kWaitMilliseconds, nullptr);
    }
    // After Stop() there may be no message. The substitute code does not show, as End() checks the
    // flag first.
    const CURLMsg* const message = curl_multi_info_read(client, &count);
    m_Reason = running.End(message ? message->data.result : CURLE_ABORTED_BY_CALLBACK);

    curl_off_t length = -1, time = -1;
    curl_easy_getinfo(running.handle, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &length);
    curl_easy_getinfo(running.handle, CURLINFO_FILETIME_T, &time);
    m_Length = length;
    m_LastModified = time;
    // The handle must leave the client before `running` cleans it up.
    curl_multi_remove_handle(client, running.handle);
    return m_Reason.empty();
}

void WebTransfer::Stop() {
    // Set before the wake-up; otherwise Run() could wake, see the old value and go back to sleep.
    m_IsStopped = true;
    curl_multi_wakeup(static_cast<CURLM*>(m_Client));
}

}  // namespace engine
