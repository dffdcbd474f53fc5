// Starts the game's records with any bytes for files, plays on, and expects the next start to find what was
// saved. For longer: build/test/tests/SavedFilesFuzz -seed_inputs=tests/Features/Common/User/user_data.json
// -close_fd_mask=3

#include <cstdlib>

#include "Engine/Async/TaskScope.h"
#include "Features/Common/Device/DeviceDataProvider.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Support/FixedConfigs.h"
#include "Support/MemoryStorage.h"

using namespace Tilvane;

namespace {

// Stands in for the real level list: three levels, and the same default-made data for whichever
// one is asked for, so that what varies from run to run is the input bytes.
struct Levels : ILevelsConverterHandler {
  int LevelsCount() override { return 3; }
  LevelInfo GetLevelData(int) override { return {}; }
};

void PlayOn(UserDataProvider& users) {
  users.UpdateLevelId();
  users.LevelNumInMap();
  users.LevelNum();
  users.SelectDailyLevelData("01062025");
  users.LevelData()->CategoriesLeftCount();
  users.SelectEventLevelData(1, 1);
  users.SelectPictureLevelData();
  users.IncreaseLimitationTimeLimit(30);
  users.LimitationTimeLeft();
  users.UserData().eventsData.LevelsStages();
  users.UserData().currencyData.balance.AddFree(100);
  users.UserData().currencyData.balance.Spend(50);
  users.UserData().boosterData->ChangeColorHint(1);
  users.Save();
}

}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const char* bytes, std::size_t size) {
  MemoryStorage storage;
  // A reference into the storage, so after PlayOn has saved, the same name reads the new text.
  // Adding the device's entry below must therefore leave references to existing entries valid.
  std::string& file = storage.texts["user_data.sav"];
  file.assign(bytes, size);
  storage.texts["device_data.sav"] = file;
  DeviceDataProvider device(storage);
  device.TryLoad();

  Levels levels;
  FixedConfigs configs;
  Engine::Random random;
  UserDataProvider users(storage, levels, configs, random);
  Engine::TaskScope scope;
  scope.Start(users.Initialize());
  PlayOn(users);

  Record::UserData next;
  // The saved text must parse, and writing the parsed record must give the same bytes again. A
  // field lost or changed on the way shows up as a difference, and the abort makes the fuzzer keep
  // the input.
  if (!Velmora::FromJson(file, next) || Velmora::ToJson(next) != file) std::abort();
  return 0;
}
