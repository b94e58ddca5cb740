#pragma once

#include <cstdint>
#include <string>

/// What the downloaders need of files that may be too large for engine::Files. Nothing throws.
class LocalFile {
  public:
    /// 0 when there is none.
    static int64_t Size(const std::string& path);
    /// Seconds since 1970; 0 when there is none.
    static int64_t LastModified(const std::string& path);
    static bool MakeFolderOf(const std::string& path);
    static bool Rename(const std::string& from, const std::string& to);
    /// Behind what `to` has already.
    static bool Append(const std::string& from, const std::string& to);
};
