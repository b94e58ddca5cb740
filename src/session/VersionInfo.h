#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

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
