/*
 * Takes one message popup from loading to closing and holds the caller until it is hidden. Each
 * call keeps its own controller in the coroutine's frame, so the popup is unloaded when the call
 * ends.
 */
#include "Features/Common/Popups/NoInternetConnectionPopup.h"

#include "Engine/Async/TaskScope.h"
#include "Engine/Core/Console.h"
#include "Features/Common/Audio/SfxPlayer.h"
#include "Features/Common/Popups/GenericPopupController.h"

namespace Tilvane {

Engine::Task<> NoInternetConnectionPopup::Show(Options options) {
  const auto popup = _factory.Create<IGenericPopupController>();
  try {
    co_await popup->Initialize("NoInternetConnectionPopup");
  } catch (const std::runtime_error&) {
    Engine::Console::WriteException("The no-connection popup has failed", std::current_exception());
    co_return;
  }
  if (options.setTexts) options.setTexts(*popup);
  bool isClosed = false;
  const Engine::Connection closing = popup->Closed.Subscribe([&] { isClosed = true; });
  Engine::TaskScope fadeIn;  // not awaited, since an early click cancels it
  fadeIn.Start(popup->Show());
  if (!options.isSilent) _sounds.Play(SfxPresetId::PopupOpened);
  // Polled instead of continuing from Closed, so that the controller isn't destroyed while it is
  // still raising that signal.
  co_await _loop.Until([&] { return isClosed; });
}

}  // namespace Tilvane
