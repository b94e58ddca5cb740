#pragma once

#include <string_view>

#include "engine/objects/Ref.h"
#include "engine_core/Vector.h"

namespace engine {

class Camera;
class Object;

/// An event of one finger or the mouse. Positions are in screen pixels from the lower left.
struct PointerEvent {
    int pointer = 0;
    Vec2 position;
    Vec2 pressPosition;
    Vec2 delta;  // since the last frame
    Vec2 scroll;
    /// The distance in pixels at which the drag starts. Controls that do not need to tell taps from
    /// drags set it to 0 when they are pressed, to follow the finger at once.
    float dragThreshold = 0;
    bool dragging = false;
    Ref<Object> hit;      // the front-most object under the pointer
    Ref<Object> pressed;  // the object that took the press
    Ref<Object> dragged;  // the object that takes the drag
    Ref<Camera> camera;   // through which `pressed` was hit
    Vec3 worldPoint;      // of the hit
};

/// Turns the input of engine/device/Input.h into pointer events for components.
///
/// The order is down, up, click. Up goes to the pressed object, wherever the finger is lifted.
/// There is only a click if the finger is lifted over the clickable object on which it was put
/// down, and has not rested there while another finger clicked a button. A drag starts after some
/// distance. If it goes to another object than the press, the press ends without a click: so a list
/// can be scrolled by its buttons.
class Pointer {
  public:
    /// Returns the object of the front-most graphic that receives hits; null when there is none.
    static Object* At(Vec2 screen, Camera** camera = nullptr);
    static Object* Selected();
    static void SetSelected(Object* object);
    /// False if the last click was on another object than the click before it, and not close to it.
    static bool IsClickRepeated();
    /// When the player made the tap that is being handled, in Clock::InputTime(). In slow frames,
    /// quick taps have to wait, and the screen may have changed meanwhile.
    static double TapTime();
    /// True while a finger is down whose drag goes to this object.
    static bool IsDragging(const Object* object);

    /// For tests. Clicks on the centre of an object, given by its path from any active object
    /// ("UILoginMain/m_Btn"), and runs the frames that this takes. False when something else would
    /// take the press. Such a click is never ignored as the second of a double tap.
    static bool Tap(std::string_view path);
    static bool Tap(Object* object);
    /// Like a player's tap, this click can be ignored as the second of a double tap.
    static bool Tap(Vec2 screen);
    static void DragFromTo(Vec2 from, Vec2 to, int frames = 5);
    /// Forgets the last click.
    static void Reset();

    /// Handles all fingers, once per frame.
    static void Update();
};

}  // namespace engine
