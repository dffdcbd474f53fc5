#pragma once

#include <string>
#include <vector>

namespace Velmora {

// Starts a program from the PATH and doesn't wait for it. No shell sees the arguments. Returns false when the
// program is not installed.
bool StartProgram(std::vector<std::string> arguments);

}  // namespace Velmora
