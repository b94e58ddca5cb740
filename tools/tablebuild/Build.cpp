/*
 * Turns schemas and rows into one binary file per table. Schemas come first, as they supply the
 * record layouts and enumerators with which rows are read; translation and the checks across
 * tables then run on the rows. Errors collect in one list, and output is written only if that list
 * is still empty at the end.
 */
#include "tablebuild/Build.h"

#include <algorithm>
#include <cstring>
#include <filesystem>

#include "recordgen/Text.h"
#include "tablebuild/Assets.h"
#include "tablebuild/References.h"
#include "tablebuild/Table.h"
#include "tablebuild/Translations.h"

namespace {

namespace fs = std::filesystem;
using rows::Table;

/// Returns the files below a folder, sorted.
std::vector<fs::path> FindFiles(const std::string& folder, const std::string& extension) {
    std::vector<fs::path> files;
    for (const auto& entry : fs::recursive_directory_iterator(folder))
        if (entry.path().extension() == extension) files.push_back(entry.path());
    // The directory iterator has no fixed order; sorting keeps the order of schemas and errors the
    // same between runs.
    std::ranges::sort(files);
    return files;
}

std::vector<const schema::File*> ReadSchemas(schema::Library& library, const std::string& sources) {
    std::vector<const schema::File*> files;
    // Names are relative to `sources` and have no extension: `sources`/tables/Skill.records is
    // read as "tables/Skill".
    for (const fs::path& path : FindFiles(sources + "/tables", ".records"))
        files.push_back(
            &library.Read(path.lexically_relative(sources).replace_extension().string()));
    return files;
}

/// Returns a table file: a header, of which only the row size is read, and the rows back to back.
std::string MakeTableFile(const Table& table) {
    constexpr size_t kHeaderSize = 136;
    constexpr size_t kRowSizeOffset = 8;
    std::string file(kHeaderSize, '\0');
    // Without a record, the row size stays 0.
    if (table.record) std::memcpy(&file[kRowSizeOffset], &table.record->size, sizeof(int32_t));
    for (const rows::Row& row : table.rows) file += row.bytes;
    return file;
}

}  // namespace

std::vector<std::string> BuildTables(const std::string& sources, const std::string& content,
                                     const std::string& assets, const std::string& output) {
    schema::Library library(sources);
    schema::Library ids(content);
    const std::vector<const schema::File*> schemas = ReadSchemas(library, sources);
    rows::Names names(ids.Read("Ids").constants);
    std::map<std::string, Table> tables;
    for (const schema::File* file : schemas) {
        names.AddEnumerations(*file);
        for (const auto& record : file->records)
            if (!record->table.empty()) tables[record->table].record = record.get();
    }

    std::vector<std::string> errors;
    for (const fs::path& path : FindFiles(content, ".rows")) {
        // A path that is already set shows that an earlier file had the same stem.
        const auto table = tables.find(path.stem().string());
        if (table == tables.end() || !table->second.path.empty())
            errors.push_back(path.string() +
                             ": no schema describes this table, or it has two files");
        else
            table->second = ReadTable(path.string(), *table->second.record, names, errors);
    }
    std::string english;
    // A row with an error is left out of its table, so ids that refer to it would be reported as
    // missing too.
    if (errors.empty()) {
        english = rows::Translate(content + "/English.txt", tables, errors);
        CheckReferences(content + "/References.txt", tables, schemas, names, errors);
        CheckAssets(assets, content + "/Coming.txt", tables, errors);
    }
    // These tables have no record, but CheckReferences reads the record of a table that it looks
    // up, so they are added after the checks. A name that has a schema keeps its table, as emplace
    // does not replace entries.
    schema::ForEachLine(content + "/Undescribed.txt",
                        [&](const schema::Line& line, const std::string&) {
                            tables.emplace(line.words[0], Table{});
                        });
    if (!errors.empty()) return errors;
    for (const auto& [name, table] : tables)
        WriteChanged(output + "/" + name + ".bytes", MakeTableFile(table));
    WriteChanged(output + "/English.bytes", english);
    return {};
}
