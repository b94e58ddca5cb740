#pragma once

#include <string>

/// The client version as reported to servers and stored in replays. Servers, replays and networked
/// battles compare it as text.
class UIVersionConfig {
  public:
    /// Reads the version of this build.
    void OnCreate();

    /// "1.2.3.4"
    const std::string& GetClientVersion() const { return m_ClientVersion; }
    /// "1.2.3"
    std::string GetClient3Version() const;
    /// "1.2.3.1.2.3": the client version followed by VersionUpdateMgr::GetServerResVersion().
    std::string Get_3Version_1Res() const;

    std::string m_ClientVersion = "1.0.0.0";
};
