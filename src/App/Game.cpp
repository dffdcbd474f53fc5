/*
 * Owns the engine objects and the service container, and takes the game from construction through
 * start, focus and pause to its end. The constructor prepares files, loop, resources and scene;
 * Start or ShowOnly then builds the container through Compose and creates the RootGameController.
 * Start returns at once and leaves the rest to the frames that the owner runs, while ShowOnly runs
 * frames itself until the start-up is done. OnFocus and OnPause use the container, so they need
 * one of the two to have come before.
 */
#include "App/Game.h"

#include "App/CompositionRoot.h"
#include "App/FirstScreen.h"
#include "App/RootGameController.h"
#include "App/StartUp/StartUpSequence.h"
#include "Engine/Core/Random.h"
#include "Features/Common/Screens/UIPopupScreen.h"
#include "Features/Common/Screens/View.h"
#include "Modules/AppEvents/ApplicationEvents.h"
#include "Modules/AppEvents/ApplicationPause.h"
#include "Modules/Clock/DateTimeWrapper.h"
#include "Modules/Di/Factory.h"
#include "Modules/Logging/LogManager.h"
#include "Modules/PlayerLoop/PlayerLoopPhaseAwaiter.h"

namespace Tilvane {

namespace {

// The weight is part of the catalog name: 700 is looked up as "fonts/core-700".
void AddFonts(Engine::Fonts& fonts, const Engine::Catalog& catalog) {
  for (const int weight : {500, 700, 800, 900}) {
    fonts.AddWeight(weight, catalog.PathOf("fonts/core-" + std::to_string(weight)));
  }
}

// On a large screen everything takes more pixels, and larger pages keep the draw calls few.
int PageSize(const Engine::CanvasFit& fit) { return fit.size.x * fit.pixelScale > 1000 ? 2048 : 1024; }

}  // namespace

// The members are built in the order of their declaration in the header, whatever the order here.
// The log, for example, needs the locked folder, and the clock and the phases need the loop.
Game::Game(const Folders& folders, const Engine::CanvasFit& fit, ExtraInstaller extra)
    : _lock(folders.data),
      _extra(std::move(extra)),
      _loop(Engine::Loop::DeviceTime()),
      _log(Velmora::LogManager::WriteTo(folders.data)),
      _clock(Velmora::DateTimeWrapper::SetDeviceClock(_loop.WallTime())),
      _phases(Velmora::PlayerLoopPhaseAwaiter::Install(_loop)),
      _catalog(folders.assets),
      _preferences(std::filesystem::path(folders.data) / "preferences.json"),
      _savingPreferences(
          _loop.During(Engine::Phase::EndOfFrame).Subscribe([this] { _preferences.SaveChanges(_loop); })),
      _dataFolder{folders.data},
      _storage(_loop, _preferences, folders.data),
      _resources(_catalog, PageSize(fit)),
      _templates(_catalog),
      _scene(_loop, _resources, fit.size),
      _redrawing(_catalog.OnChange([this](const auto&) { _scene.MarkChanged(); })) {
  AddFonts(_resources.fonts, _catalog);
}

// States and screens go first: their destructors may use any service.
Game::~Game() {
  // The services are still alive during this body, as _services is destroyed only after it.
  // DestroyRetired runs twice because clearing the scene can retire further objects after the
  // first call.
  _root.reset();
  _loop.DestroyRetired();
  _scene.Clear();
  _loop.DestroyRetired();
}

void Game::Compose() {
  Engine::ContainerBuilder builder;
  builder.Instance(_loop);
  builder.Single<Engine::Random>();
  builder.Instance(_catalog);
  builder.Instance(_preferences);
  builder.Instance(_dataFolder);
  // Registered under the interface too, so that services can ask for IStorage without knowing that
  // files are behind it.
  builder.Instance(_storage).As<Velmora::IStorage>();
  builder.Instance(_resources.fonts);
  builder.Instance(_templates);
  builder.Instance(_scene);
  CompositionRoot().Configure(builder);
  // Comes after all other registrations, so that it can replace them. An empty function is
  // skipped.
  if (_extra) _extra(builder);
  // Uses the container it is given, because _services is assigned only when Build has returned.
  builder.OnBuilt([this](Engine::Container& services) {
    for (const IView* view : services.Get<Engine::All<IView>>()) view->AddTo(_templates);
  });
  _services = builder.Build();
}

void Game::Start() {
  Compose();
  _root = _services->Create<RootGameController>();
  _root->Initialize();
}

void Game::StartWithoutState() {
  Compose();
  _root = _services->Create<RootGameController>();
  // The controller is not initialized here, so neither the splash nor the state machine starts.
  // The loop below blocks until the task has ended, which also keeps this local scope alive long
  // enough.
  Engine::TaskScope startUp;
  startUp.Start(_root->StartUpToCanvas(_services->Get<StartUpSequence>()));
  while (!startUp.IsIdle()) _loop.RunFrame(Engine::Loop::FrameTime);
}

void Game::ShowOnly(const std::string& address) {
  // Only the first call pays for the start-up; later ones find the container and just swap the
  // template.
  if (!_services) StartWithoutState();
  const MainCanvas* canvas = _services->Get<Velmora::IInstanceContainer<MainCanvas>>().Instance();
  if (!canvas) throw std::runtime_error("The start-up has failed.");
  Engine::SceneObject& layer = canvas->GetContainerTransformByType(ScreenLocation::MainContainer);
  for (const auto& before : layer.Children()) before->Destroy();

  const Engine::SceneObject& shown = _templates.Create(address, layer);
  // The two checks are independent: a screen is filled with its sample data, a popup is shown, and
  // a template with neither stays as it was created.
  if (auto* screen = shown.Find<UIScreen>()) screen->ShowSample(_services->Get<Velmora::IFactory>());
  if (auto* popup = shown.Find<UIPopupScreen>()) popup->Show();
}

Engine::Task<> Game::OnFocus(bool isFocused) {
  // The pointer is dropped before the services hear of the change, and only when focus goes, not
  // when it returns.
  if (!isFocused) _scene.Pointer().Lose();
  co_await _services->Get<Velmora::ApplicationEventsInvoker>().InvokeFocus(isFocused);
}

Engine::Task<> Game::OnPause(bool isPaused) {
  if (isPaused) _scene.Pointer().Lose();
  co_await _services->Get<Velmora::ApplicationPause>().SetInBackground(isPaused);
  // Written after the services have handled the pause, so that what they change while doing so is
  // saved as well. Both calls also run on the way back.
  _preferences.Save();
  _storage.Flush();
}

}  // namespace Tilvane
