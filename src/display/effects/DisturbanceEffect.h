#pragma once

// Ready for use: nothing in the game needs it yet.

#include "engine/animation/Curve.h"
#include "engine/drawing/Material.h"
#include "engine/objects/Classes.h"

/// Tells a material how the air flickers: a ring runs outwards, or a haze drifts. Starts anew
/// whenever it is switched on. It is not seen: no surface bends what lies behind it.
class DisturbanceEffect : public engine::Component {
  public:
    static void Describe(engine::Fields& f);

    std::shared_ptr<engine::Texture> NoiseNormalTexture, AreaTexture;
    float m_areaRotation = 0;
    bool m_isCircle = false;           // the ring; it goes before the haze
    engine::Curve m_circleScaleCurve;  // how far the ring has run
    float m_force = 0;
    bool m_isRepeat = false;       // the ring
    bool m_isMoveSpeed = false;    // the haze
    engine::Vec3 m_moveSpeed;      // x and y: how it drifts; z: its force
    float m_delayTime = 0;         // of the haze, seconds
    engine::Curve m_passoffCurve;  // what is left of its force

    // For tuning while it runs.
    void ChangeTexture();
    void ChangeCircleSetting();
    void ChangeSpeedSetting();
    void Restart();

    void Enabled() override;
    void Frame() override;

  private:
    void UpdateCircle();
    void UpdateMoveSpeed();
    void SetMoveSpeed(float force);

    std::shared_ptr<engine::Material> m_mat;
    double m_starTime = 0;
};
