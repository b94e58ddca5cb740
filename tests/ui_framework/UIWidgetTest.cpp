/*
 * Tests windows and their widgets through the UIManager that WindowScene sets up without a
 * display. The fixture registers the component classes, writes the templates, shows one window and
 * lets it load, and the tests then create widgets beneath that window's node. Time moves only when
 * a test runs the engine loop, so delays and effects can be checked at chosen moments. Results are
 * read from counters in the widget classes, from lists filled by callbacks, or from the captured
 * log.
 */
#include "ui_framework/UIWidget.h"

#include <gmock/gmock.h>

#include "LogCapture.h"
#include "engine/controls/Selectable.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/WindowScene.h"
#include "ui_framework/controls/UIOnPress.h"
#include "ui_framework/effects/UIWindowStartEffect.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// Counts binding and initialising separately, so that a test can tell a reused widget, which is
// bound once but may be initialised again, from a newly made one.
class UIEquipScreenItem : public UIWidget {
  public:
    void OnBindProperty() override { ++bound; }
    void OnInit(UIBase* parentGUI) override {
        ++initialised;
        owner = parentGUI;
    }
    int bound = 0, initialised = 0;
    UIBase* owner = nullptr;
};

class UnknownItem : public UIWidget {};

/// Writes down which of its methods are called.
class Lantern : public engine::Component {
  public:
    static void Describe(engine::Fields& f) {
        f.Method("Light", &Lantern::Light);
        f.Method("Glow", &Lantern::Glow);
        f.Method("GoOut", &Lantern::GoOut);
    }
    void Light() { called += "light "; }
    void Glow() { called += "glow "; }
    void GoOut() { called += "out "; }
    std::string called;
};

/// A window whose row in the table lists UIEquipScreenItem.
struct UIWidgetTest : testing::Test {
    UIWidgetTest() {
        auto& classes = engine::Classes::Get();
        classes.Add<UIWindowEmpty>("UIWindowEmpty");
        // Not registered, because the client's own class has the same name.
        engine::ClassOf<UIEquipScreenItem>().name = "UIEquipScreenItem";
        classes.Add<UnknownItem>("UnknownItem");
        scene.AddTemplate("UIEquipScreenItem", R"(<Canvas overrideSorting="true" order="7"/>)");
        scene.AddTemplate("UIEquipScreen", R"(<UIWindowEmpty/><node name="row"/>)");
        scene.ui.ShowWindow("UIEquipScreen");
        // ShowWindow only requests the template, so the loop has to run before GetUIWindow can
        // return the window that the tests rely on.
        scene.Settle();
        window = scene.ui.GetUIWindow("UIEquipScreen");
    }
    WindowScene scene;
    UIIWindow* window = nullptr;
};

TEST_F(UIWidgetTest, ResizesWidgetListAndKeepsExistingWidgets) {
    std::vector<engine::Ref<UIEquipScreenItem>> list;
    window->CreateWidget(window->Owner(), 5, list);
    ASSERT_EQ(list.size(), 5u);
    // These are engine references and not raw pointers, because the third widget is destroyed
    // below and only a reference can then be tested for that.
    const engine::Ref<UIEquipScreenItem> second = list[1], third = list[2];
    EXPECT_EQ(second->owner, window);
    // The template's order of 7 counts from the window's layer: 400, the order WindowScene gives
    // Canvas4, plus 7 makes 407.
    EXPECT_EQ(second->Owner()->Get<engine::Canvas>()->SortingOrder(), 407);

    window->CreateWidget(window->Owner(), 2, list);
    // The loop runs before the check, so the surplus widget need not be gone by the time
    // CreateWidget returns.
    scene.Settle();
    EXPECT_FALSE(third);
    window->CreateWidget(window->Owner(), 3, list);
    ASSERT_EQ(list.size(), 3u);
    // Growing from two to three adds a widget at the end. The second is still the same object, and
    // its OnInit has not run again.
    EXPECT_EQ(list[1], second);
    EXPECT_EQ(second->initialised, 1);
}

TEST_F(UIWidgetTest, ShowsRemainingEntriesWhenOneFails) {
    std::vector<engine::Ref<UIEquipScreenItem>> list;
    std::vector<int> shown;
    window->ShowEntries(window->Owner(), nullptr, list, std::vector{1, 2, 3},
                        [&shown](const UIEquipScreenItem&, int entry) {
                            // ShowEntries has to catch this for each entry. If it escaped, entry 3
                            // would not be shown and the test itself would end here.
                            if (entry == 2) throw engine::DeadReference();
                            shown.push_back(entry);
                        });
    EXPECT_THAT(shown, ElementsAre(1, 3));

    window->CreateWidgetWithRoot(window->Owner(), window->Owner()->Find("missing"), 4, list);
    // The list has grown to four although the root does not exist, since at(3) would otherwise
    // throw std::out_of_range. The new element is an empty reference, and using it throws
    // DeadReference.
    EXPECT_THROW(list.at(3)->OnHide(), engine::DeadReference);
}

TEST_F(UIWidgetTest, NestedWidgetBelongsToTheSameWindow) {
    const auto outer = window->CreateWidget<UIEquipScreenItem>(window->Owner());
    // The inner widget is created through the outer one, so its window has to be found by way of
    // its parent.
    const auto inner = outer->CreateWidget<UIEquipScreenItem>(outer->Owner());
    EXPECT_EQ(inner->GetUIIWindow(), window);
}

