#pragma once

#include <optional>

#include "session/VersionInfo.h"

/// The switches of this build and of the servers it plays on, for screens to look at.
class BuildSwitches {
  public:
    static inline bool bGov = false;  // a review server: some features hide
    static inline bool bRelease = true;
    /// The player has accepted the privacy terms. Nothing loads before.
    static inline bool bAgreePrivace = false;
    /// None unless a version server was asked.
    static inline std::optional<VersionInfo> m_VersionInfo;

    /// For tests: as at the program's start.
    static void Reset() {
        bGov = false;
        bRelease = true;
        bAgreePrivace = false;
        m_VersionInfo.reset();
    }
};
