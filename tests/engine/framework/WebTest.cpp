/*
 * Sends web requests to a small server inside the test process and checks what comes back. Serve
 * chooses an answer by the requested path and otherwise returns the request itself, so that a test
 * can read in the body what was sent. Requests complete while the loop is stepped, hence the
 * helpers that step until a condition holds. Other tests cover proxies, name lookup, coroutines
 * and the events of the web component.
 */
#include "engine/framework/Web.h"

#include <dlfcn.h>
#include <gmock/gmock.h>
#include <netdb.h>

#include <chrono>
#include <thread>

#include "WebServer.h"
#include "engine/Engine.h"
#include "engine/framework/EventComponent.h"
#include "engine/framework/WebRequestComponent.h"
#include "engine/objects/Loop.h"
#include "engine/objects/Object.h"

/// Replaces the system's function, to add a name for which no name server answers.
extern "C" int getaddrinfo(const char* name, const char* service, const addrinfo* hints,
                           addrinfo** found) {
    // RTLD_NEXT finds the definition that comes after this one in the search order. Calling the
    // function by its name would end up here again. The static keeps the result, so the search is
    // done once.
    static const auto original =
        reinterpret_cast<decltype(&getaddrinfo)>(dlsym(RTLD_NEXT, "getaddrinfo"));
    // The name may be null, which getaddrinfo permits, and a string_view must not be made from
    // null.
    if (!name || std::string_view(name) != "silent.example")
        return original(name, service, hints, found);
    // Blocks the calling thread for twice the second that ResetDoesNotWaitForDnsLookup allows, so
    // a reset that waited for the lookup would be noticed.
    std::this_thread::sleep_for(std::chrono::seconds(2));
    return EAI_AGAIN;
}

namespace engine {
namespace {

using testing::HasSubstr;
using testing::StartsWith;

// The blanks around each path make it match as a whole in the request line "GET /moved HTTP/1.1",
// and not as part of a longer path.
std::string Serve(const std::string& request) {
    if (request.find(" /moved ") != std::string::npos)
        return "HTTP/1.1 302 Found\r\nLocation: /there\r\nContent-Length: 0\r\n\r\n";
    if (request.find(" /to-file ") != std::string::npos)
        return "HTTP/1.1 302 Found\r\nLocation: file:///etc/passwd\r\nContent-Length: 0\r\n\r\n";
    if (request.find(" /missing ") != std::string::npos)
        return WebServer::MakeResponse("no such page", "404 Not Found");
    // Announces 10 bytes but sends 4, so the client must notice that the body was cut short.
    if (request.find(" /broken ") != std::string::npos)
        return "HTTP/1.1 200 OK\r\nContent-Length: 10\r\n\r\nhalf";
    if (request.find(" /short ") != std::string::npos) return WebServer::MakeResponse("12345");
    return WebServer::MakeResponse(request);
}

class Visitor : public Component {
  public:
    std::string body;
    // The request is taken by value, so the coroutine keeps its own handle while it is suspended.
    // A reference would dangle, since the caller passes a temporary.
    Routine Visit(WebRequest request) {
        co_await request.Done();
        body = request->body;
    }
};

class WebTest : public testing::Test {
  protected:
    WebTest() { Start({.headless = true}); }
    ~WebTest() override {
        // Members are destroyed after this body, so the server still exists while the requests are
        // dropped.
        Web::Reset();
        Loop::Reset();
    }

    // Steps the loop until the condition holds or 20 s of real time are over. It does not report a
    // time-out itself; the expectation that follows has to fail then.
    static void StepUntil(const std::function<bool()>& isDone) {
        const auto deadline = std::chrono::steady_clock::now() + std::chrono::seconds(20);
        while (!isDone() && std::chrono::steady_clock::now() < deadline) Loop::Step(0.01f);
    }
    // Returns the reference it was given, so it can be used within an expression, even on a
    // temporary request.
    static const WebRequest& Done(const WebRequest& request) {
        StepUntil([&] { return request->isDone; });
        return request;
    }

