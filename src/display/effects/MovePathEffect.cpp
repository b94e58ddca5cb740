/*
 * Three independent components. MovePathEffect advances a clock and derives the position from it,
 * AnimationEventCallback passes calls on to whoever has set a callback, and Gyro_Effect adds a
 * limited part of the device's tilt to the rotation its object had at the first frame. The buttons
 * in Paint change the same fields that Gyro_Effect reads in Frame, so a press takes effect while
 * the game runs.
 */
#include "display/effects/MovePathEffect.h"

#include <algorithm>
#include <utility>

#include "engine/device/Gyroscope.h"
#include "engine/device/Screen.h"
#include "engine/drawing/Painter.h"
#include "engine/objects/Classes.h"
#include "engine/objects/Object.h"
#include "engine_core/Clock.h"
#include "engine_core/Format.h"

void MovePathEffect::Describe(engine::Fields& f) {
    f("a", &MovePathEffect::a);
    f("vStart", &MovePathEffect::vStart);
    f("vEnd", &MovePathEffect::vEnd);
    f("all", &MovePathEffect::all);
}

// Leaves CallBack as it is; since a run uses it up, set it again for the next one.
void MovePathEffect::SetVStart(engine::Vec2 vs) {
    t = 0;
    vStart = vs;
    Owner()->SetPosition(vs);
}

void MovePathEffect::Frame() {
    t = std::min(t + engine::Clock::DeltaTime(), all);
    // The callback is taken out before the call, so it runs once and may itself set a new one. It
    // may also call SetVStart: the position below is then worked out from the new start.
    if (t >= all && CallBack) std::exchange(CallBack, {})();
    // A duration of 0 counts as arrived and avoids a division by zero.
    const float progress = all > 0 ? t / all : 1;
    Owner()->SetPosition({vStart.x + (vEnd.x - vStart.x) * a.At(progress),
                          vStart.y + (vEnd.y - vStart.y) * progress});
}

void AnimationEventCallback::Describe(engine::Fields& f) {
    f.Method("OnAniCallBack", &AnimationEventCallback::OnAniCallBack);
    f.Method("OnAniCallBack1", &AnimationEventCallback::OnAniCallBack1);
}

// An event without a callback is ignored.
void AnimationEventCallback::OnAniCallBack() {
    if (aniCallBack) aniCallBack();
}

void AnimationEventCallback::OnAniCallBack1() {
    if (aniCallBack1) aniCallBack1();
}

void Gyro_Effect::Describe(engine::Fields& f) {
    f("isShowGUI", &Gyro_Effect::isShowGUI);
    f("isLockX", &Gyro_Effect::isLockX);
    f("isLockY", &Gyro_Effect::isLockY);
    f("isLockZ", &Gyro_Effect::isLockZ);
    f("speed", &Gyro_Effect::speed);
    f("maxX_Angle", &Gyro_Effect::maxX_Angle);
    f("maxY_Angle", &Gyro_Effect::maxY_Angle);
    f("maxZ_Angle", &Gyro_Effect::maxZ_Angle);
}

void Gyro_Effect::FirstFrame() {
    baseeulerAngle = Owner()->Euler();
}

void Gyro_Effect::OnDisabled() {
    Owner()->SetEuler(baseeulerAngle);
}

void Gyro_Effect::Frame() {
    // Returning early leaves the object at the rotation it has now.
    if (!isEulerAngle) return;
    // The device reports 0 to 360 degrees; more than 180 is a tilt to the other side.
    const auto tilt = [this](float angle, float maxAngle, bool isLocked) {
        if (isLocked) return 0.0f;
        const float slowed = angle * speed;
        // At speed 0.1, 30 degrees give 3. 350 degrees give 35, which is not below 18, so the
        // result is 35 - 36 = -1. 200 degrees would give -16 and are held at -10.
        if (slowed < 180 * speed) return std::min(slowed, maxAngle);
        return std::max(slowed - 360 * speed, -maxAngle);
    };
    const engine::Vec3 device = engine::Gyroscope::Attitude().Euler();
    // Adding to the stored base, not to the current rotation, keeps the tilt from piling up over
    // the frames.
    changeEulerangle = baseeulerAngle + engine::Vec3(tilt(device.x, maxX_Angle, isLockX),
                                                     tilt(device.y, maxY_Angle, isLockY),
                                                     tilt(device.z, maxZ_Angle, isLockZ));
    Owner()->SetEuler(changeEulerangle);
}

void Gyro_Effect::Paint(engine::Painter& painter) {
    if (!isShowGUI) return;
    const auto top = static_cast<float>(engine::Screen::Height());
    const auto drawValue = [&](float y, std::string_view what, const auto& value) {
        // The y passed in counts down from the top edge: on a screen 1080 high, 300 becomes 760.
        painter.Text({0, top - y - 20}, engine::Format("{0}{1}", what, value));
    };
    const auto toText = [](engine::Vec3 v) {
        return engine::Format("{0} , {1} , {2}", v.x, v.y, v.z);
    };
    drawValue(300, "eulerAngles:", toText(Owner()->Euler()));
    drawValue(400, "speed:", speed);
    drawValue(500, "gyro.attitude.eulerAngles:", toText(engine::Gyroscope::Attitude().Euler()));
    drawValue(600, "add eulerAngles:", toText(changeEulerangle));
    drawValue(700, "maxY_Angle:", maxY_Angle);

    const auto isPressed = [&](float y, float height, std::string_view text) {
        // Gives the painter the lower edge of the button: at a height of 1080, y 100 and height 50
        // become 930.
        return painter.Button({200, top - y - height, 200, height}, text);
    };
    if (isPressed(0, 50, "OnReduceSpeed")) speed -= 0.001f;
    if (isPressed(100, 50, "OnAddSpeed")) speed += 0.001f;
    if (isPressed(150, 50, "OpenQuaternionRotate")) {
        isEulerAngle = false;
        // Resets only the angles shown as "add eulerAngles"; the object itself is not turned back.
        changeEulerangle = baseeulerAngle;
    }
    if (isPressed(200, 50, "OpenEulerAngleRotate")) isEulerAngle = true;
    if (isPressed(250, 50, "LockX")) isLockX = true;
    if (isPressed(300, 50, "LockY")) isLockY = true;
    if (isPressed(350, 50, "LockZ")) isLockZ = true;
    if (isPressed(400, 80, "ResetAllLock")) isLockX = isLockY = isLockZ = false;
    if (isPressed(480, 80, "ReduceSpace")) maxY_Angle -= 0.01f;
    if (isPressed(560, 80, "AddSpace")) maxY_Angle += 0.01f;
}
