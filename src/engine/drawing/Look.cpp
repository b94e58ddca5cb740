/*
 * Resolves a material and its overrides once into plain values, so that drawing code need not
 * search properties for each triangle. The constructor gathers texture, tint, placement and clip;
 * `Multiplied` later applies the tint to packed colours.
 */
#include "engine/drawing/Look.h"

#include <algorithm>

#include "engine/drawing/Texture.h"

namespace engine {
namespace {

struct Ids {
    PropertyId colour{"_Color"}, alpha{"_AlphaCtrl"}, tile{"_UVTile"}, texture{"_MainTex"};
    PropertyId left{"_MinX"}, bottom{"_MinY"}, right{"_MaxX"}, top{"_MaxY"};
    PropertyId corners{"_ClipRect"};
};

// Built at the first call and then kept, which saves looking up the names for every `Look`.
const Ids& TheIds() {
    static const Ids ids;
    return ids;
}

}  // namespace

Look::Look(const Material* material, const Properties* overrides) {
    const Ids& ids = TheIds();
    // Returns whichever source holds the value, or null, in which case the member keeps its
    // default.
    const auto has = [&](const PropertyId& id) -> const Properties* {
        if (overrides && overrides->Has(id)) return overrides;
        return material && material->Has(id) ? material : nullptr;
    };
    if (const Properties* from = has(ids.texture)) texture = from->GetTexture(ids.texture);
    if (const Properties* from = has(ids.colour)) m_Tint = from->GetColour(ids.colour);
    // Must follow the colour, which replaces the whole tint. A colour's alpha of 0.5 and a factor
    // of 0.5 give 0.25.
    if (const Properties* from = has(ids.alpha)) m_Tint.a *= from->Float(ids.alpha);
    m_IsTinted = m_Tint != kWhite;
    if (!material) return;

    blend = material->IsAdditive() ? Blend::Additive : Blend::Alpha;
    queue = material->queue;
    m_Scale = material->textureScale;
    m_Offset = material->textureOffset;
    if (const Properties* from = has(ids.tile)) {
        const Vec4 tile = from->Vector(ids.tile);
        // Applies the tile after the material's own placement. Scale 2 and offset 0.5, with a tile
        // offset of 0.25 and scale of 0.5, give scale 1 and offset 0.25 + 0.5 * 0.5 = 0.5.
        m_Scale = {m_Scale.x * tile.z, m_Scale.y * tile.w};
        m_Offset = {tile.x + m_Offset.x * tile.z, tile.y + m_Offset.y * tile.w};
    }
    if (material->Keywords().empty()) return;
    grey = material->HasKeyword("ENGINE_UI_GRAY");
    const auto clipTo = [this](float x, float y, float right, float top) {
        clip = Rect{x, y, right - x, top - y};
    };
    if (material->HasKeyword("_CLIP_ON"))
        clipTo(material->Float(ids.left), material->Float(ids.bottom), material->Float(ids.right),
               material->Float(ids.top));
    // When both clip keywords are on, this rectangle replaces the one above. Overrides play no
    // part in clipping.
    if (!material->HasKeyword("ENGINE_UI_CLIP_RECT")) return;
    const Vec4 corners = material->Vector(ids.corners);
    clipTo(corners.x, corners.y, corners.z, corners.w);
}

uint32_t Look::Multiplied(uint32_t colour) const {
    const float factors[] = {m_Tint.r, m_Tint.g, m_Tint.b, m_Tint.a};
    uint32_t result = 0;
    for (int i = 0; i < 4; ++i) {
        // Tints may exceed 1, so the result is limited before it is shifted: 200 * 1.5 becomes 255
        // and does not spill into the next channel.
        const float channel = static_cast<float>(colour >> (8 * i) & 255) * factors[i] + 0.5f;
        result |= static_cast<uint32_t>(std::clamp(channel, 0.0f, 255.0f)) << (8 * i);
    }
    return result;
}

}  // namespace engine
