#pragma once

#include <memory>
#include <optional>

#include "engine/drawing/DrawList.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/TextureEffects.h"
#include "engine/drawing/UvTransform.h"

namespace engine {

/// How a material changes the triangles that are drawn with it.
struct ResolvedMaterial {
    /// `overrides` replace the material's own values; both may be null.
    explicit ResolvedMaterial(const Material* material, const Properties* overrides = nullptr);

    std::shared_ptr<const Texture> texture;
    Blend blend = Blend::Alpha;
    bool grey = false;
    int queue = 3000;
    std::optional<Rect> clip;  // in world x and y

    /// Tints everything with the colour of the light.
    void ApplyLight(Colour light);
    /// Dissolves at least this fraction of the picture, 0 to 1.
    void Dissolve(float fraction, bool fromAbove = false);

    /// Returns the picture to draw, made from the triangles' `own` texture or else the material's.
    std::shared_ptr<const Texture> Picture(const std::shared_ptr<const Texture>& own) const;
    uint32_t Tinted(uint32_t colour) const { return m_IsTinted ? Multiplied(colour) : colour; }
    Vec2 Placed(Vec2 uv) const { return m_UvTransform.At(uv); }

    /// When true, the triangles must be drawn a second time with additive blending, in the colours
    /// from GlowOf().
    bool Glows() const { return m_ExtraBrightness > 0 || m_Glow != kBlack; }
    uint32_t GlowOf(uint32_t tinted) const;

  private:
    class Values;
    void ReadColours(const Values& values);
    void ReadUvTransform(const Values& values, const Material& material);
    void ReadClip(const Material& material);
    uint32_t Multiplied(uint32_t colour) const;

    TextureEffects m_TextureEffects;
    UvTransform m_UvTransform;
    Colour m_Tint;
    bool m_IsTinted = false;
    Colour m_Glow = kBlack;
    float m_ExtraBrightness = 0;  // brightness above 1
};

}  // namespace engine
