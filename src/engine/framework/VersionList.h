#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// A file of an update.
struct VersionFile {
    std::string path;                      // as an asset: "Assets/Res/..."
    std::string sha256;                    // of the file as it is used, 64 digits
    int64_t length = 0, packedLength = 0;  // bytes

    bool operator==(const VersionFile&) const = default;
};

/// What a version of the game's files consists of, beside what was installed. Client and server
/// write and read it here.
struct VersionList {
    std::vector<VersionFile> files;

    std::string Write() const;
    /// None when anything in it is wrong, for instance a path that leads out of the folder.
    static std::optional<VersionList> Parse(std::string_view text);

    /// Whether an update may replace it. What the program needs to update itself belongs to the
    /// program.
    static bool MayHold(std::string_view path);
};

/// How the files of an update are packed and recognised.
class Packing {
  public:
    static std::string Sha256(std::string_view bytes);
    /// A CRC-32 with a sign.
    static int32_t Crc(std::string_view bytes);
    static std::string Pack(std::string_view bytes);
    /// None unless exactly so many bytes come out; it stops at the first one too many.
    static std::optional<std::string> Unpack(std::string_view packed, int64_t length);
};

}  // namespace engine
