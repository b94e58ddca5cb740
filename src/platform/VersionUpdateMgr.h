#pragma once

#include <memory>
#include <string>

class UIVersionConfig;

/// Knows which version of the game this is, from the start of the client to its end.
class VersionUpdateMgr {
  public:
    VersionUpdateMgr();
    ~VersionUpdateMgr();

    /// None before OnCreate() and after OnDestory().
    static VersionUpdateMgr* Instance() { return m_instance; }

    void OnCreate();
    void OnDestory();

    UIVersionConfig* GetUIVersionConfig() const { return m_UIVersionConfig.get(); }
    /// Servers know the client's resources by the first three parts of its version.
    std::string GetServerResVersion() const;

  private:
    static inline VersionUpdateMgr* m_instance = nullptr;
    std::unique_ptr<UIVersionConfig> m_UIVersionConfig;
};
