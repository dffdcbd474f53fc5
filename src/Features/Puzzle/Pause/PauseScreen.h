#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "Engine/Async/TaskScope.h"
#include "Features/Common/Haptics/HapticsService.h"
#include "Features/Common/Level/LevelType.h"
#include "Features/Common/Screens/UIPopupScreen.h"
#include "Platform/BuildInfo.h"

namespace Tilvane {

enum class PauseActionType { None, MainMenu, Restart, Close, WinCheat };

// The pause popup of every mode, at the address "PauseScreenWithAudio". It is loaded hidden and reused for
// every pause. Its user hides it after a choice, which is reported both as an event and as a result.
class PauseScreen : public UIPopupScreen {
 public:
  PauseScreen(IHapticsService& haptics, DeviceDataProvider& device, const Velmora::BuildKind& build)
      : _haptics(haptics), _device(device), _build(build) {}

  Engine::Signal<> MainButtonClick, CloseButtonClick, RestartButtonClick, WinButtonClick;
  Engine::Signal<> SelectLevelButtonClick;  // only if the template has a "selectLevelButton"

  using UIPopupScreen::Show;
  Engine::Task<> Show(LevelType levelType, bool skipAnimation = false);
  Engine::Task<> ForceHide(bool skipAnimation = false);

  // The next choice. A second wait ends the first with None.
  Engine::Task<PauseActionType> WaitForResultAsync();

  void ShowRestartScreen();
  void HideRestartScreen();

  void ShowSample(Velmora::IFactory&) override { Object().Work().Start(Show(LevelType::Default, true)); }

 private:
  void PostAwake() override;
  void ChooseOnClick(std::string_view button, PauseActionType action, Engine::Signal<>& event);
  void Complete(PauseActionType action);
  void ShowPanel(bool isShown, float seconds);
  void ShowClickStyle();
  void ShowClickStylesPale(bool isPale);
  void OnHapticToggleValueChanged(HapticsType type, bool isOn);

  IHapticsService& _haptics;
  DeviceDataProvider& _device;
  const Velmora::BuildKind& _build;
  LevelType _levelType = LevelType::Default;
  std::weak_ptr<std::optional<PauseActionType>> _result;
  std::vector<Engine::Connection> _toggles;
  Engine::TaskScope _crossFade;
};

}  // namespace Tilvane
