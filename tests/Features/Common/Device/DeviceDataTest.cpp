/*
 * Drives the device data provider against a storage in memory and compares the exact text it
 * writes. Settings pass from the provider to the storage, are wiped in memory and come back
 * through TryLoad, and a file with an older key for the notifications is read as well.
 */
#include <gtest/gtest.h>

#include "Features/Common/Device/DeviceDataProvider.h"
#include "Support/MemoryStorage.h"

namespace Tilvane {
namespace {

TEST(DeviceDataTest, SettingsOutliveTheRun) {
  MemoryStorage storage;
  std::string& file = storage.texts["device_data.sav"];
  DeviceDataProvider device(storage);
  int loaded = 0;
  const auto connection = device.Loaded.Subscribe([&] { ++loaded; });
  device.TryLoad();
  EXPECT_EQ(loaded, 1);
  device.Save();
  EXPECT_EQ(
      file,
      R"({"_rateUsData":{"_isPlayerLoyal":true,"_lastAskOnObjects":0,"_hasPlayerLoyaltyAnswer":false},)"
      R"("notificationSaveData":{"_sessionNotificationId":-1},)"
      R"("_audioData":{"_isMusicEnabled":true,"_isSfxEnabled":true},)"
      R"("_appearanceData":{"_currentAppearance":3,"_isNew":true,"_hasChanged":false},)"
      R"("_fontData":{"_currentFontStyle":1,"_wasFontStyleChanged":false},)"
      R"("_levelSequenceData":{"_isAlternativeSequence":false,"_hasShownLevelChangePopup":false},)"
      R"("_hapticsData":{"_isHapticEnabled":false,"_wasEnablingChanged":false,"_hapticsClickType":0}})");

  // The file above says that the player is loyal, but its flag for an answer is false, so there is
  // no value until SetLoyalty gives one.
  EXPECT_EQ(device.DeviceData().rateUsData.IsPlayerLoyal(), std::nullopt);
  device.DeviceData().rateUsData.SetLoyalty(false);
  device.DeviceData().appearanceData.ChangeAppearance(Device::AppearanceType::Light);
  device.UpdateNotificationId(2);
  // No Save follows the three changes, so what TryLoad brings back must have been stored by those
  // calls themselves.
  device.DeviceData() = {};
  device.TryLoad();
  EXPECT_EQ(device.DeviceData().rateUsData.IsPlayerLoyal(), false);
  EXPECT_EQ(device.DeviceData().appearanceData.currentAppearance, Device::AppearanceType::Light);
  EXPECT_EQ(device.DeviceData().notificationSaveData.lastSessionNotificationId, 2);

  device.Clear();
  // Saving after Clear must not bring the file back.
  device.Save();
  EXPECT_TRUE(storage.texts.empty());
}

TEST(DeviceDataTest, ReadsTheNotificationsUnderTheirOlderName) {
  MemoryStorage storage;
  storage.texts["device_data.sav"] = R"({"_notificationData":{"_sessionNotificationId":4}})";
  DeviceDataProvider device(storage);
  device.TryLoad();
  EXPECT_EQ(device.DeviceData().notificationSaveData.lastSessionNotificationId, 4);
}

}  // namespace
}  // namespace Tilvane
