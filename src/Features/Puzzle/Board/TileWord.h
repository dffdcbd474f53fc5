#pragma once

#include <string>

#include "Engine/Widgets/Label.h"

namespace Tilvane {

// Writes a word into the label's rectangle, in the label's weight: as large as it is read at a glance, else
// on two lines if it has a soft hyphen or a blank, else narrower and smaller.
void WriteTileWord(Engine::Label& label, std::string word);

}  // namespace Tilvane
