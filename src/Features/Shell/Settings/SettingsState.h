#pragma once

#include <vector>

#include "Features/Shell/Settings/SettingsChangeNotifier.h"
#include "Features/Shell/Settings/SettingsScreens.h"
#include "Modules/StateMachine/State.h"

namespace Tilvane {

class UIAnalyticsSender;

// What every state of the settings works with.
struct SettingsContext {
  SettingsScreens& screens;
  SettingsChangeNotifier& notifier;
  UIAnalyticsSender& analytics;
};

// Shows one page and turns its clicks into requests. It stops listening when it is left.
template <class TScreen>
class SettingsState : public Velmora::StateBase<> {
 public:
  Engine::Task<> OnExit() override {
    _connections.clear();
    _screen.Disable();  // fades while the next page appears
    co_return;
  }

 protected:
  using Page = SettingsScreens::Page;

  SettingsState(SettingsContext& context, Page page)
      : _screens(context.screens),
        _notifier(context.notifier),
        _analytics(context.analytics),
        _screen(context.screens.Get<TScreen>(page)) {}

  void On(auto& event, auto handler) { _connections.push_back(event.Subscribe(std::move(handler))); }
  void Forward(Engine::Signal<>& click, Engine::Signal<>& request) {
    On(click, [&request] { request(); });
  }
  void StopListening() { _connections.clear(); }

  const SettingsScreens& _screens;
  SettingsChangeNotifier& _notifier;
  UIAnalyticsSender& _analytics;
  TScreen& _screen;

 private:
  std::vector<Engine::Connection> _connections;
};

}  // namespace Tilvane
