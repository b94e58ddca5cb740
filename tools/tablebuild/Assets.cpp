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
    Checker(const std::string& existing, const std::string& coming,
            std::vector<std::string>& errors)
        : m_Coming(coming), m_Errors(errors) {
        schema::ForEachLine(existing, [&](const schema::Line& line, const std::string&) {
            m_Known.insert(line.words[0]);
        });
        schema::ForEachLine(coming, [&](const schema::Line& line, const std::string&) {
            if (!line.isMember) return;
            const bool isThere = !m_Known.insert(line.words[0]).second;
            m_Awaited[line.words[0]] = line.number;
            if (isThere) Report(coming, line.number, line.words[0] + " exists: remove this line");
        });
    }

    void Run(const std::map<std::string, Table>& tables) {
        for (const auto& [name, table] : tables)
            for (const Row& row : table.rows) Check(*table.record, row.bytes.data(), table, row);
        for (const auto& [asset, line] : m_Awaited) Report(m_Coming, line, "no row names " + asset);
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

    void Check(const Field& field, const std::string& value, const Table& table, const Row& row) {
        if (!value.starts_with(kAssets) && !value.starts_with(kSounds)) return;
        m_Awaited.erase(value);
        if (!m_Known.count(value))
            Report(table.path, row.line, field.name + ": there is no " + value);
    }

    const std::string& m_Coming;
    std::vector<std::string>& m_Errors;
    std::set<std::string> m_Known;
    std::map<std::string, int> m_Awaited;
};

}  // namespace

void CheckAssets(const std::string& existing, const std::string& coming,
                 const std::map<std::string, Table>& tables, std::vector<std::string>& errors) {
    Checker(existing, coming, errors).Run(tables);
}

}  // namespace rows
