#pragma once

#include "TemporaryFolder.h"
#include "foundation/LogEngine.h"

/// The game's log as long as it exists, in a folder of its own.
class WrittenLog {
  public:
    WrittenLog() { LogEngine::Instance().Init(); }
    ~WrittenLog() { LogEngine::Instance().Close(); }

    /// All lines, each behind its time.
    std::string Text() const {
        std::string text;
        for (const std::string& file : engine::Files::List(m_Folder / "Log"))
            text += engine::Files::Read(m_Folder / "Log/" + file).value_or("");
        return text;
    }

  private:
    TemporaryFolder m_Folder;
};
