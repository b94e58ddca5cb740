#pragma once

#include <vector>

#include "engine/maths/Colour.h"
#include "engine/objects/Component.h"
#include "engine_core/EnumNames.h"
#include "engine_core/Vector.h"

namespace engine {

/// Emits many particles at once.
struct Burst {
    static void Describe(Fields& f);
    float time = 0;  // seconds after the start
    int count = 30;
};

/// Where particles appear, and in which direction they start.
enum class EmitterShape : int32_t {
    Point,   // in all directions
    Cone,    // along the object's y, within `angle`
    Circle,  // outwards, in the object's x-z plane
    Box,     // anywhere in `area`, along the object's y
};
const EnumNames& NamesOf(EmitterShape);

struct Particle {
    Vec3 position, velocity;  // in object space, or in world space with `worldSpace`
    float age = 0, lifetime = 0;
    float size = 0;
    float rotation = 0;  // degrees
};

/// Emits and moves particles. The ParticleRenderer on the same object draws them; if a template has
/// none, a default one is added. Restarts whenever its object becomes active. Variations are
/// fractions: 0.2 means up to 20% more or less.
class ParticleSystem : public Component {
  public:
    static void Describe(Fields& f);

    /// Seconds of emission; after that, it starts over or ends.
    float duration = 5;
    bool loop = true;
    float startDelay = 0;
    bool emission = true;
    float rate = 10;  // per second
    std::vector<Burst> bursts;
    int maximum = 1000;

    EmitterShape shape = EmitterShape::Cone;
    float angle = 25;
    float radius = 0;  // of the area where particles appear
    Vec3 area{1, 1, 1};

    float lifetime = 5, lifetimeVariation = 0;
    float speed = 5, speedVariation = 0;
    float startSize = 1, sizeVariation = 0;
    float endSize = 1;                          // times the size at the start
    float rotation = 0, rotationVariation = 0;  // degrees; variation 1: any angle
    float spin = 0;                             // degrees per second
    float gravity = 0;                          // downwards, units per second squared
    Colour colour, endColour;
    float fadeIn = 0, fadeOut = 0;  // fractions of the lifetime
    /// Emitted particles do not follow when the object moves.
    bool worldSpace = false;

    void Play();
    /// Stops the emission; existing particles live on.
    void Stop();
    void Clear();
    bool IsPlaying() const { return m_Playing; }
    const std::vector<Particle>& Particles() const { return m_Particles; }
    int ParticleCount() const { return static_cast<int>(m_Particles.size()); }
    Colour ColourOf(const Particle& particle) const;

    /// Advances the system by `seconds`. After this, it no longer advances by itself until Play()
    /// is called.
    void Simulate(float seconds, bool withChildren = true, bool restart = false);

    void Created() override;
    void Enabled() override;
    void Disabled() override;

    /// For the frame loop: advances all systems that are not controlled by Simulate().
    static void StepAll();

  private:
    void Restart();
    void Advance(float seconds);
    void Emit(float seconds);
    void EmitBursts(float from, float to);
    /// `turn` is the position on the Circle shape, 0..1; bursts are spread evenly.
    void EmitOne(float turn);

    std::vector<Particle> m_Particles;
    float m_Time = 0;          // since the start, without the delay
    float m_ParticlesDue = 0;  // the fraction of a particle that is still to be emitted
    bool m_Playing = false;
    bool m_IsAutomatic = true;
};

}  // namespace engine
