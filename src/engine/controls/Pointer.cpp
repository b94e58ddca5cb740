#include <algorithm>
#include <optional>
#include <vector>

#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasHit.h"
#include "engine/canvas/Graphic.h"
#include "engine/canvas/Veil.h"
#include "engine/controls/PointerEvent.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/Selectable.h"
#include "engine/device/Input.h"
#include "engine/device/Screen.h"
#include "engine/drawing/Camera.h"
#include "engine/maths/Maths.h"
#include "engine/objects/Callbacks.h"
#include "engine/objects/Loop.h"
#include "engine_core/Clock.h"

namespace engine {
namespace {

// Distances are in units of the canvas: the pixels of some phones are three times as small as those
// of others.

/// A drag starts when a finger has moved this far: about 1.5 mm on phones, as fingers move by up to
/// that much during a tap.
constexpr float kDragThreshold = 18;
/// Two taps within this many seconds are a double tap.
constexpr double kDoubleTapTime = 0.3;
/// Clicks within this distance are at the same place.
constexpr float kNear = 60;
/// A finger that stays down for more than this many seconds rests on the screen.
constexpr double kMaxTapTime = 0.3;

constexpr uint32_t operator|(Hook a, Hook b) {
    return static_cast<uint32_t>(a) | static_cast<uint32_t>(b);
}

bool Receives(const Object& object, uint32_t hooks) {
    for (const auto& component : object.Components())
        if (component->Class().hooks & hooks && component->IsAlive() && component->IsActiveAndOn())
            return true;
    return false;
}

/// Returns the nearest object, from this one upwards, that handles one of these events.
Object* ReceiverOf(Object* object, uint32_t hooks) {
    while (object && !Receives(*object, hooks)) object = object->Parent();
    return object;
}

Object* ReceiverOf(Object* object, Hook hook) {
    return ReceiverOf(object, static_cast<uint32_t>(hook));
}

/// Returns how many pixels one unit of the object's canvas takes up.
float PixelsPerUnit(const Object* object) {
    Canvas* canvas = object ? object->GetInParents<Canvas>() : nullptr;
    const auto* scaler = canvas ? canvas->RootCanvas()->Owner()->Get<CanvasScaler>() : nullptr;
    if (!scaler) return 1;
    return scaler->ScaleFor(
        {static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())});
}

Object* PressReceiverOf(Object* hit) {
    Object* receiver = ReceiverOf(hit, Hook::PointerDown);
    return receiver ? receiver : ReceiverOf(hit, Hook::PointerUp | Hook::PointerClick);
}

/// Returns the list that glides under the finger; null if there is none. A touch is then meant to
/// stop the list, not for the control that passes there.
Object* GlidingListAt(Object* hit) {
    for (Object* object = hit; object; object = object->Parent()) {
        const auto* view = object->Get<ScrollView>();
        if (view && view->IsGlidingFast() && hit->IsDescendantOf(view->content)) return object;
    }
    return nullptr;
}

bool IsVeil(const Object* hit) {
    return hit && hit->Get<Veil>();
}

/// The last click. Shared by all fingers, as the data of a finger is deleted when it leaves the
/// screen.
struct Click {
    Vec2 position;
    double time = -1;  // when it was handled, in Clock::InputTime()
    Ref<Object> object;
    bool isOnVeil = false;
    bool isRepeated = true;  // false if the click before it was elsewhere
};

Click& LastClick() {
    static Click last;
    return last;
}

/// How many buttons have been clicked, with any finger.
int s_ButtonClicks = 0;

std::optional<double> s_TapTime;

/// True for the second of two quick taps if the first one has changed what lies there, for example
/// to a new dialog, or to a button behind a closed one. The player has not seen it yet. Quick taps
/// beside pop-ups that follow each other still close them all.
bool IsDoubleTapOnNewView(const Object* hit, Vec2 position) {
    const Click& last = LastClick();
    if (last.isOnVeil && IsVeil(hit)) return false;
    if (Pointer::TapTime() - last.time >= kDoubleTapTime ||
        Distance(position, last.position) >= kNear * PixelsPerUnit(hit))
        return false;
    // Where a window was destroyed, there may be nothing to click, but a button close by.
    return !last.object ||
           ReceiverOf(Pointer::At(last.position), Hook::PointerClick) != last.object;
}

/// The state of one finger or the mouse.
class Finger {
  public:
    explicit Finger(const Input::Contact& contact) {
        m_Event.pointer = contact.finger;
        m_Event.position = contact.position;
    }

