#pragma once

#include <chrono>
#include <map>
#include <optional>
#include <string>
#include <tuple>
#include <vector>

#include "Engine/Assets/Catalog.h"
#include "Engine/Async/TaskScope.h"
#include "Engine/Draw/Atlas.h"

namespace Engine {

class Loop;

// The catalogue's pictures, decoded when first drawn and scaled to their size on screen. Small ones stay in
// the atlas; a large one is given back after the first frame that doesn't show it.
class Pictures {
 public:
  Pictures(Atlas& atlas, const Catalog& catalog);

  bool Has(std::string_view address) const { return _catalog.Has(address); }

  // Width over height; 1 when the address is not a picture.
  float AspectOf(const std::string& address);

  // With a loop, its workers decode what would delay the frame: large pictures, and all others once the
  // frame has spent a few milliseconds on decoding.
  void BeginFrame(Loop* workers);

  // An empty sprite when the address is not a picture. While a worker decodes it: a large picture in the
  // size that the last frame showed, else nothing.
  std::optional<Sprite> Get(const std::string& address, int width, int height);

  // Whether it is a large picture that the last frame showed.
  bool IsOnScreen(const std::string& address) { return FindOnScreen(address) != nullptr; }

  // To be called when a frame's list of quads is complete.
  void EndFrame();

  // A worker has decoded a picture that the last frame asked for.
  Signal<> Decoded;

 private:
  using Key = std::tuple<std::string, int, int>;
  // A large picture, or a small one that is being decoded.
  struct Transient {
    std::optional<Sprite> sprite;
    bool isShown = true;
    TaskScope decoding;
  };

  Vec2 FileSizeOf(const std::string& address);
  bool IsLarge(const std::string& address);
  Sprite DecodeNow(const Key& key);
  Task<> DecodeOnWorker(Key key, Transient& target);
  Transient* FindOnScreen(const std::string& address);
  void Forget(const Catalog::IsAffected& isAffected);

  Atlas& _atlas;
  const Catalog& _catalog;
  Loop* _workers = nullptr;
  std::chrono::steady_clock::duration _decodingTime{};  // in this frame
  std::uint32_t _generation;                            // of the atlas
  std::map<std::string, Vec2> _fileSizes;
  std::map<Key, Sprite> _kept;
  std::map<Key, Transient> _transient;
  std::vector<Sprite> _forgotten;  // large ones, which the last frame may still show
  Connection _catalogChanged;
};

}  // namespace Engine
