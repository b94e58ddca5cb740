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

/// Asks web servers and tells of the answers by the two events. Who wants to wait for one answer
/// uses Web itself.
class WebRequestComponent : public FrameworkComponent {
  public:
    void Request(const std::string& address, std::any userData = {},
                 const Web::Headers& headers = {});
};

}  // namespace engine
