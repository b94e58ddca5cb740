#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/Asset.h"
#include "engine/maths/Colour.h"
#include "engine_core/Vector.h"

namespace engine {

class Texture;

/// A property's name as a number, so that code that sets it every frame need not compare strings.
class PropertyId {
  public:
    explicit(false) PropertyId(std::string_view name);
    explicit(false) PropertyId(const char* name) : PropertyId(std::string_view(name)) {}
    explicit(false) PropertyId(const std::string& name) : PropertyId(std::string_view(name)) {}
    bool operator==(const PropertyId&) const = default;

  private:
    int m_Index;
};

/// Typed values by name. Reading a missing value gives zero, white or null.
class Properties {
  public:
    bool Has(PropertyId id) const;
    float Float(PropertyId id) const;
    Colour GetColour(PropertyId id) const;
    Vec4 Vector(PropertyId id) const;
    std::shared_ptr<Texture> GetTexture(PropertyId id) const;
    void Set(PropertyId id, float value);
    void Set(PropertyId id, Colour value);
    void Set(PropertyId id, Vec4 value);
    void Set(PropertyId id, std::shared_ptr<Texture> value);
    void Clear();

  private:
    struct Value {
        PropertyId id;
        Vec4 numbers;
        std::shared_ptr<Texture> texture;
    };
    Value& At(PropertyId id);
    const Value* Find(PropertyId id) const;
    std::vector<Value> m_Values;
};

/// How a surface is drawn. These values and keywords have an effect, with and without a graphics
/// card:
///
/// - Texture: "_MainTex" with `textureOffset` and `textureScale`, "_UVParam" (offset, scale),
///   "_UVTile" (the visible part), "_Rotate" (degrees), "_Region" (repeats along a line);
///   "_FlowUVParam" moves it by x and y, in a direction rotated by "_FlowRotate".
/// - Colours: "_Color", "_IdentityColor", "_AlphaCtrl", "_MainTexMarskAlpha"; "_Brightness" and
///   "_UV2Bright" up to 2; "_RimColor", a glow. "Additive" in the shader's name selects additive
///   blending. "ENGINE_UI_GRAY" removes the colour.
/// - Visibility: "_BurnAmount", "_Threshold" and "_DissolvePercentage" dissolve it, from 0 to 1,
///   and "_DissolveHighThreshold" from the top. With "MASK_ON", it is masked by the brightness of
///   "_MaskTex", which "_MaskUVParam", "_MaskRotate", "_OffsetMask" and "_MainTexMarskScale"
///   place. "_CLIP_ON" and "ENGINE_UI_CLIP_RECT" clip renderers; canvases clip by masks alone.
/// - Water: "Water" in the shader's name lets a surface in the world show the global
///   "_RefractionTex", a picture of the whole screen, below its own texture. Waves displace it by
///   up to "_Force", a fraction of the screen's height.
///
/// All other values are stored without effect. Surfaces cannot distort anything else that is behind
/// them, as hot air or "_FlowTex" would, and there are no wind and no shadows.
class Material : public Asset, public Properties {
  public:
    explicit Material(std::string_view shader = "Sprites/Default");
    std::shared_ptr<Material> Clone() const;

    std::string shader;
    int queue = 3000;
    Vec2 textureOffset;
    Vec2 textureScale{1, 1};
    std::shared_ptr<Texture> MainTexture() const;
    void SetMainTexture(std::shared_ptr<Texture> texture);

    bool HasKeyword(std::string_view keyword) const;
    void SetKeyword(std::string_view keyword, bool on);
    /// In the order in which they were switched on.
    const std::vector<std::string>& Keywords() const { return m_Keywords; }
    void SetKeywords(std::vector<std::string> keywords) { m_Keywords = std::move(keywords); }
    bool IsAdditive() const;
    bool IsWater() const;

  private:
    std::vector<std::string> m_Keywords;
};

/// Values and keywords shared by all materials. SceneLight uses those for light and fog, and water
/// uses "_RefractionTex"; the others are stored without effect.
Material& GlobalMaterial();

}  // namespace engine
