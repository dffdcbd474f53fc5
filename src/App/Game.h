#pragma once

#include <memory>
#include <string>

#include "Engine/Assets/Catalog.h"
#include "Engine/Container/Container.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Templates/Templates.h"
#include "Engine/Window/CanvasFit.h"
#include "Engine/Window/Lifecycle.h"

namespace Tilvane {

struct Folders {
  std::string assets;
  std::string data;  // where the player's files lie
};

// The whole game but for its window. Whoever owns it runs the loop and draws the scene.
class Game {
 public:
  Game(const Folders& folders, const Engine::CanvasFit& fit);
  ~Game();

  void Start();

  // Puts one template on the screen and nothing else.
  void ShowOnly(const std::string& address);

  Engine::Loop& Loop() { return _loop; }
  Engine::Scene& Scene() { return _scene; }
  Engine::Lifecycle& Lifecycle() { return _lifecycle; }
  Engine::Container& Services() { return *_services; }

 private:
  Engine::Loop _loop;
  Engine::Lifecycle _lifecycle;
  Engine::Catalog _catalog;
  Engine::DrawResources _resources;
  Engine::Templates _templates;
  Engine::Scene _scene;
  std::unique_ptr<Engine::Container> _services;
};

}  // namespace Tilvane
