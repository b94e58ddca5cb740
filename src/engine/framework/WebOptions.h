#pragma once

#include <curl/curl.h>

#include <string>
#include <string_view>

namespace engine {

/// True for http addresses of servers on this machine.
bool IsOnThisMachine(std::string_view address);

/// Sets the options that all transfers share. `reason` must hold CURL_ERROR_SIZE bytes.
void SetWebOptions(CURL* handle, const std::string& address, char* reason);

/// Creates a libcurl client to run transfers. May be called on any thread.
CURLM* MakeWebClient();

}  // namespace engine
