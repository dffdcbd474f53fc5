#pragma once

#include "Engine/Async/Task.h"

namespace Tilvane {

// Why a visit to the settings has ended. Nothing produces RepeatTutorial.
enum class SettingsResult { None = 0, Reload = 1, RepeatTutorial = 3, UserDeletion = 4 };

// The settings of one visit to the main menu. Destroying it unloads the pages.
class ISettingsController {
 public:
  virtual ~ISettingsController() = default;

  // Loads the pages, hidden. One that fails is logged and left out.
  virtual Engine::Task<> Initialize() = 0;

  // False when the main page could not be loaded.
  virtual bool IsAvailable() const = 0;

  // Shows the main page and ends when the player leaves the settings. The last page stays until Close.
  virtual Engine::Task<SettingsResult> Open() = 0;
  virtual Engine::Task<> Close() = 0;
};

}  // namespace Tilvane
