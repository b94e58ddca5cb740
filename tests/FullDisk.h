#pragma once

#include <sys/resource.h>

#include <csignal>

/// Limits the size of every file to `most` bytes, to simulate a full disk.
class FullDisk {
  public:
    explicit FullDisk(rlim_t most = 0) {
        signal(SIGXFSZ, SIG_IGN);
        getrlimit(RLIMIT_FSIZE, &m_Before);
        const rlimit now{most, m_Before.rlim_max};
        setrlimit(RLIMIT_FSIZE, &now);
    }
    ~FullDisk() { setrlimit(RLIMIT_FSIZE, &m_Before); }
    FullDisk(const FullDisk&) = delete;

  private:
    rlimit m_Before{};
};
