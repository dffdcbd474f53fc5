#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Features/Common/Level/LevelInfo.h"

namespace Tilvane {

// Levels in playing order. There are hundreds, so each is parsed on demand.
class LevelList {
 public:
  LevelList() = default;

  // `library` is a JSON array of levels and `map` a JSON array of their ids. Ids missing from the library are
  // skipped; of duplicates the first counts. The list is empty when either text is malformed.
  LevelList(std::string library, const std::string& map);

  // There are levels, and every one is sound.
  bool IsWhole() const;

  int Count() const { return static_cast<int>(_levels.size()); }

  // None when there is no such level, or its text is damaged.
  std::optional<LevelInfo> Read(int index) const;

  // For the log: how many entries the two texts have, and the ids that were left out.
  int LibraryCount() const { return _libraryCount; }
  int MapCount() const { return Count() + static_cast<int>(_missingIds.size()); }
  const std::vector<std::string>& MissingIds() const { return _missingIds; }

 private:
  struct Part {
    std::size_t start, length;
  };

  std::string _library;
  std::vector<Part> _levels;
  int _libraryCount = 0;
  std::vector<std::string> _missingIds;
};

}  // namespace Tilvane
