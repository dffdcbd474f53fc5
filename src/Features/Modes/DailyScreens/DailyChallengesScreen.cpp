/*
 * Keeps the month's picture, the progress and the play button in step with the calendar. PostAwake
 * has to run before Init, as it finds the calendar that Init fills. From then on a change of month
 * refreshes everything, and a tap on a day only the button. Presses are passed on as signals, and
 * the day to play is read from the calendar at that moment.
 */
#include "Features/Modes/DailyScreens/DailyChallengesScreen.h"

#include <cmath>

#include "Engine/Widgets/Image.h"
#include "Features/Common/Localization/LocalizationExtensions.h"
#include "Features/Common/Logging/Logger.h"
#include "Features/Meta/Gallery/GalleryIconLoader.h"
#include "Features/Modes/DailyScreens/DailyChallengeCalendar.h"
#include "Modules/Clock/DateTimeExtensions.h"

namespace Tilvane {

void DailyChallengesScreen::PostAwake() {
  Object().SetAlpha(0);
  _calendar = &Object().Get<DailyChallengeCalendar>("calendar");
  OnClick("backButton", [this] { BackPressed(); });
  OnClick("tutorialButton", [this] { ShowTutorialRequested(); });
  OnClick("playButton", [this] { Play(); });
}

void DailyChallengesScreen::Init(const DailyRules& rules,
                                 const std::optional<Velmora::DateTime>& justCompleted) {
  _icons.Preload();
  const bool isTicking = _calendar->Init(rules, justCompleted);
  // The calendar has already opened its first page, before anyone listened, so the first refresh
  // is made by hand below.
  _connections.push_back(_calendar->CalendarPageChanged.Subscribe([this] { OnCurrentMonthChanged(); }));
  _connections.push_back(_calendar->SelectedDayChanged.Subscribe([this] { CheckPlayButtonAvailability(); }));
  OnCurrentMonthChanged();
  // This follows the refresh, which shows the final count, because the animation first sets the
  // progress back by a day.
  if (isTicking) Object().Work().Start(AnimateNewStrip());
}

void DailyChallengesScreen::Play() {
  if (const CalendarDay* day = _calendar->ShownMonth().Chosen()) PlayRequested(*day);
}

void DailyChallengesScreen::OnCurrentMonthChanged() {
  const CalendarMonth& month = _calendar->ShownMonth();
  const Velmora::DateTime& date = month.Days().front().date;
  // Without a picture the images keep what they showed before, but the progress and the button are
  // still updated.
  if (const std::string picture = _icons.LoadIconForDaily(date); !picture.empty()) {
    for (const char* name : {"monthPictureFaint", "monthPicture"})
      Object().Get<Engine::Image>(name).SetAddress(picture);
  } else {
    Logger().Error("DailyChallengesRewardProgressUI can't load icon with date {0}",
                   ToText(date, "yyyy-MM-dd"));
  }
  SetProgress(static_cast<float>(month.CompletedCount()));
  CheckPlayButtonAvailability();
}

void DailyChallengesScreen::CheckPlayButtonAvailability() {
  const CalendarDay* day = _calendar->ShownMonth().Chosen();
  Engine::SceneObject& button = Object().Get("playButton");
  // With no day chosen the button is hidden, and its parts stay as they were.
  button.SetActive(day != nullptr);
  if (!day) return;
  button.Get("playButtonWithAds").SetActive(day->state == DayState::Missed);
  LocalizeText(button.Get<Engine::Label>("playButtonText"),
               day->state == DayState::Begun ? "DC_Continue" : "DC_Play");
}

void DailyChallengesScreen::SetProgress(float completedDays) {
  const std::size_t days = _calendar->ShownMonth().Days().size();
  // The picture is filled by the completed share of the month: 12 of 30 days give 0.4.
  Object().Get<Engine::Image>("monthPicture").SetFill(completedDays / static_cast<float>(days));
  // Fractions of a day move only the picture. The text rounds to the nearest day, so between 11
  // and 12 it changes at 11.5.
  Object()
      .Get<Engine::Label>("completedDays")
      .SetText(Engine::Fill("{0}/{1}", std::lround(completedDays), days));
}

// In step with the day's tick.
Engine::Task<> DailyChallengesScreen::AnimateNewStrip() {
  // The month already counts the new day, so the strip starts one day short and grows back to the
  // true count.
  const auto before = static_cast<float>(_calendar->ShownMonth().CompletedCount() - 1);
  SetProgress(before);
  co_await Engine::Pause(Object(), CalendarDayPresenter::CompletionDelay);
  co_await Engine::Animate(Object(), CalendarDayPresenter::CompletionTime, Engine::Eases::OutQuad,
                           [&](float part) { SetProgress(before + part); });
}

void DailyChallengesScreen::ShowSample(Velmora::IFactory&) {
  const auto may = [](int day) {
    return Velmora::DateTime{std::chrono::local_days(std::chrono::year(2026) / 5 / day)};
  };
  // It is static because the rules only refer to the record, which must outlive the screen. The
  // assignment below empties it, so a second call doesn't add the dates twice.
  static Record::DailyChallengeData record;
  record = {.firstDay = ToDailyString(may(4))};
  // Of the days left out, 5 and 10 May count as missed and 14 May is begun below, while 2 May lies
  // before the first day.
  for (const int day : {1, 3, 4, 6, 7, 8, 9, 11, 12, 13, 15, 16, 17})
    record.completedDates.push_back(ToDailyString(may(day)));
  record.progressByDates[ToDailyString(may(14))].stage = 1;
  Init({record, may(18), true}, {});
  // PostAwake made the screen transparent, and the sample shows itself without waiting for a
  // transition.
  Object().SetAlpha(1);
}

}  // namespace Tilvane
