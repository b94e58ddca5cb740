#pragma once

#include <cstdio>
#include <memory>
#include <mutex>
#include <string>
#include <string_view>

/// Writes the log file: one for each start, named after the moment, in the persistent folder's
/// "Log". Each line reaches the disk at once, so that the file is complete after a crash. While no
/// file is open, lines are dropped. A full file is followed by another, and only the latest stay; a
/// flood that fills it within a second loses the rest of that second, and not how it began.
class LogEngine {
  public:
    static LogEngine& Instance();

    void Init();
    /// For tools, whose user reads along. Takes the stream over.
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

    std::mutex m_Mutex;  // worker threads log too, and lines must stay whole
    std::unique_ptr<FILE, Closer> mFileStream;
    std::string m_Name;  // of the file
    size_t m_Room = 0;   // bytes until it is full
};
