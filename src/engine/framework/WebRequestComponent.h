#pragma once

#include <any>
#include <string>

#include "engine/framework/FrameworkComponent.h"
#include "engine/framework/Web.h"

namespace engine {

struct WebRequestSuccess {
    std::string address;
    std::string bytes;
    std::any userData;
};

struct WebRequestFailure {
    std::string address;
    std::string message;
    std::any userData;
};

/// Sends web requests and reports the answers with the two events. To wait for an answer, use Web.
class WebRequestComponent : public FrameworkComponent {
  public:
    void Request(const std::string& address, std::any userData = {},
                 const Web::Headers& headers = {});
};

}  // namespace engine
