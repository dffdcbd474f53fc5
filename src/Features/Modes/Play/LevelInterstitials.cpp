#include "Features/Modes/Play/LevelInterstitials.h"

#include "Engine/Core/Console.h"
#include "Features/Common/Analytics/AnalyticsWords.h"

namespace Tilvane {

Engine::Task<> LevelInterstitials::Show(std::string placement, LevelType levelType) {
  try {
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
  if (_user.LevelNum() > _configs.GetConfig().data.configs.applovinAds.adMinimumLevel.defaultValue) {
    co_await Show(std::move(placement), levelType);
  }
}

}  // namespace Tilvane