    int Number() const { return m_Event.pointer; }
    bool IsDragging(const Object* object) const { return m_IsDown && m_Event.dragged == object; }
    void Update(const Input::Contact& contact, Vec2 scroll);
    void Leave() { Enter(nullptr); }

  private:
    using Handler = void (Component::*)(PointerEvent&);
    void Send(Object* object, Hook hook, Handler handler) {
        if (object) CallComponents(*object, hook, handler, m_Event);
    }

    void UpdateHit();
    void Enter(Object* object);
    void Press();
    void EndPress();
    void Drag();
    void BeginDrag();
    void End(bool isCancelled);
    void ClickOrDrop();
    bool RestedDuringClick() const;
    void RememberClick();
    void SendClick();

    PointerEvent m_Event;
    bool m_IsDown = false;
    double m_PressTime = 0;  // in Pointer::TapTime()
    int m_ButtonClicksAtPress = 0;
    Ref<Object> m_Entered;
    Ref<Object> m_Clicked;  // gets the click if the finger lifts over it
};

void Finger::Update(const Input::Contact& contact, Vec2 scroll) {
    m_Event.delta = contact.position - m_Event.position;
    m_Event.position = contact.position;
    m_Event.scroll = scroll;
    const bool hasMoved = !ExactlyEqual(m_Event.delta, Vec2());
    const bool scrolls = !ExactlyEqual(scroll, Vec2());
    if (!hasMoved && !scrolls && !contact.changed) return;

    UpdateHit();
    if (m_IsDown && hasMoved) Drag();
    if (contact.changed) contact.held ? Press() : End(contact.cancelled);
    if (scrolls) Send(ReceiverOf(m_Event.hit, Hook::Scroll), Hook::Scroll, &Component::Scroll);
}

void Finger::UpdateHit() {
    const CanvasHit hit = HitAt(m_Event.position);
    m_Event.hit = hit.graphic ? hit.graphic->Owner() : nullptr;
    if (!m_IsDown) m_Event.camera = hit.camera;
    if (hit.graphic) {
        const RectTransform& box = *hit.graphic->Box();
        if (const auto local = box.ScreenToLocal(m_Event.position, hit.camera))
            m_Event.worldPoint = box.Owner().PointToWorld(*local);
    }
    Enter(ReceiverOf(m_Event.hit, Hook::PointerEnter | Hook::PointerExit));
}

void Finger::Enter(Object* object) {
    if (m_Entered == object) return;
    Send(m_Entered, Hook::PointerExit, &Component::PointerExit);
    m_Entered = object;
    Send(m_Entered, Hook::PointerEnter, &Component::PointerEnter);
}

void Finger::Press() {
    Object* hit = m_Event.hit;
    Object* const list = GlidingListAt(hit);
    Object* const target = list ? list : hit;
    m_IsDown = true;
    m_PressTime = Pointer::TapTime();
    m_ButtonClicksAtPress = s_ButtonClicks;
    m_Event.pressPosition = m_Event.position;
    m_Event.dragThreshold = kDragThreshold * PixelsPerUnit(hit);
    m_Event.pressed = PressReceiverOf(target);
    m_Event.dragged = ReceiverOf(target, Hook::DragBegin | Hook::Drag);
    const bool isIgnored = list || IsDoubleTapOnNewView(hit, m_Event.position);
    m_Clicked = isIgnored ? nullptr : ReceiverOf(hit, Hook::PointerClick);
    if (!hit || !hit->IsDescendantOf(Pointer::Selected())) Pointer::SetSelected(nullptr);
    Send(m_Event.pressed, Hook::PointerDown, &Component::PointerDown);
}

void Finger::EndPress() {
    Send(m_Event.pressed, Hook::PointerUp, &Component::PointerUp);
    m_Event.pressed = nullptr;
}

void Finger::Drag() {
    if (!m_Event.dragged) return;
    if (!m_Event.dragging) {
        if (Distance(m_Event.position, m_Event.pressPosition) < m_Event.dragThreshold) return;
        m_Event.dragging = true;
        if (m_Event.pressed != m_Event.dragged) {
            EndPress();
            m_Clicked = nullptr;
        }
        BeginDrag();
    }
    Send(m_Event.dragged, Hook::Drag, &Component::Drag);
}

/// Reports the position where the finger crossed the threshold. In a quick swipe, the finger is
/// already far beyond this position, and lists would ignore that distance.
void Finger::BeginDrag() {
    const Vec2 position = m_Event.position, moved = position - m_Event.pressPosition;
    m_Event.position = m_Event.pressPosition + moved * (m_Event.dragThreshold / moved.Length());
    Send(m_Event.dragged, Hook::DragBegin, &Component::DragBegin);
    m_Event.position = position;
}

void Finger::End(bool isCancelled) {
    m_IsDown = false;
    EndPress();
    if (!isCancelled) ClickOrDrop();
    if (m_Event.dragging) Send(m_Event.dragged, Hook::DragEnd, &Component::DragEnd);
    m_Event.dragging = false;
    m_Event.dragged = m_Clicked = nullptr;
}

void Finger::ClickOrDrop() {
    if (m_Clicked && m_Clicked == ReceiverOf(m_Event.hit, Hook::PointerClick)) {
        if (RestedDuringClick()) return;
        RememberClick();
        SendClick();
    } else if (m_Event.dragging) {
        Send(ReceiverOf(m_Event.hit, Hook::Drop), Hook::Drop, &Component::Drop);
    }
}

/// True if another finger has clicked a button while this one rested on its own, which may now do
/// something else: for example, buy what is on the next page. Other clicks change no button, and
/// are frequent in battles, where players tap enemies.
bool Finger::RestedDuringClick() const {
    return s_ButtonClicks != m_ButtonClicksAtPress &&
           Pointer::TapTime() - m_PressTime > kMaxTapTime;
}

void Finger::RememberClick() {
    if (m_Clicked->Get<Selectable>()) ++s_ButtonClicks;
    Click& last = LastClick();
    const bool isRepeated =
        last.time < 0 || last.object == m_Clicked ||
        Distance(m_Event.position, last.position) < kNear * PixelsPerUnit(m_Event.hit);
    last = {m_Event.position, Clock::InputTime(), m_Clicked, IsVeil(m_Event.hit), isRepeated};
}

/// A button may close its own window. All components that were enabled when the finger was lifted
/// are called anyway, for example to play the button's sound.
void Finger::SendClick() {
    std::vector<Component*> listeners;
    for (const auto& component : m_Clicked->Components())
        if (component->Class().Has(Hook::PointerClick) && component->IsAlive() &&
            component->IsActiveAndOn())
            listeners.push_back(component.get());
    for (Component* listener : listeners)
        if (listener->IsAlive()) Call(*listener, &Component::PointerClick, m_Event);
}

std::vector<Finger>& Fingers() {
    static auto* const fingers = new std::vector<Finger>;
    return *fingers;
}

Finger& FingerOf(const Input::Contact& contact) {
    for (Finger& finger : Fingers())
        if (finger.Number() == contact.finger) return finger;
    return Fingers().emplace_back(contact);
}

Ref<Object>& TheSelected() {
    static Ref<Object> selected;
    return selected;
}

/// Returns where on the screen to press an object; nullopt when something else would be pressed.
std::optional<Vec2> FindPressPosition(Object& object) {
    const Canvas* canvas = object.Box() ? object.GetInParents<Canvas>() : nullptr;
    if (!canvas) return {};
    const Camera* camera = canvas->EventCamera();
    const Vec3 centre = object.PointToWorld(object.Box()->GetRect().Centre());
    const Vec2 screen = camera ? camera->WorldToScreen(centre) : centre;
    Object* hit = Pointer::At(screen);
    const Object* receiver = PressReceiverOf(hit);
    const bool hitsObject =
        hit && hit->IsDescendantOf(&object) && receiver && object.IsDescendantOf(receiver);
    return hitsObject ? std::optional(screen) : std::nullopt;
}

/// True when the finger has left the screen or the input was reset.
bool IsGone(const Finger& finger) {
    for (const Input::Contact& contact : Input::Contacts())
        if (contact.finger == finger.Number()) return !contact.held && contact.finger != 0;
    return true;
}

}  // namespace

