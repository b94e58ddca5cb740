#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/Asset.h"
#include "engine/core/Vector.h"
#include "engine/maths/Colour.h"

namespace engine {

class Texture;

/// A property's name as a number, so that code that sets it every frame compares no texts.
class PropertyId {
  public:
    explicit(false) PropertyId(std::string_view name);
    explicit(false) PropertyId(const char* name) : PropertyId(std::string_view(name)) {}
    const std::string& Name() const;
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
    void Clear() { m_Values.clear(); }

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

/// How a surface is drawn. Really drawn are the texture, "_Color", "_AlphaCtrl", the main
/// texture's offset and scale, "_UVTile", additive or alpha blending by the shader's name, and
/// "ENGINE_UI_GRAY"; everything else is only remembered.
class Material : public Asset, public Properties {
  public:
    explicit Material(std::string_view shader = "Sprites/Default") : shader(shader) {}
    std::shared_ptr<Material> Clone() const;

    std::string shader;
    int queue = 3000;
    Vec2 textureOffset;
    Vec2 textureScale{1, 1};
    std::shared_ptr<Texture> MainTexture() const;
    void SetMainTexture(std::shared_ptr<Texture> texture);

    bool HasKeyword(std::string_view keyword) const;
    void SetKeyword(std::string_view keyword, bool on);
    const std::vector<std::string>& Keywords() const { return m_Keywords; }
    bool IsAdditive() const;

  private:
    std::vector<std::string> m_Keywords;
};

/// Values that every material shares; remembered only.
Properties& GlobalProperties();

}  // namespace engine
