/*
 * Makes a GUID at the first request and stores it in the preferences, from which later calls read
 * it.
 */
#include "Platform/DeviceIdentifier.h"

#include "Engine/Assets/Preferences.h"
#include "Engine/Core/Guid.h"

namespace Velmora {

std::string DeviceIdentifier::Get() {
  constexpr const char* Key = "device_id";
  if (_preferences.Get<std::string>(Key).empty()) _preferences.Set(Key, Engine::NewGuid());
  return _preferences.Get<std::string>(Key);
}

}  // namespace Velmora
