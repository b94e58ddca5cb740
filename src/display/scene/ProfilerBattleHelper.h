#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "base/TMap.h"

/// Times named pieces of the battle's display, frame by frame, while both switches are on. Pieces
/// do not contain each other.
class ProfilerBattleHelper {
  public:
    static inline bool enable = false;
    static inline bool enableCustomData = false;

    static void BeginSample(std::string_view name);
    /// Anything that took a tenth of a millisecond or less is left out.
    static void EndSample();
    /// Into the player's folder, in place of the older file. False when it cannot be written.
    static bool SaveDataToFile();
    /// Forgets all samples.
    static void ClearData();

  private:
    /// Milliseconds by name, in the order of the pieces. Begins whenever the first name ever begun
    /// comes round again.
    struct ProfilePerfData {
        MOBA::TMap<std::string, float> oneFrameData;
    };

    static inline std::string m_BeginSampleName, m_CurSampleName;
    static inline std::vector<ProfilePerfData> m_ProfileData;
    static inline double m_BegainSampleTime = 0;
};
