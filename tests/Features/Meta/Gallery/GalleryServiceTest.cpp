/*
 * Tests the reward gallery from ids to pictures. Unlocking stores ids in the user record, and the
 * service joins them with the configured catalogue to list titled items. The icon loader turns an
 * item's icon and type into a catalog key, and its preload finds substitutes for pictures that are
 * missing or damaged. Tests edit the live catalogue and read results and console text.
 */
#include <fstream>
#include <gmock/gmock.h>

#include "Engine/Core/Files.h"
#include "Features/Meta/Gallery/GalleryHelper.h"
#include "Features/Meta/Gallery/GalleryIconLoader.h"
#include "Features/Meta/Gallery/GalleryService.h"
#include "Support/ConsoleLines.h"
#include "Support/LiveConfigs.h"
#include "Support/MenuPlayer.h"

namespace Tilvane {
namespace {

using enum GalleryRewardType;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

Velmora::DateTime Day(const char* text) { return *Velmora::ParseDateTime(text, "yyyy-MM-dd"); }

struct GalleryServiceTest : testing::Test {
  // Fetched anew on each call, so no reference is kept across a Launch.
  GalleryServiceProxy& Gallery() { return player.Get<GalleryServiceProxy>(); }
  std::vector<GalleryRewardDataItem>& Catalogue() { return LiveConfigs(player).galleryData.rewards; }

  std::vector<std::string> IdsOf(GalleryRewardType type) {
    std::vector<std::string> ids;
    for (const GalleryItemInfo& item : Gallery()->GetAcquiredRewards()) {
      if (item.rewardType == type) ids.push_back(item.id);
    }
    return ids;
  }

  MenuPlayer player;
  ConsoleLines console;
};

// Month and year both take two digits in an id, so September 2025 gives 09 and 25. Day names are
// numbered from 1, starting with Sunday.
TEST_F(GalleryServiceTest, IdsAndNamesOfDates) {
  EXPECT_EQ(GalleryHelper::GetRewardIdForMonth(9, 2025), "dc_09_25");
  EXPECT_EQ(GalleryHelper::GetRewardIdForMonth(10, 2025), "dc_10_25");
  EXPECT_EQ(GalleryHelper::GetRewardIdForMonth(Day("2026-12-31")), "dc_12_26");
  EXPECT_EQ(GalleryHelper::GetRewardIdForEvent("27_Kites", 0), "event_27_Kites_0");
  EXPECT_EQ(GalleryExtensions::ToDailyText(Day("2026-03-07")).text, "March 7");
  EXPECT_EQ(GalleryExtensions::GetDayName(1), "Sun");
}

TEST_F(GalleryServiceTest, ARewardIsUnlockedOnceAndStaysWhenItIsNoLongerNew) {
  // The repeated id is recorded once. An id that the catalogue doesn't know is kept too, but it is
  // left out of the acquired list below.
  for (const char* id : {"dc_03_25", "unlisted", "dc_03_25"}) Gallery()->Unlock(id);
  // Launching again shows that the ids come back from the saved record.
  player.Launch();
  EXPECT_THAT(player.User().UserData().rewardsGalleryData.newRewardIds, ElementsAre("dc_03_25", "unlisted"));

  Gallery()->ClearNewRewards();
  player.Launch();
  EXPECT_FALSE(Gallery()->HasNewRewards());
  EXPECT_TRUE(Gallery()->HasReward("unlisted"));
  EXPECT_THAT(Gallery()->GetAcquiredRewards(),
              ElementsAre(testing::Field(&GalleryItemInfo::title, "March 2025")));
}

// Unlocked as E2, C, E1, A: the daily rewards come out sorted by the catalogue as A, C, while the
// events keep E2 before E1.
TEST_F(GalleryServiceTest, MonthsComeInCatalogueOrderAndEventsInTheOrderWon) {
  Catalogue() = {{"A", "", Daily}, {"B", "", Daily}, {"C", "", Daily}, {"E1", "", Event}, {"E2", "", Event}};
  for (const char* id : {"E2", "C", "E1", "A"}) Gallery()->Unlock(id);
  EXPECT_THAT(IdsOf(Daily), ElementsAre("A", "C"));
  EXPECT_THAT(IdsOf(Event), ElementsAre("E2", "E1"));
}

TEST_F(GalleryServiceTest, AMalformedRewardIsListedWithoutATitle) {
  // The ids lack a year, have a month that isn't a number, or are too short for an event. The last
  // id is well formed, but its type is not a known one.
  Catalogue() = {{"dc_03", "MARCH2026", Daily},
                 {"dc_x_25", "MARCH2026", Daily},
                 {"event_x", "", Event},
                 {"dc_03_25", "", GalleryRewardType{}}};
  for (const GalleryRewardDataItem& data : Catalogue()) Gallery()->Unlock(data.id);
  const std::vector<GalleryItemInfo> items = Gallery()->GetAcquiredRewards();
  ASSERT_EQ(items.size(), 4);
  // Taken once before the loop, because taking the text also empties it.
  const std::string log = console.Take();
  for (const GalleryItemInfo& item : items) {
    EXPECT_EQ(item.title, "");
    EXPECT_THAT(log, HasSubstr("reward name rewardId:" + item.id + ","));
  }
}

TEST_F(GalleryServiceTest, SwitchedOffItKeepsTheCollectionAndAddsNothing) {
  Gallery()->Unlock("dc_03_25");
  LiveConfigs(player).galleryData.enabled = false;
  // An unlock while the gallery is off is dropped, not postponed: the id is still absent after it
  // is switched on again.
  Gallery()->Unlock("dc_04_25");
  EXPECT_FALSE(Gallery()->HasAnyRewards());
  EXPECT_THAT(IdsOf(Daily), IsEmpty());

  LiveConfigs(player).galleryData.enabled = true;
  EXPECT_THAT(IdsOf(Daily), ElementsAre("dc_03_25"));
}

// A loader of its own, over a folder with three pictures.
struct GalleryIconLoaderTest : GalleryServiceTest {
  // Writes a catalog whose three good keys share one picture file. The file of the fourth key is
  // left for the test that damages it. The list is closed on return, before the catalog reads it.
  std::string FolderWithPictures() {
    std::ofstream list(folder.path / "catalog.txt");
    for (const char* key : {"ABC2025", "may2026", "EventPicture_abc"})
      list << "gallery/" << key << "\tx\t0\n";
    list << "gallery/BAD2025\tdamaged\t0\n";
    Engine::WriteFile(folder.path / "x", png);
    return folder.path;
  }

