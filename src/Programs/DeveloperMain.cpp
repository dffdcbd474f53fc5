/*
 * Starts the game with the developer's services installed, after taking its own options out of the
 * argument list so that the rest can go on to the game. A --replay with a value takes over the
 * whole run, and after it a --record; otherwise Play installs the developer parts and the
 * replacements that were asked for. An exception on the way ends the program with its message and
 * code 1.
 */
#include <cstdio>

#include "App/Run.h"
#include "Engine/Assets/Preferences.h"
#include "Features/Shell/Developer/DeveloperInstaller.h"
#include "Features/Shell/Developer/EndToEnd/Commands.h"
#include "Features/Shell/Developer/LocalBackend.h"
#include "Features/Shell/Developer/LocalBackendInstaller.h"
#include "Features/Shell/Developer/TestConsent.h"
#include "Modules/Logging/LogManager.h"
#include "Platform/RuntimePlatform.h"

namespace {

constexpr const char* Usage = R"(The developer build also takes:
  --backend         start a local backend and play against it
  --consent         ask the player for consent at the start, as in Europe
  --platform NAME   behave like the game on "android" or "iphone"
  --record FILE     record the clicks and analytics events of this session
  --replay FILE     open no window: replay a recording, check its events and end
)";

// Removes the option and its value from the arguments.
std::optional<std::string> TakeValue(std::vector<char*>& arguments, std::string_view option) {
  const auto found = std::ranges::find(arguments, option);
  // The distance to the end is 0 for an absent option and 1 for one that comes last without a
  // value; the list then stays as it was. With "--platform android" at the end it is 2, and both
  // go.
  if (arguments.end() - found < 2) return std::nullopt;
  // Read before the erase, which moves the later arguments onto this place.
  std::string value = found[1];
  arguments.erase(found, found + 2);
  return value;
}

Velmora::RuntimePlatform TakePlatform(std::vector<char*>& arguments) {
  const auto name = TakeValue(arguments, "--platform");
  if (!name) return Velmora::RuntimePlatform::Desktop;
  if (*name == "android") return Velmora::RuntimePlatform::Android;
  if (*name == "iphone") return Velmora::RuntimePlatform::IPhone;
  throw std::invalid_argument("--platform takes android or iphone.");
}

int Play(std::vector<char*> arguments) {
  // Declared outside the callback, which refers to it, so that the backend lives until Run has
  // returned.
  std::optional<Tilvane::LocalBackend> backend;
  if (std::erase(arguments, std::string_view("--backend")) > 0) backend.emplace();
  const bool asksForConsent = std::erase(arguments, std::string_view("--consent")) > 0;
  auto platform = TakePlatform(arguments);
  return Tilvane::Run(static_cast<int>(arguments.size()), arguments.data(),
                      [&](Engine::ContainerBuilder& builder) {
                        Tilvane::DeveloperInstaller::Install(builder);
                        builder.Replace<Velmora::RuntimePlatform>(platform);
                        if (asksForConsent) builder.Replace<Velmora::ConsentPlatform, Tilvane::TestConsent>();
                        if (backend) Tilvane::InstallLocalBackend(builder, *backend);
                      });
}

}  // namespace

int main(int count, char** values) {
  const Velmora::Disposable fullLog = Velmora::LogManager::WriteEverything();
  std::vector<char*> arguments(values, values + count);
  // The option stays in the list and the run goes on, so Run gets it too.
  if (std::ranges::count(arguments, std::string_view("--help")) > 0) std::puts(Usage);
  try {
    if (const auto file = TakeValue(arguments, "--replay")) return Velmora::EndToEnd::RunReplay(*file);
    if (const auto file = TakeValue(arguments, "--record")) {
      return Velmora::EndToEnd::RunRecording(*file, arguments);
    }
    return Play(arguments);
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
