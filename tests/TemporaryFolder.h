#pragma once

#include <stdlib.h>

#include <string>

#include "engine_core/Files.h"

/// An empty folder for one test. It is the persistent folder as long as this object exists.
class TemporaryFolder {
  public:
    TemporaryFolder() : m_PreviousFolder(engine::Files::PersistentFolder()) {
        engine::Files::SetPersistentFolder(m_Path);
    }
    ~TemporaryFolder() {
        engine::Files::SetPersistentFolder(m_PreviousFolder);
        engine::Files::Delete(m_Path);
    }
    TemporaryFolder(const TemporaryFolder&) = delete;

    const std::string& Path() const { return m_Path; }
    std::string operator/(const std::string& name) const { return m_Path + "/" + name; }

  private:
    static std::string Make() {
        char path[] = "/tmp/tidewall-test-XXXXXX";
        return mkdtemp(path);
    }

    std::string m_Path = Make(), m_PreviousFolder;
};
