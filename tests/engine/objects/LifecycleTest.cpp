/*
 * Pins down the order in which components get their callbacks when objects are activated, moved,
 * copied and destroyed, also from within other callbacks. Logging components append the owner's
 * name and a sign to a shared log, and a test compares the log with the expected string. An action
 * can be stored under a log entry; it runs as soon as that entry is written, which is how tests
 * interfere in the middle of a callback. Cases without frames come from a table, the others step
 * the loop.
 */
#include <gtest/gtest.h>

#include <functional>
#include <map>

#include "TestLog.h"
#include "engine/canvas/RectTransform.h"
#include "engine/objects/Loop.h"
#include "engine/objects/Object.h"
#include "engine_core/Clock.h"

namespace engine {
namespace {

constexpr float kFrame = 0.02f;

std::map<std::string, std::function<void()>> s_Actions;  // run when their key is logged

/// Logs its callbacks: "a+" created, "a!" enabled, "a1" first frame, "a." disabled, "a-"
/// destroyed.
class LoggingComponent : public Component {
  public:
    void Created() override { AddToLog("+"); }
    void Enabled() override { AddToLog("!"); }
    void FirstFrame() override { AddToLog("1"); }
    void Disabled() override { AddToLog("."); }
    void Destroyed() override { AddToLog("-"); }

  protected:
    void AddToLog(const char* what) {
        // The text is put together first, because the action below may destroy the owner.
        const std::string entry = Owner()->Name() + what;
        // Qualified because the member of the same name hides the free function.
        engine::AddToLog(entry);
        // The stored action is swapped for an empty one before it is called, so it runs once, even
        // if it causes the same entry again.
        if (const auto action = s_Actions.find(entry); action != s_Actions.end())
            std::exchange(action->second, [] {})();
    }
};

// Also logs the callbacks of a step, in which "x" for the fixed step comes before "f" for the
// frame and "l" for the late frame.
class Busy : public LoggingComponent {
  public:
    void FixedStep() override { AddToLog("x"); }
    void Frame() override { AddToLog("f"); }
    void LateFrame() override { AddToLog("l"); }
};

/// a has the children b and d, b has the child c; each has one component. Inactive at first.
struct Tree {
    Object *a = Object::Create("a"), *b, *c, *d;
    LoggingComponent* onB;

