/*
 * Owns the shared coin counter and decides whether it shows, takes taps and on which layer it
 * lies. Connected screens open the visibility gate, and changes of either gate are passed to the
 * overlay by ApplyGates. A flight overrides this for its duration: it forces the counter visible,
 * lifts it over the popups and blocks the given screen, and scope guards undo all that when the
 * flight ends or is cancelled.
 */
#include "Features/Economy/Currency/CurrencyOverlayService.h"

#include "Engine/Scene/Scene.h"
#include "Features/Economy/Currency/CurrencyOverlay.h"

namespace Tilvane {

CurrencyOverlayService::CurrencyOverlayService(std::unique_ptr<IScreenService> screens,
                                               Velmora::IInstanceContainer<MainCanvas>& canvas)
    : _screens(std::move(screens)), _canvas(canvas) {}

// Defined here, where CurrencyOverlay is a complete type; the header only forward-declares it.
CurrencyOverlayService::~CurrencyOverlayService() = default;

CurrencyOverlay* CurrencyOverlayService::Overlay() const { return _overlay ? &*_overlay : nullptr; }

bool CurrencyOverlayService::IsInteractable() const {
  // The unforced state counts, so a counter that is visible just because coins fly doesn't become
  // tappable.
  return InteractivityBlocker.IsAvailable() && VisibilityBlocker.IsAvailableUnforced();
}

bool CurrencyOverlayService::IsVisible() const { return _overlay && _overlay->IsConnected(); }

Engine::Task<CurrencyOverlay*> CurrencyOverlayService::LoadScreenAssetAsync() {
  _overlay = co_await _screens->LoadScreenAssetAsync<CurrencyOverlay>("CurrencyOverlay", _location);
  if (!_overlay) co_return nullptr;
  _connections.push_back(_overlay->Clicked.Subscribe([this] { Clicked(); }));
  _connections.push_back(_overlay->ScreensChanged.Subscribe([this] {
    IsVisible() ? VisibilityBlocker.Allow(this) : VisibilityBlocker.Disallow(this);
    ApplyGates();
  }));
  for (Velmora::BlockSystem* gate : {&InteractivityBlocker, &VisibilityBlocker}) {
    _connections.push_back(gate->StateChanged.Subscribe([this](bool) { ApplyGates(); }));
  }
  // The gates may have changed before the subscriptions existed, so their present state is applied
  // once.
  ApplyGates();
  co_return Overlay();
}

void CurrencyOverlayService::ApplyGates() {
  if (!_overlay) return;
  _overlay->SetVisible(VisibilityBlocker.IsAvailable());
  _overlay->SetInteractable(IsInteractable());
}

void CurrencyOverlayService::ChangeLocation(ScreenLocation location) {
  if (!_overlay) return;
  // During a flight this is only remembered: the counter stays over the popups until
  // SetFlying(false) applies the new layer.
  _location = location;
  ApplyLocation();
}

void CurrencyOverlayService::ApplyLocation() {
  if (!_overlay || !_canvas.Instance()) return;  // the canvas goes first when the game quits during a flight
  const ScreenLocation layer = _isFlying ? ScreenLocation::CurrencyOverPopups : _location;
  Engine::SceneObject& container = _canvas.Instance()->GetContainerTransformByType(layer);
  if (_overlay->Object().Parent() != &container) _overlay->Object().SetParent(container);
}

void CurrencyOverlayService::UpdateState() {
  ApplyGates();
  if (_overlay) _overlay->UpdateCurrencyNum();
}

void CurrencyOverlayService::ConnectToScreen(UIScreen& screen) {
  if (_overlay) _overlay->ConnectToScreen(screen);
}

void CurrencyOverlayService::DisconnectFromScreen(UIScreen& screen) {
  if (_overlay) _overlay->DisconnectFromScreen(screen);
}

Engine::Task<> CurrencyOverlayService::AnimateFlyOverScreen(UIScreen* screen, int currencyNum) {
  if (!_overlay || currencyNum < 1) co_return;
  // When the first coin lands, or when the flight is cancelled.
  Velmora::Disposable countIn([this, currencyNum] {
    // Guards are destroyed in reverse order, so on a cancelled flight the screen is released
    // before this counts. The address of countIn marks the block and stays unique until then.
    if (_overlay) _overlay->CurrencyPanel().CountBy(currencyNum);
  });
  // Each flight is a source of its own, so that one that ends doesn't unblock the screen of the next.
  const auto occupied = screen ? Occupy(*screen, &countIn) : Velmora::Disposable();
  // Taken before the wait, as the overlay may be gone afterwards. Several flights may wait for the
  // same end, so each checks again: the first to resume sets _isFlying, and the others keep
  // waiting.
  Engine::Loop& loop = _overlay->GetScene().GetLoop();
  while (_isFlying) co_await loop.Until([this] { return !_isFlying; });
  if (!_overlay) co_return;
  const Velmora::Disposable flying([this] { SetFlying(false); });
  SetFlying(true);
  // Assigning an empty guard runs the old one, so the count starts with the first coin and isn't
  // repeated at the end.
  co_await _overlay->AnimateFly(currencyNum, [&] { countIn = {}; });
}

Velmora::Disposable CurrencyOverlayService::Occupy(UIScreen& screen, const void* source) {
  ConnectToScreen(screen);
  screen.InteractivityBlocker.Block(source);
  // The screen is captured by reference and may be destroyed during the flight, so the weak handle
  // is checked before it is touched.
  return Velmora::Disposable([this, &screen, source, alive = screen.Object().Weak()] {
    if (alive.expired()) return;
    screen.InteractivityBlocker.Unblock(source);
    DisconnectFromScreen(screen);
  });
}

void CurrencyOverlayService::SetFlying(bool isFlying) {
  _isFlying = isFlying;
  isFlying ? VisibilityBlocker.ForceAllowOn() : VisibilityBlocker.ForceAllowOff();
  ApplyGates();  // a forced gate doesn't report the blocks that came or went meanwhile
  ApplyLocation();
}

void CurrencyOverlayService::PlayEffect() {
  if (_overlay) _overlay->CurrencyPanel().PlayEffect();
}

void CurrencyOverlayService::EndEffect() {
  if (_overlay) _overlay->CurrencyPanel().EndEffect();
}

}  // namespace Tilvane
