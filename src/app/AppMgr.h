#pragma once

#include <string>

/// Configures the screen and holds the application's folders. Every folder ends in a "/".
class AppMgr {
  public:
    /// Null before OnCreate().
    static AppMgr* Instance() { return m_instance; }

    ~AppMgr();
    void OnCreate();

    /// The folder of the player's settings.
    const std::string& PersistentPath() const { return m_PersistentPath; }
    const std::string& StreamAssetsPath() const { return m_StreamAssetsPath; }
    const std::string& StreamAssetsPathURL() const { return m_StreamAssetsPathURL; }
    /// Folders of the asset bundles: downloaded ones (Ext) and those in the package (Inner).
    const std::string& ExtAssetBundlePath() const { return m_ExtAssetBundlePath; }
    const std::string& ExtAssetBunldePathURL() const { return m_ExtAssetBunldePathURL; }
    const std::string& InnerAssetBunldePath() const { return m_InnerAssetBunldePath; }
    const std::string& InnerAssetBunldePathURL() const { return m_InnerAssetBunldePathURL; }

  private:
    void InitAssetPath();

    static inline AppMgr* m_instance = nullptr;

    std::string m_PersistentPath;
    std::string m_StreamAssetsPath;
    std::string m_ExtAssetBundlePath;
    std::string m_StreamAssetsPathURL;
    std::string m_ExtAssetBunldePathURL;
    std::string m_InnerAssetBunldePath;
    std::string m_InnerAssetBunldePathURL;
};
