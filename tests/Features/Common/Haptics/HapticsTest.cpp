/*
 * Runs the haptics and appearance services on device settings kept in memory, with a vibrator that
 * writes down the patterns it is told to play. Start loads the settings and initializes a service,
 * so a second call shows what has outlived the first. One test goes through the installer and a
 * scene, to check that presses reach the vibrator.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Engine/Async/TaskScope.h"
#include "Engine/Widgets/Toggle.h"
#include "Features/Common/Appearance/AppearanceService.h"
#include "Features/Common/Haptics/HapticsInstaller.h"
#include "Features/Common/Haptics/HapticsService.h"
#include "Features/Common/Screens/View.h"
#include "Modules/Logging/LogManager.h"
#include "Support/FixedConfigs.h"
#include "Support/MemoryStorage.h"
#include "Support/Stage.h"

namespace Tilvane {
namespace {

using testing::ElementsAre;

struct Phone : Velmora::Vibrator {
  bool IsPlaying() const override { return isPlaying; }
  void Play(int pattern) override { felt.push_back(pattern); }

  bool isPlaying = false;
  std::vector<int> felt;
};

class DeviceSettingsTest : public testing::Test {
 protected:
  // Another start of the game on the same device.
  template <class Service>
  void Start(Service& service) {
    settings.TryLoad();
    work.Start(service.Initialize());
  }

  MemoryStorage storage;
  DeviceDataProvider settings{storage};
  Phone phone;
  Engine::TaskScope work;
};

TEST_F(DeviceSettingsTest, HapticsAreOnUntilThePlayerSwitchesThemOff) {
  HapticsService haptics(settings, phone, Velmora::LogWrapperManager::GetLogger());
  // New settings hold haptics as not enabled and as never changed, yet the first impact is felt,
  // so the stored false counts only after a change.
  Start(haptics);
  haptics.Play(HapticsType::MediumImpact);
  // A pattern that comes while another is playing is dropped, not queued: the warning never
  // reaches felt.
  phone.isPlaying = true;
  haptics.Play(HapticsType::Warning);
  phone.isPlaying = false;
  EXPECT_THAT(phone.felt, ElementsAre(5));

  haptics.SetHapticsEnabled(false);
  Start(haptics);
  haptics.Play(HapticsType::MediumImpact);
  EXPECT_THAT(phone.felt, ElementsAre(5));
}

TEST_F(DeviceSettingsTest, AClickFeelsAsThePlayerHasChosen) {
  HapticsService haptics(settings, phone, Velmora::LogWrapperManager::GetLogger());
  Start(haptics);
  haptics.PlayWithAutoCorrectionHapticsStrength(HapticsType::LightImpact);
  haptics.SetHapticClickType(6);
  haptics.PlayWithAutoCorrectionHapticsStrength(HapticsType::LightImpact);
  haptics.PlayWithAutoCorrectionHapticsStrength(HapticsType::Success);
  haptics.SetHapticClickType(12);
  haptics.PlayWithAutoCorrectionHapticsStrength(HapticsType::LightImpact);
  // Of four plays two are felt: 0, the type at the start, and 6, the one chosen. The success and
  // the click under type 12 add nothing.
  EXPECT_THAT(phone.felt, ElementsAre(0, 6));
}

TEST_F(DeviceSettingsTest, WhateverIsPressedVibrates) {
  Stage stage(R"(<Column>
    <Button name="plain"/>
    <Button name="booster" style="booster"/>
    <Switch name="switch"/>
  </Column>)");
  Engine::ContainerBuilder builder;
  builder.Instance(settings);
  builder.Instance(Velmora::LogWrapperManager::GetLogger());
  HapticsInstaller::Install(builder);
  // Replace follows Install, so that the phone takes the place of what has been registered, and
  // precedes Build, which makes the services.
  builder.Replace<Velmora::Vibrator>(phone);
  const auto services = builder.Build();
  Start(services->Get<Velmora::IBootstrapInitialize>());
  services->Get<IView>().AddTo(stage.templates);

  const Engine::SceneObject& column = stage.Create();
  column.Get<Engine::Button>("booster").Clicked();
  EXPECT_EQ(phone.felt.size(), 0);
  column.Get<Engine::Button>("plain").Clicked();
  EXPECT_EQ(phone.felt.size(), 1);
  column.Get<Engine::Toggle>("switch").SetOn(true);
  EXPECT_EQ(phone.felt.size(), 2);
  // On an inactive switch a change of the value is not a press, so the count stays at 2.
  column.Get("switch").SetActive(false);
  column.Get<Engine::Toggle>("switch").SetOn(false);
  EXPECT_EQ(phone.felt.size(), 2);
}

TEST_F(DeviceSettingsTest, TheGameStartsInItsPresentLook) {
  const FixedConfigs configs;
  AppearanceService appearance(configs, settings);
  settings.TryLoad();
  settings.DeviceData().appearanceData.ChangeAppearance(AppearanceType::Wood);
  settings.Save();
  // Start loads the saved Wood again, so it is the service's initialization that moves to Redesign
  // and clears the mark of a change.
  Start(appearance);
  EXPECT_EQ(appearance.CurrentAppearance(), AppearanceType::Redesign);
  EXPECT_FALSE(settings.DeviceData().appearanceData.hasChanged);
}

}  // namespace
}  // namespace Tilvane
