#pragma once

#include <string>

/// Sets up the screen, and knows the folders of the application. Every folder ends in a "/".
class AppMgr {
  public:
    /// None before OnCreate().
    static AppMgr* Instance() { return m_instance; }

    ~AppMgr();
    void OnCreate();

    /// Where the player's settings are kept.
    const std::string& PersistentPath() const { return m_PersistentPath; }
    const std::string& StreamAssetsPath() const { return m_StreamAssetsPath; }
    const std::string& StreamAssetsPathURL() const { return m_StreamAssetsPathURL; }
    /// Asset bundles: downloaded ones, and those in the package.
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
