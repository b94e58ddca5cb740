#include "engine/framework/WebRequestComponent.h"

#include "engine/framework/EventComponent.h"

namespace engine {

void WebRequestComponent::Request(const std::string& address, std::any userData,
                                  const Web::Headers& headers) {
    Web::Get(address, headers, [address, userData](const WebAnswer& answer) {
        if (answer.error.empty())
            EventComponent::Announce(WebRequestSuccess{address, answer.body, userData});
        else
            EventComponent::Announce(WebRequestFailure{address, answer.error, userData});
    });
}

}  // namespace engine
