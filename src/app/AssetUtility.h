#pragma once

#include <string>
#include <string_view>

/// Builds the full paths of assets that are known by a short name.
struct AssetUtility {
    static std::string GetNewSceneAsset(std::string_view sceneName) {
        return "Assets/Res/Scene/" + std::string(sceneName) + ".scene";
    }
};
