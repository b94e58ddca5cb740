#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/Routine.h"
#include "engine_core/Callback.h"

namespace engine {

struct WebAnswer {
    bool isDone = false;
    int status = 0;  // 0 when no server answered
    std::string body;
    /// Empty when all went well; statuses from 400 on are errors too.
    std::string error;
};

/// A request under way, or its answer. Routines wait for it:
///
///     const WebRequest request = Web::Post(address, json, {"Content-Type: application/json"});
///     co_await request.Done();
///     if (request->error.empty()) Show(request->body);
///
/// Dropping it leaves the request alone.
class WebRequest {
  public:
    explicit WebRequest(std::shared_ptr<const WebAnswer> answer) : m_Answer(std::move(answer)) {}
    Routine::Wait Done() const {
        return Until([answer = m_Answer] { return answer->isDone; });
    }
    const WebAnswer* operator->() const { return m_Answer.get(); }

  private:
    std::shared_ptr<const WebAnswer> m_Answer;
};

/// For answers that the client is changed by, or that nobody is to fill its memory with.
struct WebTerms {
    int64_t mostBytes = 64 << 20;
    /// Asked for each address, those included to which an answer sends on. None: all may be used.
    bool (*mayUse)(std::string_view address) = nullptr;
};

/// The client for http and https. Answers come at the start of a frame, never inside the call.
class Web {
  public:
    using Headers = std::vector<std::string>;  // "Name: value"
    using Then = Callback<void(const WebAnswer&)>;

    static WebRequest Get(const std::string& address, const Headers& headers = {}, Then then = {},
                          const WebTerms& terms = {});
    static WebRequest Post(const std::string& address, std::string_view body,
                           const Headers& headers = {}, Then then = {});
    static WebRequest Delete(const std::string& address, std::string_view body = {},
                             const Headers& headers = {}, Then then = {});

    /// At the start of a frame.
    static void Answer();
    /// Forgets all requests; nobody hears of them. For tests.
    static void Reset();
};

}  // namespace engine
