/*
 * Fills and animates the race screen from a snapshot, without changing the race itself.
 * SetupRaceScreen hands the parts of the snapshot to the description, the board and the chests,
 * and has to come before the show animation, which moves what was set up. Taps leave as signals,
 * so whoever runs the screen decides what they do.
 */
#include "Features/Meta/Race/RaceScreenView.h"

#include "Engine/Async/Combine.h"
#include "Features/Common/Localization/LocalizationExtensions.h"
#include "Features/Common/Widgets/CountdownTimerUI.h"
#include "Features/Meta/Race/RaceBoardView.h"
#include "Features/Meta/Race/RaceChestView.h"
#include "Features/Meta/Race/RaceConstants.h"
#include "Modules/Clock/DateTimeWrapper.h"

namespace Tilvane {

using Engine::Task;

void RaceDescriptionView::SetupRaceDescription(const Velmora::DateTime& targetTime, std::string description) {
  Object().Get<CountdownTimerUI>("countdown").Init(targetTime);
  Object().Get<Engine::Label>("descriptionText").SetText(std::move(description));
}

// Shrinks the text to nothing, swaps it while it can't be seen and grows it back, 0.3 s each way
// and 0.6 s in total. The string is taken by value because the coroutine needs it after its first
// wait.
Task<> RaceDescriptionView::PlaySwitchToFinishDescriptionAnimationAsync(std::string newDescription) {
  constexpr float ZoomDuration = 0.3f;
  auto& text = Object().Get<Engine::Label>("descriptionText");
  co_await Engine::ScaleTo(text.Object(), 0, ZoomDuration);
  text.SetText(std::move(newDescription));
  co_await Engine::ScaleTo(text.Object(), 1, ZoomDuration);
}

void RaceScreenView::PostAwake() {
  // Invisible until the show animation or the sample raises the alpha, so a loaded but unfilled
  // screen never flashes up.
  Object().SetAlpha(0);
  OnClick("back", [this] { CloseButtonClicked(); });
  OnClick("info", [this] { InfoButtonClicked(); });
}

void RaceScreenView::SetupRaceScreen(const RaceDataContainerRemake& race) {
  Object()
      .Get<RaceDescriptionView>("description")
      .SetupRaceDescription(race.targetTime, race.raceDescription);
  Object().Get<RaceBoardView>("board").SetupRaceBoard(race.raceMembers);
  Object().Get<RaceChestContainerView>("chests").SetupChestContainer(race.rewardContainers, true);
  // A finished race keeps its buttons hidden until the presenter has settled the prize and calls
  // SetButtonsEnabled.
  SetButtonsEnabled(race.raceState != RaceState::Finished);
}

void RaceScreenView::SetButtonsEnabled(bool isEnabled) {
  for (const char* button : {"back", "info"}) Object().Get(button).SetActive(isEnabled);
}

void RaceScreenView::DisableChestByPosition(int positionNumber) {
  Object().Get<RaceChestContainerView>("chests").DisableChestByPosition(positionNumber);
}

Task<> RaceScreenView::PlayShowRaceScreenAnimationAsync(const RaceDataContainerRemake& race) {
  // Awaited on its own, so that the planes start once the screen can be seen.
  co_await AnimateShow();
  std::vector<Task<>> animations;
  animations.push_back(Object().Get<RaceBoardView>("board").PlayRaceFieldAnimationAsync(race));
  if (race.raceState == RaceState::Finished) {
    auto& description = Object().Get<RaceDescriptionView>("description");
    animations.push_back(description.PlaySwitchToFinishDescriptionAnimationAsync(race.raceFinishDescription));
  }
  // The board and the description run side by side, and the task lasts as long as the longer one.
  co_await Engine::AllOf(std::move(animations));
}

// Fills the screen with made-up data. The members must be listed by rank with their positions
// written out, as nothing sorts them here.
void RaceScreenView::ShowSample(Velmora::IFactory&) {
  const std::vector<RewardData> prize{{RewardType::ColorHint, 3}, {RewardType::GameCurrency, 150}};
  const RaceDataContainerRemake race{
      .raceGoal = 10,
      .raceState = RaceState::Running,
      .rewardContainers = {{1, prize}, {2, prize}, {3, prize}},
      .raceMembers = {{false, false, 8, "Skylark", 1},
                      {true, false, 6, GetLocalizedString(RaceConstants::RacePlayerNameKey), 2},
                      {false, false, 5, "Breezy", 3},
                      {false, false, 3, "Propeller", 4},
                      {false, false, 1, "Goggles", 5}},
      .targetTime = Velmora::DateTimeWrapper::Now() + std::chrono::hours(31),
      .raceDescription = GetLocalizedString(RaceConstants::RaceScreenDescriptionKey, 10)};
  SetupRaceScreen(race);
  // The sample skips the fade-in, so it has to lift the transparency from PostAwake itself.
  Object().SetAlpha(1);
  Object().Work().Start(Object().Get<RaceBoardView>("board").PlayRaceFieldAnimationAsync(race));
  Object().Work().Start(RaceChestView::OfPlace(Object(), 1).ShowChestRewardsAsync());
}

}  // namespace Tilvane
