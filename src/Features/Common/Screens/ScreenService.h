#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Features/Common/Screens/MainCanvas.h"
#include "Features/Common/Screens/ScreenHandle.h"
#include "Modules/Assets/AssetsLoader.h"
#include "Modules/Di/InstanceContainer.h"

namespace Tilvane {

// Puts screens and popups on the canvas. Whoever shows any has a service of its own
// (std::unique_ptr<IScreenService>); destroying it unloads every screen that it has loaded.
class IScreenService {
 public:
  virtual ~IScreenService() = default;

  // The screen stays as long as the handle, which is empty when the template can't be loaded.
  // Throws when it carries no T.
  template <class T>
  Engine::Task<ScreenHandle<T>> LoadScreenAssetAsync(std::string address, ScreenLocation location) {
    const auto result = co_await LoadScreenAssetWithResultAsync<T>(std::move(address), location);
    co_return result ? ScreenHandle<T>(result.Asset()) : ScreenHandle<T>();
  }

  // The screen stays until UnloadScreenAssets.
  template <class T>
  Engine::Task<Velmora::LoadResult<T>> LoadScreenAssetWithResultAsync(std::string address,
                                                                      ScreenLocation location) {
    using Result = Velmora::LoadResult<T>;
    const Finder find = [](const Engine::SceneObject& object) { return object.Find<T>() != nullptr; };
    Engine::SceneObject* screen = co_await Load(std::move(address), location, find);
    co_return screen ? Result::Success(*screen->Find<T>()) : Result::Failure();
  }

  // Takes a screen that this service has loaded from the canvas.
  virtual void UnloadScreenAssets(Engine::Component& screenView) = 0;

 protected:
  using Finder = bool (*)(const Engine::SceneObject& object);

 private:
  virtual Engine::Task<Engine::SceneObject*> Load(std::string address, ScreenLocation location,
                                                  Finder find) = 0;
};

class ScreenService : public IScreenService {
 public:
  ScreenService(Velmora::IInstanceContainer<MainCanvas>& mainCanvasContainer,
                Velmora::IAssetsLoaderService& assetsLoaderService,
                Velmora::IMemoryContextRoot& memoryContextRoot);
  ~ScreenService() override;

  void UnloadScreenAssets(Engine::Component& screenView) override;

 private:
  Engine::Task<Engine::SceneObject*> Load(std::string address, ScreenLocation location, Finder find) override;

  Velmora::IInstanceContainer<MainCanvas>& _mainCanvasContainer;
  Velmora::IAssetsLoaderService& _assetsLoaderService;
  Velmora::MemoryContextSource _memoryContextSource;
  std::vector<std::weak_ptr<Engine::SceneObject>> _loadedScreens;
};

}  // namespace Tilvane
