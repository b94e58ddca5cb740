#pragma once

// Ready for use: nothing in the game needs it yet.

#include "engine/animation/Curve.h"
#include "engine/objects/Component.h"
#include "engine_core/Callback.h"
#include "engine_core/Vector.h"

/// Moves its object from one place to another: evenly upwards, sideways along a curve.
class MovePathEffect : public engine::Component {
  public:
    static void Describe(engine::Fields& f);

    /// Begins anew, from there.
    void SetVStart(engine::Vec2 vs);
    void Frame() override;

    engine::Curve a = engine::Curve::Linear(0, 0, 1, 1);
    engine::Vec2 vStart, vEnd;
    float all = 1;                      // seconds
    engine::Callback<void()> CallBack;  // once, when it is there

  private:
    float t = 0;
};

/// Passes events of clips on to whoever wants to hear of them.
class AnimationEventCallback : public engine::Component {
  public:
    static void Describe(engine::Fields& f);

    void OnAniCallBack();
    void OnAniCallBack1();

    engine::Callback<void()> aniCallBack, aniCallBack1;
};

/// Tilts its object as the player tilts the device, within limits.
class Gyro_Effect : public engine::Component {
  public:
    static void Describe(engine::Fields& f);

    void FirstFrame() override;
    void Frame() override;
    /// The angles, and buttons to try out other limits on a device.
    void Paint(engine::Painter& painter) override;
    void OnDisabled();

    bool isShowGUI = false;
    bool isEulerAngle = true;  // off: it stays as it is
    bool isLockX = false, isLockY = false, isLockZ = false;
    float speed = 0.1f;  // of the device's tilt
    float maxX_Angle = 10, maxY_Angle = 10, maxZ_Angle = 10;

  private:
    engine::Vec3 baseeulerAngle, changeEulerangle;
};
