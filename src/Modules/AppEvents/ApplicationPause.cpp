/*
 * Merges two reasons for a pause: a change in one is announced only while the other does not hold.
 */
#include "Modules/AppEvents/ApplicationPause.h"

#include "Engine/Sound/Speaker.h"
#include "Modules/AppEvents/ApplicationEvents.h"

namespace Velmora {

Engine::Task<> ApplicationPause::SetInBackground(bool isInBackground) {
  _isInBackground = isInBackground;
  if (!_isCovered) co_await Announce(isInBackground);
}

void ApplicationPause::SetCovered(bool isCovered) {
  if (std::exchange(_isCovered, isCovered) == isCovered) return;
  // The early return above keeps a repeated cover from saving 0 here as the speed to restore.
  if (isCovered) _uncoveredTimeScale = _loop.TimeScale();
  _loop.SetTimeScale(isCovered ? 0 : _uncoveredTimeScale);
  if (!_isInBackground) _work.Start(Announce(isCovered));
}

Engine::Task<> ApplicationPause::Announce(bool isPaused) {
  _speaker.SetPaused(isPaused);
  return _listeners.InvokePause(isPaused);
}

}  // namespace Velmora
