#pragma once

#include <string>

#include "App/ExtraInstaller.h"

namespace Tilvane {

// The assets lie beside the program.
std::string AssetsFolder();

// Does what the command line asks for, and returns the program's exit code.
int Run(int count, char** arguments, const ExtraInstaller& extra = {});

}  // namespace Tilvane
