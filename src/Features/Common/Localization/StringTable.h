#pragma once

#include <map>
#include <string>
#include <string_view>

namespace Tilvane {

// Texts by key, one per line: "Continue = Weiter", with \n for a line break. Other lines are comments.
class StringTable {
 public:
  // Overwrites existing texts with the same keys.
  void Read(std::string_view lines);

  const std::string* Find(std::string_view key) const;

 private:
  std::map<std::string, std::string, std::less<>> _texts;
};

}  // namespace Tilvane
