/*
 * Fills the daily and event banners and decides when they react to clicks. InitBanner connects the
 * inner button to the banner's own Clicked signal. An event banner that begins as coming soon
 * checks the clock in Update and, at the start time, fades over to the active look and then
 * accepts clicks.
 */
#include "Features/Shell/Menu/MenuBanners.h"

#include "Engine/Motion/Motion.h"
#include "Engine/Widgets/Button.h"
#include "Engine/Widgets/Image.h"
#include "Features/Common/Localization/LocalizationExtensions.h"
#include "Features/Common/Logging/Logger.h"
#include "Features/Common/Widgets/CountdownTimerUI.h"
#include "Features/Modes/Daily/DailyDates.h"
#include "Modules/Clock/DateTimeWrapper.h"

namespace Tilvane {

// Needs a button in the banner's template. The new connection takes the place of the one in
// _click.
void BannerBase::InitBanner() {
  _click = Object().Find<Engine::Button>()->Clicked.Subscribe([this] { Clicked(); });
}

void DailyBanner::Init(const DailyBannerData& data) {
  Object().Get<Engine::Label>("date").SetText(GetMonthAndDay(data.today));
  Object().Get("suggestion").SetActive(!data.isCompleted);
  InitBanner();
}

void EventsBanner::Init(const EventsBannerData& data) {
  // Stops a fade left from an earlier Init, which would otherwise go on to change the new event's
  // look and enable its clicks.
  Object().Work().Cancel();
  _startDateTime = data.start;
  Object().Get<CountdownTimerUI>("countdownTimer").Init(data.end);
  Object().Get<CountdownTimerUI>("comingSoonCountdownTimer").Init(data.start);
  LocalizeText(Object().Get<Engine::Label>("title"), data.titleKey);
  ShowIcon(data);

  // The start itself counts as started: an event set for 12:00 is coming soon at 11:59 and active
  // at exactly 12:00.
  const bool hasStarted = Velmora::DateTimeWrapper::Now() >= data.start;
  _state = hasStarted ? BannerState::Active : BannerState::ComingSoon;
  Object().Get("comingSoon").SetAlpha(hasStarted ? 0 : 1);
  Object().Get("event").SetAlpha(hasStarted ? 1 : 0);
  // IgnoreClicks removes the connection that an earlier, active event may have left.
  hasStarted ? InitBanner() : IgnoreClicks();
}

void EventsBanner::ShowIcon(const EventsBannerData& data) {
  // An icon missing from the catalog is logged, and the image keeps its present address.
  if (_catalog.Has(data.icon)) {
    Object().Get<Engine::Image>("icon").SetAddress(data.icon);
  } else {
    Logger().Error("EventsBanner couldn't load icon for event {0}, {1}", data.eventId, data.icon);
  }
}

void EventsBanner::Update() {
  if (_state != BannerState::ComingSoon || Velmora::DateTimeWrapper::Now() < _startDateTime) return;
  // Set before the fade, so that the next Update returns early instead of starting a second one.
  _state = BannerState::Active;
  Object().Work().Start(AnimateTransitionToActive());
}

Engine::Task<> EventsBanner::AnimateTransitionToActive() {
  constexpr float FadeSeconds = 0.5f;
  co_await Engine::FadeTo(Object().Get("comingSoon"), 0, FadeSeconds, Engine::Eases::InOutSine);
  co_await Engine::FadeTo(Object().Get("event"), 1, FadeSeconds, Engine::Eases::InOutSine);
  // Clicks come last, after two fades of 0.5 seconds each, so about a second after the start.
  InitBanner();
}

}  // namespace Tilvane
