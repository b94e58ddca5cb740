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

/// A property's name as a number, so that code that sets it every frame compares no texts.
class PropertyId {
  public:
    explicit(false) PropertyId(std::string_view name);
    explicit(false) PropertyId(const char* name) : PropertyId(std::string_view(name)) {}
    explicit(false) PropertyId(const std::string& name) : PropertyId(std::string_view(name)) {}
    bool operator==(const PropertyId&) const = default;

  private:
    int m_Index;
};

/// Typed values by name. Reading one that is missing gives zero, white or none.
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

/// How a surface is drawn: these values and keywords show, with a graphics card and without one.
///
/// - The picture: "_MainTex" with `textureOffset` and `textureScale`, "_UVParam" (offset, scale),
///   "_UVTile" (the part that is seen), "_Rotate" (degrees), "_Region" (repeats along a line);
///   "_FlowUVParam" moves it by x and y, a way that "_FlowRotate" turns.
/// - Its colours: "_Color", "_IdentityColor", "_AlphaCtrl", "_MainTexMarskAlpha"; "_Brightness" and
///   "_UV2Bright" up to 2; "_RimColor", a glow. With "Additive" in the shader's name all of it is
///   added to what is there. "ENGINE_UI_GRAY" takes the colour away.
/// - What is left of it: "_BurnAmount", "_Threshold" and "_DissolvePercentage" let it fall apart,
///   from 0 to 1, and "_DissolveHighThreshold" from above. With "MASK_ON" only as much shows as
///   "_MaskTex" is bright, which "_MaskUVParam", "_MaskRotate", "_OffsetMask" and
///   "_MainTexMarskScale" place. "_CLIP_ON" and "ENGINE_UI_CLIP_RECT" cut it off.
///
/// Everything else is only remembered. No surface can bend what lies behind it, as hot air, water
/// and the "_FlowTex" of a flow would; and there is neither wind nor a shadow from a light.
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

  private:
    std::vector<std::string> m_Keywords;
};

/// Values and keywords that all materials share: the light and the fog of the scene, which
/// SceneLight makes of them, and others that are only remembered.
Material& GlobalMaterial();

}  // namespace engine
