#include "Engine/Core/Console.h"

#include <cstdio>

namespace Engine::Console {

void Write(ConsoleLevel level, std::string_view text) {
  if (level >= ConsoleLevel::Error) {
    const char* prefix = level == ConsoleLevel::Error ? "error" : "exception";
    std::fprintf(stderr, "%s: %.*s\n", prefix, static_cast<int>(text.size()), text.data());
  }
  Written()(ConsoleLine{level, std::string(text), {}});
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

Signal<const ConsoleLine&>& Written() {
  static Signal<const ConsoleLine&> written;
  return written;
}

}  // namespace Engine::Console
