#pragma once

#include <string>

#include "engine/framework/FrameworkComponent.h"

/// What the build says of itself, beside its version.
struct BuildInfo {
    /// Of the file that names the newest version, with "{0}" where the platform goes.
    std::string CheckVersionUrl;
    /// Where players find a newer client.
    std::string AndroidAppUrl;
};

/// What the build brings along for the time before anything is loaded: which version it is, and the
/// few texts that are needed by then.
class BuiltinDataComponent : public engine::FrameworkComponent {
  public:
    static void Describe(engine::Fields& f);

    void Created() override;
    const BuildInfo& GetBuildInfo() const { return m_Info; }
    /// Another server than the build's own is asked for the newest version.
    void SetVersionServer(const std::string& address);

  private:
    void ParseBuildInfo();
    void ParseDefaultDictionary() const;

    std::string m_BuildInfo, m_DefaultDictionary;  // asset paths
    BuildInfo m_Info;
};
