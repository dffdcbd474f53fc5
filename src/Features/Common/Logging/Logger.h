#pragma once

#include "Modules/Logging/LogManager.h"

namespace Tilvane {

// What the features log with.
inline Velmora::ILogger& Logger() { return Velmora::LogWrapperManager::GetLogger(); }

}  // namespace Tilvane
