#include "display/effects/MovePathEffect.h"

#include <algorithm>
#include <utility>

#include "engine/device/Gyroscope.h"
#include "engine/objects/Classes.h"
#include "engine/objects/Object.h"
#include "engine_core/Clock.h"

void MovePathEffect::Describe(engine::Fields& f) {
    f("a", &MovePathEffect::a);
    f("vStart", &MovePathEffect::vStart);
    f("vEnd", &MovePathEffect::vEnd);
    f("all", &MovePathEffect::all);
}

void MovePathEffect::SetVStart(engine::Vec2 vs) {
    t = 0;
    vStart = vs;
    Owner()->SetPosition(vs);
}

void MovePathEffect::Frame() {
    t = std::min(t + engine::Clock::DeltaTime(), all);
    if (t >= all && CallBack) std::exchange(CallBack, {})();
    const float share = all > 0 ? t / all : 1;
    Owner()->SetPosition(
        {vStart.x + (vEnd.x - vStart.x) * a.At(share), vStart.y + (vEnd.y - vStart.y) * share});
}

void AnimationEventCallback::Describe(engine::Fields& f) {
    f.Method("OnAniCallBack", &AnimationEventCallback::OnAniCallBack);
    f.Method("OnAniCallBack1", &AnimationEventCallback::OnAniCallBack1);
}

void AnimationEventCallback::OnAniCallBack() {
    if (aniCallBack) aniCallBack();
}

void AnimationEventCallback::OnAniCallBack1() {
    if (aniCallBack1) aniCallBack1();
}

void Gyro_Effect::Describe(engine::Fields& f) {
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
    // The device tells 0 to 360, where more than half a turn is one to the other side.
    const auto tilt = [this](float angle, float most, bool isLocked) {
        if (isLocked) return 0.0f;
        const float slowed = angle * speed;
        if (slowed < 180 * speed) return std::min(slowed, most);
        return std::max(slowed - 360 * speed, -most);
    };
    const engine::Vec3 device = engine::Gyroscope::Attitude().Euler();
    Owner()->SetEuler(baseeulerAngle + engine::Vec3(tilt(device.x, maxX_Angle, isLockX),
                                                    tilt(device.y, maxY_Angle, isLockY),
                                                    tilt(device.z, maxZ_Angle, isLockZ)));
}
