/*
 * Chooses the event for the banner and leads the player into it. A click on the banner and a
 * started popup that was accepted both end in OnEventsOpenClick, which opens a valid event or else
 * updates the events and shows the popup that applies. ShowPopup's result tells its callers
 * whether to go on.
 */
#include "Features/Shell/Menu/MenuEvents.h"

#include "Features/Common/Analytics/AnalyticsConstants.h"
#include "Modules/Clock/DateTimeWrapper.h"

namespace Tilvane {

namespace {
constexpr const char* PopupPlacement = "event_popup";
}  // namespace

std::optional<std::string> MenuEvents::BannerEventId() const {
  const EventsPersistent& record = service.Persistent;
  // Once the running event is fully completed, the search moves on to the next one.
  if (service.Activator.IsEventActiveAndTimeValid() && !record.IsEventFullyCompleted()) {
    return record.CurrentEventId();
  }
  auto next = service.Settings.DoesNextEventExist(Velmora::DateTimeWrapper::Now());
  // The test of next comes first, because *next is read further on. An empty last event id also
  // prevents the announcement.
  const bool isAnnounced = next && service.Settings.IsEnabledAndAvailable() &&
                           service.Activator.ValidateEventIdWithContent(*next, false) &&
                           !record.LastEventId().empty();
  return isAnnounced ? next : std::nullopt;
}

std::optional<EventsBannerData> MenuEvents::Banner() const {
  const auto eventId = BannerEventId();
  if (!eventId) return {};
  const auto dates = service.Settings.GetDatesForEvent(*eventId);
  // An event without dates gets no banner, since both countdowns need them.
  if (!dates) return {};
  return EventsBannerData{.eventId = *eventId,
                          .icon = EventsSettings::GetEventIcon(*eventId),
                          .titleKey = EventsSettings::GetEventName(*eventId),
                          .start = dates->start,
                          .end = dates->end};
}

Engine::Task<> MenuEvents::OnEventsOpenClick(MenuVisit& visit, std::string placement) const {
  // Checks again after each popup, because an event can end while one is open. If the player
  // accepts and the event is valid, the loop ends and the event opens. The ended popup, a refusal
  // or no popup at all leaves the method.
  while (!service.Activator.IsEventActiveAndTimeValid()) {
    service.Activator.UpdateEvents();
    // Unless the "event has ended" popup follows and hides it, the banner would keep the old event.
    if (!service.Persistent.NeedToShowPopupForLastEvent()) visit.screen.InitializeEventBanner(Banner());
    if (!co_await ShowPopup(visit)) co_return;
    // From here on it was the popup that led to the event, and the analytics should report that.
    placement = PopupPlacement;
  }
  OpenEvent(placement);
}

void MenuEvents::OpenEvent(const std::string& placement) const {
  notifier.RequestEvents({.placement = AnalyticsConstants::MainKey});
  // The start events are sent only while this flag is unset. Later openings report just the
  // screen.
  if (!service.Persistent.HasSendStartAnalytics()) {
    const std::string eventId = service.Persistent.CurrentEventId();
    service.Analytics.SendShowEventStart(eventId, placement);
    service.Analytics.SendShowEventPhaseStart(eventId, 0);
    service.Persistent.SetHasSendStartAnalytics();
  }
  uiAnalytics.SendScreenShowEvent({.name = AnalyticsConstants::LiveopsKey, .placement = placement});
}

// Tests the same two conditions as ShowPopup, so a popup added there needs its condition here too.
bool MenuEvents::HasPopup() const {
  return service.Persistent.NeedToShowPopupForLastEvent() ||
         service.Persistent.NeedToShowPopupForCurrentEvent();
}

Engine::Task<> MenuEvents::CheckShowingEventPopups(MenuVisit& visit) const {
  // The way into the event becomes an action of its own, so this method doesn't wait for it.
  if (co_await ShowPopup(visit)) visit.flows.StartAction(OnEventsOpenClick(visit, PopupPlacement));
}

Engine::Task<bool> MenuEvents::ShowPopup(MenuVisit& visit) const {
  // News of an ended event goes first and always gives false. If a started popup is due as well,
  // it waits for a later call.
  if (service.Persistent.NeedToShowPopupForLastEvent()) {
    co_await service.EventsPopups.OpenEventEndedPopup();
    // The banner stays if another event is already valid by now.
    if (!service.Activator.IsEventActiveAndTimeValid()) visit.screen.HideEventBanner();
    co_return false;
  }
  if (!service.Persistent.NeedToShowPopupForCurrentEvent()) co_return false;
  co_return co_await service.EventsPopups.OpenEventStartedPopup();
}

}  // namespace Tilvane
