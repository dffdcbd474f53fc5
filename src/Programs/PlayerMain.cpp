/*
 * Hands the command line unchanged to Run, without an install callback.
 */
#include "App/Run.h"

int main(int count, char** arguments) { return Tilvane::Run(count, arguments); }
