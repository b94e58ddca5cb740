/*
 * Turns a material and a renderer's overrides into the values needed to draw triangles. The
 * constructor looks everything up: colours, brightness and dissolving first, which work even
 * without a material, then blending, texture coordinates and clipping. ApplyLight() and Dissolve()
 * may still change the result afterwards, so they have to come before Tinted() and Picture() are
 * asked. Brightness above 1, which a tint cannot give, goes into a second, additive pass, and what
 * needs other pixels, such as a mask, goes into TextureEffects.
 */
#include "engine/drawing/ResolvedMaterial.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/drawing/Texture.h"
#include "engine/maths/Maths.h"

namespace engine {
namespace {

struct Ids {
    PropertyId texture{"_MainTex"}, region{"_Region"}, rotate{"_Rotate"}, uvTransform{"_UVParam"};
    PropertyId flow{"_FlowUVParam"}, flowRotate{"_FlowRotate"}, tile{"_UVTile"};
    PropertyId mask{"_MaskTex"}, maskRotate{"_MaskRotate"}, maskUvTransform{"_MaskUVParam"};
    PropertyId maskScale{"_MainTexMarskScale"}, maskOffset{"_OffsetMask"};
    PropertyId colour{"_Color"}, identity{"_IdentityColor"};
    PropertyId alpha{"_AlphaCtrl"}, fade{"_MainTexMarskAlpha"};
    PropertyId brightness{"_Brightness"}, secondBrightness{"_UV2Bright"}, rim{"_RimColor"};
    PropertyId burnt[3]{"_BurnAmount", "_Threshold", "_DissolvePercentage"};
    PropertyId burntAbove{"_DissolveHighThreshold"};
    PropertyId left{"_MinX"}, bottom{"_MinY"}, right{"_MaxX"}, top{"_MaxY"};
    PropertyId corners{"_ClipRect"};
};

const Ids& TheIds() {
    static const Ids ids;
    return ids;
}

/// The size in pixels of the white picture that replaces a plain colour where a texture is needed.
constexpr int kPlainSide = 64;

// Packs channels from 0 to 255, the first into the lowest byte. Adding 0.5 before the cast rounds
// to the nearest number, so 127.5 becomes 128, and clamping keeps a channel that is too large from
// spilling into the next one.
uint32_t Bytes(const float (&channels)[4]) {
    uint32_t result = 0;
    for (int i = 0; i < 4; ++i)
        result |= static_cast<uint32_t>(std::clamp(channels[i] + 0.5f, 0.0f, 255.0f)) << 8 * i;
    return result;
}

}  // namespace

/// Looks values up in the overrides first, then in the material.
class ResolvedMaterial::Values {
  public:
    Values(const Material* material, const Properties* overrides)
        : m_Sources{overrides, material} {}

    const Properties* FindSource(PropertyId id) const {
        for (const Properties* source : m_Sources)
            if (source && source->Has(id)) return source;
        return nullptr;
    }
    float Float(PropertyId id, float fallback = 0) const {
        const Properties* source = FindSource(id);
        return source ? source->Float(id) : fallback;
    }
    Colour GetColour(PropertyId id, Colour fallback = kWhite) const {
        const Properties* source = FindSource(id);
        return source ? source->GetColour(id) : fallback;
    }
    // The fallback is the neutral value: offset 0, scale 1.
    Vec4 OffsetAndScale(PropertyId id) const {
        const Properties* source = FindSource(id);
        return source ? source->Vector(id) : Vec4{0, 0, 1, 1};
    }

