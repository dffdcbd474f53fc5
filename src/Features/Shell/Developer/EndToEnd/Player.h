#pragma once

#include "Engine/Loop/Loop.h"
#include "Features/Shell/Developer/EndToEnd/ComponentsContainer.h"
#include "Features/Shell/Developer/EndToEnd/EventValidator.h"
#include "Modules/Analytics/AnalyticsService.h"

namespace Velmora::EndToEnd {

// Replays one recording: it waits as long as the tester did, uses the same elements, and checks before each
// entry that the events of the one before were heard.
class Player {
 public:
  Player(ComponentsContainer& componentsContainer, Engine::Loop& loop)
      : _componentsContainer(componentsContainer), _loop(loop) {}

  Engine::Signal<const RecordingEntry&> InteractionReceived;  // before the entry's wait
  Engine::Signal<const AnalyticsEntry&> EventReceived;
  Engine::Signal<const TestResult&> PlayingCompleted;  // once

  // Starts the replay if the state is Playing. An empty recording is reported as a failure, and then throws.
  void Initialize(const ETEStateData& stateData);
  void SubscribeToAnalytics(IAnalyticsEventInfoInvoker& invoker);

 private:
  bool IsPlaying() const { return _stateData && _stateData->currentState == InEditorState::Playing; }
  void LoadRecording();
  Engine::Task<> ProcessReplay();
  std::optional<TestError> CheckBatch();
  std::optional<TestError> Play(const RecordingEntry& entry);
  void FillEventsContainer(const RecordingEntry& entry);

  void OnEventReceived(const AnalyticEventInfo& event);
  Engine::Task<> ValidateWithDelay(AnalyticsEntry event);
  bool IsEventIgnored(const EventContainer& container) const;
  std::vector<InvalidEvent> GetIgnoredByBlackListEvents() const;
  int GetPlaytimeMs(double start) const;

  ComponentsContainer& _componentsContainer;
  Engine::Loop& _loop;
  const ETEStateData* _stateData = nullptr;
  Recording _recording;
  const IgnoringEvents* _ignoringEvents = nullptr;
  std::vector<EventContainer> _eventContainers;
  bool _isEventsCompleted = true;  // no batch awaits its check
  Engine::Connection _events;
  Engine::TaskScope _work;
};

}  // namespace Velmora::EndToEnd
