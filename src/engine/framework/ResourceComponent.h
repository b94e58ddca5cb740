#pragma once

#include "engine/assets/Assets.h"
#include "engine/framework/FrameworkComponent.h"
#include "engine/framework/ResourceUpdater.h"
#include "engine_core/EnumNames.h"

namespace engine {

/// Where assets come from: the working folder, the installed files, or both installed and
/// downloaded files.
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
    /// Makes the installed assets ready; `ready` is called in a later frame.
    void Initialise(Callback<void()> ready);

    void LoadAsset(std::string_view path, Assets::Success success, Assets::Failure failure = {},
                   std::any userData = {});
    void UnloadAsset(const AssetPtr& asset);

    /// The language variant of assets to load: "zh-cn", "en-us". Installed assets have no variants.
    std::string variant;

  private:
    ResourceMode m_Mode = ResourceMode::Package;
    ResourceUpdater m_Updater;
};

}  // namespace engine
