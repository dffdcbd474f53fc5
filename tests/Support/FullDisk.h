#pragma once

#include <csignal>
#include <sys/resource.h>

// While it lives, no file of this process can grow beyond that many bytes: a write fails halfway.
class FullDisk {
 public:
  explicit FullDisk(rlim_t largestFile) {
    getrlimit(RLIMIT_FSIZE, &_before);
    const rlimit limit{largestFile, _before.rlim_max};
    setrlimit(RLIMIT_FSIZE, &limit);
  }
  ~FullDisk() {
    setrlimit(RLIMIT_FSIZE, &_before);
    std::signal(SIGXFSZ, _handler);
  }
  FullDisk(const FullDisk&) = delete;
  FullDisk& operator=(const FullDisk&) = delete;

 private:
  void (*const _handler)(int) = std::signal(SIGXFSZ, SIG_IGN);
  rlimit _before{};
};
