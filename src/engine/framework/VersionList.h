#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// A file of an update.
struct VersionFile {
    std::string path;                      // asset path: "Assets/Res/..."
    std::string sha256;                    // of the unpacked file, 64 digits
    int64_t length = 0, packedLength = 0;  // bytes

    bool operator==(const VersionFile&) const = default;
};

/// The files with which a version of the game replaces or extends the installed ones. Written by
/// the server and read by the client.
struct VersionList {
    std::vector<VersionFile> files;

    std::string Write() const;
    /// Returns nullopt when any entry is invalid, for example a path that leads out of the folder.
    static std::optional<VersionList> Parse(std::string_view text);

    /// True when an update may contain this file. Files needed before the update are excluded.
    static bool IsAllowed(std::string_view path);
};

/// Compression and checksums for the files of an update.
class Packing {
  public:
    static std::string Sha256(std::string_view bytes);
    /// Returns the CRC-32 as a signed number.
    static int32_t Crc(std::string_view bytes);
    static std::string Pack(std::string_view bytes);
    /// Returns nullopt unless the result has exactly `length` bytes. Stops as soon as it is longer.
    static std::optional<std::string> Unpack(std::string_view packed, int64_t length);
};

}  // namespace engine
