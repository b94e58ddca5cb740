#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/objects/Ref.h"

namespace engine {

class Object;

/// Base class of everything loaded by path. Users hold a shared pointer, so an asset in use stays
/// in memory even after it was unloaded. Cast it with `asset->As<Texture>()`, which is null for
/// other types.
class Asset : public std::enable_shared_from_this<Asset> {
  public:
    virtual ~Asset() = default;
    const std::string& Path() const { return m_Path; }
    /// Returns the name of an asset: its file name without folders and extension.
    static std::string NameOf(std::string_view path);

    template <class T>
    std::shared_ptr<T> As() {
        if (auto typed = std::dynamic_pointer_cast<T>(shared_from_this())) return typed;
        return std::dynamic_pointer_cast<T>(Underlying());
    }

  private:
    friend class Assets;
    /// The asset that As() tries when this one is of another type: for a sprite, its texture.
    virtual std::shared_ptr<Asset> Underlying() const { return nullptr; }
    std::string m_Path;
};

using AssetPtr = std::shared_ptr<Asset>;

template <class T>
std::shared_ptr<T> AssetAs(const AssetPtr& asset) {
    return asset ? asset->As<T>() : nullptr;
}

/// Raw bytes: texts, tables, configuration, sound banks.
class TextAsset : public Asset {
  public:
    explicit TextAsset(std::string bytes) : m_Bytes(std::move(bytes)) {}
    const std::string& Bytes() const { return m_Bytes; }

  private:
    std::string m_Bytes;
};

/// A tree of objects to copy. All users share this tree, and changes to it affect later copies.
class Template : public Asset {
  public:
    explicit Template(Object* root);
    ~Template() override;
    Object* Root() const;

  private:
    Ref<Object> m_Root;
};

}  // namespace engine
