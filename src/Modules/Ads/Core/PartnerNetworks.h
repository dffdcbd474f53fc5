#pragma once

#include <any>
#include <map>
#include <string>
#include <vector>

#include "Engine/Async/Task.h"
#include "Platform/Ads/AdElementType.h"

// How further ad networks join the mediation. A partner that fails is logged and stops nobody else.
namespace Velmora {

// A network that bids before the mediation loads a format.
class IDependedNetwork {
 public:
  virtual ~IDependedNetwork() = default;

  virtual void Initialize() = 0;   // adds itself to the collector
  virtual void LoadNetwork() = 0;  // starts its SDK
  virtual Engine::Task<> LoadAdsElement(AdElementType type, std::string unitId) = 0;
};

// Holds one network: the last that was added.
class DependedNetworkProvider {
 public:
  void AddNetwork(IDependedNetwork& network) { _dependedNetwork = &network; }

  void InitializeNetworks();
  Engine::Task<> LoadAdsElements(AdElementType type, std::string unitId);

 private:
  IDependedNetwork* _dependedNetwork = nullptr;
};

using TrackerParams = std::map<std::string, std::any>;
inline constexpr const char* FullAdInfo = "ad_full_info";  // the key of the paid ad's AdInfo

// A network that wants to be told about every paid impression.
class IRevenueTracker {
 public:
  virtual ~IRevenueTracker() = default;

  virtual void Initialize() = 0;      // starts its SDK
  virtual void ProcessTracker() = 0;  // adds itself to the collector
  virtual void Track(const TrackerParams& revenueInfo) = 0;
};

// Calls the trackers in the order in which they were added.
class RevenueTrackerProvider {
 public:
  void AddRevenueTracker(IRevenueTracker& tracker) { _revenueTrackers.push_back(&tracker); }

  void Initialize();
  void Track(const TrackerParams& revenueInfo);

 private:
  std::vector<IRevenueTracker*> _revenueTrackers;
};

}  // namespace Velmora
