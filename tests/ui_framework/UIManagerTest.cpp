/*
 * Follows windows through their whole life in UIManager: loading, binding, showing, hiding,
 * closing and being kept or destroyed. TestWindow writes each step to the shared s_Log, and the
 * tests compare that log with the expected order. Loads finish only when the scene settles, so a
 * test can place requests before that point and see how they are merged or dropped. Two static
 * hooks let a test act from inside a running callback, where closing or opening windows is hardest
 * to get right. The fixture clears log and hooks for every test.
 */
#include "ui_framework/UIManager.h"

#include <gmock/gmock.h>

#include "LogCapture.h"
#include "engine/canvas/RectTransform.h"
#include "ui_framework/UIWindowDependsWidgetCfg.h"
#include "ui_framework/WindowScene.h"

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

constexpr UIMessage<int> kItemChanged{1};

/// What has happened to the windows of the running test.
std::vector<std::string> s_Log;

class TestWindow : public UIIWindow {
  public:
    void OnBindProperty() override { Record("bind"); }
    void Created() override {
        Record("created");
        // Registers once per instance, as Created does not run again when a kept window is shown
        // again.
        RegisterMessage(kItemChanged, &TestWindow::OnBagItemChanged);
    }
    void OnOpen() override {
        // The pointer is null when the window was opened without a string, and the log then has a
        // bare "open".
        const auto* param = Param<std::string>();
        Record("open" + (param ? " " + *param : ""));
    }
    void OnShow() override { Record("show"); }
    void OnHide() override {
        Record("hide");
        // The base method runs before the hook, so a hook that closes or reopens the window meets
        // it with its own hiding done.
        UIIWindow::OnHide();
        if (onHide) onHide(*this);
    }
    void OnBagItemChanged(int item) {
        Record("item " + std::to_string(item));
        if (onItem) onItem(*this);
    }

    // The hooks are static because the windows are created by the template loader, and a test has
    // no instance to set them on beforehand.
    static inline engine::Callback<void(TestWindow&)> onItem, onHide;

  private:
    void Record(const std::string& what) const { s_Log.push_back(Owner()->Name() + " " + what); }
};

// A window for each memory usage, and one that shows a widget of its own.
constexpr const char *kNormal = "UIBattleWelcome", *kPremium = "UIEquipMain",
                     *kInScene = "UIHallLevelMain", *kReused = "UIBattleItemTips",
                     *kWithWidget = "UIHalidomDesc";

struct UIManagerTest : testing::Test {
    UIManagerTest() {
        engine::Classes::Get().Add<TestWindow>("TestWindow");
        for (const char* name : {kNormal, kPremium, kInScene, kReused, kWithWidget, "UIRedPoint"})
            scene.AddTemplate(name, "<TestWindow/>");
        // Log and hooks outlive a single test, so leftovers of the one before must go.
        s_Log.clear();
        TestWindow::onItem = TestWindow::onHide = {};
    }
    // Returns the log and leaves it empty, so the next check sees only what happened in between.
    std::vector<std::string> TakeLog() { return std::exchange(s_Log, {}); }
    void Open(const char* name) {
        scene.ui.ShowWindow(name);
        scene.Settle();
    }
    WindowScene scene;
    // Refers into scene and must stay declared after it, as members are initialised in that order.
    UIManager& ui = scene.ui;
};

TEST_F(UIManagerTest, BindsAWindowOnceAndShowsItAgainWithANewParameter) {
    ui.ShowWindow(kNormal, std::string("first"));
    // A window counts as visible from the request on, but there is no instance until the load is
    // done.
    EXPECT_TRUE(ui.IsWindowVisable(kNormal));
    EXPECT_FALSE(ui.GetUIWindow(kNormal));
    scene.Settle();
    EXPECT_THAT(TakeLog(), ElementsAre("UIBattleWelcome bind", "UIBattleWelcome created",
                                       "UIBattleWelcome open first", "UIBattleWelcome show"));
    // Showing a window that is already open runs open and show again, without hide or bind. The
    // call without a parameter further down must not bring back "second".
    ui.ShowWindow(kNormal, std::string("second"));
    ui.HideWindow(kNormal);
    ui.ShowWindow(kNormal);
    EXPECT_THAT(TakeLog(), ElementsAre("UIBattleWelcome open second", "UIBattleWelcome show",
                                       "UIBattleWelcome hide", "UIBattleWelcome open",
                                       "UIBattleWelcome show"));
}

