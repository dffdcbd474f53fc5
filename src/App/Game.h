#pragma once

#include <memory>
#include <string>

#include "App/ExtraInstaller.h"
#include "Engine/Assets/Preferences.h"
#include "Engine/Container/Container.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Templates/Templates.h"
#include "Engine/Window/CanvasFit.h"
#include "Engine/Window/Lifecycle.h"
#include "Modules/Di/Disposable.h"
#include "Modules/Storage/DataFolder.h"
#include "Modules/Storage/DataFolderLock.h"
#include "Modules/Storage/FileStorage.h"

namespace Tilvane {

class RootGameController;

struct Folders {
  std::string assets;
  std::string data;  // the folder of the save files
};

// The whole game except its window. The owner runs the loop and draws the scene.
class Game : public Engine::ILifecycle {
 public:
  Game(const Folders& folders, const Engine::CanvasFit& fit, ExtraInstaller extra = {});
  ~Game() override;

  // Begins with the first state.
  void Start();

  // In place of Start: runs the start-up, then shows one template with its sample data. A further call
  // replaces it.
  void ShowOnly(const std::string& address);

  Engine::Loop& Loop() { return _loop; }
  Engine::Scene& Scene() { return _scene; }
  Engine::Container& Services() { return *_services; }

  Engine::Task<> OnFocus(bool isFocused) override;
  Engine::Task<> OnPause(bool isPaused) override;

 private:
  void Compose();
  void StartWithoutState();

  Velmora::DataFolderLock _lock;  // first, before the log or any other file is opened
  ExtraInstaller _extra;
  Engine::Loop _loop;
  Velmora::Disposable _log, _clock, _phases;
  Engine::Catalog _catalog;
  Engine::Preferences _preferences;
  Engine::Connection _savingPreferences;
  Velmora::DataFolder _dataFolder;
  Velmora::FileStorage _storage;
  Engine::DrawResources _resources;
  Engine::Templates _templates;
  Engine::Scene _scene;
  Engine::Connection _redrawing;
  std::unique_ptr<Engine::Container> _services;
  std::unique_ptr<RootGameController> _root;
};

}  // namespace Tilvane
