/*
 * Checks that blanks depend on the level's own locale: the same level is ciphered twice, with the
 * interface switched to Russian in between, and both results have to be equal.
 */
#include <gtest/gtest.h>

#include "Support/LevelServices.h"
#include "Support/SoundLevel.h"

namespace Tilvane {
namespace {

TEST(CipherWordsProviderTest, BlanksFollowTheAlphabetOfTheWordsNotOfTheInterface) {
  Device device;
  // Both locales are enabled, so the switch to Russian can't simply turn blanks off.
  ASSERT_TRUE(Velmora::FromJson(R"({"enabled":true,"locale":["EN","RU"],"levelsBalance":[)"
                                R"({"id":"6x4","balance":[{"categoryCount":1,"blanksWordCount":3}]}]})",
                                device.configs->blanksData));
  LevelServices services(device);
  LevelInfo level = SoundLevel("English");
  level.blanks = true;
  level.locale = "EN";
  level.cells[0].word = "Strawberry";
  level.cells[1].word = "Pineapple";
  level.cells[2].word = "Mandarin";
  const auto inEnglish = services.cipherWords.GetCipherWordsForCurrentLevel(level);
  ASSERT_EQ(inEnglish.words.size(), 3);
  LocalizationGlobal::UpdateLocale({"ru"});
  EXPECT_EQ(services.cipherWords.GetCipherWordsForCurrentLevel(level), inEnglish);
}

}  // namespace
}  // namespace Tilvane
