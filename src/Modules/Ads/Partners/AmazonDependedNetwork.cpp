/*
 * Gets an Amazon bid for an ad unit and stores the answer on that unit in the mediation SDK.
 * LoadAdsElement finds the format's slot, sends the request and suspends until Amazon answers, so
 * a caller that awaits it can load the unit with the bid in place.
 */
#include "Modules/Ads/Partners/AmazonDependedNetwork.h"

#include <algorithm>
#include <cmath>

#include "Engine/Async/Completion.h"
#include "Engine/Scene/Scene.h"
#include "Platform/Ads/PartnerSdks.h"

namespace Velmora {

void AmazonDependedNetwork::LoadNetwork() { _amazon.Initialize(_settings.androidAppKey); }

Engine::Task<> AmazonDependedNetwork::LoadAdsElement(AdElementType type, std::string unitId) {
  const auto slot =
      std::ranges::find(_settings.adElementsSettings, type, &AmazonAdElementInfo::adElementType);
  // The slot is checked first, so a format without one is never marked as asked. For the others
  // the exchange lets the first call through, and later calls return at once.
  if (slot == _settings.adElementsSettings.end() || std::exchange(_hasAsked[type], true)) co_return;

  // An answer that comes after the wait was given up still serves the later loads.
  const Engine::Completion<> answered;
  const auto storeAs = [&](const char* key) {
    // The handler owns copies of what it needs, because the answer may arrive when the coroutine
    // is gone. The parameter is stored before the completion is set, so the waiting load finds it.
    return [&mediation = _mediation, type, unitId, key, answered = answered](const std::any& answer) mutable {
      mediation.SetLocalUnitParameter(type, unitId, key, answer);
      answered.Set();
    };
  };
  const auto [width, height] = GetSize(*slot);
  _amazon.RequestBid({type != AdElementType::Banner, width, height, slot->androidId, "MAX"},
                     storeAs(AdLocalSuccessParameterKey), storeAs(AdLocalErrorParameterKey));
  co_await answered.Wait();
}

std::pair<int, int> AmazonDependedNetwork::GetSize(const AmazonAdElementInfo& slot) const {
  if (!slot.useCustomAdSize) {
    // The scene's size in pixels, rounded: a width of 411.4 at a scale of 2.625 is 1079.925 and
    // becomes 1080.
    const Engine::Vec2 pixels = _scene.Size() * _scene.PixelScale();
    return {std::lround(pixels.x), std::lround(pixels.y)};
  }
  return _mediation.IsTablet() ? std::pair(slot.tabletWidth, slot.tabletHeight)
                               : std::pair(slot.width, slot.height);
}

}  // namespace Velmora
