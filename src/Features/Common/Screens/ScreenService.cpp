/*
 * Loads templates, puts their instances on a layer of the main canvas and remembers them weakly,
 * so that the destructor can remove those still there. A handle or another owner may destroy a
 * screen earlier; its expired entry is then skipped, and dropped at the next successful load.
 */
#include "Features/Common/Screens/ScreenService.h"

#include <stdexcept>

#include "Engine/Core/Console.h"

namespace Tilvane {

ScreenService::ScreenService(Velmora::IInstanceContainer<MainCanvas>& mainCanvasContainer,
                             Velmora::IAssetsLoaderService& assetsLoaderService,
                             Velmora::IMemoryContextRoot& memoryContextRoot)
    : _mainCanvasContainer(mainCanvasContainer),
      _assetsLoaderService(assetsLoaderService),
      _memoryContextSource(memoryContextRoot.MemoryContext().CreateChildContextSource()) {}

ScreenService::~ScreenService() {
  for (const auto& screen : _loadedScreens) {
    if (const auto object = screen.lock()) object->Destroy();
  }
}

Engine::Task<Engine::SceneObject*> ScreenService::Load(std::string address, ScreenLocation location,
                                                       Finder find) {
  const auto result = co_await _assetsLoaderService.LoadAssetAsync<Engine::Template>(
      Velmora::AddressAssetReference(address), _memoryContextSource);
  if (!result) co_return nullptr;
  // Looked up after the load, so a location of None throws only once the template has been loaded.
  Engine::SceneObject& container = _mainCanvasContainer.Instance()->GetContainerTransformByType(location);
  std::unique_ptr<Engine::SceneObject> screen = result.Asset().Make(container.GetScene());
  // Tested before the instance joins the canvas, so a template without the wanted component is
  // destroyed by its unique_ptr on the throw.
  if (!find(*screen)) {
    const std::string message =
        "Error while loading asset. TComponent didn't found. Return null and Destroy the instance.";
    Engine::Console::Write(Engine::ConsoleLevel::Error, message);
    throw std::invalid_argument(message);
  }
  Engine::SceneObject& shown = container.AddChild(std::move(screen));
  // Handles destroy their screens without telling the service, so the list would otherwise grow
  // with each load.
  std::erase_if(_loadedScreens, [](const auto& loaded) { return loaded.expired(); });
  _loadedScreens.push_back(shown.Weak());
  co_return &shown;
}

void ScreenService::UnloadScreenAssets(Engine::Component& screenView) {
  for (auto screen = _loadedScreens.begin(); screen != _loadedScreens.end(); ++screen) {
    // An expired entry locks to null and matches nothing, and a screen that isn't in the list is
    // left alone.
    if (const auto object = screen->lock(); object.get() == &screenView.Object()) {
      object->Destroy();
      _loadedScreens.erase(screen);
      return;
    }
  }
}

}  // namespace Tilvane
