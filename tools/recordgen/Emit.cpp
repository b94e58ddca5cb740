#include "recordgen/Emit.h"

#include <algorithm>
#include <array>
#include <set>
#include <sstream>
#include <tuple>

#include "recordgen/Text.h"

using schema::Field;
using schema::File;
using schema::Kind;
using schema::Record;

namespace {

/// Records of this namespace are rows of game tables, which are read through accessors.
constexpr const char* kTables = "MobaResDBMeta";
/// Records of this namespace are messages of a running battle, which share one reader and writer.
constexpr const char* kBattle = "BattleProtocol";

constexpr const char* kTypes[] = {"int8_t",  "uint8_t",  "int16_t", "uint16_t",
                                  "int32_t", "uint32_t", "int64_t", "uint64_t"};
constexpr const char* kKinds[] = {"Int8",  "UInt8",  "Int16", "UInt16", "Int32", "UInt32",
                                  "Int64", "UInt64", "Text",  "Record", "Union"};

bool IsRow(const Record& record) {
    return record.nameSpace == kTables;
}
bool IsNumber(const Field& field) {
    return field.kind < Kind::Text;
}

std::string ClassOf(const Record& record) {
    return IsRow(record) ? record.name + "Export" : record.name;
}
std::string QualifiedClassOf(const Record& record) {
    return IsRow(record) ? ClassOf(record) : record.nameSpace + "::" + record.name;
}

/// "Name" of "szName", but "Param" of "Param".
std::string WithoutPrefix(const std::string& name) {
    for (const std::string prefix :
         {"ull", "ast", "ll", "dw", "ch", "st", "sz", "b", "n", "w", "i"})
        if (name.compare(0, prefix.size(), prefix) == 0 && name.size() > prefix.size() &&
            name[prefix.size()] >= 'A' && name[prefix.size()] <= 'Z')
            return name.substr(prefix.size());
    return name;
}

std::string Option(const Field& field, const std::string& name, const std::string& fallback) {
    const auto found = field.options.find(name);
    return found == field.options.end() ? fallback : found->second;
}

/// What the field is called in the C++ class.
std::string MemberOf(const Record& record, const Field& field) {
    if (!IsRow(record)) return field.name;
    if (field.kind == Kind::Text) return Option(field, "cached", "m_" + field.name);
    if (IsNumber(field)) return "m_" + field.name;
    return "m_" + WithoutPrefix(field.name) + (field.isArray ? "s" : "");
}

/// Only records need the other file's header: enumerators and array lengths are emitted as numbers.
bool UsesRecordsOf(const File& file, const File& used) {
    for (const auto& record : file.records)
        for (const Field& field : record->fields)
            for (const auto& child : used.records)
                if (field.record == child.get()) return true;
    return false;
}

void Begin(Text& out, const File& file) {
    out.Line("// Made from ", file.name, ".records, which is the file to edit.");
}

void EmitEnums(Text& out, const File& file) {
    for (const schema::Enum& group : file.constants) {
        out.Comment("", group.comment);
        out.Line("struct ", group.name, " {");
        for (const schema::Constant& value : group.values)
            out.Line("    static constexpr int32_t ", value.name, " = ", value.value, ";",
                     TrailingComment(value.comment));
        out.Line("};\n");
    }
    for (const schema::Enum& names : file.enums) {
        out.Comment("", names.comment);
        out.Line("enum class ", names.name, " : int32_t {");
        for (const schema::Constant& value : names.values)
            out.Line("    ", value.name, " = ", value.value, ",", TrailingComment(value.comment));
        out.Line("};");
        // Fields hold plain numbers, which are mostly compared with enumerators.
        out.Line("constexpr bool operator==(", names.name, " value, int64_t number) {");
        out.Line("    return static_cast<int64_t>(value) == number;\n}");
        out.Line("const engine::EnumNames& NamesOf(", names.name, ");\n");
    }
}

void EmitPlainField(Text& out, const Record& record, const Field& field) {
    const std::string array = field.isArray ? "[" + std::to_string(field.count) + "]" : "";
    const std::string trailing = TrailingComment(field.comment);
    if (record.isUnion)
        out.Line("    std::unique_ptr<", field.record->name, "> ", field.name, ";", trailing);
    else if (field.kind == Kind::Text)
        out.Line("    codec::Text<", field.count, "> ", field.name, ";", trailing);
    else if (field.record)
        out.Line("    ", QualifiedClassOf(*field.record), " ", field.name, array, ";", trailing);
    else
        out.Line("    ", kTypes[static_cast<int>(field.kind)], " ", field.name, array,
                 field.isArray ? " = {};" : " = 0;", trailing);
}

void EmitPlainRecord(Text& out, const Record& record) {
    out.Comment("", record.comment);
    out.Line("struct ", record.name, " : codec::", record.isUnion ? "Union" : "Record", "<",
             record.name, "> {");
    out.Line("    static const codec::RecordInfo Info;\n");
    for (const Field& field : record.fields) EmitPlainField(out, record, field);
    out.Line("};\n");
}

/// Emits the accessor of a table's rows. Its numbers are packed as in the file, so that rows load
/// fast; getters therefore return them by value only.
class Accessor {
  public:
    Accessor(Text& out, const File& file, const Record& record)
        : m_Out(out), m_File(file), m_Record(record), m_Class(ClassOf(record)) {}

