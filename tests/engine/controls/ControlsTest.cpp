/*
 * Drives toggles, sliders, buttons and input fields through simulated taps, drags, text and keys,
 * and checks what they report. Each fixture builds its controls from markup and then attaches
 * handlers that write into an event log. A test acts, takes the log, which empties it, and
 * compares the string, so that the order and number of events count as well as their values.
 * Several handlers write the value back into the control, which must not lead to a second report.
 */
#include <cmath>

#include "TestScreen.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"

namespace engine {
namespace {

/// Collects the events that handlers receive, as "a b c".
class EventLog {
  public:
    void operator()(const std::string& what) { m_All += (m_All.empty() ? "" : " ") + what; }
    std::string TakeLog() { return std::exchange(m_All, {}); }

  private:
    std::string m_All;
};

class ToggleTest : public TestScreen {
  protected:
    void ShowTabs(const std::string& group = "") {
        // The group's node comes first, and each toggle refers to it by its path.
        std::string nodes = "<node name='tabs'><ToggleGroup " + group + "/></node>";
        for (const char* name : {"1", "2", "3"})
            nodes += std::string("<node name='") + name + "' size='100 100' pos='" + name +
                     "00 0'><Graphic hit='true'/><Toggle group='@Canvas/tabs'/></node>";
        Show(nodes);
        for (const char* name : {"1", "2", "3"}) {
            // Set before the handler is attached, so that the first selection does not appear in
            // the log.
            Tab(name)->SetChecked(*name == '1');
            Tab(name)->onChanged.Add(
                [this, name](bool on) { events(name + std::string(on ? "+" : "-")); });
        }
    }
    Toggle* Tab(const char* name) const { return Find<Toggle>(name); }

