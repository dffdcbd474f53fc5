/*
 * Declares the screen that joins the coin counter with the flying coins and tracks the screens
 * that share it. Its visibility has two conditions that must both hold: the switch set by
 * SetVisible, and a connected screen that isn't transparent.
 */
#pragma once

#include <functional>
#include <vector>

#include "Features/Common/Screens/UIScreen.h"
#include "Features/Economy/Currency/CurrencyPanel.h"

namespace Tilvane {

class CurrencyFlyAnimator;

// The counter and the coins that fly to it. Features reach it through ICurrencyOverlayService.
class CurrencyOverlay : public UIScreen {
 public:
  Engine::Signal<> Clicked;
  Engine::Signal<> ScreensChanged;

  void Initialize(CurrencyService& service);
  // This name hides the type of the same name inside the class, hence the qualified
  // Tilvane::CurrencyPanel. It dereferences a pointer that is null until PostAwake.
  Tilvane::CurrencyPanel& CurrencyPanel() const { return *_currencyPanel; }
  void UpdateCurrencyNum() { _currencyPanel->UpdateCurrencyNum(); }
  Engine::Task<> AnimateFly(int currencyNum, std::function<void()> onFirstCoin);

  void SetInteractable(bool isInteractable) { _currencyPanel->SetInteractable(isInteractable); }
  // The switch alone, not the opacity: it can be true while nothing is seen.
  bool IsVisible() const { return _isVisible; }
  void SetVisible(bool isVisible);

  // A screen that is connected twice must be disconnected twice.
  bool IsConnected() const { return !_connectedScreens.empty(); }
  bool IsConnectedToScreen(const UIScreen& screen) const;
  void ConnectToScreen(UIScreen& screen);
  void DisconnectFromScreen(UIScreen& screen);

  void ShowSample(Velmora::IFactory&) override;

 private:
  using Screens = std::vector<std::weak_ptr<Engine::SceneObject>>;

  void PostAwake() override;
  void Update() override;
  void UpdateAlpha();
  Screens::const_iterator Find(const UIScreen& screen) const;

  Tilvane::CurrencyPanel* _currencyPanel = nullptr;
  CurrencyFlyAnimator* _flyAnimator = nullptr;
  // May hold a screen twice, and a destroyed one until the next Update.
  Screens _connectedScreens;
  bool _isVisible = false;
  Engine::Connection _clicked;
};

}  // namespace Tilvane
