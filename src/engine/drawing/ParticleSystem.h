#pragma once

#include <vector>

#include "engine/maths/Colour.h"
#include "engine/objects/Component.h"
#include "engine_core/EnumNames.h"
#include "engine_core/Vector.h"

namespace engine {

/// Many particles at once.
struct Burst {
    static void Describe(Fields& f);
    float time = 0;  // seconds after the start
    int count = 30;
};

/// Where particles appear, and the way they set out.
enum class EmitterShape : int32_t {
    Point,   // in all directions
    Cone,    // along the object's y, within `angle`
    Circle,  // outwards, on the object's x and z
    Box,     // anywhere in `area`, along the object's y
};
const EnumNames& NamesOf(EmitterShape);

struct Particle {
    Vec3 position, velocity;  // the object's own space, or the world's
    float age = 0, lifetime = 0;
    float size = 0;
    float rotation = 0;  // degrees
};

/// Makes particles and moves them. The ParticleRenderer beside it shows them; where a template has
/// none, a plain one appears. Starts anew whenever its object becomes active. Variations are
/// shares: 0.2 is up to a fifth more or less.
class ParticleSystem : public Component {
  public:
    static void Describe(Fields& f);

    /// Of the emission, in seconds; then it starts over or ends.
    float duration = 5;
    bool loop = true;
    float startDelay = 0;
    bool emission = true;
    float rate = 10;  // a second
    std::vector<Burst> bursts;
    int maximum = 1000;

    EmitterShape shape = EmitterShape::Cone;
    float angle = 25;
    float radius = 0;  // of the place where particles appear
    Vec3 area{1, 1, 1};

    float lifetime = 5, lifetimeVariation = 0;
    float speed = 5, speedVariation = 0;
    float startSize = 1, sizeVariation = 0;
    float endSize = 1;                          // times the size at the start
    float rotation = 0, rotationVariation = 0;  // degrees; here 1 is any direction
    float spin = 0;                             // degrees a second
    float gravity = 0;                          // downwards, units a second each second
    Colour colour, endColour;
    float fadeIn = 0, fadeOut = 0;  // shares of the life
    /// Particles stay behind when the object moves.
    bool worldSpace = false;

    void Play();
    /// No new particles; those there live on.
    void Stop();
    void Clear();
    bool IsPlaying() const { return m_Playing; }
    const std::vector<Particle>& Particles() const { return m_Particles; }
    int ParticleCount() const { return static_cast<int>(m_Particles.size()); }
    Colour ColourOf(const Particle& particle) const;

    /// Moves everything on by this much. From then on the system no longer moves by itself, until
    /// it is played again.
    void Simulate(float seconds, bool withChildren = true, bool restart = false);

    void Created() override;
    void Enabled() override;
    void Disabled() override;

    /// For the frame loop: all that move by themselves.
    static void StepAll();

  private:
    void Restart();
    void Advance(float seconds);
    void Emit(float seconds);
    void EmitBursts(float from, float to);
    /// `turn` is its place on a circle, where bursts spread evenly.
    void EmitOne(float turn);

    std::vector<Particle> m_Particles;
    float m_Time = 0;  // since the start, without the delay
    float m_Owed = 0;  // the part of a particle that the rate has not yet made
    bool m_Playing = false;
    bool m_MovesItself = true;
};

}  // namespace engine
