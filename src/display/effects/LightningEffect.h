#pragma once

#include <vector>

#include "display/Fwd.h"
#include "engine/objects/Component.h"
#include "engine_core/Vector.h"

/// A lightning bolt between two positions, which changes its shape at intervals. It sits on the
/// root of the effect, and all lines of the effect draw such a bolt.
class LightningEffect : public engine::Component {
  public:
    static void Describe(engine::Fields& f);

    void PreHandle();
    void SetStartEndPoint(engine::Vec3 startPos, engine::Vec3 endPos);
    void Play();
    void Stop();

    void Frame() override;

    float msLength = 1;       // segments are 0.5 to 2.5 times as long
    float NoiseSpeed = 0.2f;  // real-time seconds between two shapes
    int m_MaxPoint = -1;      // 0 to 2: a straight line

  private:
    void Reshape();
    void ChangeLine(engine::LineRenderer& line);

    std::vector<engine::Ref<engine::LineRenderer>> m_LineRenderers;
    std::vector<engine::Ref<engine::EffectAnimation>> m_NcSpriteAnimations;
    std::vector<engine::Vec3> m_LightningEffectPos;
    engine::Vec3 m_StartPos, m_EndPos;
    double NoiseLastTime = 0;
    bool bPlay = false;
};
