#include "recordgen/Schema.h"

#include <algorithm>
#include <fstream>
#include <optional>
#include <set>

namespace schema {
namespace {

struct NumberKind {
    const char* name;
    Kind kind;
    int size;
};
constexpr NumberKind kNumbers[] = {
    {"int8", Kind::Int8, 1},     {"uint8", Kind::UInt8, 1},   {"int16", Kind::Int16, 2},
    {"uint16", Kind::UInt16, 2}, {"int32", Kind::Int32, 4},   {"uint32", Kind::UInt32, 4},
    {"int64", Kind::Int64, 8},   {"uint64", Kind::UInt64, 8},
};
constexpr int32_t kMaxRowSize = 1 << 28;
const std::set<std::string> kOptions = {"enum", "getter", "cached", "chooser"};

/// Reads one file. Records may refer to later ones, so types are resolved after the last line.
class Parser {
  public:
    Parser(File& file, Library& library) : m_File(file), m_Library(library) {}

    void Run() {
        ForEachLine(m_File.path, [this](const Line& line, const std::string& commentAbove) {
            if (line.isMember)
                Member(line);
            else
                Entry(line, commentAbove);
        });
        for (auto& record : m_File.records) Resolve(*record);
        std::ranges::sort(m_File.records, [this](const auto& a, const auto& b) {
            return m_Order[a.get()] < m_Order[b.get()];
        });
    }

  private:
    [[noreturn]] void Fail(int line, const std::string& message) const {
        throw Error(m_File.path, line, message);
    }

    void Entry(const Line& line, const std::string& commentAbove) {
        const std::string& word = line.words[0];
        const std::string& name = line.Word(1);
        if (line.words.size() != 2) Fail(line.number, "expected one name after '" + word + "'");
        m_Member = nullptr;
        if (word == "uses") return Use(line);
        if (!IsName(name)) Fail(line.number, "'" + name + "' is not a valid name");
        if (word == "namespace") {
            m_File.nameSpace = name;
            return;
        }
        const std::string comment =
            commentAbove + (line.comment.empty() ? "" : line.comment + "\n");
        if (word == "enum" || word == "constants") {
            auto& list = word == "enum" ? m_File.enums : m_File.constants;
            CheckUnique(line, name);
            list.push_back({name, m_File.nameSpace, {}, comment, line.number});
            m_Enum = &list.back();
            m_Member = &Parser::EnumMember;
        } else if (word == "record" || word == "union") {
            CheckUnique(line, name);
            auto record = std::make_unique<Record>();
            record->name = name;
            record->nameSpace = m_File.nameSpace;
            record->isUnion = word == "union";
            record->comment = comment;
            record->line = line.number;
            m_Record = record.get();
            m_File.records.push_back(std::move(record));
            m_Member = word == "union" ? &Parser::UnionMember : &Parser::RecordMember;
        } else {
            Fail(line.number, "'" + word +
                                  "' is unknown: expected namespace, uses, enum, constants, "
                                  "record or union");
        }
    }

    void CheckUnique(const Line& line, const std::string& name) {
        if (!m_Names.insert(name).second) Fail(line.number, "'" + name + "' is defined twice");
    }

    void Use(const Line& line) {
        std::string name = line.words[1];
        if (name.find('/') == std::string::npos)
            name = m_File.name.substr(0, m_File.name.rfind('/') + 1) + name;
        if (!std::ifstream(m_Library.PathOf(name)))
            Fail(line.number, "there is no " + name + ".records");
        const File& used = m_Library.Read(name);
        if (!used.isComplete) Fail(line.number, name + ".records already uses this file");
        m_File.uses.push_back(&used);
    }

    void Member(const Line& line) {
        if (!m_Member) Fail(line.number, "an indented line must follow an entry that has members");
        (this->*m_Member)(line);
    }

    void EnumMember(const Line& line) {
        if (line.words.size() != 3 || line.words[1] != "=")
            Fail(line.number, "expected NAME = number");
        const auto value = ParseNumber(line.words[2]);
        if (!value) Fail(line.number, "'" + line.words[2] + "' is not a 32-bit number");
        if (m_Enum->Find(line.words[0]))
            Fail(line.number, "'" + line.words[0] + "' is defined twice");
        m_Enum->values.push_back({line.words[0], *value, line.comment, line.number});
    }

    void UnionMember(const Line& line) {
        if (line.words.size() != 3) Fail(line.number, "expected a selector, a record and a name");
        Field field;
        field.name = line.words[2];
        field.selectedBy = Selector(line, line.words[0]);
        for (const Field& other : m_Record->fields)
            if (other.selectedBy == field.selectedBy)
                Fail(line.number, "'" + line.words[0] + "' already selects " + other.name);
        Add(line, field, line.words[1]);
    }

