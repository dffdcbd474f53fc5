#include "App/Run.h"

#include <cstdio>
#include <cstdlib>
#include <filesystem>
#ifdef __GLIBC__
#include <malloc.h>
#endif

#include "App/Game.h"
#include "App/Options.h"
#include "Engine/Core/Format.h"
#include "Engine/Scene/Shot.h"
#include "Engine/Sound/Speaker.h"
#include "Engine/Window/Window.h"
#include "Platform/AddressOpener.h"
#include "Platform/Application.h"
#include "Platform/DesktopCrashReporter.h"
#include "Platform/DesktopNotificationCenter.h"
#include "Platform/SdlVibrator.h"

namespace Tilvane {

namespace {

void Open(Game& game, const Options& options) {
  options.screen.empty() ? game.Start() : game.ShowOnly(options.screen);
}

// Plays two seconds without a window and keeps the last frame.
void TakeShot(const Options& options, const ExtraInstaller& extra) {
  const Engine::CanvasFit fit(options.width, options.height);
  Game game({AssetsFolder(), options.dataFolder}, fit, extra);
  Open(game, options);
  game.Loop().Advance(2);
  Engine::WriteShot(game.Scene(), options.width, options.height, options.shotFile);
}

std::filesystem::path ProgramPath() {
  std::error_code error;
  return std::filesystem::read_symlink("/proc/self/exe", error);
}

Velmora::DesktopNotificationCenter::Setup NotificationSetup(const Options& options) {
  return {.iconFolder = AssetsFolder() + "/art",
          .openGame = {ProgramPath(), "--size", Engine::Fill("{0}x{1}", options.width, options.height),
                       "--data", std::filesystem::absolute(options.dataFolder), "--from-notification"},
          .wasOpenedFromNotification = options.isFromNotification};
}

void PlayInWindow(const Options& options, const ExtraInstaller& extra,
                  Velmora::DesktopCrashReporter& crashes) {
  Engine::Window window(Velmora::Application::ProductName, options.width, options.height);
  Velmora::DesktopNotificationCenter notifications(NotificationSetup(options));
  Game game({AssetsFolder(), options.dataFolder}, window.Fit(), [&](Engine::ContainerBuilder& builder) {
    // Only a game in a window starts other programs and shakes the device; tests and screenshots don't.
    builder.Replace<Velmora::AddressOpener, Velmora::DesktopAddressOpener>();
    builder.Replace<Velmora::NotificationCenter>(notifications);
    builder.Replace<Velmora::Vibrator, Velmora::SdlVibrator>();
    builder.Replace<Velmora::CrashReporter>(crashes);
    if (extra) extra(builder);
  });
  Open(game, options);
  const Engine::Connection firstFrame = window.FirstFrameShown().Subscribe([&] {
    if (options.isOnce) std::_Exit(0);  // an orderly end would run on through the start-up
    game.Services().Get<Engine::Speaker>().Open();
  });
  const Engine::Connection quit =
      game.Services().Get<Velmora::Application>().Quit.Subscribe([&] { window.Close(); });
  window.Run(game.Loop(), game.Scene(), game);
}

void Play(const Options& options, const ExtraInstaller& extra) {
  // Tried once before the game takes it, so that a second instance opens no window.
  {
    const Velmora::DataFolderLock trial(options.dataFolder);
  }
  Velmora::DesktopCrashReporter crashes(std::filesystem::path(options.dataFolder) /
                                        Velmora::CrashReporter::Folder);
  try {
    PlayInWindow(options, extra, crashes);
  } catch (const std::exception& error) {
    crashes.ReportError(Engine::Fill("The game has ended: {0}", error.what()), {});
    throw;
  }
}

}  // namespace

std::string AssetsFolder() { return (ProgramPath().parent_path() / "assets").string(); }

int Run(int count, char** arguments, const ExtraInstaller& extra) {
#ifdef __GLIBC__
  // Or else each worker keeps a heap of its own, as large as the largest picture that it has decoded.
  mallopt(M_ARENA_MAX, 1);
#endif
  try {
    const Options options = Options::Parse({arguments, static_cast<std::size_t>(count)});
    if (options.isHelp) {
      std::puts(Options::Help());
      return 0;
    }
    options.shotFile.empty() ? Play(options, extra) : TakeShot(options, extra);
    return 0;
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}

}  // namespace Tilvane