  // The order of these members matters: building the catalog calls FolderWithPictures, which needs
  // both the picture and the folder.
  const std::string png = player.Get<Engine::Catalog>().ReadText("gallery/MARCH2026");
  TemporaryFolder folder;
  Engine::Catalog catalog{FolderWithPictures()};
  GalleryIconLoader icons{player.Get<GalleryConfigs>(), catalog};
};

TEST_F(GalleryIconLoaderTest, TheKeyFollowsFromIconAndType) {
  // A daily icon without a year becomes upper case with 2025 added, while one that has its year is
  // used as it stands. An event icon gets a prefix instead.
  EXPECT_EQ(icons.LoadIcon({"", "abc", Daily}), "gallery/ABC2025");
  EXPECT_EQ(icons.LoadIcon({"", "may2026", Daily}), "gallery/may2026");
  EXPECT_EQ(icons.LoadIcon({"", "abc", Event}), "gallery/EventPicture_abc");
  EXPECT_EQ(console.Take(), "");
  EXPECT_EQ(icons.LoadIcon({"", "abc", GalleryRewardType{}}), "");
  EXPECT_THAT(console.Take(), HasSubstr("Wrong reward type, 0"));
}

TEST_F(GalleryIconLoaderTest, TheFirstPictureFoundStandsInForAMissingOne) {
  Catalogue() = {{"dc_03_25", "gone", Daily}, {"dc_04_25", "abc", Daily}, {"dc_05_26", "may2026", Daily}};
  EXPECT_EQ(icons.LoadIconForDaily(Day("2025-03-01")), "");
  EXPECT_THAT(console.Take(), HasSubstr("Couldn't load gallery reward icon by path: GONE2025"));
  // Only after the preload is there a substitute. The abc picture comes before may2026 in the
  // catalogue, so it is the one used.
  icons.Preload();
  EXPECT_EQ(icons.LoadIconForDaily(Day("2025-03-01")), "gallery/ABC2025");
  EXPECT_EQ(icons.LoadIconForDaily(Day("2024-03-01")), "") << "not in the catalogue";
}

// The damaged entry comes first in the catalogue, so the search for a substitute must pass over it
// and take the next one.
TEST_F(GalleryIconLoaderTest, ADamagedPictureGetsASubstituteAndIsNoneItself) {
  Catalogue() = {{"dc_03_25", "bad", Daily}, {"dc_04_25", "abc", Daily}};
  std::string flipped = png;
  flipped[png.size() / 2] ^= 1;
  // One flipped bit, half a file, just 9 bytes and an empty file must all count as missing.
  for (const std::string& file : {flipped, png.substr(0, png.size() / 2), png.substr(0, 9), std::string()}) {
    Engine::WriteFile(folder.path / "damaged", file);
    // A new loader for each file, since a preload doesn't look again for a picture it has already
    // missed.
    GalleryIconLoader loader(player.Get<GalleryConfigs>(), catalog);
    loader.Preload();
    EXPECT_EQ(loader.LoadIconForDaily(Day("2025-03-01")), "gallery/ABC2025") << file.size();
    EXPECT_THAT(console.Take(), HasSubstr("Couldn't load gallery reward icon by path: BAD2025"));
  }
}

// Keys of the old forms give an empty result in silence; "March" differs from the last of them
// only by its capital and is logged.
TEST_F(GalleryIconLoaderTest, OnlyAMissingKeyThatIsNotOldIsAnError) {
  for (const char* old : {"x_0", "x_1y", "x_2", "march"}) EXPECT_EQ(icons.LoadSpriteFromPath(old), "");
  EXPECT_EQ(console.Take(), "");
  EXPECT_EQ(icons.LoadSpriteFromPath("March"), "");
  EXPECT_THAT(console.Take(), HasSubstr("with key March because key doesn't exist"));
}

TEST_F(GalleryIconLoaderTest, AnEventKeepsItsPictureWhenTheConfigurationIsReplaced) {
  const std::vector<GalleryRewardDataItem> rewards = {{"event_26_x_0", "abc", Event},
                                                      {"event_26_y_0", "gone", Event}};
  Catalogue() = rewards;
  EXPECT_FALSE(icons.HasIconForEvent("26_x"));
  icons.Preload();
  // The new vector brings its own storage and the old items are destroyed, so the loader can't
  // rely on pointers into the former catalogue.
  Catalogue() = std::vector(rewards);
  EXPECT_TRUE(icons.HasIconForEvent("26_x"));
  EXPECT_FALSE(icons.HasIconForEvent("26_y")) << "a substitute doesn't count";

  // Drops the messages of the first preload, so that only the second one is judged.
  console.Take();
  icons.Preload();
  EXPECT_EQ(console.Take(), "") << "the second preload looked for the missing picture again";
}

}  // namespace
}  // namespace Tilvane
