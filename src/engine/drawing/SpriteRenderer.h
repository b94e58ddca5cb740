#pragma once

#include <array>

#include "engine/drawing/Renderer.h"
#include "engine/drawing/Texture.h"

namespace engine {

/// Shows a sprite in the x-y plane of its object, the sprite's pivot at the object's place.
class SpriteRenderer : public Renderer {
  public:
    static void Describe(Fields& f);

    std::shared_ptr<Sprite> sprite;
    Colour colour;
    bool flipX = false, flipY = false;
    /// World units; zero: as large as the sprite is.
    Vec2 size;

    Bounds WorldBounds() const override;
    void Draw(const Camera& camera, std::vector<WorldBatch>& out) override;

  private:
    /// What the corners were made from. Clips write the fields directly, so nobody else could
    /// tell that they are out of date.
    struct Source {
        std::shared_ptr<const Sprite> sprite;  // kept, or a new one could stand at its address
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
