/*
 * Turns a finger on the joystick, or held keys, into orders that move the controlled hero. Pointer
 * events pass TryFollow(), which lets one finger through, and then place the joystick or call
 * Walk(), which stores the knob's offset in m_JoystickAxis. Frame() repeats that offset while
 * m_bDrag is set, and adds the direction of the keys. Both end in OnJoystickMove(), which decides
 * whether an order may be given, looks for a reachable position and queues the event. FirstFrame()
 * finds the parts of the joystick, so it has to run before they are moved.
 */
#include "display/input/MoveJoystickScrollCircle.h"

#include <optional>
#include <utility>

#include "battle/core/BattleEventInput.h"
#include "battle/core/BattleOrderTypes.h"
#include "battle/core/export/BattleActorExport.h"
#include "battle/core/export/BattleExport.h"
#include "battle/core/export/BattleTeamExport.h"
#include "display/actor/ActorDisplayMgr.h"
#include "display/camera/BattleCamera.h"
#include "engine/controls/PointerEvent.h"
#include "engine/device/Input.h"
#include "engine/maths/Maths.h"
#include "engine/objects/Classes.h"
#include "engine/objects/Object.h"
#include "session/AppSettings.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/messages/UIMessager.h"

using engine::KeyCode;
using engine::Vec2;

namespace {

using SkillEvent = decltype(UILogicMsgIDDef::BATTLE_ACTOR_SKILLEVENT)::Handler;

/// True while the key of that letter is held.
bool IsHeld(int letter) {
    // Other values, such as capital letters, count as not held. The sum relies on the key codes of
    // the letters being consecutive: 'd' is A + 3.
    return letter >= 'a' && letter <= 'z' &&
           engine::Input::Held(static_cast<KeyCode>(static_cast<int>(KeyCode::A) + letter - 'a'));
}

/// Returns the direction of the held keys. An arrow and its letter add up; opposites cancel.
Vec2 KeyDirection() {
    const auto held = [](KeyCode arrow, int letter) {
        // Arrow and letter together count 0, 1 or 2, so each axis stays between -1 and 1.
        constexpr float kEach = 0.5f;
        return kEach * static_cast<float>(engine::Input::Held(arrow) + IsHeld(letter));
    };
    return {held(KeyCode::Right, AppSettings::rightSettings) -
                held(KeyCode::Left, AppSettings::leftSettings),
            held(KeyCode::Up, AppSettings::upSettings) -
                held(KeyCode::Down, AppSettings::downSettings)};
}

/// Returns where a walk of this direction and length ends. It slides along obstacles. Returns
/// nothing when it gets nowhere.
std::optional<LogicVector3> FindReachable(const BattleExport& battle, const LogicVector3& from,
                                          LogicVector3 direction, int length) {
    constexpr int kFar = 9999, kMinLength = 999;
    LogicVector3 reached, lineEnd;
    // A try also hands over `reached`, `direction` and `lineEnd` to be updated, so the order of
    // the calls matters.
    const auto isFree = [&](const LogicVector3& to) {
        return battle.CanReachPosAndDir(from, to, reached, direction, lineEnd);
    };
    // Multiplies a copy, so that `direction` can be used for the next try.
    const auto ahead = [&] { return from + LogicVector3(direction).ProductD4(length); };
    const LogicVector3 target = ahead();
    if (isFree(target)) return target;
    // Tested after the first try, which may have changed the direction. What is left of it can be
    // too short to walk along.
    if (direction.magnitudeD4() <= kMinLength) return std::nullopt;
    // Taken now, as further tries write to `reached` again. The height is left out of the
    // comparison below.
    const LogicVector3 gap = reached - from;
    // isFree() turns `direction` along an obstacle, so the second ahead() is another position.
    if (LogicVector3(gap.x, 0, gap.z).magnitudeD4() > kFar || isFree(ahead()) || isFree(ahead()) ||
        isFree(LogicVector3(lineEnd)))
        return reached;
    return std::nullopt;
}

}  // namespace

void MoveJoystickScrollCircle::Created() {
    ScrollView::Created();
    UI::UIMessager::AddListener(UILogicMsgIDDef::BATTLE_ACTOR_SKILLEVENT,
                                SkillEvent::Of<&MoveJoystickScrollCircle::OnSkillEvent>(this));
}

