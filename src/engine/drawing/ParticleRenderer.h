#pragma once

#include "engine/drawing/Renderer.h"
#include "engine/objects/Ref.h"

namespace engine {

class ParticleSystem;

enum class ParticleMode : int32_t {
    Billboard,  // facing the camera
    Stretched,  // stretched along their velocity
    Flat,       // in the x-y plane of the object
};
const EnumNames& NamesOf(ParticleMode);

/// Draws the particles of the ParticleSystem on the same object.
class ParticleRenderer : public Renderer {
  public:
    static void Describe(Fields& f);

    ParticleMode mode = ParticleMode::Billboard;
    // For Stretched: length = size * lengthScale + speed * velocityScale.
    float lengthScale = 2, velocityScale = 0;

    Bounds WorldBounds() const override;
    void Draw(const Camera& camera, std::vector<WorldBatch>& out) override;

  private:
    const ParticleSystem* System() const;

    mutable Ref<ParticleSystem> m_System;
    std::vector<Vec3> m_Positions;
    std::vector<Vec2> m_UVs;
    std::vector<uint32_t> m_Colours;
    std::vector<uint32_t> m_Indices;
};

}  // namespace engine
