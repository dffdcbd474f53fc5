#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Engine/Async/Task.h"

namespace Tilvane {

class EventsPersistent;
class EventsSettings;
class PopupService;

// Opens the five popups of the events. Each task ends when its popup has closed, with whether the player
// pressed its button. A popup that fails is logged, and still counts as shown.
class EventsPopups {
 public:
  EventsPopups(EventsPersistent& persistent, const EventsSettings& settings, PopupService& popups)
      : _persistent(persistent), _settings(settings), _popups(popups) {}

  Engine::Task<bool> OpenEventStartedPopup();
  Engine::Task<bool> OpenEventEndedPopup();
  Engine::Task<bool> OpenEventTutorialPopup();

  // `onClick` runs at the press, before the popup fades.
  Engine::Task<bool> OpenEventPictureCompletedPopup(std::function<void()> onClick, std::string picture,
                                                    int hintsCount);
  Engine::Task<bool> OpenEventFullyCompletedPopup(std::function<void()> onClick,
                                                  std::string localizedEventTitle,
                                                  std::vector<std::string> pictures, int hintsCount);

 private:
  template <class View>
  Engine::Task<bool> Open(const char* screenKey, std::function<void(View&)> init,
                          std::function<void()> onClick = nullptr);

  EventsPersistent& _persistent;
  const EventsSettings& _settings;
  PopupService& _popups;
};

}  // namespace Tilvane
