#pragma once

#include <string>
#include <vector>

namespace Velmora {

enum class ProgramOutput { Shown, Dropped };

// Starts a program from the PATH and doesn't wait for it. No shell sees the arguments. Returns false when the
// program is not installed.
bool StartProgram(std::vector<std::string> arguments, ProgramOutput output = ProgramOutput::Shown);

// Waits for its end, drops what it prints, and returns whether it has succeeded.
bool RunProgram(std::vector<std::string> arguments);

}  // namespace Velmora
