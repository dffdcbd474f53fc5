#pragma once

#include "Engine/Loop/Loop.h"
#include "Features/Shell/Developer/EndToEnd/ComponentsContainer.h"
#include "Features/Shell/Developer/EndToEnd/Recording.h"
#include "Features/Shell/Developer/EndToEnd/RecordingData.h"
#include "Modules/Analytics/AnalyticsService.h"

namespace Velmora::EndToEnd {

// Builds a recording in memory from the registered elements' reports and the analytics bus.
class Recorder {
 public:
  static constexpr const char* StartRecordingEventId = "Start Recording";
  static constexpr const char* EndRecordingEventId = "End Recording";

  Recorder(ComponentsContainer& componentsContainer, Engine::Loop& loop)
      : _componentsContainer(componentsContainer), _loop(loop) {}

  Engine::Signal<const RecordingEntry&> InteractionReceived;
  Engine::Signal<const AnalyticsEntry&> EventReceived;

  // Starts if the state is Recording. Only elements that register later are heard.
  void Initialize(const ETEStateData& stateData);
  bool IsRecordingEnabled() const;
  void SubscribeToAnalytics(IAnalyticsEventInfoInvoker& invoker);

  void StartRecording();
  // Stops listening and adds the closing entry, without which a replay would not check the last action.
  const Recording& EndRecording();

  std::string GetRecordingId() const { return "event_" + std::to_string(_currentEventId); }
  void IncreaseRecordingId() { ++_currentEventId; }

 private:
  void OnInteracted(const InteractionPayload& payload);
  void AddEntry(RecordingEntry entry);
  void OnEventInvoked(const AnalyticEventInfo& event);
  Engine::Task<> AddInNextFrame(AnalyticsEntry event);

  ComponentsContainer& _componentsContainer;
  Engine::Loop& _loop;
  const ETEStateData* _stateData = nullptr;
  Recording _recording;
  double _lastActionTime = 0;
  int _currentEventId = 0;
  std::map<const MonoUniqueContainer*, Engine::Connection> _elements;
  std::vector<Engine::Connection> _connections;
  Engine::TaskScope _work;
};

}  // namespace Velmora::EndToEnd
