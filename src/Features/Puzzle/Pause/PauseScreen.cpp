/*
 * Runs the pause popup from showing it to reporting the player's choice. PostAwake wires the
 * buttons once and hides the screen; each Show then refreshes the settings and puts the main panel
 * back in front. A choice button passes through Complete, which fills the result that
 * WaitForResultAsync polls for, and then fires its event. The restart confirmation swaps with the
 * panel through ShowPanel, and the click style toggles are redrawn from the stored setting.
 */
#include "Features/Puzzle/Pause/PauseScreen.h"

#include <algorithm>
#include <array>

#include "Engine/Core/EnumName.h"
#include "Engine/Motion/Motion.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Widgets/Toggle.h"
#include "Features/Common/Switchers/SwitcherSettingsScreen.h"
#include "Features/Common/Switchers/SwitcherView.h"
#include "Features/Puzzle/Pause/RestartScreen.h"

namespace Tilvane {

namespace {

// Each has a toggle of its name in the template.
constexpr std::array ClickStyles{HapticsType::LightImpact, HapticsType::MediumImpact,
                                 HapticsType::HeavyImpact};

}  // namespace

void PauseScreen::PostAwake() {
  ChooseOnClick("closeButton", PauseActionType::Close, CloseButtonClick);
  ChooseOnClick("mainButton", PauseActionType::MainMenu, MainButtonClick);
  ChooseOnClick("restartButton", PauseActionType::Restart, RestartButtonClick);
  ChooseOnClick("winButton", PauseActionType::WinCheat, WinButtonClick);
  // Templates may leave this button out, so it is looked up before it is wired.
  if (Object().FindBelow("selectLevelButton"))
    OnClick("selectLevelButton", [this] { SelectLevelButtonClick(); });
  OnClick("askRestartButton", [this] { ShowRestartScreen(); });
  OnClick("closeRestartScreenButton", [this] { HideRestartScreen(); });
  Object().Get("winButton").SetActive(_build.isDeveloper);
  for (const HapticsType style : ClickStyles) {
    auto& toggle = Object().Get<Engine::Toggle>(Engine::NameOf(style));
    _toggles.push_back(
        toggle.Changed.Subscribe([this, style](bool isOn) { OnHapticToggleValueChanged(style, isOn); }));
  }
  _toggles.push_back(Object().Get<SwitcherView>("haptics").OnSwitcherChanged.Subscribe(
      [this](bool isOn) { ShowClickStylesPale(!isOn); }));
  Object().Work().Start(AnimateHide(true));
}

Engine::Task<> PauseScreen::Show(LevelType levelType, bool skipAnimation) {
  _levelType = levelType;
  Object().Get<SwitcherSettingsScreen>("switcherSettingsScreen").Init();
  Object().Get("click-styles").SetActive(_haptics.IsHapticsAvailable());
  ShowClickStylesPale(!_haptics.IsHapticsEnabled());
  ShowClickStyle();
  // The popup is reused, so a confirmation left open by the last pause is replaced at once.
  ShowPanel(true, 0);
  co_await AnimateShow(skipAnimation);
}

Engine::Task<> PauseScreen::ForceHide(bool skipAnimation) {
  Object().Get<SwitcherSettingsScreen>("switcherSettingsScreen").Clear();
  co_await AnimateHide(skipAnimation);
}

// --- The choice ---

Engine::Task<PauseActionType> PauseScreen::WaitForResultAsync() {
  // Releases an earlier wait with None before its result is replaced.
  Complete(PauseActionType::None);
  // The waiting coroutine owns the result and the screen holds it weakly, so a choice after an
  // abandoned wait goes nowhere.
  const auto result = std::make_shared<std::optional<PauseActionType>>();
  _result = result;
  const auto alive = Object().Weak();
  // Also ends when the object is destroyed, and from here on no member is touched.
  co_await GetScene().GetLoop().Until([&] { return result->has_value() || alive.expired(); });
  co_return result->value_or(PauseActionType::None);
}

void PauseScreen::ChooseOnClick(std::string_view button, PauseActionType action, Engine::Signal<>& event) {
  OnClick(button, [this, action, &event] {
    // Set before the event, as a handler that starts a new wait would otherwise end this one with
    // None.
    Complete(action);
    event();
  });
}

void PauseScreen::Complete(PauseActionType action) {
  // Emptying _result first lets just one choice count per wait.
  if (const auto result = std::exchange(_result, {}).lock()) *result = action;
}

// --- The restart confirmation ---

void PauseScreen::ShowRestartScreen() { ShowPanel(false, HideTime()); }
void PauseScreen::HideRestartScreen() { ShowPanel(true, ShowTime()); }

// The panel and the confirmation take each other's place over one scrim.
void PauseScreen::ShowPanel(bool isShown, float seconds) {
  Engine::SceneObject& panel = Object().Get("panel");
  auto& restart = Object().Get<RestartScreen>("restartScreen");
  Engine::Group group = panel.GetGroup();
  // Touches switch over at once, even while the fade is still running.
  group.catchesTouches = isShown;
  panel.SetGroup(group);
  _crossFade.Cancel();
  _crossFade.Start(Engine::FadeTo(panel, isShown ? 1 : 0, seconds));
  _crossFade.Start(isShown ? restart.Hide(seconds == 0) : restart.Show(_levelType));
}

// --- The click style ---

void PauseScreen::ShowClickStyle() {
  const auto stored = static_cast<HapticsType>(_device.DeviceData().hapticsData.hapticsClickType);
  // Until the player chooses, clicks are a faint tick, which is nearest to the first style.
  const HapticsType chosen = std::ranges::count(ClickStyles, stored) > 0 ? stored : ClickStyles.front();
  for (const HapticsType style : ClickStyles) {
    // Notifying here would call OnHapticToggleValueChanged again for each toggle that changes.
    Object().Get<Engine::Toggle>(Engine::NameOf(style)).SetOnWithoutNotify(style == chosen);
  }
}

void PauseScreen::ShowClickStylesPale(bool isPale) {
  Object().Get("click-styles").SetAlpha(isPale ? 0.4f : 1);
}

// No toggle group is used: it would report the old style first, whose preview would mask the new one.
void PauseScreen::OnHapticToggleValueChanged(HapticsType type, bool isOn) {
  if (isOn) _haptics.SetHapticClickType(static_cast<int>(type));
  _haptics.PlayWithAutoCorrectionHapticsStrength(type);
  // Tapping the chosen style turns it off without storing anything, so the redraw turns it on
  // again.
  ShowClickStyle();
}

}  // namespace Tilvane
