#include <cstdlib>
#include <filesystem>
#include <gtest/gtest.h>

#include "Engine/Window/Window.h"

namespace Engine {
namespace {

TEST(WindowTest, DoesNotOpenWhereNobodySeesIt) {
  if (std::filesystem::exists("/dev/dri")) GTEST_SKIP() << "SDL can draw on this machine's console.";
  for (const char* name : {"DISPLAY", "WAYLAND_DISPLAY", "XDG_RUNTIME_DIR", "SDL_VIDEODRIVER"})
    unsetenv(name);
  EXPECT_THROW(Window("Tilvane", 450, 975), std::runtime_error);
}

}  // namespace
}  // namespace Engine
