/*
 * Resolves asset paths to files by trying a list of root folders in order, so that a file in an
 * earlier root hides one with the same path in a later root. The downloaded folder, if set, comes
 * first, followed by the installed roots. Lookups check the path with EscapesFolder() before they
 * join it to a root, which keeps them inside these folders. Nothing is cached, so a change of
 * roots takes effect with the next call.
 */
#include "engine_core/TextAssets.h"

#include <algorithm>
#include <set>

#include "engine_core/Files.h"
#include "engine_core/Format.h"
#include "engine_core/Parse.h"

namespace engine {
namespace {

std::vector<std::string> s_Roots;
std::string s_Updates;

std::vector<std::string> InstalledRoots() {
    // Roots that were set replace both defaults; they are not added to them.
    if (!s_Roots.empty()) return s_Roots;
    return {Files::DataFolder(), Files::ProgramFolder() + "/content"};
}

std::vector<std::string> Roots() {
    std::vector<std::string> roots = InstalledRoots();
    if (!s_Updates.empty()) roots.insert(roots.begin(), s_Updates);
    return roots;
}

std::string Find(const std::vector<std::string>& roots, std::string_view path) {
    if (path.empty() || TextAssets::EscapesFolder(path)) return {};
    for (const std::string& root : roots) {
        std::string file = root + "/" + std::string(path);
        if (Files::Exists(file)) return file;
    }
    return {};
}

/// Returns the file with this path, ignoring case; empty when there is none.
std::string FindIgnoreCase(std::string folder, std::string_view path) {
    // Each round matches one part of the path against the real names in the folder and descends
    // into the first match. For "Res/A.xml" it looks among the folders for "res", then among that
    // folder's files for "a.xml".
    for (;;) {
        const size_t slash = path.find('/');
        const bool isFile = slash == std::string_view::npos;
        const std::string wanted = Lowered(path.substr(0, slash));
        const auto names = isFile ? Files::List(folder) : Files::ListFolders(folder);
        const auto found = std::ranges::find_if(
            names, [&](const std::string& name) { return Lowered(name) == wanted; });
        if (found == names.end()) return {};
        folder += "/" + *found;
        if (isFile) return folder;
        path.remove_prefix(slash + 1);
    }
}

}  // namespace

bool TextAssets::EscapesFolder(std::string_view path) {
    // A zero byte would end the path early in system calls that take C strings, so the file opened
    // would differ from the path checked.
    if (path.starts_with('/') || path.find('\0') != std::string_view::npos) return true;
    while (!path.empty()) {
        const size_t slash = path.find('/');
        // Only a whole part counts: "a/../b" is refused, while "a..b" is an ordinary name.
        if (path.substr(0, slash) == "..") return true;
        path.remove_prefix(slash == std::string_view::npos ? path.size() : slash + 1);
    }
    return false;
}

std::optional<std::string> TextAssets::ReadIgnoreCase(std::string_view path) {
    // An exact match in any root is preferred to an inexact one in an earlier root.
    if (auto bytes = Read(path)) return bytes;
    // Read() also fails for refused paths, so they must be stopped again before the slower search.
    if (path.empty() || EscapesFolder(path)) return std::nullopt;
    for (const std::string& root : Roots())
        if (const std::string file = FindIgnoreCase(root, path); !file.empty())
            return Files::Read(file);
    return std::nullopt;
}

std::optional<std::string> TextAssets::Read(std::string_view path) {
    const std::string file = FileOf(path);
    if (file.empty()) return std::nullopt;
    return Files::Read(file);
}

std::string TextAssets::FileOf(std::string_view path) {
    return Find(Roots(), path);
}

std::string TextAssets::InstalledFileOf(std::string_view path) {
    return Find(InstalledRoots(), path);
}

std::string TextAssets::DownloadedFileOf(std::string_view path) {
    return s_Updates.empty() ? std::string() : Find({s_Updates}, path);
}

std::vector<std::string> TextAssets::List(std::string_view folder) {
    // The set sorts the paths and merges files that exist in several roots.
    std::set<std::string> paths;
    if (EscapesFolder(folder)) return {};
    for (const std::string& root : Roots())
        for (const std::string& name : Files::List(Format("{0}/{1}", root, folder)))
            paths.insert(Format("{0}/{1}", folder, name));
    return {paths.begin(), paths.end()};
}

void TextAssets::SetUpdates(std::string folder) {
    s_Updates = std::move(folder);
}

void TextAssets::SetRoots(std::vector<std::string> roots) {
    s_Roots = std::move(roots);
}

}  // namespace engine
