#pragma once

#include <string>

/// The version that this client names to servers, replays and networked battles; all of them
/// compare the text.
class UIVersionConfig {
  public:
    /// Reads what build this is.
    void OnCreate();

    /// "1.2.3.4"
    const std::string& GetClientVersion() const { return m_ClientVersion; }
    /// "1.2.3"
    std::string GetClient3Version() const;
    /// "1.2.3.1.2.3": the second half is what the server's resources are called.
    std::string Get_3Version_1Res() const;

    std::string m_ClientVersion = "1.0.0.0";
};
