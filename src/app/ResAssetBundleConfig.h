#pragma once

// Not used by the game yet.

#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

/// The bundle that contains an asset.
struct ResAssetBundle {
    std::string sourceName, bundleName, bundlePath;

    std::string ToString() const;
};

/// Names of the data bundles.
class ResAssetBundles {
  public:
    static constexpr std::string_view Data_AI = "data_ai", Data_BIN = "data_bin",
                                      Data_MAP = "data_map", Data_SKILLFLOW = "data_skillflow",
                                      Data_SPAWNER = "data_spawner", Data_UI = "data_ui",
                                      Data_GIUDE = "data_guide", Data_ACTIVITY = "data_activity";
};

/// Maps assets to asset bundles, for a bundle loader. The client's own assets are plain files and
/// do not need it. Downloaded bundles bring their own manifest.
///
/// Each line of the manifest holds an asset, its bundle and the bundle's path, separated by spaces.
class ResAssetBundleConfig {
  public:
    static constexpr std::string_view m_AssetBundlesManifest = "AssetBundles_manifest.bytes";

    void OnInit();
    void OnUnInit();

    /// Returns null when the asset is unknown.
    const ResAssetBundle* GetAssetBundleByKey(const std::string& key) const;
    /// Appends the assets of a bundle to `fileList`, in manifest order.
    void GetAssetBundleFileList(const std::string& assetBundle,
                                std::vector<std::string>& fileList) const;
    /// Returns "" when the asset is unknown. Looks up the name in lower case, so assets that the
    /// manifest lists with capitals are not found.
    std::string GetAssetBundleNameByFile(std::string_view fileName) const;
    bool UseAssetBundle() const { return !m_AssetBundleList.empty(); }
    std::vector<std::string> GetAssetBundleNames() const;

  private:
    void LoadFile();

    std::vector<ResAssetBundle> m_AssetBundleList;      // each asset once, in manifest order
    std::unordered_map<std::string, size_t> m_Indices;  // index into m_AssetBundleList, by asset
    std::unordered_map<std::string, std::vector<std::string>> m_AssetBundleFileList;  // by bundle
};