TEST_F(UIWidgetTest, LoadsWidgetTemplateNotPreloadedWithWindow) {
    LogCapture log;
    // The template is written after the fixture has shown the window, so it cannot have been
    // loaded along with it. CreateWidget must load it on demand and log nothing.
    scene.AddTemplate("UnknownItem", "<UnknownItem/>");
    EXPECT_TRUE(window->CreateWidget<UnknownItem>(window->Owner()));
    EXPECT_EQ(log.Text(), "");
}

TEST_F(UIWidgetTest, LogsPathOfMissingTemplate) {
    LogCapture log;
    // The class is registered but this test writes no template for it. The template from the test
    // above is gone, as each test has its own scene and folder.
    EXPECT_FALSE(window->CreateWidget<UnknownItem>(window->Owner()));
    EXPECT_THAT(log.Text(), HasSubstr("CreateWidget.Prefab is null: "
                                      "Path:Assets/Res/UI/Prefab/UnknownItem.prefab"));
}

TEST_F(UIWidgetTest, BindsNodeOnceWhenReusedAsWidget) {
    engine::Object* row = window->Owner()->Find("row");
    const auto widget = window->CreateWidgetWithRoot<UIEquipScreenItem>(row);
    // The node already carries a widget, so the second call returns that one: OnBindProperty is
    // not repeated, while OnInit runs for each call.
    EXPECT_EQ(window->CreateWidgetWithRoot<UIEquipScreenItem>(row), widget);
    EXPECT_EQ(widget->bound, 1);
    EXPECT_EQ(widget->initialised, 2);
}

TEST_F(UIWidgetTest, DropsTapsThatFollowTooSoon) {
    std::vector<std::string> tapped;
    for (const char* name : {"a", "b"})
        window->RegisterOnClickDelegate(
            engine::Object::Create(name, window->Owner()),
            [&](engine::Object* object) { tapped.push_back(object->Name()); });
    const auto tap = [&](const char* name) {
        window->Owner()->Find(name)->Get<engine::Button>()->onClick.Raise();
    };
    engine::Loop::Run(1);
    tap("a");
    // This tap is dropped although it is on another button, so the waiting time is shared by the
    // buttons of the window. The tap 0.6 seconds later counts.
    tap("b");
    engine::Loop::Run(0.6f);
    tap("b");
    window->EnableOnClickMutex(false);
    // With the mutex off, a tap directly after another one counts, which gives a, b, a.
    tap("a");
    EXPECT_THAT(tapped, ElementsAre("a", "b", "a"));
}

TEST_F(UIWidgetTest, HeldButtonFiresOnceOrRepeatedly) {
    for (const bool once : {true, false}) {
        auto* button = engine::Object::Create("hold", window->Owner())->Add<UIOnPress>();
        button->invokeOnce = once;
        int presses = 0;
        button->onPress.Add([&] { ++presses; });
        engine::PointerEvent event;
        button->PointerDown(event);
        // After 0.05 seconds the hold is still too short to count as a press.
        engine::Loop::Run(0.05f);
        EXPECT_EQ(presses, 0);
        // Moving off the button does not end the hold: the presses checked next arrive after this
        // call. Only PointerUp stops them.
        button->PointerExit(event);
        engine::Loop::Run(0.5f);
        EXPECT_TRUE(once ? presses == 1 : presses > 1) << presses;
        button->PointerUp(event);
        const int before = presses;
        engine::Loop::Run(0.5f);
        EXPECT_EQ(presses, before);
    }
}

TEST_F(UIWidgetTest, ButtonsCallTheMethodsThatTemplatesChoose) {
    engine::Classes::Get().Add<Lantern>("Lantern");
    engine::Classes::Get().Add<UIOnPress>("UIOnPress");
    engine::Object* shown = scene.Open(R"(
        <node name="lantern"><Lantern/></node>
        <node name="tap"><Button receiver="@lantern" callWhenClicked="Light"/></node>
        <node name="hold"><UIOnPress invokeOnce="true" receiver="@lantern" callWhenDown="Light"
            callWhenPressed="Glow" callWhenReleased="GoOut"/></node>)");
    engine::PointerEvent event;
    shown->Child("tap")->Get<engine::Button>()->PointerClick(event);
    auto* hold = shown->Child("hold")->Get<UIOnPress>();
    hold->PointerDown(event);
    engine::Loop::Run(0.5f);
    hold->PointerUp(event);
    // The first "light" is from the tapped button. The hold adds "light" on the way down, a single
    // "glow" because invokeOnce is set, and "out" on release.
    EXPECT_EQ(shown->Child("lantern")->Get<Lantern>()->called, "light light glow out ");
}

TEST_F(UIWidgetTest, PlaysOpeningEffectEachTimeWindowIsShown) {
    engine::Classes::Get().Add<UIWindowStartEffect>("UIWindowStartEffect");
    scene.AddTemplate("UIBattleWelcome", R"(<UIWindowEmpty/>
        <UIWindowStartEffect uiEffectObject="@part"/>
        <node name="part"><TweenPosition duration="0.5" from="0 0 0" to="100 0 0"/></node>)");
    for (int shown = 0; shown < 2; ++shown) {
        scene.ui.ShowWindow("UIBattleWelcome");
        scene.Settle();
        engine::Object* part = scene.ui.GetUIWindow("UIBattleWelcome")->Owner()->Find("part");
        // Settle runs 0.2 seconds of a 0.5 second movement, so at an even speed the node is at 40
        // at most. In the second round, a position of 100 left over from the first would fail
        // here.
        EXPECT_LT(part->LocalPosition().x, 50);
        engine::Loop::Run(1);
        EXPECT_EQ(part->LocalPosition().x, 100);
        scene.ui.HideWindow("UIBattleWelcome");
    }
}

}  // namespace
