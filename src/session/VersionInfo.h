#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

/// The version server's information about the newest client.
struct VersionInfo {
    bool ForceUpdateGame = false;  // this client can no longer be used
    std::string LatestGameVersion;
    int32_t InternalGameVersion = 0, InternalResourceVersion = 0;
    std::string UpdatePrefixUri;  // base address of the files and their list
    int32_t VersionListLength = 0, VersionListHashCode = 0;
    int32_t VersionListCompressedLength = 0, VersionListCompressedHashCode = 0;
    int32_t Gov = 0;         // 1: a review server
    std::string GonggaoUri;  // address of the news, a JSON file

    /// Parses JSON. Missing values keep their defaults. None when the text is otherwise invalid.
    static std::optional<VersionInfo> Parse(std::string_view json);
};
