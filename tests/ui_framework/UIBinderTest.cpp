/*
 * Tests how a window's Bind method ties its fields and event handlers to nodes of a template. The
 * same Bind serves two purposes: with the binder of an opened window it fills the fields, and with
 * a binder that holds a list it only records which kinds and paths the template needs. MailWindow
 * covers the kinds of field, and StarWidget is a nested part with a Bind of its own. The fixture
 * registers both classes and opens given markup under a known window name.
 */
#include "ui_framework/UIBinder.h"

#include <gmock/gmock.h>

#include "LogCapture.h"
#include "engine/canvas/Text.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/WindowScene.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

class StarWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override { ui(m_TxtCount, "m_TxtCount"); }
    void OnInit(UIBase* owner) override { initialisedBy = owner; }

    engine::Ref<engine::Text> m_TxtCount;
    UIBase* initialisedBy = nullptr;
};

class MailWindow : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override {
        ui(m_TxtTitle, "top/m_TxtTitle");
        ui(m_TransReward, "m_TransReward");
        // The handler is a member function and the field is the Button itself, so the template has
        // to bring the Button.
        ui(m_BtnFetch, "m_BtnFetch", &MailWindow::OnClickBtnFetch);
        // The field is a plain Object here, so the binder looks for the Button on that node
        // separately. The path therefore appears twice in the list of required nodes.
        ui(m_BtnClose, "m_BtnClose", &MailWindow::Close);
        ui(m_SliderVolume, "m_SliderVolume", [this](float volume) { lastVolume = volume; });
        // An array binds to the children of the node by position: rows/0, then rows/1.
        ui(m_Rows, "rows");
        // Binding a widget also runs the widget's own Bind, with paths that start at the widget's
        // node.
        ui(m_Star, "top/StarWidget");
    }
    void OnClickBtnFetch() { ++fetched; }

    engine::Ref<engine::Text> m_TxtTitle;
    engine::Ref<engine::Object> m_TransReward, m_BtnClose;
    engine::Ref<engine::Button> m_BtnFetch;
    engine::Ref<engine::Slider> m_SliderVolume;
    std::array<engine::Ref<engine::Text>, 2> m_Rows;
    engine::Ref<StarWidget> m_Star;
    int fetched = 0;
    float lastVolume = 0;
};

struct UIBinderTest : testing::Test {
    UIBinderTest() {
        engine::Classes::Get().Add<MailWindow>("MailWindow");
        engine::Classes::Get().Add<StarWidget>("StarWidget");
    }
    // Shows the window and waits for its load. The result is null if no MailWindow came up, so
    // callers assert it first.
    MailWindow* Open(std::string_view content) {
        scene.AddTemplate("UIBattleWelcome", content);
        scene.ui.ShowWindow("UIBattleWelcome");
        scene.Settle();
        return scene.ui.GetUIWindow<MailWindow>("UIBattleWelcome");
    }
    WindowScene scene;
};

TEST_F(UIBinderTest, BindsFieldsAndEventHandlers) {
    MailWindow* window = Open(R"(
        <MailWindow/>
        <node name="top" rect="fill">
          <node name="m_TxtTitle" rect="fill"><Text/></node>
          <node name="StarWidget" rect="fill"><node name="m_TxtCount" rect="fill"><Text/></node></node>
        </node>
        <node name="m_TransReward" rect="fill"/>
        <node name="m_BtnFetch" rect="fill"><Button/></node>
        <node name="m_BtnClose" rect="fill"/>
        <node name="m_SliderVolume" rect="fill"><Slider/></node>
        <node name="rows"><node name="a"><Text/></node><node name="b"><Text/></node></node>)");
    ASSERT_TRUE(window);
    EXPECT_TRUE(window->m_TxtTitle && window->m_TransReward);
    EXPECT_EQ(window->m_Rows[1]->Owner()->Name(), "b");
    // The widget gets the window that contains it as its owner.
    EXPECT_EQ(window->m_Star->initialisedBy, window);
    EXPECT_TRUE(window->m_Star->m_TxtCount);

    window->m_BtnFetch->onClick.Raise();
    EXPECT_EQ(window->fetched, 1);
    // Setting the value raises the slider's event, which passes the new volume to the lambda.
    window->m_SliderVolume->SetValue(0.5f);
    EXPECT_EQ(window->lastVolume, 0.5f);
    // The markup gives m_BtnClose no Button, so the one raised here was added while binding.
    window->m_BtnClose->Get<engine::Button>()->onClick.Raise();
    EXPECT_FALSE(scene.ui.IsWindowVisable("UIBattleWelcome"));
}

TEST_F(UIBinderTest, LogsNodesMissingFromTemplate) {
    LogCapture log;
    // The window must open in spite of the gaps, with the unmatched fields left null. A node that
    // exists without the component is reported by the component's kind, Button. A node that does
    // not exist is reported as Object, even where the field wants a Text.
    MailWindow* window = Open(R"(<MailWindow/><node name="m_BtnFetch"/><node name="rows"/>)");
    ASSERT_TRUE(window);
    EXPECT_FALSE(window->m_BtnFetch);
    EXPECT_THAT(log.Text(), HasSubstr("MailWindow: the template has no Button at \"m_BtnFetch\""));
    EXPECT_THAT(log.Text(), HasSubstr("no Object at \"top/m_TxtTitle\""));
    EXPECT_THAT(log.Text(), HasSubstr("no Object at \"rows/1\""));
}

TEST_F(UIBinderTest, ListsNodesRequiredInTemplate) {
    // This window belongs to no node and is never shown. The binder only writes to the list, in
    // the order of the calls in Bind, with a widget's fields right after the widget.
    MailWindow window;
    std::vector<engine::TemplateBinding> bindings;
    UIBinder binder(window, bindings);
    window.Bind(binder);
    std::vector<std::string> lines;
    for (const auto& [kind, path] : bindings) lines.push_back(kind + " " + path);
    EXPECT_THAT(lines, ElementsAre("Text top/m_TxtTitle", "Object m_TransReward",
                                   "Button m_BtnFetch", "Object m_BtnClose", "Button m_BtnClose",
                                   "Slider m_SliderVolume", "Text rows/0", "Text rows/1",
                                   "StarWidget top/StarWidget", "Text top/StarWidget/m_TxtCount"));
}

}  // namespace
