/*
 * Runs a loaded popup from show to unload and reports it through sound, haptics and analytics. Run
 * subscribes to the buttons before it shows the view, then waits for the optional side task and
 * after that for the answer. The view and the request belong to the calling Show, which awaits Run
 * and so keeps both alive.
 */
#include "Features/Common/Popups/PopupService.h"

#include "Engine/Async/Combine.h"
#include "Engine/Core/Console.h"
#include "Engine/Widgets/Button.h"
#include "Features/Common/Audio/SfxPlayer.h"

namespace Tilvane {

namespace {

Engine::Task<> Until(Engine::Loop& loop, std::function<bool()> condition) {
  co_await loop.Until(std::move(condition));
}

}  // namespace

Engine::Task<> PopupService::Run(PopupViewBase& view, const PopupRequest& request, Engine::Task<> whileOpen) {
  // A stop may have come while the popup was loading; then nothing is shown or reported.
  if (request.stop.stop_requested()) co_return;
  Engine::Loop& loop = view.GetScene().GetLoop();
  const auto alive = view.Object().Weak();
  const auto isInterrupted = [&] { return alive.expired() || request.stop.stop_requested(); };
  const auto actions = ReportActions(view, request);
  // The popup can stay open after the answer while whileOpen still runs, so the view is blocked as
  // soon as the answer is given.
  const Engine::Connection answered = view.Answered.Subscribe([&] { view.InteractivityBlocker.Block(this); });

  view.Show();
  Announce(view, request);
  // A stop or the loss of the view ends this wait early; an answer alone doesn't.
  if (whileOpen) co_await Engine::AnyOf(std::move(whileOpen), Until(loop, isInterrupted));
  // Polled, so that the caller never continues in the middle of a button's click handlers.
  co_await loop.Until([&] { return isInterrupted() || view.HasAnswer(); });
  // Reached after a stop too, so a stopped popup is still hidden and destroyed here.
  if (!alive.expired()) co_await view.HideAndDestroy();
}

std::vector<Engine::Connection> PopupService::ReportActions(PopupViewBase& view,
                                                            const PopupRequest& request) {
  std::vector<Engine::Connection> clicks;
  clicks.reserve(request.actions.size());
  for (const auto& [button, action] : request.actions) {
    // The handler refers into the request, so the connections must not outlive it; Run holds them
    // in its own frame.
    clicks.push_back(view.Object().Get<Engine::Button>(button).Clicked.Subscribe(
        [this, &request, &action] { _analytics.SendPopupActionEvent(request.analytics, action); }));
  }
  return clicks;
}

void PopupService::Announce(PopupViewBase& view, const PopupRequest& request) {
  if (request.sound) {
    // Cut to a whole number: a delay of 0.25 becomes 250, while 0.0005 becomes 0 and plays at
    // once.
    const int delay = static_cast<int>(view.ShowDelay() * 1000);
    delay > 0 ? view.Object().Work().Start(_sounds.PlayWithDelay(*request.sound, delay))
              : _sounds.Play(*request.sound);
  }
  _haptics.PlayWithAutoCorrectionHapticsStrength(request.haptics);
  if (!request.analytics.name.empty()) _analytics.SendPopupShowEvent(request.analytics);
}

void PopupService::ReportFailure(const PopupRequest& request) {
  try {
    // Rethrows the exception being handled to sort it by type. Outside a catch block this would
    // end the program.
    throw;
  } catch (const Engine::Cancelled&) {
    return;  // given up on purpose
  } catch (...) {
    Engine::Console::WriteException("The popup \"" + request.address + "\" has failed",
                                    std::current_exception());
  }
}

}  // namespace Tilvane
