/*
 * Loads full-screen ads from units chosen on the device, without asking a server for a floor. One
 * strategy loads a single unit or hands two tracks to the optimization layer; the other walks down
 * a list of units, one step per no-fill. The walk keeps its position in _currentFloorIndex and
 * shares it with the name builder and the states service before each load. When the list and its
 * own delays are used up, the listener is told of the failure and takes over.
 */
#include "Modules/Ads/Mediation/FixedFloorElements.h"

#include "Engine/Loop/Loop.h"
#include "Modules/Ads/Core/AdsStatesService.h"
#include "Modules/Ads/Core/NeftaUnitIdsProvider.h"
#include "Modules/Ads/Floors/ApplovinFloorService.h"

namespace Velmora {

namespace {

std::vector<double> ToSeconds(const std::vector<int>& milliseconds) {
  std::vector<double> seconds;
  // Dividing by 1000.0 keeps the fraction: 1500 becomes 1.5, where an integer division would give
  // 1.
  for (const int delay : milliseconds) seconds.push_back(delay / 1000.0);
  return seconds;
}

}  // namespace

// --- No floor ---

std::vector<std::string> NoFloorElement::GetUnitIds() const {
  if (!_isOptimized) return _services.settings.GetAllIds(UnitGroup::Default, _type);
  std::vector<std::string> ids{_services.unitIds.GetUnitId(UnitGroup::DualTrackDynamic, _type),
                               _services.unitIds.GetUnitId(UnitGroup::DualTrackFallback, _type)};
  // When both tracks use one unit it is listed once, and a track without an id is dropped.
  if (ids.front() == ids.back()) ids.pop_back();
  std::erase(ids, "");
  return ids;
}

std::string NoFloorElement::UnitId() const {
  return _isOptimized ? _dualTrackDynamic : _services.unitIds.GetUnitId(UnitGroup::Default, _type);
}

void NoFloorElement::InternalInit() {
  _dualTrackDynamic = _services.unitIds.GetUnitId(UnitGroup::DualTrackDynamic, _type);
  const std::string fallback = _services.unitIds.GetUnitId(UnitGroup::DualTrackFallback, _type);
  if (!_dualTrackDynamic.empty()) {
    // A missing fallback id is replaced by the dynamic one, so the layer gets two filled ids. This
    // also runs with _isOptimized false, which tells the layer not to optimize.
    InitializeLayer(_isOptimized, _dualTrackDynamic, fallback.empty() ? _dualTrackDynamic : fallback);
  } else if (!_isOptimized) {
    FullScreenElement::InternalInit();
  }
}

// --- Levels ---

LevelsFloorElement::LevelsFloorElement(const Setup& setup)
    : FullScreenElement(setup),
      _levelKeys(_services.floors.UnitsOf(FloorType::Levels, _type)),
      _retryLogic(_services.loop.GameTime(), ToSeconds(_services.settings.Of(_type).floors.retrySeconds)) {}

void LevelsFloorElement::Load() {
  // TryLoadLevel indexes the list unchecked, so an empty one has to leave here.
  if (_levelKeys.empty()) return _listener.AdElementLoadFailed();
  _retryLogic.ResetRetryCount();
  TryLoadLevel(0);
}

void LevelsFloorElement::TryLoadLevel(std::size_t index) {
  // An empty id makes IsReady false until a level has filled.
  _loadedUnitId.clear();
  _currentFloorIndex = index;
  _services.names.SetFloorName(_type, index);
  _services.states.SetFloorState(_type, index);
  LoadUnit(_levelKeys[index]);
}

void LevelsFloorElement::OnAdLoadedEvent(const std::string& unitId, const AdInfo& ad) {
  // Set before the base reports the load, so UnitId() already names the filled unit when the
  // listener is called.
  _loadedUnitId = unitId;
  FullScreenElement::OnAdLoadedEvent(unitId, ad);
}

void LevelsFloorElement::OnAdLoadFailedEvent(const std::string& unitId, const AdErrorInfo& error) {
  if (error.code != AdErrorCode::NoFill) return FullScreenElement::OnAdLoadFailedEvent(unitId, error);
  if (CanStepDown(error)) return TryLoadLevel(_currentFloorIndex + 1);
  _services.analytics.ReportFailedLoad(_type, unitId, error);
  _work.Start(RetryOnLoadFailed());
}

bool LevelsFloorElement::CanStepDown(const AdErrorInfo& error) const {
  // With three units, index 1 can step down to 2, and index 2 can't. Adding to the index, not
  // subtracting from the size, avoids unsigned wrap-around on an empty list.
  return error.code == AdErrorCode::NoFill && _currentFloorIndex + 1 < _levelKeys.size();
}

// The list's last delay is never waited: the format's own back-off takes its place.
Engine::Task<> LevelsFloorElement::RetryOnLoadFailed() {
  if (_retryLogic.IsAtLastDelay()) co_return _listener.AdElementLoadFailed();
  // Starts at the top through TryLoadLevel and not Load, which would reset the retry count and so
  // never reach the last delay.
  if (co_await _retryLogic.TryStartRetry()) TryLoadLevel(0);
}

}  // namespace Velmora
