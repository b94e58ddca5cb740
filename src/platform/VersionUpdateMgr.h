#pragma once

#include <cstdint>
#include <memory>
#include <string>

class UIVersionConfig;

/// A file that a server offers, and whether this client needs it.
struct ServersVersionFileItem {
    std::string m_FileName, m_MD5;
    int32_t m_FileSize = 0;  // bytes
    std::string m_DownLoadUrl, m_DownSavePath;
    bool m_HasDownLoad = false, m_bNeedDownLoad = false;
};

/// A file in a resource pack.
struct PakVersionFileItem {
    std::string m_FileName, m_MD5;
    int32_t m_FileSize = 0;  // bytes
};

/// Holds the client's version for as long as the client runs.
class VersionUpdateMgr {
  public:
    VersionUpdateMgr();
    ~VersionUpdateMgr();

    /// Null before OnCreate() and after OnDestory().
    static VersionUpdateMgr* Instance() { return m_instance; }

    void OnCreate();
    void OnDestory();
    /// Copies the version from the configuration, for downloads that depend on it.
    void Start();

    const std::string& GetClientVersion() const { return m_ClientVersion; }
    const std::string& GetClient3Version() const { return m_Client3Version; }
    UIVersionConfig* GetUIVersionConfig() const { return m_UIVersionConfig.get(); }
    /// The resource version for servers: the first three parts of the client's version.
    std::string GetServerResVersion() const;

  private:
    static inline VersionUpdateMgr* m_instance = nullptr;
    std::string m_ClientVersion = "1.0.0.0", m_Client3Version = "1.0.0";
    std::unique_ptr<UIVersionConfig> m_UIVersionConfig;
};
