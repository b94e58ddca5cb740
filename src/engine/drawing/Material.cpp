/*
 * Stores material values in a short list that is searched by number. A global table gives each
 * property name its number once, so later comparisons are between integers. Reads go through
 * `Find` and tolerate missing values, while writes go through `At`, which adds them. `Material`
 * adds the shader name, placement and keywords to this.
 */
#include "engine/drawing/Material.h"

#include <algorithm>
#include <deque>
#include <unordered_map>

#include "engine/drawing/Texture.h"

namespace engine {
namespace {

struct PropertyNames {
    std::deque<std::string> names;  // a deque, as the keys below point into the names
    std::unordered_map<std::string_view, int> indices;
};

// Never destroyed, so that static objects can still create a `PropertyId` while the program starts
// or ends.
PropertyNames& ThePropertyNames() {
    static auto* const names = new PropertyNames;
    return *names;
}

const PropertyId& MainTextureId() {
    static const PropertyId id("_MainTex");
    return id;
}

}  // namespace

PropertyId::PropertyId(std::string_view name) {
    auto& [names, indices] = ThePropertyNames();
    const auto found = indices.find(name);
    if (found != indices.end()) {
        m_Index = found->second;
        return;
    }
    m_Index = static_cast<int>(names.size());
    // The key must view the stored string that `emplace_back` returns, as the caller's text may
    // not live long enough.
    indices.emplace(names.emplace_back(name), m_Index);
}

const Properties::Value* Properties::Find(PropertyId id) const {
    for (const Value& value : m_Values)
        if (value.id == id) return &value;
    return nullptr;
}

// A new entry starts with zeros and no texture. The reference holds only until another entry is
// added.
Properties::Value& Properties::At(PropertyId id) {
    for (Value& value : m_Values)
        if (value.id == id) return value;
    return m_Values.emplace_back(Value{id, {}, nullptr});
}

// True for a texture that was set to null as well, so such an override still replaces a material's
// texture.
bool Properties::Has(PropertyId id) const {
    return Find(id);
}

// A single number lives in x; reading a colour this way gives its red.
float Properties::Float(PropertyId id) const {
    return Vector(id).x;
}

Colour Properties::GetColour(PropertyId id) const {
    const Value* value = Find(id);
    if (!value) return kWhite;
    const Vec4& n = value->numbers;
    return {n.x, n.y, n.z, n.w};
}

Vec4 Properties::Vector(PropertyId id) const {
    const Value* value = Find(id);
    return value ? value->numbers : Vec4();
}

std::shared_ptr<Texture> Properties::GetTexture(PropertyId id) const {
    const Value* value = Find(id);
    return value ? value->texture : nullptr;
}

void Properties::Set(PropertyId id, float value) {
    // Clears the other three numbers but leaves a texture under the same id alone.
    At(id).numbers = {value, 0, 0, 0};
}

void Properties::Set(PropertyId id, Colour value) {
    At(id).numbers = {value.r, value.g, value.b, value.a};
}

void Properties::Set(PropertyId id, Vec4 value) {
    At(id).numbers = value;
}

void Properties::Set(PropertyId id, std::shared_ptr<Texture> value) {
    At(id).texture = std::move(value);
}

void Properties::Clear() {
    m_Values.clear();
}

Material::Material(std::string_view shader) : shader(shader) {
    // Every shader has these properties, and callers may check for them.
    Set("_Color", kWhite);
    // The typed null pointer selects the texture overload of `Set`.
    Set(MainTextureId(), std::shared_ptr<Texture>());
}

// Textures are shared with the clone, not copied. The assignment covers only the `Properties` part
// and replaces the constructor's defaults; each further member needs its own line here, and the
// `Asset` part starts afresh.
std::shared_ptr<Material> Material::Clone() const {
    auto clone = std::make_shared<Material>(shader);
    static_cast<Properties&>(*clone) = *this;
    clone->queue = queue;
    clone->textureOffset = textureOffset;
    clone->textureScale = textureScale;
    clone->m_Keywords = m_Keywords;
    return clone;
}

std::shared_ptr<Texture> Material::MainTexture() const {
    return GetTexture(MainTextureId());
}

void Material::SetMainTexture(std::shared_ptr<Texture> texture) {
    Set(MainTextureId(), std::move(texture));
}

bool Material::HasKeyword(std::string_view keyword) const {
    return std::ranges::find(m_Keywords, keyword) != m_Keywords.end();
}

// Switching a keyword on twice keeps one entry in its old place.
void Material::SetKeyword(std::string_view keyword, bool on) {
    if (!on)
        std::erase(m_Keywords, keyword);
    else if (!HasKeyword(keyword))
        m_Keywords.emplace_back(keyword);
}

bool Material::IsAdditive() const {
    // Matches any part of the name, but is case-sensitive.
    return shader.find("Additive") != std::string::npos;
}

bool Material::IsWater() const {
    return shader.find("Water") != std::string::npos;
}

Material& GlobalMaterial() {
    static auto* const material = new Material("");
    return *material;
}

}  // namespace engine
