/*
 * Wraps the saved record of ads data: UpdateEcpm saves at once, and Clear loads again after
 * deleting, so that memory follows the storage.
 */
#include "Features/Economy/Ads/AdsDataRepository.h"

namespace Tilvane {

AdsDataRepository::AdsDataRepository(Velmora::IStorage& storage)
    : _storage(storage), _adsData(storage, Velmora::StoragePaths::FileAdsDataStorageKey) {}

void AdsDataRepository::Load() { _adsData.Load(); }

void AdsDataRepository::Save() { _adsData.Save(); }

void AdsDataRepository::Clear() {
  _storage.Delete(Velmora::StoragePaths::FileAdsDataStorageKey);
  Load();
}

void AdsDataRepository::UpdateEcpm(double ecpm) {
  _adsData->lastReceivedAdsEcpm = ecpm;
  Save();
}

}  // namespace Tilvane
