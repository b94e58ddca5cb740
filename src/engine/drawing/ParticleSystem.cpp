/*
 * Emits particles, moves them and removes them when their lifetime is over. Enabled() adds a
 * system to a shared list, from which StepAll() advances those that run automatically; Simulate()
 * advances one by hand and takes it out of this automatic stepping until Play() or Restart().
 * Advance() cuts the time into short steps, and each one moves the particles, removes the old ones
 * and then lets Emit() add new ones from bursts and the steady rate. The ParticleRenderer that
 * Created() ensures reads the particles and asks ColourOf() for their colours.
 */
#include "engine/drawing/ParticleSystem.h"

#include <algorithm>
#include <cmath>

#include "engine/canvas/Veil.h"
#include "engine/drawing/ParticleRenderer.h"
#include "engine/maths/Maths.h"
#include "engine/objects/Object.h"
#include "engine_core/Clock.h"
#include "engine_core/OrderedSet.h"
#include "engine_core/Random.h"

namespace engine {
namespace {

/// Longer steps are split, so that particles emitted in between have also moved.
constexpr float kMaxStep = 1 / 30.0f;

// Never deleted, so systems that are disabled during shutdown still find the list.
OrderedSet<ParticleSystem>& Systems() {
    static auto* const systems = new OrderedSet<ParticleSystem>;
    return *systems;
}

// The variation is a fraction of the value: 2 with 0.25 gives 1.5 to 2.5.
float Varied(float value, float variation) {
    return value * (1 + Random::Float(-variation, variation));
}

Vec3 RandomDirection() {
    // An even choice of height spreads directions evenly over a sphere. Two evenly chosen angles
    // would crowd them at the poles.
    const float up = Random::Float(-1, 1), around = Random::Float(0, 2 * kPi);
    const float flat = std::sqrt(1 - up * up);
    return {flat * std::cos(around), up, flat * std::sin(around)};
}

/// Returns a random direction within a cone around y.
Vec3 RandomDirectionInCone(float degrees) {
    // Without the root, directions would crowd around the axis. `degrees` is measured from the
    // axis, so 30 makes a cone 60 degrees wide.
    const float lean = degrees * kDegreesToRadians * std::sqrt(Random::Float(0, 1));
    const float around = Random::Float(0, 2 * kPi);
    return {std::sin(lean) * std::cos(around), std::cos(lean), std::sin(lean) * std::sin(around)};
}

}  // namespace

const EnumNames& NamesOf(EmitterShape) {
    static const EnumNames names{{{"point", 0}, {"cone", 1}, {"circle", 2}, {"box", 3}}};
    return names;
}

void Burst::Describe(Fields& f) {
    f("time", &Burst::time);
    f("count", &Burst::count);
}

void ParticleSystem::Describe(Fields& f) {
    f("duration", &ParticleSystem::duration);
    f("loop", &ParticleSystem::loop);
    f("startDelay", &ParticleSystem::startDelay);
    f("emission", &ParticleSystem::emission);
    f("rate", &ParticleSystem::rate);
    f("burst", &ParticleSystem::bursts);
    f("maximum", &ParticleSystem::maximum);
    f("shape", &ParticleSystem::shape);
    f("angle", &ParticleSystem::angle);
    f("radius", &ParticleSystem::radius);
    f("area", &ParticleSystem::area);
    f("lifetime", &ParticleSystem::lifetime);
    f("lifetimeVariation", &ParticleSystem::lifetimeVariation);
    f("speed", &ParticleSystem::speed);
    f("speedVariation", &ParticleSystem::speedVariation);
    f("startSize", &ParticleSystem::startSize);
    f("sizeVariation", &ParticleSystem::sizeVariation);
    f("endSize", &ParticleSystem::endSize);
    f("rotation", &ParticleSystem::rotation);
    f("rotationVariation", &ParticleSystem::rotationVariation);
    f("spin", &ParticleSystem::spin);
    f("gravity", &ParticleSystem::gravity);
    f("colour", &ParticleSystem::colour);
    f("endColour", &ParticleSystem::endColour);
    f("fadeIn", &ParticleSystem::fadeIn);
    f("fadeOut", &ParticleSystem::fadeOut);
    f("worldSpace", &ParticleSystem::worldSpace);
}

void ParticleSystem::Created() {
    Owner()->GetOrAdd<ParticleRenderer>();
}

void ParticleSystem::Enabled() {
    Systems().Add(this);
    Clear();
    Restart();
}

void ParticleSystem::Disabled() {
    Systems().Remove(this);
}

// Does not start over if the system is already playing, but returns it to automatic stepping after
// Simulate().
void ParticleSystem::Play() {
    m_IsAutomatic = true;
    if (!m_Playing) Restart();
}

void ParticleSystem::Restart() {
    m_IsAutomatic = true;
    m_Playing = true;
    // Negative time is the delay: with a startDelay of 0.5, Emit() adds nothing until half a
    // second has passed.
    m_Time = -startDelay;
    m_ParticlesDue = 0;
}

// Ends only the emission. Existing particles move on until their lifetime is over.
void ParticleSystem::Stop() {
    m_Playing = false;
}

void ParticleSystem::Clear() {
    m_Particles.clear();
}

void ParticleSystem::Simulate(float seconds, bool withChildren, bool restart) {
    if (restart) {
        Clear();
        Restart();
    }
    // Must come after Restart(), which turns automatic stepping on.
    m_IsAutomatic = false;
    Advance(seconds);
    if (!withChildren) return;
    for (Object* child : Owner()->Children())
        for (ParticleSystem* system : child->GetAllInChildren<ParticleSystem>())
            system->Simulate(seconds, false, restart);
}

void ParticleSystem::StepAll() {
    const float seconds = Clock::DeltaTime();
    if (seconds <= 0) return;
    for (ParticleSystem* system : Systems().All())
        if (system->m_IsAutomatic && !(system->loop && Veil::Covers(*system->Owner())))
            system->Advance(seconds);
}

void ParticleSystem::Advance(float seconds) {
    while (seconds > 0) {
        // 0.05 seconds become one step of 1/30 and one of 1/60.
        const float step = std::min(seconds, kMaxStep);
        seconds -= step;
        // Falls along y of the space the particles are stored in, which is that of the object
        // unless worldSpace is set.
        const Vec3 fall(0, -gravity * step, 0);
        for (Particle& particle : m_Particles) {
            particle.age += step;
            particle.velocity += fall;
            particle.position += particle.velocity * step;
            particle.rotation += spin * step;
        }
        // Comes before Emit(), so that the places of old particles count as free under the
        // maximum.
        std::erase_if(m_Particles, [](const Particle& p) { return p.age >= p.lifetime; });
        if (m_Playing) Emit(step);
    }
}

void ParticleSystem::Emit(float seconds) {
    const float from = m_Time;
    m_Time += seconds;
    if (m_Time < 0) return;
    if (emission) {
        EmitBursts(from, m_Time);
        // Carries fractions over to later steps: a rate of 10 adds a third of a particle in 1/30
        // second. The cap keeps a huge rate from looping far beyond the maximum.
        m_ParticlesDue = std::min(m_ParticlesDue + rate * seconds, static_cast<float>(maximum));
        for (; m_ParticlesDue >= 1; --m_ParticlesDue) EmitOne(Random::Float(0, 1));
    }
    if (m_Time < duration) return;
    if (loop)
        m_Time = 0;
    else
        Stop();
}

void ParticleSystem::EmitBursts(float from, float to) {
    for (const Burst& burst : bursts) {
        // The start of the step belongs to it and its end does not, so a burst on the border of
        // two steps fires once.
        if (burst.time < from || burst.time >= to) continue;
        const int count = std::min(burst.count, maximum);
        const float start = Random::Float(0, 1);
        // Spreads the burst evenly around a circle from a random start: four particles are a
        // quarter turn apart. A count of 0 never reaches the division.
        for (int i = 0; i < count; ++i) EmitOne(start + static_cast<float>(i) / count);
    }
}

void ParticleSystem::EmitOne(float turn) {
    // Particles beyond the maximum are dropped, not delayed.
    if (ParticleCount() >= maximum) return;
    Vec3 position, direction(0, 1, 0);
    switch (shape) {
        case EmitterShape::Point:
            direction = RandomDirection();
            position = direction * Random::Float(0, radius);
            break;
        case EmitterShape::Cone:
            direction = RandomDirectionInCone(angle);
            // Particles that lean further out also start further out: at 30 degrees and radius 2,
            // one unit from the axis.
            position = Vec3(direction.x, 0, direction.z) * radius;
            break;
        case EmitterShape::Circle: {
            // `turn` counts full turns and may exceed 1, which gives the same points again. The
            // other shapes ignore it.
            const float around = 2 * kPi * turn;
            direction = {std::cos(around), 0, std::sin(around)};
            position = direction * radius;
            break;
        }
        case EmitterShape::Box:
            // `area` is the full size of the box around the object. Direction stays at its
            // default, along y.
            position = {Random::Float(-0.5f, 0.5f) * area.x, Random::Float(-0.5f, 0.5f) * area.y,
                        Random::Float(-0.5f, 0.5f) * area.z};
            break;
    }
    Particle particle;
    particle.velocity = direction * Varied(speed, speedVariation);
    particle.position = position;
    particle.lifetime = Varied(lifetime, lifetimeVariation);
    particle.size = Varied(startSize, sizeVariation);
    // Here the variation is a fraction of half a turn, so 0.5 means up to 90 degrees either way.
    particle.rotation = rotation + 180 * Random::Float(-rotationVariation, rotationVariation);
    // Converted once at birth, so the particle no longer follows the object when that moves.
    if (worldSpace) {
        particle.position = Owner()->PointToWorld(position);
        particle.velocity = Owner()->LocalToWorld().TransformVector(particle.velocity);
    }
    m_Particles.push_back(particle);
}

Colour ParticleSystem::ColourOf(const Particle& particle) const {
    const float progress = particle.age / particle.lifetime;
    Colour now = Lerp(colour, endColour, progress);
    // Scales alpha from 0 up to its full value: with a fadeIn of 0.2, progress 0.1 gives half. A
    // fadeIn of 0 never gets here, so nothing is divided by zero.
    if (progress < fadeIn) now.a *= progress / fadeIn;
    // Mirrors the fade at the start. If both ranges overlap, both factors apply.
    if (1 - progress < fadeOut) now.a *= (1 - progress) / fadeOut;
    return now;
}

}  // namespace engine
