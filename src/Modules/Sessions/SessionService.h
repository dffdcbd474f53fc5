/*
 * Counts launches and visits to the foreground, and notes when the current visit began. Initialize
 * must run once before the numbers are read: it subscribes to the application events, loads both
 * counts and adds this launch and its first visit. A second call would count another launch. Later
 * pause and focus events meet in SetActive, which acts only on a change: leaving saves the focus
 * count, and returning starts a new visit.
 */
#pragma once

#include "Engine/Assets/Preferences.h"
#include "Modules/AppEvents/ApplicationEvents.h"

namespace Velmora {

// Counts the launches of the game, this one included.
class ISessionsTracker {
 public:
  virtual ~ISessionsTracker() = default;
  virtual int SessionNumber() const = 0;
  virtual void Initialize() = 0;
};

// Counts how often the game has come to the foreground, over all launches.
class IFocusSessionTracker {
 public:
  virtual ~IFocusSessionTracker() = default;
  virtual int FocusSessionsNumber() const = 0;
  virtual double FocusSessionStartTime() const = 0;  // seconds since 1970 in UTC
};

class SessionService : public ISessionsTracker,
                       public IFocusSessionTracker,
                       private IApplicationEventsListener {
 public:
  SessionService(IApplicationEventsListenerCollector& eventsListenerCollector,
                 Engine::Preferences& preferences, Engine::Loop& loop)
      : _eventsListenerCollector(eventsListenerCollector), _preferences(preferences), _loop(loop) {}

  void Initialize() override;
  int SessionNumber() const override { return _sessionNumber; }
  int FocusSessionsNumber() const override { return _focusSessionNumber; }
  double FocusSessionStartTime() const override { return _focusSessionStartTime; }

 private:
  Engine::Task<> OnPause(bool isPause) override;
  Engine::Task<> OnFocus(bool isFocus) override;
  void SetActive(bool isActive);
  void StartFocusSession();

  IApplicationEventsListenerCollector& _eventsListenerCollector;
  Engine::Preferences& _preferences;
  Engine::Loop& _loop;
  int _sessionNumber = 0;
  int _focusSessionNumber = 0;
  double _focusSessionStartTime = 0;
  // True from the start because Initialize opens the first visit itself, so a focus event at
  // launch changes nothing and isn't counted again.
  bool _isActive = true;
  Engine::Connection _events;
};

class SessionTrackerInstaller : public SettingsAssetScope {
 public:
  void Install(ContainerBuilder& builder) override {
    // One instance serves both interfaces, so Initialize through ISessionsTracker also prepares
    // the focus count.
    builder.Single<SessionService>().As<ISessionsTracker, IFocusSessionTracker>();
  }
};

}  // namespace Velmora
