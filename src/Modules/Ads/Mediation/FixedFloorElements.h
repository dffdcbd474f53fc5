#pragma once

#include "Modules/Ads/Mediation/FullScreenElement.h"

// The strategies whose floors, if any, are set on their ad units beforehand.
namespace Velmora {

// The format's ordinary unit, or the two tracks of the optimization layer.
class NoFloorElement : public FullScreenElement {
 public:
  explicit NoFloorElement(const Setup& setup)
      : FullScreenElement(setup), _isOptimized(_services.route.IsOptimizationActive(setup.config)) {}

  std::vector<std::string> GetUnitIds() const override;

 private:
  std::string UnitId() const override;
  void InternalInit() override;

  const bool _isOptimized;
  std::string _dualTrackDynamic;
};

// The unit of the control group.
class ControlFloorElement : public FullScreenElement {
 public:
  using FullScreenElement::FullScreenElement;

  std::vector<std::string> GetUnitIds() const override { return {UnitId()}; }

 private:
  std::string UnitId() const override { return _services.settings.FloorKeys(_type)->controlFloorKey; }
};

// A ladder of units, the highest floor first. Without a fill it steps down; from the last unit it starts
// again after a delay of its own list, and when that is used up the format backs off.
class LevelsFloorElement : public FullScreenElement {
 public:
  explicit LevelsFloorElement(const Setup& setup);

  std::vector<std::string> GetUnitIds() const override { return _levelKeys; }
  void Load() override;

 private:
  std::string UnitId() const override { return _loadedUnitId; }
  void OnAdLoadedEvent(const std::string& unitId, const AdInfo& ad) override;
  void OnAdLoadFailedEvent(const std::string& unitId, const AdErrorInfo& error) override;
  bool ReportsDisplayFailure(const AdErrorInfo& error) const override { return !CanStepDown(error); }

  bool CanStepDown(const AdErrorInfo& error) const;
  void TryLoadLevel(std::size_t index);
  Engine::Task<> RetryOnLoadFailed();

  const std::vector<std::string> _levelKeys;
  Backoff _retryLogic;
  std::size_t _currentFloorIndex = 0;
  std::string _loadedUnitId;  // empty while a level loads
  Engine::TaskScope _work;
};

}  // namespace Velmora