    WebServer m_Server{&Serve};
};

TEST_F(WebTest, SendsMethodHeadersAndBody) {
    const WebRequest get = Web::Get(m_Server / "there", {"Accept-Language: zh-CN"});
    // Even a quick answer is not visible before the loop has been stepped.
    EXPECT_FALSE(get->isDone);
    EXPECT_EQ(Done(get)->error, "");
    EXPECT_THAT(get->body, StartsWith("GET /there HTTP"));
    EXPECT_THAT(get->body, HasSubstr("Accept-Language: zh-CN\r\n"));
    EXPECT_THAT(get->body, HasSubstr("User-Agent: "));
    EXPECT_THAT(get->body, HasSubstr("Accept-Encoding: identity"));

    const std::string json = R"({"gameid":"all"})";
    const Web::Headers isJson = {"Content-Type: application/json"};
    // Both requests are made while the list is built, so they are already under way together when
    // the first is awaited.
    for (const auto& [method, request] :
         {std::pair("POST", Web::Post(m_Server / "there", json, isJson)),
          std::pair("DELETE", Web::Delete(m_Server / "there", json, isJson))}) {
        EXPECT_THAT(Done(request)->body, StartsWith(method));
        EXPECT_THAT(request->body, HasSubstr("Content-Type: application/json\r\n"));
        EXPECT_THAT(request->body, HasSubstr("\r\n\r\n" + json));
    }
    // The server answers /moved with a redirect, so the echoed request shows the address that was
    // asked for second.
    const WebRequest moved = Web::Get(m_Server / "moved");
    EXPECT_THAT(Done(moved)->body, StartsWith("GET /there"));
}

TEST_F(WebTest, ReportsHttpAndConnectionErrors) {
    const WebRequest missing = Web::Get(m_Server / "missing");
    EXPECT_EQ(Done(missing)->error, "HTTP error 404");
    EXPECT_EQ(missing->status, 404);
    EXPECT_EQ(missing->body, "no such page");
    // The cases differ in where they fail: a body cut short, a redirect from the web to a file, a
    // file address given directly, a refused connection and malformed addresses.
    for (const std::string& address :
         {m_Server / "broken", m_Server / "to-file", std::string("file:///etc/passwd"),
          std::string("http://127.0.0.1:1/"), std::string("nonsense:"), std::string()}) {
        const WebRequest request = Web::Get(address);
        EXPECT_NE(Done(request)->error, "") << address;
    }
}

TEST_F(WebTest, EnforcesTrustedAddressesAndSizeLimit) {
    const auto ask = [this](const char* path, const WebLimits& limits) {
        // The lambda returns the error by value, so the text outlives the temporary request.
        return Done(Web::Get(m_Server / path, {}, {}, limits))->error;
    };
    // Allows the address that redirects but not its target. Asking for "moved" therefore passes
    // the first check and must fail at the second, for /there.
    const WebLimits onlyMoved{
        .isAllowed = [](std::string_view address) { return address.ends_with("/moved"); }};
    EXPECT_THAT(ask("there", onlyMoved), HasSubstr("not trusted"));
    EXPECT_THAT(ask("moved", onlyMoved), HasSubstr("not trusted")) << "redirects are checked, too";
    // The limit is inclusive: the body "12345" passes with 5 and fails with 4.
    EXPECT_EQ(ask("short", {.maxBytes = 5}), "");
    EXPECT_THAT(ask("short", {.maxBytes = 4}), HasSubstr("too long"));
    // The page has 12 bytes and is too long as well, but the HTTP error is the one reported.
    EXPECT_EQ(ask("missing", {.maxBytes = 4}), "HTTP error 404");
}

TEST_F(WebTest, UsesProxyExceptForThisMachine) {
    // The test server plays the proxy. A client sends a proxy the full address in the request
    // line, which tells the two ways apart in the echoed request.
    setenv("http_proxy", (m_Server / "").c_str(), 1);
    setenv("no_proxy", "intern.example", 1);  // replaces the system's NO_PROXY, too
    // The exception list does not name this machine, and yet the request must go to it directly.
    const WebRequest here = Web::Get(m_Server / "there");
    const WebRequest elsewhere = Web::Get("http://updates.example/there");
    EXPECT_THAT(Done(here)->body, StartsWith("GET /there"));
    EXPECT_THAT(Done(elsewhere)->body, StartsWith("GET http://updates.example/there"));
    // The environment belongs to the whole process and would affect the requests of later tests.
    unsetenv("http_proxy");
    unsetenv("no_proxy");
}

TEST_F(WebTest, ResetDoesNotWaitForDnsLookup) {
    Web::Get("http://silent.example/");
    // Gives the request a chance to start its lookup before the reset.
    Loop::Step(0.01f);
    const auto begin = std::chrono::steady_clock::now();
    Web::Reset();
    EXPECT_LT(std::chrono::steady_clock::now() - begin, std::chrono::seconds(1));
}

TEST_F(WebTest, RoutinesCanAwaitRequests) {
    Visitor* visitor = Object::Create("visitor")->Add<Visitor>();
    visitor->Start(visitor->Visit(Web::Get(m_Server / "there")));
    StepUntil([&] { return !visitor->body.empty(); });
    EXPECT_THAT(visitor->body, StartsWith("GET /there"));
}

TEST_F(WebTest, ReportsEveryRequestToSubscribers) {
    Object* framework = Object::Create("framework");
    auto* events = framework->Add<EventComponent>();
    auto* web = framework->Add<WebRequestComponent>();
    std::string log;
    events->Subscribe<WebRequestSuccess>([&](const WebRequestSuccess& answer) {
        // The second request passes another pointer as its user data, so its answer reaches the
        // same subscriber but is not taken for its own.
        log += IsFrom(answer.userData, this) ? "mine " : "another's ";
    });
    events->Subscribe<WebRequestFailure>(
        [&](const WebRequestFailure& answer) { log += answer.message; });
    web->Request(m_Server / "there", this);
    // Each answer is awaited before the next request is made, which fixes the order of the log.
    StepUntil([&] { return log == "mine "; });
    web->Request(m_Server / "there", web);
    StepUntil([&] { return log == "mine another's "; });
    web->Request(m_Server / "missing", this);
    StepUntil([&] { return log.ends_with("404"); });
    EXPECT_EQ(log, "mine another's HTTP error 404");
}

}  // namespace
}  // namespace engine
