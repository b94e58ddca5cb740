#pragma once

#include "engine/animation/Curve.h"
#include "engine/objects/Component.h"
#include "engine_core/Callback.h"
#include "engine_core/Vector.h"

/// Moves its object between two positions: x follows a curve, y changes evenly. Not used by the
/// game yet.
class MovePathEffect : public engine::Component {
  public:
    static void Describe(engine::Fields& f);

    /// Restarts from `vs`.
    void SetVStart(engine::Vec2 vs);
    void Frame() override;

    engine::Curve a = engine::Curve::Linear(0, 0, 1, 1);
    engine::Vec2 vStart, vEnd;
    float all = 1;                      // seconds
    engine::Callback<void()> CallBack;  // called once on arrival

  private:
    float t = 0;
};

/// Forwards events of clips to callbacks.
class AnimationEventCallback : public engine::Component {
  public:
    static void Describe(engine::Fields& f);

    void OnAniCallBack();
    void OnAniCallBack1();

    engine::Callback<void()> aniCallBack, aniCallBack1;
};

/// Tilts its object as the player tilts the device, within limits. Not used by the game yet.
class Gyro_Effect : public engine::Component {
  public:
    static void Describe(engine::Fields& f);

    void FirstFrame() override;
    void Frame() override;
    /// Draws the angles, and buttons to try out other limits on a device.
    void Paint(engine::Painter& painter) override;
    void OnDisabled();

    bool isShowGUI = false;
    bool isEulerAngle = true;  // off: the object keeps its rotation
    bool isLockX = false, isLockY = false, isLockZ = false;
    float speed = 0.1f;  // share of the device's tilt
    float maxX_Angle = 10, maxY_Angle = 10, maxZ_Angle = 10;

  private:
    engine::Vec3 baseeulerAngle, changeEulerangle;
};
