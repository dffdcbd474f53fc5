#include "App/Game.h"

#include <chrono>

#include "App/Features.h"
#include "Features/Screens/View.h"

namespace Tilvane {

namespace {

double DeviceTime() {
  return std::chrono::duration<double>(std::chrono::system_clock::now().time_since_epoch()).count();
}

void AddFonts(Engine::Fonts& fonts, const Engine::Catalog& catalog) {
  for (const int weight : {500, 700, 800, 900}) {
    fonts.AddWeight(weight, catalog.PathOf("fonts/core-" + std::to_string(weight)));
  }
}

// A page of the atlas holds the widest picture, which is as wide as the screen.
int PageSize(const Engine::CanvasFit& fit) { return fit.size.x * fit.pixelScale > 1000 ? 2048 : 1024; }

}  // namespace

Game::Game(const Folders& folders, const Engine::CanvasFit& fit)
    : _loop(DeviceTime()), _catalog(folders.assets), _resources(_catalog, PageSize(fit)), _templates(_catalog), _scene(_loop, _resources, fit.size) {
  AddFonts(_resources.fonts, _catalog);
  Engine::ContainerBuilder builder;
  builder.Instance(_loop);
  builder.Instance(_lifecycle);
  builder.Instance(_catalog);
  builder.Instance(_resources.fonts);
  builder.Instance(_templates);
  builder.Instance(_scene);
  InstallFeatures(builder);
  builder.OnBuilt([this](Engine::Container& services) {
    for (const IView* view : services.Get<Engine::All<IView>>()) view->AddTo(_templates);
  });
  _services = builder.Build();
}

Game::~Game() = default;

void Game::Start() { _templates.Create("MainMenuScreen", _scene.Root()); }

void Game::ShowOnly(const std::string& address) { _templates.Create(address, _scene.Root()); }

}  // namespace Tilvane