    void Emit() {
        m_Out.Comment("", m_Record.comment);
        m_Out.Line("class ", m_Class, " : public codec::Record<", m_Class, "> {");
        m_Out.Line("  public:");
        m_Out.Line("    static const codec::RecordInfo Info;\n");
        for (const Field& field : m_Record.fields) EmitGetters(field);
        m_Out.Line();
        for (const Field& field : m_Record.fields) EmitMember(field);
        m_Out.Line("};");
        m_Out.Line("namespace ", kTables, " {");
        m_Out.Line("using ", m_Record.name, " = ", m_Class, ";");
        m_Out.Line("}\n");
    }

  private:
    void EmitGetter(const Field& field, const std::string& type, const std::string& name,
                    const std::string& argument, const std::string& result) {
        if (!m_Names.insert(name).second)
            throw schema::Error(m_File.path, field.line,
                                m_Record.name + " has two getters " + name + "; say getter=NAME");
        m_Out.Line("    ", type, name, "(", argument, ") const { return ", result, "; }");
    }

    void EmitGetters(const Field& field) {
        const std::string member = MemberOf(m_Record, field);
        const std::string name = Option(field, "getter", "Get" + WithoutPrefix(field.name));
        if (field.kind == Kind::Text) {
            EmitGetter(field, "const std::string& ", name, "", member);
            return EmitLanguageGetter(field, name);
        }
        const std::string type = field.record
                                     ? "const " + ClassOf(*field.record) + "* "
                                     : std::string(kTypes[static_cast<int>(field.kind)]) + " ";
        if (field.isArray) {
            const std::string count = std::to_string(field.count);
            EmitGetter(
                field, type, name, "int index",
                "static_cast<uint32_t>(index) < " + count + " ? " +
                    (field.record ? "&" + member + "[index] : nullptr" : member + "[index] : 0"));
            EmitGetter(field, "int ", name + "_Length", "", count);
        } else if (field.record) {
            EmitGetter(field, type, name, "", "&" + member);
        } else {
            EmitGetter(field, type, name, "", member);
            EmitGetter(field, type, field.name, "", member);
        }
    }

    /// Emits GetName() after GetName_SCN() for a text in all three languages.
    void EmitLanguageGetter(const Field& field, const std::string& name) {
        static const std::string kSuffix = "_SCN";
        if (field.name.size() <= kSuffix.size() || !field.name.ends_with(kSuffix)) return;
        const std::string base = field.name.substr(0, field.name.size() - kSuffix.size());
        const int chinese = m_Record.IndexOf(base + "_FCN");
        const int english = m_Record.IndexOf(base + "_EN");
        if (chinese < 0 || english < 0 || Option(field, "chooser", "") == "none") return;
        EmitGetter(field, "const std::string& ", name.substr(0, name.size() - kSuffix.size()), "",
                   "codec::InLanguage(" + MemberOf(m_Record, field) + ", " +
                       MemberOf(m_Record, m_Record.fields[chinese]) + ", " +
                       MemberOf(m_Record, m_Record.fields[english]) + ")");
    }

    void EmitMember(const Field& field) {
        const std::string name = MemberOf(m_Record, field);
        const std::string array = field.isArray ? "[" + std::to_string(field.count) + "]" : "";
        const std::string trailing = TrailingComment(field.comment);
        if (field.kind == Kind::Text)
            m_Out.Line("    std::string ", name, ";", trailing);
        else if (field.record)
            m_Out.Line("    ", ClassOf(*field.record), " ", name, array, ";", trailing);
        else
            m_Out.Line("    ", field.elementSize > 1 ? "[[gnu::packed]] " : "",
                       kTypes[static_cast<int>(field.kind)], " ", name, array,
                       field.isArray ? " = {};" : " = 0;", trailing);
    }

