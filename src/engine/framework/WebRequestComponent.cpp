/*
 * Sends a GET request through Web and announces the answer as a success or failure event, with the
 * address and userData by which receivers can recognise it.
 */
#include "engine/framework/WebRequestComponent.h"

#include "engine/framework/EventComponent.h"

namespace engine {

void WebRequestComponent::Request(const std::string& address, std::any userData,
                                  const Web::Headers& headers) {
    Web::Get(address, headers, [address, userData](const WebResponse& response) {
        if (response.error.empty())
            EventComponent::Announce(WebRequestSuccess{address, response.body, userData});
        else
            EventComponent::Announce(WebRequestFailure{address, response.error, userData});
    });
}

}  // namespace engine