/// While disabled, the joystick would miss the release of the finger.
void MoveJoystickScrollCircle::Disabled() {
    ScrollView::Disabled();
    // Before FirstFrame() there is no background yet, and nothing to move back.
    if (m_JoystickBk) ReBackPos();
}

void MoveJoystickScrollCircle::Destroyed() {
    UI::UIMessager::RemoveListener(UILogicMsgIDDef::BATTLE_ACTOR_SKILLEVENT,
                                   SkillEvent::Of<&MoveJoystickScrollCircle::OnSkillEvent>(this));
}

void MoveJoystickScrollCircle::FirstFrame() {
    constexpr float kInner = 50, kRight = 100;
    m_JoystickBk = Owner()->Find("bk");
    m_JoystickHit = Owner()->Find("hit");
    // The knob stops where its edge touches the edge of the background: widths of 200 and 80 give
    // a range of 60.
    m_Radius = (m_JoystickBk->Box()->SizeDelta().x - content->Box()->SizeDelta().x) / 2;
    m_StartPos = m_CenterPos = m_JoystickBk->Box()->AnchoredPosition();
    // The area reaches farther to the right and up than to the left and down. With a radius of 100
    // and a start at (200, 200), it spans 150 to 400 across and 150 to 350 upwards.
    const Vec2 low = m_StartPos - Vec2(m_Radius - kInner, m_Radius - kInner);
    m_RegionRect = {low.x, low.y, m_StartPos.x + m_Radius + kRight - low.x,
                    m_StartPos.y + m_Radius + kInner - low.y};
    EngineUtils::SetActiveFalse(m_JoystickHit);
}

// --- joystick ---

void MoveJoystickScrollCircle::MoveTo(Vec2 center) {
    m_CenterPos = center;
    // Knob and background move together, so the offset that Walk() measures starts at zero.
    for (const engine::Ref<engine::Object>& part : {content, m_JoystickBk, m_JoystickHit})
        part->Box()->SetAnchoredPosition(center);
}

void MoveJoystickScrollCircle::ReBackPos() {
    // Sends no stop order itself. The next Frame() passes on the keys' direction, and if that is
    // zero, OnJoystickMove() ends the walk.
    m_bDrag = false;
    m_Finger.reset();
    MoveTo(m_StartPos);
    EngineUtils::SetActiveFalse(m_JoystickHit);
}

/// Starts to follow this finger if there is no other one yet. Returns false for further fingers,
/// which would turn the hero around.
bool MoveJoystickScrollCircle::TryFollow(const engine::PointerEvent& event) {
    if (!m_Finger) m_Finger = event.pointer;
    return m_Finger == event.pointer;
}

void MoveJoystickScrollCircle::PointerDown(engine::PointerEvent& event) {
    constexpr float kPull = 75;
    // Lets a drag begin with the slightest movement.
    event.dragThreshold = 0;
    if (!TryFollow(event)) return;
    const auto position = Box()->ScreenToLocal(event.position, event.camera);
    if (!position) return;
    if (m_RegionRect.Contains(*position)) {
        // Only places the joystick; the hero starts to walk with the first drag.
        MoveTo(*position);
        return EngineUtils::SetActiveFalse(m_JoystickHit);
    }
    // For a press farther away, it moves most of the way.
    const float fraction = engine::Clamp01(kPull / (*position - m_CenterPos).Length());
    // With the joystick at its start, a press 300 away gives a fraction of 0.25, so the new centre
    // is 75 short of the press. A press within 75 gives 1 and leaves the joystick at its start.
    MoveTo(*position + (m_StartPos - *position) * fraction);
    Walk();
}

void MoveJoystickScrollCircle::PointerUp(engine::PointerEvent& event) {
    // If no finger is followed, TryFollow() takes this one and ReBackPos() releases it at once.
    // The same holds for DragEnd(), which may come after the release.
    if (TryFollow(event)) ReBackPos();
}

void MoveJoystickScrollCircle::DragBegin(engine::PointerEvent& event) {
    if (TryFollow(event)) ScrollView::DragBegin(event);
}

void MoveJoystickScrollCircle::Drag(engine::PointerEvent& event) {
    if (!TryFollow(event)) return;
    // The scroll view moves the knob first, as Walk() reads its position.
    ScrollView::Drag(event);
    Walk();
}

