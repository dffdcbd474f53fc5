/*
 * Launches the game and checks what reaches stderr before and after an error is written to the
 * console, then checks how the option parser treats the help flag and a misspelling of it.
 */
#include <array>
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "App/Options.h"
#include "Engine/Core/Console.h"
#include "Support/Player.h"

namespace Tilvane {
namespace {

TEST(TerminalTest, ANormalStartPrintsNothingButAnErrorIsPrinted) {
  testing::internal::CaptureStderr();
  Player player;
  player.Wait(2);
  player.Launch();
  player.Wait(2);
  Engine::Console::Write(Engine::ConsoleLevel::Error, "disk full");
  EXPECT_EQ(testing::internal::GetCapturedStderr(), "error: disk full\n");
}

TEST(TerminalTest, HelpIsNoMistakeButAnUnknownOptionIs) {
  const auto parse = [](std::string option) {
    // The parser gets raw pointers into these two strings, so both are named locals that outlive
    // the call.
    std::string program = "tilvane";
    return Options::Parse(std::array{program.data(), option.data()});
  };
  EXPECT_TRUE(parse("--help").isHelp);
  EXPECT_THAT([&] { parse("--hlep"); },
              testing::ThrowsMessage<std::invalid_argument>(testing::HasSubstr("--help")));
}

}  // namespace
}  // namespace Tilvane
