/*
 * Finds text files by relative path in an ordered list of root folders; the first root that has
 * the file wins, and a refused or unknown path gives an empty result.
 */
#include "engine/core/TextAssets.h"

#include "engine/core/Files.h"

namespace engine {
namespace {

std::vector<std::string> s_Roots;

std::vector<std::string> Roots() {
    // An empty list means the default roots, in which the data folder overrides the program's
    // content.
    if (!s_Roots.empty()) return s_Roots;
    return {Files::DataFolder(), Files::ProgramFolder() + "/content"};
}

// Compares whole segments: "a/../b" is refused although it would stay inside, while "a..b/c"
// passes.
bool LeadsOut(std::string_view path) {
    if (path.starts_with('/') || path.find('\0') != std::string_view::npos) return true;
    while (!path.empty()) {
        const size_t slash = path.find('/');
        if (path.substr(0, slash) == "..") return true;
        path.remove_prefix(slash == std::string_view::npos ? path.size() : slash + 1);
    }
    return false;
}

}  // namespace

std::optional<std::string> TextAssets::Read(std::string_view path) {
    const std::string file = FileOf(path);
    if (file.empty()) return std::nullopt;
    return Files::Read(file);
}

std::string TextAssets::FileOf(std::string_view path) {
    if (path.empty() || LeadsOut(path)) return {};
    for (const std::string& root : Roots()) {
        std::string file = root + "/" + std::string(path);
        if (Files::Exists(file)) return file;
    }
    return {};
}

void TextAssets::SetRoots(std::vector<std::string> roots) {
    s_Roots = std::move(roots);
}

}  // namespace engine
