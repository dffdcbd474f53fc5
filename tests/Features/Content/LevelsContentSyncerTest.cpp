/*
 * Looks up levels by number in the shipped catalog, under different languages.
 */
#include <gtest/gtest.h>

#include "Features/Content/LevelsContentSyncer.h"
#include "Features/Localization/LocalizationGlobal.h"

namespace Tilvane {
namespace {

TEST(LevelsContentSyncerTest, GivesWhatTheGameShipsInThePlayersLanguage) {
  const Engine::Catalog catalog(TILVANE_ASSETS);
  DefaultLevelsContentSyncer levels(catalog);
  LocalizationGlobal::UpdateLocale({"de"});
  EXPECT_EQ(levels.GetLevelData(7).uuid, "de-6x4-7");
  LocalizationGlobal::UpdateLocale({"pl"});
  // Without Polish levels the English ones are used.
  EXPECT_EQ(levels.GetLevelData(7).uuid, "en-6x4-7");
  // Numbers outside the range are moved to its nearest end: 0 to the first level, 9999 to the
  // last.
  EXPECT_EQ(levels.GetLevelData(0).uuid, "en-6x4-1");
  EXPECT_EQ(levels.GetLevelData(9999).orderNum, levels.LevelsCount());
  EXPECT_THROW(EventsLevelsContentSyncer(catalog).GetLevelData(1), std::runtime_error);
}

}  // namespace
}  // namespace Tilvane