    Text& m_Out;
    const File& m_File;
    const Record& m_Record;
    const std::string m_Class;
    std::set<std::string> m_Names;
};

void EmitFieldTable(Text& out, const Record& record) {
    const std::string type = QualifiedClassOf(record);
    out.Line("constexpr auto k", record.name, " = codec::Joined(std::array{");
    for (const Field& field : record.fields) {
        const std::string member = MemberOf(record, field);
        const char* kind = field.kind == Kind::Text && IsRow(record)
                               ? "String"
                               : kKinds[static_cast<int>(field.kind)];
        std::ostringstream more;
        if (field.count != 1) more << ", .count = " << field.count;
        if (field.isArray) more << ", .isArray = true";
        if (field.counter >= 0) more << ", .counter = " << field.counter;
        if (field.selector >= 0) more << ", .counter = " << field.selector;
        if (field.sendsAllElements) more << ", .sendsAllElements = true";
        if (field.record) {
            const std::string child = QualifiedClassOf(*field.record);
            more << ", .record = &" << child << "::Info, .stride = sizeof(" << child
                 << "), .rowSize = " << field.elementSize;
            if (field.record->isPlain)
                more << ", .isFlat = sizeof(" << child << ") == " << field.elementSize;
        }
        out.Line("    codec::Field{.name = \"", field.name, "\", .kind = codec::Kind::", kind,
                 ", .offset = offsetof(", type, ", ", member, ")", more.str(), "},");
    }
    out.Line("});");
    if (!record.keys.empty()) {
        std::string keys;
        for (const std::string& key : record.keys)
            keys += (keys.empty() ? "" : ", ") + std::to_string(record.IndexOf(key));
        out.Line("constexpr int16_t k", record.name, "Keys[] = {", keys, "};");
    }
    if (record.declaredSize)
        out.Line("static_assert(codec::RowSize(k", record.name, ") == ", record.declaredSize, ");");
}

void EmitMemberTable(Text& out, const Record& record) {
    const std::string type = QualifiedClassOf(record);
    out.Line("constexpr codec::UnionMember k", record.name, "[] = {");
    for (const Field& field : record.fields)
        out.Line("    {", field.selectedBy, ", \"", field.name, "\", &",
                 QualifiedClassOf(*field.record), "::Info, codec::GetMember<", type, ", &", type,
                 "::", field.name, ">},");
    out.Line("};");
}

void EmitProtoMessage(Text& out, const Record& record, std::set<const Record*>& done) {
    if (!done.insert(&record).second) return;
    for (const Field& field : record.fields)
        if (field.record) EmitProtoMessage(out, *field.record, done);
    constexpr const char* kProtoTypes[] = {"int32", "uint32", "int32", "uint32",
                                           "int32", "uint32", "int64", "uint64"};
    out.Line("message ", record.name, " {");
    int tag = 0;
    for (const Field& field : record.fields) {
        const std::string type = field.record ? field.record->name
                                 : field.kind == Kind::Text
                                     ? "string"
                                     : kProtoTypes[static_cast<int>(field.kind)];
        const bool repeated = field.isArray && field.kind != Kind::Text;
        out.Line("    ", repeated ? "repeated " : "", type, " ", field.name, " = ", ++tag, ";");
    }
    out.Line("}");
}

}  // namespace

std::string EmitHeader(const File& file) {
    Text out;
    Begin(out, file);
    out.Line("#pragma once\n");
    out.Line("#include <cstdint>\n");
    const bool hasRecords = !file.records.empty();
    const bool hasRows = hasRecords && IsRow(*file.records[0]);
    if (hasRecords)
        out.Line("#include \"codec/", hasRows ? "Language.h\"\n#include \"codec/" : "",
                 "Record.h\"");
    if (!file.enums.empty()) out.Line("#include \"engine_core/EnumNames.h\"");
    for (const File* used : file.uses)
        if (UsesRecordsOf(file, *used)) out.Line("#include \"", used->name, ".h\"");
    out.Line();
    if (!file.nameSpace.empty()) out.Line("namespace ", file.nameSpace, " {\n");
    EmitEnums(out, file);
    if (!hasRows)
        for (const auto& record : file.records) EmitPlainRecord(out, *record);
    if (!file.nameSpace.empty()) out.Line("}  // namespace ", file.nameSpace, "\n");
    if (hasRows)
        for (const auto& record : file.records) Accessor(out, file, *record).Emit();
    return out.ToString();
}

