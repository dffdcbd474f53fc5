#pragma once

#include "Modules/Ads/AdsEcpmProvider.h"
#include "Modules/Storage/SavedRecord.h"

namespace Tilvane {

struct AdsData {
  double lastReceivedAdsEcpm = 0;
  RECORD_FIELDS(lastReceivedAdsEcpm)
};

// Keeps the eCPM of the last loaded ad, which the login sends.
class AdsDataRepository : public Velmora::IAdsEcpmProvider {
 public:
  explicit AdsDataRepository(Velmora::IStorage& storage);

  void Load();
  void Save();
  void Clear();  // deletes the file; the next eCPM is saved again

  double AdEcpm() const override { return _adsData->lastReceivedAdsEcpm; }
  void UpdateEcpm(double ecpm);

 private:
  Velmora::IStorage& _storage;
  Velmora::SavedRecord<AdsData> _adsData;
};

}  // namespace Tilvane
