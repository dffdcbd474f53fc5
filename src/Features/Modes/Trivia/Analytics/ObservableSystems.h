#pragma once

#include "Features/Common/Analytics/LevelAnalyticsData.h"
#include "Features/Modes/Trivia/Rules/LogicSystem.h"

namespace Tilvane::Trivia {

struct TriviaViewWorld;

// The base of the systems that turn a round's events into analytics events. They change no record.
class ObservableSystem : public LogicSystem {
 public:
  using LogicSystem::LogicSystem;

 protected:
  // What every event says about the level.
  LevelEventData Level() const;
};

// The level's start and win, completed cards and ad breaks.
class AnalyticsObservableSystem : public ObservableSystem {
 public:
  AnalyticsObservableSystem(TriviaLogicWorld& world, const TriviaViewWorld& viewWorld,
                            const TriviaLogicContext& context)
      : ObservableSystem(world, context), _viewWorld(viewWorld) {}

  void Update() override;

 private:
  void SendLevelStartEvent() const;
  void SendLevelFinishEvent() const;
  void SendAdBreakShownEvent() const;
  void SendCategoryCompletedEvent(CategoryHandle categoryId) const;

  const TriviaViewWorld& _viewWorld;
};

// Hints that were used, and their purchase.
class ResourceAnalyticsObservableSystem : public ObservableSystem {
 public:
  using ObservableSystem::ObservableSystem;

  void Update() override;

 private:
  void SendBoosterPurchaseEvent(const ResourceEventData& hint) const;
  void SendItemUsedEvent(const char* item, int count, const ResourceEventData& hint) const;
};

}  // namespace Tilvane::Trivia
