#include "Engine/Draw/Pictures.h"

#include <utility>

#include "Engine/Core/Console.h"
#include "Engine/Draw/Bitmap.h"

namespace Engine {

namespace {
constexpr std::size_t LargePixels = 400'000;  // of the shipped file, whatever its size on screen
}  // namespace

Bitmap Pictures::Load(const std::string& address) const {
  Bitmap bitmap = DecodePng(_catalog.ReadBytes(address));
  if (bitmap.pixels.empty()) Console::Write(ConsoleLevel::Error, "There is no picture \"" + address + "\".");
  return bitmap;
}

void Pictures::FollowAtlas() {
  if (std::exchange(_generation, _atlas.Generation()) == _atlas.Generation()) return;
  _sprites.clear();
  _large.clear();
}

const Sprite& Pictures::Get(const std::string& address, int width, int height) {
  FollowAtlas();
  const Key key{address, width, height};
  if (const auto small = _sprites.find(key); small != _sprites.end()) return small->second;
  if (const auto large = _large.find(key); large != _large.end()) {
    large->second.isShown = true;
    return large->second.sprite;
  }
  const Bitmap source = Load(address);
  const Bitmap scaled = Resized(source, width, height);
  if (source.pixels.size() < LargePixels) return _sprites[key] = _atlas.Add(scaled);
  return _large[key].sprite = _atlas.AddAlone(scaled);
}

void Pictures::ReleaseUnshown() {
  FollowAtlas();
  for (auto large = _large.begin(); large != _large.end();) {
    if (std::exchange(large->second.isShown, false)) {
      ++large;
    } else {
      _atlas.Release(large->second.sprite);
      large = _large.erase(large);
    }
  }
}

float Pictures::AspectOf(const std::string& address) {
  const auto [entry, isNew] = _aspects.try_emplace(address, 1.0f);
  if (isNew) {
    // Width and height stand in the first chunk of a PNG.
    const std::vector<std::byte> data = _catalog.ReadBytes(address);
    const auto number = [&](std::size_t at) {
      std::uint32_t value = 0;
      for (std::size_t i = 0; i < 4; ++i) value = value << 8 | std::to_integer<std::uint32_t>(data[at + i]);
      return static_cast<float>(value);
    };
    if (data.size() > 24 && number(20) > 0) entry->second = number(16) / number(20);
  }
  return entry->second;
}

}  // namespace Engine
