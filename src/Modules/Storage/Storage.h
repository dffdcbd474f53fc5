#pragma once

#include <functional>
#include <string>

#include "Engine/Core/Signal.h"

namespace Velmora {

// Stores texts by key; a key is a file name in the data folder. Main thread only.
class IStorage {
 public:
  virtual ~IStorage() = default;

  // Offers the text that was written last and, where that is refused, the one before it. A refused text is
  // set aside, never lost. False where there is none, or none is accepted. After an I/O error the key is not
  // written in this run, so that the next run finds the file as it was.
  virtual bool Read(const std::string& key, const std::function<bool(const std::string& text)>& accept) = 0;

  // newValue fills an empty text when the frame ends, once however often this was called, and a worker writes
  // it. Texts that change in one frame reach the disk together or not at all. A failure is logged and tried
  // again; until then the files keep what they had.
  virtual void Write(const std::string& key, std::function<void(std::string& text)> newValue) = 0;

  virtual void Delete(const std::string& key) = 0;

  // Returns when everything is on the disk: before the application is paused, and when it ends.
  virtual void Flush() = 0;

  // Raised for every failed attempt to save once several have failed in a row.
  Engine::Signal<> SavingKeepsFailing;
};

namespace StoragePaths {
inline constexpr const char* FileUserStorageKey = "user_data.sav";
inline constexpr const char* FileDeviceDataStorageKey = "device_data.sav";
inline constexpr const char* FileAdsDataStorageKey = "ads_data.sav";
inline constexpr const char* FileContentProviderSaveKey = "content_provider_save_key.sav";
inline constexpr const char* FileChestQuestKey = "chest_quest_data.sav";
inline constexpr const char* FileDoubleSidedTileKey = "double_sided_tile_data.sav";
inline constexpr const char* FileSpecialOfferKey = "special_offer_data.sav";
inline constexpr const char* FileTriviaDataKey = "trivia_progress_data.sav";

// The preference keys under which earlier versions stored three of these texts.
inline constexpr const char* PrefsUserStorageKey = "UserData";
inline constexpr const char* PrefsDeviceDataStorageKey = "DeviceData";
inline constexpr const char* PrefsContentProviderSaveKey = "ContentProviderSaveKey";
}  // namespace StoragePaths

}  // namespace Velmora
