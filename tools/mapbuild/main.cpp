#include <filesystem>
#include <iostream>

#include "battle/map/MapConfig.h"
#include "codec/VornWriteBuf.h"
#include "recordgen/Text.h"
#include "tablebuild/Table.h"

namespace {

using MobaConfigDBMeta::MobaPvpConfig;

/// The file that a battle reads, from the one row of a map in table-file form.
std::string FileOf(const rows::Row& row) {
    const auto map = std::make_unique<MobaPvpConfig>();
    const auto size = static_cast<int32_t>(row.bytes.size());
    int32_t used = 0;
    const std::span bytes(reinterpret_cast<const uint8_t*>(row.bytes.data()), row.bytes.size());
    VornWriteBuf writer(size);
    if (map->load(bytes, size, used, 0) != VornError::VORN_NO_ERROR || !map->countsFit() ||
        map->pack(writer, 0) != VornError::VORN_NO_ERROR)
        return {};
    return {reinterpret_cast<const char*>(writer.getBeginPtr()),
            static_cast<size_t>(writer.getUsedSize())};
}

/// What is wrong with a map, a line each; then nothing is written.
std::vector<std::string> BuildMap(const std::string& path, const schema::Record& record,
                                  const rows::Names& names, const std::filesystem::path& output) {
    std::vector<std::string> errors;
    const rows::Table table = ReadTable(path, record, names, errors);
    if (!errors.empty()) return errors;
    if (table.rows.size() != 1) return {path + ": a map is one row"};
    const std::string file = FileOf(table.rows[0]);
    if (file.empty()) return {path + ": a count is larger than its list"};
    const std::string name = std::filesystem::path(path).stem().string();
    WriteChanged((output / (name + ".bytes")).string(), file);
    return {};
}

}  // namespace

int main(int count, char** arguments) {
    if (count < 4) {
        std::cerr << "mapbuild SOURCES TABLES OUTPUT MAP.rows...: makes the files of battle maps\n";
        return 1;
    }
    try {
        schema::Library library(arguments[1]), ids(arguments[2]);
        const schema::File& file = library.Read("battle/map/MapConfig");
        const schema::Record& record = *file.records.back();
        rows::Names names(ids.Read("Ids").constants);
        names.AddEnumerations(file);
        bool isSound = true;
        for (int i = 4; i < count; ++i) {
            for (const std::string& error : BuildMap(arguments[i], record, names, arguments[3])) {
                std::cerr << error << "\n";
                isSound = false;
            }
        }
        return isSound ? 0 : 1;
    } catch (const std::exception& error) {
        std::cerr << error.what() << "\n";
        return 1;
    }
}
