/*
 * Moves the saved record from one event to the next by the date, the configuration and the content
 * on the device. UpdateEvents first ends an event that is over and then, if none is active, tries
 * to start today's, so one call can do both. Ending reports the result before it clears the
 * record. Starting parses the levels first, because the check of the content compares the loaded
 * levels' event with the wanted one.
 */
#include "Features/Modes/Events/EventsActivator.h"

#include "Features/Common/Analytics/AnalyticsConstants.h"
#include "Features/Common/Logging/Logger.h"
#include "Features/Meta/Gallery/GalleryIconLoader.h"
#include "Features/Modes/Events/EventLevelContainer.h"
#include "Features/Modes/Events/EventsAnalytics.h"
#include "Features/Modes/Events/EventsPersistent.h"
#include "Features/Modes/Events/EventsSettings.h"
#include "Modules/Clock/DateTimeWrapper.h"

namespace Tilvane {

namespace {

constexpr const char* ResultAbort = "abort";

}  // namespace

void EventsActivator::UpdateEvents() {
  // IsEventActive looks at the stored id, but CurrentEventId is empty for an event the
  // configuration has dropped. Such an event is still active here, counts as over and gets
  // cleared.
  if (_persistent.IsEventActive() && IsCurrentEventOver()) EndCurrentEvent();
  if (!_persistent.IsEventActive()) {
    TryStartEvent();
  } else if (_settings.IsEnabled()) {
    _levels.TryParseLevels(_persistent.CurrentEventId());
  }
}

bool EventsActivator::IsCurrentEventOver() const {
  const std::string eventId = _persistent.CurrentEventId();
  const Velmora::DateTime today = Velmora::DateTimeWrapper::Today();
  if (eventId.empty() || !_settings.IsEnabled(true)) return true;
  if (_settings.IsEventWithinDate(eventId, today)) return false;
  // The clock may be behind until the server's time arrives, which must not cost any progress. But an event
  // that a clock ahead has started, and nobody has played, makes way for today's.
  const auto dates = _settings.GetDatesForEvent(eventId);
  // Take an event that starts on the 10th. On the 9th it is kept if it has progress or if no event
  // is found for the 9th. On a day past its end this is false and the event is over, as it is when
  // it has no dates.
  const bool hasYetToBegin = dates && today < dates->start;
  return !hasYetToBegin || (!_persistent.HasProgress() && _settings.TryGetEventIdForDate(today));
}

void EventsActivator::EndCurrentEvent() {
  const std::string eventId = _persistent.CurrentEventId();
  if (eventId.empty()) {
    Logger().Error("Event tried to end, but there's no valid active event");
    return _persistent.ClearActiveEvent();
  }
  SendFinish(eventId);
  _persistent.ClearActiveEvent();
  Logger().Debug("EventsActivator - ended event {0}", eventId);
}

void EventsActivator::SendFinish(const std::string& eventId) {
  const bool isEnabled = _settings.IsEnabled();
  if (!isEnabled) Logger().Error("Event has been aborted, {0}, {1}, {2}", eventId, isEnabled, true);
  if (_persistent.IsEventFullyCompleted()) return;  // reported with its last win
  // An exception from the report must not keep EndCurrentEvent from clearing the record, or the
  // event would stay active. An event that was switched off is reported as aborted, one that ran
  // out of time as lost.
  try {
    _analytics.SendShowEventFinish(eventId, isEnabled ? AnalyticConstants::ResultLose : ResultAbort);
  } catch (const std::exception& error) {
    Logger().Error("Couldn't send analytics for ending event {0}", error.what());
  }
}

void EventsActivator::TryStartEvent() {
  if (!_settings.IsEnabledAndAvailable()) return;
  const Velmora::DateTime now = Velmora::DateTimeWrapper::Now();
  const auto eventId = _settings.TryGetEventIdForDate(now);
  // Between two events the menu announces the next one, provided that its levels are there.
  if (const auto wanted = eventId ? eventId : _settings.DoesNextEventExist(now))
    _levels.TryParseLevels(*wanted);
  // Without matching levels and an icon nothing is written, so the next UpdateEvents simply tries
  // again.
  if (!eventId || !ValidateEventIdWithContent(*eventId, true)) return;
  _persistent.SetActiveEvent(*eventId);
  Logger().Debug("EventsActivator - started event {0}", *eventId);
}

bool EventsActivator::IsEventActiveAndTimeValid() const {
  return IsEventActiveAndTimeValid(_persistent.CurrentEventId());
}

bool EventsActivator::IsEventActiveAndTimeValid(const std::string& eventId) const {
  // The check of the content stands last because it logs an error, which an inactive or expired
  // event should not cause. It also refuses an empty id, which would otherwise match the cleared
  // record when no event is active.
  return _settings.IsEnabled() && _settings.DoesEventExist(eventId) && _persistent.IsEventActive(eventId) &&
         _settings.GetTimeLeftForEvent(eventId) > Velmora::Ticks::zero() &&
         ValidateEventIdWithContent(eventId, true);
}

bool EventsActivator::ValidateEventIdWithContent(const std::string& eventId, bool logErrorIfInvalid) const {
  if (eventId.empty()) return false;
  const std::string& loadedId = _levels.GetLoadedLevelEventId();
  // It isn't enough that some levels are loaded: they must belong to this very event. If both
  // levels and icon are missing, the log names the levels.
  if (loadedId == eventId && _icons.HasIconForEvent(eventId)) return true;
  if (!logErrorIfInvalid) return false;
  if (loadedId != eventId) {
    Logger().Error("EventsActivator ValidateEventIdWithContent fail for content: {0}, {1}", eventId,
                   loadedId);
  } else {
    Logger().Error("EventsActivator ValidateEventIdWithContent fail for icons: {0}", eventId);
  }
  return false;
}

}  // namespace Tilvane
