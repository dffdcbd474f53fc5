/*
 * Sets the global locale and checks upper case and reversed words under Turkish and Italian rules.
 */
#include <gtest/gtest.h>

#include "Features/Common/Localization/LocalCase.h"
#include "Features/Common/Localization/LocalizationGlobal.h"
#include "Features/Puzzle/CipherWords/CipherWordsGenerator.h"

namespace Tilvane {
namespace {

TEST(LocalCaseTest, OnlyTurkishKeepsTheDotOfItsI) {
  LocalizationGlobal::UpdateLocale({"tr"});
  EXPECT_EQ(ToLocalUpper("Çiftlik hayvanları"), "ÇİFTLİK HAYVANLARI");
  // The word is reversed and the capital moves to the new first letter: ipriK becomes İprik, not
  // Iprik.
  EXPECT_EQ(GenerateAnanim("Kirpi"), "İprik");
  EXPECT_EQ(GenerateAnanim("Irmak"), "Kamrı");

  LocalizationGlobal::UpdateLocale({"it"});
  EXPECT_EQ(ToLocalUpper("Città"), "CITTÀ");
  EXPECT_EQ(GenerateAnanim("Isola"), "Alosi");
}

}  // namespace
}  // namespace Tilvane