void Pointer::Update() {
    const bool submits = Input::Pressed(KeyCode::Return) && !OnScreenKeyboard::Current();
    // Before the fingers: in a slow frame, the last letters may arrive together with the tap that
    // ends the editing.
    if (Object* selected = Selected())
        CallComponents(*selected, Hook::UpdateSelected, &Component::UpdateSelected);
    for (const Input::Contact& contact : Input::Contacts()) {
        s_TapTime = contact.time;
        FingerOf(contact).Update(contact, contact.finger == 0 ? Input::Scroll() : Vec2());
    }
    s_TapTime.reset();
    for (Finger& finger : Fingers())
        if (IsGone(finger)) finger.Leave();
    std::erase_if(Fingers(), IsGone);

    // Return edits the last text field again, unless a window covers it. It does not repeat taps on
    // buttons or toggles: players cannot see which one it would be, and could buy something again.
    if (Object* selected = Selected(); selected && submits && FindPressPosition(*selected))
        CallComponents(*selected, Hook::Submit, &Component::Submit);
}

bool Pointer::IsClickRepeated() {
    return LastClick().isRepeated;
}

double Pointer::TapTime() {
    return s_TapTime.value_or(Clock::InputTime());
}

Object* Pointer::At(Vec2 screen, Camera** camera) {
    const CanvasHit hit = HitAt(screen);
    if (camera) *camera = hit.camera;
    return hit.graphic ? hit.graphic->Owner() : nullptr;
}

