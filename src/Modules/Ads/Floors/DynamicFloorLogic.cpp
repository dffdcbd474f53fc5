/*
 * Keeps the figures behind a format's dynamic floor: the current price with its request id, the
 * impression and try counts, and separate backoffs for errors and for no fill. Prices come from a
 * server answer through TryTake or are computed from revenue by UseFallbackFloor. The second class
 * stores the revenue and network of the last remembered ad for DynamicV3. LoadImpressionNumber
 * must run before the first increment, or the saved count is overwritten from the field's earlier
 * value.
 */
#include "Modules/Ads/Floors/DynamicFloorLogic.h"

#include <algorithm>
#include <cctype>

#include "Engine/Assets/Preferences.h"
#include "Engine/Core/EnumName.h"
#include "Modules/Ads/Core/AdTools.h"

namespace Velmora {

namespace {

// Banners have no entry in these two tables, so the type must be one of the full-screen formats.
constexpr PerFormat<const char*> AdvertisementTypes{.interstitial = "interstitial", .rewarded = "rewarded"};
constexpr PerFormat<const char*> ImpressionNumberKeys{
    .interstitial = "Applovin_Dynamic_ImpressionNumber",
    .rewarded = "Applovin_Dynamic_Rewarded_ImpressionNumber"};
constexpr const char* DynamicV2ToV3MigrationAdSource = "DynamicV2_V3";

// In seconds. The waits double up to 32; from the seventh on they stay at 60.
std::vector<double> ExponentialDelays() { return {1, 2, 4, 8, 16, 32, 60}; }

std::vector<double> NoFillDelays(const std::vector<int>& configured) {
  return configured.empty() ? ExponentialDelays() : std::vector<double>(configured.begin(), configured.end());
}

std::string KeyOf(AdElementType type, const char* name) {
  return "Applovin_Dynamic_" + Engine::NameOf(type) + "_" + name;
}

}  // namespace

// The no-fill delays are read from _config because `config` has been moved from by then. _config
// must therefore be declared before _noFillRetry.
DynamicFloorLogic::DynamicFloorLogic(AdElementType type, DynamicAdUnitConfig config, Engine::Clock& clock,
                                     Engine::Preferences& preferences)
    : _type(type),
      _config(std::move(config)),
      _preferences(preferences),
      _errorRetry(clock, ExponentialDelays()),
      _noFillRetry(clock, NoFillDelays(_config.exponentialDelays)) {}

bool DynamicFloorLogic::IsNoFill(const AdErrorInfo& error) {
  // Other codes speak for themselves; AdLoadFailed is too general, so the failure text decides.
  if (error.code != AdErrorCode::AdLoadFailed) return error.code == AdErrorCode::NoFill;
  std::string info = error.adLoadFailureInfo;
  // The unsigned char matters: std::tolower is undefined for negative values other than EOF.
  std::ranges::transform(info, info.begin(), [](unsigned char letter) { return std::tolower(letter); });
  // Both parts are required: "Code: 204, No Fill" matches, "Code: 204" alone does not.
  return info.contains("code: 204") && info.contains("no fill");
}

bool DynamicFloorLogic::IsSupportNetwork(const std::string& networkName) const {
  return !IsExcludedNetwork(networkName, _config.excludedNetworks);
}

bool DynamicFloorLogic::TryTake(const DynamicFloorData& answer) {
  // An answer without a price counts as no answer, and the previous floor and request id stay in
  // place.
  if (!answer || answer->adFloor.empty()) return false;
  _adFloor = answer->adFloor;
  _requestId = answer->requestId;
  return true;
}

void DynamicFloorLogic::UseFallbackFloor(double revenue) {
  // eCPM is the revenue of a thousand impressions, hence the 1000. A revenue of 0.01 with a
  // multiplier of 1.5 gives 0.01 * 1500 = 15. The request id is not changed.
  const float ecpmRevenueMultiplier = _config.revenueMultiplier * 1000;
  _adFloor = PriceToText(revenue * ecpmRevenueMultiplier);
}

Engine::Task<bool> DynamicFloorLogic::WaitForTurn() {
  // With a threshold of 3, tries 1 and 2 go ahead at once and waiting begins with try 3. The
  // result is false when a no-fill wait is already running.
  if (_impressionTry < _config.impTryThreshold) co_return true;
  co_return co_await _noFillRetry.TryStartRetry();
}

DynamicFloorRequest DynamicFloorLogic::MakeRequest(double revenue, const std::string& networkName,
                                                   const std::string& adUnitId, bool isInitial) const {
  // The empty braces initialise the AuthorizedRequest base. The values follow the field order of
  // DynamicFloorRequest, so a reordering there has to be repeated here.
  return {{},
          PriceToText(revenue),
          networkName,
          AdvertisementTypes[_type],
          isInitial ? "initial" : "on_loading_success",
          _impressionNumber,
          _impressionTry,
          adUnitId};
}

void DynamicFloorLogic::LoadImpressionNumber() {
  _impressionNumber = _preferences.Get<int>(ImpressionNumberKeys[_type]);
}

void DynamicFloorLogic::IncrementImpressionNumberAndSave() {
  _preferences.Set(ImpressionNumberKeys[_type], ++_impressionNumber);
  _preferences.Save();
}

void DynamicFloorLogic::ResetTries() {
  _errorRetry.ResetRetryCount();
  _noFillRetry.ResetRetryCount();
  // Counting restarts at 1, so the load after a reset is itself the first try.
  _impressionTry = 1;
}

// --- The saved state of DynamicV3 ---

DynamicV3SavedState::DynamicV3SavedState(AdElementType type, Engine::Preferences& preferences)
    : _preferences(preferences),
      _fliKey(KeyOf(type, "Fli_Was_Shown")),
      _revenueKey(KeyOf(type, "AdRevenue")),
      _networkNameKey(KeyOf(type, "NetworkName")) {}

void DynamicV3SavedState::Load(int impressionNumber) {
  // Impressions without this key come from before DynamicV3 kept its state. They count as a shown
  // ad, with a fixed marker in place of the network name.
  if (!_preferences.Has(_fliKey) && impressionNumber >= 1) {
    _preferences.Set(_fliKey, 1);
    _preferences.Set(_networkNameKey, DynamicV2ToV3MigrationAdSource);
    _preferences.Save();
  }
  _wasFliShown = _preferences.Get<int>(_fliKey) != 0;
  _networkName = _preferences.Get<std::string>(_networkNameKey);
  // The default "0" parses to a revenue of 0 when none has been stored, as after the migration
  // above.
  FromJson(_preferences.Get<std::string>(_revenueKey, "0"), _revenue);
}

void DynamicV3SavedState::Remember(const AdInfo& ad) {
  _wasFliShown = true;
  _revenue = ad.revenue;
  _networkName = ad.networkName;
  // The field keeps the full double while the stored text has float precision, so the revenue may
  // differ slightly after the next Load.
  _preferences.Set(_revenueKey, ToJson(static_cast<float>(_revenue)));  // preferences hold no fractions
  _preferences.Set(_networkNameKey, _networkName);
  _preferences.Set(_fliKey, 1);
  _preferences.Save();
}

}  // namespace Velmora
