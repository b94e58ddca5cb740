/*
 * Checks how a scroll view moves its content under drags, swipes, the mouse wheel and direct
 * calls. ShowList builds the view, and the tests then feed input, step the loop and compare the
 * content's anchored height, read through Offset, with expected values. Input and layout changes
 * are followed by a frame, except where a test checks that a call takes effect at once. The
 * onMoved handler counts events, which FramesOfMovement uses to run the loop until the view has
 * come to rest.
 */
#include "engine/controls/ScrollView.h"

#include "TestScreen.h"
#include "engine/canvas/Layout.h"

namespace engine {
namespace {

constexpr float kFrame = 0.02f;

class ScrollViewTest : public TestScreen {
  protected:
    /// A view of 200 x 200 in the centre of the screen, with content five times as high, which is
    /// one large button.
    void ShowList(const std::string& fields = "", const std::string& nodes = "") {
        // The content hangs from the top edge of the view, so its anchored y is 0 at the top and
        // 1000 - 200 = 800 at the end. It has the width of the view. The fields go into the
        // ScrollView element and the nodes become children of the content.
        Show(
            "<node name='list' size='200 200'><Graphic hit='true'/>"
            "<ScrollView horizontal='false' content='@Canvas/list/content' " +
            fields +
            "/><node name='content' anchors='0 1 1 1' pivot='0.5 1' size='0 1000'>"
            "<Graphic hit='true'/><Toggle/>" +
            nodes + "</node></node>");
        view = Find<ScrollView>("list");
        content = m_Canvas->Find("list/content")->Box();
        view->onMoved.Add([this](Vec2 position) {
            ++events;
            lastPosition = position.y;
        });
    }
    /// Counts the frames with events, until there are none for a second.
    int FramesOfMovement() {
        int moving = 0;
        // 50 frames of 0.02 seconds are one second. After a frame with an event the counter is set
        // to 0 and then incremented by the loop, so 49 more quiet frames end it.
        for (int still = 0; still < 50; ++still) {
            const int before = events;
            Loop::Step(kFrame);
            if (events != before) ++moving, still = 0;
        }
        return moving;
    }
    float Offset() const { return content->AnchoredPosition().y; }

