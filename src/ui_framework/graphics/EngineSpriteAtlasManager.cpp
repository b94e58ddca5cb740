/*
 * Answers the engine's requests for atlases. From Created to Destroyed a handler is subscribed
 * that turns the requested tag into an asset path, loads it and passes the atlas to the given
 * answer.
 */
#include "ui_framework/graphics/EngineSpriteAtlasManager.h"

#include "engine/assets/Assets.h"
#include "engine/drawing/Texture.h"
#include "foundation/LogUtils.h"

namespace {

// Add and Remove each build a new callback. Both use this helper so that the two name the same
// method and object, which lets the removal match the subscription.
auto Handler(EngineSpriteAtlasManager* manager) {
    return engine::Callback<void(const std::string&, engine::AtlasRequests::Answer)>::Of<
        &EngineSpriteAtlasManager::OnAtlasRequested>(manager);
}

}  // namespace

void EngineSpriteAtlasManager::Created() {
    engine::AtlasRequests::OnRequested().Add(Handler(this));
}

void EngineSpriteAtlasManager::Destroyed() {
    engine::AtlasRequests::OnRequested().Remove(Handler(this));
}

void EngineSpriteAtlasManager::OnAtlasRequested(const std::string& tag,
                                                engine::AtlasRequests::Answer action) {
    // The answer is captured by value because the load may finish after this method has returned.
    engine::Assets::Load(
        engine::Format("Assets/Res/UI/Atlas/{0}.spriteatlas", tag),
        [action](const std::string& path, const engine::AssetPtr& asset, float, const std::any&) {
            action(engine::AssetAs<engine::Atlas>(asset));
            LogUtils::Log("Load Atals Success :", path);
        },
        [](const std::string& path, engine::LoadStatus, const std::string&, const std::any&) {
            LogUtils::Log("Load Atals Fail :", path);
        });
}
