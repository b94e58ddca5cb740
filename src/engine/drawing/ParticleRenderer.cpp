/*
 * Builds one quad for each living particle of the system on the same object. Draw() takes the axes
 * from the camera or the object, turns or stretches them for each particle and writes the corners
 * in world space, so its batch needs no pose. Positions and colours are rebuilt each time, while
 * texture coordinates and indices only grow and are used as far as needed. WorldBounds() reads the
 * same particles and estimates their size.
 */
#include "engine/drawing/ParticleRenderer.h"

#include <cmath>

#include "engine/drawing/Camera.h"
#include "engine/drawing/ParticleSystem.h"
#include "engine/drawing/Texture.h"
#include "engine/maths/Maths.h"
#include "engine/objects/Object.h"

namespace engine {

const EnumNames& NamesOf(ParticleMode) {
    static const EnumNames names{{{"billboard", 0}, {"stretched", 1}, {"flat", 2}}};
    return names;
}

void ParticleRenderer::Describe(Fields& f) {
    f.Base<Renderer>();
    f("mode", &ParticleRenderer::mode);
    f("lengthScale", &ParticleRenderer::lengthScale);
    f("velocityScale", &ParticleRenderer::velocityScale);
}

const ParticleSystem* ParticleRenderer::System() const {
    if (!m_System) m_System = Owner()->Get<ParticleSystem>();
    return m_System;
}

Bounds ParticleRenderer::WorldBounds() const {
    const ParticleSystem* system = System();
    if (!system || system->Particles().empty()) return {Owner()->Position(), {}};
    const auto positionOf = [&](const Particle& particle) {
        // Particles are stored in world space or relative to the object, depending on the system.
        return system->worldSpace ? particle.position : Owner()->PointToWorld(particle.position);
    };
    Bounds bounds{positionOf(system->Particles().front()), {}};
    float largest = 0;
    for (const Particle& particle : system->Particles()) {
        bounds.Include(positionOf(particle));
        largest = std::max(largest, particle.size);
    }
    // Takes the larger of the sizes at birth and at the end. It adds the full size, though a quad
    // reaches only half of it to each side, which leaves room for turned corners.
    largest *= std::max(system->endSize, 1.0f) * std::max(lengthScale, 1.0f) *
               std::abs(Owner()->WorldScale().x);
    bounds.extents += Vec3(largest, largest, largest);
    return bounds;
}

void ParticleRenderer::Draw(const Camera& camera, std::vector<WorldBatch>& out) {
    const ParticleSystem* system = System();
    if (!system) return;
    m_Positions.clear();
    m_Colours.clear();
    const Object& face = mode == ParticleMode::Flat ? *Owner() : *camera.Owner();
    const Vec3 right = face.Right(), up = face.Up(), forward = face.Forward();
    const float scale = std::abs(Owner()->WorldScale().x);
    const Matrix& world = Owner()->LocalToWorld();
    for (const Particle& particle : system->Particles()) {
        const Vec3 centre =
            system->worldSpace ? particle.position : world.TransformPoint(particle.position);
        // Stays below 1 for a positive lifetime, because the system removes particles that have
        // reached it.
        const float progress = particle.age / particle.lifetime;
        // Half the edge of the quad. Size 0.4 with an endSize of 0.5 is 0.3 halfway through life,
        // so this is 0.15 at scale 1.
        const float half = particle.size * Lerp(1, system->endSize, progress) * scale / 2;
        const float angle = particle.rotation * kDegreesToRadians;
        // Turns both axes within the plane of the quad. At 90 degrees x points up and y points
        // left.
        Vec3 x = (right * std::cos(angle) + up * std::sin(angle)) * half;
        Vec3 y = (up * std::cos(angle) - right * std::sin(angle)) * half;
        if (mode == ParticleMode::Stretched) {
            const Vec3 velocity =
                system->worldSpace ? particle.velocity : world.TransformVector(particle.velocity);
            const Vec3 along = Normalized(velocity);
            // Replaces the turned axes, so rotation has no effect here. The width is at right
            // angles to both the view and the movement.
            x = Normalized(Cross(forward, along)) * half;
            // Half the length. With half = 0.1, lengthScale 2, speed 3 and velocityScale 0.1 it is
            // 0.2 + 0.15, so the quad is 0.7 long.
            y = along * (half * lengthScale + velocity.Length() * velocityScale / 2);
        }
        m_Positions.insert(m_Positions.end(),
                           {centre - x - y, centre - x + y, centre + x + y, centre + x - y});
        m_Colours.insert(m_Colours.end(), 4, Packed(system->ColourOf(particle)));
    }
    // Texture coordinates and indices are the same for all particles, so they are kept.
    for (auto first = static_cast<uint32_t>(m_UVs.size()); first < m_Positions.size(); first += 4) {
        m_UVs.insert(m_UVs.end(), {{0, 0}, {0, 1}, {1, 1}, {1, 0}});
        m_Indices.insert(m_Indices.end(),
                         {first, first + 1, first + 2, first, first + 2, first + 3});
    }
    // Six indices for every four corners. Three particles use 18, even if the list holds more from
    // a fuller frame.
    const std::span indices(m_Indices.data(), m_Positions.size() / 4 * 6);
    out.push_back({MaterialAt(0), nullptr, m_Positions, m_UVs, m_Colours, indices});
}

}  // namespace engine
