#pragma once

#include <string>

#include "Engine/Core/Console.h"

// Collects what is written to the console while it exists.
class ConsoleLines {
 public:
  // The lines since the last call.
  std::string Take() { return std::exchange(_text, {}); }

 private:
  std::string _text;
  Engine::Connection _written = Engine::Console::Written().Subscribe(
      [this](const Engine::ConsoleLine& line) { _text += line.text + '\n'; });
};
