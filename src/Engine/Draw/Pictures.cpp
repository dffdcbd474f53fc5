#include "Engine/Draw/Pictures.h"

#include <utility>

#include "Engine/Core/Console.h"
#include "Engine/Draw/Bitmap.h"

namespace Engine {

namespace {
constexpr std::size_t LargePixels = 400'000;  // of the shipped file, whatever its size on screen
}  // namespace

Pictures::Pictures(Atlas& atlas, const Catalog& catalog)
    : _atlas(atlas),
      _catalog(catalog),
      _catalogChanged(catalog.OnChange([this](const auto& isAffected) { Forget(isAffected); })) {}

Bitmap Pictures::Load(const std::string& address) const {
  Bitmap bitmap = DecodePng(_catalog.ReadBytes(address));
  if (bitmap.pixels.empty()) Console::Write(ConsoleLevel::Error, "There is no picture \"" + address + "\".");
  return bitmap;
}

void Pictures::FollowAtlas() {
  if (std::exchange(_generation, _atlas.Generation()) == _atlas.Generation()) return;
  _sprites.clear();
  _large.clear();
  _forgotten.clear();
}

void Pictures::Forget(const Catalog::IsAffected& isAffected) {
  const auto isStale = [&](const auto& entry) { return isAffected(std::get<std::string>(entry.first)); };
  for (const auto& large : _large) {
    if (isStale(large)) _forgotten.push_back(large.second.sprite);
  }
  std::erase_if(_large, isStale);
  std::erase_if(_sprites, isStale);
  std::erase_if(_aspects, [&](const auto& entry) { return isAffected(entry.first); });
}

const Sprite& Pictures::Get(const std::string& address, int width, int height) {
  FollowAtlas();
  const Key key{address, width, height};
  if (const auto small = _sprites.find(key); small != _sprites.end()) return small->second;
  if (const auto large = _large.find(key); large != _large.end()) {
    large->second.isShown = true;
    return large->second.sprite;
  }
  Bitmap picture = Load(address);
  const bool isLarge = picture.pixels.size() >= LargePixels;
  // Enlarging a picture much adds no detail, and takes longer than a frame. The screen stretches it instead.
  const bool isStretched = width > 2 * picture.width && height > 2 * picture.height;
  if (!isStretched && (picture.width != width || picture.height != height))
    picture = Resized(picture, width, height);
  return isLarge ? _large[key].sprite = _atlas.AddAlone(picture) : _sprites[key] = _atlas.Add(picture);
}

void Pictures::ReleaseUnshown() {
  FollowAtlas();
  for (const Sprite& sprite : std::exchange(_forgotten, {})) _atlas.Release(sprite);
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
    const Vec2 size = SizeOfPng(_catalog.ReadBytes(address));
    if (size.y > 0) entry->second = size.x / size.y;
  }
  return entry->second;
}

}  // namespace Engine
