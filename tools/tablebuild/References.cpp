/*
 * Verifies ids across tables in two phases. Run first reads the list of references: a table line
 * collects the ids that exist there, and each member line below it is resolved to byte offsets
 * within a record and stored under that record. Then it walks the rows and, wherever such a record
 * occurs, also nested in another, reads the numbers at those offsets and looks them up. Errors in
 * the list itself throw schema::Error and end the check; missing rows are appended to the errors,
 * and the walk goes on.
 */
#include "tablebuild/References.h"

#include <set>

namespace rows {
namespace {

using schema::Field;
using schema::Record;

/// A number within a record.
struct NumberLocation {
    // In bytes from the start of the record in which the path was resolved, not from the start of
    // the row.
    int32_t offset = 0;
    schema::Kind kind = schema::Kind::Int32;
};

// One member line of the list, resolved in advance so that checking a row needs no lookup of
// fields by name.
struct Reference {
    std::string field;
    std::vector<NumberLocation> locations;
    /// The reference only applies where this number has this value.
    std::vector<NumberLocation> condition;
    int64_t value = 0;

    std::string table;
    // Points into m_Ids, whose sets keep their address when others are added.
    const std::set<int64_t>* ids = nullptr;
};

class Checker {
  public:
    Checker(const std::string& path, const std::map<std::string, Table>& tables,
            const std::vector<const schema::File*>& files, const Names& names,
            std::vector<std::string>& errors)
        : m_Path(path), m_Tables(tables), m_Names(names), m_Errors(errors) {
        // Of two records with the same name, the later one stays.
        for (const schema::File* file : files)
            for (const auto& record : file->records) m_Records[record->name] = record.get();
    }

    void Run() {
        const std::set<int64_t>* ids = nullptr;
        std::string table;
        schema::ForEachLine(m_Path, [&](const schema::Line& line, const std::string&) {
            if (!line.isMember) {
                table = line.words[0];
                ids = &IdsOf(line, table);
            } else {
                Add(line, table, ids);
            }
        });
        for (const auto& [name, checkedTable] : m_Tables)
            for (const Row& row : checkedTable.rows)
                Check(*checkedTable.record, row.bytes.data(), checkedTable, row);
    }

  private:
    [[noreturn]] void Fail(const schema::Line& line, const std::string& message) const {
        throw schema::Error(m_Path, line.number, message);
    }

    /// Returns the ids in a table. `word` is "TABLE" for its key, or "TABLE.FIELD".
    const std::set<int64_t>& IdsOf(const schema::Line& line, const std::string& word) {
        const size_t dot = word.find('.');
        const auto found = m_Tables.find(word.substr(0, dot));
        if (found == m_Tables.end()) Fail(line, "there is no table " + word.substr(0, dot));
        const Table& table = found->second;
        // Without a field, the first key of the table is meant.
        const std::string field =
            dot == std::string::npos ? table.record->keys[0] : word.substr(dot + 1);
        std::set<int64_t>& ids = m_Ids[word];
        // An array field contributes the ids in all its elements.
        for (const NumberLocation& location : FindNumbers(line, *table.record, field))
            for (const Row& row : table.rows)
                ids.insert(ReadNumber(row.bytes.data() + location.offset, location.kind));
        return ids;
    }

    void Add(const schema::Line& line, const std::string& table, const std::set<int64_t>* ids) {
        const std::string& word = line.words[0];
        const size_t dot = word.find('.');
        // `ids` is still null when a member line comes before the first table line; that is
        // refused below as well.
        const auto record = m_Records.find(word.substr(0, dot));
        if (dot == std::string::npos || record == m_Records.end() || !ids)
            Fail(line, "expected a record and its field");
        Reference reference;
        reference.field = word.substr(dot + 1);
        reference.locations = FindNumbers(line, *record->second, reference.field);
        reference.table = table;
        reference.ids = ids;
        if (line.words.size() == 3) {
            // The condition's field is looked up in the same record as the field that holds the
            // id, so both offsets count from the same start.
            reference.condition = FindNumbers(line, *record->second, line.words[1]);
            const auto value = m_Names.Find(line.words[2]);
            if (!value) Fail(line, "there is no '" + line.words[2] + "'");
            reference.value = *value;
        }
        m_References[record->second].push_back(std::move(reference));
    }

