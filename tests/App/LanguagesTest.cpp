/*
 * Checks that what is on screen follows the player's settings. One test goes through the languages
 * on an open screen and compares its labels with those after a new launch. The other changes the
 * font style, saves it and reads the weight of a tile's word after a launch.
 */
#include <gtest/gtest.h>

#include "Engine/Widgets/Label.h"
#include "Features/Common/Device/DeviceDataProvider.h"
#include "Features/Common/Localization/LocalizationService.h"
#include "Features/Common/Localization/LocalizeStringSimple.h"
#include "Support/Player.h"

namespace Tilvane {
namespace {

// Walks the tree depth first, parents before children, so two readings of the same screen can be
// compared as lists.
std::vector<Engine::Label*> LabelsIn(const Engine::SceneObject& object) {
  std::vector<Engine::Label*> labels;
  if (auto* label = object.Find<Engine::Label>()) labels.push_back(label);
  for (const auto& child : object.Children()) {
    for (Engine::Label* label : LabelsIn(*child)) labels.push_back(label);
  }
  return labels;
}

// But for what is not the game's own, like the words of a level.
std::vector<std::string> TextsOf(Game& game) {
  std::vector<std::string> texts;
  for (const Engine::Label* label : LabelsIn(game.Scene().Root())) {
    if (label->Object().Find<LocalizeStringSimple>()) texts.push_back(label->Text());
  }
  return texts;
}

TEST(LanguagesTest, AnOpenScreenSpeaksTheNewLanguageAtOnce) {
  Player player;
  // Looked up at each use, so that no reference is kept across a launch.
  const auto localization = [&]() -> ILocalizationService& {
    return player.TheGame().Services().Get<ILocalizationService>();
  };
  const std::vector<GameLanguage> languages = localization().GetAvailableLocales();
  EXPECT_EQ(languages.size(), LocalizationConstants::LanguagesMapping.size());
  for (const GameLanguage language : languages) {
    // Switching to the current language would change no text and fail the comparison below.
    if (language == localization().CurrentLanguage()) continue;
    SCOPED_TRACE(LocalizationConstants::ToLocaleStr(language));
    const auto before = TextsOf(player.TheGame());
    EXPECT_TRUE(localization().TrySetLanguage(language));
    const auto after = TextsOf(player.TheGame());
    EXPECT_NE(before, after);
    // The launch builds the screen in the new language from the start; a label that missed the
    // switch would differ here.
    player.Launch();
    EXPECT_EQ(after, TextsOf(player.TheGame()));
  }
}

TEST(LanguagesTest, WordsOnTilesHaveTheChosenStyle) {
  Player player;
  const auto weight = [&] {
    return player.Find("tiles")->Children().front()->Get<Engine::Label>("word").Style().weight;
  };
  EXPECT_EQ(weight(), 800);
  auto& device = player.TheGame().Services().Get<DeviceDataProvider>();
  device.DeviceData().fontData.SetFontStyle(Device::FontType::Standard);
  device.Save();
  player.Launch();
  EXPECT_EQ(weight(), 500);
}

}  // namespace
}  // namespace Tilvane
