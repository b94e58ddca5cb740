#pragma once

#include <optional>

#include "battle/Fwd.h"
#include "engine/controls/ScrollView.h"

/// The joystick that moves the hero; the keys in the settings do the same. The knob is the content
/// of the scroll view. The joystick moves to a press that is close to it, and then follows only
/// that finger.
class MoveJoystickScrollCircle : public engine::ScrollView {
  public:
    enum class OpMode : int32_t {
        MOVING = 0,
        SKILLDIR = 1  // a skill is being aimed: the hero does not move
    };

    void OnJoystickMove(engine::Vec2 joystickAxis);
    void OnHandleBreakOperate(bool isMoving) { m_joyStickEnable = isMoving; }
    void OnChangeMoveOp() { m_curOpMode = OpMode::MOVING; }

    void Created() override;
    void FirstFrame() override;
    void Frame() override;
    void Disabled() override;
    void Destroyed() override;
    void PointerDown(engine::PointerEvent& event) override;
    void PointerUp(engine::PointerEvent& event) override;
    void DragBegin(engine::PointerEvent& event) override;
    void Drag(engine::PointerEvent& event) override;
    void DragEnd(engine::PointerEvent& event) override;

  private:
    void OnSkillEvent(int32_t skillGroupID, SkillInputOpType opMode, bool bOpen);
    bool TryFollow(const engine::PointerEvent& event);
    void Walk();
    void ReBackPos();
    void MoveTo(engine::Vec2 center);

    engine::Ref<engine::Object> m_JoystickBk, m_JoystickHit;  // background, and an arrow
    // In the joystick's own rectangle.
    engine::Vec2 m_StartPos, m_CenterPos;
    engine::Rect m_RegionRect;  // presses in this area move the joystick
    float m_Radius = 0;         // range of the knob
    engine::Vec2 m_JoystickAxis;
    std::optional<int> m_Finger;
    bool m_bDrag = false;
    bool m_IsMoving = true;  // until the order to stop has been sent
    bool m_joyStickEnable = true;
    int m_LastSendFrame = -1;
    OpMode m_curOpMode = OpMode::MOVING;
};

/// Distinguishes the joysticks of a template.
class JoyStickIndex : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    int m_Index = 0;
};
