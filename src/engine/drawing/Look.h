#pragma once

#include <memory>
#include <optional>

#include "engine/drawing/DrawList.h"
#include "engine/drawing/Material.h"

namespace engine {

/// What a material makes of the triangles that wear it.
struct Look {
    /// `overrides` take the place of the material's own values; both may be none.
    explicit Look(const Material* material, const Properties* overrides = nullptr);

    std::shared_ptr<const Texture> texture;
    Blend blend = Blend::Alpha;
    bool grey = false;
    int queue = 3000;
    std::optional<Rect> clip;  // in the world's x and y

    uint32_t Tinted(uint32_t colour) const { return m_IsTinted ? Multiplied(colour) : colour; }
    Vec2 Placed(Vec2 uv) const {
        return {uv.x * m_Scale.x + m_Offset.x, uv.y * m_Scale.y + m_Offset.y};
    }

  private:
    uint32_t Multiplied(uint32_t colour) const;

    Colour m_Tint;
    bool m_IsTinted = false;
    Vec2 m_Scale{1, 1}, m_Offset;
};

}  // namespace engine
