/*
 * Checks which message reaches which place: the console, a log file and a crash reporter. The
 * loggers are reached through static calls and shared by all tests, while a file, a subscription
 * or the forwarding lasts as long as the object that stands for it. The order and the scopes of
 * these objects therefore decide what a test sees.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Engine/Async/TaskScope.h"
#include "Engine/Core/Files.h"
#include "Modules/Logging/GlobalLogger.h"
#include "Modules/Logging/LogsToCrashlytics.h"
#include "Modules/Tools/FirebaseExtensions.h"
#include "Support/TemporaryFolder.h"

namespace Velmora {
namespace {

// Collects plain messages and reported errors in one string, so that a test can compare their
// order as well.
class FakeCrashReporter : public CrashReporter {
 public:
  bool IsCollectionEnabled() const override { return isEnabled; }
  void SetUserId(const std::string& userId) override { user = userId; }
  void Log(const std::string& message) override { sent += message + "\n"; }
  void ReportError(const std::string& message, const std::string& stackTrace) override {
    sent += message + "\n";
    // An error has to come with a real call stack, here one of at least six lines.
    EXPECT_GT(std::ranges::count(stackTrace, '\n'), 5);
  }

  bool isEnabled = true;
  std::string user;
  std::string sent;
};

const auto diskFull = std::make_exception_ptr(std::runtime_error("disk full"));

TEST(LoggingTest, EveryLevelFindsItsPlaces) {
  const TemporaryFolder folder;
  FakeCrashReporter crashReporter;
  std::string console;
  const auto written = Engine::Console::Written().Subscribe([&](const Engine::ConsoleLine& line) {
    // The level is the index into the string, so the letters depend on the order of the enum: m
    // for messages, w for warnings, e for errors, x for exceptions.
    console += "mwex"[static_cast<int>(line.level)] + (" " + line.text + "\n");
  });
  const LogsToCrashlytics forwarding(crashReporter);
  // Gives the file earlier content, which must survive: the log is appended to.
  Engine::WriteFileSafely(folder.path / "Current.log", "an earlier run\n");
  {
    // Ends with the block, before the file is read. The message after the block then reaches the
    // console but not the file.
    const auto file = LogManager::WriteTo(folder.path);
    ILogger& module = LogManager::GetLogger();
    module.Debug("nowhere");
    module.Information("{0} of {1}", 1, "two");
    module.Warning("warning");
    ILogger& feature = LogWrapperManager::GetLogger();
    // The two loggers have different thresholds: a warning from the feature logger is dropped, one
    // from the module logger is not. A critical message passes and shows up as a warning.
    feature.Warning("nowhere");
    feature.Critical("critical");
    feature.Error("error");
    feature.Error(diskFull, "not saved");
  }
  LogManager::GetLogger().Information("after the file");
  EXPECT_EQ(console,
            "m 1 of two\nw warning\nw critical\ne error\nx not saved: disk full\nm after the file\n");
  EXPECT_EQ(Engine::ReadFile(folder.path / "Current.log"),
            "an earlier run\n1 of two\nwarning\ncritical\nerror\nnot saved: disk full\n");
  // Information stays on the device, and so does the error that carries an exception.
  EXPECT_EQ(crashReporter.sent, "LogWarning: warning\nLogWarning: critical\nError: error\n");
}

TEST(LoggingTest, AFailedTaskReachesTheFile) {
  const TemporaryFolder folder;
  {
    const auto file = LogManager::WriteTo(folder.path);
    // The task fails before it ever waits, and nobody asks for its result. The co_return is not
    // reached, but without it the lambda would not be a coroutine.
    Engine::TaskScope().Start([]() -> Engine::Task<> {
      std::rethrow_exception(diskFull);
      co_return;
    }());
  }
  EXPECT_THAT(Engine::ReadFile(folder.path / "Current.log").value_or(""), testing::HasSubstr("disk full"));
}

TEST(LoggingTest, AnUnwritableFileIsReportedOnce) {
  const TemporaryFolder folder;
  // An ordinary file stands where the folder should be, so no log can be created beneath it. Both
  // messages meet the same obstacle, yet only one exception line may appear.
  Engine::WriteFileSafely(folder.path / "file", "");
  int errors = 0;
  const auto written = Engine::Console::Written().Subscribe(
      [&](const Engine::ConsoleLine& line) { errors += line.level == Engine::ConsoleLevel::Exception; });
  const auto file = LogManager::WriteTo(folder.path / "file");
  LogManager::GetLogger().Information("one");
  LogManager::GetLogger().Information("two");
  EXPECT_EQ(errors, 1);
}

TEST(LoggingTest, TheGlobalLoggerHasASwitch) {
  std::string console;
  const auto written = Engine::Console::Written().Subscribe([&](const auto& line) { console += line.text; });
  for (const bool isLogging : {false, true}) {
    GlobalLoggerInstaller installer;
    installer.settings.isLogging = isLogging;
    ContainerBuilder builder;
    installer.Install(builder);
    const auto container = builder.Build();
    IGlobalLogger& logger = container->Get<IGlobalLogger>();
    // Holds in both rounds: the switch silences the output but does not change what the logger
    // says about its levels.
    EXPECT_TRUE(logger.IsEnabled(LogLevel::Information));
    logger.Information(isLogging ? "on" : "off");
  }
  EXPECT_EQ(console, "on");
}

TEST(LoggingTest, TheDeveloperBuildWritesWhatPlayersDont) {
  std::string console;
  const auto written = Engine::Console::Written().Subscribe([&](const auto& line) { console += line.text; });
  const auto writeAll = [] {
    LogWrapperManager::GetLogger().Debug("feature ");
    LogManager::GetLogger().Debug("module ");
    ModuleLogger(false).Information("switched off ");
  };
  // The same three messages are tried before, during and after the override. They appear once in
  // the result, which shows that the end of the scope restores the old thresholds, and that the
  // override reaches even a logger that was switched off.
  writeAll();
  {
    const Disposable everything = LogManager::WriteEverything();
    writeAll();
  }
  writeAll();
  EXPECT_EQ(console, "feature module switched off ");
}

TEST(LoggingTest, NothingIsForwardedWithoutConsent) {
  FakeCrashReporter crashReporter;
  // Switched off before the forwarding is created; even an error must then stay away from the
  // reporter.
  crashReporter.isEnabled = false;
  const LogsToCrashlytics forwarding(crashReporter);
  LogManager::GetLogger().Error("error");
  EXPECT_EQ(crashReporter.sent, "");
}

TEST(CrashReporterTest, ADeviceKeepsItsId) {
  FakeCrashReporter crashReporter;
  Engine::Preferences preferences;
  // The first call makes up a random version 4 UUID and keeps it in the preferences, where the
  // second call finds it. An id that is passed in replaces it and is remembered in the same way.
  SetCrashlyticsUserID(crashReporter, preferences);
  const std::string first = crashReporter.user;
  EXPECT_THAT(first,
              testing::MatchesRegex("[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}"));
  SetCrashlyticsUserID(crashReporter, preferences);
  EXPECT_EQ(crashReporter.user, first);
  SetCrashlyticsUserID(crashReporter, preferences, "42");
  SetCrashlyticsUserID(crashReporter, preferences);
  EXPECT_EQ(crashReporter.user, "42");
}

}  // namespace
}  // namespace Velmora
