/*
 * Goes through the configured events and checks that the content of each is complete. The catalog
 * answers for an icon and three pictures, and the level syncer, once an event is selected, gives
 * its last level in each configured language.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Engine/Text/Letters.h"
#include "Features/Common/Config/ConfigProviders.h"
#include "Features/Common/Content/EventTheme.h"
#include "Features/Common/Content/LevelsContentSyncer.h"
#include "Features/Common/Localization/LocalizationGlobal.h"
#include "Support/Player.h"

namespace Tilvane {
namespace {

TEST(ShippedEventsTest, EveryEventHasItsPicturesAndFiftyLevelsInEveryLanguage) {
  Player player;
  const Config::EventsConfig config = player.Get<EventsDataConfigProvider>().Config();
  const auto& catalog = player.Get<Engine::Catalog>();
  auto& levels = player.Get<EventsLevelsContentSyncer>();
  for (const Config::EventConfig& event : config.events) {
    const std::string theme = ThemeOfEvent(event.idTitle);
    EXPECT_TRUE(catalog.Has("art/EventIcon_" + theme)) << theme;
    for (const char* part : {"_0", "_1", "_2"})
      EXPECT_TRUE(catalog.Has("gallery/EventPicture_" + theme + part)) << theme << part;
    levels.SelectEvent(event.idTitle);
    for (const std::string& locale : config.locale) {
      // The locale is global and is set before the level is fetched; its code is lowered for this,
      // while the level has to carry it as the configuration spells it.
      LocalizationGlobal::UpdateLocale({Engine::ToLower(locale)});
      const LevelInfo last = levels.GetLevelData(levels.LevelsCount());
      EXPECT_EQ(last.themeName, event.idTitle);
      EXPECT_EQ(last.locale, locale);
      EXPECT_EQ(last.levelNumber, 50);
      EXPECT_THAT(last.uuid, testing::HasSubstr(theme));
    }
  }
}

}  // namespace
}  // namespace Tilvane
