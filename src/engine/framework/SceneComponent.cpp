/*
 * Forwards loading and unloading to Scenes, and turns either outcome of a load into an announced
 * event that hands the caller's userData back.
 */
#include "engine/framework/SceneComponent.h"

#include "engine/framework/EventComponent.h"
#include "engine/objects/Scenes.h"

namespace engine {

void SceneComponent::LoadScene(std::string_view path, std::any userData) {
    // The callbacks capture this owned copy, as the characters behind `path` may be gone when they
    // run.
    const std::string scene(path);
    Scenes::Load(
        scene,
        [scene, userData] {
            EventComponent::Announce(SceneLoadSuccess{scene, userData});
        },
        [scene, userData](const std::string& message) {
            EventComponent::Announce(SceneLoadFailure{scene, message, userData});
        });
}

void SceneComponent::UnloadScene(std::string_view path) {
    Scenes::Unload(path);
}

std::vector<std::string> SceneComponent::LoadedScenes() const {
    std::vector<std::string> paths;
    for (const Scene* scene : Scenes::Loaded()) paths.push_back(scene->Path());
    return paths;
}

}  // namespace engine
