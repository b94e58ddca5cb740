/*
 * Builds the binary files of battle maps from table sources, one map for each source. Main reads
 * the schema and the names once, then BuildMap checks and saves the sources in turn, sharing a set
 * of the IDs already used. An error that BuildMap returns does not stop the sources after it, but
 * makes the exit code 1; an exception ends the run.
 */
#include <iostream>
#include <set>

#include "battle/map/MapConfig.h"
#include "battle/map/PVPMobaConfigSerializer.h"
#include "engine_core/Files.h"
#include "tablebuild/Table.h"

namespace {

/// Writes the file of a map. Returns the errors, one per line; if there are any, writes nothing.
std::vector<std::string> BuildMap(const std::string& path, const schema::Record& record,
                                  const rows::Names& names, std::set<int>& ids) {
    std::vector<std::string> errors;
    const rows::Table table = ReadTable(path, record, names, errors);
    if (!errors.empty()) return errors;
    if (table.rows.size() != 1) return {path + ": a map must have exactly one row"};
    const auto& row = table.rows[0].bytes;
    const std::span bytes(reinterpret_cast<const uint8_t*>(row.data()), row.size());
    const auto map = std::make_unique<MobaConfigDBMeta::MobaPvpConfig>();
    int32_t used = 0;
    // A row that loads is not enough: its counts must also fit their lists. Both failures give the
    // same message.
    if (map->load(bytes, static_cast<int32_t>(row.size()), used, 0) != VornError::VORN_NO_ERROR ||
        !map->countsFit())
        return {path + ": a count is larger than its list"};
    if (map->iResID < 1) return {path + ": it has no iResID, which names its file"};
    // The ID names the file, so a second map with the same one would overwrite the first. It
    // counts as used even if saving then fails.
    if (!ids.insert(map->iResID).second) return {path + ": another map has its iResID"};
    if (!PVPMobaConfigSerializer::SaveBin(*map)) return {path + ": its file cannot be written"};
    return {};
}

}  // namespace

int main(int count, char** arguments) {
    if (count < 4) {
        std::cerr
            << "mapbuild SOURCES TABLES CONTENT MAP.rows...: builds the files of battle maps\n";
        return 1;
    }
    try {
        schema::Library library(arguments[1]), ids(arguments[2]);
        const schema::File& file = library.Read("battle/map/MapConfig");
        // The last record of the schema file is taken as the map, so a new record in MapConfig
        // must come before it.
        const schema::Record& record = *file.records.back();
        rows::Names names(ids.Read("Ids").constants);
        names.AddEnumerations(file);
        // SaveBin is given no path, so the folder has to be set before the first map is built.
        engine::Files::SetDataFolder(arguments[3]);
        std::set<int> usedIDs;
        bool hasSucceeded = true;
        for (int i = 4; i < count; ++i) {
            for (const std::string& error : BuildMap(arguments[i], record, names, usedIDs)) {
                std::cerr << error << "\n";
                hasSucceeded = false;
            }
        }
        return hasSucceeded ? 0 : 1;
    } catch (const std::exception& error) {
        std::cerr << error.what() << "\n";
        return 1;
    }
}
