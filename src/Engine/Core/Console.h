#pragma once

#include <exception>
#include <string>
#include <string_view>

#include "Engine/Core/Signal.h"

namespace Engine {

enum class ConsoleLevel { Message, Warning, Error, Exception };

struct ConsoleLine {
  ConsoleLevel level;
  std::string text;
};

// Where the engine and the loggers write what a developer should see. Only errors and exceptions are printed
// to the terminal; the log file gets every line through Written. Main thread only.
namespace Console {
void Write(ConsoleLevel level, std::string_view text);
void WriteException(std::string_view context, const std::exception_ptr& exception);

// The exception's message.
std::string Describe(const std::exception_ptr& exception);

// The functions that are being called now, a line each. Where the program has no names, with addresses. Empty
// on a system that can't tell.
std::string StackTrace();

// Writes the same to an open file. A signal handler may call it once StackTrace has been called.
void WriteStackTrace(int file);

// Raised for every line.
Signal<const ConsoleLine&>& Written();
}  // namespace Console

}  // namespace Engine
