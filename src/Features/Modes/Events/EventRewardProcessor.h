#pragma once

#include <optional>
#include <string>

#include "Engine/Async/Task.h"
#include "Features/Common/User/EventsData.h"
#include "Features/Meta/Gallery/GalleryService.h"

namespace Tilvane {

class EventsPersistent;
class EventsPopups;
class EventsSettings;

// What a completed part earns: its picture at once, and its hints when the player has seen it.
class EventRewardProcessor {
 public:
  EventRewardProcessor(EventsPersistent& persistent, EventsPopups& popups, const EventsSettings& settings,
                       UserDataProvider& user, GalleryServiceProxy& gallery)
      : _persistent(persistent), _popups(popups), _settings(settings), _user(user), _gallery(gallery) {}

  // For the frame of a win. When the player's part is complete, unlocks its picture, moves on to the next
  // part, leaves the reward waiting and returns the part. A reward that was still waiting is paid.
  std::optional<int> TrySettleCurrentPart();

  // Shows the waiting reward, which may be that of an ended event. True when the player has collected it;
  // otherwise it is offered again next time.
  Engine::Task<bool> TryProcessReward();

  // Unlocks the pictures of all parts that the record knows to be complete, in case the gallery was switched
  // off when they were won.
  void TryAcquireOldGalleryRewards();

 private:
  static constexpr const char* LogTag = "[EventRewardProcessor]";

  void PayIfWaiting(const Record::EventRewardData& reward, int hints);
  void UnlockPictures(const std::string& eventId, int count);

  EventsPersistent& _persistent;
  EventsPopups& _popups;
  const EventsSettings& _settings;
  UserDataProvider& _user;
  GalleryServiceProxy& _gallery;
};

}  // namespace Tilvane
