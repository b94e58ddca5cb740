#pragma once

#include <cstdio>
#include <memory>
#include <mutex>
#include <string>
#include <string_view>

/// Writes the log file: one per start, named after the start time, in the folder "Log" of the
/// persistent folder. Lines are flushed immediately, so that the file is complete after a crash;
/// they are dropped while no file is open. A full file is followed by a new one, and only the
/// latest files are kept. After a flood that fills a file within a second, the lines of the rest of
/// that second are dropped.
class LogEngine {
  public:
    static LogEngine& Instance();

    void Init();
    /// For tools that log to a stream such as standard error. Takes ownership of `stream`.
    void Init(FILE* stream);
    void Log(std::string_view text);
    void Flush();
    void Close();

  private:
    struct Closer {
        void operator()(FILE* file) const { std::fclose(file); }
    };

    void Open();
    void Write(std::string_view text);

    std::mutex m_Mutex;  // guards the file: worker threads log too
    std::unique_ptr<FILE, Closer> mFileStream;
    std::string m_Name;      // file name
    size_t m_BytesLeft = 0;  // until the file is full
};
