#pragma once

#include "Sound.h"

// Adds the echo of a small wooden room. A loop hears the echo of its own end at its start.
void AddRoom(Sound& sound, double share, bool loops);