std::string EmitSource(const File& file) {
    Text out;
    Begin(out, file);
    out.Line("#include \"", file.name, ".h\"\n");
    if (!file.records.empty()) out.Line("#include \"codec/RecordInfo.h\"\n");
    if (!file.nameSpace.empty()) out.Line("namespace ", file.nameSpace, " {\n");
    for (const schema::Enum& names : file.enums) {
        out.Line("const engine::EnumNames& NamesOf(", names.name, ") {");
        out.Line("    static const engine::EnumNames names{{");
        for (const schema::Constant& value : names.values)
            out.Line("        {\"", value.name, "\", ", value.value, "},");
        out.Line("    }};\n    return names;\n}\n");
    }
    if (!file.nameSpace.empty()) out.Line("}  // namespace ", file.nameSpace, "\n");
    if (file.records.empty()) return out.ToString();

    out.Line("namespace {\n");
    for (const auto& record : file.records)
        record->isUnion ? EmitMemberTable(out, *record) : EmitFieldTable(out, *record);
    out.Line("\n}  // namespace\n");
    for (const auto& record : file.records) {
        const std::string type = QualifiedClassOf(*record);
        out.Line("constinit const codec::RecordInfo ", type, "::Info{");
        out.Line("    .name = \"", record->name, "\",");
        out.Line("    .", record->isUnion ? "members" : "fields", " = k", record->name, ",");
        if (record->nameSpace == kBattle) out.Line("    .sharesCursors = true,");
        out.Line("    .size = sizeof(", type, "),");
        out.Line("    .rowSize = ", record->size, ",");
        if (!record->table.empty())
            out.Line("    .table = \"", record->table, "\",\n    .keys = k", record->name, "Keys,");
        out.Line("};");
    }
    return out.ToString();
}

std::string EmitList(const std::vector<const File*>& files) {
    Text out;
    out.Line("#pragma once\n");
    for (const File* file : files) out.Line("#include \"", file->name, ".h\"");
    out.Line("\ntemplate <class Visit>\nvoid ForEachRecord(const Visit& visit) {");
    for (const File* file : files)
        for (const auto& record : file->records)
            if (!record->isUnion)
                out.Line("    visit.template operator()<", QualifiedClassOf(*record), ">();");
    out.Line("}");
    return out.ToString();
}

std::string EmitForwardDeclarations(const std::vector<const File*>& files) {
    Text out;
    out.Line("#pragma once\n\n#include <cstdint>\n");
    for (const File* file : files) {
        const bool hasRows = !file->records.empty() && IsRow(*file->records[0]);
        if (file->enums.empty() && file->records.empty()) continue;
        out.Line("// ", file->name, ".h");
        if (!file->nameSpace.empty()) out.Line("namespace ", file->nameSpace, " {");
        for (const schema::Enum& names : file->enums)
            out.Line("enum class ", names.name, " : int32_t;");
        if (!hasRows)
            for (const auto& record : file->records) out.Line("struct ", record->name, ";");
        if (!file->nameSpace.empty()) out.Line("}");
        if (hasRows)
            for (const auto& record : file->records) out.Line("class ", ClassOf(*record), ";");
        out.Line();
    }
    return out.ToString();
}

std::string EmitTableLists(const std::vector<const File*>& files,
                           const std::vector<std::string>& others) {
    const struct {
        const char *macro, *loader, *meaning;
    } lists[] = {
        {"BATTLE_TABLES", "battle", "Loaded for the whole client, and again for each battle"},
        {"CLIENT_TABLES", "client", "Loaded once, when the client starts"},
        {"UNLOADED_TABLES", "", "Described, but never loaded"}};
    std::vector<const Record*> tables;
    for (const File* file : files)
        for (const auto& record : file->records)
            if (!record->table.empty()) tables.push_back(record.get());
    std::ranges::sort(tables, [](const Record* a, const Record* b) {
        return std::tie(a->loadOrder, a->name) < std::tie(b->loadOrder, b->name);
    });

    Text out;
    out.Line("#pragma once\n\n#include <string_view>\n");
    out.Line("// In the order in which they are loaded. TABLE(Record) is called for each.");
    for (const auto& list : lists) {
        out.Line("\n/// ", list.meaning, ".");
        std::string rows;
        for (const Record* table : tables)
            if (table->loader == list.loader) rows += " \\\n    TABLE(" + table->name + ")";
        out.Line("#define ", list.macro, "(TABLE)", rows);
    }
    std::set<std::string> names(others.begin(), others.end());
    for (const Record* table : tables) names.insert(table->table);
    out.Line("\n/// \"Assets/Res/data/bin/<name>.bytes\" is the file of each table.");
    out.Line("inline constexpr std::string_view kTableFiles[] = {");
    for (const std::string& name : names) out.Line("    \"", name, "\",");
    out.Line("};");
    return out.ToString();
}

std::string EmitTableIncludes(const std::vector<const File*>& files) {
    Text out;
    out.Line("#pragma once\n");
    for (const File* file : files)
        if (std::ranges::any_of(file->records,
                                [](const auto& record) { return !record->table.empty(); }))
            out.Line("#include \"", file->name, ".h\"");
    return out.ToString();
}

std::string EmitProto(const Record& record) {
    Text out;
    std::set<const Record*> done;
    out.Line("syntax = \"proto3\";\npackage reference;\n");
    EmitProtoMessage(out, record, done);
    return out.ToString();
}
