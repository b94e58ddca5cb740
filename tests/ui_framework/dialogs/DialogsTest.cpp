/*
 * Opens the tip, message box, wait spinner and fitted tip from small templates in a WindowScene
 * and checks them with simulated taps and time. A test calls the static functions of a dialog,
 * lets the scene settle or runs the loop for a stated time, and then finds the window by name to
 * look at its parts. Much of it is about timing: how long a window stays, and for how long a tap
 * is ignored and at which place. Clock, pointer and screen are shared by the whole process, so the
 * fixture resets them after every test.
 */
#include <gmock/gmock.h>

#include "engine/canvas/Text.h"
#include "engine/controls/PointerEvent.h"
#include "engine/device/Input.h"
#include "engine/device/Screen.h"
#include "engine_core/Clock.h"
#include "ui_framework/Components.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/WindowScene.h"
#include "ui_framework/dialogs/UICommonFitTips.h"
#include "ui_framework/dialogs/UICommonTips.h"
#include "ui_framework/dialogs/UIMessageBox.h"
#include "ui_framework/dialogs/UIWaitTips.h"

namespace {

// The buttons stand 200 apart and are 90 wide, which leaves a gap of 110. Tests rely on this when
// they tap one button as a place that is clearly not the other. The node names are part of the
// paths that Label and Part look up, so their spelling matters.
constexpr std::string_view kQuestion = R"(<node name="chuangkou">
    <node name="m_TxtContent"><Text/></node><node name="gr">
    <node name="m_BtnCancle" pos="-100 0" size="90 90"><Graphic hit="true"/><Button/>
      <node name="text"><Text/></node></node>
    <node name="m_BtnSure" pos="100 0" size="90 90"><Graphic hit="true"/><Button/>
      <node name="text"><Text/></node></node>
    </node></node>)";

/// Opens by itself, and closes with a tap anywhere.
struct Celebration : UIIWindow {
    void Bind(UIBinder& ui) override {
        // Closing through UITap, and not directly, is what makes a quick second tap at the same
        // place ignored by the window behind.
        ui(close, "m_BtnClose", [this] { UITap::CloseAndIgnoreRepeatedTaps(*this); });
    }
    engine::Ref<engine::Object> close;
};

struct DialogsTest : testing::Test {
    DialogsTest() {
        RegisterFrameworkComponents(engine::Classes::Get());
        engine::Clock::SetRealTime(100);
        // The size of 200 by 80 matters: the help tip test expects offsets of half of it, 100 and
        // 40.
        scene.AddTemplate("UICommonTips", R"(<UICommonTips/>
            <node name="m_BtnClose" rect="fill"><Graphic hit="true"/></node>
            <node name="m_TransNode"><node name="m_TransTipsContent" size="200 80">
              <node name="m_TxtMsg" rect="fill"><Text/></node></node></node>)");
        scene.AddTemplate("UIMessageBox", engine::Format("<UIMessageBox/>{0}", kQuestion));
        scene.AddTemplate(
            "UIWaitTips",
            R"(<UIWaitTips/><node name="m_GoBack"/><node name="m_TxtWhat"><Text/></node>
            <node name="m_GoCircle"/>)");
        scene.AddTemplate("UICommonFitTips", R"(<UICommonFitTips m_contentTxt="@text"/>
            <node name="text"><Text/></node>)");
    }
    ~DialogsTest() override {
        engine::Pointer::Reset();
        engine::Clock::Reset();
        engine::Screen::Reset();
    }

    bool IsOpen(std::string_view name) const { return scene.ui.GetUIWindow(name); }
    // The window must be open, because the result of GetInterface is used without a check. Tests
    // that are not sure of this assert IsOpen first.
    engine::Object* Part(std::string_view window, std::string_view path) const {
        return scene.ui.GetInterface(window)->Find(path);
    }
    std::string Label(const std::string& button) const {
        return Part("UIMessageBox", "chuangkou/gr/" + button + "/text")
            ->Get<engine::Text>()
            ->GetText();
    }
    WindowScene scene;
};

TEST_F(DialogsTest, TipClosesAfterItsTimeAlsoWhilePaused) {
    UICommonTips::Show("");
    EXPECT_FALSE(scene.ui.IsWindowVisable("UICommonTips"));
    UICommonTips::Show("first");
    scene.Settle();
    // With a time scale of 0 game time stands still, so the tip can close only if it counts real
    // time.
    engine::Clock::SetTimeScale(0);
    engine::Loop::Run(1.5f);
    // The second text must restart the time. At the next check the first text is 3 s old but the
    // second 1.5 s, and the tip is still open; at 2.1 s after the second it must be gone.
    UICommonTips::Show("second");
    engine::Loop::Run(1.5f);
    ASSERT_TRUE(IsOpen("UICommonTips"));
    EXPECT_EQ(Part("UICommonTips", "m_TransNode/m_TransTipsContent/m_TxtMsg")
                  ->Get<engine::Text>()
                  ->GetText(),
              "second");
    engine::Loop::Run(0.6f);
    EXPECT_FALSE(IsOpen("UICommonTips"));
}

