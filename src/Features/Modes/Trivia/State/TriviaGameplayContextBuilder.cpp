/*
 * Gathers the loaded level, the player's progress and the shared services into the one context
 * that a round and its views work from. On the way it decides whether a saved round can be
 * continued, and clears the stored one if not. It also prepares the screen's resource panel, so
 * creating a context has effects beyond the returned value.
 */
#include "Features/Modes/Trivia/State/TriviaGameplayContextBuilder.h"

#include <limits>

#include "Features/Common/Localization/LocalizationGlobal.h"
#include "Features/Modes/Trivia/Progress/TriviaLevelStateHandler.h"
#include "Features/Modes/Trivia/TriviaModeConstants.h"

namespace Tilvane::Trivia {

TriviaGameplayContextBuilder::TriviaGameplayContextBuilder(Services& services) : _services(services) {
  // The round gets its own generator, seeded with one draw from the shared one, so its later draws
  // don't advance the shared sequence.
  _random.Seed(services.random.NextInt(0, std::numeric_limits<int>::max()));
}

TriviaGameplayContext TriviaGameplayContextBuilder::Create(const TriviaContentResult& content,
                                                           IRootGameEventObserver& observer,
                                                           const ITriviaTimerController& timer,
                                                           IHintStock& hints) {
  // Braced initializers run in the order written, so BuildLevelData may clear the saved progress
  // before BuildUserData reads from the same provider.
  return {.LogicContext = {.LevelData = BuildLevelData(content),
                           .GameStateData = {.RootGameEventObserver = observer,
                                             .LevelAnalytics = _services.levelAnalytics,
                                             .InLevelAnalytics = _services.itemAnalytics,
                                             .TimerController = timer,
                                             .CurrencyCore = _services.currency.Core(),
                                             .CurrencyHints = _services.currency.Hints(),
                                             .Random = _random},
                           .RemoteConfig = {HealthAmount(), TriviaModeConstants::AdBreakDelayTime},
                           .UserData = BuildUserData(),
                           .ResourceData = {_services.settings.TriviaHintEnabled(), hints},
                           .CheatData = {.IsCheatEnabled = _services.build.isDeveloper}},
          .ViewContext = BuildViewContext(content)};
}

TriviaLevelData TriviaGameplayContextBuilder::BuildLevelData(const TriviaContentResult& content) const {
  TriviaProgressDataProvider& progress = _services.progress;
  TriviaLevelData data{.RawLevelData = content.level,
                       .IsRandomLevel = progress.IsRandomLevel(),
                       .LocaleName = LocalizationGlobal::CurrentLocaleUpper()};
  const TriviaLevelSaveDelta& save = progress.LevelSaveDelta();
  // A normal level accepts only a save with its own number: at level 12, a save of level 11 is not
  // even fitted. For a random level the number isn't compared, and FitSaveToLevel alone decides.
  if (data.IsRandomLevel || save.gameState.currentLevel == progress.CurrentLevelNumber()) {
    data.SaveDelta = TriviaLevelStateHandler::FitSaveToLevel(save, content.level, HealthAmount(),
                                                             content.styles.CategoryStyleSettings.size());
  }
  // Reached without a save in two cases: the number didn't match, or the fitting gave nothing. The
  // same test later decides whether the round creates LevelSaveDeltaApplySystem, so a cleared save
  // also means a fresh start.
  if (!data.HasSaveDelta()) progress.ClearSavedProgressAndSave();
  return data;
}

TriviaUserData TriviaGameplayContextBuilder::BuildUserData() const {
  TriviaProgressDataProvider& progress = _services.progress;
  // The provider itself is passed along with the values read from it, because TriviaRound saves
  // and completes the level through it.
  return {.ProgressDataProvider = progress,
          .AttemptAmount = progress.LevelAttemptAmount(),
          .TotalLevelsCompleted = progress.GetTotalLevelCompleted(),
          .IsNoAdsActive = _services.noAds.IsActive(),
          .IsLevelContinue = progress.IsLevelContinue()};
}

TriviaViewContext TriviaGameplayContextBuilder::BuildViewContext(const TriviaContentResult& content) const {
  // The panel is set up before any view system exists, with the same hint setting that goes into
  // ResourceData. The screen handle can be dereferenced because LoadAsync throws when the screen
  // is missing.
  content.gameplayScreen->ResourceButtonPanel().SetupResourcePanel(_services.settings.TriviaHintEnabled(),
                                                                   _services.currency);
  return {.Screen = *content.gameplayScreen,
          .Templates = _services.templates,
          .CategoryStyleSettings = content.styles,
          .HapticProvider = _services.haptics,
          .SfxPlayer = _services.sounds};
}

// Used both for the starting hearts and for fitting a save, so the two work from the same setting.
// The cast keeps values from 0 to 65535 unchanged.
std::uint16_t TriviaGameplayContextBuilder::HealthAmount() const {
  return static_cast<std::uint16_t>(_services.settings.TriviaHealthAmount());
}

}  // namespace Tilvane::Trivia
