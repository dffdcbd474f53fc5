#pragma once

#include <gtest/gtest.h>
#include <string>

#include "App/Game.h"
#include "Support/ShippedAssets.h"
#include "Support/TemporaryFolder.h"

namespace Tilvane {

// Plays the whole game without a window: a phone's screen, a folder of its own, a clock that moves when told
// to.
class Player {
 public:
  explicit Player(std::string assets = ShippedAssets()) : _assets(std::move(assets)) { Launch(); }

  // Ends the game, if it runs, as a player does who puts the phone away, and starts it again.
  void Launch() {
    Quit();
    _game = std::make_unique<Game>(Folders{_assets, _folder.path.string()}, Engine::CanvasFit(1080, 2340));
    _game->Start();
    Wait(0.1);
  }
  void Quit() {
    if (!_game) return;
    Engine::TaskScope last;
    last.Start(_game->OnPause(true));
    Wait(0.1);
    EXPECT_TRUE(last.IsIdle());
    last.Cancel();
    _game.reset();
  }

  void Wait(double seconds) { _game->Loop().Advance(seconds); }

  // Whether the player can see it now.
  Engine::SceneObject* Find(std::string_view name) const {
    Engine::SceneObject* object = _game->Scene().Root().FindBelow(name);
    return object && object->IsActiveInTree() ? object : nullptr;
  }

  // A short touch in the middle of something.
  void Tap(std::string_view name) {
    Engine::SceneObject* object = Find(name);
    ASSERT_TRUE(object) << "There is no " << name << " to tap.";
    Press(object->CanvasRect().Center());
    Wait(0.05);
    Lift();
    Wait(0.05);
  }
  void Press(Engine::Vec2 position) { _game->Scene().Pointer().Press(position); }
  void MoveTo(Engine::Vec2 position) { _game->Scene().Pointer().Move(position); }
  void Lift() { _game->Scene().Pointer().Release(); }

  Game& TheGame() { return *_game; }

 private:
  const std::string _assets;
  TemporaryFolder _folder;
  std::unique_ptr<Game> _game;
};

}  // namespace Tilvane