void MoveJoystickScrollCircle::DragEnd(engine::PointerEvent& event) {
    ScrollView::DragEnd(event);
    if (TryFollow(event)) ReBackPos();
}

/// Walks in the direction of the knob, which stays within the background.
void MoveJoystickScrollCircle::Walk() {
    m_JoystickAxis = content->Box()->AnchoredPosition() - m_CenterPos;
    const Vec2 dir = engine::Normalized(m_JoystickAxis);
    if (m_JoystickAxis.Length() > m_Radius) {
        // With a radius of 50, an offset of (60, 80) has length 100 and becomes (30, 40). The knob
        // is put back to match.
        m_JoystickAxis = dir * m_Radius;
        content->Box()->SetAnchoredPosition(m_CenterPos + m_JoystickAxis);
    }
    EngineUtils::SetActive(m_JoystickHit, true);
    // The arrow points to the right when it is not rotated.
    m_JoystickHit->SetRotation(engine::Rotation::FromTo({1, 0, 0}, dir));
    m_bDrag = true;
    OnJoystickMove(m_JoystickAxis);
}

void MoveJoystickScrollCircle::Frame() {
    // In net mode, the keys' call in the same frame is stopped by the send interval. Otherwise the
    // zero direction of keys that are not held would end the joystick's walk.
    if (m_bDrag) OnJoystickMove(m_JoystickAxis);
    OnJoystickMove(KeyDirection());
}

// --- hero ---

void MoveJoystickScrollCircle::OnSkillEvent(int32_t /*skillGroupID*/, SkillInputOpType /*opMode*/,
                                            bool bOpen) {
    // While a skill is aimed, the order to stop is held back as well. m_IsMoving stays set, so it
    // can be sent afterwards.
    m_curOpMode = bOpen ? OpMode::SKILLDIR : OpMode::MOVING;
}

void MoveJoystickScrollCircle::OnJoystickMove(Vec2 joystickAxis) {
    constexpr int kMoveInterval = 2;   // logic frames between two orders to a server
    constexpr int kSpeedDivisor = 10;  // each order walks a tenth of a second
    BattleExport* battle = BattleExport::GetInstance();
    const BattleTeamExport* team = battle ? battle->GetControlBattleTeam() : nullptr;
    const BattleActorExport* hero = team ? team->GetControlHero() : nullptr;
    if (m_curOpMode != OpMode::MOVING || !m_joyStickEnable || !hero ||
        battle->IsContainCmd(hero->GetTeamType(), BattleInputCmd::MOVE_FORWARD))
        return;
    const int frame = battle->GetCurrentFrame();
    // After an order in frame 10, frame 11 is skipped and frame 12 may send again.
    if (battle->IsNetMode() && frame - m_LastSendFrame < kMoveInterval) return;
    // Counts from here on even if no order follows, for example because the way is blocked.
    m_LastSendFrame = frame;
    if (!ActorDisplayMgr::GetActorDisplay(hero)) return;

    if (joystickAxis == Vec2()) {
        // Sends one stop order per walk, not one in each idle frame. As m_IsMoving starts as true,
        // one is also sent before the first walk.
        if (std::exchange(m_IsMoving, false))
            battle->AddBattleEvent({hero->GetTeamType(), BattleEventArgs_MoveEnd{}});
        return;
    }
    const auto target =
        FindReachable(*battle, hero->GetPosition(),
                      LogicVector3::FromFloat(BattleCamera::ChangeScreenDirToWorld(joystickAxis)),
                      hero->GetMoveSpeed() / kSpeedDivisor);
    // m_IsMoving is not changed here, so a walk that was ordered before still gets its stop order.
    if (!target) return;
    if (BattleCamera* camera = BattleCamera::Ins()) camera->OnJoystickMove();
    TList<int> ids;
    ids.Add(hero->GetObjectID());
    BattleEventArgs_MoveForward order;
    order.targetPos = *target;
    order.ctrlActorID = std::make_shared<const TList<int>>(std::move(ids));
    battle->AddBattleEvent({hero->GetTeamType(), order});
    m_IsMoving = true;
}

void JoyStickIndex::Describe(engine::Fields& f) {
    f("m_Index", &JoyStickIndex::m_Index);
}
