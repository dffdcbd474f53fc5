#pragma once

#include <string>

// The asset folder that the preset "play" builds.
std::string ShippedAssets();

// The root of the source tree.
std::string ProjectFolder();
