#pragma once

#include <cstdint>
#include <string>

/// File functions for downloads, which may be too large for engine::Files. None of them throws.
class LargeFile {
  public:
    /// 0 when the file does not exist.
    static int64_t Size(const std::string& path);
    /// Seconds since 1970; 0 when the file does not exist.
    static int64_t LastModified(const std::string& path);
    static bool MakeFolderOf(const std::string& path);
    static bool Rename(const std::string& from, const std::string& to);
    /// Appends the content of `from` to `to`.
    static bool Append(const std::string& from, const std::string& to);
};
