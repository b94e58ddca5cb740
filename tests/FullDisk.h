#pragma once

#include <sys/resource.h>

#include <csignal>

/// Limits the size of every file to `maxBytes` bytes, to simulate a full disk.
class FullDisk {
  public:
    explicit FullDisk(rlim_t maxBytes = 0) {
        signal(SIGXFSZ, SIG_IGN);
        getrlimit(RLIMIT_FSIZE, &m_PreviousLimit);
        const rlimit now{maxBytes, m_PreviousLimit.rlim_max};
        setrlimit(RLIMIT_FSIZE, &now);
    }
    ~FullDisk() { setrlimit(RLIMIT_FSIZE, &m_PreviousLimit); }
    FullDisk(const FullDisk&) = delete;

  private:
    rlimit m_PreviousLimit{};
};
