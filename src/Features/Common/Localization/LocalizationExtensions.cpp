/*
 * Holds the one string table that all lookups share and fills values into its texts. Until
 * SetStrings is first called, a lookup finds nothing and logs an error.
 */
#include "Features/Common/Localization/LocalizationExtensions.h"

#include <algorithm>
#include <optional>

#include "Engine/Core/Console.h"

namespace Tilvane {

namespace {

std::optional<StringTable> strings;

// The pointer is good only until the next SetStrings, which replaces the table.
const std::string* Find(std::string_view key) {
  if (strings) return strings->Find(key);
  Engine::Console::Write(Engine::ConsoleLevel::Error, "Can't verify localization");
  return nullptr;
}

}  // namespace

void SetStrings(StringTable newStrings) { strings = std::move(newStrings); }

bool DoesKeyExist(std::string_view key) {
  const std::string* text = Find(key);
  return text && !text->empty();
}

std::string GetLocalizedString(std::string_view key, std::span<const Engine::FormatValue> values) {
  const std::string* text = Find(key);
  if (!text) {
    // Without a table Find has already logged its own error.
    if (strings)
      Engine::Console::Write(Engine::ConsoleLevel::Error, "Can't find localization key " + std::string(key));
    return {};
  }
  if (values.empty()) return *text;
  std::string filled = Engine::Fill(*text, values);
  // Collapses the double space that an empty value leaves in "Level {0} complete".
  const auto rest = std::ranges::unique(filled, [](char a, char b) { return a == ' ' && b == ' '; });
  // Every run of spaces shrinks to one, also one that was in the text or in a value.
  filled.erase(rest.begin(), rest.end());
  return filled;
}

}  // namespace Tilvane
