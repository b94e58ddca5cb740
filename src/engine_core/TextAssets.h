#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// Reads the files that ship with the client, by asset path: "Assets/Res/data/curve/curveXml".
/// Paths are relative to `content/` or, for generated files, to `content/` in the build folder.
/// They are case-sensitive and cannot lead out of these folders.
class TextAssets {
  public:
    static std::optional<std::string> Read(std::string_view path);
    /// Like Read(), but ignores case when there is no exact match.
    static std::optional<std::string> ReadIgnoreCase(std::string_view path);
    /// Returns the file with this asset path; empty when there is none.
    static std::string FileOf(std::string_view path);
    /// Like FileOf(), but only among the installed or only among the downloaded files.
    static std::string InstalledFileOf(std::string_view path);
    static std::string DownloadedFileOf(std::string_view path);
    /// The paths of all files in a folder, in alphabetical order.
    static std::vector<std::string> List(std::string_view folder);
    /// True when a path is absolute, has ".." as one of its parts, or contains a zero byte.
    static bool EscapesFolder(std::string_view path);

    /// Sets the folder of downloaded files, which is searched before all others. Empty: none.
    static void SetUpdates(std::string folder);
    /// Sets the folders to search, in this order. An empty list restores the default.
    static void SetRoots(std::vector<std::string> roots);
};

}  // namespace engine
