#pragma once

#include "Features/Shell/Developer/EndToEnd/RecorderContainer.h"
#include "Modules/AppEvents/ApplicationEvents.h"

namespace Velmora {
class Device;
}

namespace Velmora::EndToEnd {

// Everything that makes one start of the game a recording or a replay: a new data folder, the date, seed and
// language of the recording, a network but no server, and no ads. It must outlive the game.
class Session : private IApplicationEventsListener {
 public:
  explicit Session(ETEStateData stateData);
  ~Session() override;

  // The game must be started with this folder, and with Install as its extra installer.
  const std::filesystem::path& DataFolder() const { return _dataFolder; }
  void Install(ContainerBuilder& builder);

  // Set when a replay has ended, or when the run could not be started.
  const std::optional<TestResult>& Result() const { return _result; }

  // Holds the new recording once the game has gone to the background or ended.
  const RecordingData& Data() const { return _stateData.selectedRecording; }

 private:
  void Start(Engine::Container& services);
  void EndRecording();
  Engine::Task<> OnPause(bool isPaused) override;

  ETEStateData _stateData;
  std::filesystem::path _dataFolder;
  std::unique_ptr<Device> _device;
  std::optional<PlayerDataApplier> _playerApplier;
  std::optional<AnalyticsProxy> _analytics;
  std::optional<TestResult> _result;
  std::vector<Engine::Connection> _connections;
};

}  // namespace Velmora::EndToEnd
