/*
 * Passes asset loading on to Assets and reports readiness one frame after Initialise().
 */
#include "engine/framework/ResourceComponent.h"

#include "engine/objects/Classes.h"
#include "engine/objects/Routine.h"

namespace engine {
namespace {

// Takes the callback by value, as the routine outlives the call that started it. Thanks to the
// wait, the caller of Initialise() can finish its own setup before `ready` runs.
Routine CallNextFrame(Callback<void()> ready) {
    co_await NextFrame();
    ready();
}

}  // namespace

const EnumNames& NamesOf(ResourceMode) {
    static const EnumNames names{{{"Editor", 0}, {"Package", 1}, {"Updatable", 2}}};
    return names;
}

void ResourceComponent::Describe(Fields& f) {
    f("mode", &ResourceComponent::m_Mode);
}

void ResourceComponent::Initialise(Callback<void()> ready) {
    Start(CallNextFrame(std::move(ready)));
}

void ResourceComponent::LoadAsset(std::string_view path, Assets::Success success,
                                  Assets::Failure failure, std::any userData) {
    Assets::Load(path, std::move(success), std::move(failure), std::move(userData));
}

void ResourceComponent::UnloadAsset(const AssetPtr& asset) {
    Assets::Unload(asset);
}

}  // namespace engine