    /// `path`: "iSecondSkill", "SkillPhaseID" (all), "Params[0]", "astEffectParams[0].iValue".
    std::vector<NumberLocation> FindNumbers(const schema::Line& line, const Record& record,
                                            const std::string& path) const {
        // For "astEffectParams[2].iValue", the first part selects element 2 and the rest is
        // resolved in the nested record. With a field offset of 16, elements of 8 bytes and iValue
        // at 4, the result is 16 + 2*8 + 4 = 36.
        const size_t dot = path.find('.');
        std::string name = path.substr(0, dot);
        int first = 0;
        // Stays -1 without a bracket, which then selects all elements.
        int last = -1;
        if (const size_t bracket = name.find('['); bracket != std::string::npos) {
            // stoi stops at the closing bracket, so "0]" gives 0.
            first = last = std::stoi(name.substr(bracket + 1));
            name.resize(bracket);
        }
        const int index = record.IndexOf(name);
        if (index < 0) Fail(line, record.name + " has no field '" + name + "'");
        const Field& field = record.fields[static_cast<size_t>(index)];
        if (last < 0) last = field.count - 1;
        std::vector<NumberLocation> locations;
        for (int i = first; i <= last; ++i) {
            const int32_t offset = field.offset + i * field.elementSize;
            if (!field.record) {
                locations.push_back({offset, field.kind});
                continue;
            }
            for (const NumberLocation& location :
                 FindNumbers(line, *field.record, path.substr(dot + 1)))
                locations.push_back({offset + location.offset, location.kind});
        }
        return locations;
    }

    void Check(const Record& record, const char* at, const Table& table, const Row& row) {
        // Compares addresses, not names: a nested field's record must be the same object that the
        // schema file holds.
        const auto found = m_References.find(&record);
        if (found != m_References.end())
            for (const Reference& reference : found->second) Check(reference, at, table, row);
        // `at` moves to the start of each nested element, since the offsets of a reference count
        // from its own record.
        for (const Field& field : record.fields)
            for (int i = 0; field.record && i < field.count; ++i)
                Check(*field.record, at + field.offset + i * field.elementSize, table, row);
    }

    void Check(const Reference& reference, const char* at, const Table& table, const Row& row) {
        // With several locations, as for an array without an index, each one must hold the value.
        for (const NumberLocation& location : reference.condition)
            if (ReadNumber(at + location.offset, location.kind) != reference.value) return;
        for (const NumberLocation& location : reference.locations) {
            const int64_t id = ReadNumber(at + location.offset, location.kind);
            // The loop goes on after a missing id, so one reference can give several errors for a
            // row.
            if (id == 0 || reference.ids->count(id)) continue;
            m_Errors.push_back(schema::Error(table.path, row.line,
                                             reference.field + ": " + reference.table +
                                                 " has no row " + std::to_string(id))
                                   .what());
        }
    }

    const std::string& m_Path;
    const std::map<std::string, Table>& m_Tables;
    const Names& m_Names;
    std::vector<std::string>& m_Errors;

    std::map<std::string, const Record*> m_Records;
    std::map<std::string, std::set<int64_t>> m_Ids;
    std::map<const Record*, std::vector<Reference>> m_References;
};

}  // namespace

void CheckReferences(const std::string& path, const std::map<std::string, Table>& tables,
                     const std::vector<const schema::File*>& files, const Names& names,
                     std::vector<std::string>& errors) {
    Checker(path, tables, files, names, errors).Run();
}

}  // namespace rows
