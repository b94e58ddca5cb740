#pragma once

#include "engine/assets/Assets.h"
#include "engine/framework/FrameworkComponent.h"
#include "engine/framework/ResourceUpdater.h"
#include "engine_core/EnumNames.h"

namespace engine {

/// Where assets come from: the working folder, what was installed, or that and what was downloaded
/// since.
enum class ResourceMode : int32_t { Editor, Package, Updatable };
const EnumNames& NamesOf(ResourceMode);

/// Loads the assets of the game; see Assets for how they are answered and counted.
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

    /// Of assets that differ by language, the one to load: "zh-cn", "en-us". Those installed are
    /// the same in all.
    std::string variant;

  private:
    ResourceMode m_Mode = ResourceMode::Package;
    ResourceUpdater m_Updater;
};

}  // namespace engine
