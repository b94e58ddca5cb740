#pragma once

#include <string>

namespace engine {

/// Reserves a folder for this process as long as the lock exists. Other processes only notice when
/// they try to lock the folder, too.
class FolderLock {
  public:
    explicit FolderLock(const std::string& folder);
    FolderLock(const FolderLock&) = delete;
    FolderLock& operator=(const FolderLock&) = delete;
    ~FolderLock();

    /// False when another process has locked the folder. True on systems without such locks.
    bool IsOurs() const { return m_IsOurs; }

  private:
    int m_Handle;
    bool m_IsOurs;
};

}  // namespace engine
