#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// Whole files, and the device's folders. Nothing throws: a failure is none or false.
class Files {
  public:
    static std::optional<std::string> Read(const std::string& file);
    /// The same for a large file of which little is needed: each part is read when somebody looks
    /// at it. They stay to the end of the program. Empty when there is nothing to read.
    static std::string_view Map(const std::string& file);
    /// Makes the folder when missing. The new content is written aside and then takes the old
    /// one's place, so whatever happens meanwhile leaves one of the two whole.
    static bool Write(const std::string& file, std::string_view bytes);
    /// What Write() had to leave aside when its program was killed.
    static void DeleteUnfinished(const std::string& file);
    static bool Exists(const std::string& file);
    static bool FolderExists(const std::string& folder);
    static bool MakeFolder(const std::string& folder);
    /// The names of the files in a folder, or of its subfolders, in alphabetical order.
    static std::vector<std::string> List(const std::string& folder);
    static std::vector<std::string> ListFolders(const std::string& folder);
    /// A file, or a folder with all that is in it. True when it is gone.
    static bool Delete(const std::string& path);
    /// Deletes the files of a folder whose names have numbers between these two, but for so many
    /// that were written last. Whatever else lies there is somebody's own.
    static void KeepLatest(const std::string& folder, std::string_view begin, std::string_view end,
                           size_t count);

    /// Where the player's own files are kept: settings, logs, replays, downloads.
    static const std::string& PersistentFolder();
    /// What the client ships with.
    static const std::string& DataFolder();
    /// Packages and bundles that ship as they are.
    static const std::string& StreamingFolder();
    /// Where the running program lies, and what the build generated beside it.
    static const std::string& ProgramFolder();

    static void SetPersistentFolder(std::string folder);
    static void SetDataFolder(std::string folder);
};

}  // namespace engine
