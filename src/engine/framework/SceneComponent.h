#pragma once

#include <any>
#include <string>
#include <string_view>
#include <vector>

#include "engine/framework/FrameworkComponent.h"

namespace engine {

struct SceneLoadSuccess {
    std::string path;
    std::any userData;
};

struct SceneLoadFailure {
    std::string path;
    std::string message;
    std::any userData;
};

/// Loads scenes in addition to the start-up scene, and reports the result with the two events.
class SceneComponent : public FrameworkComponent {
  public:
    void LoadScene(std::string_view path, std::any userData = {});
    /// Takes effect at the end of the frame.
    void UnloadScene(std::string_view path);
    std::vector<std::string> LoadedScenes() const;
};

}  // namespace engine
