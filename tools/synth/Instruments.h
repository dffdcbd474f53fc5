#pragma once

#include "Score.h"
#include "Sound.h"

// Adds a note to the sound. What rings on past the end is dropped, or comes round to the start.
void Play(const Note& note, bool comeRound, Sound& sound);
