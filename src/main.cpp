/*
 * Runs the game in a window or, when a shot file is named, without one to save a single picture.
 * Both ways build a Game on the same assets and data folder and open it through Open, so a shot
 * shows the screen that the window would. An exception from any step ends the program with its
 * message and code 1.
 */
#include <cstdio>
#include <filesystem>
#include <fstream>

#include "App/Game.h"
#include "App/Options.h"
#include "Engine/Draw/SoftScreen.h"
#include "Engine/Sound/Speaker.h"
#include "Engine/Window/Window.h"

namespace {

using namespace Tilvane;

// The assets lie beside the program.
std::string AssetsFolder() {
  std::error_code error;
  // The link leads to the running program whatever the working directory is. If it can't be read,
  // the path is empty and the result is the relative "assets".
  const auto program = std::filesystem::read_symlink("/proc/self/exe", error);
  return (program.parent_path() / "assets").string();
}

void Open(Game& game, const Options& options) {
  options.screen.empty() ? game.Start() : game.ShowOnly(options.screen);
}

// Plays two seconds without a window and keeps the last frame.
void TakeShot(const Options& options) {
  const Engine::CanvasFit fit(options.width, options.height);
  Game game({AssetsFolder(), options.dataFolder}, fit);
  Open(game, options);
  game.Loop().Advance(2);
  Engine::DrawList frame;
  game.Scene().Draw(frame, fit.pixelScale);
  Engine::SoftScreen screen(options.width, options.height);
  screen.Show(frame, game.Scene().Resources().atlas);
  const auto png = Engine::EncodePng(screen.Pixels());
  std::ofstream file(options.shotFile, std::ios::binary);
  file.write(reinterpret_cast<const char*>(png.data()), static_cast<std::streamsize>(png.size()));
  // Flushed here because a write that fails in the destructor would go unnoticed.
  if (!file.flush()) throw std::runtime_error("Can't write " + options.shotFile + ".");
}

void Play(const Options& options) {
  Engine::Window window("Tilvane", options.width, options.height);
  Game game({AssetsFolder(), options.dataFolder}, window.Fit());
  Open(game, options);
  // Subscribed before Run, which shows the frames. With isOnce the first frame closes the window,
  // and the speaker isn't opened here.
  const Engine::Connection firstFrame = window.FirstFrameShown().Subscribe(
      [&] { options.isOnce ? window.Close() : game.Services().Get<Engine::Speaker>().Open(); });
  window.Run(game.Loop(), game.Scene(), game);
}

}  // namespace

int main(int count, char** arguments) {
  try {
    const Options options = Options::Parse({arguments, static_cast<std::size_t>(count)});
    if (options.isHelp) {
      std::puts(Options::Help());
      return 0;
    }
    options.shotFile.empty() ? Play(options) : TakeShot(options);
    return 0;
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
