#pragma once

#include <memory>
#include <optional>

#include "engine/drawing/DrawList.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/Placement.h"
#include "engine/drawing/Retouch.h"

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

    /// What shows of it is as bright and as coloured as the light.
    void ShineOn(Colour light);
    /// It has fallen apart as far as the share says, unless it has gone farther.
    void FallApart(float share, bool fromAbove = false);

    /// Of the triangles' own texture or, without one, of the material's.
    std::shared_ptr<const Texture> Picture(const std::shared_ptr<const Texture>& own) const;
    uint32_t Tinted(uint32_t colour) const { return m_IsTinted ? Multiplied(colour) : colour; }
    Vec2 Placed(Vec2 uv) const { return m_Placement.At(uv); }

    /// What glows is drawn once more, in other colours that are added to what is there.
    bool Glows() const { return m_MoreLight > 0 || m_Glow != kBlack; }
    uint32_t GlowOf(uint32_t tinted) const;

  private:
    class Values;
    void ReadColours(const Values& values);
    void ReadPlaces(const Values& values, const Material& material);
    void ReadClip(const Material& material);
    uint32_t Multiplied(uint32_t colour) const;

    Retouch m_Retouch;
    Placement m_Placement;
    Colour m_Tint;
    bool m_IsTinted = false;
    Colour m_Glow = kBlack;
    float m_MoreLight = 0;  // beyond the brightest tint, in shares of that
};

}  // namespace engine
