/*
 * Requests interstitials for a level and keeps a failing ad from reaching the caller:
 * TryShowInterstitial checks the player's level and then awaits Show, which writes exceptions to
 * the console and ends normally.
 */
#include "Features/Modes/Play/LevelInterstitials.h"

#include "Engine/Core/Console.h"
#include "Features/Common/Analytics/AnalyticsWords.h"
#include "Modules/Logging/LogManager.h"

namespace Tilvane {

Engine::Task<> LevelInterstitials::Show(std::string placement, LevelType levelType) {
  try {
    // Copied, not moved, because the handler below still needs the name.
    co_await _ads.ShowInterstitialAsync({.placement = placement,
                                         .levelId = _user.LevelData()->levelUniqId,
                                         .levelType = ToAnalytics(ToAnalytics(levelType)),
                                         .levelOrder = _user.GetLevelNumberByType(levelType)});
  } catch (...) {
    Engine::Console::WriteException("The interstitial \"" + placement + "\" has failed",
                                    std::current_exception());
  }
}

Engine::Task<> LevelInterstitials::TryShowInterstitial(std::string placement, LevelType levelType) {
  Velmora::ILogger& logger = Velmora::LogWrapperManager::GetLogger();
  const int level = _user.GetLevelNumberByType(levelType);
  logger.Debug("Try show interstitial for placement {0} for level {1}", placement, level);
  // Strictly above: with a minimum of 5, level 5 shows nothing and level 6 does. The check uses
  // LevelNum, not the number by type that is logged.
  if (_user.LevelNum() > _configs.GetConfig().data.configs.applovinAds.adMinimumLevel.defaultValue) {
    logger.Debug("Start show interstitial for placement {0} for level {1}", placement, level);
    co_await Show(std::move(placement), levelType);
  }
}

}  // namespace Tilvane
