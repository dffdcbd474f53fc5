/*
 * Gathers element reports and analytics events into one growing recording in memory. Initialize
 * must come first, because it supplies the state that decides whether anything is heard. Reports
 * then go through OnInteracted and bus events through OnEventInvoked. The two paths meet in the
 * current id: an interaction raises it, and an event is filed a frame later under the id current
 * by then.
 */
#include "Features/Shell/Developer/EndToEnd/Recorder.h"

#include "Modules/Logging/LogManager.h"

namespace Velmora::EndToEnd {

void Recorder::Initialize(const ETEStateData& stateData) {
  _stateData = &stateData;
  if (!IsRecordingEnabled()) return;
  _connections.push_back(_componentsContainer.ComponentAdded.Subscribe([this](MonoUniqueContainer& holder) {
    // Keyed by holder, so that its removal drops exactly its own connection.
    _elements[&holder] = holder.Interacted.Subscribe(std::bind_front(&Recorder::OnInteracted, this));
  }));
  _connections.push_back(_componentsContainer.ComponentRemoved.Subscribe(
      [this](MonoUniqueContainer& holder) { _elements.erase(&holder); }));
  StartRecording();
}

bool Recorder::IsRecordingEnabled() const {
  return _stateData && _stateData->currentState == InEditorState::Recording;
}

void Recorder::SubscribeToAnalytics(IAnalyticsEventInfoInvoker& invoker) {
  if (!IsRecordingEnabled()) return;
  _connections.push_back(invoker.EventInvoked.Subscribe(std::bind_front(&Recorder::OnEventInvoked, this)));
}

void Recorder::StartRecording() {
  _lastActionTime = _loop.WallTime().Now();
  // The id has not been raised yet, so this entry is event_0, and events sent before the first
  // action are filed under it.
  AddEntry({.elementUniqueId = StartRecordingEventId, .actionType = ActionType::System});
}

const Recording& Recorder::EndRecording() {
  // No connections means not started or already ended, so a second call returns the same recording
  // without another closing entry.
  if (_connections.empty()) return _recording;
  _connections.clear();
  _elements.clear();
  // Events still waiting for their frame are dropped here, before the id moves on to the closing
  // entry.
  _work.Cancel();
  IncreaseRecordingId();
  AddEntry({.elementUniqueId = EndRecordingEventId, .actionType = ActionType::System});
  return _recording;
}

void Recorder::OnInteracted(const InteractionPayload& payload) {
  // Raised before the entry is added, so that the entry and the events after it share the new id.
  // The first action is event_1.
  IncreaseRecordingId();
  const auto& [text, position] = payload.ExtraInfo;
  AddEntry({.elementUniqueId = payload.ContainerId, .payload = text, .x = position.x, .y = position.y});
  InteractionReceived(_recording.entries.back());
}

void Recorder::AddEntry(RecordingEntry entry) {
  const double now = _loop.WallTime().Now();
  entry.id = GetRecordingId();
  // The exchange reads the old time and stores the new one in one step: with 10.0 stored and 10.25
  // now, the entry gets 250.
  entry.msFromPrevious = ToMilliseconds(now - std::exchange(_lastActionTime, now));
  _recording.entries.push_back(std::move(entry));
}

void Recorder::OnEventInvoked(const AnalyticEventInfo& event) {
  const auto& blackList = _stateData->eventsBlackList;
  if (blackList && std::ranges::count(blackList->ignoringEventsList, event.name) > 0) {
    return LogManager::GetLogger().Warning("Event with name {0} will be ignored.", event.name);
  }
  _work.Start(AddInNextFrame(
      {event.name, EventsConverter::ConvertToAnalyticsParams(event.parameters), event.analyticsType}));
}

// Waits because a click's other listeners may send their events before the click itself is reported.
Engine::Task<> Recorder::AddInNextFrame(AnalyticsEntry event) {
  co_await _loop.NextFrame();
  auto& batches = _recording.analyticsEntryBatches;
  // Ids only grow, so comparing with the last batch is enough. An action without events gets no
  // batch.
  if (batches.empty() || batches.back().startPoint != GetRecordingId()) batches.push_back({GetRecordingId()});
  batches.back().analyticsEntries.push_back(event);
  EventReceived(event);
}

}  // namespace Velmora::EndToEnd
