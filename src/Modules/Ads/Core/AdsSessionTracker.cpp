/*
 * Measures a focus session when the application goes to the background and then signals its end.
 */
#include "Modules/Ads/Core/AdsSessionTracker.h"

#include "Modules/Sessions/SessionService.h"

namespace Velmora {

AdsSessionInfo AdsSessionTracker::GetSessionInfo() const {
  return {_focusSessions.FocusSessionsNumber(),
          static_cast<std::int64_t>(_focusSessions.FocusSessionStartTime()), _sessionDuration};
}

void AdsSessionTracker::SetOnBackground(bool isOnBackground) {
  // An active ad leaves the flag untouched. Pause and focus loss may both arrive, and only the
  // first closes the session.
  if (_isAdsActive || std::exchange(_isOnBackground, isOnBackground) || !isOnBackground) return;
  _sessionDuration = static_cast<int>(_loop.WallTime().Now() - _focusSessions.FocusSessionStartTime());
  // Sent after the duration is stored, so listeners can read it.
  SessionEnd();
}

}  // namespace Velmora
