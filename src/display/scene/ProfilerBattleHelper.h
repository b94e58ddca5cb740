#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "base/TMap.h"

/// Measures named sections of the battle's display in each frame, while both switches are on.
/// Sections cannot be nested.
class ProfilerBattleHelper {
  public:
    static inline bool enable = false;
    static inline bool enableCustomData = false;

    static void BeginSample(std::string_view name);
    /// Ignores sections of a tenth of a millisecond or less.
    static void EndSample();
    /// Writes to the player's folder and replaces the older file. Returns false on failure.
    static bool SaveDataToFile();
    /// Forgets all samples.
    static void ClearData();

  private:
    /// Milliseconds by section name. A new record begins whenever the first section starts again.
    struct ProfilePerfData {
        MOBA::TMap<std::string, float> oneFrameData;
    };

    static inline std::string m_BeginSampleName, m_CurSampleName;
    static inline std::vector<ProfilePerfData> m_ProfileData;
    static inline double m_BegainSampleTime = 0;
};
