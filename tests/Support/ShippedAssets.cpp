#include "Support/ShippedAssets.h"

#include <cstdlib>

// A long run can use a copy, which the next build doesn't change under it.
std::string ShippedAssets() {
  const char* copy = std::getenv("TILVANE_ASSETS");
  return copy ? copy : TILVANE_ASSETS;
}

std::string ProjectFolder() { return TILVANE_PROJECT; }
