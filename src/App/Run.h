#pragma once

#include "App/ExtraInstaller.h"

namespace Tilvane {

// Does what the command line asks for, and returns the program's exit code.
int Run(int count, char** arguments, const ExtraInstaller& extra = {});

}  // namespace Tilvane
