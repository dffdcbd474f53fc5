/*
 * Erases what the app keeps of the player on the device and checks that it is gone. The
 * constructor fills a table that pairs file names with the action that clears them. ClearAll runs
 * the rows in order, and RequireGone then searches the data folder for leftovers. A failed row is
 * logged and the rest still run, so one bool tells the caller whether everything went well.
 */
#include "Features/Shell/Settings/PlayerDataStores.h"

#include "Engine/Assets/Preferences.h"
#include "Engine/Core/Console.h"
#include "Engine/Core/Format.h"
#include "Features/Common/Content/ContentCache.h"
#include "Features/Common/Device/DeviceDataProvider.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Economy/Ads/AdsDataRepository.h"
#include "Features/Economy/SpecialOffer/SpecialOfferDataProvider.h"
#include "Features/Modes/Trivia/Progress/TriviaProgressDataProvider.h"
#include "Features/Puzzle/DoubleSidedTiles/DoubleSidedTileService.h"
#include "Features/Puzzle/Keys/ChestQuestService.h"
#include "Modules/Analytics/InHouseAnalyticsInitializer.h"
#include "Modules/RemoteSegmentation/RemoteSegmentation.h"
#include "Platform/CrashReporter.h"

namespace Tilvane {

namespace fs = std::filesystem;
using namespace Velmora::StoragePaths;

namespace {
// Without a dot, find gives npos and the whole name stays: "event_stream" is unchanged, while
// "preferences.json" and "preferences.json.bak" both become "preferences".
std::string NameUpToDot(const std::string& file) { return file.substr(0, file.find('.')); }
}  // namespace

PlayerDataStores::PlayerDataStores(Engine::Container& services, const Velmora::DataFolder& folder)
    : _folder(folder) {
  // Service is deduced from the method pointer and looked up at once, so the services are resolved
  // while the table is built, not when the data is deleted.
  const auto call = [&]<class Service>(void (Service::*clear)()) {
    return std::bind_front(clear, &services.Get<Service>());
  };
  stores = {
      // First, so that nothing that follows is recorded as an event.
      {{"event_stream"}, call(&Velmora::IInHouseAnalyticsCleaner::Clear)},
      {{FileContentProviderSaveKey, "Content"}, call(&ContentCache::Clear)},
      {{FileUserStorageKey}, call(&UserDataProvider::ClearData)},
      {{FileDeviceDataStorageKey}, call(&DeviceDataProvider::Clear)},
      {{FileChestQuestKey}, call(&IChestQuestService::ClearData)},
      {{FileSpecialOfferKey}, call(&SpecialOfferDataProvider::ClearData)},
      {{FileTriviaDataKey}, call(&Trivia::TriviaProgressDataProvider::ClearAllData)},
      {{FileDoubleSidedTileKey}, call(&DoubleSidedTileService::ClearAllData)},
      {{FileAdsDataStorageKey}, call(&AdsDataRepository::Clear)},
      {{"preferences.json"}, call(&Engine::Preferences::DeleteAll)},
      {{Velmora::CrashReporter::Folder},
       [this, &crashes = services.Get<Velmora::CrashReporter>()] {
         // Collection goes off before the folder is removed, so that new reports don't fill it
         // again. For remove_all a missing folder is no error.
         crashes.SetCollectionEnabled(false);
         fs::remove_all(_folder.path / Velmora::CrashReporter::Folder);
       }},
      {{"remote_config_data.config"}, call(&Velmora::IRemoteSegmentationInitialization::Clear)},
  };
}

bool PlayerDataStores::ClearAll() const {
  bool isAllGone = true;
  for (const Store& store : stores) {
    try {
      // When this throws, the files of the row are not checked; the row counts as failed either
      // way.
      store.clear();
      // Most stores only log a file that they can't delete.
      for (const std::string& file : store.files) RequireGone(file);
    } catch (...) {
      isAllGone = false;
      Engine::Console::Write(Engine::ConsoleLevel::Error,
                             Engine::Fill("Error during delete my data. {0}",
                                          Engine::Console::Describe(std::current_exception())));
    }
  }
  return isAllGone;
}

void PlayerDataStores::RequireGone(const std::string& file) const {
  for (const fs::path& path : fs::directory_iterator(_folder.path)) {
    // An emptied file or folder counts as gone. Only the top level of the data folder is searched.
    if (NameUpToDot(path.filename().string()) == NameUpToDot(file) && !fs::is_empty(path)) {
      throw std::runtime_error(path.filename().string() + " is still there.");
    }
  }
}

}  // namespace Tilvane