TEST_F(DialogsTest, HelpTipStaysAtItsPointUntilScreenIsTapped) {
    // The point is the middle of the screen, so the local position is the plain offset of the tip.
    // RIGHT_TOP puts its centre half its size to the right and up: 200 / 2 = 100 and 80 / 2 = 40.
    // The time of -1 means that the tip does not close by itself.
    const engine::Vec3 point = scene.ui.SceenPosToWorldPos({375, 667, 0});
    UICommonTips::Show("help", engine::TextAlignment::TopLeft, point, TipsLayout::RIGHT_TOP, -1);
    scene.Settle();
    const engine::Object* tip = Part("UICommonTips", "m_TransNode");
    EXPECT_EQ(tip->LocalPosition(), engine::Vec3(100, 40));
    // Text can change the size after the tip was placed. The tip has to follow without another
    // Show: with a height of 160 its centre moves up to 80, so its lower edge stays at the point.
    Part("UICommonTips", "m_TransNode/m_TransTipsContent")->Box()->SetSizeDelta({200, 160});
    engine::Loop::Run(5);
    EXPECT_EQ(tip->LocalPosition(), engine::Vec3(100, 80)) << "its text has grown";
    // This point is 700 - 375 = 325 right of the middle, so the tip would be centred at 425 if
    // nothing held it back. Being 200 wide, it fits on the screen only with its centre below 375 -
    // 100 = 275.
    const engine::Vec3 edge = scene.ui.SceenPosToWorldPos({700, 1300, 0});
    UICommonTips::Show("help", engine::TextAlignment::TopLeft, edge, TipsLayout::RIGHT_TOP, -1);
    scene.Settle();
    EXPECT_LT(tip->LocalPosition().x, 375 - 100) << "the tip must stay on the screen";
    // The upper edge is now 500 above the middle and the tip is 160 high, so its centre must come
    // below 500 - 80 = 420. Nothing calls Show again here; the open tip has to notice the change.
    engine::Screen::SetResolution(750, 1000);
    engine::Loop::Run(0.1f);
    EXPECT_LT(tip->LocalPosition().y, 500 - 80) << "also when the screen changes";
    // The tap is far from the tip itself, but m_BtnClose fills the window and receives it.
    engine::Pointer::Tap(engine::Vec2(30, 30));
    EXPECT_FALSE(IsOpen("UICommonTips"));
}

TEST_F(DialogsTest, MessageBoxCallbackCanOpenAnotherMessageBox) {
    std::string log;
    // The box must already be closed when its callback runs. If it closed afterwards, it would
    // take the new question with it, and the log would begin with "open".
    const auto leave = [&] {
        log += IsOpen("UIMessageBox") ? "open " : "closed ";
        UIMessageBox::Show("Really?", MessageBoxType::MESSAGEBOXTYPE_CONFIRM,
                           [&] { log += "yes"; });
    };
    UIMessageBox::Show({"Leave?", MessageBoxType::MESSAGEBOXTYPE_FULL, leave, {}, "Leave", "Stay"});
    scene.Settle();
    EXPECT_TRUE(Part("UIMessageBox", "chuangkou/gr/m_BtnCancle")->IsActive());
    EXPECT_EQ(Label("m_BtnSure"), "Leave");
    EXPECT_EQ(Label("m_BtnCancle"), "Stay");
    ASSERT_TRUE(engine::Pointer::Tap(Part("UIMessageBox", "chuangkou/gr/m_BtnSure")));
    scene.Settle();
    // A box of type CONFIRM has no cancel button. Neither that button nor the label "Leave" may be
    // left over from the first question.
    EXPECT_FALSE(Part("UIMessageBox", "chuangkou/gr/m_BtnCancle")->IsActive());
    EXPECT_NE(Label("m_BtnSure"), "Leave");
    ASSERT_TRUE(engine::Pointer::Tap(Part("UIMessageBox", "chuangkou/gr/m_BtnSure")));
    scene.Settle();
    EXPECT_EQ(log, "closed yes");
    EXPECT_FALSE(IsOpen("UIMessageBox"));
}

