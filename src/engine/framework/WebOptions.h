#pragma once

#include <curl/curl.h>

#include <string>

namespace engine {

/// What all transfers have in common, whoever drives them. `reason` holds CURL_ERROR_SIZE bytes.
void SetWebOptions(CURL* handle, const std::string& address, char* reason);

/// A client that drives transfers, ready to be used on any thread.
CURLM* MakeWebClient();

}  // namespace engine
