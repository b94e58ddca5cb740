#include "engine_core/FolderLock.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>

namespace engine {

FolderLock::FolderLock(const std::string& folder)
    : m_Handle(open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC)),
      m_IsOurs(flock(m_Handle, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK) {}

FolderLock::~FolderLock() {
    if (m_Handle >= 0) close(m_Handle);
}

}  // namespace engine
