#pragma once

#include <string_view>
#include <utility>

/// While it exists, the first line that this thread logs stands below the name of the file that is
/// being read: readers say what is wrong, but not where.
class LogReading {
  public:
    explicit LogReading(std::string_view file) { s_File = file; }
    ~LogReading() { s_File = {}; }
    LogReading(const LogReading&) = delete;
    LogReading& operator=(const LogReading&) = delete;

    /// Empty when nothing is read, or when the log has named it.
    static std::string_view TakeFile() { return std::exchange(s_File, {}); }

  private:
    static inline thread_local std::string_view s_File;
};
