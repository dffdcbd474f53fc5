#pragma once

#include <csignal>
#include <cstdint>
#include <cstdlib>
#include <fstream>
#include <stdexcept>
#include <string>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>
#include <vector>

#include "Support/TemporaryFolder.h"

#if __has_feature(address_sanitizer)
#include <sanitizer/lsan_interface.h>
#endif

// An X server of the test's own (Xvfb), with emulated OpenGL. Windows open on it while this lives.
class VirtualDisplay {
 public:
  static constexpr int Side = 1280;  // of the screen, in pixels

  VirtualDisplay() {
    int ends[2];
    if (pipe(ends) != 0) throw std::runtime_error("There is no pipe for Xvfb.");
    const std::string writeEnd = std::to_string(ends[1]);
    const std::string screen = std::to_string(Side) + "x" + std::to_string(Side) + "x24";
    _server = fork();
    if (_server == 0) {
      prctl(PR_SET_PDEATHSIG, SIGTERM);  // in case the test crashes
      execlp("Xvfb", "Xvfb", "-displayfd", writeEnd.c_str(), "-screen", "0", screen.c_str(), "-fbdir",
             _folder.path.c_str(), "-nolisten", "tcp", "-noreset", nullptr);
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

  // What the screen shows, row by row, as 0x..RRGGBB.
  std::vector<std::uint32_t> Pixels() const {
    std::vector<std::uint32_t> pixels(Side * Side);
    const auto bytes = static_cast<std::streamsize>(pixels.size() * sizeof pixels[0]);
    std::ifstream file(_folder.path / "Xvfb_screen0", std::ios::binary);
    // The pixels follow a header and a colour table.
    if (!file.seekg(-bytes, std::ios::end).read(reinterpret_cast<char*>(pixels.data()), bytes))
      throw std::runtime_error("Xvfb's screen can't be read.");
    return pixels;
  }

 private:
  TemporaryFolder _folder;
  pid_t _server;
#if __has_feature(address_sanitizer)
  __lsan::ScopedDisabler _mesaLeaks;  // Mesa's driver leaks a few bytes each time it is unloaded
#endif
};
