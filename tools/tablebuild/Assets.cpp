/*
 * Compares the asset and sound paths in the rows' texts with two lists, the existing assets and
 * the planned ones. Both lists go into one set, so a row may name an asset that is still planned.
 * The walk through the rows also crosses planned assets off a second collection, and what remains
 * there at the end is reported as named by no row. Findings are appended to the caller's errors
 * and do not stop the walk.
 */
#include "tablebuild/Assets.h"

#include <set>

namespace rows {
namespace {

using schema::Field;
using schema::Record;

/// All paths of assets and sounds begin with these, and no other texts do.
constexpr const char *kAssets = "Assets/", *kSounds = "event:/";

class Checker {
  public:
    Checker(const std::string& existing, const std::string& planned,
            std::vector<std::string>& errors)
        : m_PlannedFile(planned), m_Errors(errors) {
        schema::ForEachLine(existing, [&](const schema::Line& line, const std::string&) {
            m_Assets.insert(line.words[0]);
        });
        schema::ForEachLine(planned, [&](const schema::Line& line, const std::string&) {
            if (!line.isMember) return;
            // A failed insert means that the path is in the existing list or stood earlier in the
            // planned one, so the planned list must be read second.
            const bool alreadyExists = !m_Assets.insert(line.words[0]).second;
            m_Unreferenced[line.words[0]] = line.number;
            if (alreadyExists)
                Report(planned, line.number, line.words[0] + " exists: remove this line");
        });
    }

    void Run(const std::map<std::string, Table>& tables) {
        for (const auto& [name, table] : tables)
            for (const Row& row : table.rows) Check(*table.record, row.bytes.data(), table, row);
        // Has to follow the loop over the tables, which removes the assets that rows name.
        for (const auto& [asset, line] : m_Unreferenced)
            Report(m_PlannedFile, line, "no row names " + asset);
    }

  private:
    void Report(const std::string& file, int line, const std::string& message) {
        m_Errors.push_back(schema::Error(file, line, message).what());
    }

    void Check(const Record& record, const char* at, const Table& table, const Row& row) {
        for (const Field& field : record.fields) {
            const char* value = at + field.offset;
            if (field.kind == schema::Kind::Text)
                Check(field, value, table, row);
            else if (field.record)
                for (int i = 0; i < field.count; ++i)
                    Check(*field.record, value + i * field.elementSize, table, row);
        }
    }

    // `value` is made from the row's bytes up to the first zero byte. Texts with neither prefix
    // are ordinary texts and are skipped.
    void Check(const Field& field, const std::string& value, const Table& table, const Row& row) {
        if (!value.starts_with(kAssets) && !value.starts_with(kSounds)) return;
        m_Unreferenced.erase(value);
        if (!m_Assets.count(value))
            Report(table.path, row.line, field.name + ": there is no " + value);
    }

    const std::string& m_PlannedFile;
    std::vector<std::string>& m_Errors;
    std::set<std::string> m_Assets;
    std::map<std::string, int> m_Unreferenced;
};

}  // namespace

void CheckAssets(const std::string& existing, const std::string& planned,
                 const std::map<std::string, Table>& tables, std::vector<std::string>& errors) {
    Checker(existing, planned, errors).Run(tables);
}

}  // namespace rows
