/*
 * Plays a recording back as a coroutine that takes one entry at a time: announce it, wait, check
 * the batch of events still open, then use the element and open the entry's own batch. Heard
 * events arrive separately through the analytics subscription and mark the same containers that
 * the check reads. The first error ends the replay, and the result is signalled either way.
 * Initialize has to run before SubscribeToAnalytics, which does nothing unless the state is
 * already known to be Playing.
 */
#include "Features/Shell/Developer/EndToEnd/Player.h"

#include "Engine/Core/Console.h"

namespace Velmora::EndToEnd {

void Player::Initialize(const ETEStateData& stateData) {
  // Only the address is kept, and the ignoring list is later pointed to inside it, so the state
  // data must outlive the player.
  _stateData = &stateData;
  if (!IsPlaying()) return;
  LoadRecording();
  _work.Start(ProcessReplay());
}

void Player::SubscribeToAnalytics(IAnalyticsEventInfoInvoker& invoker) {
  if (IsPlaying()) _events = invoker.EventInvoked.Subscribe(std::bind_front(&Player::OnEventReceived, this));
}

void Player::LoadRecording() {
  const RecordingData& data = _stateData->selectedRecording;
  // The recording's own list takes the place of the global one; the two are not merged.
  const auto& ignoring = data.ignoringEvents ? data.ignoringEvents : _stateData->globalIgnoringEvents;
  _ignoringEvents = ignoring ? &*ignoring : nullptr;
  // A record that cannot be read becomes an empty recording and so takes the same failure path as
  // an empty one.
  _recording = Recording::FromJson(data.record).value_or(Recording());
  if (!_recording.entries.empty()) return;
  const TestError error{"Recording is empty, nothing to play", ErrorType::InvalidRecording};
  // Signalled from within Initialize, so listeners must be connected before that call to hear of
  // this failure.
  PlayingCompleted({.TestName = data.name, .Error = error});
  throw std::runtime_error("[EndToEnd] " + error.Description);
}

// --- The entries ---

Engine::Task<> Player::ProcessReplay() {
  // The playtime is measured in wall time, while the waits between entries follow game time and
  // stretch when the game pauses.
  const double start = _loop.WallTime().Now();
  std::optional<TestError> error;
  for (const RecordingEntry& entry : _recording.entries) {
    InteractionReceived(entry);
    // Milliseconds to seconds: 1500 becomes a delay of 1.5.
    co_await _loop.GameTime().Delay(static_cast<double>(entry.msFromPrevious) / 1000);
    // Has to precede Play, which may clear the containers for the next batch.
    error = CheckBatch();
    if (!error) error = Play(entry);
    if (error) break;
  }
  PlayingCompleted(
      {_stateData->selectedRecording.name, GetPlaytimeMs(start), error, GetIgnoredByBlackListEvents()});
}

std::optional<TestError> Player::CheckBatch() {
  if (_isEventsCompleted) return std::nullopt;
  // Excuses listed events that were never heard, before the rest are collected as missing.
  for (EventContainer& container : _eventContainers) container.IsIgnored |= IsEventIgnored(container);
  auto missing = InvalidDataUtils::ConvertEventsToInvalid(_eventContainers);
  _isEventsCompleted = missing.empty();
  if (_isEventsCompleted) return std::nullopt;
  return TestError{"Events analysis won't successful, a batch of them wasn't received",
                   ErrorType::AnalyticalEventsInvalid, std::move(missing)};
}

std::optional<TestError> Player::Play(const RecordingEntry& entry) {
  // Other entries touch no element and serve only as the starting point of a batch.
  if (entry.actionType != ActionType::User) {
    FillEventsContainer(entry);
    return std::nullopt;
  }
  const std::string object = "Unable to proceed test, object with id " + entry.elementUniqueId;
  MonoUniqueContainer* holder = _componentsContainer.TryGetContainer(entry.elementUniqueId);
  if (!holder || !holder->Object().IsActiveInTree()) {
    return TestError{object + " isn't available", ErrorType::UnableToProcessInteraction};
  }
  // Filled before the interaction, so that the events it causes are compared with the new batch
  // and not with the previous one.
  FillEventsContainer(entry);
  try {
    if (holder->TryMakeUserInteraction({entry.payload, {entry.x, entry.y}})) return std::nullopt;
    return TestError{object + " signaled that it isn't ready for interaction",
                     ErrorType::UnableToProcessInteraction};
  } catch (...) {
    return TestError{object + " throw an error: " + Engine::Console::Describe(std::current_exception()),
                     ErrorType::ExceptionDuringInteractionProcessing};
  }
}

// Without a batch the earlier containers stay, for the result's list of ignored events.
void Player::FillEventsContainer(const RecordingEntry& entry) {
  const auto& batches = _recording.analyticsEntryBatches;
  const auto batch = std::ranges::find(batches, entry.id, &AnalyticsEntryBatch::startPoint);
  // A batch belongs to the entry whose id is its start point. If there is none, nothing is open
  // and the next check passes at once.
  _isEventsCompleted = batch == batches.end();
  if (_isEventsCompleted) return;
  _eventContainers.clear();
  for (const AnalyticsEntry& event : batch->analyticsEntries) _eventContainers.push_back({event});
}

int Player::GetPlaytimeMs(double start) const {
  return static_cast<int>(ToMilliseconds(_loop.WallTime().Now() - start));
}

// --- The events ---

void Player::OnEventReceived(const AnalyticEventInfo& event) {
  // Name, parameters and type are put into an entry of the task's own, because the validation runs
  // after this callback has returned.
  _work.Start(ValidateWithDelay(
      {event.name, EventsConverter::ConvertToAnalyticsParams(event.parameters), event.analyticsType}));
}

// One frame later, as the recorder attributes events.
Engine::Task<> Player::ValidateWithDelay(AnalyticsEntry event) {
  co_await _loop.NextFrame();
  EventReceived(event);
  EventValidator::ValidateEvents(event, _eventContainers, _ignoringEvents);
}

// An event that was heard in the wrong form is not excused here; that is left to the validator's
// own rules.
bool Player::IsEventIgnored(const EventContainer& container) const {
  return _ignoringEvents && !container.IsProcessed &&
         _ignoringEvents->Find(container.AnalyticsEntry.eventName);
}

std::vector<InvalidEvent> Player::GetIgnoredByBlackListEvents() const {
  std::vector<InvalidEvent> events;
  for (const EventContainer& container : _eventContainers) {
    if (!container.IsIgnored) continue;
    // The lookup cannot fail: a container is marked as ignored only after its name was found in
    // this same list.
    const IgnoringEventData& ignoring = *_ignoringEvents->Find(container.AnalyticsEntry.eventName);
    events.push_back({ignoring.eventName, ignoring.parameters});
  }
  return events;
}

}  // namespace Velmora::EndToEnd
