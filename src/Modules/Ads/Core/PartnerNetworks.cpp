/*
 * Forwards calls to the partner networks and keeps their failures away from the caller. Plain
 * calls go through Guarded, while the awaited bid has its own try block. Without a depended
 * network, its calls do nothing.
 */
#include "Modules/Ads/Core/PartnerNetworks.h"

#include "Engine/Core/Console.h"
#include "Modules/Ads/Core/AdTools.h"

namespace Velmora {

void DependedNetworkProvider::InitializeNetworks() {
  if (_dependedNetwork) Guarded("Starting the bidding network", [this] { _dependedNetwork->LoadNetwork(); });
}

Engine::Task<> DependedNetworkProvider::LoadAdsElements(AdElementType type, std::string unitId) {
  try {
    // Awaited inside the try block, so an exception from the partner's task is caught here too.
    // The caller's wait then ends normally, and it cannot tell a failed bid from a successful one.
    if (_dependedNetwork) co_await _dependedNetwork->LoadAdsElement(type, unitId);
  } catch (...) {
    Engine::Console::WriteException("The bid for " + unitId + " has failed", std::current_exception());
  }
}

void RevenueTrackerProvider::Initialize() {
  // One guard for each tracker, so a failing one does not end the loop.
  for (IRevenueTracker* tracker : _revenueTrackers)
    Guarded("Starting a revenue tracker", [&] { tracker->Initialize(); });
}

void RevenueTrackerProvider::Track(const TrackerParams& revenueInfo) {
  for (IRevenueTracker* tracker : _revenueTrackers)
    Guarded("A revenue tracker", [&] { tracker->Track(revenueInfo); });
}

}  // namespace Velmora
