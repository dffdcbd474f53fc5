/*
 * Sends each console line to the subscribers of one process-wide signal, after printing it to
 * stderr if it is an error or an exception. WriteException turns an exception into text with
 * Describe and goes on through Write, so it reaches the same places. The stack trace functions
 * stand apart from this path and do nothing without glibc.
 */
#include "Engine/Core/Console.h"

#include <cstdio>
#include <cstdlib>
#include <memory>

#ifdef __GLIBC__
#include <execinfo.h>
#endif

namespace Engine::Console {

void Write(ConsoleLevel level, std::string_view text) {
  if (level >= ConsoleLevel::Error) {
    const char* prefix = level == ConsoleLevel::Error ? "error" : "exception";
    // The precision limits what is printed, since a string_view need not end in a null character.
    std::fprintf(stderr, "%s: %.*s\n", prefix, static_cast<int>(text.size()), text.data());
  }
  Written()(ConsoleLine{level, std::string(text)});
}

void WriteException(std::string_view context, const std::exception_ptr& exception) {
  Write(ConsoleLevel::Exception, std::string(context) + ": " + Describe(exception));
}

std::string Describe(const std::exception_ptr& exception) {
  try {
    std::rethrow_exception(exception);
  } catch (const std::exception& error) {
    return error.what();
  } catch (...) {
    return "unknown exception";
  }
}

std::string StackTrace() {
  std::string trace;
#ifdef __GLIBC__
  void* addresses[64];
  const int count = backtrace(addresses, std::size(addresses));
  const std::unique_ptr<char*, decltype(&std::free)> names(backtrace_symbols(addresses, count), &std::free);
  for (int i = 1; names && i < count; ++i) trace.append(names.get()[i]) += '\n';  // 0 is this function
#endif
  return trace;
}

void WriteStackTrace(int file) {
#ifdef __GLIBC__
  void* addresses[64];
  // Writes straight to the descriptor, where backtrace_symbols would allocate memory, which a
  // signal handler must not do.
  backtrace_symbols_fd(addresses, backtrace(addresses, std::size(addresses)), file);
#endif
}

Signal<const ConsoleLine&>& Written() {
  // Created by the first call, so other static objects can already subscribe while they are being
  // constructed.
  static Signal<const ConsoleLine&> written;
  return written;
}

}  // namespace Engine::Console
