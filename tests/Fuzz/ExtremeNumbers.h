#pragma once

// Puts every extreme value into every number and date of a well-played save, one at a time, and plays on from
// it. Runs the cases from `first` on whose files or paths contain `wanted`. False when the player got stuck.
bool TryExtremeNumbers(int first, int runs, const char* wanted);
