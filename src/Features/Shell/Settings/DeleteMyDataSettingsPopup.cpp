/*
 * Shows the stages of the deletion and raises signals for the buttons, but deletes nothing itself.
 * PostAwake wires the buttons and starts the countdown that unlocks the delete button. From then
 * on the owner of the popup drives it through SetStage, while Update turns the waiting indicators.
 */
#include "Features/Shell/Settings/DeleteMyDataSettingsPopup.h"

#include <cmath>

#include "Engine/Motion/Motion.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Widgets/Button.h"
#include "Features/Common/Localization/LocalizationExtensions.h"

namespace Tilvane {

namespace {

constexpr float CountdownSeconds = 3;
constexpr float RotationSpeed = 360;  // degrees a second

// Turns the indicator by the frame's time, so the speed doesn't depend on the frame rate. The
// angle wraps at 360: from 350 degrees, a frame of 0.05 s adds 18 and gives 8.
void Spin(Engine::SceneObject& indicator) {
  if (!indicator.IsActiveInTree()) return;
  const auto seconds = static_cast<float>(indicator.GetScene().GetLoop().DeltaTime());
  indicator.SetTurn(std::fmod(indicator.Place().turn + RotationSpeed * seconds, 360.0f));
}

}  // namespace

void DeleteMyDataSettingsPopup::PostAwake() {
  Object()
      .Get<Engine::Label>("descText")
      .SetText(GetLocalizedString("DeleteDataPopupDescription") + "\n\n" +
               GetLocalizedString("DeleteDataPopupNote"));
  AnswerOnClick("closeButton", PlayerClickType::Close);
  OnClick("deleteDataButton", [this] { DeleteDataButtonClick(); });
  // Raises the same signal as the delete button, so a retry takes the whole server path again,
  // without a new countdown.
  OnClick("tryAgainButton", [this] { DeleteDataButtonClick(); });
  OnClick("deviceOnlyButton", [this] { DeviceOnlyButtonClick(); });
  Object().Work().Start(CountDown());
}

void DeleteMyDataSettingsPopup::SetStage(Stage stage) {
  static constexpr std::pair<Stage, const char*> Views[] = {
      {Stage::Question, "generalView"},
      {Stage::WaitingForServer, "waitingView"},
      {Stage::ServerFailed, "serverFailedView"},
      {Stage::Deleted, "completeDeleteText"},
      {Stage::PartlyDeleted, "incompleteDeleteText"},
  };
  // Goes through the whole table, so showing one view also hides the one before it.
  for (const auto& [shownAt, name] : Views) Object().Get(name).SetActive(shownAt == stage);
  // A request that is under way can't be taken back.
  Object().Get("closeButton").SetActive(stage != Stage::WaitingForServer);
}

void DeleteMyDataSettingsPopup::Update() {
  // Both are tried in each frame; Spin passes over the one whose view is hidden.
  for (const char* indicator : {"rotationImage", "waitingImage"}) Spin(Object().Get(indicator));
}

Engine::Task<> DeleteMyDataSettingsPopup::CountDown() {
  auto& button = Object().Get<Engine::Button>("deleteDataButton");
  auto& timerText = Object().Get<Engine::Label>("timerText");
  button.SetInteractable(false);
  // The time left is rounded up, so the text reads 3 at the start and, halfway, 1.5 becomes 2. It
  // reaches 0 only when part is 1.
  co_await Engine::Animate(Object(), CountdownSeconds, Engine::Eases::Linear, [&](float part) {
    timerText.SetText(std::to_string(std::lround(std::ceil(CountdownSeconds * (1 - part)))));
  });
  button.SetInteractable(true);
  Object().Get("rotationView").SetActive(false);
}

}  // namespace Tilvane
