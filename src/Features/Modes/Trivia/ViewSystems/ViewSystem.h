#pragma once

#include "Features/Common/Screens/ScreenHandle.h"
#include "Features/Modes/Trivia/Views/TriviaModeCategoryView.h"
#include "Features/Modes/Trivia/Views/TriviaModeGameplayScreen.h"
#include "Features/Modes/Trivia/Views/TriviaModeTileView.h"
#include "Features/Modes/Trivia/World/TriviaGameplayContext.h"
#include "Features/Modes/Trivia/World/TriviaLogicWorld.h"
#include "Features/Modes/Trivia/World/TriviaViewWorld.h"
#include "Modules/DataOriented/CoreSystem.h"

namespace Tilvane::Trivia {

// What a view system is given, and the steps that several of them share.
class ViewSystem : public Velmora::CoreSystem {
 public:
  ViewSystem(TriviaLogicWorld& logic, TriviaViewWorld& view, const TriviaGameplayContext& context)
      : _logic(logic),
        _view(view),
        _logicContext(context.LogicContext),
        _viewContext(context.ViewContext),
        _screen(context.ViewContext.Screen) {}

 protected:
  bool IsPlaying() const { return _logic.Game().State == GameState::Game; }
  IRootGameEventObserver& Observer() const { return _logicContext.GameStateData.RootGameEventObserver; }
  void Report(GameCommunicationStates state) const { Observer().OnGameStateChange(state); }

  // The view records of a word and of a card.
  TriviaTileViewEntity& ViewOf(TileHandle tile) const;
  TriviaCategoryViewEntity& ViewOf(CategoryHandle category) const;
  void SetTileViewState(TileHandle tile, TriviaTileState state) const;
  void SetCategoryViewState(CategoryHandle category, TriviaCategoryState state) const;
  void SetCategoryStyleState(StyleHandle style, TriviaContainerState state) const;

  // Takes the style for the category and colours its card.
  void TakeStyle(CategoryHandle category, StyleHandle style) const;

  // Put a card or a word into the place that the rules have given it, and make its view active.
  TriviaModeCategoryView& PlaceCard(CategoryHandle category) const;
  void PutTileViewToContainer(TileHandle tile, bool isStaggered) const;

  // The place on the field that the word has entered last.
  Engine::SceneObject& FieldSlotOf(TileHandle tile) const;

  TriviaLogicWorld& _logic;
  TriviaViewWorld& _view;
  const TriviaLogicContext& _logicContext;
  const TriviaViewContext& _viewContext;
  TriviaModeGameplayScreen& _screen;
};

}  // namespace Tilvane::Trivia
