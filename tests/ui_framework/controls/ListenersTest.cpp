/*
 * Checks the input components by sending taps, typed text and keys through the engine and
 * recording what their callbacks report. Tests open a small template, attach callbacks that append
 * to a string or raise a counter, and compare the record at the end, so both missing and surplus
 * events show up. The fixture registers the framework components first because the templates name
 * them as tags.
 */
#include <gmock/gmock.h>

#include "engine/device/Input.h"
#include "ui_framework/Components.h"
#include "ui_framework/WindowScene.h"
#include "ui_framework/controls/DropdownPro.h"
#include "ui_framework/controls/MInputKeyBoard.h"
#include "ui_framework/controls/MyInputField.h"
#include "ui_framework/controls/UICommonImageToggles.h"
#include "ui_framework/controls/UIEventTriggerListener.h"

using engine::Object;
using engine::Pointer;
using engine::PointerEvent;

namespace {

struct ListenersTest : testing::Test {
    ListenersTest() { RegisterFrameworkComponents(engine::Classes::Get()); }

    WindowScene scene;
};

TEST_F(ListenersTest, PressEventsArriveInOrder) {
    Object* button = scene.Open(R"(<node name="b"><Graphic hit="true"/></node>)")->Find("b");
    std::string received;
    const auto listener = UIEventTriggerListener::Get(button);
    listener->onClick = [&](Object*) { received += "replaced"; };
    listener->onDown = [&](Object*, PointerEvent&) { received += "down "; };
    listener->onUp = [&](Object*) { received += "up "; };
    listener->onUpEvent = [&](Object*, PointerEvent&) { received += "upEvent "; };
    // Get returns the listener already on the node, so this assignment replaces the first onClick,
    // while the other callbacks set above stay. "replaced" must therefore not appear in the
    // record.
    UIEventTriggerListener::Get(button)->onClick = [&](Object* go) {
        received += "click " + go->Name();
    };
    ASSERT_TRUE(Pointer::Tap(button));
    EXPECT_EQ(received, "down up upEvent click b");
    EXPECT_FALSE(UIEventTriggerListener::Get(nullptr));
}

TEST_F(ListenersTest, BlockerLetsTapsThroughItsHole) {
    Object* window = scene.Open(R"(<node name="low" rect="fill"><Graphic hit="true"/></node>
        <node name="hole" size="100 100"/>
        <node name="cover" rect="fill"><UIClickPermeate m_Rect="@hole"/></node>)");
    // The hole is in the middle of the screen and reaches 50 to each side, so a point 80 further
    // right is on the cover.
    const engine::Vec2 middle(375, 667);
    EXPECT_EQ(Pointer::At(middle), window->Find("low"));
    EXPECT_EQ(Pointer::At(middle + engine::Vec2(80, 0)), window->Find("cover"));
}

TEST_F(ListenersTest, InputFieldSendsOnEnterAndClearsOnEscape) {
    auto* field = scene.Open(R"(<node name="f"><Graphic hit="true"/><MyInputField/></node>)")
                      ->Find("f")
                      ->Get<MyInputField>();
    std::string sent;
    field->callBack = [&](bool isDone) { sent += field->GetText() + (isDone ? "!" : "?"); };
    // Text and closing key are sent in separate runs of the loop, so the field has taken in the
    // text before the key ends the editing.
    const auto type = [&](std::string_view text, engine::KeyCode end) {
        field->StartEditing();
        engine::Input::FeedText(text);
        engine::Loop::Run(0.1f);
        engine::Input::FeedKey(end, true);
        engine::Input::FeedKey(end, false);
        engine::Loop::Run(0.1f);
    };
    type("hello", engine::KeyCode::Return);
    EXPECT_EQ(sent, "hello!");
    // In a single-line field, Escape discards the text and calls nothing, so `sent` is unchanged.
    type("no", engine::KeyCode::Escape);
    EXPECT_EQ(sent, "hello!");
    EXPECT_EQ(field->GetText(), "");
    // With several lines, Escape keeps the text and reports it with isDone false, hence the "?".
    // The line break is part of the text and does not send it.
    field->multiLine = true;
    type("a\n", engine::KeyCode::Escape);
    EXPECT_EQ(sent, "hello!a\n?");
    EXPECT_FALSE(field->IsEditing());
}

TEST_F(ListenersTest, KeyboardTypeFiltersInputAndReportsEndOfEdit) {
    auto* keyboard =
        scene.Open(R"(<node name="f"><MInputKeyBoard m_ContentTypes="wholeNumber"/></node>)")
            ->Find("f")
            ->Get<MInputKeyBoard>();
    std::string received;
    keyboard->m_EndEditEvent = [&](const std::string& text) { received = text; };
    engine::InputField* field = keyboard->GetInputField();
    field->StartEditing();
    // The text passes the filter for whole numbers, which drops the letter, so "12" is reported
    // once editing stops.
    field->SetText("1a2");
    field->StopEditing();
    EXPECT_EQ(received, "12");
}

TEST_F(ListenersTest, DropdownReportsTapAndClosing) {
    auto* dropdown = scene
                         .Open(R"(<node name="d"><Graphic hit="true"/><DropdownPro list="@d/list"/>
            <node name="list" active="false"><node name="option"><Button/><Text/></node></node></node>)")
                         ->Find("d")
                         ->Get<DropdownPro>();
    int taps = 0, ends = 0;
    dropdown->onClick = [&] { ++taps; };
    dropdown->OnDestroyBlockerEvent = [&] { ++ends; };
    dropdown->SetOptions({"a", "b"});
    ASSERT_TRUE(Pointer::Tap(dropdown->Owner()));
    EXPECT_TRUE(dropdown->m_bActiveBlocker);
    // This point near the corner of the screen is outside the list, so the tap reaches the blocker
    // and closes the dropdown.
    Pointer::Tap(engine::Vec2(5, 5));
    EXPECT_FALSE(dropdown->m_bActiveBlocker);
    // Joins both counters in one number: 1 * 10 + 1 means exactly one tap and one closing.
    EXPECT_EQ(taps * 10 + ends, 11);
}

TEST_F(ListenersTest, TabsReportEveryTapAndIgnoreInvalidIndexes) {
    Object* window = scene.Open(R"(
        <node name="a" pos="-200 0"><Graphic hit="true"/><UICommonImgToggle m_ToggleBtn="@a" m_ToggleText="@a/t"/><node name="t"><Text/></node></node>
        <node name="b" pos="200 0"><Graphic hit="true"/><UICommonImgToggle m_ToggleBtn="@b" m_Toggle_HL="@b/light"/><node name="light"/></node>)");
    UICommonImageToggles tabs;
    // A toggle's place in this list is the index that the event reports.
    tabs.m_UIToggleList = {window->Find("a")->Get<UICommonImgToggle>(),
                           window->Find("b")->Get<UICommonImgToggle>()};
    std::string received;
    tabs.m_OnToggleSelectEvent = [&](int now, int before) {
        received += engine::Format("{0}<{1} ", now, before);
    };
    // Selecting the first tab already raises the event, with -1 as the index before it. One label
    // is enough here, as the second toggle has no text.
    tabs.InitUI({"First"}, 0);
    EXPECT_EQ(window->Find("a/t")->Get<engine::Text>()->GetText(), "First");
    EXPECT_FALSE(window->Find("b/light")->IsActive());
    Pointer::Tap(window->Find("b"));
    // Tapping the selected tab again still reports, and the earlier index remains 0 and does not
    // become 1.
    Pointer::Tap(window->Find("b"));
    // With two tabs, 2 and -1 are both out of range. They add nothing to the record, and tab b
    // stays lit.
    tabs.OnSelectToggle(2);
    tabs.OnSelectToggle(-1);
    EXPECT_EQ(received, "0<-1 1<0 1<0 ");
    EXPECT_TRUE(window->Find("b/light")->IsActive());
}

}  // namespace
