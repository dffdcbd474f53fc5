/*
 * Simulates 51 weeks of play and checks which levels the device uses when the connection, token,
 * language and level size change at random. The fixture's backend names the theme of its levels
 * after the requested kind, language and week, so a single theme name tells where a level came
 * from. The test keeps the name of the last edition sent and expects it for as long as it fits the
 * current language and size, and shipped levels otherwise. The week number is shared: the test
 * advances it and the backend reads it for its answers.
 */
#include <gmock/gmock.h>

#include "Engine/Core/Random.h"
#include "Features/Common/Content/ContentService.h"
#include "Features/Common/LevelsChange/LevelsChangeService.h"
#include "Features/Common/Localization/LocalizationService.h"
#include "Features/Modes/Events/EventsService.h"
#include "Features/Shell/Developer/LocalBackend.h"
#include "Modules/Backend/ContentRecords.h"
#include "Modules/Backend/ResponseData.h"
#include "Modules/Clock/DateTimeWrapper.h"
#include "Support/LevelPlayer.h"
#include "Support/SoundLevel.h"

namespace Tilvane {
namespace {

// A player on level 30, and a backend with levels in every language and a new edition every week. Its maps
// never change, and it never renews a token.
class ContentYearTest : public testing::Test {
 protected:
  ContentYearTest() {
    // The members are built before this body runs, so these routes serve the requests made after
    // the player's construction.
    backend.SetRoute("api/localization", LocalBackend::Access::Player,
                     [this](const auto& call) { return Send(call); });
    // An expired access token cannot be renewed by this route, yet the levels of an online week
    // still have to arrive.
    backend.SetRoute("api/secure/refresh-token", LocalBackend::Access::Signed, [](const auto&) {
      return LocalBackend::Error(401, Velmora::ServerErrorCode::ApiSecurityException);
    });
  }

  LocalBackend::Reply Send(const LocalBackend::Call& call) const {
    Velmora::RequestContentData wanted;
    Velmora::FromJson(call.data, wanted);
    const auto& [key, hash] = wanted.library;
    // Event levels are named after the event alone, the others after their edition, such as
    // "levels EN 5".
    const std::string theme = key == "events" ? eventOfLevels : Edition(key, wanted.locale);
    // Sends the hash of the newest text, and the text itself only if the caller's hash differs.
    // For the map, which stays the same, a caller that knows the hash gets an empty text.
    const auto answer = [](const std::string& known, const std::string& text) {
      const std::string newest = Velmora::CustomMD5Encryptor::GetMD5Hash(text, "");
      return Velmora::ResponseContentInfo{newest, newest == known ? "" : text};
    };
    return LocalBackend::Data(Velmora::ToJson(Velmora::ResponseContentData{
        answer(hash, LibraryOf(SoundLevel(theme))), answer(wanted.map.hash, R"(["1"])")}));
  }
  std::string Edition(const std::string& key, const std::string& locale) const {
    return key + " " + locale + " " + std::to_string(week);
  }

  // The levels that the player should have, without the number of the edition.
  std::string Wanted() const {
    const bool isLarge = player.Get<ILevelsChangeService>().IsAlternative();
    const std::string locale = player.Get<ILocalizationService>().GetCurrentLocaleUpper();
    // The space at the end completes the prefix: "levels EN " fits "levels EN 12" but not
    // "levels7x5 EN 12".
    return (isLarge ? "levels7x5 " : "levels ") + locale + " ";
  }
  LevelInfo FirstLevel() const { return player.Get<ILevelsConverterHandler>().GetLevelData(1); }

  int week = 0;
  std::string eventOfLevels;
  // Declared before the player, which takes its address and is destroyed first.
  LocalBackend backend;
  LevelPlayer player{
      30, PlayerSetup{
              .date = "2027-01-02 12:00", .isOnline = true, .backend = &backend, .hasSeasonalEvents = true}};
};

TEST_F(ContentYearTest, TheBestLevelsOnTheDeviceAreAlwaysPlayed) {
  using enum GameLanguage;
  Engine::Random random;
  // A fixed seed makes the same choices in each run, so a failing week can be repeated.
  random.Seed(7);
  // True about one time in three. The upper bound is excluded, which the index into the three
  // languages below relies on as well.
  const auto sometimes = [&] { return random.NextInt(0, 3) == 0; };
  std::string stored;  // the levels that were sent last
  int shipped = 0, sentEarlier = 0;
  // Counts in the member and not in a local variable, because Edition reads it when the backend
  // answers.
  for (week = 0; week < 51; ++week) {
    player.SkipTime(std::chrono::weeks(1));
    // The backend follows the player's clock, which has just moved on by a week.
    backend.SetTime(player.TheGame().Loop().WallTime().Now());
    const bool isOnline = random.NextInt(0, 2) == 0;
    player.SetOnline(isOnline);
    if (sometimes()) backend.ExpireAccessToken();
    if (sometimes()) {
      player.LaunchToMenu();
      player.WaitFor("MainMenuScreen", 30);
    }
    if (sometimes()) {
      const GameLanguage languages[] = {English, German, SChinese};
      player.Get<ILocalizationService>().TrySetLanguage(languages[random.NextInt(0, 3)]);
    }
    auto& sequence = player.Get<ILevelsChangeService>();
    // A successful change of size drops the stored edition, so shipped levels are expected until
    // the next online week, even if the size changes back. A change of language drops nothing:
    // "levels DE 4" is expected again once German returns.
    if (sometimes() && sequence.ChangeLevels(!sequence.IsAlternative())) stored.clear();
    SCOPED_TRACE("Week " + std::to_string(week) + (isOnline ? " online: " : " offline: ") + Wanted());

    auto& events = player.Get<EventsService>();
    const auto now = Velmora::DateTimeWrapper::Now();
    const std::string event = events.Settings.TryGetEventIdForDate(now).value();
    // The backend sometimes sends the levels of the next event early. The current event still has
    // to be the one that belongs to the date.
    eventOfLevels = sometimes() ? events.Settings.DoesNextEventExist(now).value() : event;

    player.Get<IContentProvider>().ForceContentUpdate();
    if (isOnline) {
      stored = Wanted() + std::to_string(week);
      // A wait that runs out needs no check here, as the comparison of the theme names below then
      // fails.
      player.WaitUntil([&] { return FirstLevel().themeName == stored; }, 60);
    }
    player.Wait(1);
    const LevelInfo level = FirstLevel();
    if (stored.starts_with(Wanted())) {
      EXPECT_EQ(level.themeName, stored);
      // Adds 1 in an offline week, when the levels can only come from an earlier week.
      sentEarlier += !isOnline;
    } else {
      EXPECT_EQ(level.size, player.Get<ILevelsChangeService>().IsAlternative() ? "7x5" : "6x4");
      EXPECT_EQ(level.locale, player.Get<ILocalizationService>().GetCurrentLocaleUpper());
      // The editions for normal play contain this word, so its absence shows that the level was
      // not sent by the backend as one of them.
      EXPECT_EQ(level.themeName.find("levels"), std::string::npos);
      ++shipped;
    }
    events.Activator.UpdateEvents();
    EXPECT_EQ(events.Persistent.CurrentEventId(), event);
    EXPECT_TRUE(events.Activator.IsEventActiveAndTimeValid());
  }
  // The choices are random, so both counts make sure that each case was really met, at least four
  // times.
  EXPECT_GT(shipped, 3);
  EXPECT_GT(sentEarlier, 3);
}

}  // namespace
}  // namespace Tilvane
