#pragma once

#include <exception>
#include <span>
#include <string_view>

#include "Engine/Core/Format.h"

namespace Velmora {

enum class LogLevel { Trace, Debug, Information, Warning, Error, Critical, None };

// Formatted only when it is written.
struct LogEntry {
  std::string ToString() const { return Engine::Fill(text, values); }

  std::string_view text;
  std::span<const Engine::FormatValue> values;
  std::exception_ptr exception;
};

// logger.Error("Asset at address {0} is not a {1}", address, type); main thread only.
class ILogger {
 public:
  virtual ~ILogger() = default;
  virtual void Log(LogLevel level, const LogEntry& entry) = 0;
  virtual bool IsEnabled(LogLevel level) const = 0;

  void Debug(std::string_view text, const auto&... values) { Log(LogLevel::Debug, {}, text, {values...}); }
  void Information(std::string_view text, const auto&... values) {
    Log(LogLevel::Information, {}, text, {values...});
  }
  void Warning(std::string_view text, const auto&... values) {
    Log(LogLevel::Warning, {}, text, {values...});
  }
  void Error(std::string_view text, const auto&... values) { Log(LogLevel::Error, {}, text, {values...}); }
  void Error(const std::exception_ptr& exception, std::string_view text, const auto&... values) {
    Log(LogLevel::Error, exception, text, {values...});
  }
  void Critical(std::string_view text, const auto&... values) {
    Log(LogLevel::Critical, {}, text, {values...});
  }

 private:
  void Log(LogLevel level, const std::exception_ptr& exception, std::string_view text,
           std::initializer_list<Engine::FormatValue> values) {
    Log(level, LogEntry{text, {values.begin(), values.size()}, exception});
  }
};

}  // namespace Velmora
