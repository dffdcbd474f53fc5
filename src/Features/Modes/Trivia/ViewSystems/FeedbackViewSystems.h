#pragma once

#include <vector>

#include "Features/Modes/Trivia/ViewSystems/ViewSystem.h"

// The small systems that show the state of a round, and report to the root state.
namespace Tilvane::Trivia {

// The hearts, the level's name and the progress bar. Reports a win or a loss when the last word has settled.
class GameStateViewSystem : public ViewSystem {
 public:
  using ViewSystem::ViewSystem;
  void Initialize() override;
  void Update() override;

 private:
  void HandleGameState(GameState state);
  void HandleResourceEvent(ResourceEvent event);
  void HandleTileEvent(TriviaTileEvent event);
  void HandleTileViewEvent(TriviaTileViewEvent event);
  void CheckGameState();

  int _tilesInFlight = 0;  // judged, and not yet in their card or back home
  std::vector<ScreenHandle<TriviaModeHealthView>> _created;
};

// Asks for an ad break after every word placed, and counts down to one that is due. Whatever covers the table
// ends the countdown without an ad.
class AdBreakViewSystem : public ViewSystem {
 public:
  using ViewSystem::ViewSystem;
  void Initialize() override;
  void Update() override;

 private:
  TriviaAdBreakViewEntity& AdBreak() const { return _view.AdBreakViewEntities[0]; }
  void HandleEnabledAdBreak();
  void HandleAdBreakEvent(TriviaAdBreakViewEvent event);
  void SetState(TriviaAdBreakState state);
  void ShowTimeLeft();

  Engine::Connection _requested;
};

// The hint button with its stock or price, and the button for coins.
class ResourceViewSystem : public ViewSystem {
 public:
  using ViewSystem::ViewSystem;
  void Initialize() override;
  void Update() override;

 private:
  void UpdateResourceButtons();

  Engine::Connection _hintClick, _rvClick;
};

// Paints hinted words in the colours of their card.
class HintViewSystem : public ViewSystem {
 public:
  using ViewSystem::ViewSystem;
  void Update() override;
};

class AudioViewSystem : public ViewSystem {
 public:
  using ViewSystem::ViewSystem;
  void Update() override;
};

class HapticViewSystem : public ViewSystem {
 public:
  using ViewSystem::ViewSystem;
  void Update() override;
};

// Lets a level play itself, one right word at a time.
class CheatViewSystem : public ViewSystem {
 public:
  using ViewSystem::ViewSystem;
  void Initialize() override;
  void Update() override;

 private:
  TriviaCheatViewEntity& Cheat() const { return _view.CheatViewEntities[0]; }
  void TryRequestConsume();

  Engine::Connection _click;
};

}  // namespace Tilvane::Trivia
