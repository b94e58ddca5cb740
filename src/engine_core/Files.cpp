#include "engine_core/Files.h"

#include <fcntl.h>
#include <sys/mman.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <cerrno>
#include <chrono>
#include <csignal>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <functional>
#include <utility>

namespace engine {
namespace {

namespace fs = std::filesystem;

constexpr const char* kTempSuffix = ".new";

bool IsNumbered(std::string_view name, std::string_view begin, std::string_view end) {
    if (name.size() <= begin.size() + end.size() || !name.starts_with(begin) ||
        !name.ends_with(end))
        return false;
    name.remove_prefix(begin.size());
    name.remove_suffix(end.size());
    return name.find_first_not_of("0123456789_") == name.npos;
}

bool WriteAll(const std::string& file, std::string_view bytes) {
    const int handle = open(file.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0644);
    if (handle < 0) return false;
    bool written = true;
    while (written && !bytes.empty()) {
        const ssize_t count = write(handle, bytes.data(), bytes.size());
        written = count > 0;
        if (written) bytes.remove_prefix(static_cast<size_t>(count));
    }
    // Flush before the rename: after a power cut, the final name must not point to an empty file.
    written = written && fdatasync(handle) == 0;
    return close(handle) == 0 && written;
}

std::vector<std::string> ListWhere(const std::string& folder, bool wantFolders) {
    std::vector<std::string> names;
    std::error_code error;
    for (fs::directory_iterator it(folder, error), end; !error && it != end; it.increment(error)) {
        std::error_code unreadable;
        if (it->is_directory(unreadable) == wantFolders)
            names.push_back(it->path().filename().string());
    }
    std::ranges::sort(names);
    return names;
}

std::string FindProgramFolder() {
    std::error_code error;
    return fs::read_symlink("/proc/self/exe", error).parent_path().string();
}

std::string DefaultPersistentFolder() {
    if (const char* data = std::getenv("XDG_DATA_HOME"); data && *data)
        return std::string(data) + "/tidewall";
    if (const char* home = std::getenv("HOME"); home && *home)
        return std::string(home) + "/.local/share/tidewall";
    return Files::ProgramFolder() + "/PersistentData";
}

/// An installed program uses the folder `content` beside it, never the one in the working folder:
/// that could name other servers, which would receive the player's login. Programs in a build
/// folder are mostly started in the repository, and use `content` there. When started elsewhere,
/// they find it two levels above their build folder.
std::string DefaultDataFolder() {
    const std::string installed = Files::ProgramFolder() + "/content";
    if (Files::FolderExists(installed + "/Assets/Res/Start")) return installed;
    const std::string fromBuild = Files::ProgramFolder() + "/../../content";
    return Files::FolderExists("content") || !Files::FolderExists(fromBuild) ? "content"
                                                                             : fromBuild;
}

std::string& Persistent() {
    static std::string folder = DefaultPersistentFolder();
    return folder;
}

std::string& Data() {
    static std::string folder = DefaultDataFolder();
    return folder;
}

}  // namespace

std::optional<std::string> Files::Read(const std::string& file) {
    if (!Exists(file)) return std::nullopt;  // opening a folder succeeds, reading it does not
    std::ifstream stream(file, std::ios::binary | std::ios::ate);
    if (!stream) return std::nullopt;
    std::string bytes(static_cast<size_t>(stream.tellg()), '\0');
    stream.seekg(0);
    stream.read(bytes.data(), static_cast<std::streamsize>(bytes.size()));
    if (!stream) return std::nullopt;
    return bytes;
}

std::string_view Files::Map(const std::string& file) {
    std::error_code error;
    const size_t size = fs::file_size(file, error);
    const int handle = error ? -1 : open(file.c_str(), O_RDONLY | O_CLOEXEC);
    if (handle < 0) return {};
    void* const bytes = mmap(nullptr, size, PROT_READ, MAP_PRIVATE, handle, 0);
    close(handle);
    if (bytes == MAP_FAILED) return {};
    return {static_cast<const char*>(bytes), size};
}

bool Files::Write(const std::string& file, std::string_view bytes) {
    static std::atomic<int> s_Written = 0;
    const std::string folder = fs::path(file).parent_path().string();
    if (!folder.empty() && !MakeFolder(folder)) return false;
    const std::string tempFile =
        file + "." + std::to_string(getpid()) + "-" + std::to_string(++s_Written) + kTempSuffix;
    std::error_code error;
    if (WriteAll(tempFile, bytes)) {
        fs::rename(tempFile, file, error);
        if (!error) return true;
    }
    fs::remove(tempFile, error);
    return false;
}

bool Files::Link(const std::string& file, const std::string& existing) {
    if (!Exists(existing) || !MakeFolder(fs::path(file).parent_path().string())) return false;
    std::error_code error;
    fs::remove(file, error);
    fs::create_hard_link(existing, file, error);
    return !error;
}

void Files::DeleteTempFiles(const std::string& file) {
    const fs::path path(file);
    const std::string folder = path.parent_path().string(), start = path.filename().string() + ".";
    for (const std::string& name : List(folder)) {
        if (!name.starts_with(start) || !name.ends_with(kTempSuffix)) continue;
        const int writer = std::atoi(name.c_str() + start.size());
        if (writer > 0 && kill(writer, 0) != 0 && errno == ESRCH) Delete(folder + "/" + name);
    }
}

bool Files::Exists(const std::string& file) {
    std::error_code error;
    return fs::is_regular_file(file, error);
}

bool Files::FolderExists(const std::string& folder) {
    std::error_code error;
    return fs::is_directory(folder, error);
}

bool Files::MakeFolder(const std::string& folder) {
    const std::string playerFolder = DefaultPersistentFolder();
    const bool isFirst = folder.starts_with(playerFolder) && !FolderExists(playerFolder);
    std::error_code error;
    fs::create_directories(folder, error);
    // Other users of this machine must not read logs, replays and settings.
    if (isFirst) fs::permissions(playerFolder, fs::perms::owner_all, error);
    return FolderExists(folder);
}

std::vector<std::string> Files::List(const std::string& folder) {
    return ListWhere(folder, false);
}

std::vector<std::string> Files::ListFolders(const std::string& folder) {
    return ListWhere(folder, true);
}

bool Files::Delete(const std::string& path) {
    std::error_code error;
    fs::remove_all(path, error);
    return !error;
}

void Files::KeepLatest(const std::string& folder, std::string_view begin, std::string_view end,
                       size_t count) {
    // Later times are from a clock that was wrong. Such files count as the oldest: otherwise they
    // would remain, and each new file would be deleted at once.
    const auto latest = fs::file_time_type::clock::now() + std::chrono::hours(1);
    std::vector<std::pair<fs::file_time_type, std::string>> files;
    for (const std::string& name : List(folder)) {
        if (!IsNumbered(name, begin, end)) continue;
        std::error_code error;
        const std::string file = folder + "/" + name;
        const auto written = fs::last_write_time(file, error);
        files.emplace_back(written < latest ? written : fs::file_time_type::min(), file);
    }
    std::ranges::sort(files, std::greater());
    for (size_t i = count; i < files.size(); ++i) Delete(files[i].second);
}

const std::string& Files::PersistentFolder() {
    return Persistent();
}

const std::string& Files::DataFolder() {
    return Data();
}

const std::string& Files::StreamingFolder() {
    static const std::string folder = Data() + "/Streaming";
    return folder;
}

const std::string& Files::ProgramFolder() {
    static const std::string folder = FindProgramFolder();
    return folder;
}

void Files::SetPersistentFolder(std::string folder) {
    Persistent() = std::move(folder);
}

void Files::SetDataFolder(std::string folder) {
    Data() = std::move(folder);
}

}  // namespace engine
