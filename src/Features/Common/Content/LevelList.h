#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Features/Common/Level/LevelInfo.h"

namespace Tilvane {

// Levels in the order in which they are played. There are hundreds, so each is read when it is asked for.
class LevelList {
 public:
  LevelList() = default;

  // Of a library, which is a JSON array of levels, and a map, which is one of their ids. An id that the
  // library lacks is left out; one that it has twice stands for the first. Without levels when either makes
  // no sense.
  LevelList(std::string library, const std::string& map);

  // Every level can be read, and there are some.
  bool IsWhole() const;

  int Count() const { return static_cast<int>(_levels.size()); }

  // None when there is no such level, or its text is damaged.
  std::optional<LevelInfo> Read(int index) const;

 private:
  struct Part {
    std::size_t start, length;
  };

  std::string _library;
  std::vector<Part> _levels;
};

}  // namespace Tilvane
