#include "recordgen/messages/Schema.h"

#include <algorithm>
#include <filesystem>

#include "recordgen/Lines.h"

using schema::Error;
using schema::Line;

namespace messages {
namespace {

constexpr const char* kKinds[] = {"int32", "int64", "bool", "float", "string", "bytes"};

/// Messages may not nest deeper, so that damaged bytes cannot overflow the decoder's stack.
constexpr int kMaxDepth = 16;

bool IsCapital(char c) {
    return c >= 'A' && c <= 'Z';
}

/// "c2s_pvc_1v1_award_req" of "C2sPvc1v1AwardReq": a word begins at each capital letter and at
/// each digit after a letter, except in "C2s" at the front and within "1v1".
std::string IdName(const std::string& name) {
    std::string id;
    for (size_t i = 0; i < name.size(); ++i) {
        const bool isDigit = name[i] >= '0' && name[i] <= '9';
        const bool wasLetter = i > 1 && (name[i - 1] >= 'a' && name[i - 1] <= 'z');
        const bool inNumber = i > 1 && name[i - 2] >= '0' && name[i - 2] <= '9';
        if (i > 0 && (IsCapital(name[i]) || (isDigit && wasLetter && !inNumber))) id += '_';
        id += IsCapital(name[i]) ? static_cast<char>(name[i] - 'A' + 'a') : name[i];
    }
    return id;
}

}  // namespace

class Parser {
  public:
    Parser(File& file, Library& library) : m_File(file), m_Library(library) {}

    void Run() {
        schema::ForEachLine(m_File.path, [this](const Line& line, const std::string& commentAbove) {
            if (line.isMember)
                Member(line);
            else
                Entry(line, commentAbove);
        });
    }

  private:
    [[noreturn]] void Fail(const Line& line, const std::string& message) const {
        throw Error(m_File.path, line.number, message);
    }

    void Entry(const Line& line, const std::string& commentAbove) {
        const std::string& word = line.words[0];
        const std::string& name = line.Word(1);
        m_Message = nullptr;
        if (word == "id") {
            AddID(line, name, line.Word(2));
            return;
        }
        if (word != "message" && word != "record")
            Fail(line, "'" + word + "' is unknown: expected message, record or id");

        auto message = std::make_unique<Message>();
        const size_t dot = name.rfind('.');
        message->name = name.substr(dot + 1);
        message->nameSpace = "proto.server";
        if (dot != std::string::npos) message->nameSpace = name.substr(0, dot);
        if (word == "message" && name.starts_with("C2s")) message->nameSpace = "proto.client";
        if (!schema::IsName(message->name)) Fail(line, "'" + name + "' is not a valid name");
        message->file = &m_File;
        message->comment = commentAbove + (line.comment.empty() ? "" : line.comment + "\n");
        message->line = line.number;
        if (word == "message" && line.words.size() > 2) {
            const std::string& option = line.Word(3);
            message->id = AddID(line, option.starts_with("id=") ? option.substr(3) : IdName(name),
                                line.words[2]);
        }
        m_Message = message.get();
        if (!m_Library.m_ByFullName.emplace(message->FullName(), m_Message).second)
            Fail(line, message->FullName() + " is defined twice");
        m_Library.m_ByName.emplace(message->name, m_Message);
        m_File.messages.push_back(std::move(message));
    }

    int32_t AddID(const Line& line, const std::string& name, const std::string& number) {
        const auto id = schema::ParseNumber(number);
        if (!id || *id <= 0) Fail(line, "'" + number + "' is not a valid id");
        if (!m_Library.m_Ids.emplace(*id, name).second)
            Fail(line, "id " + number + " is taken by " + m_Library.m_Ids[*id]);
        return *id;
    }

    void Member(const Line& line) {
        if (!m_Message) Fail(line, "an indented line must follow a message or record");
        const bool isRequired = line.Word(3) == "required";
        if (line.words.size() != 3u + isRequired) Fail(line, "expected tag, type and name");
        Field field;
        field.tag = schema::ParseNumber(line.words[0]).value_or(0);
        field.type = line.words[1];
        field.name = line.words[2];
        field.comment = line.comment;
        field.line = line.number;
        if (field.name.ends_with("[]")) {
            field.name.resize(field.name.size() - 2);
            field.rule = Rule::Repeated;
        }
        if (isRequired) field.rule = Rule::Required;
        if (!schema::IsName(field.name)) Fail(line, "'" + field.name + "' is not a valid name");
        const int32_t last = m_Message->fields.empty() ? 0 : m_Message->fields.back().tag;
        if (field.tag <= last) Fail(line, "tags must be numbers in ascending order");
        for (const Field& other : m_Message->fields)
            if (other.name == field.name) Fail(line, "'" + field.name + "' is defined twice");
        m_Message->fields.push_back(std::move(field));
    }

    File& m_File;
    Library& m_Library;
    Message* m_Message = nullptr;
};

Library::Library(const std::string& sources, const std::string& folder) : m_Folder(folder) {
    std::vector<std::filesystem::path> paths;
    for (const auto& entry : std::filesystem::directory_iterator(sources + "/" + folder))
        if (entry.path().extension() == ".messages") paths.push_back(entry.path());
    std::ranges::sort(paths);
    for (const auto& path : paths) {
        auto file = std::make_unique<File>();
        file->name = path.stem().string();
        file->path = path.string();
        Parser(*file, *this).Run();
        m_Files.push_back(std::move(file));
    }
    for (const auto& file : m_Files)
        for (const auto& message : file->messages) Resolve(*file, *message);
    for (const auto& file : m_Files)
        for (const auto& message : file->messages) CheckNesting(*message, 0);
}

void Library::Resolve(const File& file, Message& message) {
    for (Field& field : message.fields) {
        const auto kind = std::ranges::find(kKinds, field.type);
        field.kind = static_cast<Kind>(kind - std::begin(kKinds));
        if (field.kind != Kind::Message) continue;
        field.message = Find(field.type);
        if (!field.message)
            throw Error(file.path, field.line, "unknown or ambiguous message '" + field.type + "'");
        if (field.rule == Rule::Repeated) m_ByFullName[field.message->FullName()]->isListed = true;
    }
}

void Library::CheckNesting(const Message& message, int depth) const {
    if (depth > kMaxDepth)
        throw Error(message.file->path, message.line,
                    message.name + " contains itself, or nests too deeply");
    for (const Field& field : message.fields)
        if (field.message) CheckNesting(*field.message, depth + 1);
}

const Message* Library::Find(const std::string& name) const {
    if (const auto found = m_ByFullName.find(name); found != m_ByFullName.end())
        return found->second;
    const auto [first, last] = m_ByName.equal_range(name);
    return first != last && std::next(first) == last ? first->second : nullptr;
}

std::string Library::NameOf(const Message& message) const {
    return Find(message.name) ? message.name : message.FullName();
}

}  // namespace messages
