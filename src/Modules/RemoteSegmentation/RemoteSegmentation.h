#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "Engine/Async/Task.h"

namespace Velmora {

// Fetches the configuration that the backend has selected for this player, as a document to overlay on the
// built-in one.
class IRemoteSegmentation {
 public:
  virtual ~IRemoteSegmentation() = default;

  // Passes the cached document to `apply` at once, and every fetched one later. A document is cached when
  // `apply` accepts it. The built-in document is never cached, so that an update can replace it.
  virtual Engine::Task<> Initialize(std::function<bool(std::string_view document)> apply) = 0;

  // `player` is a JSON object with the player's attributes, or empty. Returns false when the fetch failed.
  virtual Engine::Task<bool> Fetch(std::string player) = 0;

  // Whether the backend has a newer document for the player.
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