    Tree() {
        // Must come before the first component is added. Under an inactive root nothing is created
        // or enabled, so building the tree logs nothing.
        a->SetActive(false);
        a->Add<LoggingComponent>();
        b = Object::Create("b", a);
        onB = b->Add<LoggingComponent>();
        c = Object::Create("c", b);
        c->Add<LoggingComponent>();
        d = Object::Create("d", a);
        d->Add<LoggingComponent>();
    }
};

class Lifecycle : public testing::Test {
  protected:
    ~Lifecycle() override {
        // The actions go first: the reset may destroy objects and log entries, and an action
        // stored by the finished test would then use its dead local variables. What the reset logs
        // is thrown away last.
        s_Actions.clear();
        Loop::Reset();
        TakeLog();
    }
};

struct Case {
    const char* name;
    // A plain function pointer, so the lambdas in the table capture nothing and get the tree as an
    // argument.
    void (*act)(Tree& tree);
    const char* expected;
};

class LifecycleCases : public Lifecycle, public testing::WithParamInterface<Case> {};

TEST_P(LifecycleCases, CallbacksRunInExpectedOrder) {
    Tree tree;
    // Makes sure that the expected text covers what the case does and nothing from building the
    // tree.
    EXPECT_EQ(TakeLog(), "");
    GetParam().act(tree);
    EXPECT_EQ(TakeLog(), GetParam().expected);
}

void Activate(Tree& tree) {
    tree.a->SetActive(true);
}

/// Activates the tree, and discards the log.
void ActivateQuietly(Tree& tree) {
    Activate(tree);
    TakeLog();
}

// Activation takes two passes, each with parents before children and siblings in order: first "+"
// for the whole tree, then "!". Later changes of state repeat only "." and "!", since a component
// is created once.
INSTANTIATE_TEST_SUITE_P(
    Rules, LifecycleCases,
    testing::Values(
        Case{"Activation", Activate, "a+ b+ c+ d+ a! b! c! d!"},
        Case{"SettingTheSameStateAgain",
             [](Tree& t) { ActivateQuietly(t), Activate(t), t.onB->SetOn(true); }, ""},
        Case{"SwitchedOffIsCreatedOnly",
             [](Tree& t) { t.onB->SetOn(false), Activate(t), t.onB->SetOn(true); },
             "a+ b+ c+ d+ a! c! d! b!"},
        Case{"InactiveChildWaits",
             [](Tree& t) { t.b->SetActive(false), Activate(t), t.b->SetActive(true); },
             "a+ d+ a! d! b+ c+ b! c!"},
        Case{"DeactivatedAndBack",
             [](Tree& t) { ActivateQuietly(t), t.b->SetActive(false), t.b->SetActive(true); },
             "b. c. b! c!"},
        Case{"PutBelowAnInactiveObject",
             [](Tree& t) {
                 // The detour leads out of the active tree and back, so b and c are disabled and
                 // enabled, but not created again.
                 ActivateQuietly(t);
                 Object* off = Object::Create("off");
                 off->SetActive(false);
                 t.b->SetParent(off);
                 t.b->SetParent(t.a);
             },
             "b. c. b! c!"},
        Case{"AddedToAnActiveObject",
             [](Tree& t) { ActivateQuietly(t), t.a->Add<LoggingComponent>(); }, "a+ a!"},
        Case{"AddedToAnInactiveObject", [](Tree& t) { t.a->Add<LoggingComponent>(); }, ""},
        Case{"CopyOfAnActiveTree", [](Tree& t) { ActivateQuietly(t), Copy(t.b); }, "b+ c+ b! c!"},
        Case{"CopyOfAnInactiveTree", [](Tree& t) { Copy(t.a)->SetActive(true); },
             "a+ b+ c+ d+ a! b! c! d!"},
        Case{"Destroyed", [](Tree& t) { ActivateQuietly(t), DestroyNow(t.b); }, "b. c. b- c-"},
        Case{"DestroyedBeforeItWasCreated", [](Tree& t) { DestroyNow(t.a); }, ""},
        Case{"DestroyedComponent", [](Tree& t) { ActivateQuietly(t), DestroyNow(t.onB); }, "b. b-"},
        Case{"RefusesToBeSwitchedOff",
             [](Tree& t) {
                 ActivateQuietly(t);
                 // Switching the component on from inside its last Disabled must not revive it:
                 // neither "b!" nor a second "b." may follow.
                 s_Actions["b."] = [&t] { t.onB->SetOn(false), t.onB->SetOn(true); };
                 DestroyNow(t.onB);
             },
             "b. b-"},
        Case{"DeactivatesItselfWhenCreated",
             [](Tree& t) {
                 // Once b is inactive, its child c is no longer reached and gets no callback,
                 // while the sibling d goes on as usual.
                 s_Actions["b+"] = [&t] { t.b->SetActive(false); };
                 Activate(t);
             },
             "a+ b+ d+ a! d!"},
        Case{"SwitchesAChildOffWhenEnabled",
             [](Tree& t) {
                 // The first pass is already complete, so b and c have been created. They were not
                 // enabled yet, so they get neither "!" nor ".".
                 s_Actions["a!"] = [&t] { t.b->SetActive(false); };
                 Activate(t);
             },
             "a+ b+ c+ d+ a! d!"},
        Case{"DestroysItselfWhenEnabled",
             [](Tree& t) {
                 // b has been enabled and is therefore disabled before its destruction; c was
                 // still waiting and gets only "c-".
                 s_Actions["b!"] = [&t] { DestroyNow(t.b); };
                 Activate(t);
             },
             "a+ b+ c+ d+ a! b! b. b- c- d!"},
        Case{"MovesAChildOutWhenDisabled",
             [](Tree& t) {
                 ActivateQuietly(t);
                 // b leaves the tree before its turn comes. At the top level it stays active, so
                 // neither b nor c is disabled.
                 s_Actions["a."] = [&t] { t.b->SetParent(nullptr); };
                 t.a->SetActive(false);
             },
             "a. d."},
        Case{"SavesAChildFromDestruction",
             [](Tree& t) {
                 ActivateQuietly(t);
                 // The whole tree has been disabled by the time a is destroyed. The rescued b and
                 // c are enabled again at the top level, and only d follows a into destruction.
                 s_Actions["a-"] = [&t] { t.b->SetParent(nullptr); };
                 DestroyNow(t.a);
             },
             "a. b. c. d. a- b! c! d-"},
        Case{"DestroysItsParentWhenDestroyed",
             [](Tree& t) {
                 ActivateQuietly(t);
                 // The destruction of b is still under way when that of its parent begins. The
                 // inner call deals with a and d only; b and c must not be handled a second time.
                 s_Actions["c-"] = [&t] { DestroyNow(t.a); };
                 DestroyNow(t.b);
             },
             "b. c. b- c- a. d. a- d-"},
        Case{"InsideATemplate",
             [](Tree& t) {
                 // Components in a template get no callbacks at all, neither on activation nor on
                 // destruction.
                 t.a->SetParent(Object::CreateTemplate("t"));
                 Activate(t);
                 t.b->SetActive(false);
                 DestroyNow(t.a->Root());
             },
             ""}),
    [](const auto& info) { return std::string(info.param.name); });

TEST_F(Lifecycle, CallsFirstFrameBeforeOtherFrameCallbacks) {
    Object::Create("a")->Add<Busy>();
    TakeLog();
    // b is created during the frame callback of a. It is created and enabled at once and gets its
    // first frame before its late frame, but it joins too late for the fixed step and the frame.
    s_Actions["af"] = [] { Object::Create("b")->Add<Busy>(); };
    Loop::Step(kFrame);
    EXPECT_EQ(TakeLog(), "a1 ax af b+ b! b1 al bl");

    // With the time standing still the fixed step is left out, while the frame callbacks continue.
    // The scale is restored before the check, as it applies to the whole clock.
    Clock::SetTimeScale(0);
    Loop::Step(kFrame);
    Clock::SetTimeScale(1);
    EXPECT_EQ(TakeLog(), "af bf al bl");
}

TEST_F(Lifecycle, DelaysFirstFrameCallbackWhileDisabled) {
    Busy* a = Object::Create("a")->Add<Busy>();
    a->SetOn(false);
    Loop::Step(kFrame);
    TakeLog();
    // The step before found the component disabled, so its first frame is still due. Switching it
    // repeatedly must not make it come twice.
    a->SetOn(true);
    a->SetOn(false);
    a->SetOn(true);
    Loop::Step(kFrame);
    EXPECT_EQ(TakeLog(), "a! a. a! a1 ax af al");
}

TEST_F(Lifecycle, ReactivationDuringFrameKeepsCallOrder) {
    Object* a = Object::Create("a");
    a->Add<Busy>();
    Object::Create("b")->Add<Busy>();
    Loop::Step(kFrame);
    TakeLog();
    // Enabling a again must neither give it a second frame callback in this step nor move it
    // behind b, so the log goes on with "bf al bl".
    s_Actions["af"] = [a] { a->SetActive(false), a->SetActive(true); };
    Loop::Step(kFrame);
    EXPECT_EQ(TakeLog(), "ax bx af a. a! bf al bl");
}

class Late : public Busy {
  public:
    // The other classes here set no order and run before this one.
    static void Describe(Fields& f) { f.Order(10); }
};

TEST_F(Lifecycle, CallsClassesWithAHigherOrderLater) {
    Object::Create("late")->Add<Late>();
    Object::Create("a")->Add<Busy>();
    Loop::Step(kFrame);
    TakeLog();
    // Although b is created last, it comes before "late" in each phase, so the order counts across
    // objects and not the time of creation.
    Object::Create("b")->Add<Busy>();
    TakeLog();
    Loop::Step(kFrame);
    EXPECT_EQ(TakeLog(), "b1 ax bx latex af bf latef al bl latel");
}

TEST_F(Lifecycle, DestroyTakesEffectAtEndOfFrame) {
    Tree tree;
    ActivateQuietly(tree);
    const Ref<Object> b = tree.b;
    const Ref<LoggingComponent> onB = tree.onB;
    s_Actions["b-"] = [&] { EXPECT_TRUE(b && onB); };  // references are still valid in Destroyed
    // Destroy only marks the object. It stays active, can be found and even gets its first frame,
    // until the end of the step disables and destroys it with its child.
    Destroy(tree.b);
    EXPECT_TRUE(b->IsActive());
    EXPECT_EQ(tree.a->Find("b"), b);
    Loop::Step(kFrame);
    EXPECT_EQ(TakeLog(), "a1 b1 c1 d1 b. c. b- c-");
    EXPECT_EQ(tree.a->ChildCount(), 1);
    // Both references turn false with the destruction, and using one throws instead of touching a
    // dead object.
    EXPECT_FALSE(b || onB);
    EXPECT_THROW(b->Name(), DeadReference);
}

/// Like a button whose handler closes its own window.
class Closing : public Component {
  public:
    void Frame() override {
        // Shows that the component counts as destroyed right after the call, although its memory
        // and that of its owner remain readable until the frame ends.
        const Ref<Closing> self = this;
        DestroyNow(Owner()->Root());
        after = self ? "alive" : Owner()->Name() + m_Member;
    }
    // Static, because the component no longer exists when the test reads the result.
    static inline std::string after;

