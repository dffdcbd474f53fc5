#pragma once

#include <map>
#include <string>
#include <string_view>

namespace Tilvane {

// Texts by key, written for translators: a line "Continue = Weiter" each, with \n for a line break. Other
// lines are remarks.
class StringTable {
 public:
  // Takes the place of what is there under the same keys.
  void Read(std::string_view lines);

  const std::string* Find(std::string_view key) const;

 private:
  std::map<std::string, std::string, std::less<>> _texts;
};

}  // namespace Tilvane
