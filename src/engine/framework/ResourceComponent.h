#pragma once

#include "engine/assets/Assets.h"
#include "engine/framework/FrameworkComponent.h"
#include "engine/framework/ResourceUpdater.h"
#include "engine_core/EnumNames.h"

namespace engine {

/// Whether updates of the assets are downloaded at launch: only in mode Updatable. The other two
/// both use the installed files alone.
enum class ResourceMode : int32_t { Editor, Package, Updatable };
const EnumNames& NamesOf(ResourceMode);

/// Loads the game's assets. See Assets for callbacks and reference counts.
class ResourceComponent : public FrameworkComponent {
  public:
    static void Describe(Fields& f);

    ResourceMode Mode() const { return m_Mode; }
    void SetMode(ResourceMode mode) { m_Mode = mode; }
    /// Downloads what has changed, in mode Updatable.
    ResourceUpdater& Updater() { return m_Updater; }
    /// Calls `ready` in the next frame. The installed assets need no preparation.
    void Initialise(Callback<void()> ready);

    void LoadAsset(std::string_view path, Assets::Success success, Assets::Failure failure = {},
                   std::any userData = {});
    void UnloadAsset(const AssetPtr& asset);

    /// The language of the assets to load, like "zh-cn". Without effect: they have no variants.
    std::string variant;

  private:
    ResourceMode m_Mode = ResourceMode::Package;
    ResourceUpdater m_Updater;
};

}  // namespace engine
