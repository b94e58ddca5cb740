#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// The bytes of what the client ships with, by asset path: "Assets/Res/data/curve/curveXml". The
/// path is the one below `content/` or, for what is generated, below the build folder's
/// `content/`; it matches exactly and cannot lead out of them.
class TextAssets {
  public:
    static std::optional<std::string> Read(std::string_view path);
    /// The same, also when upper and lower case differ.
    static std::optional<std::string> ReadAnyCase(std::string_view path);
    /// The file behind an asset path; empty when there is none.
    static std::string FileOf(std::string_view path);
    /// The same without what was downloaded, and that alone.
    static std::string InstalledFileOf(std::string_view path);
    static std::string DownloadedFileOf(std::string_view path);
    /// The paths of all files in a folder, in alphabetical order.
    static std::vector<std::string> List(std::string_view folder);
    /// Whether a path climbs out of the folders, or begins outside of them.
    static bool LeadsOut(std::string_view path);

    /// A folder that is searched before all others: what was downloaded. Empty: none.
    static void SetUpdates(std::string folder);
    /// The folders that are searched, the first one first. An empty list stands for the usual.
    static void SetRoots(std::vector<std::string> roots);
};

}  // namespace engine
