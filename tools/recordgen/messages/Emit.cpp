#include "recordgen/messages/Emit.h"

#include <set>

#include "recordgen/Text.h"

namespace messages {
namespace {

constexpr const char* kTypes[] = {"int32_t", "int64_t",     "bool",
                                  "float",   "std::string", "std::string"};
constexpr const char* kZeros[] = {" = 0", " = 0", " = false", " = 0", "", ""};
constexpr const char* kKinds[] = {"Int32", "Int64", "Bool", "Float", "Text", "Text", "Message"};
constexpr const char* kRules[] = {"Optional", "Required", "Repeated"};

/// The first id of the server's messages. The client's lie below.
constexpr int32_t kFirstServerId = 1000;

/// "proto::server" of "proto.server"
std::string Scoped(const std::string& name) {
    std::string scoped;
    for (const char c : name) scoped += c == '.' ? "::" : std::string(1, c);
    return scoped;
}

std::string ClassOf(const Message& message) {
    return Scoped(message.FullName());
}

/// What lies within a message stands before it.
void Add(const Message& message, std::vector<const Message*>& list,
         std::set<const Message*>& done) {
    if (!done.insert(&message).second) return;
    for (const Field& field : message.fields)
        if (field.message) Add(*field.message, list, done);
    list.push_back(&message);
}

/// Puts messages into their namespaces, opening each only where it changes.
class Namespaces {
  public:
    explicit Namespaces(Text& out) : m_Out(out) {}
    ~Namespaces() { Enter(""); }
    void Enter(const std::string& name) {
        if (name == m_Current) return;
        if (!m_Current.empty()) m_Out.Line("}  // namespace ", Scoped(m_Current), "\n");
        if (!name.empty()) m_Out.Line("namespace ", Scoped(name), " {\n");
        m_Current = name;
    }

