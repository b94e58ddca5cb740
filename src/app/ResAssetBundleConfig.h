#pragma once

// Ready for use: nothing in the game needs it yet.

#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

/// Where an asset is packed.
struct ResAssetBundle {
    std::string sourceName, bundleName, bundlePath;

    std::string ToString() const;
};

/// The bundles that hold data.
class ResAssetBundles {
  public:
    static constexpr std::string_view Data_AI = "data_ai", Data_BIN = "data_bin",
                                      Data_MAP = "data_map", Data_SKILLFLOW = "data_skillflow",
                                      Data_SPAWNER = "data_spawner", Data_UI = "data_ui",
                                      Data_GIUDE = "data_guide", Data_ACTIVITY = "data_activity";
};

/// Which bundle holds which asset, for a loader of bundles. The client's own assets are plain
/// files, so it needs none of this itself. Downloaded bundles have their manifest beside them.
///
/// Each line names an asset, its bundle and the bundle's path, with a blank between them.
class ResAssetBundleConfig {
  public:
    static constexpr std::string_view m_AssetBundlesManifest = "AssetBundles_manifest.bytes";

    void OnInit();
    void OnUnInit();

    /// None when there is no such asset.
    const ResAssetBundle* GetAssetBundleByKey(const std::string& key) const;
    /// Adds the assets of a bundle, in the order of the file.
    void GetAssetBundleFileList(const std::string& assetBundle,
                                std::vector<std::string>& fileList) const;
    /// Empty when there is none; letter case does not matter for assets that stand there in small
    /// letters.
    std::string GetAssetBundleNameByFile(std::string_view fileName) const;
    bool UseAssetBundle() const { return !m_AssetBundleList.empty(); }
    std::vector<std::string> GetAssetBundleNames() const;

  private:
    void LoadFile();

    std::vector<ResAssetBundle> m_AssetBundleList;     // each asset once, in the order of the file
    std::unordered_map<std::string, size_t> m_Places;  // in that list, by asset
    std::unordered_map<std::string, std::vector<std::string>> m_AssetBundleFileList;  // by bundle
};
