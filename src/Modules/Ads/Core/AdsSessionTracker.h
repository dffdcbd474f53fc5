#pragma once

#include <cstdint>

#include "Modules/AppEvents/ApplicationEvents.h"

namespace Velmora {

class IFocusSessionTracker;

struct AdsSessionInfo {
  int sessionNum = 0;
  std::int64_t sessionStart = 0;  // Unix seconds
  int sessionDuration = 0;        // of the last closed session, in seconds
};

// Closes a session when the application leaves the foreground, unless it leaves for a full-screen ad.
class AdsSessionTracker : public IApplicationEventsListener {
 public:
  AdsSessionTracker(const IFocusSessionTracker& focusSessions, Engine::Loop& loop)
      : _focusSessions(focusSessions), _loop(loop) {}

  Engine::Task<> OnPause(bool isPause) override { co_return SetOnBackground(isPause); }
  Engine::Task<> OnFocus(bool hasFocus) override { co_return SetOnBackground(!hasFocus); }

  void SetAdsState(bool isAdsActive) { _isAdsActive = isAdsActive; }
  void OpenSession() { _isOnBackground = false; }
  AdsSessionInfo GetSessionInfo() const;

  Engine::Signal<> SessionEnd;

 private:
  void SetOnBackground(bool isOnBackground);

  const IFocusSessionTracker& _focusSessions;
  Engine::Loop& _loop;
  bool _isAdsActive = false;
  bool _isOnBackground = false;
  int _sessionDuration = 0;
};

}  // namespace Velmora
