#include "engine/drawing/Refraction.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/drawing/Texture.h"
#include "engine/maths/Maths.h"
#include "engine_core/Clock.h"

namespace engine {
namespace {

constexpr float kTwoPi = 2 * std::numbers::pi_v<float>;

/// The length of a wave and of the pieces, as fractions of the screen's height. Only the corners of
/// a piece are displaced exactly.
constexpr float kWave = 0.12f, kPiece = 0.02f;

/// In radians per second.
constexpr float kSpeed = 1.6f;

/// Enough for a sea of a hundred screens.
constexpr int kMaxHalvings = 24;

/// Colours of the picture below the surface and beside it.
constexpr uint32_t kInWater = 0xffffffff, kOnShore = 0x00ffffff;

class Waves {
  public:
    Waves(const Texture* surface, Vec2 screen, float force, std::vector<Vertex>& vertices,
          std::vector<uint32_t>& indices)
        : m_Surface(surface && !surface->Pixels().empty() ? surface : nullptr),
          m_Screen(screen),
          m_Force(force * screen.y),
          m_Phase(static_cast<float>(std::fmod(Clock::Time() * kSpeed, kTwoPi))),
          m_Vertices(vertices),
          m_Indices(indices) {}

    /// Adds a triangle, cut into pieces that are small enough for the waves.
    void Add(const Vertex& a, const Vertex& b, const Vertex& c, int halvings = 0) {
        const float ab = Distance(a.position, b.position), bc = Distance(b.position, c.position),
                    ca = Distance(c.position, a.position);
        if (bc > ab || ca > ab) return Add(b, c, a, halvings);
        if (halvings < kMaxHalvings && ab > kPiece * m_Screen.y &&
            IsSeen(a.position, b.position, c.position)) {
            const Vertex middle{(a.position + b.position) / 2, (a.uv + b.uv) / 2};
            Add(a, middle, c, halvings + 1);
            Add(middle, b, c, halvings + 1);
            return;
        }
        const Vec2 inside = (a.uv + b.uv + c.uv) / 3;
        for (const Vertex* corner : {&a, &b, &c}) AddCorner(*corner, inside);
    }

  private:
    bool IsSeen(Vec2 a, Vec2 b, Vec2 c) const {
        return std::max({a.x, b.x, c.x}) > 0 && std::min({a.x, b.x, c.x}) < m_Screen.x &&
               std::max({a.y, b.y, c.y}) > 0 && std::min({a.y, b.y, c.y}) < m_Screen.y;
    }
    /// Returns kOnShore where the surface is transparent, as around a round pond.
    uint32_t ColourAt(Vec2 uv, Vec2 inside) const {
        // Not exactly at the corner, as the texture may end there and repeat.
        constexpr float kInwards = 0.01f;
        if (!m_Surface || m_Surface->At(LerpUnclamped(uv, inside, kInwards)) >> 24) return kInWater;
        return kOnShore;
    }
    /// Moves a corner outside the screen to its edge, as the picture ends there.
    void AddCorner(const Vertex& corner, Vec2 inside) {
        const Vec2 at{std::clamp(corner.position.x, 0.0f, m_Screen.x),
                      std::clamp(corner.position.y, 0.0f, m_Screen.y)};
        const Vec2 phase = at * (kTwoPi / kWave / m_Screen.y);
        const Vec2 refracted =
            at + Vec2(std::sin(phase.y + m_Phase), std::sin(phase.x + m_Phase)) * m_Force;
        m_Indices.push_back(static_cast<uint32_t>(m_Vertices.size()));
        m_Vertices.push_back(
            {at,
             {Clamp01(refracted.x / m_Screen.x), Clamp01(refracted.y / m_Screen.y)},
             ColourAt(corner.uv, inside)});
    }

    const Texture* m_Surface;
    Vec2 m_Screen;
    float m_Force, m_Phase;
    std::vector<Vertex>& m_Vertices;
    std::vector<uint32_t>& m_Indices;
};

}  // namespace

void Refract(std::span<const Vertex> surface, std::span<const uint32_t> triangles,
             const Texture* texture, Vec2 screen, float force, std::vector<Vertex>& vertices,
             std::vector<uint32_t>& indices) {
    Waves waves(texture, screen, force, vertices, indices);
    for (size_t i = 0; i + 2 < triangles.size(); i += 3)
        waves.Add(surface[triangles[i]], surface[triangles[i + 1]], surface[triangles[i + 2]]);
}

}  // namespace engine
