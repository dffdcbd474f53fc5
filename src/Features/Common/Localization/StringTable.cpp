/*
 * Parses lines into a map of texts and finds them by key.
 */
#include "Features/Common/Localization/StringTable.h"

namespace Tilvane {

void StringTable::Read(std::string_view lines) {
  while (!lines.empty()) {
    const std::string_view line = lines.substr(0, lines.find('\n'));
    // The last line may lack a line feed, so the cut is limited to what is left.
    lines.remove_prefix(std::min(line.size() + 1, lines.size()));
    // The first " = " divides the line: "A = b = c" gives "A" the text "b = c".
    const auto equals = line.find(" = ");
    if (line.starts_with('#') || equals == line.npos) continue;

    std::string text(line.substr(equals + 3));
    for (std::size_t at = 0; (at = text.find("\\n", at)) != text.npos; ++at) text.replace(at, 2, "\n");
    _texts.insert_or_assign(std::string(line.substr(0, equals)), std::move(text));
  }
}

const std::string* StringTable::Find(std::string_view key) const {
  const auto found = _texts.find(key);
  return found == _texts.end() ? nullptr : &found->second;
}

}  // namespace Tilvane