bool Pointer::IsDragging(const Object* object) {
    return std::ranges::any_of(
        Fingers(), [object](const Finger& finger) { return finger.IsDragging(object); });
}

Object* Pointer::Selected() {
    return TheSelected();
}

void Pointer::SetSelected(Object* object) {
    if (TheSelected() == object) return;
    Object* last = std::exchange(TheSelected(), object);
    if (last) CallComponents(*last, Hook::Deselect, &Component::Deselect);
    if (object) CallComponents(*object, Hook::Select, &Component::Select);
}

// --- for tests -----------------------------------------------------------------------------

namespace {

constexpr float kTestFrame = 1 / 30.0f;

void StepWith(Vec2 pointer, bool down) {
    Input::FeedPointer(pointer, down);
    Loop::Step(kTestFrame);
}

}  // namespace

bool Pointer::Tap(std::string_view path) {
    const size_t end = path.find('/');
    Object* object = Object::FindActive(path.substr(0, end));
    if (object && end != std::string_view::npos) object = object->Find(path.substr(end + 1));
    return Tap(object);
}

bool Pointer::Tap(Object* target) {
    const Ref<Object> object = target;
    Reset();
    Loop::Step(kTestFrame);  // lays out what was just opened, removes what was just closed
    const auto position = object ? FindPressPosition(*object) : std::nullopt;
    return position && Tap(*position);
}

bool Pointer::Tap(Vec2 screen) {
    const bool isReceived = PressReceiverOf(At(screen)) != nullptr;
    StepWith(screen, true);
    StepWith(screen, false);
    return isReceived;
}

void Pointer::Reset() {
    LastClick() = {};
}

void Pointer::DragFromTo(Vec2 from, Vec2 to, int frames) {
    StepWith(from, true);
    for (int i = 1; i <= frames; ++i)
        StepWith(LerpUnclamped(from, to, static_cast<float>(i) / static_cast<float>(frames)), true);
    StepWith(to, false);
}

}  // namespace engine
