/*
 * Tests the login panel for automatic test battles in a client connected to a local test server.
 * The fixture writes a small panel to the content folder, loads it and copies it into the
 * interface; the test then types and taps like a user.
 */
#include "app/PlayingClient.h"
#include "app/developer/UIBattleInspector.h"
#include "engine/drawing/Camera.h"
#include "net/BattleAutoTestDebug.h"

namespace {

using engine::Object;

// A value such as "@server" binds a field of the component to the node of that name; the tests
// look up the same names.
constexpr char kPanel[] = R"(<node name="test" rect="fill">
  <UIBattleAutoTestLogin m_ServerText="@server" m_StartBtn="@start" m_InputField="@account" m_InputField2="@mate"/>
  <node name="server"><Text/></node>
  <node name="account"><InputField/></node>
  <node name="mate"><InputField/></node>
  <node name="start" size="200 80"><Graphic hit="true"/><Button/></node>
</node>)";

/// A device for automatic test battles, at its login screen.
struct BattleAutoTestTest : PlayingClient {
    BattleAutoTestTest() {
        engine::Files::Write(content + "/Assets/Res/test.prefab", kPanel);
        // Set before the panel is created, since its text shows the server and port.
        UIMainContext::LoginServerIP = "127.0.0.1";
        UIMainContext::LoginServerPort = server.Port();
        Object::Create("driver")->Add<BattleAutoTestDebug>();
        const auto drawn = engine::Assets::LoadNow<engine::Template>("Assets/Res/test.prefab");
        panel = engine::Copy(drawn->Root(),
                             UIManager::Instance()->GetLayerRoot(UICanvasLayer::Special));
        // Gives the new components time to start before a test uses them.
        Wait(0.1f);
    }
    void PressStart() const { EXPECT_TRUE(engine::Pointer::Tap(panel->Child("start"))); }

    Object* panel;
};

TEST_F(BattleAutoTestTest, LogsInWithTheEnteredAccount) {
    EXPECT_EQ(panel->Child("server")->Get<engine::Text>()->GetText(),
              engine::Format("Server:127.0.0.1,port:{0}", server.Port()));
    // With an empty account field, the press may only log a message; debug mode must stay off.
    PressStart();
    EXPECT_EQ(CountInLog("UIBattleAutoTestLogin m_InputField text is null!"), 1);
    EXPECT_FALSE(BattleAutoTestDebug::IsDebugMode());

    panel->Child("account")->Get<engine::InputField>()->SetText("robot");
    PressStart();
    EXPECT_TRUE(BattleAutoTestDebug::IsDebugMode());
    EXPECT_EQ(UIManager::Instance()->GetCamera()->clearFlags, engine::ClearFlags::Depth)
        << "battles would have no background";
    EXPECT_TRUE(WaitUntilShown("UILoginCreateRole")) << Log();
    EXPECT_EQ(UIMainContext::AccountID, "robot");
}

}  // namespace
