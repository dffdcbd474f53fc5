/*
 * Turns trivia game events into analytics calls. One system scans its queues on each Update for
 * level starts, wins, ad breaks and completed categories; the other scans for spent hints. Both
 * describe the level through Level(), a snapshot of the world and the user data at the time of the
 * call. The queues are only read here, so an entry still queued at the next Update would be
 * reported again.
 */
#include "Features/Modes/Trivia/Analytics/ObservableSystems.h"

#include "Features/Common/Analytics/AnalyticsConstants.h"
#include "Features/Common/Analytics/InLevelAnalyticsSender.h"
#include "Features/Common/Analytics/LevelAnalyticsSender.h"
#include "Features/Modes/Trivia/World/TriviaViewWorld.h"

namespace Tilvane::Trivia {

namespace Words = AnalyticsConstants;

LevelEventData ObservableSystem::Level() const {
  const TriviaGameStateEntity& game = _world.Game();
  const TriviaUserData& user = _context.UserData;
  // With 7 levels completed and a random level 42, levelNum is 7 and randomLevelNum is 42; on a
  // level that is not random the latter is 0. The hint amount is also 0 while hints are disabled,
  // whatever the world holds.
  return {.levelType = AnalyticsLevelType::trivia,
          .placement = Words::TriviaKey,
          .levelStatus = user.IsLevelContinue ? AnalyticLevelStatus::Continue : AnalyticLevelStatus::New,
          .levelId = std::to_string(game.CurrentLevelID),
          .levelNum = user.TotalLevelsCompleted,
          .randomLevelNum = game.IsRandomLevel ? game.CurrentLevel : 0,
          .hintsAmount = _context.ResourceData.HintEnabled ? _world.Resources().HintAmount : 0,
          .levelAttempt = user.AttemptAmount,
          .categories = _world.CategoryEntities.Length(),
          .categoriesAvailable = _world.Categories(TriviaCategoryState::Active).Length()};
}

// --- The level ---

void AnalyticsObservableSystem::Update() {
  // Every entry is looked at, so an Initialized and a Win in the same queue are both sent, in
  // queue order. Other states are passed over.
  for (const auto& [state, _] : _world.GameStateEventQueue) {
    if (state == GameState::Initialized) SendLevelStartEvent();
    if (state == GameState::Win) SendLevelFinishEvent();
  }
  for (const auto& [event, _] : _viewWorld.AdBreakViewEventQueue) {
    if (event == TriviaAdBreakViewEvent::OnAdBreakShown) SendAdBreakShownEvent();
  }
  // The queues are read one after another, so order across them is not kept: a win is sent before
  // a category completed in the same update.
  for (const auto& [event, payload] : _world.CategoryEventQueue) {
    if (event == TriviaCategoryEvent::OnCategoryCompleted) SendCategoryCompletedEvent(payload.CategoryId);
  }
}

void AnalyticsObservableSystem::SendLevelStartEvent() const {
  // The time left is a fixed 0, here and in the finish event.
  _context.GameStateData.LevelAnalytics.SendStartLevelEvent({.level = Level(), .timeLeft = 0});
}

void AnalyticsObservableSystem::SendLevelFinishEvent() const {
  FinishLevelData finish{.level = Level(),
                         .timeLeft = 0,
                         .hintsUse = _world.Game().HintsUsed,
                         .secCount = _context.GameStateData.TimerController.WholeSeconds(),
                         .result = Words::Win,
                         .adsRemoved = _context.UserData.IsNoAdsActive,
                         .localeName = _context.LevelData.LocaleName,
                         .lives = _world.Game().HealthAmount};
  // Level() fills in the general trivia placement, so it has to be replaced after the snapshot is
  // taken. The finish event then carries the win both as its placement and as its result.
  finish.level.placement = Words::Win;
  _context.GameStateData.LevelAnalytics.SendFinishLevelEvent(finish);
}

void AnalyticsObservableSystem::SendAdBreakShownEvent() const {
  const LevelEventData level = Level();
  _context.GameStateData.LevelAnalytics.SendAdBreakEvent(level.levelNum, level.randomLevelNum,
                                                         level.levelType);
}

void AnalyticsObservableSystem::SendCategoryCompletedEvent(CategoryHandle categoryId) const {
  const LevelEventData level = Level();
  // The handle finds the entity in the world, while the raw level data is addressed by OrderIndex.
  // An entity with OrderIndex 2 takes the key of the third category, and 2 is sent as
  // categoryIndex. The index must lie within the level's Categories.
  const std::uint16_t index = _world.CategoryEntities[categoryId].OrderIndex;
  _context.GameStateData.LevelAnalytics.SendCompleteCategoryEvent(
      {.categoryName = _context.LevelData.RawLevelData.Categories[index].CategoryKey,
       .levelNumber = level.levelNum,
       .levelId = level.levelId,
       .levelAttempt = level.levelAttempt,
       .localeName = _context.LevelData.LocaleName,
       .randomLevel = level.randomLevelNum,
       .levelType = level.levelType,
       .categoryIndex = index,
       .categories = level.categories,
       .categoriesAvailable = level.categoriesAvailable});
}

// --- Hints ---

void ResourceAnalyticsObservableSystem::Update() {
  for (const auto& [event, hint] : _world.ResourceEventQueue) {
    // Only a hint whose cost was taken successfully counts as used; other resource events send
    // nothing.
    if (event != ResourceEvent::OnHintSpendBalanceSuccess) continue;
    // A hint paid for with coins sends three events: coins used, one hint received, one hint used.
    // A hint with a spent count of 0 sends only the last.
    if (hint.CurrencySpentCount != 0) SendBoosterPurchaseEvent(hint);
    SendItemUsedEvent(Words::DefaultBoosterName, 1, hint);
  }
}

void ResourceAnalyticsObservableSystem::SendBoosterPurchaseEvent(const ResourceEventData& hint) const {
  // The price goes out first, as a used item: 50 coins give the type Coins with a spentCount of
  // 50.
  SendItemUsedEvent(Words::Coins, hint.CurrencySpentCount, hint);
  // One purchase counts as one hint, so addedCount is fixed, while currentCount is the hint amount
  // at the time of sending.
  _context.GameStateData.InLevelAnalytics.SendGetBooster({.isFree = !hint.IsBoosterPurchased,
                                                          .collectedType = Words::PurchaseWithCoins,
                                                          .currentCount = _world.Resources().HintAmount,
                                                          .addedCount = 1,
                                                          .levelNum = _world.Game().CurrentLevel,
                                                          .placement = Words::GameScreenKey,
                                                          .itemName = Words::DefaultBoosterName,
                                                          .levelTypeString = Words::TriviaKey,
                                                          .levelType = LevelType::Trivia});
}

// Serves coins and hints alike: item names what was spent, and count says how much of it.
void ResourceAnalyticsObservableSystem::SendItemUsedEvent(const char* item, int count,
                                                          const ResourceEventData& hint) const {
  const LevelEventData level = Level();
  // The level number is CurrentLevel, not the count of completed levels that Level() puts in
  // levelNum. On a random level 42, both number fields are therefore 42; otherwise
  // randomLevelNumber is 0.
  _context.GameStateData.InLevelAnalytics.SendBoosterUsedEvent({.type = item,
                                                                .levelNumber = _world.Game().CurrentLevel,
                                                                .randomLevelNumber = level.randomLevelNum,
                                                                .levelId = level.levelId,
                                                                .levelStatus = level.levelStatus,
                                                                .levelType = level.levelType,
                                                                .isFree = !hint.IsBoosterPurchased,
                                                                .spentCount = count});
}

}  // namespace Tilvane::Trivia