  private:
    const Properties* m_Sources[2];
};

ResolvedMaterial::ResolvedMaterial(const Material* material, const Properties* overrides) {
    const Ids& ids = TheIds();
    const Values values(material, overrides);
    if (const Properties* from = values.FindSource(ids.texture))
        texture = from->GetTexture(ids.texture);
    ReadColours(values);
    // Each of these properties can dissolve the picture. As Dissolve() never lowers the amount,
    // the largest of them wins, not the last.
    for (const PropertyId& burnt : ids.burnt) Dissolve(values.Float(burnt));
    Dissolve(values.Float(ids.burntAbove), true);
    if (!material) return;
    blend = material->IsAdditive() ? Blend::Additive : Blend::Alpha;
    queue = material->queue;
    ReadUvTransform(values, *material);
    if (material->Keywords().empty()) return;
    grey = material->HasKeyword("ENGINE_UI_GRAY");
    ReadClip(*material);
}

void ResolvedMaterial::ReadColours(const Values& values) {
    const Ids& ids = TheIds();
    m_Tint = values.GetColour(ids.colour) * values.GetColour(ids.identity);
    m_Tint.a *= values.Float(ids.alpha, 1) * values.Float(ids.fade, 1);
    m_IsTinted = m_Tint != kWhite;
    const float brightness =
        std::max(values.Float(ids.brightness, 1) * values.Float(ids.secondBrightness, 1), 0.0f);
    // Brightness is split at 1, as a packed channel cannot exceed 255: 0.6 darkens the tint, while
    // 1.5 leaves it alone and keeps 0.5 for GlowOf().
    if (brightness < 1) ApplyLight(kWhite * brightness);
    m_ExtraBrightness = std::max(brightness - 1, 0.0f);
    // With a fixed alpha, the comparison with kBlack in Glows() does not depend on the alpha of
    // the rim colour.
    m_Glow = values.GetColour(ids.rim, kBlack).WithAlpha(1);
}

void ResolvedMaterial::ReadUvTransform(const Values& values, const Material& material) {
    const Ids& ids = TheIds();
    m_UvTransform.Scale({values.Float(ids.region, 1), 1});
    if (const float degrees = values.Float(ids.rotate)) m_UvTransform.Rotate(degrees);
    m_UvTransform.Fit(values.OffsetAndScale(ids.uvTransform));
    if (const Properties* from = values.FindSource(ids.flow)) {
        const Vec4 flow = from->Vector(ids.flow);
        // The flow runs along axes turned by its own angle, not by that of the picture.
        UvTransform axes;
        axes.Rotate(values.Float(ids.flowRotate));
        m_UvTransform.Move(axes.across * flow.x + axes.up * flow.y);
    }
    m_UvTransform.Scale(material.textureScale);
    m_UvTransform.Move(material.textureOffset);
    m_UvTransform.Fit(values.OffsetAndScale(ids.tile));

    if (!material.HasKeyword("MASK_ON") || !values.FindSource(ids.mask)) return;
    m_TextureEffects.mask = values.FindSource(ids.mask)->GetTexture(ids.mask);
    if (!m_TextureEffects.mask) return;
    // With a mask, the placement of the picture moves into the effects, which are applied to the
    // pixels. Placed() is left with a default transform; if it kept this one too, the picture
    // would be placed twice.
    m_TextureEffects.uvTransform = std::exchange(m_UvTransform, {});
    UvTransform& mask = m_TextureEffects.maskUvTransform;
    mask.Rotate(values.Float(ids.maskRotate));
    mask.Fit(values.OffsetAndScale(ids.maskUvTransform));
    mask.Move({values.Float(ids.maskOffset), 0});
    mask.ScaleFromMiddle(values.Float(ids.maskScale, 1));
}

void ResolvedMaterial::ReadClip(const Material& material) {
    const Ids& ids = TheIds();
    const auto clipTo = [this](float x, float y, float right, float top) {
        clip = Rect{x, y, right - x, top - y};
    };
    if (material.HasKeyword("_CLIP_ON"))
        clipTo(material.Float(ids.left), material.Float(ids.bottom), material.Float(ids.right),
               material.Float(ids.top));
    // Comes second, so this rectangle replaces the one above when both keywords are set. Its
    // vector holds left, bottom, right and top. Both rectangles are read from the material alone,
    // not from the overrides.
    if (!material.HasKeyword("ENGINE_UI_CLIP_RECT")) return;
    const Vec4 corners = material.Vector(ids.corners);
    clipTo(corners.x, corners.y, corners.z, corners.w);
}

void ResolvedMaterial::ApplyLight(Colour light) {
    // The light's own alpha is replaced by 1, so that it cannot fade the picture.
    m_Tint = m_Tint * light.WithAlpha(1);
    m_IsTinted = m_Tint != kWhite;
}

void ResolvedMaterial::Dissolve(float fraction, bool fromAbove) {
    // Rounded up, so that even a tiny fraction above 0 takes one step.
    const int steps =
        static_cast<int>(std::ceil(Clamp01(fraction) * TextureEffects::kFullyDissolved));
    // The strongest call also decides the direction; on a tie the earlier one keeps it.
    if (steps <= m_TextureEffects.dissolved) return;
    m_TextureEffects.dissolved = steps;
    m_TextureEffects.dissolvesFromAbove = fromAbove;
}

std::shared_ptr<const Texture> ResolvedMaterial::Picture(
    const std::shared_ptr<const Texture>& own) const {
    static const Texture white(kPlainSide, kPlainSide,
                               std::vector<uint32_t>(kPlainSide * kPlainSide, 0xffffffff));
    // May be null, for triangles in a plain colour. Effects need pixels to work on and then use
    // the white picture; without effects the null is returned as it is.
    const std::shared_ptr<const Texture>& picture = own ? own : texture;
    if (!m_TextureEffects.IsNeeded()) return picture;
    return m_TextureEffects.ApplyTo(picture ? *picture : white);
}

uint32_t ResolvedMaterial::Multiplied(uint32_t colour) const {
    const float factors[] = {m_Tint.r, m_Tint.g, m_Tint.b, m_Tint.a};
    float channels[4];
    for (int i = 0; i < 4; ++i)
        channels[i] = static_cast<float>(colour >> 8 * i & 255) * factors[i];
    return Bytes(channels);
}

uint32_t ResolvedMaterial::GlowOf(uint32_t tinted) const {
    const float glow[] = {m_Glow.r, m_Glow.g, m_Glow.b};
    float channels[4]{0, 0, 0, static_cast<float>(tinted >> 24)};
    // The second pass adds only what the first could not show: a channel of 200 with an extra
    // brightness of 0.5 and no rim colour gives 100 here, 1.5 times the channel in total.
    for (int i = 0; i < 3; ++i)
        channels[i] = static_cast<float>(tinted >> 8 * i & 255) * m_ExtraBrightness + glow[i] * 255;
    return Bytes(channels);
}

}  // namespace engine
