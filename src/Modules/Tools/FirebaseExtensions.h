#pragma once

#include <string>

#include "Engine/Assets/Preferences.h"
#include "Platform/CrashReporter.h"

namespace Velmora {

// Without an id, the last one is reused or a new one generated.
void SetCrashlyticsUserID(CrashReporter& crashReporter, Engine::Preferences& preferences,
                          std::string userID = {});

}  // namespace Velmora