    EventLog events;
};

TEST_F(ToggleTest, ReportsUncheckBeforeCheck) {
    ShowTabs();
    Tab("3")->SetChecked(true);
    EXPECT_EQ(events.TakeLog(), "1- 3+");
    EXPECT_TRUE(Pointer::Tap("2"));
    EXPECT_EQ(events.TakeLog(), "3- 2+");
    EXPECT_TRUE(Pointer::Tap("2"));
    EXPECT_EQ(events.TakeLog(), "") << "a tap does not switch off the only one that is on";
    // No handler runs, but the group still holds: tab 2 goes off.
    Tab("1")->SetCheckedSilently(true);
    EXPECT_EQ(events.TakeLog(), "");
    EXPECT_FALSE(Tab("2")->IsChecked());
}

TEST_F(ToggleTest, AllowNoneLetsCheckedToggleBeUnchecked) {
    ShowTabs("allowNone='true'");
    EXPECT_TRUE(Pointer::Tap("1"));
    EXPECT_EQ(events.TakeLog(), "1-");
}

TEST_F(ToggleTest, ToggleActivatedWhileCheckedUnchecksOthers) {
    ShowTabs();
    m_Canvas->Find("3")->SetActive(false);
    Tab("3")->SetChecked(true);
    // An inactive toggle takes no part in its group, so for now two toggles are checked. The group
    // is put right when tab 3 becomes active.
    EXPECT_TRUE(Tab("1")->IsChecked());
    // Drops the report of tab 3 itself, so that what follows comes from the activation alone.
    events.TakeLog();
    m_Canvas->Find("3")->SetActive(true);
    EXPECT_EQ(events.TakeLog(), "1-");
}

class SliderTest : public TestScreen {
  protected:
    /// The slider reaches from x = 275 to 475 on the screen.
    void ShowSlider(const std::string& fields = "") {
        Show(
            "<node name='slider' size='200 20'><Graphic hit='true'/>"
            "<Slider most='10' fill='@Canvas/slider/fill' handle='@Canvas/slider/handle' " +
            fields + "/><node name='fill' rect='fill'/><node name='handle' size='20 20'/></node>");
        slider = Find<Slider>("slider");
        slider->onChanged.Add([this](float value) {
            // Logged in tenths, as 6.5 gives "65", which keeps the strings free of float
            // formatting.
            events(std::to_string(std::lround(value * 10)));
            slider->SetValue(value);  // as the game's screens do
        });
    }
    Slider* slider = nullptr;
    EventLog events;
};

TEST_F(SliderTest, FollowsTheFinger) {
    ShowSlider();
    Pointer::DragFromTo({375, 667}, {435, 667}, 2);
    // The range of 10 spans 200 pixels, so 20 pixels are one unit. The press at 375 sets (375 -
    // 275) / 20 = 5, then the two steps to 405 and 435 give 6.5 and 8.
    EXPECT_EQ(events.TakeLog(), "50 65 80");
    EXPECT_NEAR(m_Canvas->Find("slider/fill")->Box()->Size().x, 160, 0.01f);

    // The handle does not jump when it is grabbed at its side, and follows small movements.
    Pointer::DragFromTo({440, 667}, {436, 667}, 1);
    // The handle is 20 wide around 435, so 440 lies on it and the press changes nothing. The move
    // by -4 pixels is -0.2, from 8 to 7.8.
    EXPECT_EQ(events.TakeLog(), "78");
}

TEST_F(SliderTest, ClampsToRangeAndRoundsToWholeNumbers) {
    ShowSlider("wholeNumbers='true'");
    slider->SetValue(3.6f);
    slider->SetValue(4.2f);
    slider->SetValue(99);
    slider->SetValue(0.0f / 0.0f);
    slider->SetRange(2, 5);
    // 3.6 is rounded to 4, and 4.2 as well, which is no change and not reported. 99 is clamped to
    // 10, the NaN from 0 / 0 becomes 0, and the new range lifts that 0 to 2.
    EXPECT_EQ(events.TakeLog(), "40 100 0 20");
}

TEST_F(TestScreen, DisabledButtonConsumesTapWithoutClick) {
    Show(
        "<node name='group'><CanvasGroup interactable='false'/>"
        "<node name='a' size='50 50'><Image colour='#804020' hit='true'/><Button/></node></node>");
    int clicks = 0;
    auto* button = Find<Button>("group/a");
    button->onClick.Add([&clicks] { ++clicks; });
    // A tap counts as received although the button is disabled, so it does not fall through to
    // something behind.
    EXPECT_TRUE(Pointer::Tap("a"));
    EXPECT_EQ(clicks, 0);

    Find<CanvasGroup>("group")->interactable = true;
    // The group and the button can each block the click. Only the last tap, with both enabled, is
    // counted.
    button->SetInteractable(false);
    EXPECT_TRUE(Pointer::Tap("a"));
    button->SetInteractable(true);
    EXPECT_TRUE(Pointer::Tap("a"));
    EXPECT_EQ(clicks, 1);
    EXPECT_EQ(Find<Image>("group/a")->GetColour().Hex(), "804020ff") << "its own colour is kept";
}

class InputFieldTest : public TestScreen {
  protected:
    void ShowField(const std::string& fields = "") {
        Show(
            "<node name='field' size='300 40'><Graphic hit='true'/>"
            "<InputField label='@Canvas/field/text' placeholder='@Canvas/field/hint' " +
            fields +
            "/><node name='text' rect='fill'><Text rich='true'/></node>"
            "<node name='hint' rect='fill'><Text text='...'/></node></node>");
        field = Find<InputField>("field");
        field->onChanged.Add([this](const std::string& text) { events(text); });
        field->onEndEdit.Add([this](const std::string& text) { events("end:" + text); });
    }
    void Type(const char* text) {
        Input::FeedText(text);
        // One frame per call, so a text of several characters is fed as a whole and reported as
        // one change.
        Loop::Step(0.02f);
    }
    void PressKey(KeyCode key) {
        // Press and release are both fed before the next frame. The run of several frames
        // afterwards lets the field react.
        Input::FeedKey(key, true);
        Input::FeedKey(key, false);
        Loop::Run(0.1f);
    }
    InputField* field = nullptr;
    EventLog events;
};

TEST_F(InputFieldTest, WritingTextBackInHandlerReportsChangeOnce) {
    ShowField();
    // The second handler sets the text from within the report of that same text. It is no change
    // by then, which ends the recursion.
    field->onChanged.Add([this](const std::string& text) { field->SetText(text); });
    field->SetText("name");
    field->SetText("name");
    EXPECT_EQ(events.TakeLog(), "name");
}

TEST_F(InputFieldTest, AcceptsTypingUntilReturnOrTapOutside) {
    ShowField();
    // No field is being edited yet, so this text goes nowhere.
    Type("lost");
    EXPECT_TRUE(Pointer::Tap("field"));
    Type("海");
    Type("<b>x");
    EXPECT_EQ(Find<Text>("field/text")->GetText(), "海<b>x");
    EXPECT_FALSE(Find<Text>("field/text")->IsRich()) << "players cannot use tags";
    EXPECT_FALSE(Find<Text>("field/hint")->IsOn());
    PressKey(KeyCode::Return);
    Type("lost");
    EXPECT_EQ(events.TakeLog(), "海 海<b>x end:海<b>x");
    EXPECT_FALSE(field->IsEditing());

    EXPECT_TRUE(Pointer::Tap("field"));
    Type("!");
    Input::FeedText("?");  // in the same frame as the tap, as when a frame is slow
    Pointer::Tap(Vec2{5, 5});
    // The text fed in the frame of the tap outside is still taken in before editing ends, so the
    // final report contains the "?".
    EXPECT_EQ(events.TakeLog(), "海<b>x! 海<b>x!? end:海<b>x!?");
}

TEST_F(InputFieldTest, ReturnEditsLastFieldAgainUnlessCovered) {
    ShowField();
    EXPECT_TRUE(Pointer::Tap("field"));
    PressKey(KeyCode::Return);
    // The first Return ended the editing that the tap began, and this one starts it again on the
    // same field.
    PressKey(KeyCode::Return);
    EXPECT_TRUE(field->IsEditing());
    PressKey(KeyCode::Return);
    Object* dialog = Object::Create("dialog", m_Canvas);
    dialog->AddBox()->FillParent();
    // An object without a graphic that receives hits would not cover the field.
    dialog->Add<Graphic>()->SetReceivesHits(true);
    PressKey(KeyCode::Return);
    EXPECT_FALSE(field->IsEditing());
}

TEST_F(InputFieldTest, GivesKeyboardItsScreenPosition) {
    ShowField();
    EXPECT_TRUE(Pointer::Tap("field"));
    const Vec2 position = OnScreenKeyboard::Current()->position;
    // The field is centred, so its corner lies half its size from the middle of the screen: 375 -
    // 150 = 225 and 667 - 20 = 647.
    EXPECT_NEAR(position.x, 750 / 2 - 300 / 2, 0.1f);
    EXPECT_NEAR(position.y, 1334 / 2 - 40 / 2, 0.1f);
}

TEST_F(InputFieldTest, EscapeRestoresOldText) {
    ShowField("text='old'");
    EXPECT_TRUE(Pointer::Tap("field"));
    Type("er");
    PressKey(KeyCode::Escape);
    // Escape reports the return to the old text as a change of its own before the end of editing.
    EXPECT_EQ(events.TakeLog(), "older old end:old");
}

struct Content {
    const char* name;
    // Further attributes for the field's markup, which may be empty.
    const char* fields;
    const char* typed;
    const char* expected;
};

class ContentCases : public InputFieldTest, public testing::WithParamInterface<Content> {};

TEST_P(ContentCases, EnforcesCharacterLimitAndContentType) {
    ShowField(GetParam().fields);
    field->SetText(GetParam().typed);
    // The limit counts characters, not bytes. A minus sign is kept only at the start of the
    // accepted text: in "x-1.5.2" the "x" is dropped first, so the sign stays, and so does the
    // first point but not the second.
    EXPECT_EQ(field->GetText(), GetParam().expected);
    EXPECT_EQ(Find<Text>("field/text")->GetText(), GetParam().expected) << "as it is shown";
}

INSTANTIATE_TEST_SUITE_P(
    Controls, ContentCases,
    testing::Values(Content{"Limit", "characterLimit='2'", "海潮汐", "海潮"},
                    Content{"OneLine", "", "a\nb\tc", "abc"},
                    Content{"ManyLines", "multiLine='true'", "a\nb", "a\nb"},
                    Content{"WholeNumber", "content='wholeNumber'", "-1.5-2", "-152"},
                    Content{"DecimalNumber", "content='decimalNumber'", "x-1.5.2", "-1.52"},
                    Content{"Alphanumeric", "content='alphanumeric'", "a 海7", "a7"}),
    [](const auto& info) { return std::string(info.param.name); });

TEST_F(InputFieldTest, TypingBeyondLimitKeepsExistingText) {
    ShowField("text='abc' characterLimit='4'");
    // The field begins at x = 225, so this tap puts the caret before the "a". Typing "1" there
    // reaches the limit of 4, and the "2" is dropped.
    Pointer::Tap(Vec2{230, 667});  // left of the text
    Type("12");
    EXPECT_EQ(field->GetText(), "1abc");
}

TEST_F(InputFieldTest, CaretFollowsTypingAndLongTextScrolls) {
    ShowField();
    const auto caret = [this] {
        return m_Canvas->Find("field/text/Caret")->Box()->AnchoredPosition().x;
    };
    EXPECT_TRUE(Pointer::Tap("field"));
    // The caret's position counts from the middle of the field, which is 300 wide, so -150 is its
    // left edge.
    EXPECT_FLOAT_EQ(caret(), -150);
    Type("海");
    const float behindOne = caret();
    EXPECT_GT(behindOne, -150);

    // A long line scrolls to the left.
    for (int i = 0; i < 30; ++i) Type("海");
    // A reference rather than a copy: the label changes while scrolling, and the last check must
    // see its text at that time.
    const std::string& shown = Find<Text>("field/text")->GetText();
    // The label holds just the part that fits, while the field keeps the whole text.
    EXPECT_LT(shown.size(), field->GetText().size());
    EXPECT_GT(caret(), 100);
    EXPECT_LE(caret(), 150);
    PressKey(KeyCode::Home);
    PressKey(KeyCode::Right);
    // One character from the start the caret is where it was after the first one, so the text has
    // scrolled back.
    EXPECT_FLOAT_EQ(caret(), behindOne);

    PressKey(KeyCode::Return);
    // The caret's object exists only during editing. Afterwards the label shows the whole text
    // again.
    EXPECT_EQ(m_Canvas->Find("field/text/Caret"), nullptr);
    EXPECT_EQ(shown, field->GetText());
}

}  // namespace
}  // namespace engine
