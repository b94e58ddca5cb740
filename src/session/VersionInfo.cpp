/*
 * Converts the JSON text of a version reply into a VersionInfo. Parse passes each key to one
 * Reader, whose overload is chosen by the type of the target field. Absent or null values leave
 * the field's default, while a single wrong type makes the whole result empty.
 */
#include "session/VersionInfo.h"

#include <limits>

#include "engine_core/Json.h"

namespace {

/// Reads the values that are present. Many servers send null for missing ones. `isValid` becomes
/// false when a value has the wrong type.
struct Reader {
    // Only a reference, so the parsed object must outlive the Reader.
    const engine::Json& object;
    bool isValid = true;

    template <class Value, class HasType>
    void Read(const char* key, Value& value, HasType hasType) {
        const auto found = object.find(key);
        if (found == object.end() || found->is_null()) return;
        if (hasType(*found))
            value = found->template get<Value>();
        else
            isValid = false;
    }
    void operator()(const char* key, bool& value) {
        Read(key, value, [](const auto& json) { return json.is_boolean(); });
    }
    void operator()(const char* key, std::string& value) {
        Read(key, value, [](const auto& json) { return json.is_string(); });
    }
    void operator()(const char* key, int32_t& value) {
        Read(key, value, [](const auto& json) {
            using Limits = std::numeric_limits<int32_t>;
            // The range is checked before the conversion, so 3000000000 is reported as invalid
            // instead of being cut down to 32 bits.
            return json.is_number_integer() && json >= Limits::min() && json <= Limits::max();
        });
    }
};

}  // namespace

std::optional<VersionInfo> VersionInfo::Parse(std::string_view json) {
    const auto object = engine::TryToReadJson(json);
    // Covers valid JSON of another kind, such as an array.
    if (!object.is_object()) return std::nullopt;
    VersionInfo info;
    Reader read{object};
    read("ForceUpdateGame", info.ForceUpdateGame);
    read("LatestGameVersion", info.LatestGameVersion);
    read("InternalGameVersion", info.InternalGameVersion);
    read("InternalResourceVersion", info.InternalResourceVersion);
    read("UpdatePrefixUri", info.UpdatePrefixUri);
    read("VersionListLength", info.VersionListLength);
    read("VersionListHashCode", info.VersionListHashCode);
    read("VersionListCompressedLength", info.VersionListCompressedLength);
    read("VersionListCompressedHashCode", info.VersionListCompressedHashCode);
    read("Gov", info.Gov);
    read("GonggaoUri", info.GonggaoUri);
    // Checked once, after all reads.
    return read.isValid ? std::optional(info) : std::nullopt;
}
