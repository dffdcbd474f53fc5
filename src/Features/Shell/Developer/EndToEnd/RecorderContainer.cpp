/*
 * Runs one recording or replay. Initialize makes the container the current instance, applies the
 * recording's files, and starts the recorder and the player on the shared registry. The analytics
 * bus joins later, when an AnalyticsProxy is constructed and announces itself.
 */
#include "Features/Shell/Developer/EndToEnd/RecorderContainer.h"

#include "Engine/Core/Console.h"

namespace Velmora::EndToEnd {

AnalyticsProxy::AnalyticsProxy(IAnalyticsEventInfoInvoker& invoker) : EventInfoInvoker(invoker) {
  _instance = this;
  // Raised after the instance is set, because the listener reads the proxy through Instance().
  InstanceCreated();
}

RecorderContainer::RecorderContainer(Surroundings surroundings)
    : _surroundings(std::move(surroundings)),
      _recorder(_componentsContainer, _surroundings.loop),
      _player(_componentsContainer, _surroundings.loop) {}

void RecorderContainer::Initialize() {
  if (!IsSystemEnabled()) return;
  _instance = this;
  ContainerCreated();
  try {
    Start();
  } catch (...) {
    // Any failure to start becomes a result, so it does not escape into the scene.
    UnexpectedError({.TestName = _surroundings.stateData.selectedRecording.name,
                     .Error = TestError{Engine::Console::Describe(std::current_exception()),
                                        ErrorType::InvalidRecording}});
  }
}

// A recording starts from the same files as its replays.
void RecorderContainer::Start() {
  const RecordingData& data = _surroundings.stateData.selectedRecording;
  if (!data.playerData.empty()) _surroundings.playerApplier.ApplySnapshot(data.playerData);
  if (!data.configs.empty()) _surroundings.segmentation.Substitute(data.configs);
  _recorder.Initialize(_surroundings.stateData);
  _player.Initialize(_surroundings.stateData);
  _proxyCreated = AnalyticsProxy::InstanceCreated.Subscribe([this] { AnalyticsProxyOnInstanceCreated(); });
}

void RecorderContainer::AnalyticsProxyOnInstanceCreated() {
  _recorder.SubscribeToAnalytics(AnalyticsProxy::Instance()->EventInfoInvoker);
  _player.SubscribeToAnalytics(AnalyticsProxy::Instance()->EventInfoInvoker);
}

void RecorderContainer::Reset() {
  if (_instance != this) return;
  // Raised before the instance is cleared, because Session reaches the recorder through Instance()
  // to finish the recording.
  ContainerReseted();
  _instance = nullptr;
  _proxyCreated.Disconnect();
}

}  // namespace Velmora::EndToEnd