TEST_F(UIManagerTest, IgnoresUnknownWindowName) {
    const LogCapture log;
    ui.ShowWindow(std::string("UIGongao"));
    EXPECT_EQ(log.Text(), "");
    EXPECT_THAT(ui.GetAllOpenWindow(), IsEmpty());
}

TEST_F(UIManagerTest, MemoryUsageDecidesWhetherClosedWindowIsKept) {
    // A normal window is gone once closed. The other three stay in memory, but only the premium
    // one also survives DestroyAllWindows.
    const struct {
        const char* name;
        bool staysWhenClosed, staysWhenSceneChanges;
    } cases[] = {{kNormal, false, false},
                 {kPremium, true, true},
                 {kInScene, true, false},
                 {kReused, true, false}};
    for (const auto& [name, staysWhenClosed, staysWhenSceneChanges] : cases) {
        Open(name);
        ui.DisableWindow(name);
        // GetUIWindow finds only open windows, while GetInterface also finds a closed one that is
        // kept.
        EXPECT_FALSE(ui.GetUIWindow(name)) << name;
        EXPECT_EQ(ui.GetInterface(name) != nullptr, staysWhenClosed) << name;
        Open(name);
        EXPECT_TRUE(ui.GetUIWindow(name)) << name;
        ui.DestroyAllWindows();
        EXPECT_EQ(ui.GetInterface(name) != nullptr, staysWhenSceneChanges) << name;
        EXPECT_THAT(ui.GetAllOpenWindow(), IsEmpty()) << name;
    }
}

TEST_F(UIManagerTest, ReopenedWindowMovesToFront) {
    Open(kPremium);
    ui.HideWindow(kPremium);
    engine::Object* kept = ui.GetInterface(kPremium);
    // Created later under the same parent, this object lies in front until the window is opened
    // again.
    engine::Object* younger = engine::Object::Create("younger", kept->Parent());
    Open(kPremium);
    EXPECT_GT(kept->SiblingIndex(), younger->SiblingIndex());
}

TEST_F(UIManagerTest, AppliesRequestsMadeWhileWindowLoads) {
    std::vector<std::string> answered;
    const auto callBack = [&](const std::string& name) { answered.push_back(name); };
    // Delays the loads, so that the calls below reach a window that is not there yet.
    engine::Assets::SetDelay(2);

    ui.ShowWindow(kNormal, std::string("first"), {}, callBack);
    ui.ShowWindow(kNormal, std::string("latest"), {}, callBack);
    scene.Settle();
    EXPECT_THAT(TakeLog(), Contains("UIBattleWelcome open latest"));
    // Both requests share one load. The later parameter wins, but each caller gets its answer.
    EXPECT_THAT(answered, ElementsAre(kNormal, kNormal));

    ui.DestroyWindow(kNormal);
    ui.ShowWindow(kNormal, std::string("lost"), {}, callBack);
    // Destroying the window during its load drops the request: nothing is logged, the caller gets
    // no answer, and the count of the loaded template goes back to 0.
    ui.DestroyWindow(kNormal);
    TakeLog();
    scene.Settle();
    EXPECT_THAT(TakeLog(), IsEmpty());
    EXPECT_EQ(answered.size(), 2u);
    EXPECT_EQ(engine::Assets::CountOf(ui.GetUIPath(kNormal)), 0);

    ui.ShowWindow(kNormal, std::string("lost"));
    ui.DestroyWindow(kNormal);
    // A new request after the destroyed one must open with its own parameter, and the abandoned
    // load may not leave a second count on the template.
    ui.ShowWindow(kNormal, std::string("again"), {}, callBack);
    scene.Settle();
    EXPECT_THAT(TakeLog(), Contains("UIBattleWelcome open again"));
    EXPECT_EQ(answered.size(), 3u);
    EXPECT_EQ(engine::Assets::CountOf(ui.GetUIPath(kNormal)), 1);

    ui.ShowWindow(kReused, {}, {}, callBack);
    // Hiding during the load, unlike destroying, still answers the caller, but the window's
    // methods are not run.
    ui.HideWindow(kReused);
    TakeLog();
    scene.Settle();
    EXPECT_THAT(TakeLog(), IsEmpty());
    EXPECT_EQ(answered.size(), 4u);
}

