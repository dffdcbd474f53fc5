/*
 * Turns the command line into an Options object, starting from defaults and going through the
 * arguments once from left to right. Flags stand alone, while the other options take the argument
 * after them; a repeated option overrides its earlier value. Bad input throws with a text for the
 * player.
 */
#include "App/Options.h"

#include <cstdio>
#include <cstdlib>
#include <stdexcept>
#include <string_view>

namespace Tilvane {

namespace {

constexpr const char* Usage = R"(Usage: tilvane [OPTION]...
  --size WxH        the size of the window in pixels (450x975)
  --data FOLDER     where the saved game and the log are kept (~/.local/share/tilvane)
  --screen ADDRESS  show this template alone instead of the game
  --shot FILE.png   open no window: play two seconds, save a picture and end
  --once            end after the first frame, to measure the start
  --help            print this text and end)";

// XDG_DATA_HOME wins if it is set and not empty: /x/data gives /x/data/tilvane. Without HOME as
// well, the folder is relative to the working directory.
std::string DefaultDataFolder() {
  if (const char* data = std::getenv("XDG_DATA_HOME"); data && *data) return std::string(data) + "/tilvane";
  const char* home = std::getenv("HOME");
  return std::string(home ? home : ".") + "/.local/share/tilvane";
}

}  // namespace

const char* Options::Help() { return Usage; }

Options Options::Parse(std::span<char* const> arguments) {
  Options options;
  options.dataFolder = DefaultDataFolder();
  // Argument 0 is the program's own name.
  for (std::size_t i = 1; i < arguments.size(); ++i) {
    const std::string_view name = arguments[i];
    // Returns fresh options at once, so earlier ones are dropped and later ones are not looked at.
    if (name == "--help") return {.isHelp = true};
    if (name == "--once") {
      options.isOnce = true;
      continue;
    }
    if (name == "--from-notification") {
      options.isFromNotification = true;
      continue;
    }
    // Takes the next argument whatever it looks like: "--data --once" names a folder "--once". An
    // unknown name in last place already fails here.
    const char* value = i + 1 < arguments.size() ? arguments[++i] : nullptr;
    if (!value) throw std::invalid_argument(Usage);
    if (name == "--size") {
      // "1080" alone yields one number and is refused before the sizes are compared. Both sides
      // may be from 100 to 8000, limits included.
      if (std::sscanf(value, "%dx%d", &options.width, &options.height) != 2 || options.width < 100 ||
          options.height < 100 || options.width > 8000 || options.height > 8000) {
        throw std::invalid_argument("--size takes a width and a height in pixels, like 1080x2340.");
      }
    } else if (name == "--shot") {
      options.shotFile = value;
    } else if (name == "--screen") {
      options.screen = value;
    } else if (name == "--data") {
      options.dataFolder = value;
    } else {
      throw std::invalid_argument(Usage);
    }
  }
  return options;
}

}  // namespace Tilvane
