/*
 * Loads the offers' saved record on first use and hands out that one instance, so changes made
 * through SavedData are seen by later readers before they are saved.
 */
#include "Features/Economy/SpecialOffer/SpecialOfferDataProvider.h"

#include <utility>

namespace Tilvane {

SpecialOfferSavedData& SpecialOfferDataProvider::SavedData() const {
  ReadData();
  return *_data;
}

void SpecialOfferDataProvider::ReadData() const {
  if (!std::exchange(_isRead, true)) _data.Load();
}

void SpecialOfferDataProvider::ClearData() {
  // Keeps a later SavedData from loading the record again.
  _isRead = true;
  _data.Clear();
}

std::optional<Velmora::DateTime> SpecialOfferDataProvider::FirstPurchaseTime() const {
  const auto& data = SavedData().starterPackData;
  return data.isAnyStoreItemOpened ? std::optional(data.firstStoreItemOpenDateTime) : std::nullopt;
}

}  // namespace Tilvane
