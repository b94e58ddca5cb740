/*
 * Checks how fed keys, touches and text turn into the state of each frame. Feeding only queues a
 * change, and BeginFrame takes it over, spreading changes of the same key or finger over several
 * frames so that none is lost. The keyboard cases use the same path to edit the text of an
 * on-screen keyboard. Input is static, so both fixtures reset it after each test.
 */
#include "engine/device/Input.h"

#include <gtest/gtest.h>

#include "engine/device/Clipboard.h"

namespace engine {
namespace {

class InputTest : public testing::Test {
  protected:
    ~InputTest() override { Input::Reset(); }
};

TEST_F(InputTest, KeyTappedWithinOneFrameIsPressedThenReleased) {
    Input::FeedKey(KeyCode::A, true);
    Input::FeedKey(KeyCode::A, false);
    // Nothing has begun a frame yet, so the key does not count as held.
    EXPECT_FALSE(Input::Held(KeyCode::A));

    Input::BeginFrame();
    EXPECT_TRUE(Input::Pressed(KeyCode::A) && Input::Held(KeyCode::A));
    Input::BeginFrame();
    EXPECT_TRUE(Input::Released(KeyCode::A) && !Input::Held(KeyCode::A));
    Input::BeginFrame();
    EXPECT_FALSE(Input::Released(KeyCode::A));
}

TEST_F(InputTest, RepeatedKeyIsReportedButNotAsPressedAgain) {
    Input::FeedKey(KeyCode::Backspace, true);
    Input::BeginFrame();
    // A second press without a release between them is how a repeat arrives. It must not look like
    // a new press.
    Input::FeedKey(KeyCode::Backspace, true);
    Input::BeginFrame();
    EXPECT_TRUE(Input::PressedOrRepeated(KeyCode::Backspace));
    EXPECT_FALSE(Input::Pressed(KeyCode::Backspace));
}

TEST_F(InputTest, TouchKeepsPositionsOfPressAndRelease) {
    Input::FeedPointer({10, 10}, true, 1);
    // This move falls into the same frame as the press. The first frame reports the press at 10,
    // the second the release at 60 and the third the new press at 90, so 50 is never seen as a
    // position of its own.
    Input::FeedPointer({50, 10}, true, 1);
    Input::FeedPointer({60, 10}, false, 1);
    Input::FeedPointer({90, 10}, true, 1);

    Input::BeginFrame();
    ASSERT_EQ(Input::Contacts().size(), 1);
    // Reads the contacts anew each time, as every BeginFrame changes them.
    const auto finger = [] { return Input::Contacts()[0]; };
    EXPECT_TRUE(finger().held && finger().position.x == 10);
    EXPECT_FALSE(Input::PointerHeld()) << "only finger 0 is the pointer";
    Input::BeginFrame();
    EXPECT_TRUE(!finger().held && finger().position.x == 60);
    Input::BeginFrame();
    EXPECT_TRUE(finger().held && finger().position.x == 90);
}

// One typing case. The input is given as a plain function pointer, so its lambda cannot capture
// anything. The text is what remains of "ab" after the input.
struct Typing {
    const char* name;
    void (*type)();
    const char* expected;
    bool multiLine = false;
};

class KeyboardCases : public testing::TestWithParam<Typing> {
  protected:
    ~KeyboardCases() override { Input::Reset(); }
};

// Feeds press and release without a frame between them, so the press must survive on its own.
void PressKey(KeyCode key) {
    Input::FeedKey(key, true);
    Input::FeedKey(key, false);
}

// Everything is typed within one frame, as after a slow one.
TEST_P(KeyboardCases, EditsInTheOrderTyped) {
    // The caret starts behind the "ab", as the first case shows by appending to it.
    const OnScreenKeyboard* keyboard = OnScreenKeyboard::Open("ab", GetParam().multiLine);
    GetParam().type();
    // Input fed at once may take several frames to be worked off, so one frame would not be
    // enough.
    for (int frame = 0; frame < 10; ++frame) Input::BeginFrame();
    EXPECT_EQ(keyboard->text, GetParam().expected);
}

INSTANTIATE_TEST_SUITE_P(Input, KeyboardCases,
                         testing::Values(Typing{"Character", [] { Input::FeedText("海"); }, "ab海"},
                                         Typing{"Backspace",
                                                [] {
                                                    // The first character has three bytes in UTF-8. Two
                                                    // presses of Backspace have to remove two
                                                    // characters, not two bytes, before the "d" is
                                                    // added.
                                                    Input::FeedText("海c");
                                                    PressKey(KeyCode::Backspace);
                                                    PressKey(KeyCode::Backspace);
                                                    Input::FeedText("d");
                                                },
                                                "abd"},
                                         Typing{"Caret",
                                                [] {
                                                    // Left puts the caret between "a" and "b", where the
                                                    // character is inserted. Home and Delete then remove
                                                    // the "a", and End moves behind the "b" for the last
                                                    // character.
                                                    PressKey(KeyCode::Left);
                                                    Input::FeedText("海");
                                                    PressKey(KeyCode::Home);
                                                    PressKey(KeyCode::Delete);
                                                    PressKey(KeyCode::End);
                                                    Input::FeedText("!");
                                                },
                                                "海b!"},
                                         Typing{"CutAndPaste",
                                                [] {
                                                    // Selects and cuts "ab", then pastes it twice to get
                                                    // "abab". After everything is selected again, Left
                                                    // goes to the start of the selection, so the "!"
                                                    // comes first.
                                                    Input::FeedKey(KeyCode::Control, true);
                                                    PressKey(KeyCode::A);
                                                    PressKey(KeyCode::X);
                                                    PressKey(KeyCode::V);
                                                    PressKey(KeyCode::V);
                                                    PressKey(KeyCode::A);
                                                    Input::FeedKey(KeyCode::Control, false);
                                                    PressKey(KeyCode::Left);
                                                    Input::FeedText("!");
                                                },
                                                "!abab"},
                                         Typing{"PasteWithoutCopiedText",
                                                [] {
                                                    // The clipboard is shared and may still hold the
                                                    // text of another case. Pasting nothing must leave
                                                    // the selected "ab" in place rather than delete it.
                                                    Clipboard::SetText("");
                                                    Input::FeedKey(KeyCode::Control, true);
                                                    PressKey(KeyCode::A);
                                                    PressKey(KeyCode::V);
                                                },
                                                "ab"},
                                         Typing{"ControlReleasedFirst",
                                                [] {
                                                    Input::FeedKey(KeyCode::Control, true);
                                                    // Makes Control held before the next keys arrive. A
                                                    // is then pressed just before Control is released,
                                                    // in the same frame, and must still select
                                                    // everything, so that the "!" replaces the "ab".
                                                    Input::BeginFrame();
                                                    Input::FeedKey(KeyCode::A, true);
                                                    Input::FeedKey(KeyCode::Control, false);
                                                    Input::FeedText("!");
                                                },
                                                "!"},
                                         Typing{"NewLine",
                                                [] {
                                                    // With several lines allowed, Return inserts a line
                                                    // break and typing goes on.
                                                    PressKey(KeyCode::Return);
                                                    Input::FeedText("c");
                                                },
                                                "ab\nc", true},
                                         Typing{"NothingAfterTheEnd",
                                                [] {
                                                    // With a single line, Return ends the input, so the
                                                    // "c" fed after it is dropped.
                                                    PressKey(KeyCode::Return);
                                                    Input::FeedText("c");
                                                },
                                                "ab"}),
                         [](const auto& info) { return std::string(info.param.name); });

}  // namespace
}  // namespace engine
