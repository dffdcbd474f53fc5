#include "Modules/Sessions/SessionService.h"

#include "Engine/Core/Saturate.h"

namespace Velmora {

namespace {
constexpr const char* SessionsNumberKey = "SessionsNumberKey";
constexpr const char* FocusSessionNumberKey = "SessionCountKey";
}  // namespace

void SessionService::Initialize() {
  _events = _eventsListenerCollector.AddListener(*this, ListenerPriorityLevel::High);
  _sessionNumber = Engine::AddSaturated(_preferences.Get<int>(SessionsNumberKey), 1);
  _preferences.Set(SessionsNumberKey, _sessionNumber);
  _focusSessionNumber = _preferences.Get<int>(FocusSessionNumberKey);
  StartFocusSession();
}

Engine::Task<> SessionService::OnPause(bool isPause) {
  SetActive(!isPause);
  co_return;
}

Engine::Task<> SessionService::OnFocus(bool isFocus) {
  SetActive(isFocus);
  co_return;
}

// One trip to the background comes as a pause and as a loss of focus, in either order, and counts once.
void SessionService::SetActive(bool isActive) {
  if (std::exchange(_isActive, isActive) == isActive) return;
  if (isActive) {
    StartFocusSession();
  } else {
    _preferences.Set(FocusSessionNumberKey, _focusSessionNumber);
  }
}

void SessionService::StartFocusSession() {
  _focusSessionStartTime = _loop.WallTime().Now();
  Engine::Increase(_focusSessionNumber);
}

}  // namespace Velmora
