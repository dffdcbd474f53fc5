#pragma once

#include <string>

#include "Engine/Assets/Preferences.h"
#include "Platform/CrashReporter.h"

namespace Velmora {

// Without an id the device keeps the one it had last, or gets a new one.
void SetCrashlyticsUserID(CrashReporter& crashReporter, Engine::Preferences& preferences,
                          std::string userID = {});

}  // namespace Velmora
