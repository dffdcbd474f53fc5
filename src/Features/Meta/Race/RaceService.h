#pragma once

#include <functional>

#include "Engine/Async/Task.h"
#include "Features/Meta/Race/RaceContainers.h"
#include "Modules/Di/Switchable.h"

namespace Engine {
class Loop;
class Random;
}  // namespace Engine

namespace Tilvane {

class CurrencyService;
class IBotDataProvider;
class RaceAnalyticsTracker;
class RaceConfigDataProvider;
struct RaceEventDataProvider;

// A timed contest against four generated rivals: Disabled -> Enabled (on offer) -> Running -> Finished (not
// paid yet) -> Disabled. Nothing ticks; the standings are worked out whenever somebody looks.
class IRaceServiceRemake {
 public:
  virtual ~IRaceServiceRemake() = default;

  virtual RaceState CurrentRaceState() const = 0;  // as stored
  virtual void UpdateRaceState() = 0;              // takes at most one step

  // Only from Enabled. False when the window has closed; throws when there are no nicknames. A start that
  // fails leaves the race Disabled and the rest of the record as it was.
  virtual Engine::Task<bool> TryStartNewRaceAsync() = 0;

  // Both update the state first. The widget's has members only while the race is running.
  virtual RaceDataContainerRemake GetWidgetRaceDataContainer() = 0;
  virtual RaceDataContainerRemake GetCurrentRaceDataContainer() = 0;

  // A won level counts for the running race, and towards the offer of the next one.
  virtual void IncreaseRaceLevelCompleted() = 0;
  virtual void IncreaseRaceLevelCompletedForStart() = 0;

  virtual void SetRaceTutorialShown() = 0;
  virtual bool IsRaceTimeOver() const = 0;

  // Pays a winner and closes the race, in one save. Does nothing unless the race is Finished.
  virtual void FinishRace(const RaceDataContainerRemake& raceDataContainer, int positionNumber,
                          LevelType levelType) = 0;

  // Waits for the end of a running race, updates the state and calls the action.
  virtual Engine::Task<> RunRaceTimerDelayAsync(std::function<void()> widgetUpdateAction) = 0;
};

class RaceServiceRemake : public IRaceServiceRemake {
 public:
  struct Prizes {
    RewardService& rewards;
    CurrencyService& coins;
  };

  RaceServiceRemake(const RaceConfigDataProvider& config, const RaceEventDataProvider& data,
                    IBotDataProvider& bots, RaceAnalyticsTracker& tracker, Prizes& prizes,
                    Engine::Random& random, Engine::Loop& loop)
      : _config(config),
        _data(data),
        _bots(bots),
        _tracker(tracker),
        _prizes(prizes),
        _random(random),
        _loop(loop) {}

  RaceState CurrentRaceState() const override { return Race().raceState; }
  void UpdateRaceState() override;
  Engine::Task<bool> TryStartNewRaceAsync() override;
  RaceDataContainerRemake GetWidgetRaceDataContainer() override;
  RaceDataContainerRemake GetCurrentRaceDataContainer() override;
  void IncreaseRaceLevelCompleted() override;
  void IncreaseRaceLevelCompletedForStart() override;
  void SetRaceTutorialShown() override;
  bool IsRaceTimeOver() const override;
  void FinishRace(const RaceDataContainerRemake& raceDataContainer, int positionNumber,
                  LevelType levelType) override;
  Engine::Task<> RunRaceTimerDelayAsync(std::function<void()> widgetUpdateAction) override;

 private:
  Record::RaceUserDataRemake& Race() const;
  Record::RaceMemberData* FindPlayer() const;
  void SetState(RaceState state);
  bool CanOfferRace() const;
  bool IsExpired(const Record::RaceScheduleItem& item) const;
  const Record::RaceScheduleItem* FindWindowToStartIn() const;
  void UpdateRunningRace();
  std::vector<RaceMemberContainer> RankMembers();
  RacePrizes GetPrizes() const;

  const RaceConfigDataProvider& _config;
  const RaceEventDataProvider& _data;
  IBotDataProvider& _bots;
  RaceAnalyticsTracker& _tracker;
  Prizes& _prizes;
  Engine::Random& _random;
  Engine::Loop& _loop;
};

class RaceNullableService : public IRaceServiceRemake {
 public:
  RaceState CurrentRaceState() const override { return RaceState::Disabled; }
  void UpdateRaceState() override {}
  Engine::Task<bool> TryStartNewRaceAsync() override { co_return false; }
  RaceDataContainerRemake GetWidgetRaceDataContainer() override { return {}; }
  RaceDataContainerRemake GetCurrentRaceDataContainer() override { return {}; }
  void IncreaseRaceLevelCompleted() override {}
  void IncreaseRaceLevelCompletedForStart() override {}
  void SetRaceTutorialShown() override {}
  bool IsRaceTimeOver() const override { return false; }
  void FinishRace(const RaceDataContainerRemake&, int, LevelType) override {}
  Engine::Task<> RunRaceTimerDelayAsync(std::function<void()>) override { co_return; }
};

// While the race is switched off for the player it is hidden, and its clock runs on.
using RaceServiceProxy = Velmora::Switchable<IRaceServiceRemake>;

}  // namespace Tilvane
