#pragma once

#include <map>
#include <string>
#include <tuple>
#include <vector>

#include "Engine/Assets/Catalog.h"
#include "Engine/Draw/Atlas.h"

namespace Engine {

// The catalogue's pictures, decoded when first drawn and scaled to their size on screen. Small ones stay in
// the atlas; a large one is given back after the first frame that doesn't show it.
class Pictures {
 public:
  Pictures(Atlas& atlas, const Catalog& catalog);

  bool Has(std::string_view address) const { return _catalog.Has(address); }

  // Returns an empty sprite when the address is not a picture.
  const Sprite& Get(const std::string& address, int width, int height);

  // Width over height; 1 when the address is not a picture.
  float AspectOf(const std::string& address);

  // To be called when a frame's list of quads is complete.
  void ReleaseUnshown();

 private:
  using Key = std::tuple<std::string, int, int>;
  struct Large {
    Sprite sprite;
    bool isShown = true;
  };

  Bitmap Load(const std::string& address) const;
  void FollowAtlas();
  void Forget(const Catalog::IsAffected& isAffected);

  Atlas& _atlas;
  const Catalog& _catalog;
  std::uint32_t _generation = 0;
  std::map<Key, Sprite> _sprites;
  std::map<Key, Large> _large;
  std::map<std::string, float> _aspects;
  std::vector<Sprite> _forgotten;  // large ones, which the last frame may still show
  Connection _catalogChanged;
};

}  // namespace Engine
