#pragma once

#include <string>

#include "Engine/Widgets/Label.h"

namespace Tilvane {

// Fits a word into the label: at full size if possible, else on two lines if it has a hyphen or a space,
// else condensed, and only then smaller.
void WriteTileWord(Engine::Label& label, std::string word);

}  // namespace Tilvane
