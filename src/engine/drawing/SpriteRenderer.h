#pragma once

#include <array>

#include "engine/drawing/Renderer.h"
#include "engine/drawing/Texture.h"

namespace engine {

/// Draws a sprite in the x-y plane of its object, with the sprite's pivot at the object's position.
class SpriteRenderer : public Renderer {
  public:
    static void Describe(Fields& f);

    std::shared_ptr<Sprite> sprite;
    Colour colour;
    bool flipX = false, flipY = false;
    /// In local units; zero: the sprite's own size.
    Vec2 size;

    Bounds WorldBounds() const override;
    void Draw(const Camera& camera, std::vector<WorldBatch>& out) override;

  private:
    /// The values from which the corners were computed. Clips write the fields directly, so changes
    /// can only be found by comparison.
    struct Source {
        std::shared_ptr<const Sprite> sprite;  // held, so that no new sprite can get its address
        uint32_t pose = 0;
        bool flipX = false, flipY = false;
        float width = 0, height = 0;
        bool operator==(const Source&) const = default;
    };
    void Refresh() const;

    mutable Source m_Source;
    mutable std::array<Vec3, 4> m_Corners;
    mutable std::array<Vec2, 4> m_UVs;
    mutable Bounds m_Bounds;
    std::array<uint32_t, 4> m_Colours;
};

}  // namespace engine
