/*
 * Does the work between the start-up and the first screen, and decides whether that screen is a
 * level or the menu. RootGameController calls Prepare first and catches what it throws, then asks
 * FirstLevel, where an empty result means the menu.
 */
#include "App/FirstScreen.h"

#include "Engine/Core/Console.h"
#include "Modules/Tools/FirebaseExtensions.h"

namespace Tilvane {

namespace {

void SendLoginEvent(const FirstScreen& screen, int userId) {
  const auto& tests = screen.configs.GetConfig().data.abTests;
  // Only the first test is reported. With no tests, the id and title of a default AbTest are sent,
  // so the event still goes out.
  const Config::AbTest test = tests.empty() ? Config::AbTest() : tests.front();
  screen.loginAnalytics.SendAppLoginEvent(userId, screen.localization.GetCurrentLocaleUpper(),
                                          screen.build.isDeveloper ? "development" : "production", test.id,
                                          test.segmentTitle);
}

}  // namespace

void FirstScreen::Prepare() const {
  ads.ShowBanner();
  ads.InitLastADShowTime();
  books.TryActivateNextBook();
  // Without an account this is the id of a default UserInfo. The login event is sent with it all
  // the same; only the crash reporter's id is left alone when it is 0.
  const int userId = session.DefaultAccount().value_or(Velmora::UserInfo()).userId;
  SendLoginEvent(*this, userId);
  try {
    // Without an account the device keeps its own id, or else all offline players would share the id 0.
    if (userId != 0) Velmora::SetCrashlyticsUserID(crashReporter, preferences, std::to_string(userId));
  } catch (...) {
    // A failure here is only logged, whereas an exception from the calls above leaves Prepare and
    // skips the steps after it.
    Engine::Console::WriteException("Error during SetCrashlyticsUserID", std::current_exception());
  }
}

std::optional<CoreStatePayload> FirstScreen::FirstLevel() const {
  // Both must be missing: somebody who has finished the tutorial but not passed level 1 counts as
  // known and gets the menu.
  const bool isNewPlayer = !user.HasPassed(1) && !user.UserData().firstTutorialCompleted;
  if (!isNewPlayer || !configs.GetConfig().data.configs.application.skipMenuOnFirstLaunch) return {};
  return levelAnalytics.WithStartEvent(CoreStatePayload::CreateFirstLaunchPayload(), "main");
}

}  // namespace Tilvane
