/*
 * Prepares a temporary, repeatable environment for one run and collects its outcome. The
 * constructor connects to the container's signals before the game exists, Install replaces
 * services while the game is being built, and Start sets the clock, the seed and the harness once
 * they are ready. A replay leaves its result in _result, and a recording ends as text in
 * _stateData, on a pause or on the container's reset, whichever comes first.
 */
#include "Features/Shell/Developer/EndToEnd/Session.h"

#include "Features/Economy/Ads/IAdsServiceFacade.h"
#include "Features/Shell/Developer/DeveloperInstaller.h"
#include "Features/Shell/Developer/EndToEnd/ElementIds.h"
#include "Modules/Backend/AuthorizedRequestBuilder.h"
#include "Modules/Storage/Storage.h"
#include "Platform/Device.h"

namespace Velmora::EndToEnd {

namespace fs = std::filesystem;

namespace {

struct OnlineDevice : Device {
  explicit OnlineDevice(std::string language) : language(std::move(language)) {}
  std::string Language() const override { return language; }
  NetworkReachability Reachability() const override { return NetworkReachability::ViaLocalAreaNetwork; }
  const std::string language;
};

fs::path NewDataFolder() {
  std::string name = fs::temp_directory_path() / "tilvane-run-XXXXXX";
  // mkdtemp overwrites the six X characters in place, so name then holds the real path.
  if (!::mkdtemp(name.data())) throw std::runtime_error("The folder " + name + " can't be created.");
  return name;
}

// A full-screen ad stops game time, in which a replay would wait for the click that closes it.
void SwitchAdsOff(Tilvane::IAdsServiceFacade& ads) {
  ads.SetInterDisabledByCheats(true);
  ads.SetRewardedDisabledByCheats(true);
  ads.SetBannerDisabledByCheats(true);
}

}  // namespace

// The device's language is read through Data() during construction, so _stateData must stay
// declared before _device.
Session::Session(ETEStateData stateData)
    : _stateData(std::move(stateData)),
      _dataFolder(NewDataFolder()),
      _device(std::make_unique<OnlineDevice>(Data().setup.language)) {
  const auto keepFirst = [this](const TestResult& result) {
    // A later result does not replace the first one.
    if (!_result) _result = result;
  };
  _connections.push_back(RecorderContainer::UnexpectedError.Subscribe(keepFirst));
  _connections.push_back(RecorderContainer::ContainerCreated.Subscribe([this, keepFirst] {
    // The player is reachable only once its container is the instance. This signal comes before
    // the start, so no result is missed.
    _connections.push_back(RecorderContainer::Instance()->GetPlayer().PlayingCompleted.Subscribe(keepFirst));
  }));
  _connections.push_back(RecorderContainer::ContainerReseted.Subscribe([this] { EndRecording(); }));
}

Session::~Session() {
  // With an error code a failed removal does not throw, which in a destructor would end the
  // program.
  std::error_code ignored;
  fs::remove_all(_dataFolder, ignored);
}

void Session::Install(ContainerBuilder& builder) {
  Tilvane::DeveloperInstaller::Install(builder);
  static AuthorizedRequestBuilderConfiguration noServer;
  builder.Replace<AuthorizedRequestBuilderConfiguration>(noServer);
  builder.Replace<Device>(*_device);
  builder.OnBuilt([this](Engine::Container& services) { Start(services); });
}

void Session::Start(Engine::Container& services) {
  auto& loop = services.Get<Engine::Loop>();
  // Set before the harness is added, or the jump of the clock would be counted in the time before
  // the first action.
  loop.WallTime().SkipTo(UnixSecondsOf(Data().setup.date));
  services.Get<Engine::Random>().Seed(Data().setup.seed);
  AddElementIds(services.Get<Engine::Templates>());

  // Must exist before the surroundings are built, since they keep a reference to it.
  _playerApplier.emplace(services.Get<IStorage>());
  services.Get<Engine::Scene>()
      .Root()
      .AddChild("EndToEnd")
      .Add<SceneContainer>(RecorderContainer::Surroundings{loop, _stateData, *_playerApplier, {_dataFolder}});
  // Constructed after the container is added, because its constructor raises the signal through
  // which the recorder and the player join the bus.
  _analytics.emplace(services.Get<IAnalyticsEventInfoInvoker>());

  SwitchAdsOff(services.Get<Tilvane::IAdsServiceFacade>());
  _connections.push_back(
      services.Get<IApplicationEventsListenerCollector>().AddListener(*this, ListenerPriorityLevel::High));
}

// Closing the window pauses the game first. The pause's events stay out, since no replay would hear them.
Engine::Task<> Session::OnPause(bool isPaused) {
  // Coming back from a pause does not resume the recording.
  if (isPaused) EndRecording();
  co_return;
}

void Session::EndRecording() {
  Recorder& recorder = RecorderContainer::Instance()->GetRecorder();
  // When a pause is followed by the reset, the second call gets the finished recording again and
  // stores the same text. A replay leaves the loaded record untouched.
  if (recorder.IsRecordingEnabled()) _stateData.selectedRecording.record = recorder.EndRecording().ToJson();
}

}  // namespace Velmora::EndToEnd
