/*
 * Runs the whole game inside a test process, on a clock that moves only when frames are played or
 * the time is set. Each launch builds a Session, swaps the services that reach outside the game in
 * Install, and starts the game. From then on the saved data goes to disk at the end of each frame,
 * so the data folder shows what a kill at that moment would leave. Quit and Kill destroy the
 * Session but carry the wall time and the folder over to the next launch. Looking and tapping go
 * through Sight, which decides what is visible, covered or pressable.
 */
#include "Support/Player.h"

#include <optional>
#include <thread>

#include "Engine/Core/Files.h"
#include "Engine/Core/Random.h"
#include "Engine/Scene/Shot.h"
#include "Engine/Widgets/Label.h"
#include "Features/Common/Config/ConfigProviders.h"
#include "Features/Common/Config/ConfigsProvider.h"
#include "Features/Common/Navigation/ChangeRootStateNotifier.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Shell/Developer/DeveloperInstaller.h"
#include "Features/Shell/Developer/EndToEnd/RecordingData.h"
#include "Features/Shell/Developer/LocalBackend.h"
#include "Modules/Clock/DateTime.h"
#include "Modules/RemoteSegmentation/SegmentationStorageService.h"
#include "Modules/StartUp/StartUpPhases.h"
#include "Platform/Ads/AdScript.h"
#include "Platform/Device.h"
#include "Platform/UptimeProvider.h"
#include "Support/ChangedAssets.h"
#include "Support/ConfiguredText.h"
#include "Support/FixedConfigs.h"
#include "Support/InlineBatchWorker.h"
#include "Support/SavedFiles.h"
#include "Support/Sight.h"
#include "Support/SteppedHttpClient.h"

namespace Tilvane {

using Engine::SceneObject;

namespace {

struct WithoutSeasonalEvents : Velmora::IBaseInitialize {
  explicit WithoutSeasonalEvents(IConfigsProvider& provider) : configs(provider) {}

  Engine::Task<> Initialize() override {
    const_cast<Config::RemoteConfigs&>(configs.GetConfig().data.configs).eventsConfig.enabled = false;
    co_return;
  }

  IConfigsProvider& configs;
};

// Refers to the player's own setup instead of copying it, so SetOnline and a changed language
// reach the running game the next time it asks. The reference stays valid because Player declares
// its session after its setup and so destroys it first.
struct TestDevice : Velmora::Device {
  explicit TestDevice(const PlayerSetup& setup) : setup(setup) {}
  std::string Language() const override { return setup.language; }
  Velmora::NetworkReachability Reachability() const override {
    using enum Velmora::NetworkReachability;
    return setup.isOnline ? ViaLocalAreaNetwork : NotReachable;
  }
  const PlayerSetup& setup;
};

// A phone that was started in 1970 and never since.
struct TestUptime : Velmora::IUptimeProvider {
  explicit TestUptime(Engine::Loop& loop) : loop(loop) {}
  // Uptime and wall time are the same number here, so SetDate and SkipTime move both, and the
  // constant boot id makes all launches look like one boot.
  double GetTime() const override { return loop.WallTime().Now(); }
  std::string GetBootId() const override { return "boot"; }
  Engine::Loop& loop;
};

// The real cache file, with the game's clock standing still while the worker writes it.
struct SteppedConfigStorage : private Engine::Loop, Velmora::LocalFileStorageService {
  // Loop is the first base class, so it is already constructed when it is passed on as *this.
  explicit SteppedConfigStorage(const Velmora::DataFolder& folder)
      : LocalFileStorageService(folder.path, std::make_unique<Engine::Files>(), *this,
                                Velmora::ModuleLogger(false)) {}

