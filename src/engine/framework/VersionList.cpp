/*
 * Writes and reads the list of an update's files as text, one line per file, and provides the
 * hashes, checksums and zlib compression for their contents. Parse() accepts a list as a whole or
 * not at all: a single line with a bad hash, length or path, or with a repeated path, rejects
 * everything. The functions share no state and can be called in any order.
 */
#include "engine/framework/VersionList.h"

#include <openssl/sha.h>
#include <zlib.h>

#include <algorithm>
#include <set>
#include <utility>

#include "engine_core/Format.h"
#include "engine_core/Parse.h"
#include "engine_core/TextAssets.h"

namespace engine {
namespace {

constexpr size_t kShaDigits = 64;

// Cuts the part before `end` off the front of `text` and drops the separator: "a b" gives "a" and
// leaves "b". Without a separator it takes everything, so the last line needs no line break.
std::string_view ReadUntil(std::string_view& text, char end) {
    const size_t at = std::min(text.find(end), text.size());
    const std::string_view taken = text.substr(0, at);
    text.remove_prefix(std::min(at + 1, text.size()));
    return taken;
}

// Capital digits are rejected. Sha256() writes small ones, so equal hashes are equal strings.
bool IsSha(std::string_view text) {
    return text.size() == kShaDigits &&
           text.find_first_not_of("0123456789abcdef") == std::string_view::npos;
}

}  // namespace

std::string VersionList::Write() const {
    std::string text;
    for (const VersionFile& file : files)
        text += Format("{0} {1} {2} {3}\n", file.sha256, file.length, file.packedLength, file.path);
    return text;
}

std::optional<VersionList> VersionList::Parse(std::string_view text) {
    VersionList list;
    // The views point into the caller's characters, which stay in place while ReadUntil() shortens
    // `text`.
    std::set<std::string_view> paths;
    while (!text.empty()) {
        std::string_view line = ReadUntil(text, '\n');
        const std::string_view sha = ReadUntil(line, ' ');
        const auto length = ParseLong(ReadUntil(line, ' ')),
                   packed = ParseLong(ReadUntil(line, ' '));
        // The path is the rest of the line, so a space within it does not end it.
        const std::string_view path = line;
        if (!IsSha(sha) || !length || *length < 0 || !packed || *packed < 0 || !IsAllowed(path) ||
            !paths.insert(path).second)
            return std::nullopt;
        list.files.push_back({std::string(path), std::string(sha), *length, *packed});
    }
    return list;
}

bool VersionList::IsAllowed(std::string_view path) {
    // Otherwise a file would have several paths, and some of them would not be rejected.
    const auto isName = [](std::string_view part) { return !part.empty() && part != "."; };
    return path.starts_with("Assets/") && std::ranges::all_of(Split(path, '/'), isName) &&
           !TextAssets::EscapesFolder(path) && !path.starts_with("Assets/Res/Start/") &&
           path != "Assets/Res/Scene/start.scene";
}

std::string Packing::Sha256(std::string_view bytes) {
    unsigned char digest[SHA256_DIGEST_LENGTH];
    SHA256(reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size(), digest);
    std::string text;
    for (const unsigned char byte : digest) {
        // The high half comes first: the byte 0xa5 becomes "a5".
        text += "0123456789abcdef"[byte >> 4];
        text += "0123456789abcdef"[byte & 15];
    }
    return text;
}

int32_t Packing::Crc(std::string_view bytes) {
    return static_cast<int32_t>(
        crc32_z(0, reinterpret_cast<const Bytef*>(bytes.data()), bytes.size()));
}

std::string Packing::Pack(std::string_view bytes) {
    // This is zlib's worst case for the packed size. compress() replaces it with the size used, to
    // which the string is then cut.
    uLongf length = compressBound(bytes.size());
    std::string packed(length, '\0');
    compress(reinterpret_cast<Bytef*>(packed.data()), &length,
             reinterpret_cast<const Bytef*>(bytes.data()), bytes.size());
    packed.resize(length);
    return packed;
}

std::optional<std::string> Packing::Unpack(std::string_view packed, int64_t length) {
    // zlib compresses about a thousand to one at most, so false lengths are rejected before any
    // memory is allocated.
    constexpr int64_t kMaxRatio = 1100;
    // With 10 packed bytes, for example, lengths up to 11000 pass.
    if (length < 0 || length > static_cast<int64_t>(packed.size()) * kMaxRatio) return std::nullopt;
    std::string bytes(static_cast<size_t>(length) + 1, '\0');  // one more, to notice excess bytes
    uLongf count = bytes.size();
    const int result = uncompress(reinterpret_cast<Bytef*>(bytes.data()), &count,
                                  reinterpret_cast<const Bytef*>(packed.data()), packed.size());
    // Excess data either fills the extra byte, so that `count` is length + 1, or makes
    // uncompress() fail. Missing data leaves `count` too small or is an error as well.
    if (result != Z_OK || std::cmp_not_equal(count, length)) return std::nullopt;
    bytes.resize(count);
    return bytes;
}

}  // namespace engine