  private:
    std::string m_Member = " with its members, for this frame";
};

TEST_F(Lifecycle, HandlerMayContinueAfterDestroyingItsWindow) {
    Object::Create("button", Object::Create("window"))->Add<Closing>();
    Loop::Step(kFrame);
    EXPECT_EQ(Closing::after, "button with its members, for this frame");
}

class DestroysTreeOnResize : public Busy {
  public:
    // Destroys the whole tree, including this component, while the change that caused the call is
    // still going on.
    void RectChanged() override { DestroyNow(Owner()->Root()); }
};

TEST_F(Lifecycle, ObjectDestroyedWhileReparentedIsDisabledFirst) {
    Object* panel = Object::Create("panel");
    panel->AddBox()->SetSizeDelta({7, 7});
    panel->SetActive(false);
    Object* a = Object::Create("a");
    // Filling the parent makes the box of a depend on the panel, so moving it below the panel
    // changes its size and triggers the destruction inside SetParent.
    a->AddBox()->FillParent();
    a->Add<DestroysTreeOnResize>();
    TakeLog();
    a->SetParent(panel);
    // The new parent is inactive, so a was about to be disabled anyway. It must still get "a."
    // before "a-", and each of them once.
    EXPECT_EQ(TakeLog(), "a. a-");
    Loop::Step(kFrame);
    EXPECT_EQ(TakeLog(), "");
}

class UsesNullRef : public Busy {
  public:
    // Never set, so using it in Frame throws.
    Ref<Object> destroyed;
    void Frame() override { destroyed->SetActive(true); }
};

TEST_F(Lifecycle, ExceptionEndsOnlyTheThrowingCallback) {
    // Static, so that the handler needs no capture and refers to nothing that ends with the test.
    static std::string s_Error;
    Loop::SetExceptionHandler([](const std::exception& error) { s_Error = error.what(); });
    Object::Create("a")->Add<UsesNullRef>();
    Object::Create("b")->Add<Busy>();
    TakeLog();
    Loop::Step(kFrame);
    // The handler belongs to the loop and would stay in place for later tests.
    Loop::SetExceptionHandler({});
    // After the exception a still gets its late frame, and b misses none of its callbacks.
    EXPECT_EQ(TakeLog(), "a1 b1 ax bx bf al bl");
    EXPECT_EQ(s_Error, "a component on \"a\": a destroyed object was used");
}

}  // namespace
}  // namespace engine
