#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Engine/Async/Task.h"
#include "Features/Common/Config/Sections/League.h"

namespace Velmora {
class IAssetsLoaderService;
class IMemoryContextRoot;
}  // namespace Velmora

namespace Tilvane {

// The nicknames of generated opponents. A list that can't be loaded is logged, and nothing is returned.
class IBotDataProvider {
 public:
  using Nicknames = std::optional<std::vector<std::string>>;

  virtual ~IBotDataProvider() = default;
  virtual Engine::Task<Nicknames> GetBotListForLeague(Config::LeagueId nextLeagueId) = 0;
  virtual Engine::Task<Nicknames> GetBotListForRace() = 0;
};

// Reads the lists of content/nicknames, which then stay loaded.
class BotDataProvider : public IBotDataProvider {
 public:
  BotDataProvider(Velmora::IAssetsLoaderService& assets, Velmora::IMemoryContextRoot& memory)
      : _assets(assets), _memory(memory) {}

  Engine::Task<Nicknames> GetBotListForLeague(Config::LeagueId nextLeagueId) override;
  Engine::Task<Nicknames> GetBotListForRace() override;

 private:
  template <class Asset>
  Engine::Task<Nicknames> Load(std::string address);

  Velmora::IAssetsLoaderService& _assets;
  Velmora::IMemoryContextRoot& _memory;
};

}  // namespace Tilvane
