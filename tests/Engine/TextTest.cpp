/*
 * Checks placeholder filling and the conversion of enum values to names, including input that
 * neither can handle.
 */
#include <gtest/gtest.h>

#include "Engine/Core/Console.h"
#include "Engine/Core/EnumName.h"
#include "Engine/Core/Format.h"

namespace Engine {
namespace {

TEST(FormatTest, FillsPlaceholdersAndLeavesTheRest) {
  const std::string word = "lemon";
  EXPECT_EQ(Fill("{0} and {1}, {0}!", word, "lime"), "lemon and lime, lemon!");
  EXPECT_EQ(Fill("{0:00}:{1:00}", 7, 130), "07:130");
  EXPECT_EQ(Fill("{0} {1} {2} {3}", 0.1f, 2.5, true, ~0ULL), "0.1 2.5 true 18446744073709551615");
  // Malformed placeholders, and indices without an argument, come back unchanged rather than
  // throwing.
  for (const char* text :
       {"{1}", "{", "{0", "{}", "{0:0", "{0:x}", "{-1}", "{99999999999999999999999}", "}{", ""}) {
    EXPECT_EQ(Fill(text, "x"), text);
  }
  // Doubled braces stand for plain ones, so the 0 between them is no placeholder.
  EXPECT_EQ(Fill("{{0}}", "x"), "{x}");
  EXPECT_EQ(Fill("{0}"), "{0}");
}

// Pear leaves a gap at 1 and 2, and Far lies beyond the values that are searched: ValuesOf omits
// it and NameOf gives its number.
enum class Fruit { Apple, Pear = 3, Plum = 63, Far = 100 };

TEST(EnumNameTest, KnowsWhatIsDeclared) {
  EXPECT_EQ(NameOf(Fruit::Pear), "Pear");
  EXPECT_EQ(NameOf(static_cast<Fruit>(2)), "2");
  EXPECT_EQ(ValuesOf<Fruit>(), (std::vector{Fruit::Apple, Fruit::Pear, Fruit::Plum}));
}

TEST(EnumNameTest, ReportsAValueOutsideItsRange) {
  std::string errors;
  const Connection console =
      Console::Written().Subscribe([&](const ConsoleLine& line) { errors += line.text; });
  EXPECT_EQ(NameOf(Fruit::Far), "100");
  EXPECT_TRUE(errors.contains("Fruit")) << errors;
}

}  // namespace
}  // namespace Engine
