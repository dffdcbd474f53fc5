#pragma once

#include <string>
#include <vector>

#include "Features/Common/Config/ConfigProviders.h"
#include "Features/Modes/WinCount/WinReport.h"

namespace Engine {
class Random;
}

namespace Tilvane {

class UserDataProvider;

// Draws the tier that decides a win's coins, and the "faster than N% of players" figure within that tier. The
// figure is not measured. The first wins follow a fixed list; after them no tier repeats until all were used.
class WinStatsService {
 public:
  WinStatsService(const WinStatsDataConfigProvider& config, UserDataProvider& user, Engine::Random& random)
      : _config(config), _user(user), _random(random) {}

  bool IsShowing() const { return _config.Config().enabled; }

  // Changes and saves the player's record.
  WinStats GenerateWinStats();

 private:
  WinStats GeneratePreassignedFakeStats();
  WinStats GenerateRandomFakeStats();
  std::vector<int> GetAvailableRandomTiers();
  WinStats CreateWinStats(int tierIndex);
  WinStats GetBackupWinStats();

  const WinStatsDataConfigProvider& _config;
  UserDataProvider& _user;
  Engine::Random& _random;
};

}  // namespace Tilvane
