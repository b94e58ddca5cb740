#pragma once

#include <optional>

#include "session/VersionInfo.h"

/// Flags of this build and of the servers it connects to, read by the screens.
class BuildFlags {
  public:
    static inline bool bGov = false;  // a review server: some features are hidden
    static inline bool bRelease = true;
    /// True when the player has accepted the privacy terms. The game does not load before that.
    static inline bool bAgreePrivace = false;
    /// None until a version server has sent a valid answer.
    static inline std::optional<VersionInfo> m_VersionInfo;

    /// For tests: restores the state at program start.
    static void Reset() {
        bGov = false;
        bRelease = true;
        bAgreePrivace = false;
        m_VersionInfo.reset();
    }
};
