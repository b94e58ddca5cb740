/*
 * Feeds a shared material with the changing numbers of a ring or a haze. Enabled fetches the
 * material and restarts the clock, and Frame then updates one of the two modes from its curve. The
 * Change methods pass edited settings on to the material; Frame itself does not switch shader
 * modes or textures.
 */
#include "display/effects/DisturbanceEffect.h"

#include "display/effects/MaterialOf.h"
#include "engine/drawing/Texture.h"
#include "engine_core/Clock.h"

namespace {

using engine::Clock;
using engine::PropertyId;

constexpr float kOff = -1;  // turns it off in shaders
const PropertyId kForce("_Force"), kTimeFactor("_TimeFactor"), kMoveSpeed("_MoveSpeed_Force");

/// Sets both a keyword and a number, as shaders use one or the other.
void SetMode(engine::Material& material, std::string_view keyword, bool on) {
    material.SetKeyword(keyword, on);
    // The number has the name of the keyword with an underscore in front, so "IsCenterModel" also
    // sets "_IsCenterModel".
    material.Set(PropertyId("_" + std::string(keyword)), on ? 1.0f : 0.0f);
}

}  // namespace

void DisturbanceEffect::Describe(engine::Fields& f) {
    f("NoiseNormalTexture", &DisturbanceEffect::NoiseNormalTexture);
    f("AreaTexture", &DisturbanceEffect::AreaTexture);
    f("m_areaRotation", &DisturbanceEffect::m_areaRotation);
    f("m_isCircle", &DisturbanceEffect::m_isCircle);
    f("m_circleScaleCurve", &DisturbanceEffect::m_circleScaleCurve);
    f("m_force", &DisturbanceEffect::m_force);
    f("m_isRepeat", &DisturbanceEffect::m_isRepeat);
    f("m_isMoveSpeed", &DisturbanceEffect::m_isMoveSpeed);
    f("m_moveSpeed", &DisturbanceEffect::m_moveSpeed);
    f("m_delayTime", &DisturbanceEffect::m_delayTime);
    f("m_passoffCurve", &DisturbanceEffect::m_passoffCurve);
}

void DisturbanceEffect::Enabled() {
    m_mat = SharedMaterialOf(*this);
    Restart();
    if (!m_mat) return;
    // Keeps the haze without force until its delay is over.
    SetMoveSpeed(0);
    // Brings the force back after a ring that ended with kOff.
    m_mat->Set(kForce, m_force);
}

void DisturbanceEffect::Restart() {
    m_starTime = Clock::Time();
}

void DisturbanceEffect::Frame() {
    if (!m_mat) return;
    if (m_isCircle)
        UpdateCircle();
    else if (m_isMoveSpeed)
        UpdateMoveSpeed();
}

void DisturbanceEffect::UpdateCircle() {
    const auto time = static_cast<float>(Clock::Time() - m_starTime);
    if (m_circleScaleCurve.Keys().empty()) return;
    if (time <= m_circleScaleCurve.Duration())
        return m_mat->Set(kTimeFactor, m_circleScaleCurve.At(time));
    // A ring that does not repeat ends by switching off its force, which stays off until Enabled
    // or ChangeCircleSetting sets it again.
    if (!m_isRepeat) return m_mat->Set(kForce, kOff);
    Restart();
    // Hides the ring for the frame of the restart; the next frame reads the curve from its
    // beginning.
    m_mat->Set(kTimeFactor, kOff);
}

void DisturbanceEffect::UpdateMoveSpeed() {
    // Restart also makes the haze wait through its delay again.
    const auto time = static_cast<float>(Clock::Time() - m_starTime) - m_delayTime;
    if (m_passoffCurve.Keys().empty() || time <= 0) return;
    // A curve value of 0.5 and a z of 4 give a force of 2. After the curve has ended, the haze is
    // turned off.
    SetMoveSpeed(time <= m_passoffCurve.Duration() ? m_passoffCurve.At(time) * m_moveSpeed.z
                                                   : kOff);
}

// Does not check m_mat, so callers have to do that first.
void DisturbanceEffect::SetMoveSpeed(float force) {
    m_mat->Set(kMoveSpeed, engine::Vec4(m_moveSpeed.x, m_moveSpeed.y, force, 0));
}

void DisturbanceEffect::ChangeTexture() {
    if (!m_mat) return;
    m_mat->Set("_NoiseNormalTex", NoiseNormalTexture);
    m_mat->Set("_AreaTex", AreaTexture);
    m_mat->Set("_AreaRotate", m_areaRotation);
}

void DisturbanceEffect::ChangeCircleSetting() {
    if (!m_mat) return;
    SetMode(*m_mat, "IsCenterModel", m_isCircle);
    if (!m_isCircle) return;
    // The two modes exclude each other in the material: turning one on clears the other, while
    // turning one off leaves the other as it is.
    SetMode(*m_mat, "IsSpeedModel", false);
    m_mat->Set(kForce, m_force);
}

void DisturbanceEffect::ChangeSpeedSetting() {
    if (!m_mat) return;
    SetMode(*m_mat, "IsSpeedModel", m_isMoveSpeed);
    if (!m_isMoveSpeed) return;
    SetMode(*m_mat, "IsCenterModel", false);
    SetMoveSpeed(m_moveSpeed.z);
}
