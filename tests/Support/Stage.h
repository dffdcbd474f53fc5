#pragma once

#include <fstream>
#include <string>

#include "Engine/Scene/Scene.h"
#include "Engine/Templates/Templates.h"
#include "Support/ShippedAssets.h"
#include "Support/TemporaryFolder.h"

// One template on a screen without a window, with the game's own styles, fonts and pictures, and a finger.
class Stage {
 public:
  explicit Stage(const std::string& xml, Engine::Vec2 size = {1080, 2340})
      : _catalog(FolderWith(xml)), _resources(_catalog), templates(_catalog), scene(loop, _resources, size) {
    for (const int weight : {500, 700, 800, 900}) {
      _resources.fonts.AddWeight(weight, _catalog.PathOf("fonts/core-" + std::to_string(weight)));
    }
  }

  // Instantiates the template under test. Register custom views and elements before calling it.
  Engine::SceneObject& Create() {
    auto& created = templates.Create("Test", scene.Root());
    loop.RunFrame(0);
    return created;
  }

  void Tap(Engine::SceneObject& object) {
    scene.Pointer().Press(object.CanvasRect().Center());
    scene.Pointer().Release();
  }

  // At an even speed, one move a frame, and lifted while it still moves.
  void Drag(Engine::Vec2 from, Engine::Vec2 to, double seconds = 0.2) {
    scene.Pointer().Press(from);
    const double start = loop.GameTime().Now();
    while (loop.GameTime().Now() < start + seconds) {
      loop.RunFrame(Engine::Loop::FrameTime);
      const double part = std::min((loop.GameTime().Now() - start) / seconds, 1.0);
      scene.Pointer().Move(Engine::Mix(from, to, static_cast<float>(part)));
    }
    scene.Pointer().Release();
  }

 private:
  std::string FolderWith(const std::string& xml) {
    std::filesystem::create_directory_symlink(ShippedAssets(), _folder.path / "assets");
    std::ofstream(_folder.path / "Test.xml") << xml;
    std::ofstream catalog(_folder.path / "catalog.txt");
    catalog << "Test\tTest.xml\t0\n";
    for (const auto& [address, entry] : Engine::Catalog(ShippedAssets()).Entries()) {
      catalog << address << "\tassets/" << entry.path << '\t' << entry.size << '\n';
    }
    return _folder.path;
  }

  TemporaryFolder _folder;
  Engine::Catalog _catalog;
  Engine::DrawResources _resources;

 public:
  Engine::Loop loop;
  Engine::Templates templates;
  Engine::Scene scene;
};
