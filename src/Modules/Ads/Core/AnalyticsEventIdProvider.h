/*
 * Keeps two independent counters and writes every new value to the preferences. Init has to run
 * before the first increase: the fields start at 0, so an increase without it would store 1 over
 * the saved count.
 */
#pragma once

#include "Engine/Assets/Preferences.h"

namespace Velmora {

// Numbers the "needed" events and the failure events over the life of the installation.
class AnalyticsEventIdProvider {
 public:
  static constexpr const char* EventIdKey = "AdsUniqueEventId";
  static constexpr const char* FailedEventIdKey = "AdsFailedEventId";

  explicit AnalyticsEventIdProvider(Engine::Preferences& preferences) : _preferences(preferences) {}

  void Init() {
    _eventId = _preferences.Get<int>(EventIdKey);
    _failedEventId = _preferences.Get<int>(FailedEventIdKey);
  }

  int EventId() const { return _eventId; }
  int FailedEventId() const { return _failedEventId; }
  // Incremented before it is stored, so EventId() and the preference agree: after 4 both hold 5.
  void IncreaseId() { _preferences.Set(EventIdKey, ++_eventId); }
  void IncreaseFailedId() { _preferences.Set(FailedEventIdKey, ++_failedEventId); }

 private:
  Engine::Preferences& _preferences;
  int _eventId = 0;
  int _failedEventId = 0;
};

}  // namespace Velmora