    int32_t Selector(const Line& line, const std::string& word) const {
        if (const auto number = ParseNumber(word)) return *number;
        const Constant* value = FindConstant(&File::enums, word);
        if (!value) Fail(line.number, "no enumeration here has a value '" + word + "'");
        return value->value;
    }

    void RecordMember(const Line& line) {
        const std::string& word = line.words[0];
        if (word == "size") {
            const auto size = ParseNumber(line.Word(1));
            if (!size || *size <= 0 || line.words.size() != 2)
                Fail(line.number, "expected size and a number");
            m_Record->declaredSize = *size;
        } else if (word == "file") {
            TableFile(line);
        } else {
            RecordField(line);
        }
    }

    void TableFile(const Line& line) {
        const auto loaded = std::ranges::find(line.words, "loaded");
        const auto keys = loaded - line.words.begin() - 3;
        const std::vector<std::string> loaderWords(loaded, line.words.end());
        const bool isLoaderKnown = loaderWords.empty() || line.Word(keys + 4) == "battle" ||
                                   line.Word(keys + 4) == "client";
        if (line.Word(2) != "key" || keys < 1 || keys > 3 || !isLoaderKnown ||
            loaderWords.size() > 3)
            Fail(line.number,
                 "expected: file NAME key FIELD (1 to 3 fields) loaded battle (or client)");
        m_Record->table = line.words[1];
        m_Record->keys.assign(line.words.begin() + 3, loaded);
        if (loaderWords.size() > 1) m_Record->loader = loaderWords[1];
        if (loaderWords.size() < 3) return;
        const auto loadOrder = ParseNumber(loaderWords[2]);
        if (!loadOrder)
            Fail(line.number, "'" + loaderWords[2] + "' is not a valid place in the load order");
        m_Record->loadOrder = *loadOrder;
    }

    void RecordField(const Line& line) {
        if (line.words.size() < 2) Fail(line.number, "expected a kind and a name");
        Field field;
        field.name = line.words[1];
        if (const size_t bracket = field.name.find('['); bracket != std::string::npos) {
            if (field.name.back() != ']') Fail(line.number, "expected NAME[capacity]");
            field.count =
                Capacity(line, field.name.substr(bracket + 1, field.name.size() - bracket - 2));
            field.isArray = true;
            field.name.resize(bracket);
        }
        for (size_t i = 2; i < line.words.size(); ++i) {
            const std::string& word = line.words[i];
            const size_t equals = word.find('=');
            if (word == "count" || word == "used" || word == "select") {
                const int earlier = m_Record->IndexOf(line.Word(++i));
                if (earlier < 0 || !IsNumber(m_Record->fields[earlier]))
                    Fail(line.number, "'" + word +
                                          "' needs an earlier number of this record, not '" +
                                          line.Word(i) + "'");
                (word == "select" ? field.selector : field.counter) = earlier;
                field.sendsAllElements |= word == "used";
            } else if (equals != std::string::npos && kOptions.count(word.substr(0, equals))) {
                field.options[word.substr(0, equals)] = word.substr(equals + 1);
            } else {
                Fail(line.number, "'" + word.substr(0, equals) + "' is unknown");
            }
        }
        if (field.counter >= 0 && !field.isArray) Fail(line.number, "only an array has a count");
        Add(line, field, line.words[0]);
    }

    static bool IsNumber(const Field& field) { return field.kind < Kind::Text && !field.isArray; }

    int32_t Capacity(const Line& line, const std::string& word) const {
        std::optional<int32_t> value = ParseNumber(word);
        if (const Constant* constant = value ? nullptr : FindConstant(&File::constants, word))
            value = constant->value;
        if (!value) Fail(line.number, "'" + word + "' is neither a number nor a constant");
        if (*value <= 0 || *value > kMaxRowSize) Fail(line.number, "invalid capacity: " + word);
        return *value;
    }

    /// Searches the enumerations, or the groups of constants, that this file can use.
    const Constant* FindConstant(std::vector<Enum> File::*groups, const std::string& name) const {
        for (const File* file : VisibleFiles())
            for (const Enum& group : file->*groups)
                if (const Constant* value = group.Find(name)) return value;
        return nullptr;
    }

