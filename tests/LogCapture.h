#pragma once

#include "TemporaryFolder.h"
#include "foundation/LogEngine.h"

/// Writes the game's log to a temporary folder as long as this object exists.
class LogCapture {
  public:
    LogCapture() { LogEngine::Instance().Init(); }
    ~LogCapture() { LogEngine::Instance().Close(); }

    /// Returns all lines. Each begins with its time.
    std::string Text() const {
        std::string text;
        for (const std::string& file : engine::Files::List(m_Folder / "Log"))
            text += engine::Files::Read(m_Folder / "Log/" + file).value_or("");
        return text;
    }

  private:
    TemporaryFolder m_Folder;
};
