#pragma once

#include "Engine/Core/Signal.h"
#include "Features/Common/Device/DeviceData.h"
#include "Modules/Storage/SavedRecord.h"

namespace Tilvane {

// The device's settings. Features change their own part of DeviceData() in place and then call Save.
class DeviceDataProvider {
 public:
  explicit DeviceDataProvider(Velmora::IStorage& storage)
      : _data(storage, Velmora::StoragePaths::FileDeviceDataStorageKey) {}

  Device::DeviceData& DeviceData() { return *_data; }

  void TryLoad() {
    _data.Load();
    Loaded();
  }
  Engine::Signal<> Loaded;

  void Save() { _data.Save(); }
  // Deletes the file; nothing is saved in the rest of this run.
  void Clear() { _data.Clear(); }

  void UpdateNotificationId(int id) {
    _data->notificationSaveData.lastSessionNotificationId = id;
    Save();
  }

 private:
  Velmora::SavedRecord<Device::DeviceData> _data;
};

}  // namespace Tilvane
