#pragma once

#include <memory>
#include <vector>

#include "Engine/Async/Task.h"
#include "Features/Common/Screens/ScreenService.h"
#include "Modules/Di/Disposable.h"
#include "Modules/Tools/BlockSystem.h"

namespace Tilvane {

class CurrencyOverlay;
class UIScreen;

// The coin counter, which screens share. It counts down by itself. A payment doesn't change it: the coins are
// shown by their flight. Without an overlay every operation does nothing.
class ICurrencyOverlayService {
 public:
  virtual ~ICurrencyOverlayService() = default;

  Velmora::BlockSystem InteractivityBlocker{false};  // allow it to make the counter tappable
  Velmora::BlockSystem VisibilityBlocker{false};  // connected screens open it; block it to hide the counter
  Engine::Signal<> Clicked;

  virtual CurrencyOverlay* Overlay() const = 0;
  virtual bool IsInteractable() const = 0;
  virtual bool IsVisible() const = 0;  // a screen is connected

  virtual Engine::Task<CurrencyOverlay*> LoadScreenAssetAsync() = 0;
  virtual void ChangeLocationToUnderPopups() = 0;
  virtual void ChangeLocationToOverPopups() = 0;
  virtual void UpdateState() = 0;  // applies the gates and counts to the balance, with all that was paid

  // The counter is as opaque as the most opaque connected screen. A destroyed screen is disconnected.
  virtual void ConnectToScreen(UIScreen& screen) = 0;
  virtual void DisconnectFromScreen(UIScreen& screen) = 0;

  // For coins that were paid, at once or later. The screen, if any, is blocked meanwhile; flights play one
  // after another. No coins, no flight.
  virtual Engine::Task<> AnimateFlyOverScreen(UIScreen* screen, int currencyNum) = 0;

  // The sparkle on the counter.
  virtual void PlayEffect() = 0;
  virtual void EndEffect() = 0;
};

class CurrencyOverlayService : public ICurrencyOverlayService {
 public:
  CurrencyOverlayService(std::unique_ptr<IScreenService> screens,
                         Velmora::IInstanceContainer<MainCanvas>& canvas);
  ~CurrencyOverlayService() override;

  CurrencyOverlay* Overlay() const override;
  bool IsInteractable() const override;
  bool IsVisible() const override;
  Engine::Task<CurrencyOverlay*> LoadScreenAssetAsync() override;
  void ChangeLocationToUnderPopups() override { ChangeLocation(ScreenLocation::CurrencyUnderPopups); }
  void ChangeLocationToOverPopups() override { ChangeLocation(ScreenLocation::CurrencyOverPopups); }
  void UpdateState() override;
  void ConnectToScreen(UIScreen& screen) override;
  void DisconnectFromScreen(UIScreen& screen) override;
  Engine::Task<> AnimateFlyOverScreen(UIScreen* screen, int currencyNum) override;
  void PlayEffect() override;
  void EndEffect() override;

 private:
  void ApplyGates();
  void ChangeLocation(ScreenLocation location);
  void ApplyLocation();
  Velmora::Disposable Occupy(UIScreen& screen, const void* source);
  void SetFlying(bool isFlying);

  std::unique_ptr<IScreenService> _screens;
  Velmora::IInstanceContainer<MainCanvas>& _canvas;
  ScreenHandle<CurrencyOverlay> _overlay;
  ScreenLocation _location = ScreenLocation::CurrencyUnderPopups;  // while no coins fly
  bool _isFlying = false;
  std::vector<Engine::Connection> _connections;
};

class CurrencyOverlayServiceNull : public ICurrencyOverlayService {
 public:
  CurrencyOverlay* Overlay() const override { return nullptr; }
  bool IsInteractable() const override { return false; }
  bool IsVisible() const override { return false; }
  Engine::Task<CurrencyOverlay*> LoadScreenAssetAsync() override { co_return nullptr; }
  void ChangeLocationToUnderPopups() override {}
  void ChangeLocationToOverPopups() override {}
  void UpdateState() override {}
  void ConnectToScreen(UIScreen&) override {}
  void DisconnectFromScreen(UIScreen&) override {}
  Engine::Task<> AnimateFlyOverScreen(UIScreen*, int) override { co_return; }
  void PlayEffect() override {}
  void EndEffect() override {}
};

}  // namespace Tilvane
