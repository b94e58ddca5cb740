/*
 * Taps the buttons of a dialog built from markup and checks which answers get through, and when.
 * The fixture shows the dialog's nodes next to a node with the components that drive them, and
 * registers itself as listener of the login SDK. Tests open a question, tap a button by its node
 * name and then look at the texts or at the string that the handlers append to.
 */
#include "engine/framework/DialogComponent.h"

#include "engine/canvas/Text.h"
#include "engine/controls/TestScreen.h"
#include "engine/device/LoginSdk.h"

namespace engine {
namespace {

class DialogTest : public TestScreen, public LoginSdkListener {
  protected:
    DialogTest() {
        // The duration is static and outlives a test, so each test starts from zero and those
        // about ignored taps set their own value afterwards.
        DialogComponent::ignoreDuration = 0;
        LoginSdk::Reset();
        LoginSdk::SetListener(this);
        Show(R"(
            <node name="dialog" active="false" size="400 300">
              <node name="title"><Text/></node><node name="message"><Text/></node>
              <node name="yes" pos="-100 0" size="100 50"><Graphic hit="true"/><Button/><Text/></node>
              <node name="no" pos="100 0" size="100 50"><Graphic hit="true"/><Button/><Text/></node>
            </node>
            <node name="services">
              <DialogComponent root="@Canvas/dialog" title="@Canvas/dialog/title"
                               message="@Canvas/dialog/message"
                               confirm="@Canvas/dialog/yes" confirmText="@Canvas/dialog/yes"
                               cancel="@Canvas/dialog/no" cancelText="@Canvas/dialog/no"/>
              <PrivacyQuestion title="隐私" message="同意吗？" agree="同意" refuse="拒绝"/>
            </node>)");
    }
    // The SDK was given a pointer to this fixture, so it is reset before the fixture is gone.
    ~DialogTest() override { LoginSdk::Reset(); }

    void onPrivaceAgree() override { log += "agreed"; }
    void onPrivaceRefuse() override { log += "refused"; }

    std::string log;
};

TEST_F(DialogTest, AnswerHandlerMayOpenNextDialog) {
    auto* dialog = FrameworkComponent::Find<DialogComponent>();
    const DialogComponent::Question again{"", "again", "", "", [this] { log += "again"; }, {}};
    // The handler opens the second question while the first is still being answered. If the dialog
    // closed itself after calling the handler, it would close the new question and the second tap
    // would find no button.
    dialog->Open({"Update", "now?", "Yes", "No", [=] { dialog->Open(again); }, {}});
    EXPECT_EQ(Find<Text>("dialog/message")->GetText(), "now?");
    EXPECT_EQ(Find<Text>("dialog/no")->GetText(), "No");
    EXPECT_TRUE(Pointer::Tap("yes"));
    EXPECT_EQ(Find<Text>("dialog/message")->GetText(), "again");
    EXPECT_TRUE(Pointer::Tap("yes"));
    EXPECT_EQ(log, "again");
    EXPECT_FALSE(dialog->IsOpen());
}

TEST_F(DialogTest, IgnoresTapsMeantForWhatTheQuestionReplaces) {
    DialogComponent::ignoreDuration = 1;
    auto* dialog = FrameworkComponent::Find<DialogComponent>();
    for (const char* question : {"Retry?", "Quit?"}) {
        // Tapping at once falls into the ignored second: the button takes the tap, but no answer
        // is logged. The second question replaces the first after a full second, and its own wait
        // must start anew.
        dialog->Open({"", question, "", "", [=, this] { log += question; }, {}});
        EXPECT_TRUE(Pointer::Tap("yes"));
        Loop::Run(1);
    }
    EXPECT_EQ(log, "");
    EXPECT_TRUE(Pointer::Tap("yes"));
    EXPECT_EQ(log, "Quit?");
}

TEST_F(DialogTest, OnlyPaymentsWaitUntilThePlayerStopsTapping) {
    DialogComponent::ignoreDuration = 1;
    auto* dialog = FrameworkComponent::Find<DialogComponent>();
    const auto staysOpen = [=](const char* button, bool isPayment) {
        dialog->Open({"", "", "", "", {}, {}, isPayment});
        // The taps come 0.2 s apart, for 4 s in all. A wait counted from the opening ends after 1
        // s, so a later tap answers an ordinary question; a payment stays open because no pause
        // between taps lasts a second.
        for (int tap = 0; tap < 20; ++tap) {
            Pointer::Tap(button);
            Loop::Run(0.2f);
        }
        return dialog->IsOpen();
    };
    EXPECT_FALSE(staysOpen("yes", false));
    EXPECT_TRUE(staysOpen("yes", true));
    EXPECT_FALSE(staysOpen("no", true)) << "declining costs nothing";
}

TEST_F(DialogTest, ReportsPrivacyChoiceOfPlayer) {
    LoginSdk::OpenPrivacyDialog();
    EXPECT_EQ(Find<Text>("dialog/message")->GetText(), "同意吗？");
    Loop::Step(0.1f);
    EXPECT_EQ(log, "");
    EXPECT_TRUE(Pointer::Tap("no"));
    Loop::Step(0.1f);
    EXPECT_EQ(log, "refused");
    LoginSdk::OpenPrivacyDialog();
    EXPECT_TRUE(Pointer::Tap("yes"));
    Loop::Step(0.1f);
    // The log is not emptied between the two answers, so the second is appended to the first.
    EXPECT_EQ(log, "refusedagreed");
}

}  // namespace
}  // namespace engine
