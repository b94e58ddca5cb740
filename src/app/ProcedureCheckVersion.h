#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "engine/framework/ProcedureComponent.h"
#include "engine/objects/Routine.h"

/// What the version server says of the newest client.
struct VersionInfo {
    bool ForceUpdateGame = false;  // this client may play no more
    std::string LatestGameVersion;
    int32_t InternalGameVersion = 0, InternalResourceVersion = 0;
    std::string UpdatePrefixUri;  // files and their list lie below it
    int32_t VersionListLength = 0, VersionListHashCode = 0;
    int32_t VersionListCompressedLength = 0, VersionListCompressedHashCode = 0;
    int32_t Gov = 0;         // 1: a review server
    std::string GonggaoUri;  // the page of the notice board

    /// From JSON, where what is missing stays as above. None when anything else is wrong.
    static std::optional<VersionInfo> Parse(std::string_view json);
};

/// Asks the version server for the newest version. Beside that it holds the switches of this build
/// and of the servers it plays on, for screens to look at.
class ProcedureCheckVersion : public engine::Procedure {
  public:
    static inline bool bGov = false;  // a review server: some features hide
    static inline bool bTap = true;
    static inline bool bRelease = true;
    /// The player has accepted the privacy terms. Nothing loads before.
    static inline bool bAgreePrivace = false;
    /// None unless a version server was asked.
    static inline std::optional<VersionInfo> m_VersionInfo;

    /// For tests: as at the program's start.
    static void Reset() {
        bGov = false;
        bTap = bRelease = true;
        bAgreePrivace = false;
        m_VersionInfo.reset();
    }

    void Enter() override;

  private:
    engine::Routine Ask(std::string address);
    void OnVersionInfo(const VersionInfo& info);
    void AskForNewClient();
    void AskAgain(std::string_view missing);
};