  Engine::Task<> Save(std::string name, std::string data) override {
    Engine::TaskScope saving;
    saving.Start(LocalFileStorageService::Save(std::move(name), std::move(data)));
    // Steps the private loop by zero seconds until the save is over, and sleeps in between to give
    // the worker real time. The game's own loop does not advance meanwhile, or else the speed of
    // the disk would decide in which frame a save ends.
    for (; !saving.IsIdle(); RunFrame(0)) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    co_return;
  }
};

// A test video is always there, and no other ad interrupts a test unless it asks: see UseAllAds.
void AllowOnlyVideos(Engine::Container& services) {
  auto& script = services.Get<Velmora::AdScript>();
  // Players are offline by default, and a video has to be there for them too.
  script.needsNetwork = false;
  script.formats.interstitial.load = script.formats.banner.load = Velmora::AdScript::Load::Silent;
}

// Both read an empty configuration, in which they are switched off.
void SwitchOffStreakAndChestQuest(Engine::ContainerBuilder& builder) {
  // Static, so that they outlive every game that is given them; all launches and players share
  // them.
  static FixedConfigs empty;
  static StreakConfigProvider streak{{empty}};
  static ChestQuestConfigProvider chestQuest{empty};
  builder.Instance(streak);
  builder.Instance(chestQuest);
}

// Seconds since 1970 in UTC.
double WallTimeOf(const std::string& date) {
  const auto local = Velmora::ParseDateTime(date, "yyyy-MM-dd HH:mm");
  if (!local) throw std::invalid_argument("A date is written like 2026-03-10 12:00, not " + date + ".");
  return Velmora::EndToEnd::UnixSecondsOf(*local);
}

// Of several objects with one name, the player means the one that is not covered.
SceneObject* TapTarget(const SceneObject& root, std::string_view name) {
  // Falls back to the first covered object when none is free, so that Tap can report what covers
  // it. The result is null only when nothing visible has the name.
  const auto visible = Sight::VisibleBelow(root, name);
  const auto free = std::ranges::find_if(visible, [](auto* object) { return !Sight::CoverOf(*object); });
  return free != visible.end() ? *free : visible.empty() ? nullptr : visible.front();
}

// Sets the flag whenever the user data reports that it is initialized, since before that there is
// nothing to mark. The connection is a member so that the subscription lasts as long as this
// service.
class SkipDailyIntroduction : public Engine::IInitializable {
 public:
  explicit SkipDailyIntroduction(UserDataProvider& user) : _user(user) {}

  void Initialize() override {
    _loaded = _user.UserDataInitalized.Subscribe(
        [this] { _user.UserData().dailyData.isIntroductionBannerScreenShown = true; });
  }

 private:
  UserDataProvider& _user;
  Engine::Connection _loaded;
};

}  // namespace

// What lives from a launch to the end of that run.
struct Player::Session {
  explicit Session(const PlayerSetup& setup) : device(setup) {}

