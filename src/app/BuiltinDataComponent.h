#pragma once

#include <string>

#include "engine/framework/FrameworkComponent.h"

/// Build settings besides the version.
struct BuildInfo {
    /// URL of the file that names the newest version; "{0}" stands for the platform.
    std::string CheckVersionUrl;
    /// Download page for newer clients.
    std::string AndroidAppUrl;
};

/// Data that ships with the build for use before any assets are loaded: the version, and the texts
/// that are needed until then.
class BuiltinDataComponent : public engine::FrameworkComponent {
  public:
    static void Describe(engine::Fields& f);

    void Created() override;
    const BuildInfo& GetBuildInfo() const { return m_Info; }
    /// Overrides the build's own server for version checks.
    void SetVersionServer(const std::string& address);

  private:
    void ParseBuildInfo();
    void ParseDefaultDictionary() const;

    std::string m_BuildInfo, m_DefaultDictionary;  // asset paths
    BuildInfo m_Info;
};