TEST_F(UIManagerTest, FailedWindowLoadCanBeRetried) {
    const std::string widget = UIManager::PathOf("UIHalidomItem");
    scene.AddTemplate("UIHalidomItem", "");
    // The window needs two templates, its own and that of a widget. Each fails once, and the
    // widget must be released even when only the window's own template was missing.
    for (const std::string& missing : {widget, ui.GetUIPath(kWithWidget)}) {
        LogCapture log;
        bool answered = false;
        engine::Assets::FailOn(missing);
        ui.ShowWindow(kWithWidget, {}, {}, [&](const std::string&) { answered = true; });
        scene.Settle();
        EXPECT_THAT(log.Text(), HasSubstr(missing));
        EXPECT_TRUE(answered);
        EXPECT_FALSE(ui.IsWindowVisable(kWithWidget));
        EXPECT_EQ(engine::Assets::CountOf(widget), 0);

        // The same name has to load now, so a failure may not be remembered.
        engine::Assets::FailOn(missing, false);
        Open(kWithWidget);
        EXPECT_TRUE(ui.GetUIWindow(kWithWidget));
        ui.DestroyWindow(kWithWidget);
    }
    scene.AddTemplate(kReused, "<Canvas/>");  // no window on its root
    Open(kReused);
    EXPECT_FALSE(ui.IsWindowVisable(kReused));
    EXPECT_FALSE(ui.GetInterface(kReused));
}

TEST_F(UIManagerTest, WindowCanCloseItselfInMessageHandler) {
    Open(kNormal);
    bool wentOn = false;
    // The handler closes the window whose method is still running. The object must be inactive but
    // alive until the handler returns, although the manager has already let go of it. The second
    // message then finds no receiver, so "hide" stays the last entry.
    TestWindow::onItem = [&](TestWindow& window) {
        const engine::Ref<engine::Object> object = window.Owner();
        window.Close();
        wentOn = object && !object->IsActive();
    };
    UIManager::PostMessage(kItemChanged, 1);
    EXPECT_TRUE(wentOn);
    EXPECT_FALSE(ui.GetInterface(kNormal));
    UIManager::PostMessage(kItemChanged, 2);
    EXPECT_EQ(s_Log.back(), "UIBattleWelcome hide");
}

TEST_F(UIManagerTest, WindowCanReopenItselfWhileClosing) {
    Open(kNormal);
    // The reference turns null when its object is destroyed, which shows that the window open at
    // the end is a new instance.
    const engine::Ref<engine::Object> last = ui.GetInterface(kNormal);
    TestWindow::onHide = [&](TestWindow& window) { ui.ShowWindow(window.Name()); };
    TakeLog();
    ui.DisableWindow(kNormal);
    scene.Settle();
    EXPECT_FALSE(last);
    EXPECT_TRUE(ui.GetUIWindow(kNormal));
    EXPECT_THAT(TakeLog(), ElementsAre("UIBattleWelcome hide", "UIBattleWelcome bind",
                                       "UIBattleWelcome created", "UIBattleWelcome open",
                                       "UIBattleWelcome show"));
    // The window is still open. With the hook left in place, hiding it during teardown would
    // request it once more.
    TestWindow::onHide = {};
}

TEST_F(UIManagerTest, DestroyAllWindowsLeavesNoWindowOpenedOnHide) {
    Open(kPremium);
    Open(kInScene);
    // Each hidden window closes itself again and asks for another one while the manager is still
    // going through its windows. Neither may disturb the pass, and the new request must not lead
    // to an open window.
    TestWindow::onHide = [&](TestWindow& window) {
        window.Close();
        ui.ShowWindow(kNormal);
    };
    ui.DestroyAllWindows();
    scene.Settle();
    EXPECT_THAT(ui.GetAllOpenWindow(), IsEmpty());
    EXPECT_THAT(ui.GetAllActiveWindow(), IsEmpty());
}

