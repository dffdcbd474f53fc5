/*
 * Checks the reports that a crash reporter leaves in its folder, for fatal signals and for errors
 * that are reported by hand. A crash happens in a child process of the death test, so the files on
 * the disk are all that the test can look at afterwards. Reports reads them sorted by path, which
 * puts the newest last.
 */
#include <csignal>
#include <gmock/gmock.h>

#include "Engine/Core/Console.h"
#include "Engine/Core/Files.h"
#include "Platform/DesktopCrashReporter.h"
#include "Support/TemporaryFolder.h"

namespace Velmora {
namespace {

namespace fs = std::filesystem;
using testing::AllOf;
using testing::HasSubstr;
using testing::Not;

class DesktopCrashReporterTest : public testing::Test {
 protected:
  // Each in the order of their names.
  std::vector<std::string> Reports() const {
    // The map sorts the files, as a directory iterator promises no order. A file that cannot be
    // read counts as an empty text.
    std::map<fs::path, std::string> reports;
    if (fs::exists(reportFolder)) {
      for (const fs::path& file : fs::directory_iterator(reportFolder))
        reports[file] = Engine::ReadFile(file).value_or("");
    }
    std::vector<std::string> texts;
    for (const auto& [file, text] : reports) texts.push_back(text);
    return texts;
  }

  TemporaryFolder folder;
  const fs::path reportFolder = folder.path / CrashReporter::Folder;
};

// Recurses until the stack is full.
int Overflow(int depth) { return depth < 0 ? 0 : Overflow(depth + 1) + depth; }

TEST_F(DesktopCrashReporterTest, AFatalSignalLeavesItsStackAndTheLastLogLinesAndStillEndsTheProgram) {
  const auto crash = [&](const std::function<void()>& fault) {
    DesktopCrashReporter reporter(reportFolder);
    reporter.SetUserId("u-17");
    for (int i = 0; i < 2000; ++i)
      Engine::Console::Write(Engine::ConsoleLevel::Message, "Line " + std::to_string(i));
    fault();
  };
  EXPECT_EXIT(crash([] { std::abort(); }), testing::KilledBySignal(SIGABRT), "");
  ASSERT_EQ(Reports().size(), 1);
  EXPECT_THAT(Reports()[0],
              AllOf(HasSubstr("SIGABRT\nTilvane 1."), HasSubstr("User u-17"), HasSubstr("Tests"),
                    HasSubstr("Line 1999\n"), Not(HasSubstr("Line 1000\n"))));
  // Clears the first report away, so that the one found next belongs to the second crash.
  fs::remove_all(reportFolder);
  // With the stack full, the signal handler has no room on it. A report can be written only if the
  // handler runs on a stack of its own.
  EXPECT_EXIT(crash([] { Overflow(1); }), testing::KilledBySignal(SIGSEGV), "");
  ASSERT_EQ(Reports().size(), 1);
  EXPECT_THAT(Reports()[0], HasSubstr("SIGSEGV\n"));
}

TEST_F(DesktopCrashReporterTest, TheErrorsOfARunShareAFileAndTheLastTenFilesStay) {
  EXPECT_TRUE(Reports().empty());
  fs::create_directory(reportFolder);
  // Fifteen old files, for the days 10 to 24. With the new one there are 16, and keeping ten
  // leaves the new one and the days 16 to 24, so day 15 is the latest to go.
  for (int day = 10; day < 25; ++day)
    Engine::WriteFile(reportFolder / Engine::Fill("2020-01-{0}.txt", day), "old");
  DesktopCrashReporter reporter(reportFolder);
  reporter.ReportError("Error: one", "Here\n");
  reporter.ReportError("Error: two", "There\n");
  ASSERT_EQ(Reports().size(), 10);
  // Both errors are in the newest file, since one run writes to one file.
  EXPECT_THAT(Reports().back(), AllOf(HasSubstr("Error: one\n"), HasSubstr("Stack:\nThere\n")));
  EXPECT_FALSE(fs::exists(reportFolder / "2020-01-15.txt"));

  reporter.SetCollectionEnabled(false);
  reporter.ReportError("Error: three", "Late\n");
  EXPECT_THAT(Reports().back(), Not(HasSubstr("three")));
}

}  // namespace
}  // namespace Velmora
