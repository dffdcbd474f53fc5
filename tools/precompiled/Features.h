#pragma once

// Precompiled for the game's features and what stands above them: the headers of the modules that most of
// them need.

#include "Engine.h"
#include "Modules/Clock/DateTime.h"
#include "Modules/Di/Factory.h"
#include "Modules/Di/Installer.h"
#include "Modules/Logging/LogManager.h"
#include "Modules/Records/Codec.h"
#include "Modules/StartUp/BootstrapInitialize.h"
