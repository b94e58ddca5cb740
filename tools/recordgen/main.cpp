#include <iostream>

#include "recordgen/Emit.h"
#include "recordgen/Text.h"
#include "recordgen/messages/Emit.h"

namespace {

constexpr const char* kUsage =
    R"(recordgen SOURCES FILE OUTPUT
    generates OUTPUT/FILE.h and .cpp from SOURCES/FILE.records, and OUTPUT/FILE.d with their
    dependencies.
recordgen --list SOURCES HEADER FILE...
    generates a header that visits all records of these files.
recordgen --forward SOURCES HEADER FILE...
    generates a header that declares the enumerations and records of these files.
recordgen --tables SOURCES FOLDER OTHERS FILE...
    generates FOLDER/TableLists.h, which lists the tables of these files by loader, and
    FOLDER/AllTables.h, which includes their headers. The file OTHERS lists more tables.
recordgen --record-proto SOURCES FILE RECORD OUTPUT
    writes one record of SOURCES/FILE.records, with all that it contains, as a .proto file.
recordgen --messages SOURCES FOLDER OUTPUT
    generates C++ in OUTPUT/FOLDER from all SOURCES/FOLDER/*.messages.
recordgen --proto SOURCES FOLDER FILE [MESSAGE...]
    writes them, or only the named ones with all that they contain, as a .proto file.)";

using Words = std::vector<std::string>;

/// Spaces separate the paths in a file of dependencies.
std::string EscapeSpaces(std::string path) {
    for (size_t at = 0; (at = path.find(' ', at)) != path.npos; at += 2) path.insert(at, 1, '\\');
    return path;
}

void GenerateRecords(const Words& words) {
    schema::Library library(words[0]);
    const schema::File& file = library.Read(words[1]);
    const std::string output = words[2] + "/" + file.name;
    std::string inputs;
    for (const std::string& path : library.Paths()) inputs += " " + EscapeSpaces(path);
    WriteChanged(output + ".h", EmitHeader(file));
    WriteChanged(output + ".cpp", EmitSource(file));
    WriteChanged(output + ".d",
                 EscapeSpaces(output) + ".h " + EscapeSpaces(output) + ".cpp:" + inputs + "\n");
}

void GenerateHeader(const Words& words,
                    std::string (*emit)(const std::vector<const schema::File*>&)) {
    schema::Library library(words[1]);
    std::vector<const schema::File*> files;
    for (size_t i = 3; i < words.size(); ++i) files.push_back(&library.Read(words[i]));
    WriteChanged(words[2], emit(files));
}

void GenerateTables(const Words& words) {
    schema::Library library(words[1]);
    std::vector<const schema::File*> files;
    for (size_t i = 4; i < words.size(); ++i) files.push_back(&library.Read(words[i]));
    std::vector<std::string> others;
    schema::ForEachLine(words[3], [&](const schema::Line& line, const std::string&) {
        others.push_back(line.words[0]);
    });
    WriteChanged(words[2] + "/TableLists.h", EmitTableLists(files, others));
    WriteChanged(words[2] + "/AllTables.h", EmitTableIncludes(files));
}

void GenerateRecordProto(const Words& words) {
    schema::Library library(words[1]);
    for (const auto& record : library.Read(words[2]).records)
        if (record->name == words[3]) return WriteChanged(words[4], EmitProto(*record));
    throw std::runtime_error("there is no record " + words[3] + " in " + words[2]);
}

void GenerateMessages(const Words& words) {
    const messages::Library library(words[1], words[2]);
    for (const auto& [name, text] : messages::EmitCode(library))
        WriteChanged(words[3] + "/" + words[2] + "/" + name, text);
}

void GenerateProto(const Words& words) {
    const messages::Library library(words[1], words[2]);
    WriteChanged(words[3], messages::EmitProto(library, {words.begin() + 4, words.end()}));
}

}  // namespace

int main(int count, char** arguments) {
    const Words words(arguments + 1, arguments + count);
    try {
        if (words.size() >= 4 && words[0] == "--list")
            GenerateHeader(words, EmitList);
        else if (words.size() >= 4 && words[0] == "--forward")
            GenerateHeader(words, EmitForwardDeclarations);
        else if (words.size() >= 5 && words[0] == "--tables")
            GenerateTables(words);
        else if (words.size() == 5 && words[0] == "--record-proto")
            GenerateRecordProto(words);
        else if (words.size() == 4 && words[0] == "--messages")
            GenerateMessages(words);
        else if (words.size() >= 4 && words[0] == "--proto")
            GenerateProto(words);
        else if (words.size() == 3)
            GenerateRecords(words);
        else
            throw std::runtime_error(kUsage);
    } catch (const std::exception& error) {
        std::cerr << error.what() << "\n";
        return 1;
    }
}
