#pragma once

#include <sys/resource.h>

#include <csignal>

/// Nothing more can be written to any file.
class FullDisk {
  public:
    FullDisk() {
        signal(SIGXFSZ, SIG_IGN);
        getrlimit(RLIMIT_FSIZE, &m_Before);
        const rlimit none{0, m_Before.rlim_max};
        setrlimit(RLIMIT_FSIZE, &none);
    }
    ~FullDisk() { setrlimit(RLIMIT_FSIZE, &m_Before); }
    FullDisk(const FullDisk&) = delete;

  private:
    rlimit m_Before{};
};