TEST_F(DialogsTest, MessageBoxIgnoresTapsAtFirstUnlessOpenedByTapElsewhere) {
    UITap::ignoreDuration = 1;
    std::string answers;
    // Both buttons give the same answer, the question itself, so the log tells which box accepted
    // a tap. The callback is captured by value because it is called long after ask has returned.
    const auto ask = [&answers](const char* question, const engine::Callback<void()>& onAnswer) {
        const auto answer = [&answers, question, onAnswer] {
            answers += question;
            if (onAnswer) onAnswer();
        };
        UIMessageBox::Show(question, MessageBoxType::MESSAGEBOXTYPE_FULL, answer, answer);
    };
    const auto tap = [this] {
        engine::Pointer::Tap(Part("UIMessageBox", "chuangkou/gr/m_BtnSure"));
        scene.Settle();
    };
    ask("Leave? ", {});
    scene.Settle();
    // One step as long as ignoreDuration must not use it up, so the tap that follows is still
    // dropped.
    engine::Loop::Step(1);  // the player saw nothing during a slow frame
    tap();
    EXPECT_EQ(answers, "");
    engine::Loop::Run(1);
    // This takes the place of the first question, and the time of ignored taps starts again.
    // "Leave? " therefore never gets into the answers. Its own answer opens "Now? " during a tap,
    // the case tested last.
    ask("Restart? ", [&ask] { ask("Now? ", {}); });
    tap();
    EXPECT_EQ(answers, "") << "the player was about to answer the first question";
    engine::Loop::Run(1);
    tap();
    EXPECT_EQ(answers, "Restart? ");
    tap();
    EXPECT_EQ(answers, "Restart? ") << "one tap too many at the same place";
    // The cancel button is 200 away from the last tap. A box that the player opened by a tap
    // ignores further taps at that place but accepts this one at once.
    const engine::Object* other = Part("UIMessageBox", "chuangkou/gr/m_BtnCancle");
    engine::Pointer::Tap(engine::Vec2(scene.ui.GetCamera()->WorldToScreen(other->Position())));
    EXPECT_EQ(answers, "Restart? Now? ") << "the last box was opened by a tap";
}

TEST_F(DialogsTest, MessageBoxIgnoresTapsUntilItCanBeRead) {
    UITap::ignoreDuration = 0.5f;
    UIWaitTips::Open(5, "Reconnecting");
    engine::Loop::Run(1);
    UIWaitTips::Hide(true);  // the spinner covers the question for another half second
    bool isAnswered = false;
    UIMessageBox::Show("Reconnect?", MessageBoxType::MESSAGEBOXTYPE_CONFIRM,
                       [&isAnswered] { isAnswered = true; });
    // The box can be read only from 0.5 s on, when the spinner has gone. The first tap comes at
    // 0.6 s, after 0.1 s of reading, and is ignored; the second at 1.2 s, after 0.7 s, and counts
    // because ignoreDuration is 0.5.
    for (const bool isExpected : {false, true}) {
        engine::Loop::Run(0.6f);
        engine::Pointer::Tap(Part("UIMessageBox", "chuangkou/gr/m_BtnSure"));
        EXPECT_EQ(isAnswered, isExpected);
    }
}

TEST_F(DialogsTest, TapMeantForMessageBoxThatHasJustClosedPressesNoButtonBehindIt) {
    UITap::ignoreDuration = 1;
    engine::Classes::Get().Add<Celebration>("Celebration");
    scene.AddTemplate("UIBattleWelcome", R"(<Celebration/>
        <node name="m_BtnClose" rect="fill"><Graphic hit="true"/></node>)");
    scene.ui.ShowWindow("UIBattleWelcome");
    UIMessageBox::Show("Reconnect?", MessageBoxType::MESSAGEBOXTYPE_CONFIRM);
    scene.Settle();
    // Two seconds are more than ignoreDuration, so what is ignored below is due to the closing of
    // the box and not to the opening of either window.
    engine::Loop::Run(2);
    // The box closes by code here, not by a tap, so the player may still be aiming at it. The same
    // tap must work a second later.
    UIMessageBox::Hide();
    engine::Pointer::Tap(engine::Vec2(375, 667));
    EXPECT_TRUE(IsOpen("UIBattleWelcome"));
    engine::Loop::Run(1);
    engine::Pointer::Tap(engine::Vec2(375, 667));
    EXPECT_FALSE(IsOpen("UIBattleWelcome"));
}

