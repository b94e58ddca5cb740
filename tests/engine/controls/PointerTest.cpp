/*
 * Checks which objects receive pointer events, and in what order, when fingers and the mouse act
 * on a canvas. Small components log the events they handle into one shared string, and the set of
 * methods each overrides decides which events it can take. Tests build a scene from markup, feed
 * input, step the loop so that the input is handled, and compare the log. Later tests cover
 * several fingers, cancelled touches, double taps on windows that open or close, and the Return
 * key.
 */
#include "engine/controls/PointerEvent.h"

#include <gmock/gmock.h>

#include "TestScreen.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Graphic.h"
#include "engine/controls/Toggle.h"
#include "engine/drawing/Camera.h"

namespace engine {
namespace {

// Shared by all logging components, so it shows the order of events across objects. The fixture
// empties it for each test.
std::string s_Log;

void LogEvent(const Component* component, const char* event) {
    // One entry reads "button.down", and entries are separated by a space.
    s_Log += (s_Log.empty() ? "" : " ") + component->Owner()->Name() + "." + event;
}

// Has no click method, so a click on its object is left to another component or to an ancestor.
class TakesPress : public Component {
  public:
    void PointerDown(PointerEvent&) override { LogEvent(this, "down"); }
    void PointerUp(PointerEvent&) override { LogEvent(this, "up"); }
};

class TakesClicks : public Component {
  public:
    void PointerClick(PointerEvent&) override { LogEvent(this, "click"); }
};

// Without press and click methods, so presses on the list itself leave no trace in the log, and
// only drags do.
class TakesDrags : public Component {
  public:
    void DragBegin(PointerEvent&) override { LogEvent(this, "begin"); }
    void DragEnd(PointerEvent&) override { LogEvent(this, "end"); }
};

// Keeps every press, click and drag that begins on its object from reaching the list around it.
class TakesAll : public Component {
  public:
    void PointerDown(PointerEvent&) override { LogEvent(this, "down"); }
    void PointerUp(PointerEvent&) override { LogEvent(this, "up"); }
    void PointerClick(PointerEvent&) override { LogEvent(this, "click"); }
    void DragBegin(PointerEvent&) override { LogEvent(this, "begin"); }
    void DragEnd(PointerEvent&) override { LogEvent(this, "end"); }
    void Drop(PointerEvent&) override { LogEvent(this, "drop"); }
};

class TakesHover : public Component {
  public:
    void PointerEnter(PointerEvent&) override { LogEvent(this, "enter"); }
    void PointerExit(PointerEvent&) override { LogEvent(this, "exit"); }
    void Scroll(PointerEvent&) override { LogEvent(this, "scroll"); }
};

class ClosesOnPress : public Component {
  public:
    // Destroys its own component along with the object, in the middle of the event, so nothing of
    // it may be used after this call.
    void PointerDown(PointerEvent&) override { DestroyNow(Owner()); }
};

/// A list from 100 to 500 on both axes, with entries of 100 x 100: a button at 100, a slot that
/// handles everything at 200, a text with a link on a panel at 300, a plain picture at 400.
constexpr const char* kList = R"(
    <node name="list" anchors="0 0 0 0" pivot="0 0" pos="100 100" size="400 400">
      <Graphic hit="true"/><TakesDrags/><TakesHover/>
      <node name="button" anchors="0 0 0 0" pivot="0 0" pos="0 0" size="100 100">
        <TakesPress/><TakesClicks/>
        <node name="icon" rect="fill"><Graphic hit="true"/></node>
      </node>
      <node name="slot" anchors="0 0 0 0" pivot="0 0" pos="100 100" size="100 100">
        <Graphic hit="true"/><TakesAll/>
      </node>
      <node name="panel" anchors="0 0 0 0" pivot="0 0" pos="200 200" size="100 100">
        <TakesPress/>
        <node name="link" rect="fill"><Graphic hit="true"/><TakesClicks/></node>
      </node>
      <node name="picture" anchors="0 0 0 0" pivot="0 0" pos="300 300" size="100 100">
        <Graphic hit="true"/><ClosesOnPress/>
      </node>
    </node>)";

class PointerTest : public TestScreen {
  protected:
    PointerTest() {
        // The markup refers to these classes by name, so they are added before a test calls Show.
        Classes& classes = Classes::Get();
        classes.Add<TakesPress>("TakesPress");
        classes.Add<TakesClicks>("TakesClicks");
        classes.Add<TakesDrags>("TakesDrags");
        classes.Add<TakesAll>("TakesAll");
        classes.Add<TakesHover>("TakesHover");
        classes.Add<ClosesOnPress>("ClosesOnPress");
        s_Log.clear();
    }

