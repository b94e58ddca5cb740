#include "engine/framework/WebOptions.h"

namespace engine {
namespace {

constexpr long kMaxRedirects = 5;
/// Large files may take long, but not without receiving anything for this time.
constexpr long kIdleTimeout = 30;

}  // namespace

bool IsOnThisMachine(std::string_view address) {
    return address.starts_with("http://127.0.0.1:") || address.starts_with("http://localhost:");
}

void SetWebOptions(CURL* handle, const std::string& address, char* reason) {
    // A request over https must not be redirected to http, where others could change the answer.
    const bool isSafe = curl_strnequal(address.c_str(), "https:", 6);
    curl_easy_setopt(handle, CURLOPT_URL, address.c_str());
    // Some servers reject requests without a name.
    curl_easy_setopt(handle, CURLOPT_USERAGENT, "tidewall");
    // Otherwise servers may compress their answers. Nothing is decoded, as some servers name an
    // encoding that they have not used.
    curl_easy_setopt(handle, CURLOPT_ACCEPT_ENCODING, "identity");
    curl_easy_setopt(handle, CURLOPT_HTTP_CONTENT_DECODING, 0L);
    curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(handle, CURLOPT_REDIR_PROTOCOLS_STR, isSafe ? "https" : "http,https");
    // The proxy is the one set in the environment. It cannot reach servers on this machine.
    if (IsOnThisMachine(address)) curl_easy_setopt(handle, CURLOPT_NOPROXY, "127.0.0.1,localhost");
    curl_easy_setopt(handle, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(handle, CURLOPT_MAXREDIRS, kMaxRedirects);
    curl_easy_setopt(handle, CURLOPT_CONNECTTIMEOUT, kIdleTimeout);
    curl_easy_setopt(handle, CURLOPT_LOW_SPEED_TIME, kIdleTimeout);
    curl_easy_setopt(handle, CURLOPT_LOW_SPEED_LIMIT, 1L);
    curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
    // Otherwise cancelling a request would block the game until the name server answers.
    curl_easy_setopt(handle, CURLOPT_QUICK_EXIT, 1L);
    curl_easy_setopt(handle, CURLOPT_ERRORBUFFER, reason);
}

CURLM* MakeWebClient() {
    static const CURLcode started = curl_global_init(CURL_GLOBAL_ALL);
    return started == CURLE_OK ? curl_multi_init() : nullptr;
}

}  // namespace engine
