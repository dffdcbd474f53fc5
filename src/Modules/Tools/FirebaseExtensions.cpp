/*
 * Gives the crash reporter a user id and stores it in the preferences, where a later call without
 * an id finds it.
 */
#include "Modules/Tools/FirebaseExtensions.h"

#include "Engine/Core/Guid.h"

namespace Velmora {

void SetCrashlyticsUserID(CrashReporter& crashReporter, Engine::Preferences& preferences,
                          std::string userID) {
  constexpr const char* key = "LocalUserID";
  if (userID.empty()) userID = preferences.Get<std::string>(key);
  if (userID.empty()) userID = Engine::NewGuid();
  crashReporter.SetUserId(userID);
  preferences.Set(key, userID);
}

}  // namespace Velmora
