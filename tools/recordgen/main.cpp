// recordgen SOURCES FILE OUTPUT: makes OUTPUT/FILE.h and .cpp of SOURCES/FILE.records, and
// OUTPUT/FILE.d, which tells the build what they depend on.

#include <filesystem>
#include <fstream>
#include <iostream>
#include <iterator>

#include "recordgen/Emit.h"

namespace {

/// A file that stays the same keeps its time, and nobody who uses it is built again.
void WriteChanged(const std::string& path, const std::string& text) {
    std::ifstream old(path, std::ios::binary);
    if (old && std::string(std::istreambuf_iterator<char>(old), {}) == text) return;
    old.close();
    std::filesystem::create_directories(std::filesystem::path(path).parent_path());
    std::ofstream file(path, std::ios::binary);
    file << text;
    if (!file.flush()) throw std::runtime_error(path + ": cannot be written");
}

}  // namespace

int main(int count, char** arguments) {
    if (count != 4) {
        std::cerr << "usage: recordgen SOURCES FILE OUTPUT\n";
        return 2;
    }
    try {
        schema::Library library(arguments[1]);
        const schema::File& file = library.Read(arguments[2]);
        const std::string output = std::string(arguments[3]) + "/" + file.name;
        std::string inputs;
        for (const std::string& path : library.Paths()) inputs += " " + path;
        WriteChanged(output + ".h", EmitHeader(file));
        WriteChanged(output + ".cpp", EmitSource(file));
        WriteChanged(output + ".d", output + ".h " + output + ".cpp:" + inputs + "\n");
    } catch (const std::exception& error) {
        std::cerr << error.what() << "\n";
        return 1;
    }
}
