/*
 * Shows the coin counter as long as a connected screen is visible. Screens are held weakly, and
 * Update drops the destroyed ones and follows the opacity of the rest, so their fades carry over
 * to the counter. Changes to the list are reported through ScreensChanged.
 */
#include "Features/Economy/Currency/CurrencyOverlay.h"

#include <algorithm>

#include "Features/Economy/Currency/CurrencyFlyAnimator.h"

namespace Tilvane {

void CurrencyOverlay::PostAwake() {
  _currencyPanel = &Object().Get<Tilvane::CurrencyPanel>("currencyPanel");
  _flyAnimator = &Object().Get<CurrencyFlyAnimator>("flyAnimator");
  _clicked = _currencyPanel->Clicked.Subscribe([this] { Clicked(); });
}

void CurrencyOverlay::Initialize(CurrencyService& service) { _currencyPanel->Init(service); }

Engine::Task<> CurrencyOverlay::AnimateFly(int currencyNum, std::function<void()> onFirstCoin) {
  return _flyAnimator->SpawnAndMoveResources(currencyNum, _currencyPanel->Icon(), std::move(onFirstCoin));
}

void CurrencyOverlay::SetVisible(bool isVisible) {
  _isVisible = isVisible;
  UpdateAlpha();
}

CurrencyOverlay::Screens::const_iterator CurrencyOverlay::Find(const UIScreen& screen) const {
  // The entry of a destroyed screen locks to null and so matches no screen.
  return std::ranges::find(_connectedScreens, &screen.Object(),
                           [](const auto& entry) { return entry.lock().get(); });
}

bool CurrencyOverlay::IsConnectedToScreen(const UIScreen& screen) const {
  return Find(screen) != _connectedScreens.end();
}

void CurrencyOverlay::ConnectToScreen(UIScreen& screen) {
  _connectedScreens.push_back(screen.Object().Weak());
  ScreensChanged();
}

void CurrencyOverlay::DisconnectFromScreen(UIScreen& screen) {
  // Erasing the end iterator is undefined, so an unknown screen must leave here.
  if (!IsConnectedToScreen(screen)) return;
  _connectedScreens.erase(Find(screen));
  ScreensChanged();
}

void CurrencyOverlay::Update() {
  // A destroyed screen doesn't disconnect itself; this is where its loss gets reported.
  if (std::erase_if(_connectedScreens, [](const auto& screen) { return screen.expired(); }) > 0)
    ScreensChanged();
  UpdateAlpha();
}

void CurrencyOverlay::UpdateAlpha() {
  Engine::Group group = Object().GetGroup();
  group.alpha = 0;
  // The highest opacity wins: screens at 0.3 and 0.8 give 0.8. When hidden, or with no screen, it
  // stays 0 and touches pass through.
  for (const auto& entry : _connectedScreens) {
    if (!_isVisible || group.alpha >= 1) break;
    if (const auto screen = entry.lock()) group.alpha = std::max(group.alpha, screen->GetGroup().alpha);
  }
  group.catchesTouches = group.alpha > 0;
  Object().SetGroup(group);
}

void CurrencyOverlay::ShowSample(Velmora::IFactory&) {
  // The parent stands in as a connected screen, since without one the opacity would stay 0.
  _connectedScreens.push_back(Object().Parent()->Weak());
  SetVisible(true);
  SetInteractable(true);
  _currencyPanel->UpdateCurrencyNum(1240, 0);
}

}  // namespace Tilvane
