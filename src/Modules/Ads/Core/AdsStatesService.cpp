/*
 * Maps a floor index to a load state and to a readable part of an ad unit's name. Both lookups
 * read one table, ordered from the highest floor down, so a row's position is its floor index.
 * They differ past the end of the table: the state falls back to the last row, while the name
 * stays as it was.
 */
#include "Modules/Ads/Core/AdsStatesService.h"

#include <algorithm>
#include <array>

#include "Engine/Core/EnumName.h"
#include "Modules/Ads/AdsSettings.h"

namespace Velmora {

namespace {

struct Floor {
  AdsStates state;
  const char* name;
};

constexpr std::array Floors{Floor{AdsStates::LoadingFloorHigh, "High Floor"},
                            Floor{AdsStates::LoadingFloorMid, "Mid Floor"},
                            Floor{AdsStates::LoadingFloorNo, "No Floor"}};

const char* PlatformName(RuntimePlatform platform) {
  if (platform == RuntimePlatform::IPhone) return "iOS";
  return platform == RuntimePlatform::Android ? "Android" : "Unknown";
}

}  // namespace

void AdsStatesService::SetFloorState(AdElementType type, std::size_t floorIndex) {
  // An index of 5 becomes min(5, 2) = 2 and gives LoadingFloorNo.
  SetState(type, Floors[std::min(floorIndex, Floors.size() - 1)].state);
}

AdUnitNameBuilder::AdUnitNameBuilder(const AdsSettings& settings)
    : _nameWithPlatform(settings.productName + " " + PlatformName(settings.platform)) {}

std::string AdUnitNameBuilder::BuildAdUnitName(AdElementType type) const {
  const std::string name = _nameWithPlatform + " " + Engine::NameOf(type);
  // Without a floor name the separating space is left out too.
  return _floorNames[type].empty() ? name : name + " " + _floorNames[type];
}

void AdUnitNameBuilder::SetFloorName(AdElementType type, std::size_t floorIndex) {
  if (floorIndex < Floors.size()) _floorNames[type] = Floors[floorIndex].name;
}

}  // namespace Velmora