    static std::string TakeLog() { return std::exchange(s_Log, {}); }

    /// Shows the canvas on a screen with smaller pixels, with the mouse in a corner.
    static float SetPixelsPerUnit(int pixels) {
        Screen::SetResolution(750 * pixels, 1334 * pixels);
        // The corner lies outside the list, so the next gesture has to enter it and starts its log
        // with "list.enter".
        Input::FeedPointer({}, false);
        Loop::Step(0.02f);
        // Drops what the move to the corner has caused, such as leaving the list after the gesture
        // before.
        s_Log.clear();
        return static_cast<float>(pixels);
    }
};

struct Gesture {
    // Also the suffix of the test's name, so it consists of letters only.
    const char* name;
    // In units of the canvas. The test multiplies them by the pixels per unit.
    Vec2 from, to;
    const char* expected;
};

class PointerCases : public PointerTest, public testing::WithParamInterface<Gesture> {};

TEST_P(PointerCases, EventsGoToNearestAncestorThatHandlesThem) {
    Show(kList);
    const std::string hover = "list.enter ";
    for (const int pixelsPerUnit : {1, 3}) {
        const float scale = SetPixelsPerUnit(pixelsPerUnit);
        // With 3 pixels per unit the jitter of 15 units becomes 45 pixels and must still be a
        // click, so the threshold for a drag has to be measured in units, not in pixels.
        Pointer::DragFromTo(GetParam().from * scale, GetParam().to * scale, 2);
        EXPECT_EQ(TakeLog(), hover + GetParam().expected) << pixelsPerUnit;
    }
}

// A move of 15 units is still a click, and one of 20 begins a drag. If the drag goes to another
// object, here the list, the pressed one gets its release without a click. The slot handles its
// own drag, so it is also clicked if the finger lifts over it. Press and click are looked up
// separately: on the link the panel takes the press and the link the click.
INSTANTIATE_TEST_SUITE_P(
    Controls, PointerCases,
    testing::Values(
        Gesture{"Click", {150, 150}, {150, 150}, "button.down button.up button.click"},
        Gesture{"ClickWithJitter", {150, 150}, {165, 150}, "button.down button.up button.click"},
        Gesture{"DragOfTheListBehind",
                {150, 150},
                {170, 150},
                "button.down button.up list.begin list.end"},
        Gesture{"DragThatTheSlotKeeps",
                {250, 250},
                {270, 250},
                "slot.down slot.begin slot.up slot.click slot.end"},
        Gesture{"PressTheSlotAndLiftElsewhere",
                {250, 250},
                {150, 150},
                "slot.down slot.begin slot.up slot.end"},
        Gesture{"LinkOnAPanel", {350, 350}, {350, 350}, "panel.down panel.up link.click"},
        Gesture{"DragOfTheListItself", {150, 450}, {250, 450}, "list.begin list.end"}),
    [](const auto& info) { return std::string(info.param.name); });

TEST_F(PointerTest, HandlerMayDestroyPressedObject) {
    Show(kList);
    // The press destroys the picture, so the release that follows has to cope with a target that
    // no longer exists.
    EXPECT_TRUE(Pointer::Tap({450, 450}));
    EXPECT_EQ(m_Canvas->Find("list/picture"), nullptr);
}

TEST_F(PointerTest, ClickReachesAllHandlersWhenButtonHidesItself) {
    Show(
        R"(<node name="close" size="100 100"><Graphic hit="true"/><Button/><TakesClicks/></node>)");
    // The button comes first on its object, so the object is already inactive when the second
    // component's turn comes.
    Find<Button>("close")->onClick.Add([] { Object::FindActive("close")->SetActive(false); });
    EXPECT_TRUE(Pointer::Tap("close"));
    EXPECT_FALSE(Object::FindActive("close"));
    EXPECT_EQ(TakeLog(), "close.click");
}

TEST_F(PointerTest, TracksFingersIndependently) {
    Show(kList);
    Input::FeedPointer({250, 250}, true, 0);
    Loop::Step(0.02f);
    // 50 units further, enough to begin the slot's drag while the other finger comes down.
    Input::FeedPointer({300, 250}, true, 0);
    Input::FeedPointer({150, 150}, true, 1);
    Loop::Step(0.02f);
    Input::FeedPointer({150, 150}, false, 1);
    Loop::Step(0.02f);
    // Each finger enters the list for itself, hence two entries. Lifting finger 1 clicks the
    // button and leaves the list, and the drag of finger 0 goes on without an end.
    EXPECT_EQ(TakeLog(),
              "list.enter slot.down slot.begin list.enter button.down button.up "
              "button.click list.exit");
}

TEST_F(PointerTest, FingerThatRestsOnAButtonWhileAnotherPressesOneDoesNotClick) {
    Show(std::string(kList) + R"(
        <node name="next" anchors="0 0 0 0" pivot="0 0" pos="600 600" size="100 100">
          <Graphic hit="true"/><Button/>
        </node>)");
    constexpr Vec2 kNext{650, 650}, kLink{350, 350};  // the link is no button
    const struct {
        std::vector<Vec2> taps;
        float duration;
        bool clicks;
    } cases[] = {{{kNext}, 0.1f, true},
                 {{kNext}, 0.5f, false},
                 {{kNext, kLink}, 0.5f, false},
                 {{kLink}, 0.5f, true}};
    for (const auto& [taps, duration, clicks] : cases) {
        Input::FeedPointer({150, 150}, true, 1);
        Loop::Step(0.02f);
        // Made by another pointer while finger 1 stays down on the list's button.
        for (const Vec2 tap : taps) Pointer::Tap(tap);
        Loop::Run(duration);
        // Leaves just the events of lifting finger 1 to compare.
        s_Log.clear();
        Input::FeedPointer({150, 150}, false, 1);
        Loop::Step(0.02f);
        EXPECT_EQ(TakeLog(), clicks ? "button.up button.click list.exit" : "button.up list.exit");
    }
}

TEST_F(PointerTest, FingersLiftedInOneFrameClickInTheirOrder) {
    Show(kList);
    // Both assignments of finger numbers are tried, as an order by number would pass one of them
    // by chance.
    for (const int first : {0, 1}) {
        Input::FeedPointer({150, 150}, true, first);
        Input::FeedPointer({250, 250}, true, 1 - first);
        Loop::Step(0.02f);
        s_Log.clear();
        // The slot's finger is lifted first, so the slot's events must come first whichever number
        // it has.
        Input::FeedPointer({250, 250}, false, 1 - first);
        Input::FeedPointer({150, 150}, false, first);
        Loop::Step(0.02f);
        // Only the start is compared, because finger 1 leaves the list as well when it is lifted.
        EXPECT_THAT(TakeLog(), testing::StartsWith("slot.up slot.click button.up button.click"));
    }
}

TEST_F(PointerTest, CancelledTouchEndsWithoutClick) {
    Show(kList);
    Input::FeedPointer({150, 150}, true, 1);
    Loop::Step(0.02f);
    // The button still gets its release, so that it does not stay pressed, but no click.
    Input::FeedCancel(1);
    Loop::Step(0.02f);
    EXPECT_EQ(TakeLog(), "list.enter button.down button.up list.exit");
}

TEST_F(PointerTest, CancelledDragDropsNothing) {
    Show(kList);
    // The second position is 20 units further, which begins a drag.
    for (const float x : {250.0f, 270.0f}) {
        Input::FeedPointer({x, 250}, true);
        Loop::Step(0.02f);
    }
    Input::FeedCancel(0);
    Loop::Step(0.02f);
    // The pointer is still over the slot, where lifting it would have clicked. After a cancel
    // neither click nor drop follows, but the drag is ended.
    EXPECT_EQ(TakeLog(), "list.enter slot.down slot.begin slot.up slot.end");
}

TEST_F(PointerTest, ReportsMouseEnterScrollAndExit) {
    Show(kList);
    Input::FeedPointer({150, 150}, false);
    Loop::Step(0.02f);
    Input::FeedScroll({0, 1});
    Loop::Step(0.02f);
    Input::FeedPointer({50, 50}, false);
    Loop::Step(0.02f);
    // The mouse is over the button's icon, but the list is the nearest ancestor that handles
    // hovering and scrolling. The last position lies outside the list.
    EXPECT_EQ(TakeLog(), "list.enter list.scroll list.exit");
}

/// Takes all touches except those in a hole.
class HoleMask : public Graphic, public HitFilter {
  public:
    static void Describe(Fields& f) {
        f.Base<Graphic>();
        // Lets the markup set the object by its path.
        f("hole", &HoleMask::hole);
    }
    bool Accepts(Vec2 screen, const Camera* camera) const override {
        // A refused point goes on to whatever lies behind the mask. The hole must be set, as it is
        // used without a check.
        return !hole->Box()->ContainsScreenPoint(screen, camera);
    }
    Ref<Object> hole;
};

// The mask comes after the list and so lies above it. Its hole has the place and size of the
// list's button, from 100 to 200, so the slot next to it stays covered.
TEST_F(PointerTest, TapThroughMaskHoleReachesButtonBelow) {
    Classes::Get().Add<HoleMask>("HoleMask");
    Show(std::string(kList) + R"(
        <node name="mask" rect="fill"><HoleMask hit="true" hole="@Canvas/mask/hole"/>
          <node name="hole" anchors="0 0 0 0" pivot="0 0" pos="100 100" size="100 100"/></node>)");
    EXPECT_TRUE(Pointer::Tap("list/button"));
    EXPECT_FALSE(Pointer::Tap("list/slot"));
    EXPECT_EQ(TakeLog(), "list.enter button.down button.up button.click");
}

TEST_F(PointerTest, DoubleTapDoesNothingMoreWhenFirstTapOpenedOrClosedWindow) {
    // Long enough that the next tap no longer counts as part of a double tap.
    constexpr float kAWhile = 0.4f;
    Show(R"(<node name="open" rect="fill"><Graphic hit="true"/><Button/></node>
            <node name="window" rect="fill" active="false">
              <node name="back" rect="fill"><Graphic hit="true"/><Button/></node>
              <node name="buy" anchors="0 0 0 0" pivot="0 0" size="100 100"><Graphic hit="true"/>
                <TakesClicks/></node></node>)");
    Object* window = m_Canvas->Child("window");
    Find<Button>("open")->onClick.Add([window] { window->SetActive(true); });
    Find<Button>("window/back")->onClick.Add([window] { window->SetActive(false); });
    for (const Vec2 place : {Vec2{50, 50}, {300, 50}}) {  // under the button, and beside it
        Pointer::Tap(place);
        Loop::Step(1);  // the window opens slowly, and the player has tapped meanwhile
        // Lies 5 units from the first tap. At the first place it would hit "buy", at the second
        // "back", which would close the window again.
        Pointer::Tap(place + Vec2{5, 0});
        EXPECT_TRUE(window->IsActive());
        EXPECT_EQ(TakeLog(), "");
        Pointer::Tap({500, 50});
        EXPECT_FALSE(window->IsActive()) << "a tap elsewhere is meant for the dialog";
        // Would reach "open" behind the closed window and show it once more.
        Pointer::Tap({500, 50});
        EXPECT_FALSE(window->IsActive()) << "the tap that closed it was a double tap";
        Loop::Run(kAWhile);
    }
    // Three whole taps are fed in the first three frames, but each frame handles only a press or a
    // release, so the last ones are handled when the window is already open. They must be judged
    // by when they were made.
    for (int frame = 0; frame < 6; ++frame) {
        for (const bool isDown : {true, false})
            if (frame < 3) Input::FeedPointer({50, 50}, isDown);
        Loop::Step(0.2f);  // handles half a tap
    }
    EXPECT_EQ(TakeLog(), "") << "all these taps were made before the player saw the window";
    Loop::Run(kAWhile);
    // The same place works once the player has had time to see the window.
    Pointer::Tap({50, 50});
    EXPECT_EQ(TakeLog(), "buy.click");
}

TEST_F(PointerTest, DoubleTapThatDestroysWindowPressesNoButtonCloseBy) {
    Show(R"(<node name="buy" anchors="0 0 0 0" pivot="0 0" size="100 100"><Graphic hit="true"/>
              <TakesClicks/></node>
            <node name="window" rect="fill"><Graphic hit="true"/><Button/></node>)");
    Object* window = m_Canvas->Child("window");
    window->Get<Button>()->onClick.Add([window] { Destroy(window); });
    const float scale = SetPixelsPerUnit(3);
    // Hits the window beside "buy", which ends at 100, and destroys it.
    Pointer::Tap(Vec2{120, 50} * scale);
    // Now over "buy", 40 units from the first tap. On this screen that is 120 pixels, so nearness
    // has to be measured in units as well.
    Pointer::Tap(Vec2{80, 50} * scale);
    EXPECT_EQ(TakeLog(), "");
}

TEST_F(PointerTest, QuickTapsCloseConsecutivePopUps) {
    // Unlike the windows in the two tests above, these pop-ups have a veil, and a second quick tap
    // at the same place is accepted.
    Show(R"(<node name="first" rect="fill"><Graphic hit="true"/><Veil/><Button/></node>
            <node name="second" rect="fill" active="false">
              <Graphic hit="true"/><Veil/><Button/></node>)");
    Object *first = m_Canvas->Child("first"), *second = m_Canvas->Child("second");
    first->Get<Button>()->onClick.Add([=] {
        first->SetActive(false);
        second->SetActive(true);
    });
    second->Get<Button>()->onClick.Add([=] { second->SetActive(false); });
    // The first tap swaps the pop-ups and the second closes the new one, with no pause between
    // them.
    for (int tap = 0; tap < 2; ++tap) Pointer::Tap({50, 50});
    EXPECT_FALSE(first->IsActive() || second->IsActive());
}

TEST_F(PointerTest, ReturnKeyDoesNotRepeatTheLastTap) {
    Show(R"(<node name="buy" size="100 100"><Graphic hit="true"/><Button/></node>
            <node name="skip" size="100 100" pos="0 200"><Graphic hit="true"/><Toggle/></node>)");
    int bought = 0;
    Find<Button>("buy")->onClick.Add([&] { ++bought; });
    for (const char* tapped : {"buy", "skip"}) {
        // The tap could leave the control selected, and Return would then press it again.
        EXPECT_TRUE(Pointer::Tap(tapped));
        Input::FeedKey(KeyCode::Return, true);
        Input::FeedKey(KeyCode::Return, false);
        Loop::Run(0.1f);
    }
    EXPECT_EQ(bought, 1);
    // A repeated tap would have switched the toggle off again.
    EXPECT_TRUE(Find<Toggle>("skip")->IsChecked());
}

TEST_F(PointerTest, ButtonsWorkWithoutOtherCameraOrEventSystem) {
    Show(R"(<node name="ok" size="100 100"><Graphic hit="true"/><Button/></node>)");
    // A camera and an object named like an event system come and go. The button must neither
    // depend on them nor stop working when they are destroyed.
    Object::Create("Camera")->Add<Camera>();
    Object::Create("EventSystem");
    int clicks = 0;
    Find<Button>("ok")->onClick.Add([&clicks] { ++clicks; });

    DestroyNow(Object::FindActive("Camera"));
    DestroyNow(Object::FindActive("EventSystem"));
    EXPECT_TRUE(Pointer::Tap("ok"));
    EXPECT_EQ(clicks, 1);
}

}  // namespace
}  // namespace engine
