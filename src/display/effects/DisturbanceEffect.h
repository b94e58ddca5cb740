#pragma once

// Not used by the game yet.

#include "engine/animation/Curve.h"
#include "engine/drawing/Material.h"
#include "engine/objects/Classes.h"

/// Sets up a material for flickering air: an expanding ring or a drifting haze. Restarts whenever
/// it is enabled. It has no visible effect, as no shader distorts the background.
class DisturbanceEffect : public engine::Component {
  public:
    static void Describe(engine::Fields& f);

    std::shared_ptr<engine::Texture> NoiseNormalTexture, AreaTexture;
    float m_areaRotation = 0;
    bool m_isCircle = false;           // the ring, which has priority over the haze
    engine::Curve m_circleScaleCurve;  // progress of the ring
    float m_force = 0;
    bool m_isRepeat = false;       // repeats the ring
    bool m_isMoveSpeed = false;    // the haze
    engine::Vec3 m_moveSpeed;      // x and y: speed of the haze; z: its force
    float m_delayTime = 0;         // delay of the haze, seconds
    engine::Curve m_passoffCurve;  // fades the force of the haze

    // Apply changed settings at run time.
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
