/*
 * Checks game audio from the sound table up to the installed feature, with a recording speaker in
 * place of a device. The first fixture drives an SfxPlayer directly and advances the loop to see
 * when sounds start. The second installs the feature in a container, registers its views with the
 * stage's templates and then presses, shows and switches things. Both judge by what reached the
 * speaker: names played, music volume and decibels.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Engine/Core/Console.h"
#include "Engine/Widgets/Toggle.h"
#include "Features/Common/Audio/AudioInitializer.h"
#include "Features/Common/Audio/AudioInstaller.h"
#include "Features/Common/Audio/AudioMixerController.h"
#include "Features/Common/Audio/SfxPlayer.h"
#include "Features/Common/Device/DeviceDataProvider.h"
#include "Features/Common/Screens/View.h"
#include "Modules/Logging/LogManager.h"
#include "Support/MemoryStorage.h"
#include "Support/RecordingSpeaker.h"
#include "Support/ShippedAssets.h"
#include "Support/Stage.h"

namespace Tilvane {
namespace {

using Engine::SoundGroup;
using testing::ElementsAre;
using testing::HasSubstr;

class SfxPlayerTest : public testing::Test {
 public:
  SfxPlayerTest() {
    // The speaker has no real sounds to measure, so the test states how long these last, in
    // seconds.
    speaker.lengths = {{"sounds/HintUse", 1.3}, {"sounds/PopupOpened", 0.5}};
    _errors = Engine::Console::Written().Subscribe([this](const auto& line) { errors += line.text; });
  }

  Engine::Loop loop;
  RecordingSpeaker speaker;
  std::string errors;
  Velmora::ILogger& logger = Velmora::LogWrapperManager::GetLogger();
  // Optional, so that a test can replace the player or end its life early.
  std::optional<SfxPlayer> player{std::in_place, speaker, loop, logger, SfxPresets()};
  // Declared after the player and so destroyed before it, which stops running sequences while the
  // player still exists.
  Engine::TaskScope work;

 private:
  Engine::Connection _errors;
};

TEST_F(SfxPlayerTest, ASequencePlaysInItsOwnTime) {
  // The first step holds the next back for 0.3 seconds, though its sound lasts 0.5. The second has
  // no time of its own and lasts as long as its sound: 0.3 + 1.3 = 1.6, so the work is busy at
  // 1.56 and idle at 1.66.
  work.Start(player->PlaySequenceAsync({{SfxPresetId::PopupOpened, 0.3f}, {SfxPresetId::HintUse}}));
  loop.Advance(0.29);
  EXPECT_THAT(speaker.played, ElementsAre("sounds/PopupOpened"));
  loop.Advance(0.02);
  EXPECT_THAT(speaker.played, ElementsAre("sounds/PopupOpened", "sounds/HintUse"));
  loop.Advance(1.25);
  EXPECT_FALSE(work.IsIdle());
  loop.Advance(0.1);
  EXPECT_TRUE(work.IsIdle());
}

TEST_F(SfxPlayerTest, ADelayIsGameTime) {
  // At half speed the 1100 ms take 2.2 seconds of the loop's time: silent at 2.1, heard at 2.3.
  loop.SetTimeScale(0.5);
  work.Start(player->PlayWithDelay(SfxPresetId::ValidationPicture, 1100));
  loop.Advance(2.1);
  EXPECT_THAT(speaker.played, ElementsAre());
  loop.Advance(0.2);
  EXPECT_THAT(speaker.played, ElementsAre("sounds/ValidationPicture"));
}

TEST_F(SfxPlayerTest, FaultsInTheTableAreLoggedAndHarmless) {
  // Of two presets with one id the first is kept, as the sound played at the end shows.
  player.emplace(
      speaker, loop, logger,
      std::vector<SfxPreset>{{SfxPresetId::UIClick, {"first"}}, {SfxPresetId::UIClick, {"second"}}});
  EXPECT_THAT(errors, HasSubstr("SfxPlayer has preset UIClick twice"));
  // The missing HintUse is skipped and the sequence goes on to UIClick.
  player->PlaySequence({{SfxPresetId::HintUse}, {SfxPresetId::UIClick}});
  EXPECT_THAT(errors, HasSubstr("SfxPlayer couldn't find preset HintUse"));
  EXPECT_THAT(speaker.played, ElementsAre("first"));
}

TEST_F(SfxPlayerTest, IsReachedWithoutInjectionWhileItLives) {
  SfxPlayerService::Player().Play(SfxPresetId::UIClick);
  player.reset();
  // With the player gone the call is still allowed and plays nothing, so only the first one is
  // recorded.
  SfxPlayerService::Player().Play(SfxPresetId::UIClick);
  EXPECT_THAT(speaker.played, ElementsAre("sounds/UIClick"));
}

// The whole feature, but for the device's speaker.
class AudioTest : public testing::Test {
 public:
  AudioTest() {
    Engine::ContainerBuilder builder;
    builder.Instance(stage.loop);
    builder.Instance(catalog);
    builder.Instance(stage.templates);
    builder.Instance(Velmora::LogWrapperManager::GetLogger());
    builder.Instance(device);
    AudioInstaller::Install(builder);
    // This has to follow Install, which registers the speaker to be replaced, and precede Build.
    builder.Replace<Engine::ISpeaker>(speaker);
    services = builder.Build();
    // The views must be known to the templates before a test creates the stage, or the sound
    // attributes would have nobody to act on them.
    for (const IView* view : services->Get<Engine::All<IView>>()) view->AddTo(stage.templates);
  }

  Stage stage{R"(<Column>
    <Button name="plain"/>
    <Button name="other" sound="HintUse"/>
    <Button name="silent" sound="None"/>
    <Switch name="switch"/>
    <Object name="stars" enterSound="HintUse" active="no"/>
    <Object name="row" enterSound="yes" active="no"/>
  </Column>)"};
  Engine::Catalog catalog{ShippedAssets()};
  MemoryStorage storage;
  DeviceDataProvider device{storage};
  RecordingSpeaker speaker;
  std::unique_ptr<Engine::Container> services;
};

TEST_F(AudioTest, WhateverIsPressedSounds) {
  const Engine::SceneObject& column = stage.Create();
  for (const char* name : {"plain", "other", "silent"}) column.Get<Engine::Button>(name).Clicked();
  column.Get<Engine::Toggle>("switch").SetOn(true);
  // The silent button adds nothing: the last click comes from the switch.
  EXPECT_THAT(speaker.played, ElementsAre("sounds/UIClick", "sounds/HintUse", "sounds/UIClick"));
}

TEST_F(AudioTest, AnEnterSoundPlaysEachTimeItsObjectAppears) {
  const Engine::SceneObject& column = stage.Create();
  // Hiding makes no sound, so three changes give two.
  for (const bool isActive : {true, false, true}) column.Get("stars").SetActive(isActive);
  column.Get("row").SetActive(true);
  // An enterSound of "yes" names no preset and stands for ValidationColor.
  EXPECT_THAT(speaker.played, ElementsAre("sounds/HintUse", "sounds/HintUse", "sounds/ValidationColor"));
}

TEST_F(AudioTest, MusicFadesIn) {
  Engine::TaskScope work;
  work.Start(services->Get<AudioInitializer>().Initialize());
  EXPECT_EQ(speaker.music, "sounds/Music1");
  stage.loop.Advance(0.5);
  // The music already plays but is held at zero for a while before it rises. The target is reached
  // by 5.6 seconds.
  EXPECT_EQ(speaker.musicVolume, 0);
  stage.loop.Advance(2.5);
  EXPECT_GT(speaker.musicVolume, 0.2f);
  stage.loop.Advance(2.6);
  EXPECT_EQ(speaker.musicVolume, MusicPlayer::VolumeTarget);
}

TEST_F(AudioTest, ThePlayersSwitchesMoveTheMixer) {
  storage.texts["device_data.sav"] = R"({"_audioData":{"_isMusicEnabled":false,"_isSfxEnabled":false}})";
  // Loading alone must reach the mixer; nothing asks for the settings first.
  device.TryLoad();
  EXPECT_EQ(speaker.decibels[SoundGroup::Music], -80);
  EXPECT_EQ(speaker.decibels[SoundGroup::Effects], -80);

  auto& settings = services->Get<IAudioSettings>();
  settings.SetIsMusicEnalbed(true);
  settings.SetIsSfxEnalbed(true);
  EXPECT_EQ(speaker.decibels[SoundGroup::Effects], 0);
  settings.SetIsSfxEnalbed(false);
  EXPECT_EQ(speaker.decibels[SoundGroup::Music], 0);
  EXPECT_EQ(speaker.decibels[SoundGroup::Effects], -80);
  // The mixer follows a switch at once, but the stored text stays as it was until Save.
  EXPECT_THAT(storage.texts["device_data.sav"], HasSubstr(R"("_isMusicEnabled":false)"));
  settings.Save();
  EXPECT_THAT(storage.texts["device_data.sav"], HasSubstr(R"("_isMusicEnabled":true,"_isSfxEnabled":false)"));

  auto& mixer = services->Get<AudioMixerController>();
  // Half volume is -2.5 dB here, not the -6 of 20 * log10(0.5), so the curve is the mixer's own.
  // Zero is -80 instead of minus infinity, and volumes outside 0 to 1 count as the nearer end.
  const std::vector<std::pair<float, float>> curve = {{0.5f, -2.5f}, {1, 0}, {0, -80}, {-1, -80}, {2, 0}};
  for (const auto& [volume, decibels] : curve) {
    mixer.SetVolume(SoundGroup::Music, volume);
    EXPECT_NEAR(speaker.decibels[SoundGroup::Music], decibels, 1e-4f);
  }
}

}  // namespace
}  // namespace Tilvane
