#pragma once

#include <vector>

#include "Features/Common/Screens/UIScreen.h"
#include "Features/Modes/Trivia/Views/TriviaPanels.h"

namespace Engine {
class Templates;
}

namespace Tilvane::Trivia {

class TriviaModeCategoryView;
class TriviaModeTileView;

// The three places for cards.
class TriviaModeCategoryContainerView : public Engine::Component {
 public:
  void PutCategoryViewToCategoryContainer(TriviaModeCategoryView& categoryView, std::size_t index) const;
};

// The twelve places for words, row by row.
class TriviaModeTileContainerView : public Engine::Component {
 public:
  const std::vector<Engine::SceneObject*>& TriviaModeTileContainers() const { return _containers; }

  void MoveTileToContainer(TriviaModeTileView& tileView, std::size_t index) const;
  void MoveTileToDragContainer(TriviaModeTileView& tileView) const;  // it stays where it is on screen

 private:
  friend class TriviaModeGameplayScreen;
  void Awake() override;

  std::vector<Engine::SceneObject*> _containers;
  Engine::SceneObject* _dragContainer = nullptr;
};

// The screen of a trivia level, without its cards, words and hearts: the view systems add those. It starts
// transparent, for the root transition to fade it in.
class TriviaModeGameplayScreen : public UIScreen {
 public:
  auto& ResourceButtonPanel() const {
    return Object().Get<TriviaModeResourceButtonPanel>("resourceButtonPanel");
  }
  auto& ProgressBar() const { return Object().Get<TriviaModeProgressBar>("progressBar"); }
  auto& HealthBar() const { return Object().Get<TriviaModeHealthBar>("healthBar"); }
  auto& LevelInfo() const { return Object().Get<TriviaModeLevelInfo>("levelInfo"); }
  auto& CategoryContainerView() const {
    return Object().Get<TriviaModeCategoryContainerView>("categoryContainer");
  }
  auto& TileContainerView() const { return Object().Get<TriviaModeTileContainerView>("tileContainer"); }
  auto& AdBreakView() const { return Object().Get<TriviaAdBreakView>("adBreak"); }
  auto& CheatView() const { return Object().Get<TriviaCheatView>("cheat"); }

  // New cards and words wait out of sight until they are put into a container. A heart joins the health bar.
  TriviaModeCategoryView& CreateCategoryView(Engine::Templates& templates) const;
  TriviaModeTileView& CreateTileView(Engine::Templates& templates) const;
  TriviaModeHealthView& CreateHealthView(Engine::Templates& templates) const;

  void ShowSample(Velmora::IFactory& factory) override;

 private:
  void PostAwake() override;
};

}  // namespace Tilvane::Trivia
