#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "Engine/Core/Signal.h"

namespace Tilvane {

// The icon packs in use. Their pictures are catalogue entries like the shipped ones: "pictures/<name>".
struct IconsContent {
  struct Pack {
    std::string name;
    Engine::Connection mount = {};  // none for a pack that stands for shipped pictures
  };

  // Only packs that have opened are here, so the set is ready as soon as it has one.
  bool IsReady() const { return !packs.empty(); }
  bool HasPack(std::string_view name) const {
    return std::ranges::find(packs, name, &Pack::name) != packs.end();
  }

  std::vector<Pack> packs;  // of two packs with one picture, the earlier answers
};

}  // namespace Tilvane
