/*
 * Checks the real window: what it draws, how it turns SDL events into input, and how the program
 * runs and quits. SDL's offscreen driver provides a display that nobody sees. Pictures are
 * compared with those of the software rasteriser, exactly when the window draws without a graphics
 * card and within a tolerance for OpenGL. Events are pushed into SDL's own queue, so they take the
 * same path as those of a user. SDL settings, Input, Screen and Application are shared by the
 * whole process, so the tests have to reset what they change.
 */
#include "engine/window/Window.h"

#include <SDL2/SDL.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <csignal>
#include <cstdlib>
#include <filesystem>

#include "engine/Engine.h"
#include "engine/device/Application.h"
#include "engine/device/Input.h"
#include "engine/device/Screen.h"
#include "engine/drawing/DrawList.h"
#include "engine/drawing/Rasteriser.h"
#include "engine/drawing/Texture.h"
#include "engine/objects/Classes.h"
#include "engine/objects/Loop.h"
#include "engine/objects/Scenes.h"
#include "engine/window/PictureCodec.h"
#include "engine_core/Clock.h"
#include "enginedemo/Harbour.h"

#ifdef __SANITIZE_ADDRESS__
#include <sanitizer/lsan_interface.h>
#endif

/// The last position that input methods received, in the window.
static SDL_Rect s_TextInputRect;
/// Replaces SDL's function, whose value cannot be read back.
extern "C" void SDL_SetTextInputRect(const SDL_Rect* position) {
    s_TextInputRect = *position;
}