  private:
    Text& m_Out;
    std::string m_Current;
};

Text Begin(const std::string& source) {
    Text out;
    out.Line("// Made from ", source, ".");
    return out;
}

std::string TypeOf(const Field& field) {
    const std::string one =
        field.message ? ClassOf(*field.message) : kTypes[static_cast<int>(field.kind)];
    if (field.rule == Rule::Repeated) return "std::vector<" + one + ">";
    return field.message ? "Nested<" + one + ">" : one;
}

void Struct(Text& out, const Message& message) {
    out.Comment("", message.comment);
    out.Line("struct ", message.name, " : Message {");
    out.Line("    static const MessageInfo Info;");
    for (const Field& field : message.fields) {
        const bool hasZero = !field.message && field.rule != Rule::Repeated;
        out.Line("    ", TypeOf(field), " ", field.name,
                 hasZero ? kZeros[static_cast<int>(field.kind)] : "", ";", Behind(field.comment));
    }
    out.Line("};\n");
}

void FieldTable(Text& out, const Message& message) {
    const std::string type = ClassOf(message);
    for (const Field& field : message.fields) {
        out.Line("    {", field.tag, ", MessageField::", kKinds[static_cast<int>(field.kind)],
                 ", MessageField::", kRules[static_cast<int>(field.rule)], ", offsetof(", type,
                 ", ", field.name, ")",
                 field.message ? ", &" + ClassOf(*field.message) + "::Info" : "", "},");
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
    out.Line();
    Namespaces namespaces(out);
    for (const Message* message : all) {
        if (message->file != &file) continue;
        namespaces.Enter(message->nameSpace);
        Struct(out, *message);
    }
    namespaces.Enter("");
    return out.Take();
}

std::string Source(const Library& library, const File& file) {
    Text out = Begin(library.Folder() + "/" + file.name + ".messages");
    out.Line("#include \"", library.Folder(), "/", file.name, ".h\"\n");
    out.Line("#include \"", library.Folder(), "/MessageInfo.h\"\n");
    out.Line(
        "// Messages have a base class, so the standard leaves offsetof to the compiler; ours have "
        "it.");
    out.Line("#pragma GCC diagnostic ignored \"-Winvalid-offsetof\"\n");
    out.Line("namespace proto {\nnamespace {\n");
    for (const auto& message : file.messages) {
        if (message->fields.empty()) continue;
        out.Line("constexpr MessageField k", message->name, "[] = {");
        FieldTable(out, *message);
        out.Line("};");
    }
    out.Line("\n}  // namespace\n");
    for (const auto& message : file.messages) {
        const std::string type = ClassOf(*message);
        const std::string fields = message->fields.empty() ? "{}" : "k" + message->name;
        out.Line("constinit const MessageInfo ", type,
                 "::Info = ", message->isListed ? "Listed" : "Single", "Message<", type, ">(\"",
                 library.NameOf(*message), "\", ", message->id, ", ", fields, ");");
    }
    out.Line("\n}  // namespace proto");
    return out.Take();
}

std::string Declarations(const Library& library) {
    Text out = Begin("all messages of " + library.Folder());
    out.Line("#pragma once\n");
    for (const std::string nameSpace : {"proto", "proto.client", "proto.server"}) {
        out.Line("namespace ", Scoped(nameSpace), " {");
        for (const auto& file : library.Files())
            for (const auto& message : file->messages)
                if (message->nameSpace == nameSpace) out.Line("struct ", message->name, ";");
        out.Line("}  // namespace ", Scoped(nameSpace), "\n");
    }
    return out.Take();
}

std::string IdsHeader(const Library& library) {
    Text out = Begin("all messages of " + library.Folder());
    out.Line("#pragma once\n\n#include <cstdint>\n\n#include \"engine/core/EnumNames.h\"\n");
    out.Line("namespace proto::client {\n");
    const auto enumeration = [&](const char* name, const char* comment, bool isServer) {
        out.Line("/// ", comment);
        out.Line("enum class ", name, " : int32_t {");
        for (const auto& [id, idName] : library.Ids())
            if ((id >= kFirstServerId) == isServer) out.Line("    ", idName, " = ", id, ",");
        out.Line("};");
        out.Line("const engine::EnumNames& NamesOf(", name, ");\n");
    };
    enumeration("client", "Ids of what the client sends.", false);
    enumeration("server", "Ids of what the logic server sends.", true);
    out.Line("}  // namespace proto::client");
    return out.Take();
}

std::string IdsSource(const Library& library) {
    Text out = Begin("all messages of " + library.Folder());
    out.Line("#include \"", library.Folder(), "/Ids.h\"\n");
    out.Line("#include \"", library.Folder(), "/MessageInfo.h\"");
    for (const auto& file : library.Files())
        out.Line("#include \"", library.Folder(), "/", file->name, ".h\"");
    out.Line("\nnamespace proto {\n");
    out.Line("constinit const MessageInfo* const kMessages[] = {");
    std::map<int32_t, std::string> byId;
    for (const auto& file : library.Files())
        for (const auto& message : file->messages) {
            const std::string line = "    &" + ClassOf(*message) + "::Info,";
            if (message->id)
                byId[message->id] = line;
            else
                out.Line(line);
        }
    for (const auto& [id, line] : byId) out.Line(line);
    out.Line("};\n");
    out.Line("std::span<const MessageInfo* const> AllMessages() {\n    return kMessages;\n}\n");
    for (const bool isServer : {false, true}) {
        out.Line("const engine::EnumNames& client::NamesOf(", isServer ? "server" : "client",
                 ") {");
        out.Line("    static const engine::EnumNames names{{");
        for (const auto& [id, name] : library.Ids())
            if ((id >= kFirstServerId) == isServer) out.Line("        {\"", name, "\", ", id, "},");
        out.Line("    }};\n    return names;\n}\n");
    }
    out.Line("}  // namespace proto");
    return out.Take();
}

}  // namespace

std::map<std::string, std::string> EmitCode(const Library& library) {
    std::map<std::string, std::string> texts = {
        {"Declarations.h", Declarations(library)},
        {"Ids.h", IdsHeader(library)},
        {"Ids.cpp", IdsSource(library)},
    };
    for (const auto& file : library.Files()) {
        texts[file->name + ".h"] = Header(library, *file);
        texts[file->name + ".cpp"] = Source(library, *file);
    }
    return texts;
}

std::string EmitProto(const Library& library, const std::vector<std::string>& names) {
    std::vector<const Message*> all;
    std::set<const Message*> done;
    for (const std::string& name : names)
        if (const Message* message = library.Find(name)) Add(*message, all, done);
    if (names.empty())
        for (const auto& file : library.Files())
            for (const auto& message : file->messages) Add(*message, all, done);

    // One file has one package, so the namespace goes into the few names that need it.
    const auto nameOf = [&](const Message& message) {
        std::string name = library.NameOf(message);
        for (char& c : name)
            if (c == '.') c = '_';
        return name;
    };
    constexpr const char* kLabels[] = {"optional", "required", "repeated"};
    Text out;
    out.Line("syntax = \"proto2\";\npackage witness;\n");
    for (const Message* message : all) {
        out.Line("message ", nameOf(*message), " {");
        for (const Field& field : message->fields)
            out.Line("    ", kLabels[static_cast<int>(field.rule)], " ",
                     field.message ? "." + ("witness." + nameOf(*field.message)) : field.type, " ",
                     field.name, " = ", field.tag, ";");
        out.Line("}");
    }
    return out.Take();
}

}  // namespace messages
