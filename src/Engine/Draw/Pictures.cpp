/*
 * Supplies pictures as sprites of the atlas, decoded here while the frame has time for it and on a
 * worker otherwise. BeginFrame sets the workers and the time budget, Get is called for each
 * picture drawn, and EndFrame drops what was not asked for. Small pictures stay in `_kept` until
 * the atlas starts a new generation or their file changes. `_transient` holds large ones, which
 * have pages of their own, and small ones that wait for a worker.
 */
#include "Engine/Draw/Pictures.h"

#include <utility>
#include <variant>

#include "Engine/Core/Console.h"
#include "Engine/Draw/Bitmap.h"
#include "Engine/Loop/Loop.h"

namespace Engine {

namespace {

constexpr float LargePixels = 400'000;  // of the file, whatever its size on screen
constexpr std::chrono::milliseconds DecodingTimePerFrame{4};

Bitmap Decode(std::span<const std::byte> png, int width, int height) {
  // A picture of 100 by 100 is returned as it is for 250 by 250, but resized for 200 by 200. An
  // empty one stays empty either way.
  Bitmap picture = DecodePng(png);
  // Enlarging a picture much adds no detail, and takes longer than a frame. The screen stretches it instead.
  const bool isStretched = width > 2 * picture.width && height > 2 * picture.height;
  if (isStretched || (picture.width == width && picture.height == height)) return picture;
  return Resized(picture, width, height);
}

void ReportIfEmpty(const Bitmap& picture, const std::string& address) {
  if (picture.pixels.empty()) Console::Write(ConsoleLevel::Error, "There is no picture \"" + address + "\".");
}

}  // namespace

Pictures::Pictures(Atlas& atlas, const Catalog& catalog)
    : _atlas(atlas),
      _catalog(catalog),
      _generation(atlas.Generation()),
      _catalogChanged(catalog.OnChange([this](const auto& isAffected) { Forget(isAffected); })) {}

float Pictures::AspectOf(const std::string& address) {
  const Vec2 size = FileSizeOf(address);
  return size.y > 0 ? size.x / size.y : 1;
}

// A file without a readable size is remembered as zero too, so it is not read again until Forget
// removes the entry.
Vec2 Pictures::FileSizeOf(const std::string& address) {
  const auto [entry, isNew] = _fileSizes.try_emplace(address);
  if (isNew) entry->second = SizeOfPng(_catalog.ReadBytes(address));
  return entry->second;
}

bool Pictures::IsLarge(const std::string& address) {
  const Vec2 size = FileSizeOf(address);
  return size.x * size.y >= LargePixels;
}

void Pictures::BeginFrame(Loop* workers) {
  _workers = workers;
  _decodingTime = {};
  if (std::exchange(_generation, _atlas.Generation()) == _atlas.Generation()) return;
  // These sprites went with the old generation. They are dropped without Release, which would
  // otherwise be given pages that no longer are theirs.
  _kept.clear();
  _transient.clear();
  _forgotten.clear();
  _workers = nullptr;  // or else the pictures on screen would blink
}

std::optional<Sprite> Pictures::Get(const std::string& address, int width, int height) {
  const Key key{address, width, height};
  if (const auto kept = _kept.find(key); kept != _kept.end()) return kept->second;
  // The budget is checked before decoding, not during it, so the last picture may exceed it.
  // Without workers there is no limit.
  const bool hasTime = !_workers || _decodingTime < DecodingTimePerFrame;
  if (hasTime && !IsLarge(address)) {
    _transient.erase(key);
    return _kept[key] = DecodeNow(key);
  }

  Transient& wanted = _transient[key];
  // Asking for the picture is what keeps it, and its decoding, past the next EndFrame.
  wanted.isShown = true;
  if (!wanted.sprite && !_workers) {
    wanted.decoding.Cancel();
    wanted.sprite = DecodeNow(key);
  }
  if (wanted.sprite) return wanted.sprite;
  if (wanted.decoding.IsIdle()) wanted.decoding.Start(DecodeOnWorker(key, wanted));
  // Until the wanted size is ready, another size of the same picture is shown stretched. Marking
  // it keeps EndFrame from releasing its page.
  Transient* otherSize = FindOnScreen(address);
  if (!otherSize) return std::nullopt;
  otherSize->isShown = true;
  return otherSize->sprite;
}

Sprite Pictures::DecodeNow(const Key& key) {
  const auto& [address, width, height] = key;
  const auto start = std::chrono::steady_clock::now();
  const Bitmap picture = Decode(_catalog.ReadBytes(address), width, height);
  ReportIfEmpty(picture, address);
  const Sprite sprite = IsLarge(address) ? _atlas.AddAlone(picture) : _atlas.Add(picture);
  _decodingTime += std::chrono::steady_clock::now() - start;
  return sprite;
}

// The file is read here, since mounted bundles are for the main thread.
Task<> Pictures::DecodeOnWorker(Key key, Transient& target) {
  const auto& [address, width, height] = key;
  const bool isLarge = IsLarge(address);
  // This lives as long as the coroutine. Once that is destroyed, the weak pointer in the job
  // expires, and a job that has not begun yet skips its decoding.
  const auto waiting = std::make_shared<std::monostate>();
  auto decode = [png = _catalog.ReadBytes(address), width, height, isLarge, waiter = std::weak_ptr(waiting)] {
    if (waiter.expired()) return Bitmap();  // scrolled past or resized meanwhile
    Bitmap picture = Decode(png, width, height);
    return isLarge ? Atlas::WithBorder(picture) : std::move(picture);
  };
  Bitmap picture = co_await _workers->OnWorker(std::move(decode));
  ReportIfEmpty(picture, address);
  if (isLarge) {
    target.sprite = _atlas.AdoptAlone(std::move(picture));
  } else {
    // From now on Get finds the picture in `_kept` and no longer marks the transient entry, so
    // EndFrame removes that.
    _kept[key] = _atlas.Add(picture);
  }
  Decoded();
}

Pictures::Transient* Pictures::FindOnScreen(const std::string& address) {
  for (auto& [key, picture] : _transient) {
    if (picture.sprite && std::get<std::string>(key) == address) return &picture;
  }
  return nullptr;
}

void Pictures::EndFrame() {
  for (const Sprite& sprite : std::exchange(_forgotten, {})) _atlas.Release(sprite);
  for (auto entry = _transient.begin(); entry != _transient.end();) {
    Transient& picture = entry->second;
    // Reading the mark also resets it, so each picture has to be asked for again in the next
    // frame.
    if (std::exchange(picture.isShown, false)) {
      ++entry;
    } else {
      if (picture.sprite) _atlas.Release(*picture.sprite);
      entry = _transient.erase(entry);
    }
  }
}

void Pictures::Forget(const Catalog::IsAffected& isAffected) {
  const auto isStale = [&](const auto& entry) { return isAffected(std::get<std::string>(entry.first)); };
  // The pages are left for EndFrame to release, so quads already made from them keep their pixels
  // until then. Sprites in `_kept` share pages and can't be released one by one; their space comes
  // back when the atlas is cleared.
  for (const auto& entry : _transient) {
    if (entry.second.sprite && isStale(entry)) _forgotten.push_back(*entry.second.sprite);
  }
  std::erase_if(_transient, isStale);
  std::erase_if(_kept, isStale);
  std::erase_if(_fileSizes, [&](const auto& entry) { return isAffected(entry.first); });
}

}  // namespace Engine
