#include "Support/ShippedAssets.h"

std::string ShippedAssets() { return TILVANE_ASSETS; }
std::string ProjectFolder() { return TILVANE_PROJECT; }