TEST_F(DialogsTest, ExtraTapAfterClosingWindowDoesNotReachButtonBehind) {
    UITap::ignoreDuration = 1;
    engine::Classes::Get().Add<Celebration>("Celebration");
    scene.AddTemplate("UIUnlock", R"(<Celebration/>
        <node name="m_BtnClose" rect="fill"><Graphic hit="true"/><Veil/></node>)");
    std::string answers;
    const auto ask = [&] {
        UIMessageBox::Show({"Set out?", MessageBoxType::MESSAGEBOXTYPE_FULL,
                            [&] { answers += "go "; }, [&] { answers += "stay "; }, "Go", "Stay"});
        scene.Settle();
    };
    const auto positionOf = [this](const char* button) {
        return engine::Vec2(scene.ui.GetCamera()->WorldToScreen(
            Part("UIMessageBox", engine::Format("chuangkou/gr/{0}", button))->Position()));
    };
    ask();
    // The positions are kept as screen points while the box is open, so that later taps hit the
    // same place whichever window is on top.
    const engine::Vec2 thumb = positionOf("m_BtnSure"), elsewhere = positionOf("m_BtnCancle");
    // Two windows in turn cover the box and are closed by taps at the same point. Each closing
    // starts the ignored time for what lies behind, but it must not hold up the next window that
    // opens.
    for (int unlocked = 0; unlocked < 2; ++unlocked) {
        scene.ui.ShowWindow("UIUnlock");
        scene.Settle();
        engine::Pointer::Tap(thumb);
        scene.Settle();
        EXPECT_FALSE(IsOpen("UIUnlock")) << "the second window must react at once";
    }
    engine::Pointer::Tap(thumb);
    EXPECT_EQ(answers, "");
    engine::Pointer::Tap(elsewhere);
    EXPECT_EQ(answers, "stay ") << "only taps at the same place are ignored";
    ask();
    engine::Loop::Run(1);
    engine::Pointer::Tap(thumb);
    EXPECT_EQ(answers, "stay go ");
}

TEST_F(DialogsTest, WaitSpinnerAppearsAfterDelayAndTimesOut) {
    // The first number is the time limit, the second the delay of the spinner. It appears after
    // 0.5 s, and 4.5 s later, 5 s in all, the window closes by itself.
    UIWaitTips::Open(5, 0.5f);
    scene.Settle();
    EXPECT_FALSE(Part("UIWaitTips", "m_GoCircle")->IsActive());
    engine::Loop::Run(0.5f);
    EXPECT_TRUE(Part("UIWaitTips", "m_GoCircle")->IsActive());
    engine::Loop::Run(4.5f);
    EXPECT_FALSE(IsOpen("UIWaitTips"));

    UIWaitTips::Open(5);
    UIWaitTips::Hide(false);  // the answer came before the spinner
    scene.Settle();
    EXPECT_FALSE(IsOpen("UIWaitTips"));

    UIWaitTips::Open(5, 0.5f);
    // Hide(true) leaves the window open for a moment. The Open that follows must cancel this
    // pending close, or the window would be gone before the check one second later.
    UIWaitTips::Hide(true);
    UIWaitTips::Open(5, 0.5f);  // the answer leads to the next request
    engine::Loop::Run(1);
    EXPECT_TRUE(Part("UIWaitTips", "m_GoCircle")->IsActive());

    UIWaitTips::HideAtOnce();
    UIMessageBox::Show("Buy?", MessageBoxType::MESSAGEBOXTYPE_CONFIRM,
                       [] { UIWaitTips::Open(5, 0.5f); });
    scene.Settle();
    const engine::Vec2 buttonPosition = scene.ui.GetCamera()->WorldToScreen(
        Part("UIMessageBox", "chuangkou/gr/m_BtnSure")->Position());
    // Press and release are fed as input, so the button reacts inside a frame that lasts 1 s. If
    // the spinner counted that whole frame, its delay of 0.5 s would already be over.
    for (const bool isDown : {true, false}) {
        engine::Input::FeedPointer(buttonPosition, isDown);
        engine::Loop::Step(1);
    }
    ASSERT_TRUE(IsOpen("UIWaitTips"));
    EXPECT_FALSE(Part("UIWaitTips", "m_GoCircle")->IsActive())
        << "time before the spinner opened must not count";

    UIWaitTips::Open(5, "the link is lost");
    // The window is destroyed without Hide. The next request has no text of its own and must not
    // show the one of the lost request.
    scene.ui.DestroyWindow("UIWaitTips");  // as in a change of scene
    UIWaitTips::Open(5);
    scene.Settle();
    ASSERT_TRUE(IsOpen("UIWaitTips"));
    EXPECT_EQ(Part("UIWaitTips", "m_TxtWhat")->Get<engine::Text>()->GetText(), "");
}

TEST_F(DialogsTest, AFittedTipHasALineForEachText) {
    // Three texts give two line breaks; there is none after the last.
    UICommonFitTips::Show(std::vector<std::string>{"one", "two", "three"});
    scene.Settle();
    EXPECT_EQ(Part("UICommonFitTips", "text")->Get<engine::Text>()->GetText(), "one\ntwo\nthree");
}

}  // namespace
