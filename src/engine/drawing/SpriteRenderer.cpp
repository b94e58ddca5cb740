/*
 * Turns a sprite into a quad of two triangles with corners in world space. Both WorldBounds and
 * Draw call Refresh, which recomputes the corners, texture coordinates and bounds only if their
 * source values differ from the last ones. The colour is not among these values, so Draw packs it
 * anew each time.
 */
#include "engine/drawing/SpriteRenderer.h"

#include "engine/objects/Object.h"

namespace engine {

void SpriteRenderer::Describe(Fields& f) {
    f.Base<Renderer>();
    f("sprite", &SpriteRenderer::sprite);
    f("colour", &SpriteRenderer::colour);
    f("flipX", &SpriteRenderer::flipX);
    f("flipY", &SpriteRenderer::flipY);
    f("size", &SpriteRenderer::size);
}

// Needs a sprite, which both callers check first. The initial m_Source has none, so the first call
// always computes.
void SpriteRenderer::Refresh() const {
    const Source source{sprite, Owner()->PoseVersion(), flipX, flipY, size.x, size.y};
    if (source == m_Source) return;
    m_Source = source;
    const bool isSized = size.x != 0 || size.y != 0;
    const Vec2 extent = isSized ? size : sprite->Size() / sprite->pixelsPerUnit;
    Vec2 low{-sprite->pivot.x * extent.x, -sprite->pivot.y * extent.y};
    Vec2 high = low + extent;
    // Mirrors around the pivot, which is the local origin: a range of -1 to 3 becomes 1 to -3. The
    // texture coordinates stay with their corners, so the picture is mirrored too.
    if (flipX) low.x = -low.x, high.x = -high.x;
    if (flipY) low.y = -low.y, high.y = -high.y;

    const Matrix& world = Owner()->LocalToWorld();
    m_Corners = {world.TransformPoint(low), world.TransformPoint({low.x, high.y}),
                 world.TransformPoint(high), world.TransformPoint({high.x, low.y})};
    // Starts at a corner, as bounds that start at the world's origin would always include it.
    m_Bounds = {m_Corners[0], {}};
    for (const Vec3 corner : m_Corners) m_Bounds.Include(corner);
    const Rect uv = sprite->UV();
    m_UVs = {Vec2{uv.x, uv.y}, {uv.x, uv.Top()}, {uv.Right(), uv.Top()}, {uv.Right(), uv.y}};
}

Bounds SpriteRenderer::WorldBounds() const {
    if (!sprite) return {Owner()->Position(), {}};
    Refresh();
    return m_Bounds;
}

void SpriteRenderer::Draw(const Camera&, std::vector<WorldBatch>& out) {
    static constexpr uint32_t kIndices[] = {0, 1, 2, 0, 2, 3};
    if (!sprite) return;
    Refresh();
    m_Colours.fill(Packed(colour));
    out.push_back({MaterialAt(0), sprite->texture, m_Corners, m_UVs, m_Colours, kIndices});
}

}  // namespace engine