  // The order of these members matters. They are destroyed from the last to the first: the frame
  // subscription goes before the game whose loop it hangs on, and the game goes before the device,
  // the random source and the assets that it uses.
  TestDevice device;
  Engine::Random random;
  std::optional<ChangedAssets> assets;
  std::unique_ptr<Game> game;
  Engine::Connection saving;
};

// The qualified call says what happens in a constructor anyway: an override of Launch does not run
// here. A subclass that wants its own start has to launch again in its own constructor, which
// quits this first run.
Player::Player(PlayerSetup setup) : _setup(std::move(setup)), _time(WallTimeOf(_setup.date)) {
  Player::Launch();
}

// Defined here because the unique pointer needs the complete Session to destroy it. The game ends
// without a pause.
Player::~Player() = default;

// --- Starting and ending ---

void Player::Launch() {
  Quit();
  // Install takes the random source and the device from the session, so it has to exist before the
  // game is built.
  _session = std::make_unique<Session>(_setup);
  // Another seed for every launch, or else random ids would repeat.
  _session->random.Seed(_setup.seed + 1000 * _launches++);
  // The changed configuration is written into a changed set of assets, which the game then gets as
  // its assets folder. Without a configure function the game reads the assets of the setup
  // directly.
  if (_setup.configure) {
    _session->assets.emplace(_setup.assets)
        .Write("DefaultRemoteConfigs", ConfiguredText(_setup.assets, _setup.configure));
  }
  const Folders folders{_session->assets ? _session->assets->Path() : _setup.assets, _folder.path.string()};
  _session->game = std::make_unique<Game>(folders, Engine::CanvasFit(_setup.width, _setup.height),
                                          [this](Engine::ContainerBuilder& builder) { Install(builder); });
  // The clock is set before the start, so that the first frame already has the right date. The
  // backend runs behind by the clock error: with the phone at 12:00 and an error of 300 seconds,
  // the server has 11:55.
  SetTime(_time);
  if (_setup.backend) _setup.backend->SetTime(_time - static_cast<double>(_setup.clockError.count()));
  TheGame().Start();
  // Frames run much faster than real time here. Without waiting for the disk, chance would decide what a kill
  // leaves behind.
  _session->saving = TheGame().Loop().During(Engine::Phase::EndOfFrame).Subscribe([this] {
    // The signal comes after both saves, because KillAtEveryFrame reads the files when it fires.
    Get<Velmora::IStorage>().Flush();
    Get<Engine::Preferences>().Save();
    _frameSaved();
  });
  Wait(0.1);
}

void Player::Install(Engine::ContainerBuilder& builder) {
  if (_setup.isDeveloper) DeveloperInstaller::Install(builder);
  builder.Replace<Engine::Random>(_session->random);
  builder.Replace<Velmora::Device>(_session->device);
  builder.Replace<Velmora::IUptimeProvider, TestUptime>();
  builder.Replace<Velmora::BatchWorker, Velmora::InlineBatchWorker>();
  // The recorder belongs to the player and not to the session, so the events of all launches end
  // up in one list.
  builder.Instance(_events).As<Velmora::IAnalyticsElement>();
  // Never the server that the build was configured with.
  static Velmora::AuthorizedRequestBuilderConfiguration noServer;
  builder.Replace<Velmora::AuthorizedRequestBuilderConfiguration>(
      _setup.backend ? _setup.backend->Configuration() : noServer);
  // Only a player with a backend gets the stepped client and cache.
  if (_setup.backend) {
    builder.Instance(*_setup.backend);
    builder.Replace<Velmora::IHttpClient, SteppedHttpClient>();
    builder.Replace<Velmora::ISegmentationStorageService, SteppedConfigStorage>();
  }
  if (_setup.knowsDailyPuzzles) builder.Single<SkipDailyIntroduction>().As<Engine::IInitializable>();
  builder.OnBuilt(AllowOnlyVideos);
  if (!_setup.hasSeasonalEvents) builder.Single<WithoutSeasonalEvents>().As<Velmora::IBaseInitialize>();
  if (!_setup.hasStreakAndChestQuest) SwitchOffStreakAndChestQuest(builder);
  // Comes last, so that a test can still replace what is registered above.
  if (_setup.install) _setup.install(builder);
}

void Player::Quit() {
  if (!_session) return;
  Engine::TaskScope pause;
  pause.Start(TheGame().OnPause(true));
  Wait(0.1);
  // The pause has to finish within the 0.1 seconds above, or else the test fails. What is left of
  // it is cancelled, so that no task goes on in a game that is about to be destroyed.
  EXPECT_TRUE(pause.IsIdle());
  pause.Cancel();
  // Has to be read before the reset, as the clock belongs to the game.
  _time = Time();
  _session.reset();
}

void Player::Kill() {
  _time = Time();
  // The game's destructors have to run in a test. What they write is undone.
  const SavedFiles files = ReadFiles(_folder.path);
  _session.reset();
  RestoreFiles(_folder.path, files);
}

void Player::KillAtEveryFrame(const std::function<void()>& flow, const std::function<void()>& check) {
  struct Moment {
    int frame;
    double time;
    SavedFiles files;
  };
  // The first moment is the state before the flow, a kill at frame 0. If a flow changes the files
  // only in frames 10 and 40, there are three launches: from frames 0, 10 and 40.
  std::vector<Moment> moments{{0, Time(), ReadFiles(_folder.path)}};
  {
    // This scope ends the recording before the replays. They play frames too and would otherwise
    // add moments to the vector while it is iterated.
    int frame = 0;
    const Engine::Connection recording = _frameSaved.Subscribe([&] {
      Moment now{++frame, Time(), ReadFiles(_folder.path)};
      // Compares with the latest moment only, so a set of files that comes back after a change is
      // checked again.
      if (now.files != moments.back().files) moments.push_back(std::move(now));
    });
    flow();
  }
  for (const Moment& moment : moments) {
    SCOPED_TRACE("Killed after frame " + std::to_string(moment.frame));
    // The old game goes first, since its destructors may still write. It also leaves the Launch
    // below nothing to quit, which would save over the restored files.
    _session.reset();
    RestoreFiles(_folder.path, moment.files);
    SetTime(moment.time);
    Launch();
    check();
  }
}

// --- The phone ---

void Player::SetDate(const std::string& date) { SetTime(WallTimeOf(date)); }

void Player::SkipTime(std::chrono::seconds duration) {
  SetTime(Time() + static_cast<double>(duration.count()));
}

void Player::SetTime(double time) {
  _time = time;
  if (_session) TheGame().Loop().WallTime().SkipTo(time);
}

// While the game runs, its loop has the current time, because Wait moves that clock without
// touching _time.
double Player::Time() const { return _session ? TheGame().Loop().WallTime().Now() : _time; }

// --- Waiting ---

void Player::Wait(double seconds) { TheGame().Loop().Advance(seconds); }

bool Player::WaitUntil(const std::function<bool()>& condition, double seconds) {
  // The condition is checked before the first frame and after each one, so one that already holds
  // costs no time, and a limit of zero still allows one check.
  for (double waited = 0; !condition(); waited += Engine::Loop::FrameTime) {
    if (waited >= seconds) {
      ADD_FAILURE() << "It has not happened within " << seconds << " seconds.";
      return false;
    }
    Wait(Engine::Loop::FrameTime);
  }
  return true;
}

// Being visible is enough here: the object may still be covered, and a Tap right afterwards would
// then fail.
bool Player::WaitFor(std::string_view name, double seconds) {
  SCOPED_TRACE("Waiting for " + std::string(name));
  return WaitUntil([&] { return Find(name) != nullptr; }, seconds);
}

bool Player::WaitForTransition() {
  return WaitUntil([&] { return !Get<ChangeRootStateNotifier>().IsChangingState(); });
}

// --- Looking ---

SceneObject* Player::Find(std::string_view name) const {
  const auto visible = Sight::VisibleBelow(TheGame().Scene().Root(), name);
  return visible.empty() ? nullptr : visible.front();
}

std::string Player::Text(std::string_view name) const {
  const SceneObject* object = Find(name);
  // A visible object with this name must have a label.
  return object ? object->Find<Engine::Label>()->Text() : "(hidden)";
}

std::vector<SceneObject*> Player::Buttons() const {
  auto buttons = Sight::VisibleBelow(TheGame().Scene().Root());
  std::erase_if(buttons, [](const SceneObject* object) { return !Sight::IsPressable(*object); });
  return buttons;
}

void Player::Shot(const std::string& path) {
  Engine::WriteShot(TheGame().Scene(), _setup.width, _setup.height, path);
}

// --- Touching ---

void Player::Tap(std::string_view name) {
  SceneObject* target = TapTarget(TheGame().Scene().Root(), name);
  // The assertion leaves only this method; the calling test goes on with a recorded failure.
  ASSERT_TRUE(target) << "There is no " << name << " to tap.";
  Tap(*target);
}

void Player::Tap(SceneObject& object) {
  const SceneObject* cover = Sight::CoverOf(object);
  ASSERT_FALSE(cover) << object.Name() << " is covered by " << cover->Name() << ".";
  TapAt(object.CanvasRect().Center());
}

bool Player::TryTap(std::string_view name) {
  SceneObject* target = TapTarget(TheGame().Scene().Root(), name);
  // Tap repeats the check for a cover, but no frame is played in between, so it comes to the same
  // result.
  if (!target || Sight::CoverOf(*target)) return false;
  Tap(*target);
  return true;
}

void Player::TapAt(Engine::Vec2 position) {
  // The waits let the game see the finger down and then react to the release. A tap thus takes 0.1
  // seconds of game time.
  Press(position);
  Wait(0.05);
  Lift();
  Wait(0.05);
}

// These three play no frames, so a drag needs a Wait between its steps.
void Player::Press(Engine::Vec2 position) { TheGame().Scene().Pointer().Press(position); }
void Player::MoveTo(Engine::Vec2 position) { TheGame().Scene().Pointer().Move(position); }
void Player::Lift() { TheGame().Scene().Pointer().Release(); }

Game& Player::TheGame() const {
  // There is a session without a game while Launch is still building the game, hence the second
  // condition.
  if (!_session || !_session->game) throw std::logic_error("The game is not running: launch it first.");
  return *_session->game;
}

}  // namespace Tilvane
