#include "Engine/Draw/Pictures.h"

#include <utility>

#include "Engine/Core/Console.h"
#include "Engine/Draw/Bitmap.h"

namespace Engine {

Bitmap Pictures::Load(const std::string& address) const {
  Bitmap bitmap = DecodePng(_catalog.ReadBytes(address));
  if (bitmap.pixels.empty()) Console::Write(ConsoleLevel::Error, "There is no picture \"" + address + "\".");
  return bitmap;
}

const Sprite& Pictures::Get(const std::string& address, int width, int height) {
  if (std::exchange(_generation, _atlas.Generation()) != _atlas.Generation()) _sprites.clear();
  const auto [entry, isNew] = _sprites.try_emplace({address, width, height});
  if (isNew) entry->second = _atlas.Add(Resized(Load(address), width, height));
  return entry->second;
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
