#include "recordgen/messages/Emit.h"

#include <algorithm>
#include <set>

#include "recordgen/Text.h"

namespace messages {
namespace {

constexpr const char* kTypes[] = {"int32_t", "int64_t",     "bool",
                                  "float",   "std::string", "std::string"};
constexpr const char* kDefaults[] = {" = 0", " = 0", " = false", " = 0", "", ""};
constexpr const char* kKinds[] = {"Int32", "Int64", "Bool", "Float", "Text", "Text", "Record"};

/// The enumerations of ids are named after the sender of the messages.
struct Sender {
    const char* name;
    const char* prefix;
};
constexpr Sender kSenders[] = {{"client", "c2s_"}, {"server", "s2c_"}};

/// "proto::server" of "proto.server"
std::string Scoped(const std::string& name) {
    std::string scoped;
    for (const char c : name) scoped += c == '.' ? "::" : std::string(1, c);
    return scoped;
}

std::string ClassOf(const Message& message) {
    return Scoped(message.FullName());
}

/// Lists a message after those that it contains.
void Add(const Message& message, std::vector<const Message*>& list,
         std::set<const Message*>& done) {
    if (!done.insert(&message).second) return;
    for (const Field& field : message.fields)
        if (field.message) Add(*field.message, list, done);
    list.push_back(&message);
}

Text Begin(const std::string& source) {
    Text out;
    out.Line("// Made from ", source, ".");
    return out;
}

std::string TypeOf(const Field& field) {
    const std::string element =
        field.message ? ClassOf(*field.message) : kTypes[static_cast<int>(field.kind)];
    if (field.rule == Rule::Repeated) return "std::vector<" + element + ">";
    return field.message ? "Nested<" + element + ">" : element;
}

/// Large messages have their constructors, destructor and assignments in one source, so that files
/// that include them compile faster.
bool IsLarge(const Message& message) {
    return message.fields.size() > 10;
}

/// `scope` is "" within the struct, and "proto::Name::" outside.
std::vector<std::string> SpecialMembers(const std::string& name, const std::string& scope) {
    const std::string type = scope.empty() ? name : scope.substr(0, scope.size() - 2);
    return {scope + name + "()",
            scope + "~" + name + "()",
            scope + name + "(const " + name + "&)",
            scope + name + "(" + name + "&&) noexcept",
            type + "& " + scope + "operator=(const " + name + "&)",
            type + "& " + scope + "operator=(" + name + "&&) noexcept"};
}

void EmitStruct(Text& out, const Message& message) {
    out.Comment("", message.comment);
    out.Line("struct ", message.name, " : Message {");
    out.Line("    static const MessageInfo Info;");
    for (const Field& field : message.fields) {
        const bool hasDefault = !field.message && field.rule != Rule::Repeated;
        out.Line("    ", TypeOf(field), " ", field.name,
                 hasDefault ? kDefaults[static_cast<int>(field.kind)] : "", ";",
                 TrailingComment(field.comment));
    }
    if (IsLarge(message)) {
        out.Line();
        for (const std::string& member : SpecialMembers(message.name, ""))
            out.Line("    ", member, ";");
    }
    out.Line("};\n");
}

void EmitFieldTable(Text& out, const Message& message) {
    const std::string type = ClassOf(message);
    for (const Field& field : message.fields) {
        out.Line("    {", field.tag, ", MessageField::", kKinds[static_cast<int>(field.kind)],
                 field.rule == Rule::Repeated ? "List" : "", ", ",
                 field.rule == Rule::Required ? "true" : "false", ", offsetof(", type, ", ",
                 field.name, ")", field.message ? ", &" + ClassOf(*field.message) + "::Info" : "",
                 "},");
    }
}

std::string Header(const Library& library, const File& file) {
    std::vector<const Message*> all;
    std::set<const Message*> done;
    for (const auto& message : file.messages) Add(*message, all, done);
    std::set<std::string> others;
    for (const Message* message : all)
        if (message->file != &file) others.insert(message->file->name);

    Text out = Begin(library.Folder() + "/" + file.name + ".messages");
    out.Line("#pragma once\n");
    out.Line("#include <cstdint>\n#include <string>\n#include <vector>\n");
    out.Line("#include \"", library.Folder(), "/Message.h\"");
    for (const std::string& other : others)
        out.Line("#include \"", library.Folder(), "/", other, ".h\"");
    std::string nameSpace;
    for (const Message* message : all) {
        if (message->file != &file) continue;
        if (message->nameSpace != nameSpace) {
            if (!nameSpace.empty()) out.Line("}  // namespace ", Scoped(nameSpace));
            nameSpace = message->nameSpace;
            out.Line("\nnamespace ", Scoped(nameSpace), " {\n");
        }
        EmitStruct(out, *message);
    }
    if (!nameSpace.empty()) out.Line("}  // namespace ", Scoped(nameSpace));
    return out.ToString();
}

/// Includes the namespace, as two may have messages of the same name.
std::string TableName(const Message& message) {
    std::string name = "k." + message.FullName();
    std::ranges::replace(name, '.', '_');
    return name;
}

std::string Source(const Library& library, const File& file) {
    Text out = Begin(library.Folder() + "/" + file.name + ".messages");
    out.Line("#include \"", library.Folder(), "/", file.name, ".h\"\n");
    out.Line("#include \"", library.Folder(), "/MessageInfo.h\"\n");
    out.Line(
        "// The standard does not guarantee offsetof for structs with a base class. GCC and Clang "
        "do.");
    out.Line("#pragma GCC diagnostic ignored \"-Winvalid-offsetof\"\n");
    out.Line("namespace proto {\nnamespace {\n");
    for (const auto& message : file.messages) {
        if (message->fields.empty()) continue;
        out.Line("constexpr MessageField ", TableName(*message), "[] = {");
        EmitFieldTable(out, *message);
        out.Line("};");
    }
    out.Line("\n}  // namespace\n");
    for (const auto& message : file.messages) {
        const std::string type = ClassOf(*message);
        const std::string fields = message->fields.empty() ? "{}" : TableName(*message);
        out.Line("constinit const MessageInfo ", type,
                 "::Info = ", message->isListed ? "Listed" : "Single", "Message<", type, ">(\"",
                 library.NameOf(*message), "\", ", message->id, ", ", fields, ");");
    }
    out.Line("\n}  // namespace proto\n");
    for (const auto& message : file.messages)
        if (IsLarge(*message))
            for (const std::string& member :
                 SpecialMembers(message->name, ClassOf(*message) + "::"))
                out.Line(member, " = default;");
    return out.ToString();
}

std::string ForwardDeclarations(const Library& library, const File& file) {
    Text out = Begin(library.Folder() + "/" + file.name + ".messages");
    out.Line("#pragma once\n\n#include \"", library.Folder(), "/Message.h\"");
    for (const std::string nameSpace : {"proto", "proto.client", "proto.server"}) {
        out.Line("\nnamespace ", Scoped(nameSpace), " {");
        for (const auto& message : file.messages)
            if (message->nameSpace == nameSpace) out.Line("struct ", message->name, ";");
        out.Line("}  // namespace ", Scoped(nameSpace));
    }
    return out.ToString();
}

std::string IdsHeader(const Library& library) {
    Text out = Begin("all messages of " + library.Folder());
    out.Line("#pragma once\n\n#include <cstdint>\n\n#include \"engine_core/EnumNames.h\"\n");
    out.Line("namespace proto::client {\n");
    for (const Sender& sender : kSenders) {
        out.Line("/// Ids of the messages that the ", sender.name, " sends.");
        out.Line("enum class ", sender.name, " : int32_t {");
        for (const auto& [id, name] : library.Ids())
            if (name.starts_with(sender.prefix)) out.Line("    ", name, " = ", id, ",");
        out.Line("};");
        out.Line("const engine::EnumNames& NamesOf(", sender.name, ");\n");
    }
    out.Line("}  // namespace proto::client");
    return out.ToString();
}

std::string IdsSource(const Library& library) {
    Text out = Begin("all messages of " + library.Folder());
    out.Line("#include \"", library.Folder(), "/Ids.h\"\n");
    out.Line("#include \"", library.Folder(), "/MessageInfo.h\"");
    for (const auto& file : library.Files())
        out.Line("#include \"", library.Folder(), "/", file->name, ".h\"");

    std::multimap<int32_t, const Message*> byId;
    for (const auto& file : library.Files())
        for (const auto& message : file->messages) byId.emplace(message->id, message.get());
    out.Line("\nstd::span<const proto::MessageInfo* const> proto::AllMessages() {");
    out.Line("    static constexpr const MessageInfo* all[] = {");
    for (const auto& [id, message] : byId) out.Line("        &", ClassOf(*message), "::Info,");
    out.Line("    };\n    return all;\n}\n");

    out.Line("namespace proto::client {\n");
    for (const Sender& sender : kSenders) {
        out.Line("const engine::EnumNames& NamesOf(", sender.name, ") {");
        out.Line("    static const engine::EnumNames names{{");
        for (const auto& [id, name] : library.Ids())
            if (name.starts_with(sender.prefix)) out.Line("        {\"", name, "\", ", id, "},");
        out.Line("    }};\n    return names;\n}\n");
    }
    out.Line("}  // namespace proto::client");
    return out.ToString();
}

}  // namespace

std::map<std::string, std::string> EmitCode(const Library& library) {
    std::map<std::string, std::string> texts = {
        {"Ids.h", IdsHeader(library)},
        {"Ids.cpp", IdsSource(library)},
    };
    for (const auto& file : library.Files()) {
        texts[file->name + ".h"] = Header(library, *file);
        texts[file->name + "Fwd.h"] = ForwardDeclarations(library, *file);
        texts[file->name + ".cpp"] = Source(library, *file);
    }
    return texts;
}

std::string EmitProto(const Library& library, const std::vector<std::string>& names) {
    std::vector<const Message*> all;
    std::set<const Message*> done;
    for (const std::string& name : names) {
        const Message* message = library.Find(name);
        if (!message) throw std::runtime_error("there is no message " + name);
        Add(*message, all, done);
    }
    if (names.empty())
        for (const auto& file : library.Files())
            for (const auto& message : file->messages) Add(*message, all, done);

    // A .proto file has one package, so names that are not unique include their namespace.
    const auto nameOf = [&](const Message& message) {
        std::string name = library.NameOf(message);
        for (char& c : name)
            if (c == '.') c = '_';
        return name;
    };
    constexpr const char* kLabels[] = {"optional", "required", "repeated"};
    Text out;
    // The benchmark needs no descriptors, which take the longest to compile.
    out.Line("syntax = \"proto2\";\npackage reference;\noption optimize_for = LITE_RUNTIME;\n");
    for (const Message* message : all) {
        out.Line("message ", nameOf(*message), " {");
        for (const Field& field : message->fields)
            out.Line("    ", kLabels[static_cast<int>(field.rule)], " ",
                     field.message ? nameOf(*field.message) : field.type, " ", field.name, " = ",
                     field.tag, ";");
        out.Line("}");
    }
    return out.ToString();
}

}  // namespace messages
