#pragma once

#include <string_view>

#include "engine/objects/Ref.h"
#include "engine_core/Vector.h"

namespace engine {

class Camera;
class Object;

/// One finger or the mouse. Screen pixels from the lower left.
struct PointerEvent {
    int pointer = 0;
    Vec2 position;
    Vec2 pressPosition;
    Vec2 delta;  // since the last frame
    Vec2 scroll;
    bool dragging = false;
    int clickCount = 0;   // of clicks in quick succession
    Ref<Object> hit;      // the front-most object under the pointer
    Ref<Object> pressed;  // the one that took the press
    Ref<Object> dragged;  // the one that takes the drag
    Ref<Camera> camera;   // the one through which `pressed` was hit
    Vec3 worldPoint;      // of the hit
};

/// Turns the pointer of engine/device/Input.h into events for components.
///
/// Down, up, then click. Up goes to the object that took the press, wherever the finger lifts; the
/// click only when it lifts over the object that would have had it at the press. A drag starts
/// after some pixels. When another object takes it than the press, the press ends there, without a
/// click: so a list moves under a button.
class Pointer {
  public:
    /// The front-most hit-taking graphic; none where nothing takes hits.
    static Object* At(Vec2 screen, Camera** camera = nullptr);
    static Object* Selected();
    static void SetSelected(Object* object);
    /// A finger is down whose drag goes to this object.
    static bool Holds(const Object* object);

    /// A whole click on the centre of an object, by its path from a root or from any active object
    /// ("UILoginMain/m_Btn"), over as many frames as it takes. False when something else would
    /// take the press. For tests.
    static bool Tap(std::string_view path);
    static bool Tap(Object* object);
    static bool Tap(Vec2 screen);
    static void DragFromTo(Vec2 from, Vec2 to, int frames = 5);

    /// One frame of all fingers.
    static void Update();
};

}  // namespace engine