namespace engine {
namespace {

/// A real window on an invisible display.
class WindowTest : public testing::Test {
  protected:
    bool Open(int width, int height) {
        // SDL chooses its driver when video starts, so this comes before the window is opened.
        setenv("SDL_VIDEODRIVER", "offscreen", 1);
        m_Window = Window::Open("test", width, height);
        return m_Window != nullptr;
    }
    /// Uses OpenGL, even without a graphics card.
    bool OpenWithOpenGL(int width, int height) {
        setenv("SDL_RENDER_DRIVER", "opengl", 1);
        return Open(width, height);
    }
    void SendEvent(SDL_Event& event) {
        SDL_PushEvent(&event);
        m_Window->HandleEvents();
        // The tests read Input right afterwards, so the new frame has to begin here.
        Input::BeginFrame();
    }
    void Touch(uint32_t type, float x) {
        SDL_Event event{};
        event.type = type;
        // A fraction of the window's width, not pixels: 0.25 in a window of 200 is 50.
        event.tfinger.x = x;
        SendEvent(event);
    }
    void LoseFocus() {
        SDL_Event event{};
        event.type = SDL_WINDOWEVENT;
        event.window.event = SDL_WINDOWEVENT_FOCUS_LOST;
        SendEvent(event);
    }
    ~WindowTest() override {
        // The environment outlasts the test, and the next window would use OpenGL too.
        unsetenv("SDL_RENDER_DRIVER");
        Input::Reset();
        m_Window.reset();
        Loop::Reset();
        Screen::Reset();
        Application::Reset();
    }

#ifdef __SANITIZE_ADDRESS__
    // Graphics drivers leak memory. They are already unloaded when leaks are reported, so these
    // leaks cannot be suppressed by name.
    __lsan::ScopedDisabler m_NoLeaks;
#endif
    std::unique_ptr<Window> m_Window;
};

void AddQuad(DrawList& list, const DrawStyle& style, Rect area, uint32_t colour, float turn = 0) {
    // Goes from the bottom left corner clockwise, with y pointing up. A turn slants the edges so
    // that they cross pixels. The differing corner colours make the renderer blend both colour and
    // opacity across the area.
    const Vertex corners[] = {{{area.x, area.y}, {0, 0}, colour},
                              {{area.x + turn, area.Top()}, {0, 1}, 0xffffffff},
                              {{area.Right(), area.Top() - turn}, {1, 1}, colour},
                              {{area.Right() - turn, area.y}, {1, 0}, 0x80ffffff}};
    const uint32_t indices[] = {0, 1, 2, 0, 2, 3};
    list.Add(style, corners, indices);
}

int LargestDifference(const std::vector<uint32_t>& a, const std::vector<uint32_t>& b) {
    // Pictures of different size give 256, more than two channels can differ, so no tolerance
    // accepts them.
    int largest = a.size() == b.size() ? 0 : 256;
    // Compares the three lowest bytes of each pixel and leaves out the highest, which is alpha.
    // 0xff102030 and 0x00102830 differ by 8.
    for (size_t i = 0; i < std::min(a.size(), b.size()); ++i)
        for (int shift = 0; shift < 24; shift += 8)
            largest = std::max(largest, std::abs(static_cast<int>(a[i] >> shift & 255) -
                                                 static_cast<int>(b[i] >> shift & 255)));
    return largest;
}

TEST_F(WindowTest, DoesNotOpenUnseenIfTheDisplayCannotBeReached) {
    // An earlier test may have chosen the offscreen driver, with which opening would succeed.
    // Tests that need it set it again in Open().
    unsetenv("SDL_VIDEODRIVER");
    for (const char* name : {"DISPLAY", "WAYLAND_DISPLAY"}) setenv(name, ":none", 1);
    EXPECT_EQ(Window::Open("test", 200, 100), nullptr);
}

TEST_F(WindowTest, OpenGlMatchesSoftwareRasteriser) {
    ASSERT_TRUE(OpenWithOpenGL(200, 100));
    if (Application::GraphicsName() == "software") GTEST_SKIP() << "no OpenGL here";
    const int width = Screen::Width(), height = Screen::Height();

    const std::vector<uint32_t> pixels{0xff0000ff, 0xff00ff00, 0xffff0000, 0x40ffffff};
    std::string error;
    // Goes through the codec, so the texture is one that was decoded from a packed picture.
    const auto texture = DecodePicture(PackPicture(Texture(2, 2, pixels)), error);
    DrawList list;
    const auto draw = [&] {
        // draw() runs twice, and without this the second list would hold the quads of both runs.
        list.Clear({0.2f, 0.3f, 0.4f, 1});
        AddQuad(list, {texture}, {10, 10, 60, 40}, 0xffffffff, 7.3f);
        AddQuad(list, {texture, Blend::Additive}, {40, 20, 50, 50}, 0xff4080ff);
        AddQuad(list, {texture, Blend::Alpha, true}, {100, 10, 50, 50}, 0xff4080ff);
        // Has no texture, so the colours of the corners are all that is drawn.
        AddQuad(list, {nullptr, Blend::Alpha, false, true, {120, 30, 40, 50}}, {90, 20, 90, 70},
                0xc04080ff);
        return LargestDifference(m_Window->Capture(list), Rasterise(list, width, height));
    };
    constexpr int kRounding = 4;
    EXPECT_LE(draw(), kRounding);
    // The window has already drawn this texture. If it went on using an earlier copy of the
    // pixels, the second comparison would fail.
    texture->SetPixels({0, 0, 2, 2}, std::vector<uint32_t>(4, 0xff00ffff));
    EXPECT_LE(draw(), kRounding) << "after the texture has changed";
}

TEST_F(WindowTest, OpenGlMatchesSoftwareRasteriserForWholeScene) {
    Start({.headless = true});
    ASSERT_TRUE(OpenWithOpenGL(375, 667));
    if (Application::GraphicsName() == "software") GTEST_SKIP() << "no OpenGL here";
    Screen::SetResolution(750, 1334);  // the window keeps its size and shows all of it
    Classes::Get().Add<Harbour>("Harbour");
    std::string error;
    ASSERT_TRUE(Scenes::LoadIntoStartUp("demo/harbour.scene", error)) << error;
    Loop::Run(1);
    const DrawList& list = CurrentDrawList();
    // The capture has to have the size of the screen, 750 x 1334, and not that of the window, or
    // the difference would be 256.
    EXPECT_LE(LargestDifference(m_Window->Capture(list),
                                Rasterise(list, Screen::Width(), Screen::Height())),
              12);
}

/// SDL numbers windows from 1 or, when emulated by its next version, together with other objects.
SDL_Window* OnlyWindow() {
    SDL_Window* window = nullptr;
    // Gives null if none of the numbers 1 to 99 belongs to a window.
    for (Uint32 id = 1; !window && id < 100; ++id) window = SDL_GetWindowFromID(id);
    return window;
}

/// The pixels of the only window, in the colours of a draw list.
std::vector<uint32_t> ShownPixels() {
    SDL_Surface* const surface = SDL_GetWindowSurface(OnlyWindow());
    std::vector<uint32_t> pixels(static_cast<size_t>(surface->w * surface->h));
    // The format of a window's surface depends on the display, so it is converted to the byte
    // order of the rasteriser's pixels.
    SDL_ConvertPixels(surface->w, surface->h, surface->format->format, surface->pixels,
                      surface->pitch, SDL_PIXELFORMAT_RGBA32, pixels.data(), surface->w * 4);
    // A window's surface need not hold a useful alpha, while the rasterised pictures compared here
    // are opaque.
    for (uint32_t& pixel : pixels) pixel |= 0xff000000;
    return pixels;
}

TEST_F(WindowTest, DrawsAndMapsPointerWithoutGraphicsCard) {
    ASSERT_TRUE(Open(200, 100));
    if (std::filesystem::exists("/dev/dri")) GTEST_SKIP() << "a graphics card may draw here";
    EXPECT_EQ(Application::GraphicsName(), "Software") << "a driver was loaded";
    DrawList list;
    list.Clear({0.2f, 0.3f, 0.4f, 1});
    for (const float left : {10.0f, 60.0f, 110.0f}) {  // the last two change a part of the picture
        // The list is not cleared in between: each picture holds the earlier quads and one more.
        AddQuad(list, {}, {left, 10, 60, 40}, 0xff4080ff, 7.3f);
        m_Window->Show(list);
        EXPECT_EQ(ShownPixels(), Rasterise(list, 200, 100));
    }
    Screen::ClearNow();
    m_Window->Show(list);
    EXPECT_EQ(ShownPixels(), Rasterise(list, 200, 100)) << "everything is drawn again";
    Screen::keptFrames = 1;
    // An empty list would otherwise replace the picture.
    m_Window->Show({});
    EXPECT_EQ(ShownPixels(), Rasterise(list, 200, 100)) << "the picture stays for this frame";
    SDL_HideWindow(OnlyWindow());
    // Taken after hiding, so that only the call of Show() can make a difference.
    const std::vector<uint32_t> seen = ShownPixels();
    list.Clear(kWhite);
    m_Window->Show(list);
    EXPECT_EQ(ShownPixels(), seen) << "hidden windows are not redrawn";
    SDL_ShowWindow(OnlyWindow());

    // A screen that is too large for the display is scaled down.
    Screen::SetResolution(4000, 2000);
    list.Clear(kBlack);
    // Fills the left half of the 4000 wide screen.
    AddQuad(list, {}, {0, 0, 2000, 2000}, 0xffffffff);
    m_Window->Show(list);
    int width, height;
    SDL_GetWindowSize(OnlyWindow(), &width, &height);
    ASSERT_LT(width, 4000);
    const std::vector<uint32_t> shown = ShownPixels();
    const auto left = shown.begin() + height / 2 * width;
    // This is the centre of the quad, on the diagonal between its two opaque corners. Closer to
    // the bottom right corner the white would be translucent.
    EXPECT_EQ(left[width / 4], 0xffffffff);
    EXPECT_EQ(left[width * 3 / 4], 0xff000000);
    SDL_Event event{};
    event.type = SDL_MOUSEMOTION;
    event.motion.x = width / 4;
    event.motion.y = height / 2;
    SendEvent(event);
    // A quarter of 4000 and half of 2000 are both 1000. One pixel of the smaller window covers
    // several units of the screen, hence the tolerance.
    EXPECT_NEAR(Input::PointerPosition().x, 1000, 10);
    EXPECT_NEAR(Input::PointerPosition().y, 1000, 10);
}

TEST_F(WindowTest, MouseDoesNotMoveFingerOnScreen) {
    ASSERT_TRUE(Open(200, 100));
    m_Window->Show({});  // places the screen in the window
    Touch(SDL_FINGERDOWN, 0.25f);
    SDL_Event mouse{};
    mouse.type = SDL_MOUSEMOTION;
    mouse.motion.x = 150;
    SendEvent(mouse);
    ASSERT_TRUE(Input::PointerHeld());
    // Still the finger's 0.25 * 200 = 50 and not the mouse's 150.
    EXPECT_NEAR(Input::PointerPosition().x, 50, 1);
}

TEST_F(WindowTest, LosingFocusEndsTouches) {
    ASSERT_TRUE(Open(200, 100));
    Touch(SDL_FINGERDOWN, 0.25f);
    ASSERT_TRUE(Input::PointerHeld());
    LoseFocus();
    EXPECT_FALSE(Input::PointerHeld());
    Touch(SDL_FINGERMOTION, 0.5f);
    EXPECT_FALSE(Input::PointerHeld()) << "the finger has not been lifted since";
}

TEST_F(WindowTest, LosingFocusReleasesMouse) {
    ASSERT_TRUE(Open(200, 100));
    SDL_Event press{};
    press.type = SDL_MOUSEBUTTONDOWN;
    press.button.button = SDL_BUTTON_LEFT;
    SendEvent(press);
    ASSERT_TRUE(Input::PointerHeld());
    LoseFocus();
    SDL_Event motion{};
    motion.type = SDL_MOUSEMOTION;
    motion.motion.state = SDL_BUTTON_LMASK;  // SDL has missed the release in another window
    SendEvent(motion);
    // The button state in a motion event must not count as a new press.
    EXPECT_FALSE(Input::PointerHeld());
    SDL_Event touch{};
    touch.type = SDL_FINGERDOWN;  // this is how SDL then reports a press
    // SDL marks touches that it makes up from the mouse with this id.
    touch.tfinger.touchId = SDL_MOUSE_TOUCHID;
    SendEvent(touch);
    EXPECT_TRUE(Input::PointerHeld());
    // The button is still set from the press above.
    press.type = SDL_MOUSEBUTTONUP;
    SendEvent(press);
    EXPECT_FALSE(Input::PointerHeld());
}

TEST_F(WindowTest, PlacesInputMethodNextToEditedText) {
    constexpr int kNowhere = -1;
    ASSERT_TRUE(Open(200, 100));
    const auto inputMethodY = [this] {
        // The text input is started, moved or ended while a frame is shown, so its state is read
        // after that.
        m_Window->Show({});
        return SDL_IsTextInputActive() ? s_TextInputRect.y : kNowhere;
    };
    EXPECT_EQ(inputMethodY(), kNowhere);
    OnScreenKeyboard::Open("")->position = {10, 20};
    // SDL counts y from the top and the keyboard position from the bottom: 100 - 20 = 80.
    EXPECT_EQ(inputMethodY(), 80);
    OnScreenKeyboard::Current()->Close();  // as when another field is tapped
    OnScreenKeyboard::Open("")->position = {10, 60};
    // No frame was shown between closing and opening, so the window has to notice the new position
    // although text input seems to have gone on.
    EXPECT_EQ(inputMethodY(), 40);
    OnScreenKeyboard::Current()->Close();
    EXPECT_EQ(inputMethodY(), kNowhere);
}

TEST_F(WindowTest, QuitsProgramOnCloseRequest) {
    ASSERT_TRUE(Open(200, 100));
    m_Window->HandleEvents();
    EXPECT_FALSE(Application::IsQuitting());
    // SDL catches this signal only after it was initialised, here by Open(). Without that it would
    // end the test program.
    std::raise(SIGTERM);  // SDL turns it into a request to quit
    m_Window->HandleEvents();
    EXPECT_TRUE(Application::IsQuitting());
}

TEST(Run, KeepsFrameRateUntilTimeoutOrQuit) {
    Start({.headless = true});
    Screen::targetFrameRate = 50;
    const int frames = Clock::FrameCount();
    const double time = Clock::Time();
    // Qualified because testing::Test has a member of the same name. An empty result means that
    // the time ran out.
    EXPECT_EQ(engine::Run(0.2f), "");
    EXPECT_GT(Clock::FrameCount(), frames + 1);
    // 0.2 seconds at 50 frames a second are 10 frames, and one more is allowed. The lower limit is
    // loose, as a busy machine may draw fewer.
    EXPECT_LE(Clock::FrameCount(), frames + 11);
    EXPECT_GE(Clock::Time(), time + 0.199);

    Application::Quit("enough");
    // The request was made before the call, so Run() returns its text and does not use up the 10
    // seconds.
    EXPECT_EQ(engine::Run(10), "enough");
    // This test has no fixture that would do it, and a quit request left behind would reach later
    // tests.
    Screen::Reset();
    Application::Reset();
}

}  // namespace
}  // namespace engine
