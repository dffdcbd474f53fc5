/*
 * Settles completed event parts in two steps that meet in the saved record. TrySettleCurrentPart
 * unlocks the picture, moves the player on and leaves a reward in the record; TryProcessReward
 * later shows that reward in a popup, which is handed a callback to pay the hints. The record
 * holds a single reward, so both paths pay through PayIfWaiting, which clears it.
 */
#include "Features/Modes/Events/EventRewardProcessor.h"

#include "Features/Common/Logging/Logger.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Meta/Gallery/GalleryHelper.h"
#include "Features/Modes/Events/EventsPersistent.h"
#include "Features/Modes/Events/EventsPopups.h"
#include "Features/Modes/Events/EventsSettings.h"

namespace Tilvane {

std::optional<int> EventRewardProcessor::TrySettleCurrentPart() {
  const int part = _persistent.CurrentEventPart();
  // With one part completed, part 0 is settled and part 1 isn't yet. A negative part means there
  // is nothing to settle.
  if (part < 0 || part >= _persistent.GetNumOfCompletedParts()) return {};
  // Paid now, since the new reward below overwrites this one and its hints would be lost.
  if (const auto waiting = _persistent.GetEventRewardData()) {
    PayIfWaiting(*waiting, _settings.GetEventPartHints(waiting->eventId, waiting->partIndex));
  }
  const std::string eventId = _persistent.CurrentEventId();
  _gallery->Unlock(GalleryHelper::GetRewardIdForEvent(eventId, part));
  _persistent.SetCurrentEventPart(part + 1);
  _persistent.SetEventRewardData(Record::EventRewardData{eventId, part});
  return part;
}

Engine::Task<bool> EventRewardProcessor::TryProcessReward() {
  // A copy, because paying clears the record while the id and part are still needed here.
  const std::optional<Record::EventRewardData> reward = _persistent.GetEventRewardData();
  if (!reward) co_return false;
  const std::string& eventId = reward->eventId;
  const int part = reward->partIndex;
  Logger().Information("{0} Rewards available for part {1}.", LogTag, part);
  const int hints = _settings.GetEventPartHints(eventId, part);
  const auto pay = [&] { PayIfWaiting(*reward, hints); };

  // An event that is no longer configured has no known last part, so its reward gets the popup for
  // a single picture. With three parts, part 2 is the last and its popup shows pictures 0 to 2.
  const bool isLastPart = _settings.DoesEventExist(eventId) && part == _settings.GetPartsNum(eventId) - 1;
  if (!isLastPart) {
    co_return co_await _popups.OpenEventPictureCompletedPopup(
        pay, _settings.GetEventStagePicture(eventId, part), hints);
  }
  std::vector<std::string> pictures;
  for (int index = 0; index <= part; ++index)
    pictures.push_back(_settings.GetEventStagePicture(eventId, index));
  co_return co_await _popups.OpenEventFullyCompletedPopup(pay, EventsSettings::GetEventNameLocalized(eventId),
                                                          std::move(pictures), hints);
}

void EventRewardProcessor::PayIfWaiting(const Record::EventRewardData& reward, int hints) {
  // The reward may have been paid, or replaced by the next part's, since the popup opened.
  // Comparing id and part keeps hints from being paid twice.
  const auto& waiting = _persistent.GetEventRewardData();
  if (!waiting || waiting->eventId != reward.eventId || waiting->partIndex != reward.partIndex) return;
  _user.UserData().boosterData->ChangeColorHint(hints);
  _persistent.SetEventRewardData({});
  Logger().Information("{0} Event reward process completed. EventId: {1}, PartIndex: {2}", LogTag,
                       reward.eventId, reward.partIndex);
}

void EventRewardProcessor::TryAcquireOldGalleryRewards() {
  // A finished last event counts with all its parts, the current one only with those done so far.
  if (_persistent.IsLastEventCompleted()) {
    const std::string lastEventId = _persistent.LastEventId();
    UnlockPictures(lastEventId, _settings.GetPartsNum(lastEventId));
  }
  UnlockPictures(_persistent.CurrentEventId(), _persistent.GetNumOfCompletedParts());
}

void EventRewardProcessor::UnlockPictures(const std::string& eventId, int count) {
  for (int part = 0; part < count; ++part) {
    const std::string rewardId = GalleryHelper::GetRewardIdForEvent(eventId, part);
    _gallery->Unlock(rewardId);
    Logger().Debug("EventRewardProcessor unlocked reward {0} for event {1}", rewardId, eventId);
  }
}

}  // namespace Tilvane
