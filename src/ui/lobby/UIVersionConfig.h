#pragma once

#include <string>

/// The version that this client names to servers, replays and networked battles; all of them
/// compare the text.
class UIVersionConfig {
  public:
    /// Reads what build this is.
    void OnCreate();
    void OnDestory() {}

    /// "1.2.3.4"
    const std::string& GetClientVersion() const { return m_ClientVersion; }
    const std::string& GetClientResVersion() const { return m_ClientResVersion; }
    bool IsMinApk() const { return m_bMinApk; }
    /// "1.2.3"
    std::string GetClient3Version() const;
    /// "1.2.3.1.2.3": the second half is what the server's resources are called.
    std::string Get_3Version_1Res() const;

    std::string m_ClientVersion = "1.0.0.0";
    std::string m_ClientResVersion = "1";
    bool m_bMinApk = false;
};