    void Add(const Line& line, Field& field, const std::string& type) {
        if (!IsName(field.name)) Fail(line.number, "'" + field.name + "' is not a valid name");
        if (m_Record->IndexOf(field.name) >= 0)
            Fail(line.number, "'" + field.name + "' is defined twice");
        field.comment = line.comment;
        field.line = line.number;
        field.kind = Kind::Record;
        if (type == "text") field.kind = Kind::Text;
        for (const NumberKind& number : kNumbers)
            if (type == number.name) {
                field.kind = number.kind;
                field.elementSize = number.size;
            }
        if (field.kind == Kind::Text) {
            if (!field.isArray)
                Fail(line.number, "a text needs its capacity: " + field.name + "[64]");
            field.elementSize = 1;
        }
        field.type = type;
        m_Record->fields.push_back(field);
    }

    /// Resolves nested records first, so that their sizes are known and the C++ compiles.
    void Resolve(Record& record) {
        if (m_Order.count(&record)) return;
        if (!m_Resolving.insert(&record).second)
            Fail(record.line, record.name + " contains itself");
        if (record.fields.empty()) Fail(record.line, record.name + " has no fields");
        for (Field& field : record.fields) {
            if (field.kind == Kind::Record) ResolveChild(field);
            const auto names = field.options.find("enum");
            if (names != field.options.end()) field.names = &FindEnum(field, names->second);
        }
        ComputeSize(record);
        for (const std::string& key : record.keys) {
            const int index = record.IndexOf(key);
            if (index < 0 || !IsNumber(record.fields[index]))
                Fail(record.line,
                     "'" + key + "' cannot be a key: it must be a number of " + record.name);
        }
        m_Order.emplace(&record, m_Order.size());
    }

    void ResolveChild(Field& field) {
        for (const auto& record : m_File.records)
            if (record->name == field.type) Resolve(*record);
        for (const File* file : VisibleFiles())
            for (const auto& candidate : file->records)
                if (candidate->name == field.type && !field.record) field.record = candidate.get();
        if (!field.record) Fail(field.line, "there is no kind or record '" + field.type + "'");
        if (field.record->isUnion) field.kind = Kind::Union;
        if (field.record->isUnion != (field.selector >= 0))
            Fail(field.line,
                 "a union, and nothing else, needs 'select' and the field that selects its member");
    }

    void ComputeSize(Record& record) const {
        int64_t size = 0;
        bool varies = record.isUnion;
        for (Field& field : record.fields) {
            if (field.record) {
                field.elementSize = field.record->size;
                varies |= field.record->size == 0;
                record.isPlain &= field.record->isPlain;
            }
            record.isPlain &=
                field.kind != Kind::Text && (field.counter < 0 || field.sendsAllElements);
            field.offset = static_cast<int32_t>(size);
            size += static_cast<int64_t>(field.elementSize) * field.count;
            if (size > kMaxRowSize) Fail(field.line, record.name + " is too large");
        }
        record.isPlain &= !varies;
        record.size = varies ? 0 : static_cast<int32_t>(size);
        if (record.declaredSize && record.declaredSize != record.size)
            Fail(record.line, record.name + " takes " + std::to_string(record.size) +
                                  " bytes, not " + std::to_string(record.declaredSize));
    }

    const Enum& FindEnum(const Field& field, const std::string& name) const {
        for (const File* file : VisibleFiles())
            for (const Enum& names : file->enums)
                if (names.name == name) return names;
        Fail(field.line, "there is no enumeration '" + name + "'");
    }

    /// This file, then all that it uses, directly or indirectly.
    std::vector<const File*> VisibleFiles() const {
        std::vector<const File*> files{&m_File};
        for (size_t i = 0; i < files.size(); ++i)
            for (const File* used : files[i]->uses)
                if (std::ranges::find(files, used) == files.end()) files.push_back(used);
        return files;
    }

    File& m_File;
    Library& m_Library;
    void (Parser::*m_Member)(const Line&) = nullptr;
    Enum* m_Enum = nullptr;
    Record* m_Record = nullptr;
    std::set<std::string> m_Names;
    std::set<const Record*> m_Resolving;
    std::map<const Record*, size_t> m_Order;
};

}  // namespace

const Constant* Enum::Find(const std::string& name) const {
    for (const Constant& value : values)
        if (value.name == name) return &value;
    return nullptr;
}

int Record::IndexOf(const std::string& field) const {
    for (size_t i = 0; i < fields.size(); ++i)
        if (fields[i].name == field) return static_cast<int>(i);
    return -1;
}

const File& Library::Read(const std::string& name) {
    auto& file = m_Files[name];
    if (!file) {
        file = std::make_unique<File>();
        file->name = name;
        file->path = PathOf(name);
        Parser(*file, *this).Run();
        file->isComplete = true;
    }
    return *file;
}

std::vector<std::string> Library::Paths() const {
    std::vector<std::string> paths;
    for (const auto& [name, file] : m_Files) paths.push_back(file->path);
    return paths;
}

}  // namespace schema
