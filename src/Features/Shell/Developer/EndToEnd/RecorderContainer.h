#pragma once

#include "Features/Shell/Developer/EndToEnd/Player.h"
#include "Features/Shell/Developer/EndToEnd/Recorder.h"
#include "Features/Shell/Developer/EndToEnd/RunPreparation.h"

namespace Velmora::EndToEnd {

// The harness's way to the analytics bus. It is the instance for as long as it exists.
class AnalyticsProxy {
 public:
  static AnalyticsProxy* Instance() { return _instance; }
  static inline Engine::Signal<> InstanceCreated;

  explicit AnalyticsProxy(IAnalyticsEventInfoInvoker& invoker);
  AnalyticsProxy(const AnalyticsProxy&) = delete;
  ~AnalyticsProxy() { _instance = nullptr; }

  IAnalyticsEventInfoInvoker& EventInfoInvoker;

 private:
  static inline AnalyticsProxy* _instance = nullptr;
};

// One run of the harness: the registry, and the recorder or the player on it.
class RecorderContainer {
 public:
  struct Surroundings {
    Engine::Loop& loop;
    const ETEStateData& stateData;
    IPlayerApplier& playerApplier;
    SegmentationSubstitutor segmentation;
  };

  static RecorderContainer* Instance() { return _instance; }        // null unless a run is active
  static inline Engine::Signal<> ContainerCreated;                  // before anything is recorded or played
  static inline Engine::Signal<> ContainerReseted;                  // while it is still the instance
  static inline Engine::Signal<const TestResult&> UnexpectedError;  // the run could not be started

  explicit RecorderContainer(Surroundings surroundings);

  void Initialize();
  bool IsSystemEnabled() const { return _surroundings.stateData.currentState != InEditorState::None; }
  void Reset();

  EndToEnd::ComponentsContainer& ComponentsContainer() { return _componentsContainer; }
  Recorder& GetRecorder() { return _recorder; }
  Player& GetPlayer() { return _player; }

 private:
  void Start();
  void AnalyticsProxyOnInstanceCreated();

  static inline RecorderContainer* _instance = nullptr;

  const Surroundings _surroundings;
  EndToEnd::ComponentsContainer _componentsContainer;
  Recorder _recorder;
  Player _player;
  Engine::Connection _proxyCreated;
};

// Keeps a run active for as long as it is in the scene.
class SceneContainer : public Engine::Component {
 public:
  explicit SceneContainer(RecorderContainer::Surroundings surroundings)
      : _recorderContainer(std::move(surroundings)) {}
  ~SceneContainer() override { _recorderContainer.Reset(); }

 private:
  void Awake() override { _recorderContainer.Initialize(); }

  RecorderContainer _recorderContainer;
};

}  // namespace Velmora::EndToEnd
