/*
 * Shows the chest of a winning place, then moves it to the highlight and opens it.
 * PlayShowAnimationAsync has to come first, since it activates and fills the chest that
 * PlayWinPopupAnimationAsync moves.
 */
#include "Features/Meta/Race/RaceWinScreenView.h"

#include "Engine/Async/Combine.h"
#include "Features/Meta/Race/RaceChestView.h"

namespace Tilvane {

namespace {

constexpr float ChestMoveDuration = 0.5f;
constexpr float HighlightScaleDuration = 0.4f, HighlightMaxScale = 1.2f;

}  // namespace

Engine::Task<> RaceWinScreenView::PlayShowAnimationAsync(int positionNumber,
                                                         std::span<const RewardData> rewards) {
  RaceChestView& chest = RaceChestView::OfPlace(Object(), positionNumber);
  chest.Object().SetActive(true);
  // Starts at nothing, so that the win animation can grow it to its full scale.
  Object().Get("highlight").SetScale(0);
  chest.SetupChestView(rewards, true);
  return AnimateShow();
}

Engine::Task<> RaceWinScreenView::PlayWinPopupAnimationAsync(int positionNumber) {
  RaceChestView& chest = RaceChestView::OfPlace(Object(), positionNumber);
  Engine::SceneObject& highlight = Object().Get("highlight");
  // The three run together and AllOf waits for the slowest: the highlight is done after 0.4 s, the
  // chest after 0.5 s, and only then does it open.
  co_await Engine::AllOf(Engine::MoveOnCanvasTo(chest.Object(), highlight.CanvasPosition(), ChestMoveDuration,
                                                Engine::Eases::OutBack),
                         Engine::ScaleTo(chest.Object(), 1, ChestMoveDuration),
                         Engine::ScaleTo(highlight, HighlightMaxScale, HighlightScaleDuration));
  co_await chest.PlayCollectRewardAnimationAsync();
}

void RaceWinScreenView::ShowSample(Velmora::IFactory&) {
  const RewardData rewards[] = {{RewardType::ColorHint, 2}, {RewardType::GameCurrency, 100}};
  // PlayShowAnimationAsync is a plain function that returns a task, so its setup is complete
  // before the next line asks for the second animation.
  Object().Work().Start(PlayShowAnimationAsync(2, rewards));
  Object().Work().Start(PlayWinPopupAnimationAsync(2));
}

}  // namespace Tilvane
