#pragma once

#include "Features/Common/Analytics/InLevelAnalyticsSender.h"
#include "Features/Common/Analytics/LevelAnalyticsSender.h"
#include "Features/Common/Audio/SfxPlayer.h"
#include "Features/Economy/Currency/CurrencyService.h"
#include "Features/Economy/NoAds/NoAdsPersistent.h"
#include "Features/Modes/Trivia/State/TriviaAssetsLoader.h"
#include "Features/Modes/Trivia/World/TriviaGameplayContext.h"

namespace Tilvane::Trivia {

// Packs a loaded level and the services that its systems need. It must outlive the context.
class TriviaGameplayContextBuilder {
 public:
  struct Services {
    TriviaProgressDataProvider& progress;
    const GenericGameModesDataProvider& settings;
    const INoAdsPersistentReadonly& noAds;
    IHapticsService& haptics;
    ISfxPlayer& sounds;
    LevelAnalyticsSender& levelAnalytics;
    InLevelAnalyticsSender& itemAnalytics;
    CurrencyService& currency;
    Engine::Templates& templates;
    Engine::Random& random;
    const Velmora::BuildKind& build;
  };

  explicit TriviaGameplayContextBuilder(Services& services);

  // A saved round that can't be continued in this level is dropped from the progress.
  TriviaGameplayContext Create(const TriviaContentResult& content, IRootGameEventObserver& observer,
                               const ITriviaTimerController& timer, IHintStock& hints);

 private:
  TriviaLevelData BuildLevelData(const TriviaContentResult& content) const;
  TriviaUserData BuildUserData() const;
  TriviaViewContext BuildViewContext(const TriviaContentResult& content) const;
  std::uint16_t HealthAmount() const;

  Services& _services;
  Engine::Random _random;
};

}  // namespace Tilvane::Trivia
