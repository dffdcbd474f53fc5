/*
 * Runs the prize chests of a race, which shake, open and show their rewards in a bubble. A chest
 * passes on its button's clicks as a signal that carries the chest itself. The container
 * subscribes to the three chests and remembers the last one tapped, so that it can hide that
 * bubble when it shows the next. Collecting a reward is a separate sequence that a caller awaits
 * as a whole.
 */
#include "Features/Meta/Race/RaceChestView.h"

#include "Engine/Async/Combine.h"
#include "Engine/Widgets/Button.h"
#include "Engine/Widgets/Image.h"
#include "Features/Common/Audio/SfxPlayer.h"
#include "Features/Common/Haptics/HapticsService.h"
#include "Features/Economy/RewardToolBar/RewardToolBarView.h"
#include "Features/Meta/Race/RaceConstants.h"

namespace Tilvane {

using Engine::SceneObject;
using Engine::Task;
using RaceConstants::PrizePlaces;

namespace {

constexpr float ShakeStrength = 10, ShakeScaleStrength = 0.08f, ShakeDuration = 0.5f;
constexpr int ShakeSwings = 5;
constexpr float StateSwapDuration = 0.2f, ReadingTime = 1.2f, HideDuration = 0.3f;
constexpr float ScreenMargin = 24;

// The names of the chests' objects, and of their pictures below art/.
constexpr const char* ChestNames[PrizePlaces] = {"chest-first", "chest-second", "chest-third"};

bool IsPrizePlace(int position) { return position >= 1 && position <= PrizePlaces; }

}  // namespace

RaceChestView& RaceChestView::OfPlace(const SceneObject& parent, int positionNumber) {
  if (!IsPrizePlace(positionNumber))
    throw std::out_of_range("positionNumber: Not supported position number!");
  // Places count from 1 and the names from 0, so place 2 finds chest-second.
  return parent.Get<RaceChestView>(ChestNames[positionNumber - 1]);
}

void RaceChestView::Awake() {
  _click = Object().Find<Engine::Button>()->Clicked.Subscribe([this] { ChestButtonClicked(*this); });
  // A chest under any other name keeps the pictures it already has. One named chest-first gets
  // art/chest-first and art/chest-first-open.
  if (std::ranges::count(ChestNames, Object().Name()) == 0) return;
  Object().Get<Engine::Image>("closed").SetAddress("art/" + Object().Name());
  Object().Get<Engine::Image>("open").SetAddress("art/" + Object().Name() + "-open");
}

RewardToolBarView& RaceChestView::RewardBar() const { return Object().Get<RewardToolBarView>("rewards"); }

void RaceChestView::SetupChestView(std::span<const RewardData> rewards, bool useRewardLabel) {
  RewardBar().SetupRewards(rewards, useRewardLabel);
}

Task<> RaceChestView::ShowChestRewardsAsync() {
  // The bubble of an outer chest moves inwards to stay on the screen. Its tip stays above the chest.
  SceneObject &bar = RewardBar().Object(), &tip = bar.Get("tip");
  // The bubble's center may lie up to reach from the middle. A parent 400 wide and a bubble 200
  // wide give 76, so a chest at 130 shifts its bubble by -54 and the tip by 54. For a bubble too
  // wide to fit, the maximum with 0 keeps the lower bound of the clamp from exceeding the upper
  // one.
  const float reach = std::max((Object().Parent()->Size().x - bar.Size().x) / 2 - ScreenMargin, 0.0f);
  const float x = Object().Place().position.x, shift = std::clamp(x, -reach, reach) - x;
  bar.SetPosition({shift, bar.Place().position.y});
  tip.SetPosition({-shift, tip.Place().position.y});
  return RewardBar().ShowRewardToolBarAsync(false);
}

Task<> RaceChestView::HideChestRewardsAsync() { return RewardBar().HideRewardToolBarAsync(); }

Task<> RaceChestView::PlayShakeChestAnimationAsync() {
  SceneObject& closed = Object().Get("closed");
  // A shake that was cut short can leave the chest tilted or scaled, so each one starts from the
  // resting pose.
  closed.SetTurn(0);
  closed.SetScale(1);
  co_await Engine::AllOf(Engine::Shake(closed, ShakeStrength, ShakeDuration, ShakeSwings),
                         Engine::Punch(closed, ShakeScaleStrength, ShakeDuration, ShakeSwings));
}

Task<> RaceChestView::PlayCollectRewardAnimationAsync() {
  co_await PlayShakeChestAnimationAsync();
  _haptics.Play(HapticsType::Success);
  _sounds.Play(SfxPresetId::WinScreenOpened);

  SceneObject& open = Object().Get("open");
  Object().Get("closed").SetActive(false);
  open.SetActive(true);
  // Scaled to nothing before the growth starts, so the open chest does not appear at full size
  // first.
  open.SetScale(0);
  co_await Engine::ScaleTo(open, 1, StateSwapDuration, Engine::Eases::OutBack);
  co_await ShowChestRewardsAsync();
  co_await Engine::Pause(open, ReadingTime);
  co_await Engine::ScaleTo(open, 0, HideDuration, Engine::Eases::InBack);
  // The bubble goes after the chest has shrunk away. The closed picture stays inactive and the
  // open one at scale 0, so the chest does not come back by itself.
  co_await HideChestRewardsAsync();
}

void RaceChestContainerView::Awake() {
  // All three chests must exist below this object, as each is looked up here and its clicks are
  // led to the same handler.
  for (int position = 1; position <= PrizePlaces; ++position) {
    _clicks.push_back(
        RaceChestView::OfPlace(Object(), position).ChestButtonClicked.Subscribe([this](RaceChestView& chest) {
          OnChestClicked(chest);
        }));
  }
}

// The podium shrinks with the room that it is given.
void RaceChestContainerView::Arrange() {
  SceneObject& podium = Object().Get("podium");
  // Both axes follow the height: a podium 400 high in a room of 300 is scaled to 0.75.
  podium.SetScale(Object().Size().y / podium.Size().y);
}

void RaceChestContainerView::OnChestClicked(RaceChestView& chest) {
  // Hiding comes before showing, which matters when the same chest is tapped twice: its bubble is
  // told to hide and then to show again.
  if (_lastClickedChestView) _work.Start(_lastClickedChestView->HideChestRewardsAsync());
  chest.StartShaking();
  _work.Start(chest.ShowChestRewardsAsync());
  _lastClickedChestView = &chest;
}

void RaceChestContainerView::SetupChestContainer(const RacePrizes& chestContainers, bool useRewardLabel) {
  for (const auto& [position, rewards] : chestContainers) {
    // OfPlace throws for other places, so the check has to come first. Prizes for place 4, for
    // example, are skipped.
    if (IsPrizePlace(position))
      RaceChestView::OfPlace(Object(), position).SetupChestView(rewards, useRewardLabel);
  }
}

void RaceChestContainerView::DisableChestByPosition(int positionNumber) {
  // The whole chest object is switched off, its button and bubble included.
  if (IsPrizePlace(positionNumber))
    RaceChestView::OfPlace(Object(), positionNumber).Object().SetActive(false);
}

}  // namespace Tilvane
