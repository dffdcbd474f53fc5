#pragma once

#include "Features/Economy/Currency/CurrencyHints.h"
#include "Modules/Storage/SavedRecord.h"

namespace Tilvane {

struct SpecialOfferSavedData {
  struct StarterPackData {
    Velmora::DateTime starterPackPopupShowDate;  // of any of the three
    bool isAnyStoreItemOpened = false;           // the player has bought something
    Velmora::DateTime firstStoreItemOpenDateTime;

    void Fields(auto& field) {
      field("starter_pack_popup_show_date", starterPackPopupShowDate);
      field("is_any_store_item_opened", isAnyStoreItemOpened);
      field("first_store_item_open_date_time", firstStoreItemOpenDateTime);
    }
  };
  struct NoAdsData {
    bool noAdsPopupShown = false;  // by itself, and the pack has not been bought since

    void Fields(auto& field) { field("no_ads_popup_shown", noAdsPopupShown); }
  };

  double minimalEcpm = 1;  // the lowest of all interstitials
  StarterPackData starterPackData;
  NoAdsData noAdsData;

  void Fields(auto& field) {
    field("minimal_ECPM", minimalEcpm);
    field("starter_pack_data", starterPackData);
    field("no_ads_data", noAdsData);
  }
};

// The offers' own file. Change SavedData() in place, then call SaveData.
class SpecialOfferDataProvider : public IFirstPurchase {
 public:
  explicit SpecialOfferDataProvider(Velmora::IStorage& storage)
      : _data(storage, Velmora::StoragePaths::FileSpecialOfferKey) {}

  SpecialOfferSavedData& SavedData() const;  // reads the file if that is still to do
  void ReadData() const;
  void SaveData() { _data.Save(); }
  void ClearData();  // deletes the file; nothing is saved in the rest of this run

  std::optional<Velmora::DateTime> FirstPurchaseTime() const override;

 private:
  mutable Velmora::SavedRecord<SpecialOfferSavedData> _data;
  mutable bool _isRead = false;
};

}  // namespace Tilvane
