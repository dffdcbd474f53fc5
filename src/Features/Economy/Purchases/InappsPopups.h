#pragma once

#include <stop_token>

#include "Engine/Async/Task.h"
#include "Engine/Core/Holds.h"
#include "Engine/Loop/Loop.h"
#include "Features/Common/Popups/NoInternetConnectionPopup.h"
#include "Features/Economy/Purchases/InAppItemData.h"

namespace Tilvane {

class IHapticsService;
class PopupService;

// The confirmation of a purchase and the error popup. Each task ends when its popup has closed or failed.
class InappsPopups {
 public:
  InappsPopups(PopupService& popups, NoInternetConnectionPopup& noInternet, IHapticsService& haptics,
               Engine::Loop& loop)
      : _popups(popups), _noInternet(noInternet), _haptics(haptics), _loop(loop) {}

  // Opens above whatever sold the item, after the confirmation before it.
  Engine::Task<> ShowPurchaseCompletePopup(InAppItemData item);
  bool IsShowing() const { return _showing.IsAny(); }

  // The default popup reports a missing connection. It replaces the error popup before it.
  Engine::Task<> ShowErrorPopup(bool defaultPopup = true);

 private:
  PopupService& _popups;
  NoInternetConnectionPopup& _noInternet;
  IHapticsService& _haptics;
  Engine::Loop& _loop;
  Engine::Holds _showing;
  std::stop_source _errorPopup;
};

}  // namespace Tilvane
