/*
 * Writes log lines with a time prefix to one open file or stream. Log() takes the lock, replaces a
 * full file, and passes the text to Write(), which counts m_BytesLeft down. Open() and Write() do
 * not lock, so their callers must hold m_Mutex.
 */
#include "foundation/LogEngine.h"

#include <algorithm>
#include <limits>
#include <string>

#include "engine_core/Clock.h"
#include "engine_core/Console.h"
#include "engine_core/Files.h"
#include "foundation/LogContext.h"

namespace {

constexpr size_t kMaxFileSize = 8 << 20;
constexpr size_t kMaxFiles = 20;

// Exact to the second. Log() compares this name with m_Name to learn whether a new file would get
// a different one.
std::string FileNameOf(const engine::DateTime& now) {
    return engine::Format("{0:D4}_{1:D2}_{2:D2}_{3:D2}_{4:D2}_{5:D2}.log", now.year, now.month,
                          now.day, now.hour, now.minute, now.second);
}

/// The time since the program started: "01:02:05:500:".
std::string Prefix() {
    // For example, 3725.5 seconds are 3725500 ms: 1 hour, 62 % 60 = 2 minutes, 3725 % 60 = 5
    // seconds and 500 ms.
    const auto time = static_cast<int64_t>(engine::Clock::RealTime() * 1000);
    return engine::Format("{0:D2}:{1:D2}:{2:D2}:{3:D3}:", time / 3600000, time / 60000 % 60,
                          time / 1000 % 60, time % 1000);
}

}  // namespace

LogEngine& LogEngine::Instance() {
    static LogEngine& instance = *new LogEngine;  // never destroyed: others log during shutdown
    return instance;
}

void LogEngine::Init() {
    const std::lock_guard lock(m_Mutex);
    Open();
}

void LogEngine::Open() {
    const std::string folder = engine::Files::PersistentFolder() + "/Log/";
    engine::Files::MakeFolder(folder);
    m_Name = FileNameOf(engine::Clock::Now());
    const std::string path = folder + m_Name;
    // Another client that started in the same second may still write to this file. Replacing the
    // file, and appending in case both open it at once, keeps their lines apart.
    engine::Files::Delete(path);
    mFileStream.reset(std::fopen(path.c_str(), "ae"));
    m_BytesLeft = kMaxFileSize;
    engine::Files::KeepLatest(folder, "", ".log", kMaxFiles);
    // Not reported through LogUtils: that leads to Log(), which would lock m_Mutex again while
    // this thread holds it.
    if (!mFileStream) engine::Console::Warning("No log is kept: {0} cannot be written.", path);
}

void LogEngine::Init(FILE* stream) {
    const std::lock_guard lock(m_Mutex);
    mFileStream.reset(stream);
    // Practically no limit, so Log() does not switch from the stream to a file.
    m_BytesLeft = std::numeric_limits<size_t>::max();
}

void LogEngine::Log(std::string_view text) {
    const std::lock_guard lock(m_Mutex);
    // Within the same second the name would be the same, and Open() would delete the file that has
    // just been filled.
    if (mFileStream && m_BytesLeft == 0 && FileNameOf(engine::Clock::Now()) != m_Name) Open();
    if (!mFileStream || m_BytesLeft == 0) return;
    // Taken only when a line is sure to follow, because TakeFile() also clears the name.
    if (const std::string_view file = LogContext::TakeFile(); !file.empty())
        Write(engine::Format("In {0}:", file));
    Write(text);
}

void LogEngine::Write(std::string_view text) {
    std::string line = Prefix();
    line += text;
    if (!text.ends_with('\n')) line += '\n';
    std::fwrite(line.data(), 1, line.size(), mFileStream.get());
    std::fflush(mFileStream.get());
    // Stops at 0, as the unsigned value would otherwise wrap. With 100 bytes left, a line of 150
    // is still written whole.
    m_BytesLeft -= std::min(m_BytesLeft, line.size());
}

void LogEngine::Flush() {
    const std::lock_guard lock(m_Mutex);
    if (mFileStream) std::fflush(mFileStream.get());
}

void LogEngine::Close() {
    const std::lock_guard lock(m_Mutex);
    // Later lines are dropped until one of the Init() methods opens a file or stream again.
    mFileStream.reset();
}