TEST_F(UIManagerTest, MessagesReachShownWindowsNewestFirst) {
    for (const char* name : {kNormal, kPremium, kInScene, kReused}) Open(name);
    ui.HideWindow(kPremium);
    TakeLog();
    // The newest window closes the oldest. The others must still get the message, once.
    TestWindow::onItem = [&](TestWindow&) { ui.DisableWindow(kNormal); };
    // The hidden premium window gets nothing. The second receiver disables the oldest window
    // again, which must not log another "hide".
    UIManager::PostMessage(kItemChanged, 7);
    EXPECT_THAT(TakeLog(), ElementsAre("UIBattleItemTips item 7", "UIBattleWelcome hide",
                                       "UIHallLevelMain item 7"));
    // Showing the hidden window again makes it the newest, so it comes first for message 8.
    ui.ShowWindow(kPremium);
    TakeLog();
    UIManager::PostMessage(kItemChanged, 8);
    EXPECT_THAT(TakeLog(), ElementsAre("UIEquipMain item 8", "UIBattleItemTips item 8",
                                       "UIHallLevelMain item 8"));
}

TEST_F(UIManagerTest, ReconnectRedrawsShownWindowsAndDropsBlockedMessages) {
    for (const char* name : {kNormal, kPremium, kInScene}) Open(name);
    ui.HideWindow(kPremium);
    TakeLog();
    {
        // Messages posted while the blocker lives are dropped and not saved up: no item 7 appears
        // after its scope ends.
        const UIManager::MessageBlocker blocker;
        UIManager::PostMessage(kItemChanged, 7);
    }
    ui.OnNetResume();
    EXPECT_THAT(TakeLog(), ElementsAre("UIBattleWelcome show", "UIHallLevelMain show"));
}

TEST_F(UIManagerTest, BindsNewInstanceAfterLayerWasDestroyed) {
    Open(kInScene);
    // This kind of window is normally kept when closed. After its layer is destroyed, the next
    // opening must bind a new instance and hold the template once, not twice.
    ui.DestroyAllWindowsByLayer(UICanvasLayer::Mainmenu);
    TakeLog();
    Open(kInScene);
    EXPECT_THAT(TakeLog(), ElementsAre("UIHallLevelMain bind", "UIHallLevelMain created",
                                       "UIHallLevelMain open", "UIHallLevelMain show"));
    EXPECT_EQ(engine::Assets::CountOf(ui.GetUIPath(kInScene)), 1);
}

TEST_F(UIManagerTest, WindowSortingOrderStaysWithinItsLayer) {
    // The template's order 1205 must end up as 405, its last two digits on top of the layer's 400.
    // Opening it three times checks that the base is not added again.
    scene.AddTemplate(kNormal, R"(<TestWindow/><Canvas overrideSorting="true" order="1205"/>)");
    for (int shown = 0; shown < 3; ++shown) {
        Open(kNormal);
        EXPECT_EQ(ui.GetInterface(kNormal)->Get<engine::Canvas>()->SortingOrder(), 405);
    }
}

TEST_F(UIManagerTest, EveryWindowWithWidgetsIsRegistered) {
    for (const auto& [window, widgets] : UIWindowDependsWidgetCfg::GetUIDependPathDic())
        EXPECT_TRUE(ui.GetWindowInfo(window)) << window;
}

TEST_F(UIManagerTest, ComputesDifferenceBetweenCanvasAndDesignSize) {
    // Sets the size by hand, so the results do not depend on the screen the test runs with.
    ui.GetLayerRoot(UICanvasLayer::BK)->Box()->SetSizeDelta({800, 1000});
    EXPECT_EQ(ui.GetFScaleWith(), -50);
    EXPECT_EQ(ui.GetIpadScaleWith(), -250.5f);
}

TEST(UIManagerTextTest, CountsCharactersOutsideAsciiTwice) {
    // Characters are counted, not bytes: each of the two Chinese ones takes three bytes but counts
    // 2. The question mark also counts 2 although it is ASCII, so "a?" gives 3.
    const std::pair<const char*, int> cases[] = {
        {"", 0}, {"ab", 2}, {"a?", 3}, {"中文", 4}, {"a中é", 5}};
    for (const auto& [text, length] : cases)
        EXPECT_EQ(UIManager::GetStringLength(text), length) << text;
}

TEST(UIManagerTextTest, ConvertsEscapedLineBreaksAndTabs) {
    // In the raw string the backslashes are real characters. Only \n and \t are converted, while
    // the unknown \x and a lone backslash at the end stay as they are.
    EXPECT_EQ(UIManager::GetReplacedLabelString(R"(a\nb\tc\xd\)"), "a\nb\tc\\xd\\");
}

}  // namespace
