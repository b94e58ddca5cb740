/*
 * Runs two developer components in a headless engine against a local web server that records what
 * it receives. One component fetches a page, saves it under the temporary folder and relies on the
 * saved copy afterwards; the other posts an account to a configured address when its button is
 * clicked. Requests finish while the loop is being stepped, so the tests wait on a condition
 * instead of a fixed number of frames.
 */
#include "app/developer/FootBalHistory.h"

#include <gtest/gtest.h>

#include <chrono>

#include "TemporaryFolder.h"
#include "WebServer.h"
#include "engine/Engine.h"
#include "engine/controls/Selectable.h"
#include "engine/framework/Web.h"
#include "engine/objects/Classes.h"
#include "engine/objects/Loop.h"
#include "engine/objects/Object.h"
#include "engine_core/Settings.h"
#include "platform/FaceSDKMono.h"

namespace {

class DeveloperToolsTest : public testing::Test {
  protected:
    // Settings are reloaded before and after each test, because the tests change shared settings
    // with SetText.
    DeveloperToolsTest() {
        engine::Start({.headless = true});
        engine::Settings::Reload();
        engine::Classes::Get().Add<FootBalEntry>("FootBalEntry");
        engine::Classes::Get().Add<FaceSDKMono>("FaceSDKMono");
    }
    ~DeveloperToolsTest() override {
        engine::Loop::Reset();
        engine::Web::Reset();
        engine::Settings::Reload();
    }

    // Steps the engine while it waits, for at most 20 seconds of real time. The condition is
    // evaluated once more at the end, so a timeout returns false.
    static bool WaitUntil(const std::function<bool()>& condition) {
        const auto deadline = std::chrono::steady_clock::now() + std::chrono::seconds(20);
        while (!condition() && std::chrono::steady_clock::now() < deadline)
            engine::Loop::Step(0.01f);
        return condition();
    }

    TemporaryFolder m_Folder;
    std::atomic<int> m_RequestCount = 0;
    std::string m_LastRequest;
    // Declared last so that it is destroyed first, while the fields used by its handler still
    // exist.
    WebServer m_Server{[this](const std::string& request) {
        // Stored before the counter rises: a test that has seen the new count can read the
        // complete request.
        m_LastRequest = request;
        ++m_RequestCount;
        return WebServer::MakeResponse("<p>比赛时间</p>");
    }};
};

TEST_F(DeveloperToolsTest, DownloadsAPageFromTheConfiguredSiteOnce) {
    // Each call creates a new component and steps ten frames, enough for it to start and decide
    // whether to send a request.
    const auto enter = [] {
        auto* entry = engine::Object::Create("entry")->Add<FootBalEntry>();
        for (int i = 0; i < 10; ++i) engine::Loop::Step(0.01f);
        return entry;
    };
    enter();
    EXPECT_EQ(m_RequestCount, 0) << "no site is configured";

    engine::Settings::SetText("FootBal.Host", m_Server / "");
    enter();
    // The folder name 2024011 is the same issue number that the request must carry.
    const std::string file = m_Folder / "Footbal/2024011/spf";
    ASSERT_TRUE(WaitUntil([&] { return engine::Files::Exists(file); }));
    EXPECT_EQ(engine::Files::Read(file), "<p>比赛时间</p>");
    EXPECT_NE(m_LastRequest.find("issue=2024011?timestamp="), std::string::npos);
    EXPECT_EQ(m_LastRequest.find("Cookie"), std::string::npos);
    EXPECT_NE(m_LastRequest.find("User-Agent: Mozilla/5.0"), std::string::npos) << m_LastRequest;

    // The third component leaves its request type at MAX, and the server's count stays at 1.
    EXPECT_EQ(enter()->m_FootBalHistory.requestType, RequestType::MAX);
    EXPECT_EQ(m_RequestCount, 1) << "the page is already saved";
}

TEST_F(DeveloperToolsTest, MarksAnAccountWithoutLoggingItsEmailAddress) {
    engine::Settings::SetText("FaceSDK.Url", m_Server / "flag");
    engine::Object* object = engine::Object::Create("tool");
    auto* button = object->Add<engine::Button>();
    auto* tool = object->Add<FaceSDKMono>();
    tool->m_EmailAddr = "anna@example.com";
    // Capturing spans the click and the arrival of the request, so anything logged while sending
    // is included.
    testing::internal::CaptureStderr();
    button->onClick.Raise();
    EXPECT_TRUE(WaitUntil([this] { return m_RequestCount == 1; }));
    const std::string log = testing::internal::GetCapturedStderr();
    EXPECT_EQ(log.find("anna"), std::string::npos) << log;
    // The full address must still reach the server; only the log has to hide it.
    EXPECT_NE(m_LastRequest.find(
                  R"({"gameid":"all","tarnel":"anna@example.com","login_channel":"vellune",)"
                  R"("as_age_range_v2":1})"),
              std::string::npos);
    // An address with nothing before the @ gets the same three asterisks.
    EXPECT_EQ(FaceSDKUtil::Masked("@x"), "***@x");
}

}  // namespace
