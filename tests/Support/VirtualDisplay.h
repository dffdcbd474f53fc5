#pragma once

#include <csignal>
#include <cstdlib>
#include <stdexcept>
#include <string>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#if __has_feature(address_sanitizer)
#include <sanitizer/lsan_interface.h>
#endif

// An X server of the test's own (Xvfb), with emulated OpenGL. Windows open on it while this lives.
class VirtualDisplay {
 public:
  VirtualDisplay() {
    int ends[2];
    if (pipe(ends) != 0) throw std::runtime_error("There is no pipe for Xvfb.");
    const std::string writeEnd = std::to_string(ends[1]);
    _server = fork();
    if (_server == 0) {
      prctl(PR_SET_PDEATHSIG, SIGTERM);  // in case the test crashes
      execlp("Xvfb", "Xvfb", "-displayfd", writeEnd.c_str(), "-screen", "0", "1280x1280x24", "-nolisten",
             "tcp", "-noreset", nullptr);
      _exit(1);
    }
    close(ends[1]);
    // The server writes its number when it is ready.
    std::string name = ":";
    for (char digit = 0; read(ends[0], &digit, 1) == 1 && digit != '\n';) name += digit;
    close(ends[0]);
    if (name == ":") throw std::runtime_error("Xvfb does not start.");
    setenv("DISPLAY", name.c_str(), 1);
    setenv("SDL_VIDEODRIVER", "x11", 1);
  }
  VirtualDisplay(const VirtualDisplay&) = delete;
  VirtualDisplay& operator=(const VirtualDisplay&) = delete;
  ~VirtualDisplay() {
    kill(_server, SIGTERM);
    waitpid(_server, nullptr, 0);
  }

 private:
  pid_t _server;
#if __has_feature(address_sanitizer)
  __lsan::ScopedDisabler _mesaLeaks;  // Mesa's driver leaks a few bytes each time it is unloaded
#endif
};
