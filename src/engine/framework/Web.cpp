/*
 * Runs http requests on one shared libcurl client without blocking the frame. Send() sets up a
 * Transfer, adds its handle to the client and keeps it in Transfers(). While DeliverAnswers()
 * drives the client, MaySend() checks the addresses and Receive() collects the body; each finished
 * transfer then leaves the list, and Finish() fills in its response and runs the callback. The
 * list and the client are shared without locks, so all calls must come from one thread.
 */
#include "engine/framework/Web.h"

#include <algorithm>
#include <utility>

#include "engine/framework/WebOptions.h"
#include "engine/objects/Callbacks.h"
#include "engine_core/Format.h"

namespace engine {
namespace {

constexpr long kFirstErrorStatus = 400;

// Holds what a request needs until its answer is delivered. libcurl keeps plain pointers to this
// object and to `reason`, so it must stay at one address and leave the client before it is
// destroyed.
struct Transfer {
    CURL* handle = curl_easy_init();
    curl_slist* headers = nullptr;
    // Shared with the WebRequest, which can thus read the answer after the transfer is gone.
    std::shared_ptr<WebResponse> response = std::make_shared<WebResponse>();
    Web::Then then;
    WebLimits limits;
    // Set when Receive() or MaySend() cancels the request, as libcurl's own error would not tell
    // why.
    const char* refusal = nullptr;
    char reason[CURL_ERROR_SIZE] = "";

    Transfer() = default;
    Transfer(const Transfer&) = delete;
    ~Transfer() {
        // The handle goes first, as it refers to the header list, which libcurl does not copy.
        curl_easy_cleanup(handle);
        curl_slist_free_all(headers);
    }
};

std::vector<std::unique_ptr<Transfer>>& Transfers() {
    // Never freed, so requests still running at exit are not destroyed along with the static
    // objects.
    static auto* const transfers = new std::vector<std::unique_ptr<Transfer>>;
    return *transfers;
}

CURLM* Client() {
    static CURLM* const client = MakeWebClient();
    return client;
}

// libcurl's write callback. The unnamed parameter is always 1, so `count` is in bytes. The size is
// checked before appending, so the body never exceeds the limit.
size_t Receive(char* bytes, size_t, size_t count, void* ofTransfer) {
    auto& transfer = *static_cast<Transfer*>(ofTransfer);
    std::string& body = transfer.response->body;
    if (std::cmp_greater(body.size() + count, transfer.limits.maxBytes)) {
        transfer.refusal = "the answer is too long";
        // A result other than `count` makes libcurl cancel the transfer.
        return 0;
    }
    body.append(bytes, count);
    return count;
}

/// Called before each request, including redirects.
int MaySend(void* ofTransfer, char*, char*, int, int) {
    auto& transfer = *static_cast<Transfer*>(ofTransfer);
    const char* address = "";
    curl_easy_getinfo(transfer.handle, CURLINFO_EFFECTIVE_URL, &address);
    if (!transfer.limits.isAllowed || transfer.limits.isAllowed(address)) return CURL_PREREQFUNC_OK;
    transfer.refusal = "it leads to a server that is not trusted";
    return CURL_PREREQFUNC_ABORT;
}

enum class Method { Get, Post, Delete };

WebRequest Send(Method method, const std::string& address, std::string_view body,
                const Web::Headers& headers, Web::Then then, const WebLimits& limits = {}) {
    auto transfer = std::make_unique<Transfer>();
    transfer->limits = limits;
    for (const std::string& header : headers)
        transfer->headers = curl_slist_append(transfer->headers, header.c_str());
    transfer->then = std::move(then);

    CURL* handle = transfer->handle;
    SetWebOptions(handle, address, transfer->reason);
    curl_easy_setopt(handle, CURLOPT_HTTPHEADER, transfer->headers);
    curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, &Receive);
    curl_easy_setopt(handle, CURLOPT_WRITEDATA, transfer.get());
    curl_easy_setopt(handle, CURLOPT_PREREQFUNCTION, &MaySend);
    curl_easy_setopt(handle, CURLOPT_PREREQDATA, transfer.get());
    if (method != Method::Get) {
        // The size must be set first: libcurl copies that many bytes in the next call, and a view
        // need not end with a zero.
        curl_easy_setopt(handle, CURLOPT_POSTFIELDSIZE, static_cast<long>(body.size()));
        curl_easy_setopt(handle, CURLOPT_COPYPOSTFIELDS, body.data());
    }
    // The body options select POST. This replaces just the method's name, so the body is still
    // sent.
    if (method == Method::Delete) curl_easy_setopt(handle, CURLOPT_CUSTOMREQUEST, "DELETE");
    // Sending starts when DeliverAnswers() drives the client, so no callback runs within this
    // call.
    curl_multi_add_handle(Client(), handle);

    // Must come before the move below, which leaves `transfer` null.
    WebRequest request(transfer->response);
    Transfers().push_back(std::move(transfer));
    return request;
}

// `handle` must belong to a listed transfer. The caller receives the ownership, so the handle can
// still be queried after its removal.
std::unique_ptr<Transfer> RemoveTransfer(CURL* handle) {
    auto& transfers = Transfers();
    const auto found = std::ranges::find_if(
        transfers, [handle](const auto& one) { return one->handle == handle; });
    auto transfer = std::move(*found);
    transfers.erase(found);
    curl_multi_remove_handle(Client(), handle);
    return transfer;
}

void Finish(const Transfer& transfer, CURLcode result) {
    WebResponse& response = *transfer.response;
    long status = 0;
    curl_easy_getinfo(transfer.handle, CURLINFO_RESPONSE_CODE, &status);
    response.status = static_cast<int>(status);
    response.hasInvalidCertificate = result == CURLE_PEER_FAILED_VERIFICATION;
    if (status >= kFirstErrorStatus)  // first, as error pages can be too long
        response.error = Format("HTTP error {0}", status);
    else if (transfer.refusal)
        response.error = transfer.refusal;
    else if (result != CURLE_OK)
        response.error = *transfer.reason ? transfer.reason : curl_easy_strerror(result);
    // Set once the other fields are final, as waiting routines read them from then on.
    response.isDone = true;
    Guarded([&] { transfer.then(response); });
}

}  // namespace

WebRequest Web::Get(const std::string& address, const Headers& headers, Then then,
                    const WebLimits& limits) {
    return Send(Method::Get, address, {}, headers, std::move(then), limits);
}

WebRequest Web::Post(const std::string& address, std::string_view body, const Headers& headers,
                     Then then) {
    return Send(Method::Post, address, body, headers, std::move(then));
}

WebRequest Web::Delete(const std::string& address, std::string_view body, const Headers& headers,
                       Then then) {
    return Send(Method::Delete, address, body, headers, std::move(then));
}

void Web::DeliverAnswers() {
    if (Transfers().empty()) return;
    int count = 0;
    curl_multi_perform(Client(), &count);
    while (const CURLMsg* message = curl_multi_info_read(Client(), &count)) {
        // Copied first, as removing the handle from the client invalidates the message.
        const CURLcode result = message->data.result;
        const auto transfer = RemoveTransfer(message->easy_handle);
        // The transfer has left the list by now, so its callback may send new requests.
        Finish(*transfer, result);
    }
}

// The responses of dropped requests keep `isDone` false.
void Web::Reset() {
    while (!Transfers().empty()) RemoveTransfer(Transfers().back()->handle);
}

}  // namespace engine
