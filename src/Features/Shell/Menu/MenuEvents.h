#pragma once

#include <optional>
#include <string>

#include "Features/Common/Analytics/UIAnalyticsSender.h"
#include "Features/Modes/Events/EventsService.h"
#include "Features/Shell/Menu/MenuVisit.h"

namespace Tilvane {

// The seasonal event in the menu: its banner, the way in, and the news of its start and end.
struct MenuEvents {
  EventsService& service;
  ChangeRootStateNotifier& notifier;
  UIAnalyticsSender& uiAnalytics;

  // The running event until it is complete; otherwise the next one, for a player who has seen one before.
  std::optional<EventsBannerData> Banner() const;

  // An action. When the event has ended meanwhile, it tells the player so.
  Engine::Task<> OnEventsOpenClick(MenuVisit& visit, std::string placement) const;

  // For the popup chain. The started popup leads on to the event.
  bool HasPopup() const;
  Engine::Task<> CheckShowingEventPopups(MenuVisit& visit) const;

 private:
  std::optional<std::string> BannerEventId() const;
  Engine::Task<bool> ShowPopup(MenuVisit& visit) const;  // true when the player wants to play
  void OpenEvent(const std::string& placement) const;
};

}  // namespace Tilvane
