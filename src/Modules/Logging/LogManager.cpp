#include "Modules/Logging/LogManager.h"

#include <array>
#include <memory>
#include <spdlog/async.h>
#include <spdlog/sinks/basic_file_sink.h>
#include <spdlog/spdlog.h>

#include "Engine/Core/Console.h"

namespace Velmora {

namespace {

using Engine::ConsoleLevel;

class LogFile {
 public:
  explicit LogFile(std::filesystem::path path) : _path(std::move(path)) {}
  ~LogFile() {
    if (!_log) return;
    _log.reset();
    spdlog::shutdown();  // waits for the last line
  }

  void Write(std::string_view line) {
    if (!_log) Open();
    _log->log(spdlog::level::info, spdlog::string_view_t(line.data(), line.size()));
  }

 private:
  void Open() {
    constexpr std::size_t MostLinesWaiting = 256;
    const auto file = std::make_shared<spdlog::sinks::basic_file_sink_mt>(_path.string());
    spdlog::init_thread_pool(MostLinesWaiting, 1);
    _log = std::make_shared<spdlog::async_logger>("", file, spdlog::thread_pool());
    _log->set_pattern("%v");
    _log->flush_on(spdlog::level::info);  // so that the last line before a crash reaches the file
  }

  std::filesystem::path _path;
  std::shared_ptr<spdlog::logger> _log;
};

std::unique_ptr<LogFile> logFile;
Engine::Connection consoleLines;

void WriteToFile(const Engine::ConsoleLine& line) {
  if (!logFile) return;
  try {
    logFile->Write(line.text);
  } catch (...) {
    logFile.reset();
    Engine::Console::WriteException("The log file cannot be written", std::current_exception());
  }
}

// In the order of LogLevel.
constexpr std::array ConsoleLevels{ConsoleLevel::Message, ConsoleLevel::Message, ConsoleLevel::Message,
                                   ConsoleLevel::Warning, ConsoleLevel::Error,   ConsoleLevel::Warning};

bool isWritingEverything = false;

class Logger : public ILogger {
 public:
  explicit Logger(LogLevel least) : _least(least) {}

  bool IsEnabled(LogLevel level) const override {
    return (isWritingEverything || level >= _least) && level != LogLevel::None;
  }

  void Log(LogLevel level, const LogEntry& entry) override {
    if (!IsEnabled(level)) return;
    if (entry.exception) {
      Engine::Console::WriteException(entry.ToString(), entry.exception);
    } else {
      Engine::Console::Write(ConsoleLevels[static_cast<std::size_t>(level)], entry.ToString());
    }
  }

 private:
  const LogLevel _least;
};

}  // namespace

ILogger& LogManager::GetLogger() {
  static Logger logger(LogLevel::Information);
  return logger;
}

Disposable LogManager::WriteTo(std::filesystem::path folder) {
  logFile = std::make_unique<LogFile>(std::move(folder) / "Current.log");
  consoleLines = Engine::Console::Written().Subscribe(WriteToFile);
  return Disposable([mine = logFile.get()] {
    if (logFile.get() == mine) logFile.reset();
  });
}

Disposable LogManager::WriteEverything() {
  isWritingEverything = true;
  return Disposable([] { isWritingEverything = false; });
}

bool LogManager::IsWritingEverything() { return isWritingEverything; }

ILogger& LogWrapperManager::GetLogger() {
  static Logger logger(LogLevel::Error);
  return logger;
}

}  // namespace Velmora
