#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/Routine.h"
#include "engine_core/Callback.h"

namespace engine {

struct WebResponse {
    bool isDone = false;
    int status = 0;  // 0 when no server answered
    std::string body;
    /// Empty on success. Statuses from 400 on are errors, too.
    std::string error;
    /// The server's certificate is not valid. Mostly, this device's date is wrong, or its network
    /// answers in place of the server until the player logs in.
    bool hasInvalidCertificate = false;
};

/// A running request, or its answer. Routines can wait for it:
///
///     const WebRequest request = Web::Post(address, json, {"Content-Type: application/json"});
///     co_await request.Done();
///     if (request->error.empty()) Show(request->body);
///
/// Destroying it does not cancel the request.
class WebRequest {
  public:
    explicit WebRequest(std::shared_ptr<const WebResponse> response)
        : m_Response(std::move(response)) {}
    Routine::Wait Done() const {
        return Until([response = m_Response] { return response->isDone; });
    }
    const WebResponse* operator->() const { return m_Response.get(); }

  private:
    std::shared_ptr<const WebResponse> m_Response;
};

/// Limits for requests whose answers change the client or could fill its memory.
struct WebLimits {
    int64_t maxBytes = 64 << 20;
    /// Called for each address, including redirects; false cancels the request. Null allows all.
    bool (*isAllowed)(std::string_view address) = nullptr;
};

/// An http and https client. Answers arrive at the start of a frame, never within the call.
class Web {
  public:
    using Headers = std::vector<std::string>;  // "Name: value"
    using Then = Callback<void(const WebResponse&)>;

    static WebRequest Get(const std::string& address, const Headers& headers = {}, Then then = {},
                          const WebLimits& limits = {});
    static WebRequest Post(const std::string& address, std::string_view body,
                           const Headers& headers = {}, Then then = {});
    static WebRequest Delete(const std::string& address, std::string_view body = {},
                             const Headers& headers = {}, Then then = {});

    /// Delivers the answers, at the start of a frame.
    static void DeliverAnswers();
    /// For tests. Drops all requests without calling their callbacks.
    static void Reset();
};

}  // namespace engine
