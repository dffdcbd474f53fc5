#pragma once

#include <span>
#include <string>

namespace Tilvane {

// The parsed command line.
struct Options {
  int width = 450, height = 975;
  std::string shotFile;  // draw the screen to this PNG and end
  std::string screen;    // a template to show alone
  std::string dataFolder;
  bool isOnce = false;  // end as soon as the first frame is on the screen: for measuring the start
  bool isFromNotification = false;  // opened by a click on one; not for players, so the help leaves it out
  bool isHelp = false;

  static const char* Help();

  // Throws std::invalid_argument with a message for the player.
  static Options Parse(std::span<char* const> arguments);
};

}  // namespace Tilvane
