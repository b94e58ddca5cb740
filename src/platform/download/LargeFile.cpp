/*
 * Turns the outcome of filesystem, stat() and stream calls into return values, so that a failure
 * reaches the caller as 0 or false.
 */
#include "platform/download/LargeFile.h"

#include <sys/stat.h>

#include <filesystem>
#include <fstream>

#include "engine_core/Files.h"

int64_t LargeFile::Size(const std::string& path) {
    std::error_code error;
    const auto size = std::filesystem::file_size(path, error);
    return error ? 0 : static_cast<int64_t>(size);
}

int64_t LargeFile::LastModified(const std::string& path) {
    struct stat info;
    return stat(path.c_str(), &info) == 0 ? info.st_mtime : 0;
}

bool LargeFile::MakeFolderOf(const std::string& path) {
    const std::string folder = std::filesystem::path(path).parent_path().string();
    return folder.empty() || engine::Files::MakeFolder(folder);
}

bool LargeFile::Rename(const std::string& from, const std::string& to) {
    std::error_code error;
    std::filesystem::rename(from, to, error);
    return !error;
}

bool LargeFile::Append(const std::string& from, const std::string& to) {
    std::ifstream source(from, std::ios::binary);
    std::ofstream target(to, std::ios::binary | std::ios::app);
    if (!source || !target) return false;
    // Inserting an empty buffer sets failbit, which would make an empty source look like a failed
    // write.
    if (source.peek() != std::ifstream::traits_type::eof()) target << source.rdbuf();
    // Writes out the buffer, so that a full disk shows in fail() below.
    target.close();
    return !source.bad() && !target.fail();
}
