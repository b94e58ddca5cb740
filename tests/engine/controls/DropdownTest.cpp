/*
 * Opens a dropdown by tapping and follows the object that blocks the controls around its list. A
 * derived class logs the click and both ends of the blocker's life around the calls to the base
 * class, which also shows that the overrides are used. The fixture puts a button where the open
 * list will lie, so a tap on that button tells whether the list or the blocker is in the way.
 */
#include "engine/controls/Dropdown.h"

#include "TestScreen.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Text.h"

namespace engine {
namespace {

/// Logs clicks and the creation and end of the blocker, which derived classes can override.
class Reporting : public Dropdown {
  public:
    // Takes over the fields of the base class, so that the markup can set caption, list and
    // options on the derived one.
    static void Describe(Fields& f) { f.Base<Dropdown>(); }
    void PointerClick(PointerEvent& event) override {
        log += "click ";
        Dropdown::PointerClick(event);
    }
    std::string log;

  protected:
    Object* CreateBlocker(Canvas* root) override {
        log += "made ";
        return Dropdown::CreateBlocker(root);
    }
    void DestroyBlocker(Object* blocker) override {
        Dropdown::DestroyBlocker(blocker);
        log += "gone ";
    }
};

class DropdownTest : public TestScreen {
  protected:
    DropdownTest() {
        // The class must be known by its name before the markup that uses it is read.
        Classes::Get().Add<Reporting>("Reporting");
        Show(R"(
            <node name="below" pos="0 -120" size="100 40"><Graphic hit="true"/><Button/></node>
            <node name="choice" size="100 40"><Graphic hit="true"/>
              <Reporting caption="@Canvas/choice/caption" list="@Canvas/choice/list">
                <options>甲</options><options>乙</options><options>丙</options>
              </Reporting>
              <node name="caption" rect="fill"><Text/></node>
              <node name="list" active="false" pos="0 -80" size="100 120">
                <LineLayout axis="vertical"/>
                <node name="entry" size="100 40"><Graphic hit="true"/><Button/>
                  <node name="text" rect="fill"><Text/></node></node>
              </node>
            </node>)");
        dropdown = Find<Reporting>("choice");
        dropdown->onChanged.Add([this](int option) { chosen = option; });
    }
    std::string Caption() const { return Find<Text>("choice/caption")->GetText(); }

    Reporting* dropdown;
    // No option has index -1, so it stands for no choice reported yet.
    int chosen = -1;
};

TEST_F(DropdownTest, SelectsOptionFromListAboveOtherControls) {
    EXPECT_EQ(Caption(), "甲");
    EXPECT_TRUE(Pointer::Tap("choice"));
    EXPECT_TRUE(dropdown->IsOpen());
    Loop::Step(0.02f);
    // The list is 120 high with its middle 80 below the centre of the screen. Its entries are 40
    // high, so the second one lies exactly there.
    Pointer::Tap(Vec2{375, 667 - 80});  // the second of three
    EXPECT_EQ(chosen, 1);
    EXPECT_EQ(Caption(), "乙");
    EXPECT_EQ(dropdown->log, "click made gone ");
}

TEST_F(DropdownTest, TapOutsideClosesListWithoutSelecting) {
    EXPECT_TRUE(Pointer::Tap("choice"));
    // The button lies 120 below the centre, where the third entry of the open list is, so the tap
    // does not reach it.
    EXPECT_FALSE(Pointer::Tap("below"));
    Pointer::Tap(Vec2{5, 5});
    EXPECT_FALSE(dropdown->IsOpen());
    EXPECT_EQ(chosen, -1);
    EXPECT_EQ(dropdown->log, "click made gone ");
    EXPECT_TRUE(Pointer::Tap("below"));
}

TEST_F(DropdownTest, DestroyingDropdownRemovesItsBlocker) {
    EXPECT_TRUE(Pointer::Tap("choice"));
    DestroyNow(m_Canvas->Find("choice"));
    // The dropdown is gone and its log with it, so the button shows whether the blocker went too:
    // one left behind would still cover it.
    EXPECT_TRUE(Pointer::Tap("below"));
}

}  // namespace
}  // namespace engine
