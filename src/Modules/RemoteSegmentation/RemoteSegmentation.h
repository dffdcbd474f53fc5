#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "Engine/Async/Task.h"

namespace Velmora {

// Brings the configuration that the backend has chosen for this player, as a document to write over the
// built-in one.
class IRemoteSegmentation {
 public:
  virtual ~IRemoteSegmentation() = default;

  // Every document goes to `apply` from now on, the one kept from an earlier run at once. A document is kept
  // for the next run when `apply` could read it. The built-in one never is: the next version of the game
  // brings its own.
  virtual Engine::Task<> Initialize(std::function<bool(std::string_view document)> apply) = 0;

  // What the backend should know of the player is a JSON object, or empty. False when no answer has come.
  virtual Engine::Task<bool> Fetch(std::string player) = 0;

  // Whether the backend has another document for the player by now.
  virtual Engine::Task<bool> IsUpdateRequired() = 0;
};

// For a game without a backend.
class NoRemoteSegmentation : public IRemoteSegmentation {
 public:
  Engine::Task<> Initialize(std::function<bool(std::string_view)>) override { co_return; }
  Engine::Task<bool> Fetch(std::string) override { co_return false; }
  Engine::Task<bool> IsUpdateRequired() override { co_return false; }
};

}  // namespace Velmora
