/*
 * Opens the event's popups and waits until they are done. Each method prepares its texts and
 * pictures and passes a callback to Open, which shows the view, fills it and connects the click.
 * The popups meant to appear once set their saved flag before opening. The result tells whether
 * the popup came back with an answer.
 */
#include "Features/Modes/Events/EventsPopups.h"

#include "Features/Common/Popups/PopupService.h"
#include "Features/Modes/Events/EventPopupViews.h"
#include "Features/Modes/Events/EventsPersistent.h"
#include "Features/Modes/Events/EventsSettings.h"

namespace Tilvane {

using Engine::Task;

namespace {

// The started and the ended popup share one view class and differ in their key and in the Init
// method called.
constexpr const char* EventStartedPopupScreenKey = "EventStartedPopup";
constexpr const char* EventEndedPopupScreenKey = "EventEndedPopup";
constexpr const char* EventTutorialPopupScreenKey = "EventTutorialPopup";
constexpr const char* EventPictureCompletedPopupScreenKey = "EventPictureCompletedPopup";
constexpr const char* EventFullyCompletedPopupScreenKey = "EventFullyCompletedPopup";

}  // namespace

template <class View>
Task<bool> EventsPopups::Open(const char* screenKey, std::function<void(View&)> init,
                              std::function<void()> onClick) {
  // Declared outside the callback, which returns as soon as the view is set up, so that the
  // connection lasts until the popup's answer has come.
  Engine::Connection clicked;
  const auto answer = co_await _popups.Show<View>(
      {.address = screenKey, .location = ScreenLocation::MainContainer}, [&](View& view) {
        // The view is filled before clicks are connected, so onClick can't run for a popup that is
        // still empty. Both callbacks may be empty, and calling an empty std::function would
        // throw.
        if (init) init(view);
        if (onClick) clicked = view.Answered.Subscribe(onClick);
      });
  co_return answer.has_value();
}

Task<bool> EventsPopups::OpenEventStartedPopup() {
  // Marked before the wait, so the popup won't come again even if the app is closed while it is
  // open.
  _persistent.SetHasShownPopupForCurrentEvent();
  const std::string eventId = _persistent.CurrentEventId();
  // The callback refers to locals of this coroutine. Awaiting here keeps its frame alive until the
  // popup is done; handing on the inner task instead would leave those references dangling.
  co_return co_await Open<EventMenuPopup>(EventStartedPopupScreenKey, [&](EventMenuPopup& popup) {
    popup.InitStarted(EventsSettings::GetEventNameLocalized(eventId),
                      _settings.GetEventStagePicture(eventId, 0));
  });
}

Task<bool> EventsPopups::OpenEventEndedPopup() {
  _persistent.SetHasShownPopupForLastEvent();
  // By now the event has been cleared and its current id is gone, so the title comes from the last
  // event's id.
  const std::string title = EventsSettings::GetEventNameLocalized(_persistent.LastEventId());
  co_return co_await Open<EventMenuPopup>(EventEndedPopupScreenKey,
                                          [&](EventMenuPopup& popup) { popup.InitEnded(title); });
}

Task<bool> EventsPopups::OpenEventTutorialPopup() {
  _persistent.SetHasShownTutorial();
  co_return co_await Open<EventTutorialPopup>(EventTutorialPopupScreenKey, nullptr);
}

// The arguments are taken by value because they must live in this frame through the wait, while
// the callback reads the picture by reference. The same holds for the popup of the completed event
// below.
Task<bool> EventsPopups::OpenEventPictureCompletedPopup(std::function<void()> onClick, std::string picture,
                                                        int hintsCount) {
  co_return co_await Open<EventPictureCompletedPopup>(
      EventPictureCompletedPopupScreenKey, [&](auto& popup) { popup.Init(picture, hintsCount); },
      std::move(onClick));
}

Task<bool> EventsPopups::OpenEventFullyCompletedPopup(std::function<void()> onClick,
                                                      std::string localizedEventTitle,
                                                      std::vector<std::string> pictures, int hintsCount) {
  co_return co_await Open<EventFullyCompletedPopup>(
      EventFullyCompletedPopupScreenKey,
      [&](auto& popup) { popup.Init(localizedEventTitle, pictures, hintsCount); }, std::move(onClick));
}

}  // namespace Tilvane