    ScrollView* view = nullptr;
    RectTransform* content = nullptr;
    int events = 0;
    // Starts outside the range of 0 to 1, so that a position that was never reported cannot pass
    // for a real one.
    float lastPosition = -1;
};

TEST_F(ScrollViewTest, ReportsMovementOncePerFrame) {
    ShowList();
    EXPECT_EQ(view->VerticalPosition(), 1) << "the top";
    Loop::Step(kFrame);
    EXPECT_EQ(events, 0);

    // Moves the content behind the view's back. The event still comes, but not before the next
    // frame, and the second frame adds none. The position is 1 - 400 / 800 = 0.5.
    content->SetAnchoredPosition({0, 400});
    EXPECT_EQ(events, 0);
    Loop::Step(kFrame);
    Loop::Step(kFrame);
    EXPECT_EQ(events, 1);
    EXPECT_FLOAT_EQ(lastPosition, 0.5f);

    view->SetVerticalPosition(0);
    EXPECT_FLOAT_EQ(Offset(), 800);
    // The range grows to 1800 - 200 = 1600, so the unchanged offset of 800 is now the middle. The
    // jump to the end and the new size share one frame and therefore one event.
    content->SetSize(Axis::Vertical, 1800);
    Loop::Step(kFrame);
    EXPECT_EQ(events, 2);
    EXPECT_FLOAT_EQ(lastPosition, 0.5f);
}

TEST_F(ScrollViewTest, FollowsFingerAndKeepsGlidingAfterRelease) {
    ShowList();
    Pointer::DragFromTo({375, 600}, {375, 700}, 5);
    const float lifted = Offset();
    // The first 18 pixels do not count, as the drag starts after them.
    EXPECT_GT(lifted, 85);
    EXPECT_GT(FramesOfMovement(), 10);
    EXPECT_GT(Offset(), lifted + 20);
}

TEST_F(ScrollViewTest, QuickSwipeScrollsEvenIfMostOfItIsInItsLastFrame) {
    ShowList();
    // With 600 the finger has not moved before the last frame. With 620 it has already moved 20
    // pixels, which is more than the 18 that start a drag.
    for (const float start : {600.0f, 620.0f}) {  // the drag begins in the last frame, or before it
        // The previous round left the content scrolled, so each round goes back to the top.
        view->SetVerticalPosition(1);
        Input::FeedPointer({375, 600}, true);
        Loop::Step(kFrame);
        Input::FeedPointer({375, start}, true);
        Loop::Step(kFrame);
        Input::FeedPointer({375, 700}, true);
        // The last move and the release are fed without a frame between them, so the view has to
        // take its speed from a movement that ends in the same frame.
        Input::FeedPointer({375, 700}, false);
        Loop::Step(kFrame);
        const float lifted = Offset();
        EXPECT_GT(lifted, 85);
        FramesOfMovement();
        EXPECT_GT(Offset(), lifted + 100) << start;
    }
}

TEST_F(ScrollViewTest, MovesOnlyAlongEnabledAxis) {
    ShowList();
    view->vertical = false;
    view->horizontal = true;
    Pointer::DragFromTo({375, 600}, {475, 700}, 5);
    EXPECT_EQ(Offset(), 0);
    // The content is no wider than the view, so it is pulled past its end here. That works because
    // the default movement is elastic.
    EXPECT_GT(content->AnchoredPosition().x, 0);
}

TEST_F(ScrollViewTest, TouchStopsMovementWithoutReachingControls) {
    ShowList("", "<node name='slider' rect='fill'><Graphic hit='true'/><Slider/></node>");
    content->SetAnchoredPosition({0, 300});
    // Starts a glide without a drag, so that the touch below meets content that is already moving.
    view->SetVelocity({0, 1000});
    Loop::Step(kFrame);
    EXPECT_GT(Offset(), 300);
    Input::FeedPointer({375, 667}, true);
    Loop::Step(kFrame);
    // Read one frame after the press. The offset has to stay exactly the same through the hold,
    // the release and the time after it.
    const float held = Offset();
    Loop::Step(kFrame);
    Input::FeedPointer({375, 667}, false);
    FramesOfMovement();
    EXPECT_EQ(Offset(), held);
    const auto* button = Find<Toggle>("list/content");
    const auto* slider = Find<Slider>("list/content/slider");
    EXPECT_FALSE(button->IsChecked());
    EXPECT_EQ(slider->Value(), 0);
    // The same spot is tapped again with the content at rest. Now the tap reaches the button and
    // the slider, which shows that the earlier touch was withheld because of the movement and not
    // because it missed them.
    Pointer::Tap({375, 667});
    EXPECT_TRUE(button->IsChecked());
    EXPECT_GT(slider->Value(), 0);
}

// One movement type: the fields that select it, and the offsets expected while the finger is still
// down past the end and after it has let go. The name becomes part of the test's name.
struct End {
    const char* name;
    const char* fields;
    float whileHeld, afterwards;
};

class EndCases : public ScrollViewTest, public testing::WithParamInterface<End> {};

TEST_P(EndCases, DragPastEndFollowsMovementType) {
    ShowList(GetParam().fields);
    Input::FeedPointer({375, 667}, true);
    Loop::Step(kFrame);
    // These 18 pixels are used up by the start of the drag. Of the 118 pixels moved in total, the
    // 100 of the next step count.
    Input::FeedPointer({375, 649}, true);
    Loop::Step(kFrame);
    // This is below the lower edge of the view, at 667 - 100 = 567, and the drag goes on
    // nevertheless.
    Input::FeedPointer({375, 549}, true);
    Loop::Step(kFrame);
    EXPECT_NEAR(Offset(), GetParam().whileHeld, 0.01f);
    Input::FeedPointer({375, 549}, false);
    // Handles the release in a frame that takes no time, before the movement after it is run.
    Loop::Step(0);
    FramesOfMovement();
    EXPECT_NEAR(Offset(), GetParam().afterwards, 0.01f);
}

// Pulling 100 pixels past the top moves elastic content by half of that, and it returns to 0.
// Clamped content does not move. Unrestricted content follows fully and stays there, for which
// inertia is off, as a glide would carry it on.
INSTANTIATE_TEST_SUITE_P(
    Controls, EndCases,
    testing::Values(End{"Elastic", "", -50, 0}, End{"Clamped", "movement='clamped'", 0, 0},
                    End{"Unrestricted", "movement='unrestricted' inertia='false'", -100, -100}),
    [](const auto& info) { return std::string(info.param.name); });

TEST_F(ScrollViewTest, MouseWheelScrollsAndStopsAtEnd) {
    ShowList("scrollSensitivity='500'");
    // Puts the pointer over the view without pressing, so that the wheel has a target.
    Input::FeedPointer({375, 667}, false);
    // Each notch is worth 500 units. The second would lead to 1000 and is cut off at the end, 800.
    for (const float expected : {500.0f, 800.0f}) {
        Input::FeedScroll({0, -1});
        Loop::Step(kFrame);
        EXPECT_FLOAT_EQ(Offset(), expected);
    }
}

TEST_F(ScrollViewTest, SetPositionUsesSizeOfNewlyAddedRows) {
    ShowList();
    Object& rows = content->Owner();
    rows.Add<LineLayout>()->axis = Axis::Vertical;
    rows.Add<ContentSizeFitter>()->vertical = Fit::PreferredSize;
    // Eight rows of 50 make the content 400 high, but no frame has run to lay them out. Setting
    // the position must bring the layout up to date first: the end is then at 400 - 200 = 200,
    // while the old height would give 800.
    for (int i = 0; i < 8; ++i) Object::Create("row", &rows)->AddBox()->SetSizeDelta({200, 50});
    view->SetVerticalPosition(0);
    EXPECT_FLOAT_EQ(Offset(), 200);
}

TEST_F(ScrollViewTest, ContentThatFitsStaysAtTop) {
    ShowList();
    content->SetSize(Axis::Vertical, 100);
    // Content of 100 in a view of 200 leaves nothing to scroll, so the requested position is
    // ignored and the top is reported.
    view->SetVerticalPosition(0.2f);
    EXPECT_FLOAT_EQ(Offset(), 0);
    EXPECT_EQ(view->VerticalPosition(), 1);
}

TEST_F(ScrollViewTest, FollowsOnlyOneFingerAtATime) {
    // Without limits the content follows one to one even above its top, which the exact distances
    // below rely on.
    ShowList("movement='unrestricted'");
    const Vec2 middle{static_cast<float>(Screen::Width()) / 2,
                      static_cast<float>(Screen::Height()) / 2};
    const auto put = [&](int finger, float x, float y) {
        Input::FeedPointer(middle + Vec2{x, y}, true, finger);
        Loop::Step(kFrame);
    };
    put(1, -50, -60);
    // Moves 20 pixels, enough to start a drag with the first finger. The second finger then does
    // the same in the opposite direction and must not move the content.
    put(1, -50, -40);
    put(2, 50, 60);
    put(2, 50, 40);
    const float before = Offset();
    put(1, -50, -39);  // moves by one pixel
    // The fingers are about 80 pixels apart in height, so a view that mixed them up would jump by
    // far more than 5.
    EXPECT_NEAR(Offset(), before, 5);

    Input::FeedPointer(middle, false, 1);
    put(2, 50, 39);
    // Read after the frame that handled the release, so that the change of fingers is not part of
    // the 20 pixels measured next.
    const float left = Offset();
    put(2, 50, 19);
    EXPECT_NEAR(Offset(), left - 20, 1) << "the second finger takes over";
}

}  // namespace
}  // namespace engine
